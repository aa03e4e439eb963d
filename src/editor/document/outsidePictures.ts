/**
 * Documents and elements come from other people, and publishing a document uploads the pictures of this
 * phone that it names. So what comes from outside may show pictures of the web and of the app alone.
 */
import { isPackaged } from '@/templates/pictures';
import { TemplateData } from '@/templates/TemplateData';

const pictureFields = new Set(['uri', 'image', 'preview', 'backgroundImage', 'maskImage', 'parameter']);

/** A copy of the record without pictures of this phone, but for those that `isOwn` tells the user's. */
export function withoutPrivatePictures<Value>(record: Value, isOwn: (address: string) => boolean = isInUse): Value {
  const isAllowed = (address: string) => /^(https?:|$)/i.test(address) || isPackaged(address) || isOwn(address);

  function clean(value: unknown, field?: string): unknown {
    if (typeof value === 'string' && field && pictureFields.has(field)) {
      const addresses = field === 'maskImage' ? value.split(',') : [value];
      return addresses.every(isAllowed) ? value : '';
    }
    if (Array.isArray(value)) return value.map((entry) => clean(entry, field));
    if (!value || typeof value !== 'object') return value;
    return Object.fromEntries(Object.entries(value).map(([key, entry]) => [key, clean(entry, key)]));
  }
  return clean(record) as Value;
}

/** The picture that the editor was opened with fills the places that templates keep for it. */
const isInUse = (address: string) => address === TemplateData.image?.uri;
