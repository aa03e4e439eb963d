/** The home page, as somebody opens it who has been here before. */
import { gzipSync } from 'node:zlib';

import type { Page } from 'playwright-core';

import { median } from './median';

/** When the home page stood, and when the first work of the feed could be seen, in milliseconds. */
async function timesOf(page: Page): Promise<number[]> {
  const stands = page.waitForFunction(() => document.querySelector('[role=tablist]') && performance.now());
  // Wider than an avatar, and less wide than a banner.
  const shows = page.waitForFunction(
    () =>
      [...document.images].some(
        ({ complete, naturalWidth, offsetWidth }) => complete && naturalWidth > 0 && offsetWidth > 150 && offsetWidth < 200,
      ) && performance.now(),
  );
  return Promise.all([stands, shows].map(async (time) => Number(await (await time).jsonValue())));
}

/** Opens the app as somebody does who has been here before, but has nothing of it in the cache. */
async function openFirstPage(page: Page) {
  const scripts: Promise<number>[] = [];
  const count = (response: Awaited<ReturnType<Page['waitForResponse']>>) => {
    if (response.request().resourceType() !== 'script') return;
    // The page before may still have fetched one.
    scripts.push(response.body().then((body) => gzipSync(body).length, () => 0));
  };
  const browser = await page.context().newCDPSession(page);
  await browser.send('Network.enable');
  await browser.send('Network.clearBrowserCache');
  page.on('response', count);
  await page.reload({ waitUntil: 'commit' });
  const [time, picture] = await timesOf(page);
  page.off('response', count);
  await browser.detach();
  const sizes = await Promise.all(scripts);
  return { time, picture, size: sizes.reduce((sum, size) => sum + size, 0) };
}

export async function measureFirstPage(page: Page) {
  const openings = [];
  for (let time = 0; time < 7; time++) openings.push(await openFirstPage(page));
  return {
    size: median(openings.map((opening) => opening.size)),
    time: median(openings.map((opening) => opening.time)),
    picture: median(openings.map((opening) => opening.picture)),
  };
}
