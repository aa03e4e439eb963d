/*
 * Drives the photo composer in a browser against a running service, and compares the saved picture
 * with what the screen showed. Each test opens the editor through `compose`, goes on with
 * `finish`, and then looks at the screen or at the newest database row through `kept`. All tests
 * share one app and its database, so the first two delete their rows: the last one expects the
 * table to be empty.
 */
import type { Page } from 'playwright-core';
import sharp from 'sharp';

import { listPhotos } from '../server/samples/pictures';
import { until } from '../server/testCaller';
import { drag } from './drag';
import { openApp, type OpenApp } from './openApp';
import { untilStill } from './untilStill';

let app: OpenApp;
beforeAll(async () => void (app = await openApp()));
afterAll(() => app.close());

const [{ file, width, height }] = listPhotos();
const sentences = [{ id: 1, content: '行到水穷处，\n坐看云起时。', author: '王维' }];

/**
 * `width` and `height` stay those of the first sample photo even if another name is passed, so
 * with `gone.jpg` only the file itself is missing.
 */
const compose = (imageStyle: number, photo = file) =>
  app.openAs(1, 'photoAddSentence', {
    imageStyle,
    sentences,
    image: { uri: `${app.address}/samples/photos/${photo}`, width, height, id: photo, type: 'library' },
  });

/**
 * Undefined while the table is empty. That is why the first test polls it, and why the last one
 * can use it as proof that nothing was saved.
 */
const kept = () =>
  app.service.db.prepare('SELECT original, final FROM compositions ORDER BY id DESC').get() as
    { original: string; final: string } | undefined;

const finish = (page: Page) => page.getByText('下一步').click();

/** Returns the position and size on the screen of the photo with its white paper. */
const areaOf = (page: Page, content: string) =>
  page
    .getByText(content)
    .first()
    .evaluate((view) => {
      // The picture is laid out larger than it is shown. This finds the element that scales it down.
      while (new DOMMatrix(getComputedStyle(view).transform).a === 1) view = view.parentElement!;
      // The rectangle includes the scaling, so it is in screen pixels, which the mouse and the
      // screenshot's `clip` need as well.
      const { x, y, width, height } = view.getBoundingClientRect();
      return { x, y, width, height };
    });

it.each([1, 4])('captures the composition as shown, in arrangement %i', async (imageStyle) => {
  const page = await compose(imageStyle);
  await page.getByRole('tab', { name: '徽章' }).click();
  await page.getByLabel('徽章D1').click();
  await untilStill(page);

  const area = await areaOf(page, '坐看云起时');
  // The badge with the seal is in the upper left corner.
  const [x, y] = [area.x + 30, area.y + 30];
  const drop = await drag(page, 'mouse', [x, y], [x + 150, y + 120]);
  await drop();
  if (imageStyle === 1) {
    await page.getByText('坐看云起时').first().click();
    await page.getByRole('radio', { name: '竖排，从右到左' }).click();
    await page.mouse.click(area.x + 100, area.y + area.height - 40);
  }
  await page.getByText('点一下换颜色').waitFor({ state: 'detached' });
  await untilStill(page);
  const seen = await page.screenshot({ clip: area });

  await finish(page);
  const { original, final } = (await until(kept))!;
  expect(original).toBe(`photo-${file}`);
  const picture = await app.service.files.read(final);
  // sharp takes only whole numbers of pixels, while an element's area can have fractions.
  const size = { width: Math.round(area.width), height: Math.round(area.height) };
  const pixels = (source: Buffer) =>
    sharp(source)
      .resize({ ...size, fit: 'fill' })
      .removeAlpha()
      .raw()
      .toBuffer();
  const [one, other] = await Promise.all([seen, picture].map(pixels));
  // Counts colour values, three per pixel. At 300 × 400 pixels there are 360,000 of them, so fewer
  // than 1,800 may differ by more than 60 of 255.
  const differing = one.filter((value, at) => Math.abs(value - other[at]) > 60).length;
  expect(differing / one.length).toBeLessThan(0.005);
  app.service.db.exec('DELETE FROM compositions');
});

it('closes without asking once the picture is published', async () => {
  const page = await compose(0);
  await page.getByRole('tab', { name: '徽章' }).click();
  await page.getByLabel('徽章D1').click();
  await finish(page);
  await page.getByText('发布', { exact: true }).last().click();
  await page.getByText('继续编辑').click();
  await untilStill(page);
  await page.getByRole('button', { name: '返回', exact: true }).click();
  await page.getByText('下一步').waitFor({ state: 'detached' });
  app.service.db.exec('DELETE FROM compositions');
});

it('shows an error when the photo is missing, and saves nothing', async () => {
  const page = await compose(0, 'gone.jpg');
  await finish(page);
  await page.getByText('图片生成失败了').waitFor();
  expect(kept()).toBeUndefined();
});
