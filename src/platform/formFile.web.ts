import { typeOf } from './fileNames';
import { readBlob } from './fileStore.web';

export async function formFile(path: string, name: string, type = typeOf(name)): Promise<Blob> {
  const blob = await readBlob(path);
  return type && type !== blob.type ? blob.slice(0, blob.size, type) : blob;
}
