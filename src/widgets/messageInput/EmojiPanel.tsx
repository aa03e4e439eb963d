import { useState } from 'react';
import { Image, StyleSheet, Text, View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import deleteKey from '~assets/images/delete.png';

import { Pager } from '../Pager';
import { PagerDots } from '../PagerDots';
import { charFromEmojiObject, type EmojiEntry, EmojiList } from './EmojiList';

interface Props {
  height: number;
  onPick: (entry: EmojiEntry) => void;
  onDelete: () => void;
}

const ROW = 7;

/** A page without its delete key. */
const PAGE = 27;

const pages = Array.from({ length: Math.ceil(EmojiList.length / PAGE) }, (_, page) =>
  EmojiList.slice(page * PAGE, (page + 1) * PAGE),
);

/** Pages of emoji. Each ends with a delete key, which closes its last row. */
export function EmojiPanel({ height, onPick, onDelete }: Props) {
  const [page, setPage] = useState(0);
  const cell = [styles.cell, { width: (Screen.width - 40) / ROW, marginVertical: Math.min(7, (height - 240) / 8) }];
  return (
    <View style={styles.panel}>
      <Pager style={{ height }} onPageChange={setPage}>
        {pages.map((entries, place) => (
          <View key={place} style={[styles.page, { width: Screen.width, height }]}>
            {entries.map((entry, index) => (
              <Touchable key={index} style={cell} onPress={() => onPick(entry)}>
                <Text allowFontScaling={false} style={styles.emoji}>
                  {charFromEmojiObject(entry)}
                </Text>
              </Touchable>
            ))}
            {Array.from({ length: ROW - 1 - (entries.length % ROW) }, (_, blank) => (
              <View key={`blank${blank}`} style={cell} />
            ))}
            <Touchable aria-label="删除" style={cell} onPress={onDelete}>
              <Image source={deleteKey} resizeMode="contain" style={styles.deleteKey} />
            </Touchable>
          </View>
        ))}
      </Pager>
      <PagerDots count={pages.length} page={page} style={styles.dots} />
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { borderTopWidth: StyleSheet.hairlineWidth, borderColor: Theme.common.borderColor },
  page: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    alignContent: 'flex-start',
    paddingHorizontal: 10,
    paddingTop: 15,
    paddingBottom: 40,
  },
  cell: { height: 40, alignItems: 'center', justifyContent: 'center' },
  emoji: { fontSize: 30, color: Theme.common.fontColor },
  deleteKey: { width: 28, height: 28 },
  dots: { bottom: 20 },
});
