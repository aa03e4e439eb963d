import type { Page } from 'playwright-core';

import { type OpenApp, openApp, openScreen } from './openApp';
import { knowMarkupEditor, storedFiles } from './stored';
import { translatePage } from './translatePage';
import { untilStill } from './untilStill';

let app: OpenApp;

beforeAll(async () => {
  app = await openApp();
});
// This also fails if React couldn't change the translated page.
afterAll(() => app?.close());

async function send(page: Page, text: string) {
  await untilStill(page);
  await page.locator('textarea').last().click();
  await page.keyboard.type(text);
  await untilStill(page);
  await page.getByText('发送').last().click();
}

test('in a translated page, comments, replies and chat messages appear, and numbers change', async () => {
  const [reader, author, friend] = [2, 5, 4];
  const { id, comments } = app.service.db
    .prepare('SELECT id, comments FROM works WHERE userId = ? AND isPublic = 1 AND comments > 0 AND hasVideo = 0')
    .get(author) as { id: number; comments: number };
  const page = await app.openAs(reader, 'worksDetail', { worksId: id, initial: 'comments' });
  await translatePage(page);
  const total = (count: number) => page.getByRole('tab', { name: new RegExp(`评论\\W+${count}\\b`) }).waitFor();
  await total(comments);
  await send(page, '这里的云');
  await page.getByText('[这里的云]').waitFor();
  await total(comments + 1);
  await page.getByRole('button', { name: '回复' }).first().click();
  await send(page, '谢谢你来');
  await page.getByText('[谢谢你来]').waitFor();
  await total(comments + 2);

  await openScreen(page, 'chat', { toUser: app.service.person(friend) });
  await send(page, '在吗');
  await page.getByRole('log').getByText('[在吗]').waitFor();
  await page.context().close();
});

test('finished pictures contain neither a translation nor the colours of a high-contrast mode', async () => {
  const image = { uri: `${app.address}/samples/photos/bridge.jpg`, width: 1440, height: 1080 };
  const sentence = { content: '江流宛转绕芳甸，\n月照花林皆似霰。', author: '张若虚', source: '春江花月夜' };
  async function makePicture(change?: (page: Page) => Promise<void>) {
    const page = await app.openAs(2);
    await knowMarkupEditor(page);
    await page.context().grantPermissions(['geolocation']);
    await page.context().setGeolocation({ latitude: 31.3, longitude: 120.6 });
    await change?.(page);
    await openScreen(page, 'photoIdentify', { orgImage: image, finalImage: image, poemMode: true, sentence });
    await page.getByText('张若虚 - 春江花月夜').waitFor();
    await page.getByText('苏州').waitFor();
    // The temperature is the last text to arrive.
    await page.getByText(/\d°$/).waitFor();
    await untilStill(page);
    await page.getByText('完成').click();
    await page
      .getByText(/^\[?发布\]?$/)
      .last()
      .waitFor();
    const [picture] = (await storedFiles(page, /cache\/pictures\/.*jpg$/)).slice(-1);
    await page.context().close();
    return picture;
  }
  const picture = await makePicture();
  expect(picture.equals(await makePicture(translatePage))).toBe(true);
  expect(picture.equals(await makePicture((page) => page.emulateMedia({ forcedColors: 'active' })))).toBe(true);
});
