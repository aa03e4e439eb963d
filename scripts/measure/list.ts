/** Measures the home feed while it is scrolled past a thousand works. */
import type { Page } from 'playwright-core';
import sharp from 'sharp';

import type { OpenApp } from '../../e2e/openApp';
import { addManyWorks } from '../../server/features/works/samples';
import { listPhotos, readPhoto } from '../../server/samples/pictures';
import { recordWork, scriptMemory, workOfFrames } from './work';

const count = 1000;
/** The height of the list: two columns, 290 points per work. */
const length = (count / 2) * 290;

export async function measureList(app: OpenApp) {
  addManyWorks(app.service, count);
  const page = await app.openAs(0);
  // Rendering a thousand different pictures would keep the machine busy, although this isn't part of the app.
  const [photo] = listPhotos();
  const body = await sharp(await readPhoto(photo.file))
    .resize(400)
    .jpeg()
    .toBuffer();
  await page.route('**/samples/posters/**', (route) => route.fulfill({ contentType: 'image/jpeg', body }));
  await page.reload();
  await page.getByRole('button', { name: /点赞/ }).first().waitFor();

  const offset = () =>
    page.evaluate(() => Math.max(...[...document.querySelectorAll('div')].map(({ scrollTop }) => scrollTop)));
  const scrollTo = async (end: number) => {
    for (let turn = 0; turn % 30 > 0 || (await offset()) < end; turn++) {
      await page.mouse.wheel(0, 250);
      await page.waitForTimeout(16);
    }
  };
  await page.mouse.move(200, 500);
  await scrollTo(length / 10);
  const memoryAtFirst = await scriptMemory(page);
  let gap = 0;
  const frames = workOfFrames(
    await recordWork(page, async () => void (gap = await longestGap(page, () => scrollTo(length)))),
  );
  const memory = await scriptMemory(page);
  await page.close();
  return { longestGap: gap, longestWork: Math.max(...frames), memoryAtFirst, memory };
}

/** Returns the longest time between two frames during the action, in milliseconds, which is visible as stutter. */
async function longestGap(page: Page, action: () => Promise<void>): Promise<number> {
  const watch = await page.evaluateHandle(() => {
    const seen = { last: performance.now(), longest: 0, isOver: false };
    void (async () => {
      while (!seen.isOver) {
        const now = await new Promise<number>(requestAnimationFrame);
        seen.longest = Math.max(seen.longest, now - seen.last);
        seen.last = now;
      }
    })();
    return seen;
  });
  await action();
  return watch.evaluate((seen) => {
    seen.isOver = true;
    return seen.longest;
  });
}
