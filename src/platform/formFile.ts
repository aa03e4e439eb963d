import { File } from 'expo-file-system';

import { typeOf } from './fileNames';
import { readableAddress } from './readableAddress';

/**
 * Returns a file in the form in which React Native's `FormData` accepts it: an object with an address, from which the
 * file is streamed.
 */
export async function formFile(path: string, name: string, type = typeOf(name) || typeOf(path)): Promise<Blob> {
  const uri = await readableAddress(path);
  if (uri.startsWith('file://') && !new File(uri).exists) throw new Error(`No such file: ${path}`);
  return { uri, name, type: type || 'application/octet-stream' } as unknown as Blob;
}
