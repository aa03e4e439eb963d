/** Reads and writes the app's local storage in a browser. */
import type { Page } from 'playwright-core';

/** Returns the entries of an IndexedDB store whose keys match. Files are returned as lists of bytes. */
const readStore = (page: Page, name: 'files' | 'keyValue', keys: RegExp): Promise<[key: string, value: any][]> =>
  page.evaluate(
    async ([store, wanted]) => {
      const answer = (request: IDBRequest) =>
        new Promise<any>((resolve) => (request.onsuccess = () => resolve(request.result)));
      const entries = (await answer(indexedDB.open('quillet'))).transaction(store).objectStore(store);
      const keys: string[] = (await answer(entries.getAllKeys())).filter((key: string) => RegExp(wanted).test(key));
      const values = await Promise.all(keys.map((key) => answer(entries.get(key))));
      const plain = (value: unknown) =>
        value instanceof Blob ? value.arrayBuffer().then((bytes) => [...new Uint8Array(bytes)]) : value;
      return Promise.all(values.map(async (value, index) => [keys[index], await plain(value)] as [string, any]));
    },
    [name, keys.source] as const,
  );

/** Returns the files whose names match, sorted by name. */
export const storedFiles = async (page: Page, names: RegExp): Promise<Buffer[]> =>
  (await readStore(page, 'files', names)).map(([, bytes]) => Buffer.from(bytes));

/** Returns all stored strings by their keys. */
export const storedTexts = async (page: Page): Promise<Record<string, string>> =>
  Object.fromEntries(await readStore(page, 'keyValue', /./));

const seenTips = {
  'settings-template-first': '{"content":"true"}',
  'workings-menu-tips-first2': '"1"',
  'editor-toolbar-tips-first': '"1"',
};

/** Marks the help of the markup editor as read. Otherwise it covers the editor when it opens for the first time. */
export const knowMarkupEditor = (page: Page): Promise<void> =>
  page.evaluate(async (texts) => {
    const opening = indexedDB.open('quillet');
    await new Promise((resolve) => void (opening.onsuccess = resolve));
    const writing = opening.result.transaction('keyValue', 'readwrite');
    for (const [key, text] of Object.entries(texts)) writing.objectStore('keyValue').put(text, key);
    await new Promise((resolve) => void (writing.oncomplete = resolve));
  }, seenTips);
