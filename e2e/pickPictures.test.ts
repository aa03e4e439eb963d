import type { Page } from 'playwright-core';
import sharp from 'sharp';

import { supplyAlbum } from './album';
import { type OpenApp, openApp } from './openApp';

let app: OpenApp;
let page: Page;

const text = (words: string) => page.getByText(words, { exact: true });
const picture = (name: string) => page.getByRole('button', { name: `${name}.jpg`, exact: true });
const badge = (name: string) => page.getByRole('checkbox', { name: `选择${name}.jpg` });

const paint = (background: string) => sharp({ create: { width: 300, height: 400, channels: 3, background } }).jpeg().toBuffer();

beforeAll(async () => {
  app = await openApp();
  page = await app.openAs(0);
  await supplyAlbum(page.context(), Array(300).fill(await paint('#375bf5')));
});
afterAll(() => app?.close());

it('leads from the create button to the album', async () => {
  await page.getByRole('tab', { name: '创作' }).click();
  await text('图片').click();
  await picture('照片0').waitFor();
});

it('numbers the chosen pictures in their order, also after one is taken back', async () => {
  for (const name of ['照片3', '照片0', '照片4']) await badge(name).click();
  await page.getByRole('button', { name: '移除照片3.jpg' }).click();
  await text('下一步(2)').waitFor();
  expect(await badge('照片0').textContent()).toBe('1');
  expect(await badge('照片4').textContent()).toBe('2');
  expect(await badge('照片3').textContent()).toBe('');
});

it('shows a picture large, and chooses it there', async () => {
  await picture('照片5').click();
  await text('选择').click();
  await text('下一步(3)').waitFor();
});

it("adds a picture of the machine's own and chooses it", async () => {
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), text('添加图片').click()]);
  await chooser.setFiles({ name: 'own.jpg', mimeType: 'image/jpeg', buffer: await paint('#3ee490') });
  await text('下一步(4)').waitFor();
  expect(await badge('own').textContent()).toBe('4');
});

it('hands the pictures on after a look through the whole album', async () => {
  await picture('照片0').hover();
  while ((await picture('照片299').count()) === 0) {
    await page.mouse.wheel(0, 2000);
    await page.waitForTimeout(50);
  }
  await text('下一步(4)').click();
  await text('添加图片').waitFor({ state: 'detached' });
});
