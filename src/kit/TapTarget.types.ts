import type { Insets, ViewProps } from 'react-native';

export interface TapTargetProps extends Omit<ViewProps, 'hitSlop' | 'onFocus' | 'onBlur'> {
  onPress?: () => void;
  /** With it, `onPress` waits until a second tap is ruled out. */
  onDoublePress?: () => void;
  /** Called with the finger's place in the app. */
  onLongPress?: (point: { x: number; y: number }) => void;
  /**
   * Each of several quick taps counts, as on a step, an undo or an emoji. Elsewhere the second one is that of a finger
   * in a hurry.
   */
  everyTap?: boolean;
  /** How far outside its bounds a touch still counts. */
  hitSlop: number | Insets;
}
