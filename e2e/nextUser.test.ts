/*
 * Interrupts an upload of one user, signs in another on the same page, and checks under whose name
 * the pictures end up. Each test starts on a fresh page of `author` with the same three pictures
 * in the album. It prepares a sending, waits until the upload is under way, calls `changeUser`,
 * and only then lets the upload go on or fail. The database of the service shows the outcome.
 */
import type { Page } from 'playwright-core';
import sharp from 'sharp';

import { api } from '../server/endpoints';
import { until } from '../server/testCaller';
import { supplyAlbum } from './album';
import { holdAnswer } from './holdAnswer';
import { type OpenApp, openApp, openScreen, signIn } from './openApp';
import { untilStill } from './untilStill';

/** The ids of the sample users in this test. `next` signs in while requests of `author` are waiting for a response. */
const [author, next, friend] = [4, 5, 6];

let app: OpenApp;
let page: Page;
let album: Buffer[];

const text = (words: string) => page.getByText(words, { exact: true }).last();
/**
 * Ticks the pictures from number 0 upwards. The album has three, so `count` can be 3 at most.
 */
const choose = async (count: number) => {
  for (let index = 0; index < count; index++)
    await page.getByRole('checkbox', { name: `选择照片${index}.jpg` }).click();
};
/** The texts of the messages that a user has sent to the friend. */
const sentBy = (userId: number) =>
  app.service.db
    .prepare(
      'SELECT text FROM chatMessages WHERE sender = ? AND conversationId IN (SELECT conversationId FROM chatMembers WHERE chatId = ?)',
    )
    .pluck()
    .all(app.service.person(userId)!.chatId, app.service.person(friend)!.chatId);

/** Returns to the home screen and signs out. Then somebody else signs in. */
async function changeUser() {
  // The app ignores the key until the screen on which the pictures were selected has closed.
  await until(async () => {
    await page.keyboard.press('Escape');
    return page.getByRole('tab', { name: '首页' }).isVisible();
  });
  // Signs out without reloading the page, so an upload that is still waiting lives on into the
  // session of the next user.
  await page.evaluate(() => User.logout());
  await signIn(app, page, next);
}

beforeAll(async () => {
  app = await openApp();
  const colors = ['#375bf5', '#3ee490', '#f0d890'];
  const pictures = colors.map((background) => sharp({ create: { width: 300, height: 400, channels: 3, background } }));
  album = await Promise.all(pictures.map((picture) => picture.jpeg().toBuffer()));
});
beforeEach(async () => {
  page = await app.openAs(author);
  await supplyAlbum(page.context(), album);
});
afterAll(() => app?.close());

test('pictures in a chat wait for their author while somebody else is signed in', async () => {
  await openScreen(page, 'chat', { toUser: app.service.person(friend) });
  await untilStill(page);
  await page.getByLabel('添加图片').click();
  await text('照片').click();
  await choose(3);
  // Must be set up before the tap on 发送, or the answer could arrive before anything holds it.
  const upload = await holdAnswer(page, api.users.uploadFile);
  await text('发送').click();
  await upload.isAsked;
  await changeUser();
  // The answer for the author's picture now arrives while `next` is signed in.
  upload.release();

  await openScreen(page, 'chat', { toUser: app.service.person(friend) });
  await page.getByPlaceholder('发送消息').fill('你好');
  await untilStill(page);
  await text('发送').click();
  await until(() => sentBy(next).includes('你好'));
  await page.evaluate(() => User.logout());
  await signIn(app, page, author);
  await until(() => sentBy(author).length === 3);
  // The three pictures went out only after their author had returned, and none of them under the
  // name of `next`.
  expect(sentBy(next)).toEqual(['你好']);
});

/**
 * Each function prepares a post with two pictures and returns the button that sends it, not yet
 * clicked. The keys are also the names of the database tables in which the posts would appear.
 */
const sendings = {
  async works() {
    await openScreen(page, 'worksPublishImages', { startFromPublish: true });
    await page.getByRole('button', { name: '添加图片' }).last().click();
    await choose(2);
    await text('完成').click();
    await page.getByLabel('第2张图片').last().waitFor();
    await untilStill(page);
    return text('发布');
  },
  async comments() {
    const worksId = app.service.db.prepare('SELECT id FROM works WHERE isPublic = 1 AND hasVideo = 0').pluck().get();
    await openScreen(page, 'worksDetail', { worksId, initial: 'comments' });
    await page.getByRole('button', { name: '添加图片' }).click();
    await text('照片').click();
    await choose(2);
    return text('发送');
  },
};

test.each(['works', 'comments'] as const)("pictures don't become %s of the next user", async (table) => {
  const button = await sendings[table]();
  let loseConnection = () => {};
  const isLost = new Promise<void>((resolve) => (loseConnection = resolve));
  // Starts to listen before the click and is awaited after it, so that even a very fast request is
  // noticed.
  const upload = page.waitForRequest(`**${api.users.uploadFile}`);
  // Holds the first upload until `loseConnection` is called and then breaks it off. With `times:
  // 1`, a second attempt gets through to the service, so only the app itself can stop the post.
  await page.route(`**${api.users.uploadFile}`, async (route) => void (await isLost, await route.abort()), {
    times: 1,
  });
  await button.click();
  await upload;
  await changeUser();
  const newest = app.service.db.prepare(`SELECT max(id) FROM ${table}`).pluck();
  const before = newest.get();
  // The app sends the file again.
  loseConnection();
  await page.getByText('账号已经换了，没有发送').waitFor();
  // The highest id was read after the change of user. If it is still the same, nobody has got a
  // new post.
  expect(newest.get()).toBe(before);
});
