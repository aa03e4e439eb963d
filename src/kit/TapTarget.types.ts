import type { Insets, ViewProps } from 'react-native';

export interface TapTargetProps extends Omit<ViewProps, 'hitSlop' | 'onFocus' | 'onBlur'> {
  onPress?: () => void;
  /** Called after a double tap. If this callback is set, `onPress` is delayed until a second tap can be ruled out. */
  onDoublePress?: () => void;
  /** Called after a long press, with the position of the touch in the app in points. */
  onLongPress?: (point: { x: number; y: number }) => void;
  /**
   * Handles each of several quick taps, for example on a stepper, an undo button or an emoji. By default, the second of
   * two quick taps is ignored as accidental.
   */
  everyTap?: boolean;
  /** How far outside the view's bounds touches are still accepted, in points. */
  hitSlop: number | Insets;
}
