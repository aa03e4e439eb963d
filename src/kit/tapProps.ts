import type { GestureResponderEvent } from 'react-native';

import { isSecondTap, noteTap } from './quickTaps';

type OnPress = (event: GestureResponderEvent) => void;

/**
 * Makes React Native's own touchables ignore the accidental second tap of a double tap: `<Pressable {...tapProps(open)}
 * />`.
 */
export const tapProps = (onPress: OnPress, everyTap?: boolean) => ({
  onPress(event: GestureResponderEvent) {
    // Presses by screen readers have no position.
    const { pageX: x, pageY: y } = event?.nativeEvent ?? {};
    if (x !== undefined) {
      if (isSecondTap({ x, y })) return;
      noteTap({ x, y }, everyTap);
    }
    onPress(event);
  },
});

/** Returns the props of text that can be tapped. On phones, React Native gives such text the role of a link itself. */
export const linkProps = tapProps;
