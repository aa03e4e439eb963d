import type { ReactNode, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface FlightHandle {
  /**
   * Runs the animation once, from the beginning even if it is still running. Afterwards the view returns to its start
   * position.
   */
  start(milliseconds: number): void;
}

export interface FlightProps {
  ref: Ref<FlightHandle>;
  /** How far the view moves to the left, in points. Its speed is constant. */
  distance: number;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}
