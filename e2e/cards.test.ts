import type { Page } from 'playwright-core';
import sharp, { type Sharp } from 'sharp';

import { api } from '../server/endpoints';
import { until } from '../server/testCaller';
import { holdAnswer } from './holdAnswer';
import { type OpenApp, openApp } from './openApp';
import { untilStill } from './untilStill';

/** The ids of the sample users in this test. */
const [reader, author] = [1, 2];

let app: OpenApp;

const find = (query: string, ...values: unknown[]) => app.service.db.prepare(query).get(...values) as any;

const newest = () => find('SELECT * FROM works WHERE userId = ? AND isPublic = 1 ORDER BY createdAt DESC', author);

const text = (page: Page, words: string) => page.getByText(words, { exact: true }).first();

/** Opens a list of the author's works as cards, the newest first. */
async function openCards(userId: number): Promise<Page> {
  const { db } = app.service;
  db.prepare('DELETE FROM follows WHERE userId = ?').run(userId);
  db.prepare('INSERT INTO follows (userId, followId, createdAt) VALUES (?, ?, 0)').run(userId, author);
  const page = await app.openAs(userId);
  await text(page, '关注').click();
  // The grid of recommended works next to the cards can contain the same titles.
  await page.getByRole('button', { name: '更多操作' }).first().waitFor();
  await untilStill(page);
  return page;
}

beforeAll(async () => {
  app = await openApp();
  const { id } = newest();
  app.service.db.prepare("UPDATE works SET title = '昨夜星辰昨夜风' WHERE id = ?").run(id);
  app.service.db.prepare('DELETE FROM worksLikes WHERE worksId = ? AND userId = ?').run(id, reader);
});
afterAll(() => app?.close());

test('a like, a comment, and a poster with the whole picture on it', async () => {
  const page = await openCards(reader);
  // The reader has unread notices, and the bar with their number moves the cards down.
  await page.getByText(/条新消息$/).waitFor();
  // For a moment after a list has been scrolled, its rows ignore the mouse. Playwright would then scroll on, and turn to
  // another page of the home tab.
  await page.getByRole('button', { name: /^分享/ }).first().scrollIntoViewIfNeeded();
  await untilStill(page);
  const { id, likes } = newest();
  await page
    .getByRole('button', { name: /^点赞 \d/ })
    .first()
    .click();
  await page
    .getByRole('button', { name: `已点赞 ${likes + 1}` })
    .first()
    .waitFor();
  await until(() => find('SELECT 1 FROM worksLikes WHERE worksId = ? AND userId = ?', id, reader));

  await text(page, '我要评论...').click();
  await page.getByPlaceholder('请输入评论内容').fill(' 好一个月夜 ');
  await text(page, '发送').click();
  await text(page, '评论已发送').waitFor();
  expect(find('SELECT worksId FROM comments WHERE content = ?', '好一个月夜')).toEqual({ worksId: id });

  // Everything that covers the cards must have disappeared: Playwright scrolls the page when a button is covered, and
  // the button would move.
  await page.getByPlaceholder('请输入评论内容').waitFor({ state: 'hidden' });
  await text(page, '评论已发送').waitFor({ state: 'hidden' });
  await untilStill(page);
  await page.getByRole('button', { name: /^分享/ }).first().click();
  await untilStill(page);
  await text(page, '海报分享(点击预览)').click();
  await untilStill(page);
  const [file] = await Promise.all([page.waitForEvent('download'), text(page, '保存海报').click()]);
  const poster = await file.path();
  const { image, width, height } = find(
    'SELECT image, width, height FROM worksImages WHERE worksId = ? AND position = 0',
    id,
  );
  const { width: posterWidth, height: posterHeight } = await sharp(poster).metadata();
  expect(posterWidth).toBe(width);
  expect(posterHeight).toBeGreaterThan(height);
  const look = (picture: Sharp) => picture.resize(8, 8, { fit: 'fill' }).removeAlpha().raw().toBuffer();
  const shown = await look(sharp(await sharp(poster).extract({ left: 0, top: 0, width, height }).toBuffer()));
  const made = await look(sharp(Buffer.from(await (await fetch(app.address + image)).arrayBuffer())));
  for (const [index, light] of made.entries()) expect(Math.abs(shown[index] - light)).toBeLessThan(12);
});

test('a comment that arrives late leaves the next comment box open', async () => {
  const page = await openCards(reader);
  const answer = await holdAnswer(page, new URL(api.worksCommentPost, app.address).pathname);
  const field = page.getByPlaceholder('请输入评论内容');
  await text(page, '我要评论...').click();
  await field.fill('第一句');
  await text(page, '发送').click();
  await answer.isAsked;
  await page.mouse.click(200, 300);
  await untilStill(page);
  await text(page, '我要评论...').click();
  expect(await field.inputValue()).toBe('');
  await field.fill('第二句');
  answer.release();
  await text(page, '评论已发送').waitFor();
  await untilStill(page);
  await text(page, '发送').click();
  await until(() => find("SELECT 1 FROM comments WHERE content = '第二句'"));
  expect(find("SELECT COUNT(*) AS count FROM comments WHERE content LIKE '第_句'")).toEqual({ count: 2 });
});

test('a deleted work disappears from the cards', async () => {
  const page = await openCards(author);
  const { id, title } = newest();
  await page.getByRole('button', { name: '更多操作' }).first().click();
  await text(page, '删除').click();
  await page.getByRole('button', { name: '确定' }).click();
  await text(page, title).waitFor({ state: 'detached' });
  expect(find('SELECT id FROM works WHERE id = ?', id)).toBeUndefined();
});
