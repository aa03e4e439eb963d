/**
 * Removes pictures from unknown sources from documents and elements that come from other users. Only pictures that are
 * bundled with the app or stored on its own servers may be shown. Otherwise another server could track who opens a
 * document, and publishing the document would upload private files of this device to which it refers.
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

/**
 * Whether an address contains no characters that would end it in a CSS style. Browsers insert addresses into styles.
 */
const isWhole = (address: string) => !/["\\\r\n\f]/.test(address);

export const isOurs = (address: string) =>
  isWhole(address) &&
  hostOf(address) !== undefined &&
  servers.some((name) => hostOf(deployment.get(name)) === hostOf(address));

/**
 * Whether an address is on the app's own servers, is a name or path within the app, or is the placeholder for the
 * user's photo.
 */
const isPublic = (address: string) =>
  isOurs(address) || (isWhole(address) && !files.isLocal(address) && /^(\/?[\w-][^:]*|\{[\w.]+\}|)$/.test(address));

const styles = ['style', 'containerStyle', 'shadowStyle', 'textStyle'];

/**
 * Returns a copy of the record without local files and without pictures from unknown servers. Pictures that occur in
 * `own` are kept, for example the user's photo or the open document, and so are the pictures of drafts. Strings that
 * are too long to be rendered are emptied, unless the user has written them.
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
