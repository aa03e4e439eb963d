import { Clipboard } from 'react-native';

import type { ClipboardControl } from './contracts';

export const clipboard: ClipboardControl = {
  async setText(text) {
    try {
      await navigator.clipboard.writeText(text);
    } catch {
      // Pages without a certificate have no clipboard, and some browsers refuse theirs.
      const isCopied: unknown = Clipboard.setString(text);
      if (!isCopied) throw new Error('The clipboard refused the text');
    }
  },
};
