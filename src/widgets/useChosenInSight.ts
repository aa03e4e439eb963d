import { useRef } from 'react';
import type { ScrollView } from 'react-native';

/**
 * For a `ScrollView` of choices: it opens where the chosen one can be seen. `place` is where that begins, in
 * points from the start; undefined while it isn't among them.
 */
export function useChosenInSight(place: number | undefined, horizontal: boolean) {
  const scroll = useRef<ScrollView>(null);
  const isDone = useRef(false);
  return {
    ref: scroll,
    // Some choices come later: whoever scrolls by then isn't taken elsewhere.
    onScrollBeginDrag: () => void (isDone.current = true),
    onContentSizeChange(width: number, height: number) {
      if (isDone.current || place === undefined || !width || !height) return;
      isDone.current = true;
      // With a piece of the one before it.
      const start = Math.max(place - 40, 0);
      scroll.current?.scrollTo({ ...(horizontal ? { x: start } : { y: start }), animated: false });
    },
  };
}
