import { Clipboard } from 'react-native';

import type { ClipboardControl } from './contracts';

/**
 * Uses React Native's clipboard. expo-clipboard would read everything that the user copies in any app, from the start
 * of this app and before the user has accepted the privacy terms.
 */
export const clipboard: ClipboardControl = {
  setText: async (text) => Clipboard.setString(text),
};
