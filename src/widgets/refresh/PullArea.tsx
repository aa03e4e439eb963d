import { View } from 'react-native';

import type { PullAreaProps } from './PullArea.types';

/**
 * On iOS, lists can be scrolled beyond their top and report that as normal scroll events, so no separate gesture is
 * needed.
 */
export function PullArea({ motion, ...view }: PullAreaProps) {
  return <View {...view} />;
}
