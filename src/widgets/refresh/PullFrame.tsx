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
  /** `containerOffsetY` and `refreshingOffset` move the refresh indicator down while the list is pulled, in points. */
  containerOffsetY?: number;
  refreshingOffset?: number;
  /** "absolute" shows the refresh indicator on top of the rows, which then don't move. */
  refreshingPosition?: 'absolute';
}

interface Props extends IndicatorPlace {
  motion: RefreshMotion;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/**
 * The container of a list with pull to refresh. When the user pulls, the list moves down and makes space for the
 * refresh indicator.
 */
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

/**
 * The same flex layout as a `ScrollView`: fills the available space, but shrinks to the height of the rows if they need
 * less.
 */
const fill: ViewStyle = { flexGrow: 1, flexShrink: 1 };

interface IndicatorProps extends Omit<IndicatorPlace, 'refreshingPosition'> {
  motion: RefreshMotion;
  /** The top position of the indicator in the list's container, in points. */
  top: number;
}

/**
 * The refresh indicator: a ring around the app's logo. It moves down with the pulled list and rotates until the new
 * rows have loaded.
 */
function RefreshIndicator({ motion, containerOffsetY: down = 0, refreshingOffset = 0, top }: IndicatorProps) {
  const isRefreshing = useSyncExternalStore(motion.subscribe, () => motion.isRefreshing);
  const place = 20 + down + refreshingOffset;
  const translateY = motion.offset.interpolate({
    inputRange: [-1000, -100, -20, 0, 100],
    outputRange: [place, place, -80 + down, -80, -80],
  });
  // An indicator on top of the rows can't be hidden behind the edge of the container, so it is transparent when the
  // list isn't pulled.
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
