import type { Ref } from 'react';
import { ScrollView, type ScrollViewProps } from 'react-native';

import { useKeyboardRoom } from './useKeyboardHeight';

export interface TypingScrollProps extends ScrollViewProps {
  ref?: Ref<ScrollView>;
}

/**
 * The scrolling body of a screen with text fields. The focused field stays visible above the keyboard. iOS and browsers
 * scroll to it themselves; Android does so only if the scroll view becomes lower.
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
