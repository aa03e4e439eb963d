import { useEffect, useRef } from 'react';
import { type GestureResponderEvent, TextInput, View } from 'react-native';

import { keyboard } from '@/platform/keyboard';

import { TypingScroll, type TypingScrollProps } from './TypingScroll';

/**
 * A scrolling form. Buttons take their taps while the keyboard is up, and any tap outside a text field
 * puts the keyboard away.
 */
export function FormContainer({ children, ...props }: TypingScrollProps) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  /** Looks at the start of every touch and leaves it to the content. */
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
