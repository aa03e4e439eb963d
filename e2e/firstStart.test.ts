import type { Page } from 'playwright-core';

import { type OpenApp, openApp } from './openApp';
import { untilStill } from './untilStill';

let app: OpenApp;
let page: Page;

beforeAll(async () => {
  app = await openApp();
  page = await app.openFirst();
});
afterAll(() => app?.close());

/** The app ignores a press directly after a screen has opened, because it is usually the second tap of a double tap. */
async function goBack() {
  await untilStill(page);
  await page.goBack();
}

const text = (words: string) => page.getByText(words, { exact: true });
const tab = (name: string) => page.getByRole('tab', { name });
const isSelected = (name: string) => tab(name).and(page.locator('[aria-selected=true]')).waitFor();

it('shows the introduction, asks for consent and opens the home screen', async () => {
  await page.mouse.click(195, 500);
  await untilStill(page);
  await page.mouse.click(195, 500);
  await text('跳过').click();

  await text('《隐私政策》').waitFor();
  await goBack();
  await text('《隐私政策》').click();
  const legal = page.frameLocator('iframe');
  await legal.getByText('您同意之前').waitFor();
  await legal.getByText('《服务协议》').click();
  await legal.getByRole('heading', { name: '服务协议' }).waitFor();
  await page.getByLabel('关闭').click();
  await text('同意').click();
  await text('服务协议和隐私政策').waitFor({ state: 'detached' });
  await isSelected('首页');
});

it("loads the pictures of the introduction's first page before the others, also if one of them fails", async () => {
  const context = await app.newContext();
  const pages = new Set<string>();
  let fail = () => {};
  const failure = new Promise<void>((resolve) => (fail = resolve));
  await context.route(/splash_/, async (route, request) => {
    const [, number, isPainting] = /splash_(\d)_(2)?/.exec(request.url())!;
    pages.add(number);
    if (number !== '1' || !isPainting) return route.continue();
    await failure;
    return route.abort();
  });
  const slow = await context.newPage();
  const title = slow.waitForEvent('requestfinished', (request) => request.url().includes('splash_1_1'));
  await slow.goto('/');
  await title;
  expect([...pages]).toEqual(['1']);
  fail();
  await slow.waitForEvent('requestfinished', (request) => request.url().includes('splash_3_2'));
});

it('opens the create menu from the middle tab, and keeps the previous tab open', async () => {
  await tab('模板').click();
  await tab('创作').click();
  await text('图片').click();
  await text('选择图片').waitFor();
  await goBack();
  await isSelected('模板');
});

it('asks guests to sign in on personal tabs, and returns them to the home tab', async () => {
  await tab('我的').dblclick();
  await text('手机号快速登录注册').waitFor();
  await goBack();
  await text('手机号快速登录注册').waitFor({ state: 'detached' });
  await isSelected('模板');
  await goBack();
  await isSelected('首页');
});

it('opens the home tab at the next start', async () => {
  await page.reload();
  await isSelected('首页');
  await untilStill(page);
  expect(await text('跳过').count()).toBe(0);
  expect(await text('服务协议和隐私政策').count()).toBe(0);
});

it('keeps its width when the phone is rotated', async () => {
  await page.setViewportSize({ width: 844, height: 390 });
  expect(await page.locator('#root').boundingBox()).toMatchObject({ width: 390, height: 390 });
});

it('opens in a browser of 2021, and shows an explanation in older browsers', async () => {
  const context = await app.newContext();
  await context.addInitScript(() => {
    const since: [object, string[]][] = [
      [Array.prototype, ['at', 'findLast', 'findLastIndex']],
      [Object, ['hasOwn']],
      [URL, ['canParse']],
      [AbortSignal, ['timeout']],
    ];
    for (const [holder, names] of since) for (const name of names) Reflect.deleteProperty(holder, name);
    // Safari versions of 2021 don't support import maps either.
    const forget = () => document.querySelector('[type=importmap]')?.setAttribute('type', 'unknown');
    new MutationObserver(forget).observe(document, { childList: true, subtree: true });
  });
  const old = await context.newPage();
  await old.goto('/');
  await old.getByText('跳过', { exact: true }).click();
  await old.getByText('《隐私政策》', { exact: true }).click();
  await old.frameLocator('iframe').getByText('您同意之前').waitFor();
  await untilStill(old);
  await old.goBack();
  await old.getByText('同意', { exact: true }).click();
  await old.getByRole('tab', { name: '模板' }).click();
  await old.getByText('查看全部').filter({ visible: true }).first().waitFor();

  await context.addInitScript(() => Reflect.deleteProperty(window, 'HTMLDialogElement'));
  await old.reload();
  await old.getByText('浏览器版本太旧').waitFor();
});
