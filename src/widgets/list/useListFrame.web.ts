import { type RefObject, useEffectEvent, useLayoutEffect } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent, View } from 'react-native';

import type { ListItem } from './listRows';
import type { RowListProps } from './RowList.types';

type Part = RefObject<(View & HTMLElement) | null>;

/**
 * Reports the size of a list's scrolling element and of its content to the owner of the list. Returns a function that
 * reports the scroll position.
 */
export function useListFrame<Item extends ListItem>(
  frame: Part,
  content: Part,
  props: RowListProps<Item>,
  onSizes?: () => void,
): (offset: number) => void {
  const reportSizes = useEffectEvent(() => {
    // While another screen covers the list, its size is 0. Its previous size applies again when it reappears.
    if (frame.current!.offsetWidth === 0) return;
    onSizes?.();
    props.onFrameHeight(frame.current!.offsetHeight);
    props.onContentSizeChange?.(content.current!.offsetWidth, content.current!.offsetHeight);
  });
  // A layout effect, because the sizes can change after the elements are removed and before the cleanup of other
  // effects runs.
  useLayoutEffect(() => {
    const sizes = new ResizeObserver(() => reportSizes());
    sizes.observe(frame.current!);
    sizes.observe(content.current!);
    return () => sizes.disconnect();
  }, [frame, content]);

  return (offset) => {
    const { clientWidth, clientHeight, scrollHeight } = frame.current!;
    const nativeEvent = {
      contentOffset: { x: 0, y: offset },
      contentSize: { width: clientWidth, height: scrollHeight },
      layoutMeasurement: { width: clientWidth, height: clientHeight },
    };
    props.onScroll?.({ nativeEvent } as NativeSyntheticEvent<NativeScrollEvent>);
  };
}
