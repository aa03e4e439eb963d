import type { ViewProps } from 'react-native';

/** Hears of fingers by their place, in points from the left end. It stays the same for the life of the area. */
export interface SlideListener {
  /** Where a finger was that now moves sideways. */
  take(x: number): void;
  move(x: number): void;
  drop(): void;
  tap(x: number): void;
}

export interface SlideAreaProps extends ViewProps {
  listener: SlideListener;
  disabled?: boolean;
}
