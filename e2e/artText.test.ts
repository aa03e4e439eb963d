import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';

import type { Page } from 'playwright-core';

import type { FontRecord } from '@/api/fonts';
import type { DocumentComponent } from '@/editor/photo/document/types';

import { until } from '../server/testCaller';
import type * as CanvasPage from './canvasPage';
import { listFonts } from './listFonts';
import { servePage, type ServedPage } from './servePage';
import { untilStill } from './untilStill';

declare const edit: typeof CanvasPage.edit;

const wideFont = readFileSync(require.resolve('@expo-google-fonts/cinzel/700Bold/Cinzel_700Bold.ttf'));
const md5 = createHash('md5').update(wideFont).digest('hex');

let host: ServedPage;
let page: Page;
/** Completes the pending download of the font. */
let sendFont: (() => void) | undefined;

beforeAll(async () => {
  host = await servePage(`export * from './e2e/canvasPage'`, {
    '/wide.ttf': (_request, response) => void (sendFont = () => response.end(wideFont)),
  });
  page = await host.open();
});
afterAll(() => host?.close());

/** Returns the width of the text and the free space beside it in its box, both as multiples of the font size. */
const measure = () =>
  page.evaluate(() => {
    const text = document.querySelector<SVGTextElement>('svg text')!;
    const [letters, box] = [text, text.closest('svg')!.parentElement!].map((each) => each.getBoundingClientRect());
    const width = text.getComputedTextLength() / 100;
    const fontSize = letters.width / width;
    return { width, left: (letters.left - box.left) / fontSize, right: (box.right - letters.right) / fontSize };
  });

const room = { left: expect.closeTo(0.6, 1), right: expect.closeTo(0.6, 1) };

test('a text is rendered in its font as soon as it has loaded, in a box of the right size', async () => {
  const font: FontRecord = { id: 9, name: '宽', file: 'wide.ttf', url: `${host.address}wide.ttf`, md5, type: 'ttf' };
  await listFonts(page, [font]);
  const component: DocumentComponent = {
    id: 'a',
    type: 'art-text',
    data: { text: 'little  will', font },
    position: { x: 100, y: 100 },
    style: { fontSize: 100, color: '#fff', textAlign: 'center' },
  };
  await page.evaluate((record) => edit({ width: 1080, height: 1440, components: [record] }, null), component);
  await page.locator('svg text').first().waitFor();
  const before = await measure();
  expect(before).toMatchObject(room);

  (await until(() => sendFont))();
  await page.waitForFunction(
    (width) => document.querySelector<SVGTextElement>('svg text')!.getComputedTextLength() / 100 > width,
    before.width,
  );
  await untilStill(page);
  const after = await measure();
  expect(after).toMatchObject(room);
  expect(after.width).toBeGreaterThan(before.width + 0.5);
});
