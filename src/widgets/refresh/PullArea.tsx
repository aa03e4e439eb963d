import { View } from 'react-native';

import type { PullAreaProps } from './PullArea.types';

/** Lists of iOS scroll past their top, and report it as they report all scrolling. */
export function PullArea({ motion, ...view }: PullAreaProps) {
  return <View {...view} />;
}
