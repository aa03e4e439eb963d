/** Tests the menu of the markup editor, with which the user changes the components of a picture. */
import type { Locator, Page } from 'playwright-core';
import sharp from 'sharp';

import { Date4 } from '@/templates/elements/dates';

import designs from '../assets/samples/templates/markup.json';
import { until } from '../server/testCaller';
import { drag, pinch } from './drag';
import { type OpenApp, openApp, openScreen } from './openApp';
import { knowMarkupEditor } from './stored';
import { untilStill } from './untilStill';

let app: OpenApp;
/**
 * The tests up to the pinch share this one page and build on each other. The first leaves the text
 * 天涯共此时, which the slider and pinch tests look up, so neither of them can run alone. The later
 * tests open their own page and assign it here.
 */
let page: Page;

const poem = { content: '江流宛转绕芳甸，\n月照花林皆似霰。', author: '张若虚', source: '春江花月夜' };

const text = (words: string) => page.getByText(words, { exact: true }).filter({ visible: true }).last();
const button = (name: string) => page.getByRole('button', { name, exact: true }).filter({ visible: true }).last();
/**
 * Searches only the toolbar, so that a button of the same name elsewhere on the page can't be hit.
 */
const item = (name: string) =>
  page.getByRole('toolbar', { name: '组件菜单' }).getByRole('button', { name, exact: true });
const canvas = () => page.getByRole('group', { name: '画布', exact: true });
/**
 * Looks only inside the canvas, so the same words in a panel don't count. A string also matches
 * part of a text, which is why one line of the poem is enough to find it.
 */
const written = (words: string | RegExp) => canvas().getByText(words);
const words = () => page.getByRole('textbox', { name: '文本内容' });

/** Clicks an element once all animations have ended. */
async function tap(target: Locator) {
  await untilStill(page);
  await target.click();
}

beforeAll(async () => {
  app = await openApp();
  page = await app.openAs(2);
  await knowMarkupEditor(page);
  const image = { uri: `${app.address}/samples/photos/bridge.jpg`, width: 1440, height: 1080 };
  await openScreen(page, 'photoWorking', { image, sentences: [poem] });
  await written('江流宛转绕芳甸').waitFor();
});
afterAll(() => app?.close());

it('changes a text, and keeps the old one when the change is discarded', async () => {
  await tap(written('江流宛转绕芳甸'));
  // The first tap selects the text, and the second, on the selected text, opens the panel that
  // edits it.
  await tap(written('江流宛转绕芳甸'));
  // The panel must not cover the text that the user is editing.
  await button('旋转').click({ trial: true });
  await words().fill('海上生明月');
  await tap(text('取消'));
  // The component stays selected after the cancellation, so the menu can open the panel again. The
  // field must then hold both lines of the poem, not the discarded words.
  await tap(item('编辑'));
  expect(await words().inputValue()).toBe(poem.content);

  // A click outside the panel closes it without discarding the text.
  await words().fill('天涯共此时');
  await page.mouse.click(200, 80);
  await written('天涯共此时').waitFor();
  // The whole edit counts as one step: a single undo brings the poem back, and a single redo
  // restores the new text.
  await tap(button('撤销'));
  await written('江流宛转绕芳甸').waitFor();
  await tap(button('重做'));
  await written('天涯共此时').waitFor();
});

it('previews a size while the slider moves, and records one undo step', async () => {
  // The computed style is a string such as "24.5px", of which parseFloat keeps the number.
  const size = () => written('天涯共此时').evaluate((line) => parseFloat(getComputedStyle(line).fontSize));
  const before = await size();
  await tap(written('天涯共此时'));
  await tap(item('大小'));
  await untilStill(page);
  const track = (await page.getByRole('slider', { name: '文字大小' }).boundingBox())!;
  const y = track.y + track.height / 2;
  await page.mouse.move(track.x + 20, y);
  await page.mouse.down();
  await page.mouse.move(track.x + track.width - 20, y, { steps: 5 });
  // Checked before the mouse button is released, since the new size has to show during the
  // movement and not only at its end.
  await until(async () => (await size()) > before * 2);
  await page.mouse.up();
  // If each of the five moves had recorded a step, this single undo would stop at a size in
  // between instead of the first one.
  await tap(button('撤销'));
  expect(await size()).toBeCloseTo(before);
});

