/*
 * Tests the download dialogue in a page that loads the real modules, with a small server whose
 * answers the tests control. The page is served and opened once, and before each test a new
 * dialogue is shown and stored in the page's global `dialogue`. The tests then call its `download`
 * inside the page or click its buttons from outside, and look at the files and overlays that are
 * left.
 */
import type { Page } from 'playwright-core';
import type { createElement as CreateElement } from 'react';

import type { Files } from '@/platform/contracts';
import type { Siblings as Overlays } from '@/services/Siblings';
import type { Dialogue as DialogueClass } from '@/widgets/Dialogue';

import { until } from '../server/testCaller';
import { servePage, type ServedPage } from './servePage';

/**
 * These exist only inside the page, so just callbacks passed to `page.evaluate` may use them.
 */
declare const createElement: typeof CreateElement;
declare const Dialogue: typeof DialogueClass;
declare const files: Files;
declare const Siblings: typeof Overlays;
declare global {
  var dialogue: DialogueClass;
  var confirmations: number;
}

const modules = `
  export * from './e2e/overlays';
  export { Dialogue } from '@/widgets/Dialogue';
`;

let host: ServedPage;
let page: Page;
let requests = 0;
let sendWhole = () => {};

beforeAll(async () => {
  // `/whole.jpg` waits for `sendWhole`, `/unmeasured.jpg` comes complete but without a length, and
  // `/cut.jpg` breaks off after 4 of its 9 bytes.
  host = await servePage(modules, {
    '/whole.jpg': (_request, response) => {
      requests++;
      sendWhole = () => response.writeHead(200, { 'Content-Length': 5 }).end('whole');
    },
    '/unmeasured.jpg': (_request, response) => response.write('part', () => response.end()),
    '/cut.jpg': (_request, response) =>
      response.writeHead(200, { 'Content-Length': 9 }).write('part', () => response.destroy()),
  });
  page = await host.open();
});
afterAll(() => host?.close());

beforeEach(() =>
  page.evaluate(() => {
    globalThis.confirmations = 0;
    Siblings.show(
      createElement(Dialogue, {
        // React calls this with null when the dialogue goes away; the old reference is then kept.
        ref: (shown: DialogueClass | null) => void (shown && (globalThis.dialogue = shown)),
        subject: '下载高清图片',
        message: '保存高清图片到相册\n800x600',
        buttonText: '立即下载',
        onConfirm: () => void globalThis.confirmations++,
      }),
    );
  }),
);

test('a file that is requested twice is downloaded once, and the button waits for it with a spinner', async () => {
  const path = await page.evaluate(() => `${files.documentPath}/photo.jpg`);
  const downloads = page.evaluate(
    (to) => Promise.all([dialogue.download('/whole.jpg', to), dialogue.download('/whole.jpg', to)]),
    path,
  );
  await page.getByRole('progressbar').click();
  expect(await page.evaluate(() => globalThis.confirmations)).toBe(0);
  expect(await page.evaluate((to) => files.exists(to), path)).toBe(false);
  // Until the request arrives, `sendWhole` does nothing, so calling it earlier would leave the
  // downloads waiting.
  await until(() => requests);
  sendWhole();
  expect(await downloads).toEqual([path, path]);
  expect(requests).toBe(1);
  await page.getByText('立即下载').waitFor();
  expect(await page.evaluate((to) => files.readText(to), path)).toBe('whole');
});

test.each([
  ['missing', 'file'],
  ['cut', 'file'],
  ['unmeasured', 'image'],
])('a download that is %s leaves nothing behind', async (name, what) => {
  const outcome = await page.evaluate(async (file) => {
    // `String` turns the error into text that can leave the page. A download that succeeded would
    // give its path instead and fail the test.
    const failure = await dialogue.download(`/${file}.jpg`, `${files.documentPath}/new/${file}.jpg`).catch(String);
    return [failure, await files.list(`${files.documentPath}/new`)];
  }, name);
  expect(outcome).toEqual([`Error: Failed to successfully download ${what}`, []]);
});

test('the close button closes every overlay', async () => {
  await page.getByRole('button', { name: '关闭' }).last().click();
  expect(await page.evaluate(() => Siblings.hasSiblings())).toBe(false);
});
