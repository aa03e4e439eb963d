import { ScrollView } from 'react-native';

import type { FormContainerProps } from './FormContainer.types';

/** A scrolling form. The browser itself puts the keyboard away when a tap leaves the text field. */
export function FormContainer(props: FormContainerProps) {
  return <ScrollView {...props} />;
}
