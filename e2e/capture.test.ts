import { readFileSync } from 'node:fs';

import type { Page } from 'playwright-core';
import sharp from 'sharp';

import type { Capture, Files, FontLoader } from '@/platform/contracts';

import { servePage, type ServedPage } from './servePage';

declare const capture: Capture;
declare const files: Files;
declare const fontLoader: FontLoader;

const modules = `
  export { capture } from '@/platform/capture';
  export { files } from '@/platform/files';
  export { fontLoader } from '@/platform/fontLoader';
`;

const icons = require.resolve('@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/FontAwesome.ttf');
const fullSquare = '\uf0c8';

let host: ServedPage;
let other: ServedPage;
let page: Page;

beforeAll(async () => {
  const green = await sharp({ create: { width: 900, height: 900, channels: 3, background: '#00ff00' } })
    .jpeg()
    .toBuffer();
  host = await servePage(modules, { '/icons.ttf': (_request, response) => response.end(readFileSync(icons)) });
  other = await servePage('', {
    '/open.jpg': (_request, response) =>
      response.writeHead(200, { 'Content-Type': 'image/jpeg', 'Access-Control-Allow-Origin': '*' }).end(green),
    '/cut.jpg': (_request, response) =>
      response
        .writeHead(200, { 'Content-Type': 'image/jpeg', 'Access-Control-Allow-Origin': '*' })
        .end(green.subarray(0, green.length * 0.8)),
    '/closed.jpg': (_request, response) => response.writeHead(200, { 'Content-Type': 'image/jpeg' }).end(green),
  });
  page = await host.open();
});
afterAll(async () => {
  await host?.close();
  await other?.close();
});

/** Captures the first view of the page and returns the picture. */
async function take(options: Parameters<Capture['view']>[1]) {
  const { made, base64 } = await page.evaluate(async (wanted) => {
    const made = await capture.view(document.body.firstElementChild, wanted);
    return { made, base64: await files.readBase64(made.uri) };
  }, options);
  const picture = sharp(Buffer.from(base64, 'base64'));
  const { data, info } = await picture.clone().ensureAlpha().raw().toBuffer({ resolveWithObject: true });
  const colorAt = (x: number, y: number) => [...data.subarray((y * info.width + x) * 4, (y * info.width + x) * 4 + 4)];
  return { made, format: (await picture.metadata()).format, size: [info.width, info.height], colorAt };
}

test('a view is captured in the requested size, with its pictures, fonts and filters', async () => {
  await page.evaluate(
    async ([picture, text]) => {
      const family = await fontLoader.register('图标 1', '/icons.ttf', 'ttf');
      document.body.insertAdjacentHTML(
        'afterbegin',
        `<div style="box-sizing: border-box; width: 100px; height: 80px; border-radius: 20px; overflow: hidden; background: #00f; transform: scale(0.5); position: relative">
          <img src="${picture}" style="position: absolute; left: 10px; top: 10px; width: 20px; height: 20px">
          <svg width="0" height="0" style="position: absolute"><filter id="tint"><feFlood flood-color="#f00"/><feComposite in2="SourceAlpha" operator="in"/></filter></svg>
          <div style="position: absolute; left: 40px; top: 10px; width: 20px; height: 20px; background: url('${picture}') 0 0 / cover; filter: url('#tint')"></div>
          <div style="position: absolute; left: 40px; top: 40px; font: 30px/30px '${family}'; color: #fff">${text}</div>
          <input style="position: absolute; left: 70px; top: 40px; width: 30px; border: 0; padding: 0; font: 30px/30px '${family}'; color: #ff0; background: none">
        </div>`,
      );
      document.querySelector('input')!.value = text;
    },
    [`${other.address}open.jpg`, fullSquare],
  );

  const { made, format, size, colorAt } = await take({ width: 301, height: 240 });
  expect([made.width, made.height, ...size, format]).toEqual([301, 240, 301, 240, 'png']);
  expect(colorAt(1, 1)[3]).toBe(0);
  expect(colorAt(150, 6)).toEqual([0, 0, 255, 255]);
  const [red, green] = colorAt(60, 60);
  expect(red < 5 && green > 250).toBe(true);
  expect(colorAt(150, 60)).toEqual([255, 0, 0, 255]);
  expect(colorAt(156, 166)).toEqual([255, 255, 255, 255]);
  expect(colorAt(246, 166)).toEqual([255, 255, 0, 255]);

  const jpeg = await take({ format: 'JPEG', quality: 0.8 });
  expect([...jpeg.size, jpeg.format]).toEqual([200, 160, 'jpeg']);
});

