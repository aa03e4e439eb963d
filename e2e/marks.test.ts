/*
 * Checks that captured pictures look like what the browser shows. One page, opened once, serves
 * all tests, so each test replaces what the previous one displayed. Documents for the canvas go
 * through `showAndSave`, which waits for the editor to finish drawing and calls `compare`; the
 * markup test builds its own element and calls `compare` directly. `compare` takes a screenshot
 * and a captured picture of the same area and returns the share of colour values that differ,
 * which each test holds against its own limit.
 */
import jsqr from 'jsqr';
import type { Page } from 'playwright-core';
import sharp from 'sharp';

import type { DocumentComponent, PhotoDocument } from '@/editor/photo/document/types';
import type { capture as Capture } from '@/platform/capture';
import type { Markup as MarkupView } from '@/templates/markup/Markup';
import type { parseMarkup as parse } from '@/templates/markup/tree';

import { drawCode } from '../server/features/ownPictures/code';
import { listPhotos, readPhoto } from '../server/samples/pictures';
import type * as Canvas from './canvasPage';
import type * as Overlays from './overlays';
import { servePage, type ServedPage } from './servePage';
import { untilStill } from './untilStill';

/**
 * These names exist only in the browser page, through the modules that `beforeAll` exports there.
 * A function passed to `evaluate` that needs another name requires its module in that list and a
 * declaration here.
 */
declare const capture: typeof Capture;
declare const edit: typeof Canvas.edit;
declare const editor: typeof Canvas.editor;
declare const files: typeof Overlays.files;
declare const { createElement, Siblings }: typeof Overlays;
declare const Markup: typeof MarkupView;
declare const parseMarkup: typeof parse;

/**
 * The QR code is drawn from this text, and the first test expects to read exactly the same text
 * from the captured picture.
 */
const address = 'https://quillet.example/作品?id=7';

let host: ServedPage;
let page: Page;

beforeAll(async () => {
  const code = await drawCode(address);
  const modules = ['./e2e/canvasPage', '@/platform/capture', '@/templates/markup/Markup', '@/templates/markup/tree'];
  const imports = modules.map((from) => `export * from '${from}';`);
  const photo = await readPhoto(listPhotos()[3].file);
  host = await servePage(imports.join('\n'), {
    '/code.png': (_request, response) => response.end(code),
    '/photo.jpg': (_request, response) => response.end(photo),
  });
  // `compare` relies on two screen pixels per CSS pixel: its area of 360 by 360 must give a
  // screenshot of 720 by 720, the size of the captured picture.
  page = await host.openSharp(2);
});
afterAll(() => host?.close());

/**
 * `more` is spread last, so a `data` or `style` in it replaces the empty default as a whole. The
 * cast turns off the check for missing or misspelt fields.
 */
const component = (id: string, type: string, x: number, y: number, more: object) =>
  ({ id, type, position: { x, y }, data: {}, style: {}, ...more }) as DocumentComponent;

const box = (width: number, height = width) => ({ width, height });

const brush = { id: 'Ma Shan Zheng', family: 'Ma Shan Zheng', isLocal: true };

/** Components of all types. */
const marks = [
  component('relief', 'yinzhang', 20, 20, {
    data: { text: '山高水长', font: 'Zhuanti', shapeIndex: 9 },
    style: { color: '#c53127' },
    containerStyle: box(200),
  }),
  component('stone', 'yinzhang', 240, 20, {
    data: { text: '墨宝', font: 'Zhuanti', shapeIndex: 1 },
    style: { color: '#ffffff' },
    containerStyle: { ...box(200), tintColor: '#375bf5' },
    rotate: 20,
  }),
  component('bubble', 'dialogue', 460, 20, {
    data: { text: '你好，春天', backgroundImage: 'bubble-talk' },
    style: { fontSize: 12, color: '#c53127', paddingBottom: 20 },
    containerStyle: { ...box(240), tintColor: '#ffd012' },
  }),
  component('line', 'line', 20, 260, { data: { uri: 'line-sea' }, style: { ...box(680, 60), tintColor: '#3ee490ff' } }),
  component('code', 'qr', 200, 340, {
    uri: '/code.png',
    data: { subject: '我的作品', description: '扫一扫', font: brush },
    style: box(260),
    textStyle: { fontSize: 24, color: '#e43e84' },
  }),
  component('picture', 'image', 20, 340, { data: { uri: 'shape-coin' }, style: { ...box(120), tintColor: '#8a2be2' } }),
  component('text', 'text', 20, 470, { data: { text: '白日依山尽' }, style: { fontSize: 26, color: '#006400' } }),
  component('lettering', 'art-text', 500, 340, {
    data: { text: '春风十里', font: brush },
    style: { fontSize: 44, color: '#ff6600', textAlign: 'left', stroke: '#ffffff', strokeWidth: 8 },
  }),
  component('date', 'date', 520, 430, {
    dateType: 'Date3',
    viewbox: box(90),
    data: { date: '2024-02-10T12:00:00' },
    style: { ...box(170), color: '#00008b' },
  }),
  component('signature', 'signature', 20, 560, {
    signatureType: 'Signature6',
    viewbox: box(200, 80),
    data: { uri: 'bubble-window-line', text: '李白', font: brush },
    style: { ...box(170, 68), fontSize: 32, color: '#8b4513' },
    rotate: -8,
  }),
  component('watermark', 'watermark', 520, 630, {}),
];

