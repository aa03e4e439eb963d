import { Animated } from 'react-native';

import { doubleTap } from '@/kit/tapLimits';
import { elapsed } from '@/platform/clock';
import type { PictureSize } from '@/platform/contracts';
import type { FingerListener } from '@/widgets/zoom/FingerArea.types';
import { fitted, type Placement } from '@/widgets/zoom/placement';

import { boxOf, largestScale, settle } from './cropArea';

const smallestScale = 0.6;

/**
 * Moves and scales the picture behind the crop window. During a gesture, the picture may leave parts of the window
 * empty; afterwards it slides back.
 */
export class CropMotion implements FingerListener {
  readonly scale: Animated.Value;
  readonly x = new Animated.Value(0);
  readonly y = new Animated.Value(0);

  placement: Placement;
  private box: PictureSize;
  private lastTouch = -Infinity;

  constructor(
    picture: PictureSize,
    private leastScale: number,
  ) {
    this.box = boxOf(picture);
    this.placement = { ...fitted, scale: leastScale };
    this.scale = new Animated.Value(leastScale);
  }

  /** Detects double taps, which show the whole picture, even if the picture normally has to fill the window. */
  touch() {
    const now = elapsed();
    if (now - this.lastTouch < doubleTap) this.glideTo(fitted);
    this.lastTouch = now;
  }

  pan(dx: number, dy: number) {
    const { scale, x, y } = this.placement;
    this.show({ scale, x: x + dx, y: y + dy });
  }

  /** Scales the picture about the centre of the window. */
  pinch(factor: number) {
    const { scale, x, y } = this.placement;
    const next = Math.max(smallestScale, Math.min(scale * factor, largestScale * Math.max(1, this.leastScale)));
    const grown = next / scale;
    this.show({ scale: next, x: x * grown, y: y * grown });
    // Mouse wheels have no event for the end of scrolling, so the gesture ends after a pause of 200 ms.
    clearTimeout(this.rest);
    this.rest = setTimeout(() => this.release(), 200);
  }
  private rest?: ReturnType<typeof setTimeout>;

  /** Ends a running gesture with the mouse wheel. Must be called before `placement` is used. */
  finish() {
    if (this.rest) this.release();
  }

  release() {
    clearTimeout(this.rest);
    this.rest = undefined;
    // The touch was a drag and not the first tap of a double tap. Phones may report a quick drag only by its end.
    this.lastTouch = -Infinity;
    this.glideTo(settle(this.box, this.placement, this.leastScale));
  }

  private show(placement: Placement) {
    this.placement = placement;
    this.scale.setValue(placement.scale);
    this.x.setValue(placement.x);
    this.y.setValue(placement.y);
  }

  private glideTo(placement: Placement) {
    this.placement = placement;
    const glide = (value: Animated.Value, toValue: number) =>
      Animated.timing(value, { toValue, duration: 100, useNativeDriver: false });
    Animated.parallel([
      glide(this.scale, placement.scale),
      glide(this.x, placement.x),
      glide(this.y, placement.y),
    ]).start();
  }
}
