/**
 * Lays a list's items into two columns. The rows made here each hold a piece of both columns, so that
 * a plain list can show them and drop those out of sight. A row ends as soon as the next item could
 * make the shorter column overtake the longer one; the next row's piece of the shorter column is then
 * pulled up by the difference, so that every item follows directly below the one before it.
 */
import { type ReactElement, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { identity, type ListItem, rowKey } from './listRows';

export interface WaterfallRow<Item> {
  /** The identities of its items, joined. */
  id: string;
  left: Item[];
  right: Item[];
  /** How far the column's piece moves down; zero or negative. */
  offsetLeft: number;
  offsetRight: number;
}

export function isWaterfallRow<Item extends object>(row: Item | WaterfallRow<Item>): row is WaterfallRow<Item> {
  return 'offsetLeft' in row;
}

/** Items that take the whole width come out as they are, ahead of the row that is open. */
export function waterfallRows<Item extends ListItem>(items: Item[]): (Item | WaterfallRow<Item>)[] {
  const rows: (Item | WaterfallRow<Item>)[] = [];
  let open: WaterfallRow<Item>;
  let ids: (string | number | undefined)[];
  let left: number;
  let right: number;

  /** `lead`: how much farther down the left column reaches. */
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
      // What is pulled up would now lie on this item.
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
      // How far the column reaches now is anybody's guess: both begin anew below it.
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

/** From here on only the order of the items counts: writing out hundreds at every drawing would take too long. */
const MANY = 30;

const signatureOf = (items: ListItem[]) => (items.length < MANY ? JSON.stringify(items) : items.map(rowKey).join('\n'));

/** The rows of a list of two columns, laid out anew only when the items have changed; else the items. */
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
