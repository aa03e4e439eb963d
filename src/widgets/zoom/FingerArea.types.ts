import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

import type { Point } from './placement';

/** Told what fingers do on an area. Points are counted from its top left corner. */
export interface FingerListener {
  /** The first finger is down, or the mouse button. It may become a tap. */
  touch(point: Point): void;
  pan(dx: number, dy: number): void;
  /** The fingers' distance has changed by a factor. */
  pinch(factor: number, focus: Point): void;
  /** The last finger of a drag is up; speeds are in points per millisecond. */
  release(speed: Point): void;
}

export interface FingerAreaProps {
  listener: FingerListener;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}
