/** Measures the photo editor with a page of ten photos and ten verses, at the pixel density of a phone. */
import type { Page } from 'playwright-core';

import type { DocumentComponent, PhotoDocument } from '@/editor/photo/document/types';

import { enterHome, type OpenApp } from '../../e2e/openApp';
import { listPhotos } from '../../server/samples/pictures';
import { median } from './median';
import { recordWork, scriptMemory, scriptOfEvents } from './work';

declare const pressed: number;
declare const finished: number[];
declare const frames: number[];
declare const noteFrame: FrameRequestCallback;

const moves = 180;
const openings = 3;
/** The slowdown that simulates the processor of a cheap phone. */
const slow = 4;
const picturesEach = 6;

/** All verses are different, because glyphs that were rendered before are faster. */
export const verses = [
  '行到水穷处\n坐看云起时',
  '大漠孤烟直\n长河落日圆',
  '野旷天低树\n江清月近人',
  '海内存知己\n天涯若比邻',
  '露从今夜白\n月是故乡明',
  '细雨鱼儿出\n微风燕子斜',
  '空山新雨后\n天气晚来秋',
  '星垂平野阔\n月涌大江流',
  '鸟宿池边树\n僧敲月下门',
  '晨兴理荒秽\n带月荷锄归',
];

/** Photos and texts alternate, and half of the texts use a bundled font. */
function component(index: number, photos: string[]): DocumentComponent {
  const common = {
    id: `part-${index}`,
    position: { x: 40 + (index % 4) * 250, y: 40 + Math.floor(index / 4) * 270 },
    containerStyle: {},
    shadowStyle: {},
    rotate: 0,
  };
  if (index % 2 === 0) {
    const viewbox = { width: 1080, height: 1440 };
    return {
      ...common,
      type: 'image',
      name: 'image',
      data: { uri: photos[index / 2] },
      viewbox,
      style: { width: 240, height: 260 },
    };
  }
  const data = { text: verses[(index - 1) / 2], font: index % 4 === 1 ? 'Shouji' : 'default' };
  return {
    ...common,
    type: 'art-text',
    name: 'art-text',
    data,
    style: { fontSize: 40, color: '#ffffff', textAlign: 'left' },
  };
}

async function openDocument(app: OpenApp, page: Page): Promise<void> {
  const photos = listPhotos().map(({ file }) => `${app.address}/samples/photos/${file}`);
  const draft: PhotoDocument & { version: 'v2' } = {
    version: 'v2',
    name: 'twenty-parts',
    width: 1080,
    height: 1440,
    backgroundColor: '#30405a',
    components: Array.from({ length: 20 }, (_, index) => component(index, photos)),
  };
  await page.evaluate((document) => EventEmitter.emit('restore-template-draft', document), draft);
}

/** Slows down the processor by this factor. */
async function slowDown(page: Page, rate: number): Promise<void> {
  const browser = await page.context().newCDPSession(page);
  await browser.send('Emulation.setCPUThrottlingRate', { rate });
}

async function openEditor(app: OpenApp): Promise<Page> {
  const page = await (await app.newContext({ deviceScaleFactor: 3 })).newPage();
  await page.goto('/');
  await enterHome(page);
  await page.evaluate(watchPictures);
  await openDocument(app, page);
  await page.getByRole('button', { name: '关闭提示' }).click();
  return page;
}

/** Measures the first capture, a second after the editor has opened. */
async function finishFirstPictures(app: OpenApp, rate: number): Promise<number> {
  const times = [];
  for (let time = 0; time < openings; time++) {
    const page = await openEditor(app);
    await slowDown(page, rate);
    await page.waitForTimeout(1000);
    times.push(await finishPicture(page));
    await page.context().close();
  }
  return median(times);
}

/**
 * Measures the time from entering the app's URL to the complete page, for a returning user who opens the editor
 * immediately.
 */
async function openAnew(app: OpenApp, rate: number): Promise<number> {
  const first = await openEditor(app);
  const times = [];
  for (let time = 0; time < openings; time++) {
    const page = await first.context().newPage();
    await slowDown(page, rate);
    await page.goto('/', { waitUntil: 'commit' });
    await page.getByRole('tab', { name: '首页', selected: true }).waitFor();
    await openDocument(app, page);
    const whole = await page.waitForFunction((lines) => {
      const texts = Array.from(document.querySelectorAll('svg text'), ({ textContent }) => textContent);
      const photos = [...document.images].filter(({ src, complete }) => complete && src.includes('/samples/photos/'));
      return photos.length >= 10 && lines.every((line) => texts.includes(line)) && performance.now();
    }, verses.join('\n').split('\n'));
    times.push(Number(await whole.jsonValue()));
    await page.close();
  }
  await first.context().close();
  return median(times);
}

/** The position of a photo in the first column, in points. */
const photoAt = (row: number) => ({ x: 80, y: 123 + row * 90 });

/** The first press selects the photo and opens its panel. */
async function hold(page: Page, row: number) {
  const { x, y } = photoAt(row);
  await page.mouse.click(x, y);
  await page.waitForTimeout(600);
  await page.getByRole('button', { name: '关闭', exact: true }).last().click();
  await page.waitForTimeout(600);
  await page.mouse.move(x, y);
  await page.mouse.down();
}

