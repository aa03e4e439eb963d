import type { Page } from 'playwright-core';

import { api } from '../server/endpoints';
import { holdAnswer } from './holdAnswer';
import { type OpenApp, openApp, openScreen } from './openApp';
import { untilStill } from './untilStill';

let app: OpenApp;
beforeAll(async () => void (app = await openApp()));
afterAll(() => app?.close());

const visible = (page: Page, text: string) => page.getByText(text, { exact: true }).filter({ visible: true });
const field = (page: Page) => page.locator('textarea').filter({ visible: true }).first();
/** The id of a sample work with comments. */
const worksId = 7;

test.each([
  ['a mood', 'moodWallPublish', {}, '发布', api.moodWall.publish],
  ['a sentence', 'sentenceEdit', {}, '保存', api.users.createWords],
  ['feedback', 'feedback', {}, '提交', api.feedback],
  ['a comment', 'worksDetail', { worksId, initial: 'comments' }, '发送', api.worksCommentPost],
  ['a repost', 'worksForward', { item: { id: worksId, description: '' } }, '转发', api.works.forward],
])(
  '%s that is being sent is not offered again when its form is reopened, and leaves the next text alone',
  async (_, route, params, button, endpoint) => {
    const page = await app.openAs(2, route, params);
    const { pathname } = new URL(endpoint, app.address);
    const answer = await holdAnswer(page, pathname);
    await untilStill(page);
    await field(page).fill('月落乌啼');
    if (route === 'moodWallPublish') {
      await visible(page, '当前心情').click();
      await page.getByRole('button', { name: '平静' }).click();
    }
    await visible(page, button).click();
    await answer.isAsked;
    await page.getByRole('button', { name: '返回' }).last().click();
    await untilStill(page);
    await openScreen(page, route, params);
    await untilStill(page);
    expect(await field(page).inputValue()).toBe('');
    await field(page).fill('霜满天');
    await Promise.all([page.waitForResponse(`**${pathname}`), answer.release()]);
    await untilStill(page);
    expect(await field(page).inputValue()).toBe('霜满天');
  },
);

test('a text that one tab is sending is offered in another tab only after the first has been closed', async () => {
  const page = await app.openAs(3, 'feedback');
  const answer = await holdAnswer(page, new URL(api.feedback, app.address).pathname);
  await untilStill(page);
  await field(page).fill('月落乌啼');
  await visible(page, '提交').click();
  await answer.isAsked;
  const other = await page.context().newPage();
  await other.goto('/');
  await openScreen(other, 'feedback');
  await untilStill(other);
  expect(await field(other).inputValue()).toBe('');
  await page.close();
  await other.reload();
  await openScreen(other, 'feedback');
  await other.waitForFunction(() => document.querySelector('textarea')?.value === '月落乌啼');
});

test('an anonymous mood that is continued later, or whose response was lost, stays anonymous and is published once', async () => {
  const page = await app.openAs(2, 'moodWallPublish');
  // If a server doesn't support the ids of repeated requests, the app asks the user whether to send again.
  await page.addLocatorHandler(visible(page, '再次发送'), (repeat) => repeat.click());
  const isAnonymous = () => visible(page, '匿名').waitFor();
  async function publish() {
    await visible(page, '当前心情').click();
    await page.getByRole('button', { name: '平静' }).click();
    await visible(page, '发布').click();
  }
  await untilStill(page);
  await field(page).fill('其实很紧张');
  await visible(page, '匿名发布').click();
  await visible(page, '开启匿名').click();
  await untilStill(page);
  await page.getByRole('button', { name: '返回' }).last().click();
  await untilStill(page);
  await openScreen(page, 'moodWallPublish');
  await isAnonymous();

  await page.route(
    `**${new URL(api.moodWall.publish, app.address).pathname}`,
    async (route) => {
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await publish();
  await visible(page, '网络似乎不太给力～').waitFor();
  await page.reload();
  await openScreen(page, 'moodWallPublish');
  await isAnonymous();
  expect(await field(page).inputValue()).toBe('其实很紧张');
  await publish();
  await field(page).waitFor({ state: 'detached' });
  const published = app.service.db.prepare("SELECT isAnonymous FROM moods WHERE content = '其实很紧张'").pluck().all();
  expect(published).toEqual([1]);
});
