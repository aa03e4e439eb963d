import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface Point {
  x: number;
  y: number;
}

/**
 * Receives the drags in an area. All positions are in points. The listener must not change while the area is mounted.
 */
export interface DragListener {
  /** Called when a drag begins. `point` is the position of the finger in the area. */
  take(point: Point): void;
  /** Called with the distance between the finger and the position at which the drag began. */
  move(distance: Point): void;
  /** Called when the touch ends, even if nothing was dragged. */
  drop(): void;
}

export interface DragAreaProps {
  listener: DragListener;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** How long a finger must rest before it starts a drag, in milliseconds. If it moves earlier, it scrolls the page. */
export const HOLD = 250;
