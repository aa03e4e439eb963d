import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { type ListItem, rowKey } from './listRows';
import type { WaterfallRow } from './waterfall';

interface Props<Item> {
  row: WaterfallRow<Item>;
  renderItem: (item: Item) => ReactElement | null;
}

/** A row of a list of two columns. */
export function WaterfallColumns<Item extends ListItem>({ row, renderItem }: Props<Item>) {
  const renderColumn = (items: Item[], marginTop: number) => (
    <View style={[{ marginTop }, items.length === 0 && { width: Screen.width / 2 - EDGE }]}>
      {items.map((item, index) => (
        <View key={rowKey(item, index)}>{renderItem(item)}</View>
      ))}
    </View>
  );
  return (
    <View style={styles.row}>
      {renderColumn(row.left, row.offsetLeft)}
      {renderColumn(row.right, row.offsetRight)}
    </View>
  );
}

const EDGE = 2.5;

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    paddingHorizontal: EDGE,
    backgroundColor: Theme.background,
  },
});
