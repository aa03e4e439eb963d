import { StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';

import { system } from '@/platform/system';

import { outOfReach } from './outOfReach';

/**
 * The style that hides a mounted view, such as the panel of an inactive tab. On iOS, `display: 'none'` would remove the
 * native views inside it: buttons that are added meanwhile never work, and older buttons receive the taps on whichever
 * component reuses their native views (`sliceChildShadowNodeViewPairs.cpp`).
 */
export const outOfSight: ViewStyle =
  system.os === 'ios' && !system.isBrowser ? { ...StyleSheet.absoluteFill, opacity: 0 } : { display: 'none' };

/** A view that stays mounted and keeps its state while it is hidden. */
export const Kept = ({ isShown, style, ...view }: ViewProps & { isShown: boolean }) => (
  <View {...outOfReach(!isShown)} {...view} style={[style, !isShown && outOfSight]} />
);
