import { useState } from 'react';

import { type ListItem, rowKey } from './listRows';
import { waterfallRows } from './waterfall';

/** From here on only the order of the items counts: writing out hundreds at every drawing would take too long. */
const MANY = 30;

const signatureOf = (items: ListItem[]) =>
  items.length < MANY ? JSON.stringify(items) : items.map(rowKey).join('\n');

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
