/*
 * Tests selecting, moving, scaling, rotating, copying and deleting components on the photo
 * editor's canvas with simulated input. The tests share one page, and before each of them the
 * template is opened again, which resets positions, selection and undo steps. They act at screen
 * positions that are converted from document positions, and then compare the state that `read`
 * fetches from the page's `editor.canvas`.
 */
import type { Page } from 'playwright-core';

import type { DocumentComponent, PhotoDocument } from '@/editor/photo/document/types';

import type * as Canvas from './canvasPage';
import { pinch } from './drag';
import { servePage, type ServedPage } from './servePage';
import { untilStill } from './untilStill';

declare const edit: typeof Canvas.edit;
declare const editor: typeof Canvas.editor;

const pixel = 'data:image/gif;base64,R0lGODlhAQABAIAAAP///wAAACwAAAAAAQABAAACAkQBADs=';

const component = (id: string, x: number, y: number, more: Partial<DocumentComponent>) =>
  ({
    id,
    type: 'image',
    data: { uri: pixel },
    position: { x, y },
    style: {},
    ...more,
  }) as DocumentComponent;

/** The canvas is shown at half its size on a screen with a pixel ratio of 2, so one point is four document pixels. */
const template: PhotoDocument = {
  width: 1440,
  height: 1440,
  backgroundColor: '#333',
  components: [
    component('left', 200, 200, { style: { width: 400, height: 200 } }),
    component('right', 800, 200, { style: { width: 400, height: 200 } }),
    component('text', 200, 900, {
      type: 'text',
      data: { text: '床前明月光' },
      style: { fontSize: 100, color: '#fff' },
    }),
  ],
};

let host: ServedPage;
let page: Page;

beforeAll(async () => {
  host = await servePage(`export * from './e2e/canvasPage'`);
  page = await host.open({ deviceScaleFactor: 2, hasTouch: true });
});
afterAll(() => host?.close());
beforeEach(async () => {
  // The template is serialized on its way to the browser, so edits in the page can't change the
  // object that the next test starts with.
  await page.evaluate((document) => edit(document), template);
  // The canvas is ready when it renders text.
  await untilStill(page);
});

/** Converts a position in the document to a position on the screen. */
const at = (x: number, y: number) => [15 + x / 4, 15 + y / 4] as const;

/**
 * The list of steps also contains the initial state, hence the subtraction: a document without
 * changes has 0 steps.
 */
const read = (id: string) =>
  page.evaluate((wanted) => {
    const { document: shown, steps, selectedId } = editor.canvas!.state;
    const found = shown.components.find((each) => each.id === wanted)!;
    return { ...found, steps: steps.length - 1, isSelected: selectedId === wanted };
  }, id);

/**
 * `x` and `y` are distances on the screen, not in the document. They count from the point 4 pixels
 * to the right of `from`, where the drag begins.
 */
async function drag(from: readonly [number, number], x: number, y: number) {
  await page.mouse.move(...from);
  await page.mouse.down();
  // The drag starts at the position where the mouse has moved too far for a click.
  const [left, top] = [from[0] + 4, from[1]];
  await page.mouse.move(left, top);
  for (let step = 1; step <= 10; step++) await page.mouse.move(left + (x * step) / 10, top + (y * step) / 10);
  await page.mouse.up();
}

const tap = (x: number, y: number) => page.mouse.click(...at(x, y));

test('a component is selected by a tap and moved by a drag, which re-renders no other component', async () => {
  // Nothing is selected yet, so this drag must leave the component where it is and add no undo
  // step.
  await drag(at(400, 300), 20, 30);
  expect(await read('left')).toMatchObject({ position: { x: 200, y: 200 }, steps: 0 });

  await tap(400, 300);
  const before = await page.evaluate(() => ({ ...editor.drawings }));
  await drag(at(400, 300), 20, 30);
  // One point on the screen is four units in the document: 200 + 20 × 4 = 280 and 200 + 30 × 4 =
  // 320.
  expect(await read('left')).toMatchObject({ position: { x: 280, y: 320 }, steps: 1, isSelected: true });
  const after = await page.evaluate(() => editor.drawings);
  expect([after.right, after.text]).toEqual([before.right, before.text]);

  // The distance alone would lead to 280 − 68 × 4 = 8. The expected 0 means that the component
  // snaps to the edge of the canvas when it is this close.
  await drag(at(480, 420), -68, 0);
  expect((await read('left')).position).toEqual({ x: 0, y: 320 });
  await tap(700, 1300);
  expect(await read('left')).toMatchObject({ isSelected: false, steps: 2 });
});

