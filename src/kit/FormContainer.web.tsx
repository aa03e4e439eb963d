import { ScrollView } from 'react-native';

import type { TypingScrollProps } from './TypingScroll';

/** A scrolling form. Browsers close the keyboard themselves when the user taps outside the text field. */
export function FormContainer(props: TypingScrollProps) {
  return <ScrollView {...props} />;
}
