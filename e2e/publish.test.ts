import type { Page } from 'playwright-core';
import sharp from 'sharp';

import { api } from '../server/endpoints';
import { signInAs, until } from '../server/testCaller';
import { supplyAlbum } from './album';
import { holdAnswer } from './holdAnswer';
import { type OpenApp, openApp, openScreen, openStoredDraft } from './openApp';
import { untilStill } from './untilStill';

let app: OpenApp;
let page: Page;

const photos = ['#375bf5', '#3ee490'];

const text = (words: string) => page.getByText(words, { exact: true }).last();
const field = (placeholder: string) => page.getByPlaceholder(placeholder).last();
const choose = (index: number) => page.getByRole('checkbox', { name: `选择照片${index}.jpg` }).click();
async function hasLeft(words: string) {
  await page.getByText(words, { exact: true }).waitFor({ state: 'detached' });
  await untilStill(page);
}

beforeAll(async () => {
  app = await openApp();
  page = await app.openAs(1);
  const context = page.context();
  await context.grantPermissions(['geolocation'], { origin: app.address });
  await context.setGeolocation({ latitude: 30.25, longitude: 120.17 });
  const pictures = await Promise.all(
    photos.map((background) =>
      sharp({ create: { width: 900, height: 1200, channels: 3, background } })
        .jpeg()
        .toBuffer(),
    ),
  );
  await supplyAlbum(context, pictures);
  // If a server doesn't support the ids with which the app marks repeated requests (`sendId`), the app asks the user
  // whether to publish again.
  await page.addLocatorHandler(page.getByText('再次发布', { exact: true }), (repeat) => repeat.click());
});
afterAll(() => app?.close());

const published = () => app.service.db.prepare('SELECT * FROM works WHERE userId = 1 ORDER BY id DESC').all() as any[];

async function finishPicture() {
  await text('下一步').click();
  await text('发布').waitFor();
  // The animation that hides the editor is still running below the publish screen.
  await untilStill(page);
}

it('publishes a photo as a private work that only its author can see and delete', async () => {
  await page.getByRole('tab', { name: '创作' }).click();
  await text('图片').click();
  await choose(0);
  await text('下一步(1)').click();
  const tip = page.getByRole('button', { name: '下一条提示' });
  for (await tip.waitFor(); (await tip.count()) > 0; await untilStill(page)) await tip.click();
  await finishPicture();

  await page.getByRole('button', { name: '添加图片' }).last().click();
  await choose(1);
  await text('完成').click();
  await hasLeft('完成');
  const second = (await page.getByLabel('第2张图片').boundingBox())!;
  await page.mouse.move(second.x + 40, second.y + 40);
  await page.mouse.down();
  await page.mouse.move(50, second.y + 40, { steps: 5 });
  await page.mouse.up();

  await field('添加标题更容易被推荐哦~').fill('断桥残雪');
  await field('添加正文...').fill('去湖边走一走。');
  await text('# 话题').click();
  await untilStill(page);
  await text('#一日一诗').click();
  await field('新建标签').fill('西湖');
  await page.keyboard.press('Enter');
  await field('新建标签').fill('初雪');
  await text('完成').click();
  await hasLeft('选择标签');
  await text('所在位置').click();
  await untilStill(page);
  await text('灵隐寺').click();
  await hasLeft('不显示位置');
  await text('是否公开').click();
  await untilStill(page);
  await text('不公开').click();
  await hasLeft('公开');
  await text('发布').click();
  await text('发布和保存本地相册成功').waitFor();

  const [{ id }] = published();
  const { ask } = signInAs(app, 1);
  const { works } = await ask(api.worksDetail, { works_id: id });
  expect(works).toMatchObject({
    title: '断桥残雪',
    description: '去湖边走一走。',
    tags: ['一日一诗', '西湖', '初雪'],
    city: '杭州市',
    address: '灵隐寺',
    public: false,
  });
  const [first] = await Promise.all(
    works.images.map(async ({ image }: any) => sharp(Buffer.from(await (await fetch(image)).arrayBuffer())).stats()),
  );
  expect(first.dominant.g).toBeGreaterThan(first.dominant.b);
  const stranger = signInAs(app, 3);
  expect(await stranger.ask(api.worksDetail, { works_id: id })).toEqual({});
  await expect(stranger.ask(api.worksDelete, { works_id: id })).rejects.toThrow('没有找到该内容');
  await text('继续编辑').click();
  await untilStill(page);
});

