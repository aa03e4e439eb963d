import type { GestureResponderEvent } from 'react-native';

import { isSecondTap, noteTap } from './quickTaps';

type OnPress = (event: GestureResponderEvent) => void;

/** For React Native's own touchables, which would take the second of two quick taps: `<Pressable {...tapProps(open)} />`. */
export const tapProps = (onPress: OnPress, everyTap?: boolean) => ({
  onPress(event: GestureResponderEvent) {
    // Screen readers press without a finger.
    const { pageX: x, pageY: y } = event?.nativeEvent ?? {};
    if (x !== undefined) {
      if (isSecondTap({ x, y })) return;
      noteTap({ x, y }, everyTap);
    }
    onPress(event);
  },
});

/** For a text that takes taps, which phones make a link by themselves. */
export const linkProps = tapProps;