/**
 * A component added to `marks` needs a colour here that differs from the others by at least 12 in
 * some channel, or it can't be told apart. The watermark takes its colour from the template, not
 * from its component. The alpha of the line's `#3ee490ff` is left out because only red, green and
 * blue are compared.
 */
const colours = [
  '#c53127',
  '#375bf5',
  '#ffd012',
  '#3ee490',
  '#e43e84',
  '#8a2be2',
  '#006400',
  '#ff6600',
  '#00008b',
  '#8b4513',
  '#c71585',
];

/** The canvas is shown at a scale at which one pixel of the screen is one pixel of the document. */
const template: PhotoDocument = {
  width: 720,
  height: 720,
  backgroundColor: '#dde6e0',
  components: marks,
  watermark: { color: '#c71585' },
};

/** Returns how much the captured picture of a view differs from a screenshot. */
async function compare(view?: string) {
  // Text drawn before its font has loaded would have other shapes. `decode` rejects for a broken
  // picture, so a missing file fails the test here and not as a puzzling difference later.
  await page.evaluate(async () => {
    await document.fonts.ready;
    await Promise.all(Array.from(document.images, (image) => image.decode()));
  });
  await untilStill(page);

  // The area starts at 15, 15, where the shown view must lie. A view placed elsewhere would be
  // compared with a shifted picture.
  const clip = { x: 15, y: 15, width: 360, height: 360 };
  const shown = await sharp(await page.screenshot({ clip }))
    .removeAlpha()
    .raw()
    .toBuffer();
  // Without a selector, the view is the document of the editor. The file is read in the page and
  // crosses to Node as Base64 text, since `evaluate` can only return serializable values.
  const file = await page.evaluate(async (selector) => {
    const element = selector ? document.querySelector(selector) : editor.canvas!.documentView;
    const { uri } = await capture.view(element, { width: 720, height: 720 });
    return files.readBase64(uri);
  }, view);
  const picture = sharp(Buffer.from(file, 'base64'));
  // Working on a clone leaves `picture` free of these steps, so the first test can still derive a
  // version with alpha from it.
  const saved = await picture.clone().removeAlpha().raw().toBuffer();
  // Both buffers hold 720 × 720 × 3 = 1,555,200 values and must have the same layout, as they are
  // compared by index. Each channel counts separately, and a difference of up to 40 is accepted,
  // which absorbs slight deviations at smoothed edges.
  const differing = saved.filter((value, at) => Math.abs(value - shown[at]) > 40).length / saved.length;
  return { picture, saved, differing };
}

async function showAndSave(wanted: PhotoDocument) {
  await page.evaluate((shown) => edit(shown, null), wanted);
  // `edit` returns before the canvas is complete. Capturing while drawings are outstanding would
  // compare two unfinished states.
  await page.waitForFunction(() => editor.canvas!.state.initialized && editor.canvas!.drawingsToCome.size === 0);
  return compare();
}

it('captures a page with all types of components as shown, and its QR code is readable', async () => {
  const { picture, saved, differing } = await showAndSave(template);
  // At most about 3,110 of the 1,555,200 values may differ.
  expect(differing).toBeLessThan(0.002);
  // Each component has its own colour, by which its pixels are counted.
  const countOf = (colour: string) => {
    // Splits a colour into its channels: `#c53127` becomes 197, 49 and 39.
    const wanted = [1, 3, 5].map((at) => parseInt(colour.slice(at, at + 2), 16));
    // The buffer has three values per pixel, so pixel 10 is found at 30, 31 and 32. All three must
    // be within 11 of the wanted colour.
    const isWanted = (_: number, at: number) =>
      wanted.every((value, channel) => Math.abs(saved[3 * at + channel] - value) < 12);
    return Array.from({ length: 720 * 720 }, isWanted).filter(Boolean).length;
  };
  // The comparison alone wouldn't notice a component that is absent from both pictures, or one
  // small enough to stay below the limit. So each colour must cover at least 50 pixels.
  const missing = colours.filter((colour) => countOf(colour) < 50);
  expect(missing).toEqual([]);

  // The reader expects four values per pixel, unlike the buffer used for counting. It returns null
  // if it finds no code, and the comparison with the address then fails.
  const pixels = await picture.ensureAlpha().raw().toBuffer();
  expect(jsqr(new Uint8ClampedArray(pixels), 720, 720)?.data).toBe(address);
});

const photo = { uri: '/photo.jpg' };

/**
 * The text is also the id of the component, so two letterings with the same words in one document
 * would share an id.
 */
const lettering = (x: number, y: number, text: string, style: object, more = {}) =>
  component(text, 'art-text', x, y, {
    data: { text },
    style: { fontSize: 34, color: '#ffffff', textAlign: 'left', ...style },
    ...more,
  });

