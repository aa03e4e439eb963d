import { Share } from 'react-native';

import type { ShareMessage } from './contracts';
import { uniqueName } from './fileNames';
import { files } from './files';
import { system } from './system';

/**
 * Copies a picture to a file that other apps can open. They can't open web addresses, or addresses that were created
 * for a single app.
 */
async function copyForOthers(picture: string): Promise<string> {
  const [ending] = /\.\w{3,4}$/.exec(picture) ?? ['.jpg'];
  const copy = `${files.cachePath}/images/Quillet-${uniqueName()}${ending}`;
  if (picture.startsWith('http')) await files.download(picture, copy).done;
  else await files.copy(picture, copy);
  return copy;
}

/**
 * Shares a link or a picture on Android. React Native's own share sheet only supports text there (`ShareModule.kt`), so
 * expo-sharing shares pictures.
 */
async function shareOnAndroid({ title, webpageUrl, imageUrl }: ShareMessage) {
  if (webpageUrl) {
    await Share.share({ title, message: [title, webpageUrl].filter(Boolean).join(' ') });
  } else {
    const { shareAsync } = await import('expo-sharing');
    await shareAsync(await copyForOthers(imageUrl), { mimeType: 'image/*' });
  }
  // Android doesn't report whether the user has shared anything.
  return false;
}

/**
 * Prepares the system's share sheet for a message. Returns a function that opens the sheet and resolves with whether
 * the user has shared the message, or undefined if the system can't share it.
 */
export async function prepareShareSheet(message: ShareMessage): Promise<(() => Promise<boolean>) | undefined> {
  if (system.os === 'android') return () => shareOnAndroid(message);
  const url = message.webpageUrl || message.imageUrl;
  return async () => (await Share.share({ url })).action === Share.sharedAction;
}
