import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Theme } from '@/theme/Theme';
import { PostDate } from '@/widgets/PostDate';

import { CountDisc } from './CountDisc';

interface Props {
  picture: ReactNode;
  title?: string;
  line?: string;
  /** The time of the last message, in Unix seconds. */
  date?: number;
  unread: number;
  /** The content below the date of the row, such as the icon of a muted conversation. */
  mark?: ReactNode;
  isPinned?: boolean;
  onPress: () => void;
  onLongPress?: (point: { x: number; y: number }) => void;
}

/** A row of the messages tab: a conversation, or the latest notice of a kind. */
export function MessageRow({ picture, title, line, date, unread, mark, isPinned, onPress, onLongPress }: Props) {
  return (
    <Touchable style={[styles.row, isPinned && styles.pinned]} onPress={onPress} onLongPress={onLongPress}>
      <View style={styles.picture}>
        {picture}
        <CountDisc count={unread} />
      </View>
      <View style={styles.words}>
        <Text style={styles.title} numberOfLines={1}>
          {title}
        </Text>
        {!!line && (
          <Text style={styles.line} numberOfLines={1}>
            {line}
          </Text>
        )}
      </View>
      <View style={styles.end}>
        <PostDate date={date} textStyle={styles.date} />
        {mark}
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 72,
    paddingHorizontal: 16,
    backgroundColor: Theme.background,
  },
  pinned: { backgroundColor: Theme.backgroundLight },
  picture: { width: 44, height: 44 },
  words: { flex: 1, marginHorizontal: 14 },
  title: { fontSize: 16, lineHeight: 24, color: Theme.messages.subjectColor },
  line: { fontSize: 13, lineHeight: 20, color: '#ffffff99' },
  end: { height: 44, alignItems: 'flex-end', gap: 4 },
  date: { fontSize: 12, lineHeight: 20, color: '#ffffff77' },
});
