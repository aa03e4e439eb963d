/*
 * Covers its parent with a layer and moves a bar with a waiting ring up from the bottom edge; it
 * has no closing animation or callback, so whoever renders it ends it by removing it.
 */
import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { unseenGround } from '@/kit/unseenGround';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { WaitingRing } from '../../controls/WaitingRing';

/**
 * Also the distance by which the sheet is first moved down, so that it starts just outside the
 * layer, which clips it.
 */
const height = 70 + (Screen.isIPhoneX ? 20 : 0);

/** A sheet that slides up while the finished picture is created. Until then, the rest of the screen can't be tapped. */
export function SavingSheet() {
  // The initializer runs once, so later renders keep the same animated value and the sheet doesn't
  // jump back.
  const [place] = useState(() => new Animated.Value(height));
  useEffect(() => {
    const slide = Animated.timing(place, { toValue: 0, duration: 200, useNativeDriver: true });
    slide.start();
    return () => slide.stop();
  }, [place]);
  return (
    <View style={styles.layer}>
      <Animated.View role="status" style={[styles.sheet, { transform: [{ translateY: place }] }]}>
        <WaitingRing />
        <Text style={styles.text}>保存中</Text>
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, justifyContent: 'flex-end', overflow: 'hidden', backgroundColor: unseenGround },
  sheet: {
    height,
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: 8,
    marginHorizontal: 5,
    padding: 11,
    borderTopLeftRadius: 10,
    borderTopRightRadius: 10,
    backgroundColor: Theme.backgroundLight,
  },
  text: { lineHeight: 48, fontSize: 13, fontWeight: 'bold', color: Theme.common.fontColor },
});
