import type { Page } from 'playwright-core';
import sharp from 'sharp';

import { api } from '../server/endpoints';
import { signInAs, until } from '../server/testCaller';
import { supplyAlbum } from './album';
import { holdAnswer } from './holdAnswer';
import { type OpenApp, openApp, openScreen } from './openApp';
import { untilStill } from './untilStill';

/** The ids of the sample users in this test. */
const [reader, author, friend] = [2, 5, 4];

let app: OpenApp;
let readers: Page;
let authors: Page;

beforeAll(async () => {
  app = await openApp();
  const worksId = app.service.db
    .prepare(
      `SELECT id FROM works WHERE userId = ? AND isPublic = 1 AND comments > 0 AND hasVideo = 0
         AND id NOT IN (SELECT worksId FROM worksLikes WHERE userId = ?)`,
    )
    .pluck()
    .get(author, reader) as number;
  // Both users open the page of the same work.
  [readers, authors] = await Promise.all(
    [reader, author].map((person) => app.openAs(person, 'worksDetail', { worksId, initial: 'comments' })),
  );
  // If a server doesn't support the ids with which the app marks repeated requests (`sendId`), the app asks the user
  // whether to send again.
  await readers.addLocatorHandler(text(readers, '再次发送'), (repeat) => repeat.click());
});
afterAll(() => app?.close());

const field = (page: Page) => page.locator('textarea');
const hasTyped = (words: string) =>
  readers.waitForFunction((typed) => document.querySelector('textarea')?.value === typed, words);
const text = (page: Page, words: string) => page.getByText(words, { exact: true });
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const total = async (page: Page, name: string) =>
  Number((await page.getByRole('tab', { name: new RegExp(`^${name} \\d`) }).textContent())!.replace(/\D/g, ''));

test("a comment with a mention appears on the author's open screen, and the author's reply arrives", async () => {
  const { username } = app.service.person(friend)!;
  const before = await total(authors, '评论');
  await field(readers).click();
  await untilStill(readers);
  await readers.keyboard.type('快来看@');
  await readers.getByPlaceholder('搜索昵称').fill(username);
  await readers.keyboard.press('Enter');
  await untilStill(readers);
  await text(readers, username).last().click();
  await readers.waitForFunction((name) => document.querySelector('textarea')?.value.includes(`@${name}`), username);
  await untilStill(readers);
  await field(readers).pressSequentially('这里的云');
  await text(readers, '发送').click();

  const comment = authors.getByText(/快来看.*这里的云/);
  await comment.waitFor();
  expect(await comment.textContent()).toContain(`@${username} `);
  await authors.getByRole('tab', { name: `评论 ${before + 1}` }).waitFor();

  await button(authors, '回复').first().click();
  await authors.getByPlaceholder(`回复${app.service.person(reader)!.username}`).fill('谢谢你来');
  await text(authors, '发送').click();
  await text(readers, '谢谢你来').waitFor();
});

test('a reply that is begun while a comment is being sent is stored as a reply', async () => {
  const answer = await holdAnswer(authors, new URL(api.worksCommentPost, app.address).pathname);
  // The previous reply has just been sent with the same button, and leaves the field a moment later.
  await untilStill(authors);
  await field(authors).fill('今天有风');
  await text(authors, '发送').click();
  await answer.isAsked;
  await until(async () => (await field(authors).inputValue()) === '');
  await button(authors, '回复').last().click();
  await authors.getByPlaceholder(/^回复/).fill('明天也有');
  answer.release();
  await text(authors, '今天有风').waitFor();
  await untilStill(authors);
  await text(authors, '发送').click();
  await until(() => app.service.db.prepare("SELECT 1 FROM comments WHERE content = '明天也有' AND replyId > 0").get());
});

test('a like of a work reaches its author, and a like of a comment is counted', async () => {
  const before = await total(authors, '赞');
  await button(readers, /^点赞 /).click();
  for (const page of [readers, authors]) await page.getByRole('tab', { name: `赞 ${before + 1}` }).waitFor();

  const heart = readers.getByRole('button', { name: /^赞这条评论/ }).first();
  await heart.click();
  await readers.waitForFunction((element) => element?.textContent === '1', await heart.elementHandle());
});

test('pictures in comments arrive, and a comment is deleted together with its replies', async () => {
  const picture = await sharp({ create: { width: 400, height: 200, channels: 3, background: '#375bf5' } })
    .jpeg()
    .toBuffer();
  await supplyAlbum(readers.context(), [picture, picture]);
  await readers.getByRole('tab', { name: /^评论 / }).click();
  await untilStill(readers);
  const pictures = authors.getByRole('button', { name: '查看图片' });
  const before = await pictures.count();
  await button(readers, '添加图片').click();
  await text(readers, '照片').click();
  for (const name of ['照片0', '照片1']) await readers.getByRole('checkbox', { name: `选择${name}.jpg` }).click();
  await text(readers, '发送').click();
  await pictures.nth(before + 1).waitFor();

  const deletions = button(readers, '删除');
  await deletions.last().click();
  await text(readers, '确定').click();
  await text(readers, '谢谢你来').waitFor({ state: 'detached' });
  expect(await deletions.count()).toBe(1);
});

