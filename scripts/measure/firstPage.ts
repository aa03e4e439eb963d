/** The home page, as somebody opens it who has been here before. */
import { gzipSync } from 'node:zlib';

import type { Page } from 'playwright-core';

import { median } from './median';

async function untilHome(page: Page) {
  await page.getByRole('tab', { name: '首页', selected: true }).waitFor();
  return page.evaluate(() => performance.now());
}

/** Opens the app as somebody does who has been here before, but has nothing of it in the cache. */
async function openFirstPage(page: Page) {
  const scripts: Promise<number>[] = [];
  const count = (response: Awaited<ReturnType<Page['waitForResponse']>>) => {
    if (response.request().resourceType() !== 'script') return;
    scripts.push(response.body().then((body) => gzipSync(body).length));
  };
  const browser = await page.context().newCDPSession(page);
  await browser.send('Network.enable');
  await browser.send('Network.clearBrowserCache');
  page.on('response', count);
  await page.reload({ waitUntil: 'commit' });
  const time = await untilHome(page);
  page.off('response', count);
  await browser.detach();
  const sizes = await Promise.all(scripts);
  return { time, size: sizes.reduce((sum, size) => sum + size, 0) };
}

export async function measureFirstPage(page: Page) {
  const openings = [];
  for (let time = 0; time < 7; time++) openings.push(await openFirstPage(page));
  return {
    size: median(openings.map((opening) => opening.size)),
    time: median(openings.map((opening) => opening.time)),
  };
}
