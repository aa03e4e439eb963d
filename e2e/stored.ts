/** What the app keeps in a browser. */
import type { Page } from 'playwright-core';

/** The entries of one of the app's stores with such keys. A file comes as the list of its bytes. */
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
      return Promise.all(values.map(async (value, place) => [keys[place], await plain(value)] as [string, any]));
    },
    [name, keys.source] as const,
  );

/** The files with such names, in the order of these. */
export const storedFiles = async (page: Page, names: RegExp): Promise<Buffer[]> =>
  (await readStore(page, 'files', names)).map(([, bytes]) => Buffer.from(bytes));

/** Texts by key. */
export const storedTexts = async (page: Page): Promise<Record<string, string>> =>
  Object.fromEntries(await readStore(page, 'keyValue', /./));

const seenTips = {
  'settings-template-first': '{"content":"true"}',
  'workings-menu-tips-first2': '"1"',
  'editor-toolbar-tips-first': '"1"',
};

/** As for somebody who has seen the markup editor before: its help lies over everything at the first visit. */
export const knowMarkupEditor = (page: Page): Promise<void> =>
  page.evaluate(async (texts) => {
    const opening = indexedDB.open('quillet');
    await new Promise((resolve) => void (opening.onsuccess = resolve));
    const writing = opening.result.transaction('keyValue', 'readwrite');
    for (const [key, text] of Object.entries(texts)) writing.objectStore('keyValue').put(text, key);
    await new Promise((resolve) => void (writing.oncomplete = resolve));
  }, seenTips);
