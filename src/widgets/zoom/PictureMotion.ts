import { Animated, Easing } from 'react-native';

import type { FingerListener } from './FingerArea.types';
import { fitted, keepInside, type Placement, type Point, type Room, toggleZoom, zoom } from './placement';

/** The pager around the pictures, which follows a drag that goes on beyond a picture's edge. */
export interface PageTurner {
  /** Points to the right of the page's own place. */
  drag(distance: number): void;
  letGo(distance: number, speed: number): void;
}

/** Milliseconds for which a picture would go on at the speed at which it was let go. */
const GLIDE = 150;

/** Moves one picture as fingers, mouse and wheel want it. */
export class PictureMotion implements FingerListener {
  readonly scale = new Animated.Value(1);
  readonly x = new Animated.Value(0);
  readonly y = new Animated.Value(0);

  /** Where the fingers have put the picture. Beyond the frame's edge it is the page that moves. */
  private placement = fitted;
  private lastTouch: Point = { x: 0, y: 0 };

  constructor(
    private room: Room,
    private pages: PageTurner,
  ) {}

  touch(point: Point) {
    this.lastTouch = point;
    // A picture that still glides is caught where it is.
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
    // Two fingers are at the picture alone.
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

  /** How far the drag has gone on beyond the picture's edge. */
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
