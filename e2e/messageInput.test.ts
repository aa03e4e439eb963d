/*
 * Runs the message input alone in a browser page and checks what it sends and when, how it treats
 * mentions and input methods, and where it stays when panels change. One host serves the page to
 * all tests, and each test must call `open` first to get a page of its own. The callbacks write to
 * `told` inside that page, and `whatWasTold` fetches and empties this log. Through `holder`, a
 * test decides when a sending ends and whether it succeeded.
 */
import type { BrowserContextOptions, Page } from 'playwright-core';

import { servePage, type ServedPage } from './servePage';
import { untilStill } from './untilStill';

/** A message input whose callbacks are logged. */
const modules = `
  import { createElement, Siblings } from './e2e/overlays';
  import { MessageInput } from '@/widgets/MessageInput';
  import { Navigator } from '@/services/navigation/Navigator';
  User.isLogin = true;
  export const told = [];
  export const holder = {};
  Navigator.prototype.push = (route, params) => Object.assign(holder, params);
  const props = {
    draftKey: 'test', position: 'absolute', navBarHidden: true, enableMention: true, sendsOnEnter: true,
    sendMessage: (text, mentions) => {
      told.push({ text, mentions });
      return new Promise((answer) => Object.assign(holder, { answer }));
    },
    onKeyboardHide: () => told.push('hide'),
    setKeyboardHeight: (height) => told.push(height),
  };
  Siblings.show(createElement('div', { style: { position: 'absolute', inset: 0 } }, createElement(MessageInput, props)));
`;

/**
 * These variables live in the browser page. The declarations only let the functions passed to
 * `evaluate` name them.
 */
declare const told: unknown[];
declare const holder: {
  answer(hasArrived: boolean): void;
  onUserSelected(user: { id: number; username: string }): void;
};

let host: ServedPage;
let page: Page;

beforeAll(async () => {
  host = await servePage(modules);
});
afterAll(() => host?.close());

/**
 * The given options come last, so they can also replace the viewport.
 */
async function open(options: BrowserContextOptions = {}) {
  page = await host.open({ viewport: { width: 390, height: 700 }, ...options });
}
afterEach(() => page.close());

const field = () => page.locator('textarea');
const button = (name: string) => page.getByRole('button', { name });
/**
 * Empties the log while reading it, so each call returns only what has happened since the previous
 * one. Calls that ignore the result just clear the log for an exact comparison later.
 */
const whatWasTold = () => page.evaluate(() => told.splice(0));
const isWriting = () => field().evaluate((element) => element === document.activeElement);

test("a mention is added and deleted, and sending doesn't blur the field", async () => {
  await open();
  await field().click();
  await untilStill(page);
  await page.keyboard.type('你好@');
  // The typed @ has asked for the user selection. The replaced `push` opens no screen but stores
  // its parameters in `holder`, so the test can choose a user itself.
  await page.evaluate(() => holder.onUserSelected({ id: 42, username: '林小满' }));
  await page.waitForFunction(() => document.querySelector('textarea')!.value === '你好 @林小满 ');
  await page.keyboard.type('早');
  await whatWasTold();

  await button('发送').click();
  const mentions = [{ id: 42, username: '林小满' }];
  expect(await whatWasTold()).toEqual([{ text: '你好 @[林小满](id:42) 早', mentions }]);
  expect(await isWriting()).toBe(true);

  // The sending fails, so the field must show the text again, with the mention still known as one.
  await page.evaluate(() => holder.answer(false));
  await page.waitForFunction(() => document.querySelector('textarea')!.value === '你好 @林小满 早');
  for (let press = 0; press < 3; press++) await page.keyboard.press('Backspace');
  expect(await field().inputValue()).toBe('你好 ');
  await page.keyboard.type('呀');
  // The focus leaves the field before Enter is pressed, so the message is sent by the button and
  // not by the field's own handling of the key.
  for (const key of ['Tab', 'Tab', 'Enter']) await page.keyboard.press(key);
  expect(await whatWasTold()).toEqual([{ text: '你好 呀', mentions: [] }]);
});

