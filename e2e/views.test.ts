/** The browser's views, which keep less for each than the package's own. */
import type { Page } from 'playwright-core';

import { servePage, type ServedPage } from './servePage';
import type * as Views from './views';

/**
 * The page has the exports of `./e2e/views` as globals. These declarations give them types, and
 * the names exist only inside functions that run in the page.
 */
declare const handles: typeof Views.handles;
declare const log: typeof Views.log;

let host: ServedPage;
let page: Page;

beforeAll(async () => {
  host = await servePage(`export * from './e2e/views'`);
  page = await host.open();
});

afterAll(() => host?.close());

test('a view that is asked for its size, its place or its touches only later stays the same element', async () => {
  const view = page.getByTestId('view');
  // React doesn't know about this id, so a newly created element wouldn't have it. The last line
  // of the test relies on that.
  await view.evaluate((element) => (element.id = 'first'));

  await page.evaluate(() => handles.show!({ width: 100, isWatched: true }));
  await page.waitForFunction(() => log.length === 2);
  await page.evaluate(() => handles.show!({ width: 140, isWatched: true }));
  await page.waitForFunction(() => log.length === 3);
  await view.click();
  expect(await page.evaluate(() => log)).toEqual(['placed', 'width 100', 'width 140', 'touched']);

  await page.evaluate(() => handles.show!({ width: 180 }));
  await view.click();
  // Neither the width of 180 nor the second click is logged once nobody watches. `gone` comes from
  // the ref being detached.
  expect(await page.evaluate(() => log.splice(0))).toEqual(['placed', 'width 100', 'width 140', 'touched', 'gone']);
  expect(await view.getAttribute('id')).toBe('first');
});
