import type { Ref } from 'react';
import { ScrollView, type ScrollViewProps } from 'react-native';

interface Props extends ScrollViewProps {
  ref?: Ref<ScrollView>;
}

/** A row that scrolls sideways. Inside pages that turn sideways, Android gives the finger to them unless it is told. */
export const Strip = (props: Props) => (
  <ScrollView horizontal nestedScrollEnabled scrollsToTop={false} showsHorizontalScrollIndicator={false} {...props} />
);
