import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';
import type { VirtualizerHandle } from 'virtua';

import { type ListItem, rowKey } from './listRows';
import type { ListSettings } from './RowList.types';

/**
 * Reports which rows scroll into and out of view, like `onViewableItemsChanged` on phones. Returns a function that must
 * be called after each scroll event.
 */
export function useSeenRows<Row extends ListItem>(
  frame: RefObject<HTMLElement | null>,
  rows: RefObject<VirtualizerHandle | null>,
  data: Row[],
  onChange: ListSettings['onViewableItemsChanged'],
) {
  const last = useRef(new Map<string, { item: Row; index: number }>());

  function look() {
    if (!onChange || !rows.current) return;
    // The virtualizer receives scroll events later than this hook, so the position is read from the element itself.
    const { scrollTop, clientHeight } = frame.current!;
    // The virtualizer counts the header as the first row.
    const from = Math.max(rows.current.findItemIndex(scrollTop) - 1, 0);
    const to = rows.current.findItemIndex(scrollTop + clientHeight - 1) - 1;
    const seen = new Map(
      data.slice(from, to + 1).map((item, index) => [rowKey(item, from + index), { item, index: from + index }]),
    );
    const token = (isViewable: boolean) => (entry: [string, { item: Row; index: number }]) => {
      const [key, row] = entry;
      return { ...row, key, isViewable };
    };
    const changed = [
      ...[...seen].filter(([key]) => !last.current.has(key)).map(token(true)),
      ...[...last.current].filter(([key]) => !seen.has(key)).map(token(false)),
    ];
    last.current = seen;
    if (changed.length > 0) onChange({ viewableItems: [...seen].map(token(true)), changed });
  }

  const lookAgain = useEffectEvent(look);
  useEffect(() => lookAgain(), [data]);
  return look;
}
