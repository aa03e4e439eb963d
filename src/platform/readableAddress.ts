import { Paths } from 'expo-file-system';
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
 * Android's releases. This answers the file behind one, and any other address unchanged.
 */
export async function readableAddress(address: string): Promise<string> {
  if (/^\w+$/.test(address)) return copyShipped(address);
  const name = libraryName(address);
  return name ? new Asset(name).getUri() : address;
}
