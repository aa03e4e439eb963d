/*
 * Edits a sample photo in the web page that the app shows in an iframe, and judges the result by
 * the file that the app stored. The edits are chosen so that the file itself proves them: a
 * rotation swaps the sides, and removing the saturation makes the colour channels equal.
 */
import sharp from 'sharp';

import { type OpenApp, openApp } from './openApp';
import { storedFiles } from './stored';

let app: OpenApp;

beforeAll(async () => void (app = await openApp()));
afterAll(() => app?.close());

it('rotates a picture in the web page, and closes when the page has returned it', async () => {
  const uri = `${app.address}/samples/photos/lotus.jpg`;
  const before = await sharp(Buffer.from(await (await fetch(uri)).arrayBuffer())).metadata();
  const page = await app.openAs(0, 'photoEditor', { currentImage: { uri } });
  const editor = page.frameLocator('iframe');
  await editor.getByRole('button', { name: '完成' }).and(editor.locator(':enabled')).waitFor();

  // Closing is cancelled first, and the editor must still work afterwards.
  await page.getByRole('button', { name: '关闭' }).click();
  await page.getByText('取消', { exact: true }).click();
  await editor.getByText('旋转').click();
  await editor.getByLabel('饱和').fill('0');
  await editor.getByText('完成').click();
  await page.locator('iframe').waitFor({ state: 'detached' });

  const saved = await storedFiles(page, /cache\/images\//);
  expect(saved).toHaveLength(1);
  const picture = sharp(saved[0]);
  expect(await picture.metadata()).toMatchObject({ format: 'jpeg', width: before.height, height: before.width });
  const { channels } = await picture.stats();
  // In a grey picture, red and blue have the same mean. The tolerance of 2 allows for the losses
  // of JPEG.
  expect(Math.abs(channels[0].mean - channels[2].mean)).toBeLessThan(2);
});
