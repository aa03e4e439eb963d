import type { ViewProps } from 'react-native';

import type { RefreshMotion } from './RefreshMotion';

/** The container of a list. It reports to `motion` how far the user pulls the list beyond its top. */
export interface PullAreaProps extends ViewProps {
  motion: RefreshMotion;
}

/**
 * Returns the scroll position of a list that is pulled by `distance` points. The list moves less than the finger, which
 * feels like resistance.
 */
export const stretch = (distance: number) => -0.6 * Math.max(distance, 0);
