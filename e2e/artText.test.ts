/*
 * Checks in a browser that art texts are measured and captured correctly. The tests share one
 * host, whose font route keeps its response open, so the first test can measure a text before and
 * after its font arrives. The second test opens a tab of its own that pretends to be hidden, and
 * looks for the text in the pixels of the stored picture.
 */
import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';

import type { Page } from 'playwright-core';
import sharp from 'sharp';

import type { FontRecord } from '@/api/fonts';
import type { DocumentComponent } from '@/editor/photo/document/types';
import type * as Pictures from '@/editor/workbench/takePicture';

import { until } from '../server/testCaller';
import type * as CanvasPage from './canvasPage';
import { listFonts } from './listFonts';
import { servePage, type ServedPage } from './servePage';
import { storedFiles } from './stored';
import { untilStill } from './untilStill';

/**
 * These names exist only in the served page, as exports of the module that `beforeAll` requests.
 * The declarations give types to the callbacks that `evaluate` runs there.
 */
declare const { edit, editor }: typeof CanvasPage;
declare const { takePicture }: typeof Pictures;

const wideFont = readFileSync(require.resolve('@expo-google-fonts/cinzel/700Bold/Cinzel_700Bold.ttf'));
const md5 = createHash('md5').update(wideFont).digest('hex');

let host: ServedPage;
let page: Page;
/** Completes the pending download of the font. */
let sendFont: (() => void) | undefined;

beforeAll(async () => {
  const imports = `export * from './e2e/canvasPage'; export * from '@/editor/workbench/takePicture'`;
  host = await servePage(imports, {
    '/wide.ttf': (_request, response) => void (sendFont = () => response.end(wideFont)),
  });
  page = await host.open();
});
afterAll(() => host?.close());

/** Returns the width of the text and the free space beside it in its box, both as multiples of the font size. */
const measure = () =>
  page.evaluate(() => {
    const text = document.querySelector<SVGTextElement>('svg text')!;
    // The text length is in SVG units and the rectangles are in screen pixels, so their ratio
    // gives the font size on the screen. For example, a length of 450 is 4.5 font sizes; if the
    // letters are 90 pixels wide, the font size is 20 pixels, and a gap of 12 pixels counts as
    // 0.6.
    const [letters, box] = [text, text.closest('svg')!.parentElement!].map((each) => each.getBoundingClientRect());
    const width = text.getComputedTextLength() / 100;
    const fontSize = letters.width / width;
    return { width, left: (letters.left - box.left) / fontSize, right: (box.right - letters.right) / fontSize };
  });

/**
 * With one digit, `closeTo` accepts differences below 0.05, so 0.56 passes and 0.66 doesn't.
 */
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

  // Waits until the page has requested the font, because the function that completes the download
  // doesn't exist earlier. The first measurement must come before this line.
  (await until(() => sendFont))();
  await page.waitForFunction(
    (width) => document.querySelector<SVGTextElement>('svg text')!.getComputedTextLength() / 100 > width,
    before.width,
  );
  await untilStill(page);
  const after = await measure();
  expect(after).toMatchObject(room);
  // The growth by half a font size shows that the wide font is really in use.
  expect(after.width).toBeGreaterThan(before.width + 0.5);
});

test('a picture that is captured while the browser tab is hidden contains its texts', async () => {
  const tab = await host.open();
  // Playwright keeps all tabs visible. In a hidden one, browsers render no frames and observe no sizes.
  await tab.addInitScript(() => {
    Object.defineProperty(document, 'visibilityState', { value: 'hidden' });
    window.requestAnimationFrame = () => 0;
    ResizeObserver.prototype.observe = () => undefined;
  });
  // An init script only affects later page loads, so the tab that is already open has to load
  // again.
  await tab.reload();
  const component: DocumentComponent = {
    id: 'a',
    type: 'art-text',
    data: { text: '明月' },
    position: { x: 100, y: 100 },
    style: { fontSize: 300, color: '#fff' },
  };
  await tab.evaluate(async (record) => {
    edit({ width: 1080, height: 1440, backgroundColor: '#000', components: [record] }, null);
    await takePicture(editor.canvas!);
  }, component);
  const [picture] = await storedFiles(tab, /jpg$/);
  const { channels } = await sharp(picture).stats();
  // The background is black, so only white letters can bring the red channel near 255. The limit
  // of 250 leaves room for losses in the JPEG.
  expect(channels[0].max).toBeGreaterThan(250);
});
