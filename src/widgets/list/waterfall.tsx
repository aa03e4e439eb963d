/**
 * Arranges the items of a list in two columns. Each row that is created here contains a section of both columns, so
 * that an ordinary list can render the rows and unmount those that are out of sight. A row ends as soon as the next
 * item could make the shorter column longer than the other one. In the next row, the section of the shorter column is
 * moved up by the difference, so that there are no gaps between the items.
 */
import { type ReactElement, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { identity, type ListItem, rowKey } from './listRows';

export interface WaterfallRow<Item> {
  /** The keys or ids of the row's items, joined. */
  id: string;
  left: Item[];
  right: Item[];
  /** How far the row's section of each column is moved down, in points. Zero or negative. */
  offsetLeft: number;
  offsetRight: number;
}

export function isWaterfallRow<Item extends object>(row: Item | WaterfallRow<Item>): row is WaterfallRow<Item> {
  return 'offsetLeft' in row;
}

/**
 * Returns the rows for a two-column list. Items with the full width are returned unchanged, before the row that is
 * still being filled.
 */
export function waterfallRows<Item extends ListItem>(items: Item[]): (Item | WaterfallRow<Item>)[] {
  const rows: (Item | WaterfallRow<Item>)[] = [];
  let open: WaterfallRow<Item>;
  let ids: (string | number | undefined)[];
  let left: number;
  let right: number;

  /** Begins a new row. `lead` is how much longer the left column is than the right one, in points. */
  function start(lead = 0) {
    left = Math.min(lead, 0);
    right = Math.min(0 - lead, 0);
    open = { id: '', left: [], right: [], offsetLeft: left, offsetRight: right };
    ids = [];
  }
  function close() {
    if (ids.length > 0) rows.push({ ...open, id: ids.join('-') });
  }

  start();
  items.forEach((item, index) => {
    if (item.itemFullSpan) {
      rows.push(item);
      // The row was going to be moved up to fill a gap. Now it would overlap the item with the full width.
      left -= open.offsetLeft;
      right -= open.offsetRight;
      open.offsetLeft = open.offsetRight = 0;
      return;
    }
    const { height } = item;
    ids.push(identity(item));
    if (left <= right) {
      open.left.push(item);
      left += height ?? 0;
    } else {
      open.right.push(item);
      right += height ?? 0;
    }
    if (height === undefined) {
      // If the height of an item is unknown, so is the length of its column. Both columns continue in a new row below
      // the item.
      close();
      start();
      return;
    }
    if (left === 0 || right === 0 || index === items.length - 1) return;
    const next = items[index + 1].height ?? Infinity;
    if (Math.abs(left - right) >= next) return;
    close();
    start(left - right);
  });
  close();
  return rows;
}

/**
 * In lists with at least this many items, only the ids and the order of the items are compared. Serialising hundreds of
 * records in every render would be too slow.
 */
const MANY = 30;

const signatureOf = (items: ListItem[]) => (items.length < MANY ? JSON.stringify(items) : items.map(rowKey).join('\n'));

/**
 * Returns the rows of a two-column list, which are only calculated again when the items have changed. Returns the items
 * themselves if `isWaterfall` is false.
 */
export function useWaterfallRows<Item extends ListItem>(items: Item[], isWaterfall: boolean) {
  const signature = isWaterfall ? signatureOf(items) : '';
  const lay = () => ({ signature, rows: isWaterfall ? waterfallRows(items) : [] });
  const [laid, setLaid] = useState(lay);
  if (!isWaterfall) return items;
  if (laid.signature === signature) return laid.rows;
  const fresh = lay();
  setLaid(fresh);
  return fresh.rows;
}

interface Props<Item> {
  row: WaterfallRow<Item>;
  renderItem: (item: Item) => ReactElement | null;
}

/** Renders a row of a two-column list. */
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
