import { Clipboard } from 'react-native';

import type { ClipboardControl } from './contracts';

export const clipboard: ClipboardControl = {
  async setText(text) {
    try {
      await navigator.clipboard.writeText(text);
    } catch {
      // `navigator.clipboard` is missing on pages without HTTPS, and some browsers deny access to it.
      const isCopied: unknown = Clipboard.setString(text);
      if (!isCopied) throw new Error('The clipboard refused the text');
    }
  },
};
