import { useEffect, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, type TextInput as PlatformTextInput, View, type ViewStyle } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { keyboard } from '@/platform/keyboard';
import { Theme } from '@/theme/Theme';

import { SearchField } from './SearchField';

interface RowProps {
  text: string;
  onChangeText: (text: string) => void;
  onSubmit: () => void;
  onClear: () => void;
  onFocus?: () => void;
  placeholder?: string;
  /** Focuses the field when the opening animation of the screen has ended. */
  autoFocus?: boolean;
  /** A button that replaces the search button. */
  button?: { title: string; onPress: () => void };
  style?: StyleProp<ViewStyle>;
}

/** The duration of a screen's opening animation in milliseconds, which an opening keyboard would disturb. */
const ARRIVAL = 500;

/** A text field for search terms with a search button. */
export function SearchRow({
  text,
  onSubmit,
  placeholder = '请输入搜索关键词',
  autoFocus = false,
  button,
  style,
  onFocus,
  ...input
}: RowProps) {
  const field = useRef<PlatformTextInput>(null);
  /** False once the user has focused the field. The automatic focus isn't needed then. */
  const wantsFocus = useRef(true);
  useEffect(() => {
    if (!autoFocus) return;
    const timer = setTimeout(() => wantsFocus.current && field.current?.focus(), ARRIVAL);
    return () => clearTimeout(timer);
  }, [autoFocus]);

  return (
    <View style={[styles.row, style]}>
      <SearchField
        {...input}
        ref={field}
        value={text}
        placeholder={placeholder}
        style={styles.field}
        onFocus={() => {
          wantsFocus.current = false;
          onFocus?.();
        }}
        onSubmitEditing={onSubmit}
      />
      <Touchable style={styles.button} onPress={button?.onPress ?? onSubmit}>
        <Text style={styles.buttonText}>{button?.title ?? '搜索'}</Text>
      </Touchable>
    </View>
  );
}

interface Props extends Pick<RowProps, 'placeholder' | 'autoFocus'> {
  onSearch: (keywords: string) => void;
}

/** A search field above a list. Calls `onSearch` with an empty string when the user clears the field. */
export function SearchForm({ onSearch, ...field }: Props) {
  const [text, setText] = useState('');

  function clear() {
    setText('');
    onSearch('');
  }
  function search() {
    // Phones only close the keyboard by themselves when the user submits with its search key, not with the button.
    if (text.trim()) keyboard.dismiss();
    onSearch(text);
  }
  return (
    <SearchRow {...field} text={text} onChangeText={setText} onSubmit={search} onClear={clear} style={styles.form} />
  );
}

const styles = StyleSheet.create({
  form: { paddingLeft: 15, paddingTop: 12, paddingBottom: 4 },
  row: { flexDirection: 'row', alignItems: 'center' },
  field: { flex: 1 },
  button: { paddingHorizontal: 15, paddingVertical: 8 },
  buttonText: { fontSize: 15, color: Theme.common.fontColor },
});
