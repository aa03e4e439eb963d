import { File, FileMode, Paths } from 'expo-file-system';
import { copyAsync } from 'expo-file-system/legacy';
import { Asset } from 'expo-media-library';

import { libraryName } from './photoLibrary';

const copies = new Map<string, Promise<string>>();

/** Made anew with each start: an update may bring another picture of that name. */
function copyShipped(name: string): Promise<string> {
  const to = `${Paths.cache.uri.replace(/\/$/, '')}/${name}`;
  const copy = copies.get(name) ?? copyAsync({ from: name, to }).then(() => to);
  copies.set(name, copy);
  // The phone may have room again at the next try.
  copy.catch(() => copies.delete(name));
  return copy;
}

/**
 * Pictures of the iOS photo library have addresses of their own, and those that ship with the app are mere names in
 * Android's releases. This answers the address of the file behind one, and of any other path.
 */
export async function readableAddress(address: string): Promise<string> {
  if (/^\w+$/.test(address)) return copyShipped(address);
  const name = libraryName(address);
  if (name) return new Asset(name).getUri();
  // Callers may leave "file://" out.
  return address.startsWith('/') ? `file://${address}` : address;
}

/** So many bytes from a file's beginning, or all. */
export async function readStart(address: string, length: number): Promise<Uint8Array<ArrayBuffer>> {
  const file = new File(await readableAddress(address));
  // Android gives out the pictures of its library only whole.
  if (file.uri.startsWith('content:')) return file.bytes();
  const handle = file.open(FileMode.ReadOnly);
  try {
    return handle.readBytes(length);
  } finally {
    handle.close();
  }
}
