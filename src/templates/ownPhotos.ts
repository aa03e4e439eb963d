/**
 * The photos in a work's template are deleted with the work. People who correct a work of their own open its template,
 * publish or keep what they make of it, and delete the old one, perhaps on another device. So the editor gets copies of
 * their photos.
 */
import { pictures } from '@/platform/pictures';
import { wait } from '@/platform/promises';

import { changePictures } from './changePictures';
import { withLastingPictures } from './drafts';

/** Milliseconds. On a slower connection the editor opens with the photos of the server. */
const patience = 20_000;

/** The addresses of the photos in a template of either editor. Stickers that are stored like photos are among them. */
export function photosIn(template: unknown): string[] {
  if (!template || typeof template !== 'object') return [];
  const { type, data, componentImage, defaultImage } = template as Record<string, any>;
  const own = [type === 'image' && data?.uri, componentImage?.default, defaultImage?.uri];
  return [...own.filter((address) => typeof address === 'string'), ...Object.values(template).flatMap(photosIn)];
}

/** A photo that can't be fetched or stored keeps its address. */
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
