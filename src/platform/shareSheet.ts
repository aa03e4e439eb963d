import { Share } from 'react-native';

import type { ShareMessage } from './contracts';
import { uniqueName } from './fileNames';
import { files } from './files';
import { system } from './system';

/** Addresses that were made for one app, or lie on the web, can't be handed on to others. */
async function copyForOthers(picture: string): Promise<string> {
  const [ending] = /\.\w{3,4}$/.exec(picture) ?? ['.jpg'];
  const copy = `${files.cachePath}/images/Quillet-${uniqueName()}${ending}`;
  if (picture.startsWith('http')) await files.download(picture, copy).done;
  else await files.copy(picture, copy);
  return copy;
}

/** React Native's own sheet takes texts alone there. */
async function shareOnAndroid({ title, webpageUrl, imageUrl }: ShareMessage) {
  if (webpageUrl) {
    await Share.share({ title, message: [title, webpageUrl].filter(Boolean).join(' ') });
  } else {
    const { shareAsync } = await import('expo-sharing');
    await shareAsync(await copyForOthers(imageUrl), { mimeType: 'image/*' });
  }
  // Nobody tells whether anything was sent.
  return false;
}

/**
 * Gets the system's own share sheet ready for a message. What it answers opens the sheet and resolves with
 * whether the user has shared; there is no answer where the system can't take the message.
 */
export async function prepareShareSheet(message: ShareMessage): Promise<(() => Promise<boolean>) | undefined> {
  if (system.os === 'android') return () => shareOnAndroid(message);
  const url = message.webpageUrl || message.imageUrl;
  return async () => (await Share.share({ url })).action === Share.sharedAction;
}
