import type { ComponentProps } from 'react';
import { Animated, StyleSheet } from 'react-native';

import { useTakenFocus } from '@/platform/focus';

import { outOfReach } from './outOfReach';

interface Props extends ComponentProps<typeof Animated.View> {
  isOpen: boolean;
  keepsKeyboard?: boolean;
}

/**
 * A sheet, panel or dialogue that comes over others. While it is open the keyboard goes on in it, and then where it
 * was. A closed one may stay, on its way out or unseen: nobody gets into it. What an open one covers takes
 * `outOfReach`.
 */
export function FrontView({ isOpen, keepsKeyboard, style, ...view }: Props) {
  const focus = useTakenFocus(isOpen, keepsKeyboard);
  return <Animated.View {...focus} {...outOfReach(!isOpen)} {...view} style={[styles.front, style]} />;
}

const styles = StyleSheet.create({
  // All of it has the focus at first, which needs no frame. On Android this is a ground as well, without which fingers
  // would go through to what lies below.
  front: { outlineStyle: 'solid', outlineWidth: 0 },
});
