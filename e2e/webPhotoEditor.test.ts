import type { Page } from 'playwright-core';
import sharp from 'sharp';

import { type OpenApp, openApp } from './openApp';

let app: OpenApp;

beforeAll(async () => void (app = await openApp()));
afterAll(() => app?.close());

/** The pictures that the editor has handed back. */
const savedPictures = (page: Page) =>
  page.evaluate(async () => {
    const answer = (request: IDBRequest) => new Promise<any>((resolve) => (request.onsuccess = () => resolve(request.result)));
    const store = (await answer(indexedDB.open('quillet'))).transaction('files').objectStore('files');
    const keys: string[] = (await answer(store.getAllKeys())).filter((key: string) => key.includes('cache/images/'));
    const files: Blob[] = await Promise.all(keys.map((key) => answer(store.get(key))));
    return Promise.all(files.map(async (file) => Array.from(new Uint8Array(await file.arrayBuffer()))));
  });

it('turns a picture in the web page, and closes when it has been handed back', async () => {
  const uri = `${app.address}/samples/photos/lotus.jpg`;
  const before = await sharp(Buffer.from(await (await fetch(uri)).arrayBuffer())).metadata();
  const page = await app.openAs(0, 'photoEditor', { currentImage: { uri } });
  const editor = page.frameLocator('iframe');
  await editor.getByRole('button', { name: '完成' }).and(editor.locator(':enabled')).waitFor();

  await page.getByRole('button', { name: '关闭' }).click();
  await page.getByText('取消', { exact: true }).click();
  await editor.getByText('旋转').click();
  await editor.getByLabel('饱和').fill('0');
  await editor.getByText('完成').click();
  await page.locator('iframe').waitFor({ state: 'detached' });

  const saved = await savedPictures(page);
  expect(saved).toHaveLength(1);
  const picture = sharp(Buffer.from(saved[0]));
  expect(await picture.metadata()).toMatchObject({ format: 'jpeg', width: before.height, height: before.width });
  const { channels } = await picture.stats();
  expect(Math.abs(channels[0].mean - channels[2].mean)).toBeLessThan(2);
});
