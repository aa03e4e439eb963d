/*
 * Scroll view props with an optional `ref` to the `ScrollView` itself.
 */
import type { Ref } from 'react';
import type { ScrollView, ScrollViewProps } from 'react-native';

export interface FormContainerProps extends ScrollViewProps {
  ref?: Ref<ScrollView>;
}
