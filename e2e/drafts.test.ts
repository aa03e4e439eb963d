/*
 * Checks in a browser how drafts and their pictures are stored, across reloads and several tabs.
 * The tests write and read through `workingDraft` and `Draft` inside the page, and the first one
 * counts the stored files through `keptPictures`. Tabs of one browser context share that storage,
 * and both tests use the same page, so each ends with its working drafts removed. After a tab is
 * closed, `onlyOneTab` has to confirm that its lock is gone before the remaining tab is checked.
 */
import type { Page } from 'playwright-core';

import type { Files } from '@/platform/contracts';
import type { Draft as DraftClass, workingDraft as WorkingDraft } from '@/templates/drafts';

import { until } from '../server/testCaller';
import { servePage, type ServedPage } from './servePage';

declare const Draft: typeof DraftClass;
declare const files: Files;
declare const workingDraft: typeof WorkingDraft;

const modules = `
  export { files } from '@/platform/files';
  export { Draft, workingDraft } from '@/templates/drafts';
`;

let host: ServedPage;
let page: Page;

beforeAll(async () => {
  host = await servePage(modules);
  page = await host.open();
});
afterAll(() => host?.close());

const keptPictures = () => page.evaluate(() => files.list(`${files.documentPath}/data/pictures`));

/** Waits until the browser has released the lock of a closed tab. */
const onlyOneTab = () => until(() => page.evaluate(async () => (await navigator.locks.query()).held?.length === 1));

test('drafts keep their pictures after a reload, and pictures are deleted with the last draft that uses them', async () => {
  await page.evaluate(async () => {
    // An object URL dies with the page that made it. After the reload the picture can only be read
    // if its bytes were stored.
    const picked = URL.createObjectURL(new Blob(['a picture'], { type: 'image/png' }));
    const document: any = {
      version: 'v2',
      publicationId: 'a',
      components: [{ data: { text: '江枫 "渔火"', uri: picked } }],
      other: 'http://a.b/c.jpg',
    };
    await workingDraft.write(document);
    // Writing the same document again must not store a second copy: further down just one picture
    // file is counted, after two writes and a saved draft.
    await workingDraft.write(document);
    await new Draft({ create_at: 5, preview: picked, content: JSON.stringify(document), subject: '' }).save();
  });
  await page.reload();

  const found = await page.evaluate(async () => {
    const [draft]: any[] = await workingDraft.read();
    const [entry] = await Draft.query();
    const inBox = JSON.parse(entry.content).components[0].data.uri;
    const shown = await Promise.all([draft.components[0].data.uri, inBox, entry.preview].map(files.readText));
    return { shown, text: draft.components[0].data.text, other: draft.other };
  });
  expect(found).toEqual({ shown: Array(3).fill('a picture'), text: '江枫 "渔火"', other: 'http://a.b/c.jpg' });

  await page.evaluate(() => workingDraft.remove('a'));
  expect(await keptPictures()).toHaveLength(1);
  // The picture remains, because an editor that has opened the draft still shows it and can save it again.
  await page.evaluate(() => Draft.delete({ create_at: 5 }));
  expect(await keptPictures()).toHaveLength(1);
  // Another tab doesn't know which editors are open here, so it must not delete the picture either.
  const other = await page.context().newPage();
  await other.goto(page.url());
  await other.evaluate(() => Draft.delete({ create_at: 5 }));
  expect(await keptPictures()).toHaveLength(1);
  await other.close();
  await onlyOneTab();

  await page.reload();
  // The reloaded page has no draft open and no other tab is left, so this call can delete the
  // picture although draft `a` is gone already.
  await page.evaluate(() => workingDraft.remove('a'));
  expect(await keptPictures()).toEqual([]);
});

test('each tab has its own working draft, and a new tab takes over the draft of a closed tab', async () => {
  const write = (tab: Page, id: string) =>
    tab.evaluate((publicationId) => workingDraft.write({ version: 'v2', publicationId } as any), id);
  const read = (tab: Page) => tab.evaluate(async () => (await workingDraft.read())[0]?.publicationId);
  await write(page, 'first');
  const other = await page.context().newPage();
  await other.goto(page.url());
  // The first tab is still open, so its draft isn't taken over.
  expect(await read(other)).toBeUndefined();
  await write(other, 'second');
  expect(await read(page)).toBe('first');
  await other.reload();
  expect(await read(other)).toBe('second');

  await other.close();
  await onlyOneTab();
  // With its own draft gone, the tab's next read finds the one that the closed tab left.
  await page.evaluate(() => workingDraft.remove('first'));
  expect(await read(page)).toBe('second');
  await page.evaluate(() => workingDraft.remove('second'));
  expect(await read(page)).toBeUndefined();
});
