import jsqr from 'jsqr';
import type { Page } from 'playwright-core';
import sharp from 'sharp';

import type { DocumentComponent, TemplateDocument } from '@/editor/document/types';
import type { capture as Capture } from '@/platform/capture';
import { drawCode } from '../server/features/ownPictures/code';
import type * as Canvas from './canvasPage';
import type { files as Files } from './overlays';
import { servePage, type ServedPage } from './servePage';
import { untilStill } from './untilStill';

declare const capture: typeof Capture;
declare const edit: typeof Canvas.edit;
declare const editor: typeof Canvas.editor;
declare const files: typeof Files;

const address = 'https://quillet.example/作品?id=7';

let host: ServedPage;
let page: Page;

beforeAll(async () => {
  const code = await drawCode(address);
  const imports = ['./e2e/canvasPage', '@/platform/capture'].map((from) => `export * from '${from}';`);
  host = await servePage(imports.join('\n'), { '/code.png': (_request, response) => response.end(code) });
  page = await host.open({ deviceScaleFactor: 2 });
});
afterAll(() => host?.close());

const component = (id: string, type: string, x: number, y: number, more: object) =>
  ({ id, type, position: { x, y }, data: {}, style: {}, ...more }) as DocumentComponent;

const box = (width: number, height = width) => ({ width, height });

const brush = { id: 'Ma Shan Zheng', family: 'Ma Shan Zheng', isLocal: true };

/** One of each kind. */
const marks = [
  component('relief', 'yinzhang', 20, 20, {
    data: { text: '山高水长', font: 'Zhuanti', shapeIndex: 9 }, style: { color: '#c53127' }, containerStyle: box(200),
  }),
  component('stone', 'yinzhang', 240, 20, {
    data: { text: '墨宝', font: 'Zhuanti', shapeIndex: 1 }, style: { color: '#ffffff' }, containerStyle: { ...box(200), tintColor: '#375bf5' }, rotate: 20,
  }),
  component('bubble', 'dialogue', 460, 20, {
    data: { text: '你好，春天', backgroundImage: 'bubble-talk' }, style: { fontSize: 12, color: '#c53127', paddingBottom: 20 },
    containerStyle: { ...box(240), tintColor: '#ffd012' },
  }),
  component('line', 'line', 20, 260, { data: { uri: 'line-sea' }, style: { ...box(680, 60), tintColor: '#3ee490ff' } }),
  component('code', 'qr', 200, 340, {
    uri: '/code.png', data: { subject: '我的作品', description: '扫一扫', font: brush }, style: box(260), textStyle: { fontSize: 24, color: '#e43e84' },
  }),
  component('picture', 'image', 20, 340, { data: { uri: 'shape-coin' }, style: { ...box(120), tintColor: '#8a2be2' } }),
  component('text', 'text', 20, 470, { data: { text: '白日依山尽' }, style: { fontSize: 26, color: '#006400' } }),
  component('lettering', 'art-text', 500, 340, {
    data: { text: '春风十里', font: brush }, style: { fontSize: 44, color: '#ff6600', textAlign: 'left', stroke: '#ffffff', strokeWidth: 8 },
  }),
  component('date', 'date', 520, 430, {
    dateType: 'Date3', viewbox: box(90), data: { date: '2024-02-10T12:00:00' }, style: { ...box(170), color: '#00008b' },
  }),
  component('signature', 'signature', 20, 560, {
    signatureType: 'Signature6', viewbox: box(200, 80), data: { uri: 'bubble-window-line', text: '李白', font: brush },
    style: { ...box(170, 68), fontSize: 32, color: '#8b4513' }, rotate: -8,
  }),
  component('watermark', 'watermark', 520, 630, {}),
];

const colours = [
  '#c53127', '#375bf5', '#ffd012', '#3ee490', '#e43e84', '#8a2be2', '#006400', '#ff6600', '#00008b', '#8b4513', '#c71585',
];

/** Shown in its own size on this screen: a pixel for each of the document's. */
const template: TemplateDocument = { width: 720, height: 720, backgroundColor: '#dde6e0', components: marks, watermark: { color: '#c71585' } };

it('saves a page with one of each kind as it shows it, and a camera reads the code', async () => {
  await page.evaluate((document) => edit(document, null), template);
  await page.waitForLoadState('networkidle');
  await page.evaluate(() => document.fonts.ready.then(() => undefined));
  await untilStill(page);

  const clip = { x: 15, y: 15, width: 360, height: 360 };
  const shown = await sharp(await page.screenshot({ clip })).removeAlpha().raw().toBuffer();
  const file = await page.evaluate(async () => {
    const { uri } = await capture.view(editor.canvas!.documentView, { width: 720, height: 720 });
    return files.readBase64(uri);
  });
  const picture = sharp(Buffer.from(file, 'base64'));

  const saved = await picture.clone().removeAlpha().raw().toBuffer();
  const differing = saved.filter((value, at) => Math.abs(value - shown[at]) > 40).length;
  expect(differing / saved.length).toBeLessThan(0.002);
  // Each has a colour of its own.
  const countOf = (colour: string) => {
    const wanted = [1, 3, 5].map((at) => parseInt(colour.slice(at, at + 2), 16));
    const isWanted = (_: number, at: number) => wanted.every((value, channel) => Math.abs(saved[3 * at + channel] - value) < 12);
    return Array.from({ length: 720 * 720 }, isWanted).filter(Boolean).length;
  };
  const missing = colours.filter((colour) => countOf(colour) < 50);
  expect(missing).toEqual([]);

  const pixels = await picture.ensureAlpha().raw().toBuffer();
  expect(jsqr(new Uint8ClampedArray(pixels), 720, 720)?.data).toBe(address);
});
