/** Drafts that become works: one for each time that somebody publishes them, with all their photos. */
import type { Page, Route } from 'playwright-core';
import sharp from 'sharp';

import { api } from '../server/endpoints';
import { until } from '../server/testCaller';
import { supplyAlbum } from './album';
import { type OpenApp, openApp, openScreen } from './openApp';
import { untilStill } from './untilStill';

let app: OpenApp;
let page: Page;

const text = (words: string, on = page) => on.getByText(words, { exact: true }).last();
const back = (on = page) => on.getByRole('button', { name: '返回', exact: true }).last();

const titles = () =>
  app.service.db.prepare("SELECT title FROM works WHERE userId = 1 AND title != '' ORDER BY id").pluck().all();

beforeAll(async () => {
  app = await openApp();
  page = await app.openAs(1);
  page.setDefaultTimeout(15000);
  const photo = sharp({ create: { width: 900, height: 1200, channels: 3, background: '#375bf5' } });
  await supplyAlbum(page.context(), [await photo.jpeg().toBuffer()]);
});
afterAll(() => app?.close());

async function openDraft(on = page) {
  await openScreen(on, 'draft');
  await text('刚刚', on).click();
  await text('下一步', on).waitFor();
  await untilStill(on);
}

/** Goes from the editor to the form, and publishes under this title. */
async function publish(title: string, on = page) {
  await text('下一步', on).click();
  await text('发布', on).waitFor();
  await untilStill(on);
  await on.getByPlaceholder('添加标题更容易被推荐哦~').last().fill(title);
  await text('发布', on).click();
}

/** The service's answers to works wait until `release` is called. */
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

it('makes two works of a draft that is published again while the first one is on its way', async () => {
  await page.getByRole('tab', { name: '创作' }).click();
  await text('图片').click();
  await page.getByRole('checkbox', { name: '选择照片0.jpg' }).click();
  await text('下一步(1)').click();
  const tip = page.getByRole('button', { name: '下一条提示' });
  for (await tip.waitFor(); (await tip.count()) > 0; await untilStill(page)) await tip.click();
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

it('makes two works of a draft that two browser tabs have open', async () => {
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
  await other.close();
});
