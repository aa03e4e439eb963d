/** Measures the home page on a phone with Wi-Fi, for a returning user. */
import type { CDPSession, Page } from 'playwright-core';

import { median } from './median';

const phone = { width: 390, height: 844, deviceScaleFactor: 3, mobile: true };
/** Throughput in bytes per second, latency in milliseconds. */
const wifi = { offline: false, downloadThroughput: 30e6 / 8, uploadThroughput: 15e6 / 8, latency: 5 };

/** Returns when the home page was usable and when the first work of the feed was painted, in milliseconds. */
async function timesOf(page: Page) {
  const stands = page.waitForFunction(() => document.querySelector('[role=tablist]') && performance.now());
  const shows = page.waitForFunction(() =>
    [...document.images].find(
      // The width tells a work from an avatar and from a banner.
      ({ complete, naturalWidth, offsetWidth }) =>
        complete && naturalWidth > 0 && offsetWidth > 150 && offsetWidth < 200,
    ),
  );
  const painted = (await shows).evaluate(async (picture) => {
    await (picture as HTMLImageElement).decode();
    // When the second animation frame starts, the picture has been painted.
    for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame);
    return performance.now();
  });
  return { time: Number(await (await stands).jsonValue()), picture: await painted };
}

/** Opens the app for a returning user whose browser cache is empty. */
async function openFirstPage(page: Page, browser: CDPSession) {
  let size = 0;
  const scripts = new Set<string>();
  const note = ({ requestId, type }: { requestId: string; type: string }) =>
    void (type === 'Script' && scripts.add(requestId));
  const count = ({ requestId, encodedDataLength }: { requestId: string; encodedDataLength: number }) => {
    if (scripts.has(requestId)) size += encodedDataLength;
  };
  await page.goto('about:blank');
  await browser.send('Network.clearBrowserCache');
  browser.on('Network.responseReceived', note);
  browser.on('Network.loadingFinished', count);
  await page.goto('/', { waitUntil: 'commit' });
  const times = await timesOf(page);
  browser.off('Network.responseReceived', note);
  browser.off('Network.loadingFinished', count);
  return { ...times, size };
}

export async function measureFirstPage(page: Page) {
  const browser = await page.context().newCDPSession(page);
  await browser.send('Network.enable');
  await browser.send('Network.emulateNetworkConditions', wifi);
  await browser.send('Emulation.setDeviceMetricsOverride', phone);
  const openings = [];
  for (let time = 0; time < 7; time++) openings.push(await openFirstPage(page, browser));
  await browser.detach();
  return {
    size: median(openings.map((opening) => opening.size)),
    time: median(openings.map((opening) => opening.time)),
    picture: median(openings.map((opening) => opening.picture)),
  };
}
