import { Clipboard } from 'react-native';

import type { ClipboardControl } from './contracts';

/** Expo's would look at whatever is copied in any app, from the start on and before somebody has agreed to it. */
export const clipboard: ClipboardControl = {
  setText: async (text) => Clipboard.setString(text),
};
