/** Tests publishing from drafts: each time the user publishes a draft, a new work with all its photos is created. */
import type { Page, Route } from 'playwright-core';
import sharp from 'sharp';

import { template0 } from '@/templates/elements/template0';

import { api } from '../server/endpoints';
import { sendFile, signInAs, until } from '../server/testCaller';
import { supplyAlbum } from './album';
import { type OpenApp, openApp, openScreen, openStoredDraft } from './openApp';
import { knowMarkupEditor, storedTexts } from './stored';
import { untilStill } from './untilStill';

let app: OpenApp;
let page: Page;

const size = { width: 900, height: 1200 };
const draw = (background: string) =>
  sharp({ create: { ...size, channels: 3, background } })
    .jpeg()
    .toBuffer();

const text = (words: string, on = page) => on.getByText(words, { exact: true }).last();
/** The button that continues to the publish screen, in both editors. */
const next = (on = page) => on.getByText(/^(下一步|完成)$/).last();
const back = (on = page) => on.getByRole('button', { name: /^(返回|关闭)$/ }).last();

const titles = () =>
  app.service.db.prepare("SELECT title FROM works WHERE userId = 1 AND title != '' ORDER BY id").pluck().all();

beforeAll(async () => {
  app = await openApp();
  page = await app.openAs(1);
  await knowMarkupEditor(page);
  // The hint may disappear together with its editor before the click.
  await page.addLocatorHandler(page.getByRole('button', { name: '关闭提示' }), (hint) =>
    hint.click({ timeout: 1000 }).catch(() => undefined),
  );
  await supplyAlbum(page.context(), [await draw('#375bf5')]);
});
afterAll(() => app?.close());

/** Opens a draft, by default the newest one, in the tab that the user looks at: browsers may not render other tabs. */
async function openDraft(on = page, index = 0) {
  await on.bringToFront();
  await openStoredDraft(on, index);
  await next(on).waitFor();
  await untilStill(on);
}

/** Continues from the editor to the publish screen, and publishes the work with this title. */
async function publish(title: string, on = page) {
  await on.bringToFront();
  await next(on).click();
  await text('发布', on).waitFor();
  await untilStill(on);
  await on.getByPlaceholder('添加标题更容易被推荐哦~').last().fill(title);
  await text('发布', on).click();
}

/** Enters a title on the publish screen, and saves the picture in the draft box instead of publishing it. */
async function saveWith(title: string) {
  await next().click();
  await text('发布').waitFor();
  await untilStill(page);
  await page.getByPlaceholder('添加标题更容易被推荐哦~').last().fill(title);
  await back().click();
  await untilStill(page);
  await back().click();
  await text('保存草稿箱').click();
  await text('已保存至“我的”->“草稿箱”').waitFor();
  await untilStill(page);
}

/** Delays the service's responses to publish requests until `release` is called. */
async function holdAnswers(on = page) {
  const held: (() => Promise<void>)[] = [];
  const address = `**${new URL(app.address + api.works.publish).pathname}`;
  const hold = async (route: Route) => {
    const response = await route.fetch();
    held.push(() => route.fulfill({ response }));
  };
  await on.route(address, hold);
  return {
    held,
    async release() {
      for (const answer of held) await answer();
      await on.unroute(address);
    },
  };
}

/** The titles that the pictures in the draft box will have as works, newest first. */
async function draftTitles() {
  const drafts: { content: string }[] = JSON.parse((await storedTexts(page))['draft-box']);
  return drafts.map(({ content }) => JSON.parse(content).choices.title);
}

it('creates two works from a draft that is published again during the first upload', async () => {
  await page.getByRole('tab', { name: '创作' }).click();
  await text('图片').click();
  await page.getByRole('checkbox', { name: '选择照片0.jpg' }).click();
  await text('下一步(1)').click();
  await next().waitFor();
  await untilStill(page);
  await back().click();
  await text('保存草稿箱').click();
  await text('已保存至“我的”->“草稿箱”').waitFor();

  const before = titles();
  await openDraft();
  const line = await holdAnswers();
  await publish('先发的');
  await until(() => line.held.length === 1);
  await back().click();
  await untilStill(page);
  await back().click();
  await text('不保存').click();
  await untilStill(page);
  await openDraft();
  await publish('后发的');
  await until(() => line.held.length === 2);
  await line.release();
  await text('继续编辑').waitFor();
  expect(titles()).toEqual([...before, '先发的', '后发的']);
});

