import { Share } from 'react-native';

import type { ShareMessage } from './contracts';
import { system } from './system';

/**
 * Gets the system's own share sheet ready for a message. What it answers opens the sheet and resolves with
 * whether the user has shared; there is no answer where the system can't take the message.
 */
export async function prepareShareSheet(message: ShareMessage): Promise<(() => Promise<boolean>) | undefined> {
  const { title, webpageUrl, imageUrl } = message;
  // Android's sheet takes texts alone.
  const text = [title, webpageUrl].filter(Boolean).join(' ');
  const content = system.os === 'android' ? { title, message: text } : { url: webpageUrl || imageUrl };
  if (system.os === 'android' && !webpageUrl) return undefined;
  // Android tells only that its sheet has opened.
  return async () => (await Share.share(content)).action === Share.sharedAction && system.os === 'ios';
}