test("a covered view isn't visible at the edge of the view that covers it, even at half pixels", async () => {
  await page.evaluate(() => {
    const point = 343 / 810;
    const box = (color: string, style: string) =>
      `<div style="position: absolute; width: ${9 * point}px; height: 10px; background: ${color}; ${style}"></div>`;
    const covered = Array.from({ length: 40 }, (_, at) => {
      const place = (20 * at + 8.5) * point;
      return box('#f00', `left: ${place}px`) + box('#fff', `transform: translateX(${place}px)`);
    });
    document.body.insertAdjacentHTML(
      'afterbegin',
      `<div style="position: relative; width: 343px; height: 343px; background: #fff">${covered.join('')}</div>`,
    );
  });
  const { colorAt } = await take({ width: 810, height: 810 });
  const colours = Array.from({ length: 810 }, (_, x) => colorAt(x, 9).join());
  expect([...new Set(colours)]).toEqual(['255,255,255,255']);
});

test('a picture captured in advance is used until the view changes', async () => {
  const drawings = await page.evaluate(async () => {
    document.head.insertAdjacentHTML('beforeend', '<style>.held { cursor: move; touch-action: none }</style>');
    const view = document.createElement('div');
    Object.assign(view.style, { width: '20px', height: '20px', background: 'red' });
    document.body.prepend(view);
    // Counts the captures. Each of them calls this function once.
    const { createImageBitmap } = window;
    let count = 0;
    window.createImageBitmap = ((canvas: HTMLCanvasElement) => {
      count++;
      return createImageBitmap(canvas);
    }) as typeof createImageBitmap;
    const options = { width: 20, height: 20, format: 'JPEG', quality: 0.9 } as const;
    await capture.prepare(view, options);
    const counts = [];
    const changes = [
      () => (view.className = 'held'),
      () => view.insertAdjacentHTML('beforeend', '<div data-captured="no">frame</div>'),
      () => (view.style.background = 'blue'),
    ];
    for (const change of changes) {
      change();
      await capture.view(view, options);
      counts.push(count);
    }
    Object.assign(window, { createImageBitmap });
    return counts;
  });
  expect(drawings).toEqual([1, 1, 2]);
});

test('a browser with a limited canvas size captures a smaller picture', async () => {
  const size = await page.evaluate(async () => {
    const { fillRect } = CanvasRenderingContext2D.prototype;
    CanvasRenderingContext2D.prototype.fillRect = function (...area) {
      if (this.canvas.width * this.canvas.height <= 4096 * 4096) fillRect.apply(this, area);
    };
    document.body.insertAdjacentHTML('afterbegin', '<div style="width: 60px; height: 40px; background: #00f"></div>');
    const { uri } = await capture.view(document.body.firstElementChild, { width: 6000, height: 4000, format: 'JPEG' });
    CanvasRenderingContext2D.prototype.fillRect = fillRect;
    const { width, height } = await createImageBitmap(await (await fetch(uri)).blob());
    return { width, height };
  });
  expect(size.width * size.height).toBeLessThanOrEqual(4096 * 4096);
  expect(size.width / size.height).toBeCloseTo(1.5, 3);
  expect(size.width).toBeGreaterThan(5000);
});

test('a photo with an incomplete file is captured as far as it is visible', async () => {
  await page.evaluate(async (picture) => {
    document.body.insertAdjacentHTML(
      'afterbegin',
      `<div style="width: 50px; height: 50px"><img src="${picture}" width="50"></div>`,
    );
  }, `${other.address}cut.jpg`);
  const [red, green] = (await take({})).colorAt(25, 5);
  expect(red < 5 && green > 250).toBe(true);
});

