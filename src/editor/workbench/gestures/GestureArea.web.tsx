/*
 * Renders a view that browsers can drag and pinch. One effect connects its DOM element to
 * `followFingers` for the gestures and to a `ResizeObserver` for the layout. Both call the props
 * through effect events, so a render with new callbacks neither restarts the effect nor interrupts
 * a running gesture.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { useEdits } from '../bench';
import { followFingers } from './fingers.web';
import type { GestureAreaProps } from './GestureArea.types';

export function GestureArea(props: GestureAreaProps) {
  const { onDrag, onDragEnd, onPinch, onPinchEnd, onBox, style, ...view } = props;
  const area = useRef<View>(null);
  const edits = useEdits();

  // Asked at each press, move and turn of the wheel, so a view can become draggable while its
  // listeners stay attached.
  const canDrag = useEffectEvent(() => onDrag !== undefined);
  const canPinch = useEffectEvent(() => onPinch !== undefined);
  const drag = useEffectEvent((distance: { x: number; y: number }) => onDrag?.(distance));
  const endDrag = useEffectEvent(() => onDragEnd?.());
  const pinch = useEffectEvent((scale: number) => onPinch?.(scale));
  const endPinch = useEffectEvent(() => onPinchEnd?.());
  const report = useEffectEvent((box: LayoutBox) => onBox?.(box));

  useEffect(() => {
    const element = area.current as unknown as HTMLElement;
    // `onLayout` rounds sizes, which is visible when the view is enlarged. A `ResizeObserver` returns the exact size.
    const observer = new ResizeObserver(
      ([
        {
          borderBoxSize: [size],
        },
      ]) => report({ x: element.offsetLeft, y: element.offsetTop, width: size.inlineSize, height: size.blockSize }),
    );
    // Observing also triggers a first report, so `onBox` receives the initial size without any
    // resize.
    observer.observe(element);
    const release = followFingers(element, { canDrag, drag, endDrag, canPinch, pinch, endPinch }, edits);
    return () => {
      observer.disconnect();
      // Ends a gesture that is still running, including a wheel pinch that waits for its rest, so
      // `onDragEnd` or `onPinchEnd` isn't lost.
      release();
    };
  }, [edits]);

  // The caller's style comes last and can override these defaults.
  return <View ref={area} {...view} style={[onDrag ? styles.held : styles.free, style]} />;
}

type LayoutBox = Parameters<NonNullable<GestureAreaProps['onBox']>>[0];

const styles = StyleSheet.create({
  /** Until the view can be dragged, the browser may use touches on it to scroll the page. */
  free: { touchAction: 'pan-x pan-y', userSelect: 'none' } as object,
  held: { touchAction: 'none', userSelect: 'none', cursor: 'move' } as object,
});
