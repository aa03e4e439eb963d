import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface Point {
  x: number;
  y: number;
}

/** Hears of drags, in points. It stays the same for the life of the area. */
export interface DragListener {
  /** `point` is where in the area the finger holds on. */
  take(point: Point): void;
  /** How far from there it is now. */
  move(distance: Point): void;
  /** Also called when nothing was taken. */
  drop(): void;
}

export interface DragAreaProps {
  listener: DragListener;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Milliseconds that a finger rests before it drags; one that moves at once scrolls the page. */
export const HOLD = 250;