test('pinyin is converted to characters undisturbed, even if the stored text is deleted meanwhile', async () => {
  await open();
  await field().click();
  await untilStill(page);
  await page.keyboard.type('早');
  // The sent text leaves the field a moment later. Stops the page's clock, so that the composition begins before that.
  await page.clock.install();
  // The clock can't be paused in the past. Ten seconds leave enough time for the call itself.
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 10_000));
  await button('发送').click();
  await page.evaluate(() => {
    const { prototype } = HTMLTextAreaElement;
    // The replacement below still needs the native setter, which stores the text in the element.
    const { set } = Object.getOwnPropertyDescriptor(prototype, 'value')!;
    Object.defineProperty(prototype, 'value', {
      ...Object.getOwnPropertyDescriptor(prototype, 'value'),
      set(text) {
        told.push(`written ${text}`);
        set!.call(this, text);
      },
    });
  });
  // The DevTools protocol can start and change a composition, which Playwright's keyboard can't.
  // It needs a Chromium browser.
  const input = await page.context().newCDPSession(page);
  // Each call replaces the whole composition, with the cursor at its end, so the texts grow from
  // "ni" to "ni'hao".
  const compose = (text: string) =>
    input.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length });
  await compose('ni');
  await page.evaluate(() => holder.answer(true));
  // Lets timers of the next 150 ms run while the composition is still open, so the removal of the
  // sent text falls due at the worst moment.
  await page.clock.runFor(150);
  for (const text of ["ni'h", "ni'hao"]) await compose(text);
  // The sent 早 is still there, because taking it out now would disturb the composition. It leaves
  // once the characters are inserted, and only 你好 remains.
  expect(await field().inputValue()).toBe("早ni'hao");
  expect((await whatWasTold()).filter((each) => String(each).startsWith('written'))).toEqual([]);
  await page.clock.resume();
  await input.send('Input.insertText', { text: '你好' });
  await page.waitForFunction(() => document.querySelector('textarea')!.value === '你好');
});

test('Enter sends the text if the user has a mouse, but not if it ends a composition', async () => {
  await open();
  await field().click();
  await untilStill(page);
  await whatWasTold();
  // The field is still empty, so this key must neither send anything nor leave a line break before
  // 春眠.
  await page.keyboard.press('Enter');
  await page.keyboard.type('春眠');
  await page.keyboard.press('Shift+Enter');
  const input = await page.context().newCDPSession(page);
  /** Reports the Enter key as browsers do if an input method handles the key. */
  const reportEnter = (windowsVirtualKeyCode: number) =>
    input.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', key: 'Enter', windowsVirtualKeyCode });
  await input.send('Input.imeSetComposition', { text: 'bu', selectionStart: 2, selectionEnd: 2 });
  await reportEnter(13);
  await input.send('Input.insertText', { text: '不觉晓' });
  // Safari reports the key only after the composition.
  await reportEnter(229);
  // Covers all four keys so far: Enter in the empty field, Shift+Enter, and Enter during and just
  // after the composition.
  expect(await whatWasTold()).toEqual([]);

  // The next message is written before the previous one has left the field.
  for (const key of ['Enter', 'a', 'Enter']) await page.keyboard.press(key);
  // The second Enter comes while the first message is unanswered and sends nothing. Its text "a"
  // stays in the field when the first message leaves.
  expect(await whatWasTold()).toEqual([{ text: '春眠\n不觉晓', mentions: [] }]);
  await page.evaluate(() => holder.answer(true));
  await page.waitForFunction(() => document.querySelector('textarea')!.value === 'a');
  expect(await isWriting()).toBe(true);
});

test('Enter inserts a line break on a touch screen', async () => {
  await open({ hasTouch: true });
  await field().tap();
  await untilStill(page);
  await whatWasTold();
  // Playwright types the line break as a press of Enter, which would send the text if there were a
  // mouse.
  await page.keyboard.type('春眠\n不觉晓');
  expect(await field().inputValue()).toBe('春眠\n不觉晓');
  // Only messages are logged as objects. Keyboard heights are numbers and "hide" is a string, and
  // both may occur here.
  expect((await whatWasTold()).filter((each) => typeof each === 'object')).toEqual([]);
});

test('the emoji panel replaces the keyboard and vice versa without moving the input', async () => {
  await open({ hasTouch: true });
  // Simulates a keyboard 280 points high, which opens and closes a moment after the focus changes.
  await page.evaluate(() => {
    // Shrinks the visible height as a real keyboard does: with 280 covered, 420 of the 700 points
    // remain.
    const cover = (covered: number) =>
      setTimeout(() => {
        Object.defineProperty(visualViewport, 'height', { configurable: true, value: innerHeight - covered });
        visualViewport!.dispatchEvent(new Event('resize'));
      }, 80);
    document.addEventListener('focusin', ({ target }) => (target as Element).matches('textarea') && cover(280));
    document.addEventListener('focusout', () => cover(0));
  });
  await field().tap();
  await page.waitForFunction(() => told.at(-1) === 280);
  await whatWasTold();

  const place = () => field().evaluate((element) => element.getBoundingClientRect().bottom);
  const before = await place();
  expect(before).toBeLessThan(700 - 280);
  const places = new Set<number>();
  const watch = async (time: number) => {
    // Measures again and again until the time is up. The set keeps each position once, so a single
    // entry at the end means that no measurement found the field elsewhere.
    for (const end = Date.now() + time; Date.now() < end;) places.add(await place());
  };
  await button('表情').tap();
  // The 300 ms outlast the 80 ms after which the simulated keyboard reacts, so its closing is
  // observed too.
  await watch(300);
  await page.getByText('😄').tap();
  await button('键盘').tap();
  await watch(300);
  expect([...places]).toEqual([before]);
  expect(await whatWasTold()).not.toContain('hide');
  expect(await isWriting()).toBe(true);
  await page.keyboard.type('早');
  expect(await field().inputValue()).toBe('😄早');
});
