import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { Animated, type StyleProp, type ViewStyle } from 'react-native';

import { Screen } from '@/theme/Screen';

interface Props {
  isOpen: boolean;
  style?: StyleProp<ViewStyle>;
  /** Called when the closing animation of the panel has ended. */
  onClosed?: () => void;
  children: ReactNode;
}

/** A panel that slides up from below the screen when it opens, and back down when it closes. */
export function RisingPanel({ isOpen, style, onClosed, children }: Props) {
  const [place] = useState(() => new Animated.Value(Screen.height));
  const reportClosed = useEffectEvent(() => onClosed?.());
  useEffect(() => {
    const toValue = isOpen ? 0 : Screen.height;
    const slide = Animated.timing(place, { toValue, duration: 200, useNativeDriver: true });
    slide.start(({ finished }) => finished && !isOpen && reportClosed());
    return () => slide.stop();
  }, [place, isOpen]);
  return <Animated.View style={[style, { transform: [{ translateY: place }] }]}>{children}</Animated.View>;
}
