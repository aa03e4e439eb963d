/*
 * Plays through what users make or choose for their pictures: QR codes, stickers, elements and
 * signatures. Each test opens a screen as some user of one shared app, works it by its visible
 * labels, and checks the outcome on the screen or by asking the service's API. Data that a test
 * saves, such as the QR code of user 2, isn't removed between tests. Calls to `untilStill`
 * separate many of the steps, so that clicks don't land on moving views.
 */
import type { Page } from 'playwright-core';
import sharp from 'sharp';

import { api } from '../server/endpoints';
import { signInAs } from '../server/testCaller';
import { supplyAlbum } from './album';
import { holdAnswer } from './holdAnswer';
import { type OpenApp, openApp, openScreen } from './openApp';
import { knowMarkupEditor } from './stored';
import { untilStill } from './untilStill';

let app: OpenApp;
beforeAll(async () => void (app = await openApp()));
afterAll(() => app?.close());

/**
 * Playwright refuses to click when a locator matches several elements, so this picks the last one
 * in document order.
 */
const text = (page: Page, words: string) => page.getByText(words, { exact: true }).last();
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();

it('creates a QR code from a text and saves it with a name', async () => {
  const page = await app.openAs(2, 'qrUploader');
  await page.getByLabel('在线生成').fill('https://example.com');
  await text(page, '生成').click();
  await page.getByLabel('名称').fill('我的主页');
  await text(page, '提交').click();
  await page.getByText('二维码已经保存').waitFor();
  const { user } = await signInAs(app, 2).ask(api.getUserInfo);
  // An array in `toMatchObject` must have the same length, so this also proves that the code was
  // saved just once.
  expect(user.qrs).toMatchObject([{ subject: '我的主页' }]);
});

it('creates a sticker from a photo, shows it in the list and deletes it', async () => {
  const page = await app.openAs(2);
  const photo = await sharp({ create: { width: 600, height: 400, channels: 3, background: '#3ee490' } })
    .jpeg()
    .toBuffer();
  await supplyAlbum(page.context(), [photo]);
  await openScreen(page, 'customStickers');
  await button(page, '添加贴纸').click();
  await button(page, '照片0.jpg').click();
  // The first confirmation accepts the photo in the full-screen preview, the second one the crop frame.
  for (let look = 0; look < 2; look++) {
    await untilStill(page);
    await text(page, '确定').click();
  }
  await untilStill(page);
  await page.getByLabel('名称').fill('一片绿');
  await text(page, '提交').click();
  await button(page, '一片绿').waitFor();
  await untilStill(page);

  // Holding the press for 900 ms makes it a long press, which leads to the question about deleting
  // instead of a plain tap.
  await button(page, '一片绿').click({ delay: 900 });
  await text(page, '确定').click();
  await button(page, '一片绿').waitFor({ state: 'detached' });
  expect((await signInAs(app, 2).ask(api.users.stickers)).stickers).toEqual([]);
});

it("adds an element with the user's own sticker to a picture, and lists it first the next time", async () => {
  const page = await app.openAs(1);
  await knowMarkupEditor(page);
  const image = { uri: `${app.address}/samples/photos/bridge.jpg`, width: 1440, height: 1080 };
  await openScreen(page, 'photoWorking', { image, sentences: [] });
  await text(page, '组件').click();
  await text(page, '朕知道了').click();
  await untilStill(page);

  // If the user goes back while the picture is loading, nothing is added and no other screen closes.
  const { isAsked, release } = await holdAnswer(page, '/own/sticker-rain*');
  await button(page, '自定义贴纸').click();
  await isAsked;
  await untilStill(page);
  await button(page, '听雨').click();
  await page.goBack();
  await untilStill(page);
  // The picture arrives only now, after the user has left. The later count of 1 shows that this
  // late answer added nothing.
  release();
  await button(page, '自定义贴纸').click();
  await button(page, '听雨').click();
  const stickers = page.getByRole('group', { name: '画布', exact: true }).locator('img[src*="/own/sticker-rain"]');
  await stickers.first().waitFor();
  expect(await stickers.count()).toBe(1);

  // A tap beside the component closes its panel, and the toolbar is visible again.
  await untilStill(page);
  await page.mouse.click(20, 70);
  await untilStill(page);
  await text(page, '组件').click();
  await text(page, '最近使用').waitFor();
  // One button is under the recently used elements, the other in the usual list.
  expect(await page.getByRole('button', { name: '自定义贴纸' }).count()).toBe(2);
});

it('loads further elements of a category while scrolling, and retries if that fails', async () => {
  const page = await app.openAs(0, 'elementList');
  await text(page, '朕知道了').click();
  await untilStill(page);
  // Blocking starts only after the first elements have loaded, so just the request for the next
  // page fails.
  await page.route('**/elements/tag', (route) => route.abort());
  await button(page, '祝福下一页').click();
  await text(page, '获取组件失败了，点击重新加载').waitFor();
  await page.unroute('**/elements/tag');
  await text(page, '获取组件失败了，点击重新加载').click();
  const { elements } = await signInAs(app, 2).ask(api.elements.listByTag, { tag: '祝福', page: 2 });
  for (const { name } of elements) await button(page, name!).waitFor();
});

it('uses the chosen signature for all later pictures', async () => {
  const page = await app.openAs(3, 'waterMark');
  await page.getByRole('radio', { name: '水印样式2' }).click();
  await page.getByRole('textbox', { name: '你的名字' }).fill('晚晴');
  await page.getByText('by.', { exact: false }).last().waitFor();
  await text(page, '保存').click();
  // The first screen has to close before the second opens, or the next checks could find its
  // fields, which hold the same values.
  await text(page, '保存').waitFor({ state: 'detached' });
  await untilStill(page);
  await openScreen(page, 'waterMark');
  await page.getByRole('radio', { name: '水印样式2', checked: true }).waitFor();
  expect(await page.getByRole('textbox', { name: '你的名字' }).inputValue()).toBe('晚晴');

  // Leaving with an unsaved change asks first. Discarding it closes the screen.
  await page.getByRole('textbox', { name: '你的名字' }).fill('晚');
  await button(page, '返回').click();
  await text(page, '放弃').click();
  await page.getByRole('textbox', { name: '你的名字' }).waitFor({ state: 'detached' });
});