it('creates two works from a draft that is open in two browser tabs', async () => {
  const before = titles();
  const other = await page.context().newPage();
  await other.goto('/');
  await other.getByRole('tab', { name: '首页', selected: true }).waitFor();
  await text('返回首页').click();
  for (const tab of [page, other]) await openDraft(tab);
  await publish('这一页的');
  await text('继续编辑').waitFor();
  await publish('那一页的', other);
  await text('继续编辑', other).waitFor();
  expect(titles()).toEqual([...before, '这一页的', '那一页的']);
  // If the tab were closed before its working draft has been deleted, the next start would offer the picture again.
  await until(async () => !Object.keys(await storedTexts(other)).some((key) => key.startsWith('template-draft')));
  await other.close();
});

it('keeps both drafts when a picture was saved while it was being published, and the earlier one is changed', async () => {
  await openDraft();
  await saveWith('原来的');
  const others = (await draftTitles()).slice(1);
  await openDraft();
  const address = `**${new URL(app.address + api.works.publish).pathname}`;
  const requests: Route[] = [];
  await page.route(address, (route) => void requests.push(route));
  await publish('没发出去的');
  await until(() => requests.length === 1);
  await back().click();
  await untilStill(page);
  await saveWith('后来的');
  await requests[0].fulfill({ status: 500 });
  await page.unroute(address);
  await page.getByText('作品没有发布').waitFor();
  await text('确定').click();

  await openDraft(page, 1);
  await saveWith('改过的');
  expect(await draftTitles()).toEqual(['改过的', '后来的', ...others]);
});

const defaultImage = { uri: 'image0', ...size };
const photo = { id: 'photo', type: 'image', data: { uri: 'image0' }, style: size, viewbox: size };
const templates = {
  photo: { version: 'v2', ...size, components: [photo], defaultImage },
  markup: { template: { ...template0, defaultImage }, elements: [], predefinedElements: [] },
};

/** Publishes a red photo together with its template. */
async function publishRed(userId: number, template: object) {
  const author = signInAs(app, userId);
  const bytes = await draw('#d02020');
  const [shown, original] = await Promise.all([1, 2].map(async () => (await sendFile(app, author, { bytes })).uri));
  const { worksId } = await author.ask(api.works.publish, {
    isPublic: true,
    imageFiles: [shown],
    templateOption: 1,
    templates: [{ imageIdx: 0, template }],
    templateImages: [original],
  });
  /** Deletes the work and clears the browser cache, so that the photos are unavailable after the reload. */
  async function remove() {
    await author.ask(api.worksDelete, { works_id: worksId });
    await (await page.context().newCDPSession(page)).send('Network.clearBrowserCache');
    await page.reload();
  }
  return { worksId, remove };
}

/** Opens the template of a work in the editor, and saves the result in the draft box. */
async function keepSame(worksId: number) {
  await openScreen(page, 'worksDetail', { worksId });
  await page.getByText('制作同款', { exact: true }).filter({ visible: true }).first().click();
  await next().waitFor();
  await untilStill(page);
  await back().click();
  await text('保存草稿箱').click();
  // If the page were reloaded earlier, the app would offer the draft as an unfinished picture.
  await text('已保存至“我的”->“草稿箱”').waitFor();
  await untilStill(page);
}

it.each(['photo', 'markup'] as const)(
  "keeps one's own photo in a draft of the %s editor when the work that it came from is deleted on another device",
  async (editor) => {
    const { worksId, remove } = await publishRed(1, templates[editor]);
    await keepSame(worksId);
    // The photo is downloaded in the background.
    await until(async () => !JSON.parse((await storedTexts(page))['draft-box'])[0].content.includes('/uploads/'));
    await remove();
    await openDraft();
    await publish(`改过的 ${editor}`);
    await text('继续编辑').waitFor();
    const [{ image }] = app.service.db
      .prepare('SELECT image FROM worksImages WHERE worksId = (SELECT max(id) FROM works)')
      .all() as { image: string }[];
    const { dominant } = await sharp(await app.service.files.read(image)).stats();
    expect(dominant.r).toBeGreaterThan(dominant.b + 100);
  },
);

it.each(['photo', 'markup'] as const)(
  "asks before the %s editor finishes a picture without somebody else's photo, which was deleted",
  async (editor) => {
    const { worksId, remove } = await publishRed(2, templates[editor]);
    await keepSame(worksId);
    await remove();
    await openDraft();
    await next().click();
    await text('有图片找不到了').waitFor();
    await text('取消').click();
    await untilStill(page);
    await next().click();
    await text('继续').click();
    await text('发布').waitFor();
    await untilStill(page);
    await text('发布').click();
    await text('继续编辑').waitFor();
  },
);
