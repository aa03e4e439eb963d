import type { Page } from 'playwright-core';
import sharp from 'sharp';

import { until } from '../server/testCaller';
import { supplyAlbum } from './album';
import { drag } from './drag';
import { enterHome, type OpenApp, openApp } from './openApp';
import { storedFiles, storedTexts } from './stored';
import { untilStill } from './untilStill';

let app: OpenApp;
let page: Page;

const size = { width: 1080, height: 1440 };
const colours = ['#375bf5', '#3ee490', '#e43e84', '#ffd012'];

/** Draws a photo with circles, so that a picture that has been moved, cropped or stretched is recognised. */
const paint = (colour: string) => {
  const rings = [500, 360, 200].map(
    (radius, at) => `<circle cx="540" cy="720" r="${radius}" fill="${at % 2 ? '#123' : '#fff'}" opacity="0.6"/>`,
  );
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="1080" height="1440"><rect width="1080" height="1440" fill="${colour}"/>${rings.join('')}</svg>`;
  return sharp(Buffer.from(picture)).jpeg({ quality: 95 }).toBuffer();
};

const text = (words: string) => page.getByText(words, { exact: true });
const button = (name: string) => page.getByRole('button', { name, exact: true }).last();
const close = () => page.getByRole('button', { name: '返回', exact: true }).last();

beforeAll(async () => {
  app = await openApp();
  // With a pixel ratio of 3, a screenshot of the canvas has the same resolution as the document.
  const context = await app.newContext({ deviceScaleFactor: 3, hasTouch: true });
  await supplyAlbum(context, await Promise.all(colours.map(paint)));
  page = await context.newPage();
  await page.goto('/');
  await enterHome(page);
});
afterAll(() => app?.close());

async function openEditor(...photos: number[]) {
  // Some users double-click. The second click must not close what the first one has opened.
  await page.getByRole('tab', { name: '创作' }).dblclick();
  await text('图片').click();
  for (const index of photos) await page.getByRole('checkbox', { name: `选择照片${index}.jpg` }).click();
  await text(`下一步(${photos.length})`).click();
  // Hints for new users can cover the button by then, so the test waits without clicking.
  await page.getByLabel('撤销').last().waitFor();
}

/** Clears the selection, and waits until the panel has closed and the canvas has returned to its position. */
async function deselect() {
  await untilStill(page);
  await page.touchscreen.tap(195, 640);
  await untilStill(page);
}

/** Takes a screenshot of the canvas once all pictures and fonts have loaded. */
async function lookAtCanvas() {
  await page.waitForFunction(
    () => document.fonts.status === 'loaded' && Array.from(document.images).every(({ complete }) => complete),
  );
  await untilStill(page);
  return page.screenshot({ clip: { x: 15, y: 67, width: 360, height: 480 } });
}

/** Presses "next" and returns the captured pictures of all pages. */
async function finish(pages: number): Promise<Buffer[]> {
  await text('下一步').last().click();
  // The publish screen opens when all pages have been captured.
  await text('保存到相册').last().waitFor();
  await untilStill(page);
  // The pictures of the previous capture have been deleted.
  const made = await storedFiles(page, /cache\/pictures\/.*jpg$/);
  expect(made).toHaveLength(pages);
  return made;
}

async function pixels(picture: Buffer, area = { left: 0, top: 0, ...size }) {
  return sharp(picture).extract(area).removeAlpha().raw().toBuffer();
}

/** Returns the fraction of pixels that differ by more than the losses of JPEG compression. */
async function difference(one: Buffer, other: Buffer): Promise<number> {
  const [first, second] = await Promise.all([pixels(one), pixels(other)]);
  let differing = 0;
  for (let at = 0; at < first.length; at++) if (Math.abs(first[at] - second[at]) > 40) differing++;
  return differing / first.length;
}

let firstPicture: Buffer;

it('opens with a photo and a sentence, and captures a picture that looks like the canvas', async () => {
  await openEditor(0);
  await button('关闭提示').click();
  await untilStill(page);
  // Sentences differ in length, so the test taps the first line.
  const verse = (await page.locator('svg text').first().boundingBox())!;
  await page.touchscreen.tap(verse.x + 20, verse.y + verse.height / 2);
  await page.getByRole('tab', { name: '文本' }).click();
  await page.getByRole('textbox').fill('明月松间照\n清泉石上流');
  await page.getByRole('tab', { name: '样式' }).click();
  await page.getByRole('radio', { name: '竖排，从右到左' }).click();
  await button('关闭').click();

  await text('加图').click();
  await button('照片2.jpg').click();
  await text('确定').click();
  await button('旋转').waitFor();
  await untilStill(page);
  await page.touchscreen.tap(195, 300);
  await page.getByRole('tab', { name: '阴影' }).click();
  await page.getByRole('radio', { name: '右下阴影' }).click();
  await button('关闭').click();
  await untilStill(page);

  await text('构图').click();
  await page.getByRole('radio', { name: '形状1', exact: true }).click();
  await button('关闭').click();
  await deselect();

  const seen = await lookAtCanvas();
  const [picture] = await finish(1);
  expect(await sharp(picture).metadata()).toMatchObject({ format: 'jpeg', ...size });
  expect(await difference(picture, seen)).toBeLessThan(0.002);
  firstPicture = picture;
});

it('never uses a picture captured before the last change', async () => {
  await page.goBack();
  await untilStill(page);
  await button('撤销').click();
  await untilStill(page);
  const before = await lookAtCanvas();
  // During this pause the editor captures a picture in advance, which must not be used after the next change.
  await page.waitForTimeout(2500);
  await button('重做').click();
  const [picture] = await finish(1);
  expect(await difference(picture, before)).toBeGreaterThan(0.01);
  expect(await difference(picture, firstPicture)).toBeLessThan(0.002);
});

it('keeps the edits of a page when pages are added, and applies delayed changes to the right page', async () => {
  await page.goBack();
  // The app ignores a navigation that directly follows another one.
  await untilStill(page);
  await button('添加图片').click();
  await page.getByRole('checkbox', { name: '选择照片1.jpg' }).click();
  await text('完成').click();
  // The editor switches to the added page.
  await button('第2张').and(page.locator('[aria-current=true]')).waitFor();
  await showPage('第1张');

  await page.touchscreen.tap(195, 300);
  await button('更多').click();
  await text('微调').click();
  await button('向右').click();
  await button('向左').click();
  await (
    await drag(page, 'finger', [330, 120], [60, 120])
  )();
  await button('第2张').and(page.locator('[aria-current=true]')).waitFor();
  const [first, second] = await finish(2);
  expect(await difference(first, firstPicture)).toBeLessThan(0.002);
  expect(await difference(second, await paint(colours[1]))).toBeLessThan(0.002);
});

/** Returns the working draft from the browser's storage. */
const workingDraft = async () => (await storedTexts(page))['template-draft'];

/** Reloads the page. The app opens on the screen that was visible before. */
async function reload() {
  await page.reload();
  await page.getByRole('tab', { name: '创作' }).waitFor();
  await untilStill(page);
}
const offer = () => text('您有未完成的草稿箱内容');

/** Discards the unfinished picture. The app asks again if the answer comes before the question can have been read. */
async function discardOffer() {
  await offer().waitFor();
  await page.evaluate(() => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve, 500))));
  await text('丢弃草稿箱内容').click();
}

async function showPage(name: string) {
  await button(name).click();
  await button(name).and(page.locator('[aria-current=true]')).waitFor();
  await untilStill(page);
}

/** Replaces the selected text with a signature in another style. */
async function sign() {
  await button('撤销').click();
  await text('水印').click();
  await page.getByRole('radio', { name: '签名样式4' }).click();
  await button('关闭').click();
  await untilStill(page);
  await page.touchscreen.tap(195, 307);
  await page.getByRole('radio', { name: '#e43e84' }).last().click();
  await button('增大大小').click();
  await button('关闭').click();
}

it('restores all unfinished pages after a reload', async () => {
  await reload();
  await discardOffer();
  await openEditor(3, 0);
  await untilStill(page);
  const before = [];
  for (const name of ['第1张', '第2张']) {
    await showPage(name);
    await text('加字').click();
    // The text field is focused when the panel opens.
    await page.locator('textarea:focus').waitFor();
    await button('关闭').click();
    await untilStill(page);
    if (name === '第2张') await sign();
    await deselect();
    before.push(await lookAtCanvas());
  }

  // Waits until the draft contains the last change.
  await until(async () => /"watermark":{[^}]*"size"/.test(await workingDraft()));
  await reload();
  await text('恢复草稿箱内容').click();
  await button('撤销').waitFor();
  await untilStill(page);
  for (const seen of before) {
    await showPage(`第${before.indexOf(seen) + 1}张`);
    expect(await difference(await lookAtCanvas(), seen)).toBeLessThan(0.002);
  }
});

it('adds text to the photo in front, also directly after a swipe', async () => {
  await showPage('第1张');
  const before = await lookAtCanvas();
  const drop = await drag(page, 'finger', [380, 120], [20, 120]);
  await drop();
  await text('加字').click();
  // In some browsers, the page becomes lower when the keyboard opens.
  const { width, height } = page.viewportSize()!;
  await page.setViewportSize({ width, height: height - 200 });
  await untilStill(page);
  await page.locator('textarea:focus').waitFor();
  await page.setViewportSize({ width, height });
  await button('关闭').click();
  await untilStill(page);
  await showPage('第1张');
  expect(await difference(await lookAtCanvas(), before)).toBeLessThan(0.002);
});

it('shows the photo in its usual size again after typing, if the keyboard made the page lower', async () => {
  await showPage('第2张');
  const placeOfPhoto = () => button('照片').boundingBox();
  const before = await placeOfPhoto();
  const { width, height } = page.viewportSize()!;
  await text('加字').click();
  await page.locator('textarea:focus').waitFor();
  await page.setViewportSize({ width, height: height - 330 });
  await page.locator('textarea:focus').fill('茶');
  await page.locator('textarea:focus').blur();
  await untilStill(page);
  await page.setViewportSize({ width, height });
  await button('关闭').click();
  await untilStill(page);
  expect(await placeOfPhoto()).toEqual(before);
});

it("stays open when a draft can't be saved, and saves it the next time", async () => {
  await page.evaluate(() => {
    const { put } = IDBObjectStore.prototype;
    IDBObjectStore.prototype.put = function (value, key) {
      if (key !== 'draft-box') return put.call(this, value, key);
      IDBObjectStore.prototype.put = put;
      throw new Error('full');
    };
  });
  await close().click();
  await text('保存草稿箱').click();
  await text('草稿没有保存成功，请重试').waitFor();
  await untilStill(page);
  await close().click();
  await text('保存草稿箱').click();
  await text('已保存至“我的”->“草稿箱”').waitFor();
  await reload();
  expect(await offer().count()).toBe(0);
});

it("discards a picture that the user doesn't want to save, including the last change", async () => {
  await openEditor(3);
  await untilStill(page);
  await text('加字').click();
  await button('更多').click();
  await text('微调').click();
  await button('向右').click();
  await close().click();
  await untilStill(page);
  await close().click();
  await text('不保存').click();
  await button('撤销').waitFor({ state: 'detached' });
  await page.waitForTimeout(1600);
  await reload();
  expect(await offer().count()).toBe(0);
});

it("asks a guest to sign in before a signature without a name is captured, and adds the account's name to it", async () => {
  await openEditor(3);
  await untilStill(page);
  await text('水印').click();
  await page.getByRole('radio', { name: '签名样式3' }).click();
  await button('关闭').click();
  await deselect();
  const signature = (name: string) => page.getByLabel(`签名 ${name}`, { exact: true });
  await signature('你的名字').waitFor();
  await text('下一步').last().click();

  await button('手机号快速登录注册').waitFor();
  await untilStill(page);
  await page.getByRole('checkbox').last().click();
  await button('手机号快速登录注册').click();
  const { mobile, username } = app.service.db.prepare('SELECT mobile, username FROM users WHERE id = 3').get() as any;
  await page.getByPlaceholder('输入手机号').fill(mobile);
  await button('获取验证码').click();
  await until(() => app.messages.length);
  await page.getByPlaceholder('输入验证码').fill(/\d{6}/.exec(app.messages.at(-1)!.text)![0]);
  await page.keyboard.press('Enter');

  await signature(username).waitFor();
  // The account's own signature has another style, which doesn't replace the one on the picture.
  expect(await signature(username).getByText('@', { exact: true }).count()).toBeGreaterThan(0);
  const seen = await lookAtCanvas();
  const [picture] = await finish(1);
  expect(await difference(picture, seen)).toBeLessThan(0.002);
});
