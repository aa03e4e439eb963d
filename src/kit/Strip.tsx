import type { Ref } from 'react';
import { ScrollView, type ScrollViewProps } from 'react-native';

interface Props extends ScrollViewProps {
  ref?: Ref<ScrollView>;
}

/**
 * A row that scrolls horizontally. On Android, a horizontal pager around the row would take over its touches if the row
 * didn't set `nestedScrollEnabled`.
 */
export const Strip = (props: Props) => (
  <ScrollView horizontal nestedScrollEnabled scrollsToTop={false} showsHorizontalScrollIndicator={false} {...props} />
);
