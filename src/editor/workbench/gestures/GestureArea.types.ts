import type { ReactNode } from 'react';
import type { LayoutRectangle, StyleProp, ViewStyle } from 'react-native';

/** All distances are in points on the screen, however the view is scaled. */
export interface GestureAreaProps {
  /** Called during a drag with one finger or the mouse. If undefined, the surrounding views receive drags. */
  onDrag?: (distance: { x: number; y: number }) => void;
  onDragEnd?: () => void;
  /**
   * Called during a pinch or while the mouse wheel turns. `scale` is the distance between the fingers, divided by their
   * distance at the start.
   */
  onPinch?: (scale: number) => void;
  onPinchEnd?: () => void;
  /** Called with the position and size of the view within its parent, before any scaling. */
  onBox?: (box: LayoutRectangle) => void;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}
