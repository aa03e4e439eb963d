import type { View } from 'react-native';

/** Phones render nothing in the background and continue when the user returns, so there is nothing to do. */
export const reportLayout = (_root: View): void => undefined;
