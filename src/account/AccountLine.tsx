import { StyleSheet, TextInput } from 'react-native';

import { Colors } from '@/theme/Colors';
import { groupMobile } from '@/widgets/form/mobileNumber';

/** Says whose password is being set. As a field it tells that to password managers too. */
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