// Some positions, such as 40.6 and 250.3, lie between pixels. There, a capture that rounds
// differently from the browser shifts whole edges.
it('captures photos and lettering exactly as shown', async () => {
  const components = [
    component('ground', 'image', 0, 0, { data: photo, style: box(720, 360) }),
    component('round', 'image', 20, 380, { data: photo, style: { ...box(150), borderRadius: 30 } }),
    component('framed', 'image', 190.5, 380.3, {
      data: photo,
      style: { ...box(150, 100), borderRadius: 20 },
      containerStyle: { borderWidth: 8, borderColor: '#ffcc00', borderRadius: 28 },
      rotate: 12,
    }),
    component('pale', 'image', 380, 380, {
      data: { ...photo, resizeMode: 'contain' },
      style: { ...box(140), opacity: 0.5 },
    }),
    component('tinted', 'image', 540, 380, {
      data: { ...photo, maskType: 'color', maskColor: '#00ff0040' },
      style: box(140),
      rotate: -30,
    }),
    lettering(20, 20, '行到水穷处\n坐看云起时', {}),
    lettering(260, 20, '大漠孤烟直', { stroke: '#c53127', strokeWidth: 10 }),
    lettering(260, 90, '软影子字', { shadowColor: '#00000080', shadowRadius: 12 }),
    lettering(500, 90, '偏影子', { shadowColor: '#c53127', shadowRadius: 6, shadowOffsetX: 8, shadowOffsetY: 8 }),
    lettering(20, 160, 'Slanted 斜体', { skewX: -12, bold: 6 }),
    lettering(260, 160, '副本', { overlayColor: '#000000', overlayOffsetX: 6, overlayOffsetY: 6 }),
    lettering(400, 160, '转过来', { letterSpacing: 6 }, { rotate: 25 }),
    lettering(560, 170, '竖排，诗。', { textAlign: 'vertical_right', fontSize: 28 }),
    lettering(40.6, 250.3, '像素之间', {}),
  ];
  const { differing } = await showAndSave({ width: 720, height: 720, backgroundColor: '#dde6e0', components });
  // The limit is ten times stricter than in the first test: about 311 values. A single displaced
  // line of text can exceed it.
  expect(differing).toBeLessThan(0.0002);
});

it('captures text and photos of a markup template exactly as shown', async () => {
  // Builds the style of an absolutely positioned block, with lengths as plain numbers: `at(20,
  // 265)` gives `left:20;top:265`.
  const at = (x: number, y: number, more = '') => `position:absolute;left:${x};top:${y};${more}`;
  const markup = `
    <div style="width:360;height:360;background-color:#dde6e0">
      <img src="/photo.jpg" width="360" height="150">
      <div style="${at(12, 10, 'width:130')}"><span style="font-size:15;color:#fff;letter-spacing:1;line-height:24">行到水穷处，坐看云起时。偶然值林叟，谈笑无还期。</span></div>
      <div style="${at(160, 12, 'width:180')}"><span style="font-size:13.3;color:#fff;text-align:right">Late spring 2026<br>——杜牧《山行》</span></div>
      <div style="${at(170, 70.4)}"><span style="font-size:21;color:#ffcc00;text-shadow-color:#c53127;text-shadow-radius:4">有影子</span></div>
      <div style="${at(130, 165, 'width:90;height:90;border-radius:45;overflow:hidden')}"><img src="/photo.jpg" width="90" height="90" resize-mode="cover"></div>
      <div style="${at(20, 265)}"><span style="font-size:16;color:#222">大小<span style="font-size:24;color:#c53127">不同</span>的字</span></div>
      <div style="${at(160.7, 270.3)}"><vertical direction="right" font-style="font-size:14;color:#222">竖排，诗。\n第二列</vertical></div>
      <div style="${at(250, 280, 'opacity:0.5')}"><span style="font-size:20;color:#000">淡的字</span></div>
    </div>`;
  const turned = `
    <img src="/photo.jpg" width="100" height="80" resize-mode="stretch" border-radius="12">
    <span style="font-size:18;color:#375bf5">转过来的<br>两行字</span>`;
  await page.evaluate(
    (texts) => {
      // The strings are parsed in the page, where `parseMarkup` and `Markup` exist. Only the plain
      // texts are passed from Node.
      const [upright, turned] = texts.map((text) => createElement(Markup, { nodes: parseMarkup(text), key: text }));
      // The second template is turned and scaled by its parent, so the capture must apply a
      // transformation from outside the markup.
      const box = { position: 'absolute', left: 235.3, top: 150.6, transform: 'rotate(15deg) scale(0.9)' } as const;
      // Position and size must match the area of the screenshot in `compare`, and the id is the
      // selector passed to it below.
      const style = { position: 'absolute', left: 15, top: 15, width: 360, height: 360 } as const;
      Siblings.destroy();
      Siblings.show(createElement('div', { id: 'page', style }, upright, createElement('div', { style: box }, turned)));
    },
    [markup, turned],
  );
  const { differing } = await compare('#page');
  expect(differing).toBeLessThan(0.0002);
});
