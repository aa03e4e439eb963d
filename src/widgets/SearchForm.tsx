import { useEffect, useRef, useState } from 'react';
import { StyleSheet, type TextInput as PlatformTextInput, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Theme } from '@/theme/Theme';

import { SearchField } from './SearchField';

interface Props {
  onSearch: (keywords: string) => void;
  placeholder?: string;
  /** Takes the focus once the screen has come to rest. */
  autoFocus?: boolean;
}

/** The slide of a new screen, which the keyboard would disturb. */
const ARRIVAL = 500;

/** Where words are typed that a list is searched for; none when they are cleared. */
export function SearchForm({ onSearch, placeholder = '请输入搜索关键词', autoFocus = false }: Props) {
  const [txtKeywords, setKeywords] = useState('');
  const field = useRef<PlatformTextInput>(null);
  useEffect(() => {
    if (!autoFocus) return;
    const timer = setTimeout(() => field.current?.focus(), ARRIVAL);
    return () => clearTimeout(timer);
  }, [autoFocus]);

  function clear() {
    setKeywords('');
    onSearch('');
  }

  return (
    <View style={styles.form}>
      <SearchField
        ref={field}
        value={txtKeywords}
        placeholder={placeholder}
        style={styles.box}
        onChangeText={setKeywords}
        onSubmitEditing={() => onSearch(txtKeywords)}
        onClear={clear}
      />
      <Touchable style={styles.button} onPress={() => onSearch(txtKeywords)}>
        <Text style={styles.buttonText}>搜索</Text>
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  form: { flexDirection: 'row', alignItems: 'center', paddingLeft: 15, paddingTop: 12, paddingBottom: 4 },
  box: { flex: 1 },
  button: { paddingHorizontal: 15, paddingVertical: 8 },
  buttonText: { fontSize: 15, color: Theme.common.fontColor },
});
