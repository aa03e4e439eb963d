import { File, FileMode, Paths } from 'expo-file-system';
import { copyAsync } from 'expo-file-system/legacy';
import { Asset } from 'expo-media-library';

import { libraryName } from './photoLibrary';

const copies = new Map<string, Promise<string>>();

/**
 * Copies a picture that is bundled with the app to a file. This happens once after each start, because an update may
 * contain a different picture with the same name.
 */
function copyShipped(name: string): Promise<string> {
  const to = `${Paths.cache.uri.replace(/\/$/, '')}/${name}`;
  const copy = copies.get(name) ?? copyAsync({ from: name, to }).then(() => to);
  copies.set(name, copy);
  // Removes a failed copy from the cache. The next attempt may succeed, for example because storage is no longer full.
  copy.catch(() => copies.delete(name));
  return copy;
}

/**
 * Returns the address of the file behind an address or path. Pictures in the iOS photo library have addresses of their
 * own, and pictures bundled with the app are only names in Android's release builds (`AssetSourceResolver.js`).
 */
export async function readableAddress(address: string): Promise<string> {
  if (/^\w+$/.test(address)) return copyShipped(address);
  const name = libraryName(address);
  if (name) return new Asset(name).getUri();
  // Callers may omit "file://".
  return address.startsWith('/') ? `file://${address}` : address;
}

/** Returns the first `length` bytes of a file, or the whole file if it is shorter. */
export async function readStart(address: string, length: number): Promise<Uint8Array<ArrayBuffer>> {
  const file = new File(await readableAddress(address));
  // Android only provides files of its photo library as a whole.
  if (file.uri.startsWith('content:')) return file.bytes();
  const handle = file.open(FileMode.ReadOnly);
  try {
    return handle.readBytes(length);
  } finally {
    handle.close();
  }
}
