import { type ReactNode, useSyncExternalStore } from 'react';
import { Animated, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { FestivalImages } from '@/widgets/FestivalImages';
import logo from '~assets/images/logo_100.png';
import ring from '~assets/images/refreshing.png';

import { PullArea } from './PullArea';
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

interface IndicatorProps extends Omit<IndicatorPlace, 'refreshingPosition'> {
  motion: RefreshMotion;
  /** Where it hangs in the list's frame. */
  top: number;
}

/** The ring round the app's logo that comes down with a pulled list and turns until the new rows are there. */
function RefreshIndicator({ motion, containerOffsetY: down = 0, refreshingOffset = 0, top }: IndicatorProps) {
  const isRefreshing = useSyncExternalStore(motion.subscribe, () => motion.isRefreshing);
  const place = 20 + down + refreshingOffset;
  const translateY = motion.offset.interpolate({
    inputRange: [-1000, -100, -20, 0, 100],
    outputRange: [place, place, -80 + down, -80, -80],
  });
  // A ring that hangs over the rows has no edge to hide behind at rest.
  const opacity = motion.offset.interpolate({ inputRange: [-80, -20], outputRange: [1, 0], extrapolate: 'clamp' });
  const pulledTurn = motion.offset.interpolate({
    inputRange: [-500, -200, -100, -80, -10, 0, 1000],
    outputRange: ['-1080deg', '-900deg', '-720deg', '-180deg', '180deg', '360deg', '360deg'],
  });
  const runningTurn = motion.turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
  const bannerSize = motion.size.interpolate({ inputRange: [0, 1], outputRange: [1, 0] });

  return (
    <Animated.View pointerEvents="none" style={[styles.holder, { top, opacity, transform: [{ translateY }] }]}>
      <Animated.View style={[styles.ring, { transform: [{ scale: motion.size }] }]}>
        <Animated.Image
          source={ring}
          tintColor={Colors.orangeyYellow}
          resizeMode="contain"
          style={[styles.ring, { transform: [{ rotate: isRefreshing ? runningTurn : pulledTurn }] }]}
        />
        <Animated.Image source={logo} tintColor={Theme.common.fontColor} resizeMode="contain" style={styles.logo} />
      </Animated.View>
      {motion.isFestival && (
        <Animated.Image
          source={FestivalImages.Refreshing_2021}
          resizeMode="contain"
          style={[styles.banner, { transform: [{ scale: bannerSize }] }]}
        />
      )}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  frame: { overflow: 'hidden' },
  holder: { position: 'absolute', alignSelf: 'center', width: 150, height: 40, alignItems: 'center' },
  ring: { width: 35, height: 35 },
  logo: { position: 'absolute', left: 7.5, top: 7, width: 20, height: 20 },
  banner: { position: 'absolute', left: 0, top: 0, width: 150, height: 32 },
});
