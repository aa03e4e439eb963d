import type { Ref } from 'react';
import { ScrollView, type ScrollViewProps } from 'react-native';

import { useKeyboardRoom } from './useKeyboardHeight';

export interface TypingScrollProps extends ScrollViewProps {
  ref?: Ref<ScrollView>;
}

/**
 * The scrolling body of a screen with text fields: what is being written stays above the keyboard. iPhones
 * and browsers see to that when asked; Android does for a view that becomes lower.
 */
export function TypingScroll({ style, ...props }: TypingScrollProps) {
  const room = useKeyboardRoom();
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      automaticallyAdjustKeyboardInsets
      {...props}
      style={[style, room]}
    />
  );
}
