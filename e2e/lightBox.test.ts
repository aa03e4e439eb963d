import type { Page } from 'playwright-core';
import type { createElement as CreateElement } from 'react';
import sharp from 'sharp';

import type { Siblings as Overlays } from '@/services/Siblings';
import type { ImageLightBoxNew as LightBox } from '@/widgets/ImageLightBoxNew';

import { until } from '../server/testCaller';
import { type Place, touch } from './drag';
import { servePage, type ServedPage } from './servePage';
import { untilStill } from './untilStill';

declare const createElement: typeof CreateElement;
declare const ImageLightBoxNew: typeof LightBox;
declare const Siblings: typeof Overlays;

const modules = `
  export * from './e2e/overlays';
  export { ImageLightBoxNew } from '@/widgets/ImageLightBoxNew';
`;

let host: ServedPage;
let page: Page;
/** The requests for the whole file of the large photo. Each is answered when the test calls it. */
const wholes: (() => void)[] = [];

beforeAll(async () => {
  const photo = await sharp({ create: { width: 600, height: 400, channels: 3, background: '#204060' } })
    .jpeg()
    .toBuffer();
  const filled = (background: string) =>
    sharp({ create: { width: 3000, height: 2000, channels: 3, background } })
      .jpeg()
      .toBuffer();
  const [copy, whole] = [await filled('#00ff00'), await filled('#0000ff')];
  host = await servePage(modules, {
    '/photo.jpg': (_request, response) => response.writeHead(200, { 'Content-Type': 'image/jpeg' }).end(photo),
    '/large.jpg': ({ url }, response) => {
      response.setHeader('Content-Type', 'image/jpeg');
      if (url!.includes('x-oss-process')) response.end(copy);
      else wholes.push(() => response.end(whole));
    },
    '/uncopied.jpg': ({ url }, response) => {
      if (url!.includes('x-oss-process')) response.writeHead(404).end();
      else response.setHeader('Content-Type', 'image/jpeg').end(whole);
    },
  });
  page = await host.open({ hasTouch: true });
});
afterAll(() => host?.close());

beforeEach(async () => {
  await page.evaluate(() => {
    Siblings.destroy();
    // The record of the second picture contains no size.
    const images = [{ uri: '/photo.jpg?1', width: 600, height: 400 }, { uri: '/photo.jpg?2' }];
    Siblings.show(createElement(ImageLightBoxNew, { images }));
  });
  await picture(0).waitFor();
});

const picture = (at: number) => page.locator(`img[src$="?${at + 1}"]`);
const widthOf = async (at: number) => Math.round((await picture(at).boundingBox())!.width);
const isOpen = () => page.evaluate(() => Siblings.hasSiblings());

const move = async (from: Place[], to: Place[]) => (await touch(page, from, to, 10))();

test('a pinch enlarges a picture, and a drag moves it to its edge and then to the next page', async () => {
  await move(
    [
      [150, 422],
      [240, 422],
    ],
    [
      [50, 422],
      [340, 422],
    ],
  );
  expect(await widthOf(0)).toBeGreaterThan(1000);

  await move([[380, 422]], [[200, 422]]);
  await page.getByText('1/2').waitFor();
  for (let swipe = 0; swipe < 4 && (await page.getByText('1/2').isVisible()); swipe++) {
    await move([[380, 422]], [[20, 422]]);
    await untilStill(page);
  }
  await page.getByText('2/2').waitFor();
  // The first picture is no longer visible, so its zoom has been reset.
  expect([await widthOf(0), await widthOf(1)]).toEqual([390, 390]);
});

test('a double click and the wheel zoom in, and a click closes the viewer', async () => {
  await page.mouse.dblclick(195, 422);
  await untilStill(page);
  expect(await widthOf(0)).toBe(975);
  await page.mouse.wheel(0, 3000);
  await untilStill(page);
  expect(await widthOf(0)).toBe(390);
  expect(await isOpen()).toBe(true);

  await page.mouse.click(195, 422);
  await page.waitForFunction(() => !Siblings.hasSiblings());
});

async function openLarge(name: string) {
  await page.evaluate((file) => {
    Siblings.destroy();
    const image = { url: `${window.location.origin}/${file}`, width: 3000, height: 2000 };
    Siblings.show(createElement(ImageLightBoxNew, { image }));
  }, name);
}

