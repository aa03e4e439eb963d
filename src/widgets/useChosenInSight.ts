import { useRef } from 'react';
import type { ScrollView } from 'react-native';

/**
 * Returns the props of a `ScrollView` with options, which scroll it to the selected option when it opens. `place` is
 * the position of that option in points from the start, or undefined if it isn't in the list.
 */
export function useChosenInSight(place: number | undefined, horizontal: boolean) {
  const scroll = useRef<ScrollView>(null);
  const isDone = useRef(false);
  return {
    ref: scroll,
    // Some options are loaded later. If the user has scrolled by then, the list must not jump.
    onScrollBeginDrag: () => void (isDone.current = true),
    onContentSizeChange(width: number, height: number) {
      if (isDone.current || place === undefined || !width || !height) return;
      isDone.current = true;
      // Leaves part of the option before the selected one visible.
      const start = Math.max(place - 40, 0);
      scroll.current?.scrollTo({ ...(horizontal ? { x: start } : { y: start }), animated: false });
    },
  };
}
