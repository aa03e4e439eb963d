import type { ReactNode, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface FlightHandle {
  /** Flies once, from the beginning also when it is still on its way, and stands at its start again afterwards. */
  start(milliseconds: number): void;
}

export interface FlightProps {
  ref: Ref<FlightHandle>;
  /** How far to the left it goes, in points, always equally fast. */
  distance: number;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}
