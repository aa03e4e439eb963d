import type { ReactNode } from 'react';
import type { LayoutRectangle, StyleProp, ViewStyle } from 'react-native';

/** All distances are points on the screen, whatever the view is scaled by. */
export interface GestureAreaProps {
  /** One finger or the mouse moves the view; absent: it leaves drags to the views around it. */
  onDrag?: (distance: { x: number; y: number }) => void;
  onDragEnd?: () => void;
  /** Two fingers, or the wheel: how far apart they are now, as a multiple of the distance at first. */
  onPinch?: (scale: number) => void;
  onPinchEnd?: () => void;
  /** Where the view lies in the one around it, before any scaling. */
  onBox?: (box: LayoutRectangle) => void;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}