it('adds a decorated text in a chosen colour, and a seal with another shape', async () => {
  await page.mouse.click(200, 80);
  await tap(text('花字'));
  await tap(button('山河远阔'));
  await tap(item('颜色'));
  await tap(page.getByRole('radio', { name: '#ffd012' }).first());
  // The drawing holds the chosen colour with ff for full opacity appended, so the selector needs
  // eight digits where the radio button has six.
  await canvas().locator('svg [fill="#ffd012ff"]').first().waitFor();

  await page.mouse.click(200, 80);
  await tap(text('组件'));
  await tap(text('朕知道了'));
  await tap(button('印章'));
  // Reads the address of the seal's image anew at each call. Another shape shows as another
  // address.
  const stone = () => canvas().locator('img[src*="seal-"]').first().getAttribute('src');
  const first = await stone();
  await tap(page.getByRole('radio', { name: '图案3' }));
  await untilStill(page);
  expect(await stone()).not.toBe(first);
});

it('adds a margin around the photo, in another colour', async () => {
  await page.mouse.click(200, 80);
  await tap(button('设置画布'));
  await tap(item('大小'));
  await untilStill(page);
  // Playwright clicks the middle of an element, so the slider jumps there without a drag.
  await page.getByRole('slider', { name: '调整画布高度' }).click();
  await tap(item('颜色'));
  await tap(page.getByRole('radio', { name: '#375bf5' }));
  await untilStill(page);
  const { x, y } = (await canvas().boundingBox())!;
  // A pixel 5 points inside the top left corner lies in the margin, not on the photo. The raw
  // bytes begin with red, green and blue, and #375bf5 must give 55, 91 and 245.
  const [red, green, blue] = await sharp(await page.screenshot({ clip: { x: x + 5, y: y + 5, width: 1, height: 1 } }))
    .raw()
    .toBuffer();
  expect([red, green, blue]).toEqual([0x37, 0x5b, 0xf5]);
});

it('resizes the selected component by a pinch, even if the fingers touch the photo', async () => {
  const size = () => written('天涯共此时').evaluate((line) => parseFloat(getComputedStyle(line).fontSize));
  await page.mouse.click(200, 80);
  await tap(written('天涯共此时'));
  await untilStill(page);
  const [before, photo] = [await size(), (await canvas().locator('img').first().boundingBox())!];
  // The fingers stay down until the returned function is called, so the growing text can be
  // measured in the middle of the gesture.
  const lift = await pinch(page, [photo.x + 100, photo.y + photo.height / 3], 100, 150);
  await until(async () => (await size()) > before * 1.5);
  // The text must stay where it was during the pinch when the fingers are lifted.
  const box = () => written('天涯共此时').boundingBox();
  const seen = await box();
  await lift();
  await untilStill(page);
  expect(await box()).toEqual(seen);
  // The gesture belongs to the selected text alone, so the photo under the fingers must not move.
  expect((await canvas().locator('img').first().boundingBox())!.x).toBeCloseTo(photo.x);
});

