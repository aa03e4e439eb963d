/**
 * Documents and elements come from other people, and publishing a document uploads the pictures of this
 * phone that it names. So what comes from outside may show pictures of the web and of the app alone.
 */
import { files } from '@/platform/files';

import { changePictures } from './changePictures';
import { isKept } from './keptPictures';

/** Of the web, by a name or path where the app itself is, or the place of the photo to come. */
const isPublic = (address: string) =>
  !files.isLocal(address) && /^(https?:.*|\/?[\w-][^:]*|\{[\w.]+\}|)$/is.test(address);

/**
 * A copy of the record without pictures of this phone, but for those of the user's own records: the photo that
 * fills the places of a template, a document that is open. Those of drafts may stay, too.
 */
export function withoutPrivatePictures<Value>(record: Value, own?: object): Value {
  const ownText = JSON.stringify([own]);
  const isOwn = (address: string) => ownText.includes(JSON.stringify(address));
  const isAllowed = (address: string) => isPublic(address) || isKept(address) || isOwn(address);
  return changePictures(record, (address) => (isAllowed(address) ? address : ''));
}
