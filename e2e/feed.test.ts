import type { Page } from 'playwright-core';
import sharp from 'sharp';

import { api } from '../server/endpoints';
import { pushVisitors } from '../server/features/push';
import { sendFile, signInAs, until } from '../server/testCaller';
import { drag } from './drag';
import { enterHome, type OpenApp, openApp, signIn } from './openApp';
import { untilStill } from './untilStill';

/** The ids of the sample users in this test. */
const [reader, author] = [2, 5];

let app: OpenApp;
beforeAll(async () => {
  app = await openApp();
});
afterAll(() => app?.close());

const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });
const categories = (page: Page) =>
  page.getByRole('tablist').filter({ hasText: '热门' }).getByRole('tab').allTextContents();
const shownCategories = async (page: Page) => {
  await tab(page, '最新').waitFor();
  return (await categories(page)).slice(2);
};

test('the user rearranges the categories, and the order is saved', async () => {
  const page = await app.openAs(0);
  const [first, second, ...others] = await shownCategories(page);
  await page.getByRole('button', { name: '设置分类' }).click();
  await page.getByText('我的分类').waitFor();
  await untilStill(page);

  const cell = async (name: string) => {
    const { x, y, width, height } = (await page.getByText(name, { exact: true }).last().boundingBox())!;
    return [x + width / 2, y + height / 2] as [number, number];
  };
  await (
    await drag(page, 'mouse', await cell(first), await cell(second))
  )();
  await untilStill(page);
  await page.getByText('读书', { exact: true }).last().click();
  await page.getByText('编辑', { exact: true }).click();
  await page.getByRole('button', { name: `删除${others[0]}` }).click();
  await page.getByText('确定', { exact: true }).click();
  await page.goBack();
  await untilStill(page);

  const arranged = ['读书', second, first, ...others.slice(1)];
  expect(await shownCategories(page)).toEqual(arranged);
  await page.reload();
  await tab(page, '读书').click();
  expect(await shownCategories(page)).toEqual(arranged);
});

test('a mouse drags the list of categories without moving the pages below', async () => {
  const page = await app.openAs(0);
  const last = tab(page, (await shownCategories(page)).at(-1)!);
  const { x, y } = (await tab(page, '诗词').boundingBox())!;
  await (
    await drag(page, 'mouse', [x + 150, y + 20], [x, y + 20])
  )();
  await untilStill(page);
  expect((await last.boundingBox())!.x).toBeLessThan(390);
  expect(await tab(page, '推荐').getAttribute('aria-selected')).toBe('true');
});

test('a double tap on the tip that covers the tabs scrolls to the top and opens no tab', async () => {
  const page = await app.openAs(0);
  await tab(page, '推荐').waitFor();
  await page.clock.install();
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 10_000));
  await page.evaluate(() => {
    EventEmitter.addListener('discover-go-top', () => (document.title = 'top'));
    EventEmitter.emit('show-double-go-top-tip');
  });
  const { x, y, width, height } = (await tab(page, '关注').boundingBox())!;
  await page.getByText('双击头部空白区域回到顶部').waitFor();
  await page.mouse.dblclick(x + width / 2, y + height / 2);
  expect(await page.title()).toBe('top');
  await page.getByRole('tab', { name: '推荐', selected: true }).waitFor();
});

test('a section of the gallery is loaded when the user scrolls to it', async () => {
  const page = await app.openAs(0);
  const asked: string[] = [];
  page.on('request', (request) => void asked.push(new URL(request.url()).pathname));
  const photos = () => asked.filter((path) => path === '/api/photo-library').length;
  await tab(page, '图库').click();
  await page.getByRole('button', { name: '第1张图片' }).first().waitFor();
  await untilStill(page);
  expect(photos()).toBe(1);
  await page.mouse.move(200, 500);
  await page.mouse.wheel(0, 800);
  await until(() => photos() === 4);
});

test('followers are notified of new works, and authors of likes', async () => {
  const [mine, theirs] = [await app.openAs(reader), await (await app.newContext()).newPage()];
  await theirs.goto('/');
  await enterHome(theirs);
  const writer = await signIn(app, theirs, author);
  const person = signInAs(app, reader);
  await person.ask(api.users.follow, { follow_id: author });
  await tab(mine, '关注').click();
  await mine.getByText('推荐用户').waitFor();

  const bytes = await sharp({ create: { width: 600, height: 800, channels: 3, background: '#375bf5' } })
    .jpeg()
    .toBuffer();
  const { uri } = await sendFile(app, writer, { bytes });
  const request = {
    imageFiles: [uri],
    title: '江上初晴',
    isPublic: true,
    mentions: [],
    tags: '',
    allowShare: 1,
    templateOption: 0,
  };
  const { worksId } = await writer.ask(api.works.publish, request);
  await mine.getByText('江上初晴', { exact: true }).first().waitFor();

  await theirs.reload();
  await tab(theirs, '最新').click();
  const tile = theirs.getByRole('button', { name: /江上初晴/ }).last();
  await tile.getByRole('button', { name: '点赞 0' }).waitFor();
  await until(() => pushVisitors(app.service).of(author).length);
  await mine.getByRole('button', { name: '点赞 0' }).first().click();
  await tile.getByRole('button', { name: '点赞 1' }).waitFor();

  await mine.reload();
  await tab(mine, '关注').click();
  await mine.getByRole('button', { name: '已点赞 1' }).first().waitFor();
  await until(() => pushVisitors(app.service).of(reader).length);
  await writer.ask(api.worksDelete, { works_id: worksId });
  await mine.waitForFunction(() => !document.body.textContent!.includes('江上初晴'));
});
