import { View } from 'react-native';

import { Text } from '@/kit/Text';

import { AuthFormStyles } from './AuthFormStyles';
import { FormField, type FormFieldProps } from './FormField';
import { groupMobile } from './mobileNumber';

type Props = Omit<FormFieldProps, 'placeholder'> & { placeholder?: string };

/**
 * A text field for a mobile number. It only accepts digits and shows them in groups. `digitsOf` returns the plain
 * number.
 */
export function MobileField({ onChangeText, placeholder = '输入手机号', ...field }: Props) {
  function change(typed: string) {
    const shown = groupMobile(typed);
    if (shown !== null) onChangeText(shown);
  }
  return (
    <View style={AuthFormStyles.row}>
      <View style={AuthFormStyles.countryCode}>
        <Text withoutScale style={AuthFormStyles.countryCodeText}>
          +86
        </Text>
      </View>
      <FormField
        keyboardType="number-pad"
        autoComplete="tel"
        {...field}
        placeholder={placeholder}
        onChangeText={change}
        style={{ flex: 3.5 }}
      />
    </View>
  );
}
