/*
 * Publishes a work through the app's own screens and then checks the newest database row instead
 * of the page. The text is typed while one video is chosen, and the video is swapped afterwards,
 * so the row shows whether the text outlived the swap.
 */
import type { Page } from 'playwright-core';

import { type OpenApp, openApp } from './openApp';
import { untilStill } from './untilStill';

let app: OpenApp;
let page: Page;

beforeAll(async () => {
  app = await openApp();
  page = await app.openAs(1);
});
afterAll(() => app?.close());

it('publishes a video from the album with the text written for another video', async () => {
  const text = (words: string) => page.getByText(words, { exact: true }).last();
  async function choose(index: number) {
    await page.getByRole('tab', { name: '创作' }).click();
    await text('视频').click();
    await page.getByRole('checkbox').nth(index).click();
    await text('完成').click();
    await page.getByRole('button', { name: '播放视频' }).waitFor();
    await untilStill(page);
  }
  // Index 1 is the second video in the album and index 0 the first. Nothing is typed after
  // `choose(0)`, so the description can only come from here.
  await choose(1);
  await page.getByPlaceholder('添加正文...').fill('听雨');
  await page.getByRole('button', { name: '返回', exact: true }).last().click();
  await untilStill(page);
  await choose(0);
  await text('发布').click();
  await page.getByPlaceholder('添加正文...').waitFor({ state: 'hidden' });
  const query =
    'SELECT hasVideo, works.description, video, image FROM works JOIN worksImages ON worksId = works.id ORDER BY works.id DESC';
  // `get` returns one row, which is the newest work because of the descending order.
  expect(app.service.db.prepare(query).get()).toEqual({
    hasVideo: 1,
    description: '听雨',
    video: expect.stringMatching(/\.mp4$/),
    image: expect.stringMatching(/\.(jpg|webp|png)$/),
  });
});
