import { StyleSheet, TextInput } from 'react-native';

import { Colors } from '@/theme/Colors';
import { groupMobile } from '@/widgets/form/mobileNumber';

/**
 * Shows the mobile number of the account whose password is being set. It is a read-only text field, because password
 * managers then recognise it as the user name.
 */
export function AccountLine({ mobile }: { mobile: string }) {
  return (
    <TextInput
      readOnly
      aria-label="手机号"
      autoComplete="username"
      allowFontScaling={false}
      value={groupMobile(mobile) ?? ''}
      style={styles.line}
    />
  );
}

const styles = StyleSheet.create({
  line: {
    height: 24,
    paddingVertical: 0,
    fontSize: 16,
    textAlign: 'center',
    color: Colors.grey,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
});
