/** Local copies of remote pictures. Their file names are the MD5 hashes of their addresses. */
import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';

import type { Pictures } from './contracts';
import { endingOf, typeOf } from './fileNames';
import { files } from './files';
import { tabs } from './tabs';
import { unnamedFiles } from './unnamedFiles';

const folder = `${files.cachePath}/images`;

const placeOf = (url: string) => `${folder}/${bytesToHex(md5(utf8ToBytes(url)))}${endingOf(typeOf(url))}`;

const running = new Map<string, Promise<string>>();

async function fetchCopy(url: string): Promise<string> {
  const path = placeOf(url);
  if (await files.exists(path)) return path;
  await files.makeFolder(folder);
  return (await files.download(url, path).done).path;
}

/** Returns the files in a folder. Subfolders are left out: their names have no extension. */
async function listFiles(where: string): Promise<string[]> {
  const names = await files.list(where).catch(() => []);
  return names.filter((name) => /\.\w+$/.test(name)).map((name) => `${where}/${name}`);
}

/** Whether a file is the copy of a remote picture. Other pictures in the same folder were made by the user. */
const isCopy = (path: string) => /\/[0-9a-f]{32}\.\w+$/.test(path);

/** The intermediate pictures that earlier runs of the app left behind. */
let left: Promise<string[]> = Promise.resolve([]);

/**
 * Returns the pictures that earlier runs of the app left behind, or none while another tab is open, which may be
 * showing them.
 */
async function listLeft(): Promise<string[]> {
  await tabs.number();
  return (await tabs.openNumbers()).length === 1 ? left : [];
}

const listAll = async () => unnamedFiles([...(await listFiles(folder)).filter(isCopy), ...(await listLeft())]);

const removeAll = async (paths: string[]) => void (await Promise.all(paths.map((path) => files.remove(path))));

export const pictureCache: Omit<Pictures, 'measure' | 'resize' | 'resizeTo' | 'crop' | 'exif' | 'readStart'> = {
  findLeft() {
    left = Promise.all(files.workFolders.map(listFiles)).then((found) => found.flat().filter((path) => !isCopy(path)));
  },
  clearLeft: async () => removeAll(await unnamedFiles(await listLeft())),
  async cacheSize() {
    const sizes = await Promise.all((await listAll()).map((path) => files.size(path).catch(() => 0)));
    return sizes.reduce((sum, size) => sum + size, 0);
  },
  clearCache: async () => removeAll(await listAll()),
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
