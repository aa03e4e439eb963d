/*
 * Tests the toolbar together with a real `CanvasEditor`, so that presses are checked by the state
 * they leave in the canvas. `draw` makes a new canvas for each test and has to run first; the
 * tests then press tools or call the canvas directly. Requests, navigation and animations are
 * replaced by stubs.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Animated } from 'react-native';

import type { Navigator } from '@/services/navigation/Navigator';

import { BenchContext, useStateOf } from '../../workbench/bench';
import { CanvasEditor } from '../canvas/CanvasEditor';
import type { PhotoDocument } from '../document/types';
import { EditorToolbar } from './EditorToolbar';

/**
 * The height is the side of the square that the last test expects for 1:1.
 */
const page: PhotoDocument = { width: 300, height: 200, components: [] };
const navigator = { push: jest.fn() };
let canvas: CanvasEditor;

function draw() {
  // Each request is answered with this one shape, whose tile is found by its label 形状7.
  globalThis.post = jest.fn(async (): Promise<any> => ({ list: [{ id: 7, parameter: 'https://a.test/7.png' }] }));
  canvas = new CanvasEditor(page);
  // Subscribes to the document, so that the toolbar gets a new `page` after each change. With a
  // fixed page, the mask tile wouldn't see the colour that it has to keep.
  function Toolbar() {
    const document = useStateOf(canvas, (state) => state.document);
    return <EditorToolbar page={document} navigator={navigator as unknown as Navigator} canvas={() => canvas} />;
  }
  // The bench and the canvas are the same object here, so a tool opened on the canvas opens its
  // sheet in the toolbar.
  render(
    <BenchContext value={canvas}>
      <Toolbar />
    </BenchContext>,
  );
}

beforeEach(() => {
  jest.useFakeTimers();
  // The stubbed animation never runs and never reports its end.
  jest.spyOn(Animated, 'timing').mockReturnValue({ start: () => undefined } as unknown as Animated.CompositeAnimation);
});
afterEach(() => jest.useRealTimers());

it('closes the open sheet when another tool or the panel of a component opens', async () => {
  draw();
  // The asynchronous `act` lets the answer to the request for shapes arrive before the test goes
  // on.
  await act(async () => fireEvent.press(screen.getByText('构图')));
  expect(screen.getByText('比例')).toBeVisible();
  act(() => canvas.openTool('新建文字'));
  expect(screen.getByText('竖排文本')).toBeVisible();
  act(() => canvas.openPanel({ draw: () => null }));
  expect(canvas.state.tool).toBeUndefined();
});

it('adds the picture that the user picks', () => {
  draw();
  fireEvent.press(screen.getByText('加图'));
  const [route, params] = navigator.push.mock.lastCall!;
  expect([route, params.from]).toEqual(['imagePicker', 'template']);
  const picture = { uri: 'a.jpg', width: 1, height: 1 };
  // The test plays the part of the picker, which hands its result back through `_parent`.
  params._parent.selectImage(picture, { recommend: '#fff' });
  expect(canvas.state.document.components).toMatchObject([{ type: 'image', data: { uri: 'a.jpg' } }]);
});

it("keeps a mask's colour when its shape changes, and changes the proportions of the canvas", async () => {
  draw();
  await act(async () => fireEvent.press(screen.getByText('构图')));
  // The colour is set before the shape is pressed, since the tile copies it from the page.
  act(() => canvas.setMaskLayer({ maskLayer: { color: '#c04633' } }));
  fireEvent.press(screen.getByLabelText('形状7'));
  expect(canvas.state.document.maskLayer).toEqual({ id: 7, parameter: 'https://a.test/7.png', color: '#c04633' });

  fireEvent.press(screen.getByText('比例'));
  fireEvent.press(screen.getByText('1:1'));
  expect(canvas.state.document).toMatchObject({ canvasId: 2, width: 200, height: 200 });
});
