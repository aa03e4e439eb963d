import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

import type { Point } from './placement';

/** Receives the touches on a zoomable picture. Positions are in points from the top left corner of its area. */
export interface FingerListener {
  /**
   * Called when the first finger touches the area, or when the mouse button is pressed. The touch may still become a
   * tap.
   */
  touch(point: Point): void;
  pan(dx: number, dy: number): void;
  /** Called when the distance between the fingers has changed by a factor. */
  pinch(factor: number, focus: Point): void;
  /** Called when the last finger is lifted after a drag. The speed is in points per millisecond. */
  release(speed: Point): void;
}

export interface FingerAreaProps {
  listener: FingerListener;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}
