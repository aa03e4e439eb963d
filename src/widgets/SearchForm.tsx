import { useEffect, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, type TextInput as PlatformTextInput, View, type ViewStyle } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { TextInput } from '@/kit/TextInput';
import { Touchable } from '@/kit/Touchable';
import { Theme } from '@/theme/Theme';

interface FieldProps {
  text: string;
  onChangeText: (text: string) => void;
  onSubmit: () => void;
  onClear: () => void;
  onFocus?: () => void;
  placeholder?: string;
  /** Takes the focus once the screen has come to rest. */
  autoFocus?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The slide of a new screen, which the keyboard would disturb. */
const ARRIVAL = 500;

/** A field for words, and the button that searches for them. */
export function SearchField({ text, onSubmit, onClear, placeholder = '请输入搜索关键词', autoFocus = false, style, onFocus, ...input }: FieldProps) {
  const field = useRef<PlatformTextInput>(null);
  /** Who is quicker than the screen has no need of it any more. */
  const wantsFocus = useRef(true);
  useEffect(() => {
    if (!autoFocus) return;
    const timer = setTimeout(() => wantsFocus.current && field.current?.focus(), ARRIVAL);
    return () => clearTimeout(timer);
  }, [autoFocus]);

  return (
    <View style={[styles.row, style]}>
      <View style={styles.box}>
        <Icons.Ionicons name="ios-search" size={18} color={Theme.searchBox.borderColor} />
        <TextInput
          {...input}
          ref={field}
          value={text}
          placeholder={placeholder}
          placeholderTextColor={Theme.searchBox.borderColor}
          returnKeyType="search"
          style={styles.input}
          onFocus={() => {
            wantsFocus.current = false;
            onFocus?.();
          }}
          onSubmitEditing={onSubmit}
        />
        {text !== '' && (
          <Touchable aria-label="清空" style={styles.clear} onPress={onClear}>
            <Icons.Ionicons name="ios-close-circle" size={18} color={Theme.searchBox.borderColor} />
          </Touchable>
        )}
      </View>
      <Touchable style={styles.button} onPress={onSubmit}>
        <Text style={styles.buttonText}>搜索</Text>
      </Touchable>
    </View>
  );
}

interface Props extends Pick<FieldProps, 'placeholder' | 'autoFocus'> {
  onSearch: (keywords: string) => void;
}

/** Where words are typed that a list is searched for; none when they are cleared. */
export function SearchForm({ onSearch, ...field }: Props) {
  const [text, setText] = useState('');

  function clear() {
    setText('');
    onSearch('');
  }
  return (
    <SearchField {...field} text={text} onChangeText={setText} onSubmit={() => onSearch(text)} onClear={clear} style={styles.form} />
  );
}

const styles = StyleSheet.create({
  form: { paddingLeft: 15, paddingTop: 12, paddingBottom: 4 },
  row: { flexDirection: 'row', alignItems: 'center' },
  box: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    height: 36,
    paddingLeft: 10,
    borderRadius: 18,
    backgroundColor: Theme.searchBox.background,
  },
  input: { flex: 1, height: 36, paddingHorizontal: 8, paddingVertical: 0, fontSize: 15, color: Theme.searchBox.fontColor },
  clear: { height: 36, justifyContent: 'center', paddingHorizontal: 10 },
  button: { paddingHorizontal: 15, paddingVertical: 8 },
  buttonText: { fontSize: 15, color: Theme.common.fontColor },
});
