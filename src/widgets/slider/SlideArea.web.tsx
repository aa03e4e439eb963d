/*
 * Turns pointer presses on the slider into calls to its listener. A press stays undecided until it
 * moves: 3 pixels sideways make it a slide, more than 10 up or down abandon it, and lifting it
 * before either is a tap.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { isSecondPress } from '@/kit/tapPress.web';
import { beginDrag, endDrag, followPointer, swallowClick } from '@/platform/pointers.web';

import type { SlideAreaProps, SlideListener } from './SlideArea.types';

export function SlideArea({ listener, disabled, style, ...view }: SlideAreaProps) {
  const area = useRef<View>(null);
  // Disabling the slider during a slide runs the cleanup, which still drops the thumb.
  useEffect(
    () => (disabled ? undefined : followSlides(area.current as unknown as HTMLElement, listener)),
    [listener, disabled],
  );
  return <View ref={area} {...view} style={[style, styles.area]} />;
}

const styles = StyleSheet.create({
  /** Lets vertical drags scroll the panel around the slider. */
  area: { touchAction: 'pan-y', userSelect: 'none' } as object,
});

function followSlides(area: HTMLElement, listener: SlideListener): () => void {
  // Ends the current press. It resets itself to a no-op first, so a slide is dropped only once.
  let release = () => {};

  function press(down: PointerEvent) {
    if (!down.isPrimary || down.button !== 0) return;
    release();
    const { left } = area.getBoundingClientRect();
    let isSliding = false;

    function move({ clientX, clientY }: PointerEvent) {
      if (!isSliding) {
        if (Math.abs(clientY - down.clientY) > 10) return release();
        if (Math.abs(clientX - down.clientX) < 3) return;
        if (!beginDrag(area)) return release();
        isSliding = true;
        // Starts from the pressed position, not the current one. With the edge at 100, a press at
        // 150 and the pointer at 154, the listener gets take(50), then move(54).
        listener.take(down.clientX - left);
      }
      listener.move(clientX - left);
    }
    function lift({ clientX, pointerType }: PointerEvent) {
      if (isSliding) {
        if (pointerType === 'mouse') swallowClick();
      } else if (!isSecondPress()) {
        listener.tap(clientX - left);
      }
      release();
    }
    const stop = followPointer(area, { move, lift, cancel: () => release() });
    release = () => {
      stop();
      release = () => {};
      if (!isSliding) return;
      endDrag(area);
      listener.drop();
    };
  }

  area.addEventListener('pointerdown', press);
  return () => {
    release();
    area.removeEventListener('pointerdown', press);
  };
}
