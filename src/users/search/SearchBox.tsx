import { useEffect, useRef } from 'react';
import type { TextInput as PlatformTextInput } from 'react-native';
import { View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Screen } from '@/theme/Screen';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';
import { SearchField } from '@/widgets/SearchField';

import type { useSearch } from './useSearch';

interface Props {
  search: ReturnType<typeof useSearch>;
  placeholder?: string;
}

/** The slide of a new screen, which the keyboard would disturb. */
const ARRIVAL = 500;

/** The field in the navigation bar of the search screens. */
export function SearchBox({ search, placeholder = '请输入搜索关键词' }: Props) {
  const { text, setText, start } = search;
  const field = useRef<PlatformTextInput>(null);
  const isFirst = useRef(search.keywords === '');
  useEffect(() => {
    if (!isFirst.current) return;
    const timer = setTimeout(() => field.current?.focus(), ARRIVAL);
    return () => clearTimeout(timer);
  }, []);

  return (
    <View style={styles.bar}>
      <SearchField
        ref={field}
        value={text}
        placeholder={placeholder}
        style={styles.box}
        onChangeText={setText}
        onFocus={() => search.showHistory(true)}
        onSubmitEditing={() => start()}
        onClear={() => setText('')}
      />
      <Touchable style={styles.button} onPress={() => start()}>
        <Text style={styles.buttonText}>搜索</Text>
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', width: Screen.width - 44, marginLeft: 44 },
  box: { flex: 1 },
  button: { paddingHorizontal: 14, paddingVertical: 8 },
  buttonText: { fontSize: 15, color: Theme.common.fontColor },
});