it('keeps texts on their side while a slider moves, and restores their frames with the former size', async () => {
  // The part of a text's width that lies left of the point that must stay fixed: half of it for
  // centred text, all of it for text on the right.
  const sides = { center: 0.5, right: 1 };
  // Builds a component that shows the name of its own alignment, by which the test finds it. The
  // default size 20 is also the least the slider allows, so the knob starts at the left end.
  const words = (align: string) => ({
    data: {
      ...{ size: { default: 20 }, width: { default: 300 }, letterSpacing: { default: 1 } },
      align: { default: align },
    },
    fields: [{ type: 'size', name: 'size', subject: '文字大小', min: 20, max: 120 }],
    html: `<touchable><div style="width:{width}"><span style="font-size:{size};text-align:{align}">${align}</span></div></touchable>`,
  });
  const boxes = Object.keys(sides).map(
    (align, index) =>
      `<div style="position:absolute;left:40;top:${200 + 90 * index}"><component name="${align}"/></div>`,
  );
  const components = Object.fromEntries(Object.keys(sides).map((align) => [align, words(align)]));
  const template = { viewbox: { width: 375, height: 500 }, components, html: `<div>${boxes.join('')}</div>` };
  page = await app.openAs(2);
  await knowMarkupEditor(page);
  await openScreen(page, 'photoWorking', { template });

  for (const [align, side] of Object.entries(sides)) {
    const box = async () => (await written(align).boundingBox())!;
    await tap(written(align));
    await tap(item('大小'));
    await untilStill(page);
    const [before, track] = [await box(), (await page.getByRole('slider', { name: '文字大小' }).boundingBox())!];
    const ends = [track.x + 11, track.x + track.width - 11].map((x) => [x, track.y + track.height / 2] as const);
    const release = await drag(page, 'mouse', ends[0], ends[1]);
    // Measured while the mouse button is still down, because the text must keep its side during
    // the preview too.
    const large = await box();
    expect(large.height).toBeGreaterThan(2 * before.height);
    // A centred text at x = 160 with a width of 60 has its middle at 190. Grown to a width of 200,
    // it must begin at 90. With 0 digits, toBeCloseTo accepts a difference below 0.5.
    expect(large.x + side * large.width).toBeCloseTo(before.x + side * before.width, 0);
    await release();
    // Drags the knob back to the least size and releases it at once. Position and frame must then
    // be the former ones, without an undo.
    await (
      await drag(page, 'mouse', ends[1], ends[0])
    )();
    await untilStill(page);
    const after = await box();
    for (const length of ['x', 'y', 'width', 'height'] as const) expect(after[length]).toBeCloseTo(before[length], 0);
    await page.mouse.click(200, 80);
  }
});

it('keeps the text of an enlarged date on the page, though its drawing is designed wider', async () => {
  page = await app.openAs(2);
  await knowMarkupEditor(page);
  const template = { viewbox: { width: 375, height: 500 }, html: '<div>{elements}</div>' };
  await openScreen(page, 'photoWorking', { template, elements: [Date4] });
  await tap(written('宜'));
  await tap(item('大小'));
  await untilStill(page);
  const track = (await page.getByRole('slider', { name: '组件大小' }).boundingBox())!;
  const before = (await written('宜').boundingBox())!;
  await page.mouse.click(track.x + track.width / 2, track.y + track.height / 2);
  await untilStill(page);
  const [after, shown] = [(await written('宜').boundingBox())!, (await canvas().boundingBox())!];
  expect(after.width).toBeGreaterThan(2 * before.width);
  // The drawing may reach beyond the canvas when it is enlarged, but its text must not begin left
  // of the canvas edge.
  expect(after.x).toBeGreaterThanOrEqual(shown.x);
});

it.each(['尺素', '红笺'])('shows a longer title of the template %s above the date', async (name) => {
  page = await app.openAs(2);
  await knowMarkupEditor(page);
  const { content } = designs.find((template) => template.name === name)!;
  await openScreen(page, 'photoWorking', { template: content });
  // Matches the title both before and after the edit, since the new text also begins with 万事胜意.
  // The same locator therefore serves for both measurements.
  const title = written(/^(见字如面|万事胜意)/);
  const date = written(/^二零|年 .*月 .*日$/);
  const before = (await title.boundingBox())!;
  await tap(title);
  await tap(title);
  await words().fill('万事胜意阖家欢乐');
  await untilStill(page);
  const [after, below] = [(await title.boundingBox())!, (await date.boundingBox())!];
  expect(after.height).toBeGreaterThan(1.5 * before.height);
  // The bottom of the grown title may pass the top of the date by less than one point, which
  // allows for rounding.
  expect(after.y + after.height).toBeLessThan(below.y + 1);
});
