/**
 * Documents and elements come from other people, and publishing a document uploads the pictures of this
 * phone that it names. So what comes from outside may show pictures of the app and of its own servers alone: no
 * other one learns who looks at it.
 */
import { deployment } from '@/platform/deployment';
import { files } from '@/platform/files';

import { changePictures } from './changePictures';
import { isKept } from './keptPictures';
import { withoutAddresses } from './markup/cssStyle';
import { textLimit } from './textLimit';

const hostOf = (address: string) => /^https?:\/\/([^/?#\\]+)/i.exec(address)?.[1].toLowerCase();

const servers = [
  'apiHost',
  'eventsHost',
  'memberHost',
  'mediaHost',
  'siteHost',
  'imageHost',
  'defaultUserAvatar',
  'starIcons',
  'polaroidPhoto',
];

/** Browsers take addresses into a style, where a quote would begin another one. */
const isWhole = (address: string) => !/["\\\r\n\f]/.test(address);

export const isOurs = (address: string) =>
  isWhole(address) &&
  hostOf(address) !== undefined &&
  servers.some((name) => hostOf(deployment.get(name)) === hostOf(address));

/** Of our servers, by a name or path where the app itself is, or the place of the photo to come. */
const isPublic = (address: string) =>
  isOurs(address) || (isWhole(address) && !files.isLocal(address) && /^(\/?[\w-][^:]*|\{[\w.]+\}|)$/.test(address));

const styles = ['style', 'containerStyle', 'shadowStyle', 'textStyle'];

/**
 * A copy of the record without pictures of this phone and of strangers, but for those of the user's own records: the
 * photo that fills the places of a template, a document that is open. Those of drafts may stay, too. Strings that are too
 * long to be drawn are emptied, unless the user has written them.
 */
export function withoutPrivatePictures<Value>(record: Value, own?: object, isDraft = false): Value {
  const ownText = JSON.stringify([own]);
  const isOwn = (address: string) =>
    ownText.includes(JSON.stringify(address)) || (isDraft && /^https?:/i.test(address));
  const isAllowed = (address: string) => isPublic(address) || isKept(address) || isOwn(address);
  const copy = changePictures(record, (address) => (isAllowed(address) ? address : ''));
  const isDrawable = textLimit();
  return JSON.parse(JSON.stringify(copy), (field, value) => {
    if (typeof value === 'string') return isDraft || isDrawable(field, value) || isOwn(value) ? value : '';
    return styles.includes(field) && typeof value === 'object' ? withoutAddresses(value) : value;
  });
}
