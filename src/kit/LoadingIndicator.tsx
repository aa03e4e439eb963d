import { useEffect, useState } from 'react';
import { ActivityIndicator, Animated, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

interface Props {
  size: 'small' | 'large';
  color: string;
  style?: StyleProp<ViewStyle>;
}

/**
 * The page that a list shows while its first rows load. It fades in, so that it doesn't flash when the response is
 * fast.
 */
export function LoadingIndicator({ size, color, style }: Props) {
  const [opacity] = useState(() => new Animated.Value(0));
  useEffect(() => {
    Animated.timing(opacity, { toValue: 1, duration: 150, useNativeDriver: true }).start();
  }, [opacity]);

  return (
    <Animated.View style={[styles.page, { height: Screen.height, opacity }, style]}>
      <ActivityIndicator size={size} color={color} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  page: { alignItems: 'center', paddingTop: 150, backgroundColor: Theme.background },
});
