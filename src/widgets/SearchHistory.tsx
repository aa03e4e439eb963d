import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { searchHistory, type SearchKind } from '@/models/searchHistory';
import { alerts } from '@/platform/alerts';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

interface Props {
  kind: SearchKind;
  onSearch: (keywords: string) => void;
}

/** The user's previous searches. A tap repeats a search, a long press deletes it from the history. */
export function SearchHistory({ kind, onSearch }: Props) {
  const [history, setHistory] = useState<string[]>([]);
  useEffect(() => void searchHistory.read(kind).then(setHistory), [kind]);

  const confirm = (title: string, message: string, change: () => Promise<string[]>) =>
    alerts.show(title, message, [
      { text: '取消' },
      { text: '确定', onPress: () => void change().then(setHistory, () => undefined) },
    ]);
  const clear = () => confirm('清空历史搜索', '确信清空历史搜索记录吗？', () => searchHistory.clear(kind));
  const remove = (text: string) =>
    confirm('删除该记录', '确信删除该搜索记录吗？', () => searchHistory.remove(kind, text));

  if (history.length === 0) return null;
  return (
    <>
      <View style={styles.header}>
        <Text style={styles.title}>历史搜索</Text>
        <Touchable aria-label="清空历史搜索" hitSlop={12} onPress={clear}>
          <Icons.Ionicons name="ios-trash-outline" size={20} color={Colors.grey} />
        </Touchable>
      </View>
      <SearchChips texts={history} onPress={onSearch} onLongPress={remove} />
    </>
  );
}

interface ChipsProps {
  texts: string[];
  onPress: (text: string) => void;
  onLongPress?: (text: string) => void;
}

export function SearchChips({ texts, onPress, onLongPress }: ChipsProps) {
  return (
    <View style={styles.chips}>
      {texts.map((text) => (
        <Touchable
          key={text}
          style={styles.chip}
          onPress={() => onPress(text)}
          onLongPress={onLongPress && (() => onLongPress(text))}
        >
          <Text style={styles.chipText} numberOfLines={1}>
            {text}
          </Text>
        </Touchable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center', height: 40 },
  title: { fontSize: 16, fontWeight: 'bold', color: Theme.common.fontColor },
  chips: { flexDirection: 'row', flexWrap: 'wrap', marginBottom: 10 },
  chip: {
    maxWidth: '100%',
    marginRight: 10,
    marginBottom: 10,
    paddingHorizontal: 14,
    paddingVertical: 7,
    borderRadius: 16,
    backgroundColor: Theme.searchBox.background,
  },
  chipText: { fontSize: 13, color: Theme.common.fontColor },
});
