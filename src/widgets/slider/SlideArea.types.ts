import type { ViewProps } from 'react-native';

/**
 * Receives the touches on a slider as positions in points from its left edge. The listener must not change while the
 * slider is mounted.
 */
export interface SlideListener {
  /** Called when a horizontal drag begins, with the position at which the touch started. */
  take(x: number): void;
  move(x: number): void;
  drop(): void;
  tap(x: number): void;
}

export interface SlideAreaProps extends ViewProps {
  listener: SlideListener;
  disabled?: boolean;
}