test("the capture fails if a visible picture can't be read", async () => {
  await page.evaluate(async (picture) => {
    document.body.insertAdjacentHTML(
      'afterbegin',
      `<div style="width: 50px; height: 50px"><img src="${picture}" width="50"></div>`,
    );
  }, `${other.address}closed.jpg`);
  await expect(take({})).rejects.toThrow('closed.jpg');
});

test("a failed capture doesn't affect the next one", async () => {
  await page.evaluate((picture) => {
    document.body.insertAdjacentHTML(
      'afterbegin',
      `<div style="width: 50px; height: 50px; background: #00f"><div style="width: 10px; height: 10px; overflow: hidden"><img src="${picture}" width="10"></div></div>`,
    );
  }, `${other.address}closed.jpg`);
  await expect(take({})).rejects.toThrow('closed.jpg');
  await page.evaluate(() => document.querySelector('img')!.remove());
  expect((await take({})).colorAt(40, 40)).toEqual([0, 0, 255, 255]);
  await page.evaluate(() => (document.body.firstElementChild as HTMLElement).style.setProperty('background', '#f00'));
  expect((await take({})).colorAt(40, 40)).toEqual([255, 0, 0, 255]);
});

test('glyphs look the same as on the page, in every font', async () => {
  await page.evaluate(() => {
    document.documentElement.lang = 'zh-CN';
    const lines = '<text x="5" y="45">——杜牧《山行》</text><text x="5" y="100">月·★海→a“花”</text>';
    const drawing = `<svg width="360" height="120" font-size="36" style="position: absolute; overflow: visible">${lines}</svg>`;
    const view = `<div style="position: absolute; left: 0; top: 0; width: 360px; height: 120px; background: #fff">${drawing}</div>`;
    document.body.insertAdjacentHTML('afterbegin', view);
  });
  const seen = await sharp(await page.screenshot({ clip: { x: 0, y: 0, width: 360, height: 120 } }))
    .greyscale()
    .raw()
    .toBuffer();
  const { colorAt } = await take({ width: 360, height: 120 });
  const differing = seen.filter((shade, at) => Math.abs(shade - colorAt(at % 360, Math.floor(at / 360))[0]) > 100);
  expect(differing.length / seen.length).toBeLessThan(0.002);
});

test('a picture that failed to load is loaded again for the capture, which fails without it', async () => {
  const show = (address: string) =>
    page.evaluate(async (picture) => {
      document.body.insertAdjacentHTML(
        'afterbegin',
        `<div style="width: 50px; height: 50px"><img src="${picture}" width="50"></div>`,
      );
      await new Promise((resolve) => (document.querySelector('img')!.onerror = resolve));
    }, address);
  let isOffline = true;
  await page.route('**/open.jpg?late', (route) => (isOffline ? route.abort() : route.continue()));
  await show(`${other.address}open.jpg?late`);
  await expect(take({})).rejects.toThrow('A picture could not be loaded');
  isOffline = false;
  const [red, green] = (await take({})).colorAt(25, 25);
  expect(red < 5 && green > 250).toBe(true);

  await show('/nowhere.jpg');
  expect((await take({})).colorAt(25, 25)[3]).toBe(0);
});

test('a capture in advance pauses while the user touches the screen, until the picture is needed', async () => {
  await page.evaluate(
    () => (document.body.innerHTML = '<div style="width:40px;height:40px;background:#0000ff"></div>'),
  );
  await page.mouse.down();
  const ended = await page.evaluate(async () => {
    const view = document.body.firstElementChild;
    const wanted = { width: 41, height: 41, format: 'JPEG', quality: 0.9 } as const;
    let isMade = false;
    const prepared = capture.prepare(view, wanted).then(() => (isMade = true));
    await new Promise((resolve) => void setTimeout(resolve, 300));
    const before = isMade;
    await capture.view(view, wanted);
    await prepared;
    return [before, isMade];
  });
  expect(ended).toEqual([false, true]);
  await page.mouse.up();
});
