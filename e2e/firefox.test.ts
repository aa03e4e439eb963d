import type { Browser } from 'playwright-core';
import sharp from 'sharp';

import { until } from '../server/testCaller';
import { supplyAlbum } from './album';
import { findFirefox, launchFirefox } from './launchFirefox';
import { enterHome, type OpenApp, openApp } from './openApp';
import { untilStill } from './untilStill';

let app: OpenApp;
let firefox: Browser;

beforeAll(async () => {
  app = await openApp();
});
afterAll(async () => {
  await app?.close();
  await firefox?.close();
});

// The test is skipped on computers without Firefox.
(findFirefox() ? it : it.skip)('lets somebody in Firefox sign in, make a picture and publish it', async () => {
  firefox = await launchFirefox();
  const context = await app.newContext({}, firefox);
  const photo = sharp({ create: { width: 900, height: 1200, channels: 3, background: '#375bf5' } }).jpeg();
  await supplyAlbum(context, [await photo.toBuffer()]);
  const page = await context.newPage();
  const text = (words: string) => page.getByText(words, { exact: true }).last();
  const button = (name: string) => page.getByRole('button', { name, exact: true }).last();
  const type = async (placeholder: string, words: string) => {
    await page.getByPlaceholder(placeholder).last().click();
    await untilStill(page);
    await page.keyboard.type(words);
  };

  await page.goto('/');
  await enterHome(page);
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByRole('checkbox').click();
  await button('手机号快速登录注册').click();
  await type('输入手机号', '13800000001');
  await button('获取验证码').click();
  await until(() => app.messages.length);
  await type('输入验证码', /\d{6}/.exec(app.messages[0].text)![0]);
  await button('确定').click();
  await page.getByRole('tab', { name: '我的', selected: true }).waitFor();
  await untilStill(page);
  await page.getByRole('tab', { name: '首页' }).click();
  await untilStill(page);
  // The tabs of the feed are in the visible area, not on the page beside it.
  expect((await text('热门').boundingBox())!.x).toBeLessThan(390);

  await page.getByRole('tab', { name: '创作' }).click();
  await text('图片').click();
  await page.getByRole('checkbox', { name: '选择照片0.jpg' }).click();
  await text('下一步(1)').click();
  await button('关闭提示').click();
  await untilStill(page);
  await text('下一步').click();
  await text('发布').waitFor();
  await untilStill(page);
  await text('发布').click();
  await text('继续编辑').waitFor();
  const [{ image }] = app.service.db
    .prepare('SELECT image FROM worksImages JOIN works ON works.id = worksId WHERE userId = 1 ORDER BY works.id DESC')
    .all() as { image: string }[];
  const published = sharp(Buffer.from(await (await fetch(new URL(image, app.address))).arrayBuffer()));
  expect(await published.metadata()).toMatchObject({ width: 900, height: 1200 });
  const { channels } = await published.stats();
  // The picture contains the photo and the light glyphs of a verse.
  expect(channels[0].mean).toBeGreaterThan(0x37);
  expect(channels[0].mean).toBeLessThan(0x50);
  expect(channels[0].max).toBeGreaterThan(240);
});
