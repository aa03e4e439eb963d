import { Animated, Easing } from 'react-native';

import type { FingerListener } from './FingerArea.types';
import { fitted, keepInside, type Placement, type Point, type Room, toggleZoom, zoom } from './placement';

/**
 * The pager around the pictures. When a picture is dragged beyond its edge, the pager moves to the neighbouring page.
 */
export interface PageTurner {
  /** Moves the current page by `distance` points to the right. */
  drag(distance: number): void;
  letGo(distance: number, speed: number): void;
}

/** How long a picture would continue to move at its speed after it is released, in milliseconds. */
const GLIDE = 150;

/** Moves and scales a picture when the user touches it or uses the mouse or the wheel. */
export class PictureMotion implements FingerListener {
  readonly scale = new Animated.Value(1);
  readonly x = new Animated.Value(0);
  readonly y = new Animated.Value(0);

  /** The position to which the user has dragged the picture. Beyond the edge of the picture, the page moves instead. */
  private placement = fitted;
  private lastTouch: Point = { x: 0, y: 0 };

  constructor(
    private room: Room,
    private pages: PageTurner,
  ) {}

  touch(point: Point) {
    this.lastTouch = point;
    // Stops an animation that is still running, and continues from the current position.
    this.scale.stopAnimation((scale) => (this.placement = { ...this.placement, scale }));
    this.x.stopAnimation((x) => (this.placement = { ...this.placement, x }));
    this.y.stopAnimation((y) => (this.placement = { ...this.placement, y }));
  }

  pan(dx: number, dy: number) {
    const { scale, x, y } = this.placement;
    const wanted = { scale, x: x + dx, y: y + dy };
    const inside = keepInside(this.room, wanted);
    this.placement = { ...inside, x: wanted.x };
    this.show(inside);
    this.pages.drag(this.beyond);
  }

  pinch(factor: number, focus: Point) {
    // The page must not move while two fingers scale the picture.
    if (this.beyond !== 0) this.pages.drag(0);
    this.placement = zoom(this.room, this.placement, factor, focus);
    this.show(this.placement);
  }

  release(speed: Point) {
    this.pages.letGo(this.beyond, speed.x);
    const { scale, x, y } = keepInside(this.room, this.placement);
    this.glideTo(keepInside(this.room, { scale, x: x + speed.x * GLIDE, y: y + speed.y * GLIDE }));
  }

  toggleZoom() {
    this.glideTo(toggleZoom(this.room, this.placement, this.lastTouch));
  }

  reset() {
    this.placement = fitted;
    this.show(fitted);
  }

  /** How far the user has dragged the picture beyond its edge, in points. */
  private get beyond() {
    return this.placement.x - keepInside(this.room, this.placement).x;
  }

  private show({ scale, x, y }: Placement) {
    this.scale.setValue(scale);
    this.x.setValue(x);
    this.y.setValue(y);
  }

  private glideTo(placement: Placement) {
    this.placement = placement;
    const glide = (value: Animated.Value, toValue: number) =>
      Animated.timing(value, { toValue, duration: 250, easing: Easing.out(Easing.cubic), useNativeDriver: false });
    Animated.parallel([
      glide(this.scale, placement.scale),
      glide(this.x, placement.x),
      glide(this.y, placement.y),
    ]).start();
  }
}
