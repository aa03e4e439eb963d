import type { ShareMessage } from './contracts';
import { endingOf } from './fileNames';
import { readBlob } from './fileStore.web';

async function asFile(picture: string): Promise<File> {
  const blob = await readBlob(picture);
  return new File([blob], `Quillet${endingOf(blob.type)}`, { type: blob.type });
}

/** The file is read beforehand: the sheet opens only in the moment of a press. */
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
