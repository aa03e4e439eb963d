import type { Page } from 'playwright-core';

import { enterHome, type OpenApp, openApp, openScreen, signIn } from './openApp';
import { untilStill } from './untilStill';

let app: OpenApp;
let page: Page;

beforeAll(async () => {
  app = await openApp();
  page = await (await app.newContext({ viewport: { width: 440, height: 956 } })).newPage();
  await page.goto('/');
  await enterHome(page);
  await signIn(app, page, 2);
});
afterAll(() => app?.close());

const button = (name: string) => page.getByRole('button', { name, exact: true }).last();

/**
 * Returns labels that wrap although they should fit into one line. Text grows with the screen, and this happens if its
 * box doesn't grow, too. Longer texts may have several lines.
 */
async function brokenLabels(): Promise<string[]> {
  await untilStill(page);
  return page.evaluate(() => {
    const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    const broken: string[] = [];
    for (let text = texts.nextNode(); text; text = texts.nextNode()) {
      const words = text.textContent!.trim();
      const isLabel = words.length > 0 && words.length <= 6 && !words.includes('\n');
      if (!isLabel || !text.parentElement!.checkVisibility({ visibilityProperty: true })) continue;
      const range = document.createRange();
      range.selectNodeContents(text);
      const lines = new Set(Array.from(range.getClientRects(), ({ top }) => Math.round(top)));
      if (lines.size > 1) broken.push(words);
    }
    return broken;
  });
}

const openChat = async () => {
  await openScreen(page, 'chat', { toUser: app.service.person(3) });
  await page.locator('textarea').fill('你好');
  await button('发送').waitFor();
};

const openRanking = async () => {
  const id = app.service.db
    .prepare('SELECT id FROM events WHERE id NOT IN (SELECT eventId FROM eventScores WHERE userId = 2)')
    .pluck()
    .get();
  await openScreen(page, 'worksEventLikes', { topic: { id } });
  await page.getByText('未上榜').waitFor();
};

const openBubble = async () => {
  const image = { uri: `${app.address}/samples/photos/bridge.jpg`, width: 1440, height: 1080 };
  await openScreen(page, 'photoEditorIndex', { image });
  await button('关闭提示').click();
  await button('贴纸').click();
  await page.getByRole('tab', { name: '工具' }).click();
  await button('对话框').click();
  await page.getByText('单击修改文字').waitFor();
};

it.each([
  ['home', () => page.locator('#root').waitFor()],
  ['settings', () => openScreen(page, 'userSettings')],
  ['wallet', () => openScreen(page, 'walletIndex')],
  ['chat', openChat],
  ['ranking', openRanking],
  ['photo editor with a speech bubble', openBubble],
])('wraps no label on a large phone: %s', async (_, open) => {
  await open();
  expect(await brokenLabels()).toEqual([]);
});
