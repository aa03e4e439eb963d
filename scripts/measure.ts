/** Takes the figures of `npm run bench` in the built app. */
import { gzipSync } from 'node:zlib';

import type { Page } from 'playwright-core';

import { enterHome, type OpenApp, openApp } from '../e2e/openApp';

const median = (values: number[]) => values.sort((one, other) => one - other)[values.length >> 1];

async function untilHome(page: Page) {
  await page.getByRole('tab', { name: '首页', selected: true }).waitFor();
  return page.evaluate(() => performance.now());
}

/** Opens the app as somebody does who has been here before, but has nothing of it in the cache. */
async function openFirstPage({ page }: OpenApp) {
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
  const sizes = await Promise.all(scripts);
  return { time, size: sizes.reduce((sum, size) => sum + size, 0) };
}

async function measure() {
  const app = await openApp();
  try {
    await enterHome(app.page);
    const openings = [];
    for (let time = 0; time < 7; time++) openings.push(await openFirstPage(app));
    const size = median(openings.map((opening) => opening.size)) / 1024;
    const time = median(openings.map((opening) => opening.time)) / 1000;
    console.table({
      'script before the first page is usable, gzipped': { ours: `${size.toFixed(0)} KB`, mark: '840 KB, ours at most 400' },
      'from opening to usable': { ours: `${time.toFixed(2)} s`, mark: '0.9 s' },
    });
  } finally {
    await app.close();
  }
}

void measure();
