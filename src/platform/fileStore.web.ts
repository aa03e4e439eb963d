/**
 * The browser's file store, which contains blobs by path. A folder is an entry without content, or just the common
 * beginning of several paths.
 */
import { answer, onStore } from './browserDatabase.web';
import { typeOf, uniqueName } from './fileNames';
import { serveFiles } from './fileServer';

const root = '/local-files';

export const documentPath = `${root}/documents`;
export const privatePath = `${root}/private`;

export const cachePath = `${documentPath}/cache`;

/** The folder for the intermediate pictures that the app creates. */
export const workFolder = `${cachePath}/pictures`;

const withoutHost = (address: string) =>
  address.startsWith(`${window.location.origin}/`)
    ? address.slice(window.location.origin.length)
    : address.replace(/^file:\/\//, '');

export const isLocal = (address: string) => withoutHost(address).startsWith(`${root}/`);

/**
 * Converts an address to the path under which its file is stored. Addresses may be URL-encoded. File names can't
 * contain "?", "#" or "%", because they would be ambiguous in an address.
 */
function toPath(address: string): string {
  let path = '';
  try {
    path = decodeURIComponent(withoutHost(address)).replace(/\/+/g, '/').replace(/\/$/, '');
  } catch {
    // An address with a single "%" can't be decoded. It is rejected below, because `path` is still empty.
  }
  if (!isLocal(path) || /[?#%\\\0]/.test(path) || /\/\.\.?(\/|$)/.test(path)) {
    throw new Error(`Not a usable path: ${address}`);
  }
  return path;
}

/** The range of all paths inside a folder. It ends at "0", the character that follows "/". */
const below = (folder: string) => IDBKeyRange.bound(`${folder}/`, `${folder}0`, false, true);

const missing = (path: string) => new Error(`No such file: ${path}`);

/** The number of writes to each path. Caches of data made from a file use it to notice changes. */
const changes = new Map<string, number>();

export const changesOf = (address: string) =>
  isLocal(address) ? (changes.get(toPath(address.replace(/\?.*/, ''))) ?? 0) : 0;

const noteChange = (path: string) => changes.set(path, (changes.get(path) ?? 0) + 1);

/** In private windows, Safari can store bytes but no blobs. `public/files-worker.js` reads both, too. */
type StoredFile = Blob | { bytes: ArrayBuffer; type: string };

function named(file: StoredFile, path: string): StoredFile {
  const type = typeOf(path) || file.type;
  if (file.type === type) return file;
  return file instanceof Blob ? file.slice(0, file.size, type) : { ...file, type };
}

export async function writeBlob(address: string, blob: Blob): Promise<string> {
  const path = toPath(address);
  await serveFiles();
  const put = (file: StoredFile) =>
    onStore('files', 'readwrite', (store) => answer(store.put(named(file, path), path)));
  await put(blob).catch(async () => put({ bytes: await blob.arrayBuffer(), type: blob.type }));
  noteChange(path);
  return path;
}

/** Stores a picture or video under a new name and returns its path. */
export const keepBlob = (blob: Blob, ending: string) => writeBlob(`${workFolder}/${uniqueName()}${ending}`, blob);

/** Reads a stored file, or downloads the file of any other address. */
export async function readBlob(address: string): Promise<Blob> {
  // Addresses with a query refer to smaller copies of stored pictures, which the service worker creates.
  if (isLocal(address) && !address.includes('?')) {
    const path = toPath(address);
    const file = await onStore('files', 'readonly', (store) => answer<StoredFile | null | undefined>(store.get(path)));
    if (!file) throw missing(path);
    return file instanceof Blob ? file : new Blob([file.bytes], { type: file.type });
  }
  // The browser may have cached another host's picture for an image element, in a form that scripts can't read. The
  // second request bypasses this cache.
  const response = await fetch(address).catch(() => fetch(address, { cache: 'reload' }));
  if (!response.ok) throw missing(address);
  return response.blob();
}

export function toDataAddress(blob: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(blob);
  });
}

export async function makeFolder(address: string): Promise<void> {
  const path = toPath(address);
  await onStore('files', 'readwrite', async (store) => {
    if ((await answer(store.get(path))) === undefined) await answer(store.put(null, path));
  });
}

export function exists(address: string): Promise<boolean> {
  const path = toPath(address);
  return onStore('files', 'readonly', async (store) => {
    const found = await Promise.all([answer(store.getKey(path)), answer(store.getKey(below(path)))]);
    return found.some((key) => key !== undefined);
  });
}

export async function list(folder: string): Promise<string[]> {
  const path = toPath(folder);
  const keys = await onStore('files', 'readonly', (store) => answer(store.getAllKeys(below(path))));
  return [
    ...new Set(
      keys.map(
        (key) =>
          String(key)
            .slice(path.length + 1)
            .split('/')[0],
      ),
    ),
  ];
}

export async function remove(address: string): Promise<void> {
  const path = toPath(address);
  await onStore('files', 'readwrite', async (store) => {
    await Promise.all([answer(store.delete(path)), answer(store.delete(below(path)))]);
  });
  noteChange(path);
}

/** Moves or copies a file, or a folder with its contents. Replaces whatever is at the target. */
export async function relocate(fromAddress: string, toAddress: string, keepSource: boolean): Promise<void> {
  const from = toPath(fromAddress);
  const to = toPath(toAddress);
  if (from === to) return;
  if (to.startsWith(`${from}/`)) throw new Error(`${from} can't be moved into itself`);
  await onStore('files', 'readwrite', async (store) => {
    const paths = [...(await answer(store.getAllKeys(from))), ...(await answer(store.getAllKeys(below(from))))].map(
      String,
    );
    if (paths.length === 0) throw missing(from);
    const contents = await Promise.all(paths.map((path) => answer<StoredFile | null>(store.get(path))));
    store.delete(to);
    store.delete(below(to));
    if (!keepSource) paths.forEach((path) => store.delete(path));
    const places = paths.map((path) => to + path.slice(from.length));
    await Promise.all(
      contents.map((content, at) => answer(store.put(content && named(content, places[at]), places[at]))),
    );
    places.forEach(noteChange);
  });
}