/** Returns what is visible of the large photo: its copy is green, and the file itself is blue. */
async function visible(): Promise<'copy' | 'whole' | undefined> {
  const clip = { x: 190, y: 420, width: 4, height: 4 };
  const [, green, blue] = (await sharp(await page.screenshot({ clip })).stats()).channels;
  if (green.min > 200) return 'copy';
  return blue.min > 200 ? 'whole' : undefined;
}

test('a large photo is loaded whole only when the user zooms in, and its copy stays visible until then', async () => {
  await openLarge('large.jpg');
  await until(async () => (await visible()) === 'copy');
  expect(wholes).toHaveLength(0);

  await page.mouse.dblclick(195, 422);
  await until(() => wholes.length > 0);
  await untilStill(page);
  expect(await visible()).toBe('copy');
  wholes[0]();
  await until(async () => (await visible()) === 'whole');
});

test('a large photo without a copy is shown all the same', async () => {
  await openLarge('uncopied.jpg');
  await until(async () => (await visible()) === 'whole');
});

test('only the picture that the user has tapped loads its smaller copy', async () => {
  await page.evaluate(() => {
    Siblings.destroy();
    const images = [1, 2].map((at) => ({
      uri: `/photo.jpg?${at}`,
      placeholder: `/photo.jpg?small${at}`,
      width: 6,
      height: 4,
    }));
    Siblings.show(createElement(ImageLightBoxNew, { images }));
  });
  await picture(1).waitFor({ state: 'attached' });
  expect(
    await page.locator('img[src*="small"]').evaluateAll((all) => all.map((each) => each.getAttribute('src'))),
  ).toEqual(['/photo.jpg?small1']);
});

async function save() {
  await page.mouse.move(195, 422);
  await page.mouse.down();
  await page.getByText('保存到相册', { exact: true }).waitFor();
  await page.mouse.up();
  await page.getByText('保存到相册', { exact: true }).click();
}

test('a saved picture has its own size and the wordmark in its corner', async () => {
  const saving = page.waitForEvent('download');
  await save();
  const file = sharp(await (await saving).path());
  await page.getByText('已保存到相册').waitFor();

  expect(await file.metadata()).toMatchObject({ width: 600, height: 400, format: 'jpeg' });
  const brightest = async (left: number, top: number) => {
    const part = await file.clone().extract({ left, top, width: 100, height: 18 }).toBuffer();
    return (await sharp(part).stats()).channels[0].max;
  };
  // The wordmark is 61 × 10 points, 15 points from the edges of a picture 390 points wide.
  expect(await brightest(23, 361)).toBeGreaterThan(200);
  expect(await brightest(300, 361)).toBeLessThan(60);
});

/** Starts to save the first of several pictures, whose file arrives only when the returned function is called. */
async function saveSlowly(...pictures: string[]) {
  let answer = () => {};
  const isAsked = new Promise<void>((resolve) => {
    void page.route(`**/photo.jpg?${pictures[0]}`, async (route) => {
      if (route.request().resourceType() === 'fetch') {
        resolve();
        await new Promise<void>((release) => (answer = release));
      }
      await route.continue();
    });
  });
  await page.evaluate((names) => {
    Siblings.destroy();
    const images = names.map((name) => ({ uri: `/photo.jpg?${name}`, width: 600, height: 400 }));
    Siblings.show(createElement(ImageLightBoxNew, { images }));
  }, pictures);
  await save();
  await isAsked;
  return () => answer();
}

test('a picture can be saved while another one is still loading', async () => {
  const answerFirst = await saveSlowly('slow', 'fast');
  await move([[380, 422]], [[20, 422]]);
  await page.getByText('2/2').waitFor();

  const second = page.waitForEvent('download');
  await save();
  await second;
  const first = page.waitForEvent('download');
  answerFirst();
  await first;
});

test('a picture is saved even if the user closes the viewer meanwhile', async () => {
  const answer = await saveSlowly('late');
  await untilStill(page);
  await page.mouse.click(195, 422);
  await page.waitForFunction(() => !Siblings.hasSiblings());
  const saved = page.waitForEvent('download');
  answer();
  await saved;
  await page.getByText('已保存到相册').waitFor();
});
