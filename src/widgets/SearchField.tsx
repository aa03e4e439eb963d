import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Icons } from '@/kit/Icons';
import { TextInput, type TextInputProps } from '@/kit/TextInput';
import { Touchable } from '@/kit/Touchable';
import { Theme } from '@/theme/Theme';

interface Props extends Omit<TextInputProps, 'style'> {
  value: string;
  onClear: () => void;
  /** Of the box; it is 36 points high unless this says otherwise. */
  style?: StyleProp<ViewStyle>;
}

/** Where words are typed that something is searched for. */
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
  // Browsers of phones zoom into fields with smaller letters.
  input: {
    flex: 1,
    height: '100%',
    paddingHorizontal: 8,
    fontSize: 16,
    color: Theme.searchBox.fontColor,
  },
  clear: { height: '100%', justifyContent: 'center', paddingHorizontal: 10 },
});
