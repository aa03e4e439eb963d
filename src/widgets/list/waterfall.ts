/**
 * Lays a list's items into two columns. The rows made here each hold a piece of both columns, so that
 * a plain list can show them and drop those out of sight. A row ends as soon as the next item could
 * make the shorter column overtake the longer one; the next row's piece of the shorter column is then
 * pulled up by the difference, so that every item follows directly below the one before it.
 */
import { identity, type ListItem } from './listRows';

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
