import { type RefObject, useEffectEvent, useLayoutEffect } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent, View } from 'react-native';

import type { ListItem } from './listRows';
import type { RowListProps } from './RowList.types';

type Part = RefObject<(View & HTMLElement) | null>;

/**
 * Tells a list's owner how large the view that scrolls and the one that moves in it are, and with what it answers,
 * how far it is scrolled.
 */
export function useListFrame<Item extends ListItem>(
  frame: Part,
  content: Part,
  props: RowListProps<Item>,
  onSizes?: () => void,
): (offset: number) => void {
  const reportSizes = useEffectEvent(() => {
    // Below another screen it has none; it comes back as it was.
    if (frame.current!.offsetWidth === 0) return;
    onSizes?.();
    props.onFrameHeight(frame.current!.offsetHeight);
    props.onContentSizeChange?.(content.current!.offsetWidth, content.current!.offsetHeight);
  });
  // Ends together with the views: sizes may be reported before other effects end.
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