it('creates one work when the response to the first attempt was lost', async () => {
  const before = published().length;
  await finishPicture();
  await field('添加标题更容易被推荐哦~').fill('初稿');
  await page.route(
    `**${new URL(app.address + api.works.publish).pathname}`,
    async (route) => {
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await text('发布').click();
  await text('网络似乎不太给力～').waitFor();
  await field('添加标题更容易被推荐哦~').fill('定稿');
  // The app ignores a second tap at the same position within 300 ms.
  await untilStill(page);
  await text('发布').click();
  await text('继续编辑').waitFor();
  expect(published()).toHaveLength(before + 1);
  // The work has the privacy setting of the first attempt.
  expect(published()[0]).toMatchObject({ title: '定稿', isPublic: 0 });
  await text('继续编辑').click();
  await untilStill(page);
});

it('creates one work when the app was closed before the response, and the draft was moved to the draft box', async () => {
  const before = published().length;
  await finishPicture();
  await page.route(`**${new URL(app.address + api.works.publish).pathname}`, (route) => void route.fetch(), {
    times: 1,
  });
  await text('发布').click();
  await until(() => published().length > before);
  await page.reload();
  await text('先暂存').click();
  await text('已保存至“我的”->“草稿箱”').waitFor();
  await openStoredDraft(page);
  await finishPicture();
  await field('添加标题更容易被推荐哦~').fill('重启之后');
  await text('发布').click();
  await text('继续编辑').waitFor();
  expect(
    published()
      .slice(0, -before)
      .map(({ title }) => title),
  ).toEqual(['重启之后']);
  await text('继续编辑').click();
  await untilStill(page);
});

it('keeps the picture and its text when the network fails, also after a reload, and publishes them later', async () => {
  const before = published().length;
  await finishPicture();
  await page.getByRole('button', { name: '添加图片' }).last().click();
  await choose(1);
  await text('完成').click();
  await hasLeft('完成');
  await field('添加标题更容易被推荐哦~').fill('未了');
  await field('添加正文...').fill('明天再写。');
  await text('是否公开').click();
  await untilStill(page);
  await text('公开').click();
  await hasLeft('不公开');
  const back = page.getByRole('button', { name: '返回', exact: true }).last();
  await back.click();
  await untilStill(page);
  await finishPicture();
  await page.route('**', (route) => route.abort());
  await text('发布').click();
  await text('文件上传出错了，请重试').waitFor();
  await page.unrouteAll();
  await page.reload();
  await text('恢复草稿箱内容').click();
  await finishPicture();
  await text('发布').click();
  await text('继续编辑').waitFor();
  expect(published()).toHaveLength(before + 1);
  const [{ id, ...works }] = published();
  expect(works).toMatchObject({ title: '未了', description: '明天再写。' });
  expect(app.service.db.prepare('SELECT count(*) AS pictures FROM worksImages WHERE worksId = ?').get(id)).toEqual({
    pictures: 2,
  });
});

it('restores a work created directly from the album after a reload, also from the draft box', async () => {
  const before = published().length;
  await openScreen(page, 'worksPublishImages', { startFromPublish: true, defaultTags: '秋日' });
  await page.getByRole('button', { name: '添加图片' }).last().click();
  await choose(0);
  await choose(1);
  await text('完成').click();
  await page.getByLabel('第2张图片').last().waitFor();
  await untilStill(page);
  await field('添加标题更容易被推荐哦~').fill('直发');
  await field('添加正文...').fill('没有编辑。');
  await page.getByRole('button', { name: '返回', exact: true }).last().click();
  await text('取消').click();

  await page.reload();
  await text('恢复草稿箱内容').click();
  await page.getByLabel('第2张图片').last().waitFor();
  await untilStill(page);
  await page.getByRole('button', { name: '返回', exact: true }).last().click();
  await text('保存草稿箱').click();
  await text('已保存至“我的”->“草稿箱”').waitFor();

  await openScreen(page, 'draft');
  await text('直发').click();
  await page.getByLabel('第2张图片').last().waitFor();
  await text('发布').click();
  await until(() => published().length > before);
  const [{ id, ...works }] = published();
  expect(works).toMatchObject({ title: '直发', description: '没有编辑。' });
  expect(app.service.db.prepare('SELECT count(*) AS pictures FROM worksImages WHERE worksId = ?').get(id)).toEqual({
    pictures: 2,
  });
  expect((await signInAs(app, 1).ask(api.worksDetail, { works_id: id })).works.tags).toEqual(['秋日']);
});

it('closes only the form when the work is published while its author is writing in a chat', async () => {
  await page.getByRole('tab', { name: '首页' }).click();
  await openScreen(page, 'worksPublishImages', { startFromPublish: true });
  await page.getByRole('button', { name: '添加图片' }).last().click();
  await choose(0);
  await text('完成').click();
  await page.getByLabel('第1张图片').last().waitFor();
  await untilStill(page);
  const answer = await holdAnswer(page, new URL(app.address + api.works.publish).pathname);
  await text('发布').click();
  await answer.isAsked;
  await openScreen(page, 'chat', { toUser: app.service.person(3) });
  await field('发送消息').fill('我马上来');
  answer.release();
  await text('发布成功').waitFor();
  await untilStill(page);
  expect(await field('发送消息').inputValue()).toBe('我马上来');
  await page.getByRole('button', { name: '返回', exact: true }).last().click();
  await page.getByRole('tab', { name: '首页', selected: true }).waitFor();
});

it("tells an author who has left the editor that a picture wasn't published, and offers it at the next start", async () => {
  const verse = {
    type: 'text',
    position: { x: 40, y: 40 },
    width: 400,
    height: 100,
    data: { text: '湖心亭' },
    style: { fontSize: 60, color: '#000' },
  };
  const template = { version: 'v2', width: 480, height: 480, backgroundColor: '#fff', components: [verse] };
  await openScreen(page, 'photoEditorIndex', { template });
  await finishPicture();
  await field('添加正文...').fill('看雪');
  let loseConnection = () => {};
  const isLost = new Promise<void>((resolve) => (loseConnection = resolve));
  const request = page.waitForRequest((each) => each.url().endsWith(api.works.publish));
  await page.route(`**${api.works.publish}`, async (route) => void (await isLost, await route.abort()), { times: 1 });
  await text('发布').click();
  await request;
  const back = page.getByRole('button', { name: '返回', exact: true }).last();
  await back.click();
  await untilStill(page);
  await back.click();
  await text('不保存').click();
  await untilStill(page);
  loseConnection();
  await page.getByText('作品没有发布').waitFor();
  await page.reload();
  await text('恢复草稿箱内容').click();
  await finishPicture();
  expect(await field('添加正文...').inputValue()).toBe('看雪');
});
