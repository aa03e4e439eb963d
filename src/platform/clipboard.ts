import { getStringAsync, setStringAsync } from 'expo-clipboard';

import type { ClipboardControl } from './contracts';

export const clipboard: ClipboardControl = {
  getText: () => getStringAsync(),
  async setText(text) {
    const done = await setStringAsync(text);
    if (!done) throw new Error('The clipboard refused the text');
  },
};
