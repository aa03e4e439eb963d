import { useEffect, useRef } from 'react';
import { type GestureResponderEvent, TextInput, View } from 'react-native';

import { keyboard } from '@/platform/keyboard';

import { TypingScroll, type TypingScrollProps } from './TypingScroll';

/**
 * A scrolling form. Its buttons work while the keyboard is open, and a tap outside a text field closes the keyboard.
 */
export function FormContainer({ children, ...props }: TypingScrollProps) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  /** Observes the start of every touch and returns false, so that the form's content receives the touch. */
  function watchTouch({ target: touched }: GestureResponderEvent) {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => {
      const focused: unknown = TextInput.State.currentlyFocusedInput();
      if (focused && focused !== touched) keyboard.dismiss();
    }, 200);
    return false;
  }

  return (
    <TypingScroll {...props} keyboardDismissMode="interactive" keyboardShouldPersistTaps="always">
      <View onStartShouldSetResponderCapture={watchTouch}>{children}</View>
    </TypingScroll>
  );
}
