import type { Insets, ViewProps } from 'react-native';

export interface TapTargetProps extends Omit<ViewProps, 'hitSlop' | 'onFocus' | 'onBlur'> {
  onPress?: () => void;
  /** With it, `onPress` waits until a second tap is ruled out. */
  onDoublePress?: () => void;
  /** Called with the finger's place in the app. */
  onLongPress?: (point: { x: number; y: number }) => void;
  /** How far outside its bounds a touch still counts. */
  hitSlop: number | Insets;
}
