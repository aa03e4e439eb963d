import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { beginDrag, endDrag, followPointer, swallowClick } from '@/platform/pointers.web';

import { type DragAreaProps, type DragListener, HOLD, type Point } from './DragArea.types';

/** How far a press can move and still be a click or a long press, in points. */
const SLOP = 6;

/** A view whose content can be dragged with the mouse, or by touch after the finger has rested on it briefly. */
export function DragArea({ listener, style, children }: DragAreaProps) {
  const area = useRef<View>(null);
  useEffect(() => followDrags(area.current as unknown as HTMLElement, listener), [listener]);
  return (
    <View ref={area} style={[style, styles.area]}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  area: { userSelect: 'none', WebkitTouchCallout: 'none' } as object,
});

function followDrags(area: HTMLElement, listener: DragListener): () => void {
  let stop = () => {};
  let isDragging = false;

  function press(down: PointerEvent) {
    if (!down.isPrimary || down.button !== 0) return;
    release();
    const isMouse = down.pointerType === 'mouse';
    const distance = (event: PointerEvent): Point => ({
      x: event.clientX - down.clientX,
      y: event.clientY - down.clientY,
    });

    function take() {
      if (!beginDrag(area)) return release();
      isDragging = true;
      const { left, top } = area.getBoundingClientRect();
      listener.take({ x: down.clientX - left, y: down.clientY - top });
    }
    const hold = isMouse ? undefined : setTimeout(take, HOLD);

    function move(event: PointerEvent) {
      const moved = distance(event);
      const isFar = Math.hypot(moved.x, moved.y) > SLOP;
      if (!isDragging && isFar && !isMouse) release();
      if (!isDragging && isFar && isMouse) take();
      if (isDragging) listener.move(moved);
    }
    function lift() {
      if (isDragging && isMouse) swallowClick();
      release();
    }
    const stopFollowing = followPointer(area, { move, lift, cancel: release });
    stop = () => {
      clearTimeout(hold);
      stopFollowing();
    };
  }

  function release() {
    stop();
    if (!isDragging) return;
    isDragging = false;
    endDrag(area);
    listener.drop();
  }

  /**
   * During a drag, prevents the browser from scrolling the page and from opening its context menu. `refuse` prevents
   * the browser's own drag and drop of pictures.
   */
  const keep = (event: Event) => isDragging && event.preventDefault();
  const refuse = (event: Event) => event.preventDefault();
  area.addEventListener('pointerdown', press);
  area.addEventListener('touchmove', keep, { passive: false });
  area.addEventListener('contextmenu', keep);
  area.addEventListener('dragstart', refuse);
  return () => {
    release();
    area.removeEventListener('pointerdown', press);
    area.removeEventListener('touchmove', keep);
    area.removeEventListener('contextmenu', keep);
    area.removeEventListener('dragstart', refuse);
  };
}
