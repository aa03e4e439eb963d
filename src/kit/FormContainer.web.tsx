import { ScrollView } from 'react-native';

import type { TypingScrollProps } from './TypingScroll';

/** A scrolling form. The browser itself puts the keyboard away when a tap leaves the text field. */
export function FormContainer(props: TypingScrollProps) {
  return <ScrollView {...props} />;
}
