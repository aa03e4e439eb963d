/**
 * Documents and elements come from other people, and publishing a document uploads the pictures of this
 * phone that it names. So what comes from outside may show pictures of the web and of the app alone.
 */
import { files } from '@/platform/files';
import { isKept } from '@/templates/keptPictures';
import { TemplateData } from '@/templates/TemplateData';

import type { TemplateDocument } from './types';

const pictureFields = new Set(['uri', 'image', 'preview', 'backgroundImage', 'maskImage', 'parameter']);

/** Of the web, or by a name or path where the app itself is. */
const isPublic = (address: string) => !files.isLocal(address) && /^(https?:.*|\/?[\w-][^:]*|)$/is.test(address);

/** A copy of the record with other addresses of its pictures. Masks of a list go all together when one has none. */
export function changePictures<Value>(record: Value, change: (address: string) => string): Value {
  function copy(value: unknown, field?: string): unknown {
    if (typeof value === 'string' && field && pictureFields.has(field)) {
      const addresses = (field === 'maskImage' ? value.split(',') : [value]).map(change);
      return addresses.every(Boolean) ? addresses.join(',') : '';
    }
    if (Array.isArray(value)) return value.map((entry) => copy(entry, field));
    if (!value || typeof value !== 'object') return value;
    return Object.fromEntries(Object.entries(value).map(([key, entry]) => [key, copy(entry, key)]));
  }
  return copy(record) as Value;
}

/**
 * A copy of the record without pictures of this phone, but for the one that the editor was opened with,
 * which fills the places that templates keep for it, and those that the user's own document or draft shows.
 */
export function withoutPrivatePictures<Value>(record: Value, own?: TemplateDocument): Value {
  const ownText = JSON.stringify([TemplateData.image, own]);
  const isOwn = (address: string) => ownText.includes(JSON.stringify(address));
  const isAllowed = (address: string) => isPublic(address) || isKept(address) || isOwn(address);
  return changePictures(record, (address) => (isAllowed(address) ? address : ''));
}
