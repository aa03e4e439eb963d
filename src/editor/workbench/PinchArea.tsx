import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

import { useBench, useBenchState } from './bench';
import { GestureArea } from './gestures/GestureArea';

interface Props {
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** The area around a canvas in which a pinch resizes the selected component, even if the fingers don't touch it. */
export function PinchArea(props: Props) {
  const bench = useBench();
  const hasSelected = useBenchState((state) => state.selectedId !== '');
  return (
    <GestureArea
      {...props}
      onPinch={hasSelected ? (scale) => bench.pinched?.onPinch(scale) : undefined}
      onPinchEnd={() => bench.pinched?.onPinchEnd()}
    />
  );
}
