import { memo, type ReactNode } from 'react';
import { Animated, Image, StyleSheet } from 'react-native';
import Swipeable from 'react-native-gesture-handler/Swipeable';

import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import bin from '~assets/images/delete2.png';

interface Props {
  /** Called when the user taps the delete button. The row stays until its owner removes it. */
  onDelete?: () => void;
  children: ReactNode;
}

const WIDTH = 90;

/** A row that reveals a delete button when it is swiped to the left. */
export const SwipeDeleteRow = memo(function SwipeDeleteRow({ onDelete, children }: Props) {
  const renderRightActions = (progress: Animated.AnimatedInterpolation<number>) => {
    const translateX = progress.interpolate({ inputRange: [0, 1, 2], outputRange: [WIDTH, 0, 0] });
    return (
      <Animated.View style={{ width: WIDTH, transform: [{ translateX }] }}>
        <Touchable style={styles.action} accessibilityLabel="删除" onPress={() => onDelete?.()}>
          <Image source={bin} resizeMode="contain" style={styles.bin} />
        </Touchable>
      </Animated.View>
    );
  };
  return <Swipeable renderRightActions={renderRightActions}>{children}</Swipeable>;
});

const styles = StyleSheet.create({
  action: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.red },
  bin: { width: 25, height: 30, tintColor: '#fff' },
});
