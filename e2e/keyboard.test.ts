import type { Page } from 'playwright-core';

import { until } from '../server/testCaller';
import { type OpenApp, openApp } from './openApp';
import { storedTexts } from './stored';
import { untilStill } from './untilStill';

let app: OpenApp;
let page: Page;

beforeAll(async () => {
  app = await openApp();
  page = await app.openFirst();
});
afterAll(() => app?.close());

/** Returns the role and name of the focused element, as a screen reader would announce it. */
const reached = () =>
  page.evaluate(() => {
    const { role, ariaLabel, innerText, tabIndex } = document.activeElement as HTMLElement;
    return tabIndex < 0 ? '' : `${role ?? ''} ${ariaLabel ?? innerText}`.trim();
  });

/** The maximum number of key presses until an element is focused. No screen in these tests needs more. */
const PATIENCE = 40;

/** Presses the tab key until the element with this name is focused. */
async function goTo(name: string, key = 'Tab') {
  const passed: string[] = [];
  while (passed.length < PATIENCE) {
    passed.push(await reached());
    if (passed.at(-1)!.startsWith(name)) return;
    await page.keyboard.press(key);
  }
  throw new Error(`"${name}" isn't among ${passed.join(', ')}`);
}

/**
 * Moves to an element by its role and name and presses Enter, as soon as the element is there and nothing moves any
 * more. Users aren't faster, and the app ignores a second screen that is opened within 300 ms.
 */
async function press(name: string, key?: string) {
  const [role, ...words] = name.split(' ');
  await page
    .getByRole(role as 'button', { name: words.join(' ') })
    .first()
    .waitFor();
  await untilStill(page);
  await goTo(name, key);
  await page.keyboard.press('Enter');
}

/** Waits until a screen has opened, recognised by a visible text. */
async function arrive(text: string) {
  await page.getByText(text, { exact: true }).filter({ visible: true }).waitFor();
  await untilStill(page);
}

it('leads from the first start to the sign-in', async () => {
  await arrive('跳过');
  await press('button 跳过');
  await arrive('同意');
  // Escape doesn't close the privacy dialogue, because the user must answer it.
  await page.keyboard.press('Escape');
  await press('button 同意');
  await press('tab 我的');
  await arrive('手机号快速登录注册');
  await press('checkbox 同意用户协议');
  await press('link 《隐私政策》');
  await until(async () => (await reached()) !== 'link 《隐私政策》');
  await page.keyboard.press('Escape');
  await until(async () => (await reached()) === 'link 《隐私政策》');
  await press('button 手机号快速登录注册', 'Shift+Tab');
  await arrive('获取验证码');
  await until(async () => (await reached()) === '输入手机号');
  await page.keyboard.type('13700004321');
  await press('button 账号密码登录');
  await until(async () => (await reached()) === '输入密码');
  await press('button 短信验证码登录');
  await press('button 获取验证码');
  await until(() => app.messages.length);
});

it('creates and publishes a picture with text', async () => {
  page = await app.openAs(2);
  await press('tab 创作');
  await arrive('图片');
  await press('button 图片');
  await arrive('选择图片');
  await press('checkbox 选择窗前疏影.jpg');
  await press('button 下一步', 'Shift+Tab');
  await page.getByRole('button', { name: '关闭提示' }).waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: '关闭提示' }).waitFor({ state: 'detached' });
  // The tips don't come back when the editor is opened again.
  await until(async () => 'settings-pe-editor-v2-first' in (await storedTexts(page)));

  await goTo('button 照片');
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  const verse = await reached();
  await page.keyboard.press('Enter');
  await press('tab 文本');
  await goTo('文本内容');
  // On a busy computer it takes a moment until the text field accepts input.
  await untilStill(page);
  await page.keyboard.press('ControlOrMeta+A');
  await page.keyboard.type('春风又绿江南岸');
  await page.keyboard.press('Escape');
  // The focus returns to the text component, whose name is its new text.
  await until(async () => (await reached()).startsWith('button 春风又绿江南岸'));
  expect(verse).not.toContain('春风');
  expect(await page.getByRole('img', { name: '春风又绿江南岸', exact: true }).count()).toBe(1);

  await press('button 下一步', 'Shift+Tab');
  await arrive('发布');
  await press('button 发布');
  await arrive('继续编辑');
});

it('moves between tabs and screens, restores the focus, and keeps it in the field after sending a message', async () => {
  page = await app.openAs(2);
  await press('tab 消息');
  await arrive('通知');
  // The focus must not go through the endless feed on the home tab, which is hidden.
  await press('button 消息设置');
  const title = () => page.evaluate(() => `${document.activeElement!.tagName} ${document.activeElement!.textContent}`);
  await until(async () => (await title()) === 'H1 消息设置');
  await untilStill(page);
  await page.keyboard.press('Escape');
  await until(async () => (await reached()) === 'button 消息设置');

  await press('button 林知夏');
  const field = page.getByPlaceholder('发送消息');
  await field.focus();
  await untilStill(page);
  await page.keyboard.type('你好');
  await press('button 发送');
  await until(() => field.evaluate((view) => view === document.activeElement));
  await page.keyboard.type('在吗');
  await until(async () => (await field.inputValue()) === '在吗');
});

it('keeps the focus on the chosen tab, and returns it to the button that opened a screen', async () => {
  page = await app.openAs(2);
  for (const name of ['消息', '首页', '消息']) {
    await press(`tab ${name}`, name === '首页' ? 'Shift+Tab' : 'Tab');
    await page.getByRole('tab', { name, selected: true }).waitFor();
    await untilStill(page);
    expect(await reached()).toContain(`tab ${name}`);
  }
  await goTo('button 消息设置');
  await page.keyboard.press('Escape');
  await page.getByRole('tab', { name: '首页', selected: true }).waitFor();
  await until(async () => (await reached()).startsWith('tab 消息'));
});

it('shows no focus outline around a button pressed with the mouse when a key closes the screen that it opened', async () => {
  page = await app.openAs(0);
  const tab = page.getByRole('tab', { name: '我的' });
  const frame = () => tab.evaluate((view) => getComputedStyle(view).outlineStyle);
  await tab.click();
  await arrive('手机号快速登录注册');
  await page.keyboard.press('Escape');
  await until(async () => (await reached()) === 'tab 我的');
  expect(await frame()).toBe('none');
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.press('Tab');
  expect(await frame()).not.toBe('none');
});
