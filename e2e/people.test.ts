import type { Page } from 'playwright-core';

import { type OpenApp, openApp, openScreen, signIn } from './openApp';
import { untilStill } from './untilStill';

/** The ids of two sample users. The reader doesn't follow the author. */
const [reader, author] = [1, 2];

let app: OpenApp;

beforeAll(async () => {
  app = await openApp();
});
afterAll(() => app?.close());

const fansOn = (page: Page) => page.getByRole('button', { name: /^粉丝/ }).last();
const introduction = (page: Page) => page.getByText('习字二十年，仍在临帖。').last();

test('a user is found by a part of the name and followed, and their profile shows the new follower', async () => {
  const authorPage = await app.openAs(author);
  await authorPage.getByRole('tab', { name: '我的', exact: true }).click();
  await introduction(authorPage).waitFor();
  const fans = Number(await fansOn(authorPage).getByText(/^\d+$/).innerText());

  const page = await app.openAs(reader, 'search');
  await page.getByPlaceholder('请输入搜索关键词').fill('砚秋');
  await page.keyboard.press('Enter');
  await page.getByRole('tab', { name: '用户' }).click();
  // The next page contains the introduction, too, below the author's works.
  await page.getByRole('button', { name: '沈砚秋', exact: true }).filter({ hasText: '习字二十年' }).click();
  await fansOn(page).waitFor();
  await untilStill(page);
  await page.getByText('关注', { exact: true }).last().click();
  await page.getByText('已关注', { exact: true }).waitFor();

  for (const view of [page, authorPage])
    await fansOn(view)
      .getByText(String(fans + 1), { exact: true })
      .waitFor();
});

test("after another user signs in, the profile tab shows only this user's data", async () => {
  const page = await app.openAs(reader);
  await page.getByRole('tab', { name: '我的', exact: true }).click();
  await page.getByRole('tab', { name: /^私密/ }).click();
  await page.getByText('私密', { exact: true }).first().waitFor();
  await signIn(app, page, author);
  await introduction(page).waitFor();
  await page.getByRole('tab', { name: /^作品/, selected: true }).waitFor();
  expect(await page.getByText('把喜欢的句子写在照片上。').count()).toBe(0);
  expect(await page.getByText('私密', { exact: true }).count()).toBe(0);
});

test("a user's cover picture is also darkened after the reader has opened their own profile", async () => {
  const page = await app.openAs(reader);
  await page.getByRole('tab', { name: '我的', exact: true }).click();
  await page.getByText('把喜欢的句子写在照片上。').first().waitFor();
  await openScreen(page, 'userIndex', { _user: app.service.person(author) });
  await introduction(page).waitFor();
  const shade = page.locator('svg rect[fill^="url("]').filter({ visible: true });
  // Browsers draw no gradient that is in a hidden part of the page.
  const isDrawn = await shade.evaluate((rect) =>
    document.querySelector(rect.getAttribute('fill')!.slice(4, -1))!.closest('svg')!.checkVisibility(),
  );
  expect(isDrawn).toBe(true);
});

test("a saved name card opens its owner's profile, and a picture without a QR code shows a message", async () => {
  const authorPage = await app.openAs(author, 'nameCard');
  await untilStill(authorPage);
  const saving = authorPage.waitForEvent('download');
  await authorPage.getByText('下载', { exact: true }).click();
  const card = await (await saving).path();

  const page = await app.openAs(reader, 'contactsIndex');
  await untilStill(page);
  await page.getByText('扫一扫添加好友').click();
  async function scan(picture: string) {
    await untilStill(page);
    const choosing = page.waitForEvent('filechooser');
    await page.getByText('相册', { exact: true }).click();
    await (await choosing).setFiles(picture);
  }
  await scan('assets/samples/photos/bamboo.jpg');
  await page.getByText('没有识别到二维码内容，请重试').waitFor();
  await scan(card);
  await introduction(page).waitFor();
});

test('the sheet to share a name card also covers the navigation bar: a tap there closes only the sheet', async () => {
  const page = await app.openAs(author, 'nameCard');
  await page.getByText('分享', { exact: true }).click();
  await page.getByText('我的Quillet名片').waitFor();
  await untilStill(page);
  await page.mouse.click(20, 30);
  await page.getByText('我的Quillet名片').waitFor({ state: 'hidden' });
  await page.getByText('我的名片', { exact: true }).waitFor();
});
