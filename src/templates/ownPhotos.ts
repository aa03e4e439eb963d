/**
 * Copies the photos in a work's template when its author opens the template. Authors do this in order to correct a
 * work: they save a new version as a draft and delete the old work, perhaps on another device. The photos on the server
 * are deleted together with the old work.
 */
import { pictures } from '@/platform/pictures';

import { copyDownloads } from './drafts';
import { keepDownload } from './keptPictures';

/**
 * Returns the addresses of the photos in a template of either editor. They include stickers that are stored in the same
 * way as photos.
 */
export function photosIn(template: unknown): string[] {
  if (!template || typeof template !== 'object') return [];
  const { type, data, componentImage, defaultImage } = template as Record<string, any>;
  const own = [type === 'image' && data?.uri, componentImage?.default, defaultImage?.uri];
  return [...own.filter((address) => typeof address === 'string'), ...Object.values(template).flatMap(photosIn)];
}

/**
 * Downloads photos, so that drafts contain copies of them. A photo that can't be downloaded keeps its address. This can
 * take long on a slow connection, so the editor opens without waiting for it.
 */
export async function copyPhotos(photos: string[]): Promise<void> {
  const remote = [...new Set(photos)].filter((address) => /^https?:/.test(address));
  if (remote.length === 0) return;
  await Promise.allSettled(remote.map(async (address) => keepDownload(address, await pictures.cache(address))));
  await copyDownloads();
}
