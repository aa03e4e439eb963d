import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Icons } from '@/kit/Icons';
import { TextInput, type TextInputProps } from '@/kit/TextInput';
import { Touchable } from '@/kit/Touchable';
import { Theme } from '@/theme/Theme';

interface Props extends Omit<TextInputProps, 'style'> {
  value: string;
  onClear: () => void;
  /** The style of the box around the field. The box is 36 points high by default. */
  style?: StyleProp<ViewStyle>;
}

/** A text field for search terms. */
export function SearchField({ onClear, style, ...field }: Props) {
  return (
    <View style={[styles.box, style]}>
      <Icons.Ionicons name="ios-search" size={18} color={Theme.searchBox.borderColor} />
      <TextInput
        {...field}
        placeholderTextColor={Theme.searchBox.borderColor}
        returnKeyType="search"
        style={styles.input}
      />
      {field.value !== '' && (
        <Touchable aria-label="清空" style={styles.clear} onPress={onClear}>
          <Icons.Ionicons name="ios-close-circle" size={18} color={Theme.searchBox.borderColor} />
        </Touchable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 36,
    paddingLeft: 10,
    borderRadius: 18,
    backgroundColor: Theme.searchBox.background,
  },
  // Mobile browsers zoom into the page when a text field with a font size below 16 gets the focus.
  input: {
    flex: 1,
    height: '100%',
    paddingHorizontal: 8,
    fontSize: 16,
    color: Theme.searchBox.fontColor,
  },
  clear: { height: '100%', justifyContent: 'center', paddingHorizontal: 10 },
});
