import type { Page } from 'playwright-core';
import sharp from 'sharp';

import { sql } from '../server/database';
import { api } from '../server/endpoints';
import { publishAs, signInAs } from '../server/testCaller';
import { supplyAlbum } from './album';
import { enterHome, type OpenApp, openApp, openScreen, signIn } from './openApp';
import { changeAnswers } from './plainAnswers';
import { untilStill } from './untilStill';

/** The ids of the sample users in this test. */
const [reader, author] = [2, 5];

let app: OpenApp;

beforeAll(async () => {
  app = await openApp({ isPlain: true });
});
afterAll(() => app?.close());

/** Screens below the visible one can contain the same text. */
const text = (page: Page, words: string | RegExp) => page.getByText(words, { exact: true }).filter({ visible: true });
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
/** The like buttons of works, also of those that the user has liked already. */
const hearts = (page: Page) => page.getByRole('button', { name: /^已?点赞/ });
const findOne = <Row>(query: string) => sql<Row>(app.service.db, query).get()!;

/** Opens the home feed with this banner only. Otherwise, all banners take turns, which lasts almost a minute. */
async function openWithBanner(userId: number, subject: string): Promise<Page> {
  const context = await app.newContext();
  const keep = (row: any) =>
    row.type === 'banner' ? { ...row, banners: row.banners.filter((banner: any) => banner.subject === subject) } : row;
  await changeAnswers(
    context,
    app.service,
    (path) => path === api.works.search,
    ({ fields }) => ({ ...fields, works: (fields.works as object[]).map(keep) }),
  );
  const page = await context.newPage();
  await page.goto('/');
  await enterHome(page);
  await signIn(app, page, userId);
  return page;
}

test("a banner in the home feed opens the current event, where a like updates the author's open ranking", async () => {
  const event = findOne<{ id: number; tag: string }>(
    `SELECT events.id, tags.name AS tag FROM events JOIN tags ON tags.id = tagId WHERE isOpen = 1 AND isRanked = 1`,
  );
  const image = findOne<{ image: string; width: number; height: number }>(
    'SELECT image, width, height FROM worksImages LIMIT 1',
  );
  publishAs(app, signInAs(app, author), { tags: [event.tag], images: [image], title: '慢慢走' });

  const authors = await app.openAs(author, 'worksEventLikes', { topic: { id: event.id } });
  const own = authors.getByText(/^\d+赞$/).last();
  await own.waitFor();
  const before = parseInt((await own.textContent())!, 10);

  const readers = await openWithBanner(reader, event.tag);
  await readers.getByLabel(event.tag).first().click();
  await readers.getByLabel('我要参加').waitFor();
  await hearts(readers).first().waitFor();
  await readers.mouse.move(195, 600);
  await readers.mouse.wheel(0, 300);
  await untilStill(readers);
  const latest = readers.getByRole('tab', { name: '最新' }).last();
  await latest.click();
  await text(readers, '慢慢走').first().waitFor();
  await untilStill(readers);
  // The page has kept its scroll position.
  expect((await latest.boundingBox())!.y).toBeLessThan(60);
  await button(readers, '点赞 0').first().click();
  await text(authors, `${before + 1}赞`)
    .last()
    .waitFor();

  await readers.getByLabel('排行榜').click();
  await text(readers, `${before + 1}赞`)
    .first()
    .waitFor();
});

test('a work published for an event appears on its page', async () => {
  const { id } = findOne<{ id: number }>('SELECT id FROM events WHERE isOpen = 1 AND isRanked = 1');
  const page = await app.openAs(author, 'worksEvents', { topicId: id });
  const photo = await sharp({ create: { width: 900, height: 1200, channels: 3, background: '#375bf5' } })
    .jpeg()
    .toBuffer();
  await supplyAlbum(page.context(), [photo]);
  await page.getByLabel('我要参加').click();
  await text(page, '发布图片').click();
  await page.getByPlaceholder('添加标题更容易被推荐哦~').fill('巷口');
  await untilStill(page);
  await page.getByRole('button', { name: '添加图片' }).last().click();
  await page.getByRole('checkbox', { name: '选择照片0.jpg' }).click();
  await text(page, /^完成/).click();
  await untilStill(page);
  await text(page, '发布').last().click();
  await page.getByRole('tab', { name: '我的', selected: true }).waitFor();
  await openScreen(page, 'worksEvents', { topicId: id });
  await page.getByRole('tab', { name: '最新' }).click();
  await text(page, '巷口').last().waitFor();
});

test("a new work is visible on the scrolled screens below: the event and the user's own page", async () => {
  const { id, tag } = findOne<{ id: number; tag: string }>(
    'SELECT events.id, tags.name AS tag FROM events JOIN tags ON tags.id = tagId WHERE isOpen = 1 AND isRanked = 1',
  );
  const image = findOne<{ image: string; width: number; height: number }>(
    'SELECT image, width, height FROM worksImages LIMIT 1',
  );
  const page = await app.openAs(author);
  const pages = ['worksEvents', 'userIndex'];
  for (const route of pages) {
    await openScreen(page, route, { topicId: id });
    await hearts(page).first().waitFor();
    await untilStill(page);
    await page.mouse.move(195, 600);
    await page.mouse.wheel(0, 1500);
    await untilStill(page);
  }
  await openScreen(page, 'userSearch');
  await untilStill(page);
  publishAs(app, signInAs(app, author), { tags: [tag], images: [image], title: '桥下' });
  await page.evaluate(() => void EventEmitter.emit('publish-works', { public: true }));
  for (let left = pages.length; left > 0; left--) {
    await page.getByLabel('返回').last().click();
    await text(page, '桥下').first().waitFor();
    await untilStill(page);
    const { y } = (await text(page, '桥下').first().boundingBox())!;
    expect(y).toBeGreaterThan(0);
    expect(y).toBeLessThan(844);
  }
});

test('users reply to the picture of the week and to each other', async () => {
  const { id } = findOne<{ id: number }>('SELECT id FROM talks ORDER BY id DESC LIMIT 1');
  const authors = await app.openAs(author, 'vellumoraDetail', { item: { id } });
  await authors.getByRole('textbox').fill('有人在等雪停');
  await text(authors, '发送').click();
  await authors.getByRole('tab', { name: '最新', selected: true }).waitFor();
  await text(authors, '有人在等雪停').last().waitFor();

  const readers = await app.openAs(reader, 'vellumoraDetail', { item: { id }, initial: 'likes' });
  await text(readers, '有人在等雪停').last().click();
  await text(readers, '评论').waitFor();
  await untilStill(readers);
  await readers.getByRole('textbox').last().fill('我也在等');
  await text(readers, '发送').last().click();
  await text(readers, '我也在等').last().waitFor();
  await authors.getByText('评论了你写的句子').click();
  await button(readers, '赞这条评论 0').first().click();
  await readers.getByLabel('返回').last().click();
  // The list below this screen has been updated, too.
  await button(readers, '评论 1').first().waitFor();
  await button(readers, '赞这条评论 1').first().waitFor();

  await text(authors, '我也在等').last().waitFor();
  await untilStill(authors);
  await text(authors, '删除').first().click();
  await text(authors, '确定').click();
  await authors.getByRole('tab', { name: '最新', selected: true }).waitFor();
  await text(authors, '有人在等雪停').waitFor({ state: 'detached' });
});
