/** Local copies of remote pictures, named by their addresses. */
import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';

import type { Pictures } from './contracts';
import { endingOf, typeOf } from './fileNames';
import { files } from './files';

const folder = `${files.cachePath}/images`;

const placeOf = (url: string) => `${folder}/${bytesToHex(md5(utf8ToBytes(url)))}${endingOf(typeOf(url))}`;

const running = new Map<string, Promise<string>>();

async function fetchCopy(url: string): Promise<string> {
  const path = placeOf(url);
  if (await files.exists(path)) return path;
  await files.makeFolder(folder);
  return (await files.download(url, path).done).path;
}

/** Other pictures in the folder are somebody's work. */
async function listCopies(): Promise<string[]> {
  const names = await files.list(folder).catch(() => []);
  return names.filter((name) => /^[0-9a-f]{32}\.\w+$/.test(name)).map((name) => `${folder}/${name}`);
}

export const pictureCache: Pick<Pictures, 'cachedPath' | 'cache' | 'cacheSize' | 'clearCache'> = {
  async cacheSize() {
    const sizes = await Promise.all((await listCopies()).map((path) => files.size(path).catch(() => 0)));
    return sizes.reduce((sum, size) => sum + size, 0);
  },
  async clearCache() {
    await Promise.all((await listCopies()).map((path) => files.remove(path)));
  },
  async cachedPath(url) {
    if (files.isLocal(url)) return url;
    const path = placeOf(url);
    return (await files.exists(path)) ? path : null;
  },
  cache(url) {
    if (files.isLocal(url)) return Promise.resolve(url);
    const copy = running.get(url) ?? fetchCopy(url).finally(() => running.delete(url));
    running.set(url, copy);
    return copy;
  },
};
