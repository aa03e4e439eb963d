import type { ShareMessage } from './contracts';
import { endingOf } from './fileNames';
import { readBlob } from './fileStore.web';

async function asFile(picture: string): Promise<File> {
  const blob = await readBlob(picture);
  return new File([blob], `Quillet${endingOf(blob.type)}`, { type: blob.type });
}

/**
 * Returns the data for the browser's share sheet. The file is read in advance, because browsers open the sheet only
 * immediately after a tap.
 */
async function dataOf({ title, webpageUrl, imageUrl }: ShareMessage): Promise<ShareData> {
  return webpageUrl ? { title, url: webpageUrl } : { title, files: [await asFile(imageUrl)] };
}

export async function prepareShareSheet(message: ShareMessage): Promise<(() => Promise<boolean>) | undefined> {
  const data = await dataOf(message).catch(() => undefined);
  if (!data || !navigator.canShare?.(data)) return undefined;
  return async () => {
    try {
      await navigator.share(data);
      return true;
    } catch (failure) {
      if ((failure as Error).name === 'AbortError') return false;
      throw failure;
    }
  };
}