/** Records the times of all rendered frames. */
const watchFrames = () => {
  const isWatching = 'noteFrame' in window;
  Object.assign(window, { frames: [] });
  if (isWatching) return;
  Object.assign(window, {
    noteFrame(time: number) {
      frames.push(time);
      requestAnimationFrame(noteFrame);
    },
  });
  requestAnimationFrame(noteFrame);
};

/** Drags the pressed component around and returns the time that this took. */
export async function drag(page: Page, { x, y }: { x: number; y: number }) {
  await page.evaluate(watchFrames);
  const work = await recordWork(page, async () => {
    for (let move = 1; move <= moves; move++) {
      await page.mouse.move(x + move, y + 100 + 30 * Math.sin(move / 10));
      await page.waitForTimeout(16);
    }
  });
  const smoothness = await readFrames(page);
  await page.mouse.up();
  const scripts = scriptOfEvents(work, 'pointermove');
  return {
    average: scripts.reduce((total, time) => total + time, 0) / scripts.length,
    worst: Math.max(...scripts),
    ...smoothness,
  };
}

async function readFrames(page: Page) {
  const times = await page.evaluate(() => frames);
  const gaps = times.slice(1).map((time, at) => time - times[at]);
  return {
    longestGap: Math.max(...gaps),
    lostFrames: gaps.reduce((lost, gap) => lost + Math.round((gap * 60) / 1000) - 1, 0),
  };
}

/** Releases the photo, and starts to drag it again while the next picture is being captured. */
async function dragOn(page: Page, row: number) {
  await hold(page, row);
  const { x, y } = photoAt(row);
  await page.mouse.move(x + 20, y, { steps: 5 });
  await page.evaluate(watchFrames);
  await page.mouse.up();
  await page.waitForTimeout(300);
  await page.mouse.down();
  for (let move = 1; move <= 60; move++) {
    await page.mouse.move(x + 20 + move, y);
    await page.waitForTimeout(16);
  }
  const smoothness = await readFrames(page);
  await page.mouse.up();
  return smoothness;
}

/**
 * Records when "next" is pressed and when a picture file has been written, before the app is notified and renders its
 * next screen.
 */
export const watchPictures = () => {
  const { transaction } = IDBDatabase.prototype;
  IDBDatabase.prototype.transaction = function (...store) {
    const made = transaction.apply(this, store);
    // Listeners are called in the order in which they were added.
    made.addEventListener('complete', () => pictures.has(made) && finished.push(performance.now()));
    return made;
  };
  const pictures = new WeakSet<IDBTransaction>();
  const { put } = IDBObjectStore.prototype;
  IDBObjectStore.prototype.put = function (value, key) {
    if (String(key).includes('/cache/pictures/')) pictures.add(this.transaction);
    return put.call(this, value, key);
  };
  window.addEventListener(
    'click',
    ({ timeStamp }) => Object.assign(window, { pressed: timeStamp, finished: [] }),
    true,
  );
};

/** Returns the time from the press to the written file, in milliseconds. */
export async function finishPicture(page: Page): Promise<number> {
  await page.mouse.click(347, 27);
  // Polling the page more often would slow it down.
  const times = await page.waitForFunction(() => finished.length > 0 && [pressed, finished[0]], null, {
    polling: 1500,
  });
  const [start, end] = (await times.jsonValue()) as number[];
  // Waits until the next screen has slid in.
  await page.waitForTimeout(1500);
  await page.goBack();
  await page.waitForTimeout(1000);
  return end - start;
}

/** Measures several captures, each after a photo was moved and `rest` has passed. */
async function finishPictures(page: Page, rest: number): Promise<number> {
  const times = [];
  for (let time = 0; time < picturesEach; time++) {
    await hold(page, 1);
    const { x, y } = photoAt(1);
    await page.mouse.move(x + (time % 2 ? -20 : 20), y, { steps: 5 });
    await page.mouse.up();
    if (rest) await page.waitForTimeout(rest);
    times.push(await finishPicture(page));
  }
  return median(times);
}

export async function measureEditor(app: OpenApp) {
  const opened = await finishFirstPictures(app, 1);
  const openedSlowed = await finishFirstPictures(app, slow);
  const whole = await openAnew(app, 1);
  const wholeSlowed = await openAnew(app, slow);
  const page = await openEditor(app);
  // Waits until the page is idle.
  await page.waitForTimeout(3000);
  const memory = await scriptMemory(page);
  await hold(page, 0);
  const dragged = await drag(page, photoAt(0));
  const rested = await finishPictures(page, 3000);
  const changed = await finishPictures(page, 0);
  const memoryLater = await scriptMemory(page);
  const draggedOn = await dragOn(page, 2);
  await slowDown(page, slow);
  const changedSlowed = await finishPictures(page, 0);
  const draggedOnSlowed = await dragOn(page, 3);
  await page.context().close();
  return {
    memory,
    memoryLater,
    dragged,
    rested,
    changed: [changed, changedSlowed],
    opened: [opened, openedSlowed],
    draggedOn: [draggedOn.longestGap, draggedOnSlowed.longestGap],
    whole: [whole, wholeSlowed],
  };
}
