import type { ComponentProps } from 'react';
import { Animated, StyleSheet } from 'react-native';

import { useTakenFocus } from '@/platform/focus';

import { outOfReach } from './outOfReach';

interface Props extends ComponentProps<typeof Animated.View> {
  isOpen: boolean;
  keepsKeyboard?: boolean;
}

/**
 * The container of a sheet, panel or dialogue that opens over other views. An open one has the keyboard focus, which
 * returns to the previously focused element afterwards. A closed one can stay mounted, for example during its closing
 * animation: it can't be focused then, and screen readers skip it. Views that are covered by an open one need the props
 * `outOfReach`.
 */
export function FrontView({ isOpen, keepsKeyboard, style, ...view }: Props) {
  const focus = useTakenFocus(isOpen, keepsKeyboard);
  return <Animated.View {...focus} {...outOfReach(!isOpen)} {...view} style={[styles.front, style]} />;
}

const styles = StyleSheet.create({
  // Hides the browser's focus ring, because the whole view has the focus when it opens. On Android, a view without an
  // outline or background would let touches through to the views behind it (`GestureHandlerOrchestrator.kt`).
  front: { outlineStyle: 'solid', outlineWidth: 0 },
});