test('the wheel and a pinch scale the selected component about its centre, in one undo step, even beside it', async () => {
  await tap(400, 300);
  await page.mouse.wheel(0, -200);
  // The undo step isn't there as soon as the wheel event has been sent, so the test waits for it
  // before it reads the size.
  await page.waitForFunction(() => editor.canvas!.state.steps.length > 1);
  const { position, style, steps } = await read('left');
  expect([style.width! > 410, steps]).toEqual([true, 1]);
  // The centre before scaling was 200 + 400 / 2 = 400 and 200 + 200 / 2 = 300. Position and size
  // must change together to keep it.
  expect([position!.x + style.width! / 2, position!.y + style.height! / 2]).toEqual([
    expect.closeTo(400),
    expect.closeTo(300),
  ]);

  // The text has no width or height in its style, so its centre is measured on the screen instead.
  const centreOfText = async () => {
    const { x, y, width, height } = (await page.getByText('床前明月光').boundingBox())!;
    return [x + width / 2, y + height / 2];
  };
  const [x, y] = await centreOfText();
  await page.evaluate(() => editor.canvas!.select('text'));
  // The fingers touch the left component while the text is selected. The unchanged style of the
  // left one proves that the pinch applies to the selection and not to what lies under the
  // fingers.
  const lift = await pinch(page, at(300, 300), 100, 125);
  await untilStill(page);
  await lift();
  expect(await read('text')).toMatchObject({ style: { fontSize: 150 }, steps: 2 });
  expect((await read('left')).style).toEqual(style);
  expect(await centreOfText()).toEqual([expect.closeTo(x, 0), expect.closeTo(y, 0)]);
});

test('a trackpad pinch in Safari scales the selected component, too', async () => {
  await tap(400, 300);
  const before = (await read('left')).style.width!;
  await page.evaluate(() => {
    // The page was opened with touch support, which a computer with a trackpad doesn't report.
    Object.defineProperty(navigator, 'maxTouchPoints', { value: 0, configurable: true });
    // This is the screen position of (400, 300), the centre of the left component: 15 + 400 / 4 =
    // 115 and 15 + 300 / 4 = 90.
    const view = document.elementFromPoint(115, 90)!;
    const send = (type: string, scale: number) =>
      view.dispatchEvent(Object.assign(new MouseEvent(type, { bubbles: true, cancelable: true }), { scale }));
    // `dispatchEvent` returns false if a listener has prevented the default action. All three
    // events are sent before `every` looks at the results.
    const arePrevented = [send('gesturestart', 1), send('gesturechange', 1.05), send('gesturechange', 1.1)].every(
      (goesOn) => !goesOn,
    );
    if (!arePrevented) throw new Error('The page would be enlarged');
  });
  await page.waitForFunction(() => editor.canvas!.state.steps.length > 1);
  const { style, steps } = await read('left');
  expect([style.width! > before, steps]).toEqual([true, 1]);
});

test('the handles of a component rotate, nudge, copy and delete it', async () => {
  await tap(1000, 300);
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const { x, y } = (await button('旋转').boundingBox())!;
  // The handle is moved from the lower right corner to the lower left one, which rotates the component by 90 degrees.
  await drag([x + 11, y + 11], -76, 25);
  // The component measures 100 × 50 points on the screen. A quarter turn takes its corner from
  // (50, 25) to (−25, 50) relative to the centre, a move by (−75, 25). The drag is one point off,
  // and the angle must still be exactly 90.
  expect(await read('right')).toMatchObject({ rotate: 90, steps: 1 });

  await button('更多').click();
  await page.getByText('微调').click();
  await untilStill(page);
  for (let press = 0; press < 3; press++) await button('向右').click();
  const panelFoot = (await button('完成').boundingBox())!;
  expect(panelFoot.y + panelFoot.height).toBeCloseTo(843, 0);
  await button('撤销').last().click();
  // One undo takes back all three presses, so together they form a single step. The count stays at
  // 2 because undoing keeps the step in the list for the redo.
  expect(await read('right')).toMatchObject({ position: { x: 800, y: 200 }, rotate: 90, steps: 2 });
  await button('重做').last().click();
  expect((await read('right')).position).toEqual({ x: 803, y: 200 });

  await button('更多').click();
  await page.getByText('复制').click();
  // The original loses the selection to its copy, so the deletion below removes the copy and
  // leaves the three components of the template.
  expect(await read('right')).toMatchObject({ isSelected: false, steps: 3 });
  await button('删除').click();
  await button('确认').click();
  // The handles disappear with the deleted component; only then is the list of components read.
  await button('删除').waitFor({ state: 'detached' });
  const left = await page.evaluate(() => editor.canvas!.state.document.components.map(({ id }) => id));
  expect(left).toEqual(['left', 'right', 'text']);
});
