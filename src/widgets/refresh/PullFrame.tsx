import type { ReactNode } from 'react';
import { Animated, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { PullArea } from './PullArea';
import { RefreshIndicator } from './RefreshIndicator';
import type { RefreshMotion } from './RefreshMotion';

export interface IndicatorPlace {
  /** These move the ring down while the list is pulled. */
  containerOffsetY?: number;
  refreshingOffset?: number;
  /** "absolute": the ring hangs over the rows, which stay where they are. */
  refreshingPosition?: 'absolute';
}

interface Props extends IndicatorPlace {
  motion: RefreshMotion;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Holds a list that can be pulled. The list gives way to the ring above it. */
export function PullFrame({ motion, refreshingPosition, style, children, ...offsets }: Props) {
  const isOver = refreshingPosition === 'absolute';
  const translateY = motion.offset.interpolate({
    inputRange: [-100, 0],
    outputRange: [80, 0],
    extrapolate: 'clamp',
  });
  return (
    <PullArea motion={motion} style={[fill, styles.frame, style]}>
      <Animated.View style={[fill, !isOver && { transform: [{ translateY }] }]}>{children}</Animated.View>
      <RefreshIndicator motion={motion} top={isOver ? 280 : 0} {...offsets} />
    </PullArea>
  );
}

/** As a scrolling view takes its room: all that is left, or as much as its rows need. */
const fill: ViewStyle = { flexGrow: 1, flexShrink: 1 };

const styles = StyleSheet.create({ frame: { overflow: 'hidden' } });
