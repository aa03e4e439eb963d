/**
 * Copies the photos in a work's template when its author opens the template. Authors do this in order to correct a
 * work: they publish or save a new version and delete the old work, perhaps on another device. The photos on the server
 * are deleted together with the old work.
 */
import { pictures } from '@/platform/pictures';
import { wait } from '@/platform/promises';

import { changePictures } from './changePictures';
import { withLastingPictures } from './drafts';

/** How long the editor waits for the copies before it opens with the photos on the server, in milliseconds. */
const patience = 20_000;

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

/** Copies the photos to the device. Photos that can't be downloaded or stored keep their address. */
export async function withCopiesOf<Template>(photos: string[], template: Template): Promise<Template> {
  const fetched = new Map<string, string>();
  const fetchPhoto = async (address: string) => void fetched.set(address, await pictures.cache(address));
  const remote = [...new Set(photos)].filter((address) => /^https?:/.test(address));
  await Promise.race([Promise.allSettled(remote.map(fetchPhoto)), wait(patience)]);
  if (fetched.size === 0) return template;
  const addresses = new Map([...fetched].map(([address, file]) => [file, address]));
  const copied = await withLastingPictures(changePictures(template, (address) => fetched.get(address) ?? address));
  return changePictures(copied, (address) => addresses.get(address) ?? address);
}
