/** The photo editor with a page of ten photos and ten texts. */
import type { Page } from 'playwright-core';

import type { DocumentComponent, TemplateDocument } from '@/editor/document/types';
import { listPhotos } from '../../server/samples/pictures';
import { recordWork, scriptMemory, scriptOfEvents, workOfFrames } from './work';

declare const pressed: number;
declare const finished: number[];

const moves = 180;
const nextPictures = 6;

/** Every other one is a photo, and half of the texts have a font that is part of the app. */
function component(place: number, photos: string[]): DocumentComponent {
  const common = {
    id: `part-${place}`,
    position: { x: 40 + (place % 4) * 250, y: 40 + Math.floor(place / 4) * 270 },
    containerStyle: {},
    shadowStyle: {},
    rotate: 0,
  };
  if (place % 2 === 0) {
    const viewbox = { width: 1080, height: 1440 };
    return { ...common, type: 'image', name: 'image', data: { uri: photos[place / 2] }, viewbox, style: { width: 240, height: 260 } };
  }
  const data = { text: '行到水穷处\n坐看云起时', font: place % 4 === 1 ? 'Shouji' : 'default' };
  return { ...common, type: 'art-text', name: 'art-text', data, style: { fontSize: 40, color: '#ffffff', textAlign: 'left' } };
}

async function openEditor(page: Page, address: string) {
  const photos = listPhotos().map(({ file }) => `${address}/samples/photos/${file}`);
  const draft: TemplateDocument = {
    version: 'v2',
    name: 'twenty-parts',
    width: 1080,
    height: 1440,
    backgroundColor: '#30405a',
    components: Array.from({ length: 20 }, (_, place) => component(place, photos)),
  };
  await page.evaluate((document) => EventEmitter.emit('restore-template-draft', document), draft);
  await page.getByRole('button', { name: '关闭提示' }).click();
  await page.waitForTimeout(3000);
}

/** A photo of the first column, in points of the window. */
const photoAt = (row: number) => ({ x: 68, y: 157 + row * 90 });

/** The first press selects it and opens its panel. */
async function hold(page: Page, row: number) {
  const { x, y } = photoAt(row);
  await page.mouse.click(x, y);
  await page.waitForTimeout(600);
  await page.getByRole('button', { name: '关闭', exact: true }).last().click();
  await page.waitForTimeout(600);
  await page.mouse.move(x, y);
  await page.mouse.down();
}

async function drag(page: Page) {
  await hold(page, 0);
  const { x, y } = photoAt(0);
  const work = await recordWork(page, async () => {
    for (let move = 1; move <= moves; move++) {
      await page.mouse.move(x + move, y + 100 + 30 * Math.sin(move / 10));
      await page.waitForTimeout(16);
    }
  });
  await page.mouse.up();
  const scripts = scriptOfEvents(work, 'pointermove');
  return {
    average: scripts.reduce((total, time) => total + time, 0) / scripts.length,
    worst: Math.max(...scripts),
    lostFrames: workOfFrames(work).filter((time) => time > 1000 / 60).length,
  };
}

/** Notes when "next" is pressed, and when a picture file has been written. */
const watchPictures = () => {
  const { put } = IDBObjectStore.prototype;
  IDBObjectStore.prototype.put = function (value, key) {
    const isPicture = String(key).includes('/cache/pictures/');
    if (isPicture) this.transaction.addEventListener('complete', () => finished.push(performance.now()));
    return put.call(this, value, key);
  };
  window.addEventListener('click', ({ timeStamp }) => Object.assign(window, { pressed: timeStamp, finished: [] }), true);
};

/** Milliseconds from the press to the file. */
async function finishPicture(page: Page): Promise<number> {
  const next = (await page.getByText('下一步', { exact: true }).last().boundingBox())!;
  await page.mouse.click(next.x + next.width / 2, next.y + next.height / 2);
  // Looking at the page meanwhile would hold it up.
  await page.waitForTimeout(2500);
  const time = await page.evaluate(() => finished[0] - pressed);
  await page.goBack();
  await page.waitForTimeout(1000);
  return time;
}

export async function measureEditor(page: Page, address: string) {
  await page.evaluate(watchPictures);
  await openEditor(page, address);
  const memory = await scriptMemory(page);
  const dragged = await drag(page);
  const firstPicture = await finishPicture(page);
  const laterPictures = [];
  for (let time = 0; time < nextPictures; time++) {
    await hold(page, 1 + (time % 4));
    await page.mouse.move(120 + 5 * time, 300, { steps: 5 });
    await page.mouse.up();
    laterPictures.push(await finishPicture(page));
  }
  return { memory, dragged, firstPicture, laterPictures };
}
