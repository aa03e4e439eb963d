import { StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';

import { system } from '@/platform/system';

import { outOfReach } from './outOfReach';

/**
 * The style of what nobody sees for a while, in place of `display: 'none'`: iPhones take the views out of that. Buttons
 * that come meanwhile never work then, and those that were there hear the taps on whatever gets their views.
 */
export const outOfSight: ViewStyle =
  system.os === 'ios' && !system.isBrowser ? { ...StyleSheet.absoluteFill, opacity: 0 } : { display: 'none' };

/** Stays as it is while something else is shown in its place. */
export const Kept = ({ isShown, style, ...view }: ViewProps & { isShown: boolean }) => (
  <View {...outOfReach(!isShown)} {...view} style={[style, !isShown && outOfSight]} />
);
