import type { Page } from 'playwright-core';

import { until } from '../server/testCaller';
import { type OpenApp, openApp } from './openApp';
import { storedTexts } from './stored';
import { untilStill } from './untilStill';

/** The ids of two sample users. The friend has published pictures with templates that others may use. */
const [maker, friend] = [4, 9];

let app: OpenApp;
let page: Page;

const text = (words: string) => page.getByText(words, { exact: true }).last();
const button = (name: string) => page.getByRole('button', { name, exact: true }).last();

/** Returns whether the visible canvas contains this text. */
const isWritten = async (words: string) =>
  (await page.locator('svg text', { hasText: words }).filter({ visible: true }).count()) > 0;

/** Adds a text to the picture. */
async function write(words: string) {
  await text('加字').click();
  await page.locator('textarea:focus').fill(words);
  await button('关闭').click();
  await untilStill(page);
  expect(await isWritten(words)).toBe(true);
}

const workingDraft = async () => (await storedTexts(page))['template-draft'];

beforeAll(async () => {
  app = await openApp();
  page = await app.openAs(maker);
  await page.getByRole('tab', { name: '创作' }).click();
  await text('图片').click();
  await page.getByRole('checkbox').first().click();
  await text('下一步(1)').click();
  await button('关闭提示').click();
  await untilStill(page);
});
afterAll(() => app?.close());

it("opens a friend's template on top of an unfinished picture, and undoes changes only in the visible editor", async () => {
  await write('下面的字');

  const { username } = app.service.person(friend)!;
  const other = await app.openAs(friend);
  await other.evaluate(
    async ([to, words]) => void (await (await IMClient.createConversation(to)).sendMessage(words)),
    [app.service.person(maker)!.chatId, '看看我的新作品'],
  );
  await button(`${username} 看看我的新作品`).click();
  await page.getByRole('log').getByRole('button', { name: username }).click();
  await untilStill(page);
  // Opens the friend's newest work by a click on its cover.
  await page.mouse.click(100, 480);
  await untilStill(page);
  // The next work in the viewer has the same button.
  await page.getByText('制作同款', { exact: true }).filter({ visible: true }).first().click();
  await untilStill(page);
  expect(await isWritten('下面的字')).toBe(false);

  await write('上面的字');
  await button('撤销').click();
  await button('撤销').click();
  await untilStill(page);
  expect(await isWritten('上面的字')).toBe(false);
});

it('keeps both pictures, and returns to the first one unchanged', async () => {
  await button('重做').click();
  await button('重做').click();
  await until(async () => /上面的字.*下面的字/.test(await workingDraft()));
  await button('返回').click();
  await text('不保存').click();
  await until(async () => !(await workingDraft()).includes('上面的字'));
  for (let screen = 0; screen < 9 && !(await isWritten('下面的字')); screen++) {
    await page.goBack();
    await untilStill(page);
  }
  expect(await isWritten('下面的字')).toBe(true);
  await button('撤销').click();
  await untilStill(page);
  expect(await isWritten('下面的字')).toBe(false);
});
