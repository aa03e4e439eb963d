import type { ViewProps } from 'react-native';

import type { RefreshMotion } from './RefreshMotion';

/** The frame of a list that tells the motion of pulls past the list's top. */
export interface PullAreaProps extends ViewProps {
  motion: RefreshMotion;
}

/** The list gives way more slowly than the finger goes, so that it feels held. */
export const stretch = (distance: number) => -0.6 * Math.max(distance, 0);