test('typed text is restored in the field after scrolling to the picture, and after a reload', async () => {
  await field(readers).fill('还没写完');
  await readers.mouse.move(200, 400);
  await readers.mouse.wheel(0, -3000);
  await field(readers).waitFor({ state: 'detached' });
  await readers.mouse.wheel(0, 3000);
  await hasTyped('还没写完');
  // After a reload the work is open again, and the field contains the latest text.
  await field(readers).fill('还没写完呢');
  await readers.reload();
  await hasTyped('还没写完呢');
});

test("a comment whose response was lost isn't duplicated by a retry after a reload, but can be sent twice on purpose", async () => {
  const sent = () => app.service.db.prepare("SELECT COUNT(*) FROM comments WHERE content = '雨停了'").pluck().get();
  const send = async () => {
    await untilStill(readers);
    await text(readers, '发送').click();
    // The button that adds pictures is only visible while the field is empty, so the comment has been sent.
    await button(readers, '添加图片').waitFor();
  };
  await readers.route(
    `**${new URL(api.worksCommentPost, app.address).pathname}`,
    async (route) => {
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await field(readers).fill('雨停了');
  await text(readers, '发送').click();
  await text(readers, '网络似乎不太给力～').waitFor();
  await readers.reload();
  await hasTyped('雨停了');
  await send();
  expect(sent()).toBe(1);
  await field(readers).fill('雨停了');
  await send();
  expect(sent()).toBe(2);
});

test('two open pages of a work share its new comment and the unsent text', async () => {
  const worksId = 7;
  const page = await app.openAs(friend, 'worksDetail', { worksId, initial: 'comments' });
  const shown = () => field(page).filter({ visible: true });
  const has = (words: string) => until(async () => (await shown().inputValue()) === words);
  await shown().fill('云散了');
  await openScreen(page, 'worksComment', { item: { id: worksId } });
  await untilStill(page);
  await has('云散了');
  await text(page, '发送').filter({ visible: true }).click();
  await has('');
  await shown().fill('月亮');
  await button(page, '返回').last().click();
  await untilStill(page);
  await has('月亮');
  await text(page, '云散了').filter({ visible: true }).waitFor();
});

test('a notice about another work opens the comments on that work', async () => {
  const { id, title } = app.service.db
    .prepare(
      "SELECT id, title FROM works WHERE isPublic = 1 AND likes > 0 AND title <> '' AND userId NOT IN (?, ?) ORDER BY id DESC",
    )
    .get(author, reader) as { id: number; title: string };
  await openScreen(readers, 'worksDetail', { worksId: id, initial: 'likes' });
  await text(readers, title).filter({ visible: true }).first().waitFor();
  await readers.getByRole('tab', { name: /^赞 \d/, selected: true }).waitFor();
});

test('comments of a blocked user disappear immediately', async () => {
  const said = text(authors, '雨停了').first();
  await said.waitFor();
  await authors.evaluate((id) => User.block(id), reader);
  await said.waitFor({ state: 'detached' });
});

test('the scroll position is kept when the user opens a profile, blocks that user and unblocks them again', async () => {
  const { ask } = signInAs(app, 8);
  const works_id = (await ask(api.userHome, { page: 1, user_id: 7 })).works[0].id;
  for (let number = 30; number > 0; number--) {
    const person = number === 22 ? signInAs(app, 9) : { ask };
    await person.ask(api.worksCommentPost, { works_id, content: `第${number}句`, sendId: `${number}` });
  }
  const page = await app.openAs(7, 'worksDetail', { worksId: works_id });
  const [said, below] = ['第22句', '第25句'].map((words) => text(page, words));
  await text(page, '第1句').waitFor();
  await page.mouse.move(200, 500);
  while (!(await below.isVisible())) {
    await page.mouse.wheel(0, 1000);
    await untilStill(page);
  }
  await below.scrollIntoViewIfNeeded();
  await openScreen(page, 'userIndex', { _user: app.service.person(9) });
  await untilStill(page);
  await page.evaluate(() => User.block(9));
  await button(page, '返回').last().click();
  await said.waitFor({ state: 'detached' });
  await untilStill(page);
  expect((await below.boundingBox())!.y).toBeLessThan(844);
  await page.evaluate(() => User.block(9, false));
  await said.waitFor();
});
