import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { createRef } from 'react';

import type { Navigator } from '@/services/navigation/Navigator';

import type { CanvasEditor } from '../canvas/CanvasEditor';
import type { PhotoDocument } from '../document/types';
import { EditorToolbar } from './EditorToolbar';

const page: PhotoDocument = { width: 300, height: 200, components: [] };
const canvas = { onAddComponent: jest.fn(), onAddImage: jest.fn(), onCanvasChange: jest.fn(), setMaskLayer: jest.fn() };
const navigator = { push: jest.fn() };

function draw() {
  globalThis.post = jest.fn(async (): Promise<any> => ({ list: [{ id: 7, parameter: 'https://a.test/7.png' }] }));
  const toolbar = createRef<EditorToolbar>();
  const props = { navigator: navigator as unknown as Navigator, canvas: () => canvas as unknown as CanvasEditor };
  const view = render(<EditorToolbar ref={toolbar} page={page} {...props} />);
  const redraw = (changed: PhotoDocument) => view.rerender(<EditorToolbar ref={toolbar} page={changed} {...props} />);
  return { toolbar: toolbar.current!, redraw };
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

it('is in use while the new text is selected, or until its sheet or the panel of a component ends it', async () => {
  const { toolbar } = draw();
  fireEvent.press(screen.getByText('加字'));
  expect(canvas.onAddComponent).toHaveBeenCalledWith(expect.objectContaining({ type: 'art-text' }));
  expect(toolbar.isOpened()).toBe(true);
  EventEmitter.emit('pe-reset-canvas');
  expect(toolbar.isOpened()).toBe(false);

  await act(async () => fireEvent.press(screen.getByText('构图')));
  EventEmitter.emit('pe-reset-canvas');
  expect(toolbar.isOpened()).toBe(true);
  act(() => EventEmitter.emit('pe-show-editor', <></>));
  expect(toolbar.isOpened()).toBe(false);
});

it('adds the picture that is picked', () => {
  draw();
  fireEvent.press(screen.getByText('加图'));
  const [route, params] = navigator.push.mock.lastCall!;
  expect([route, params.from]).toEqual(['imagePicker', 'template']);
  const picture = { uri: 'a.jpg', width: 1, height: 1 };
  params._parent.selectImage(picture, { recommend: '#fff' });
  expect(canvas.onAddImage.mock.lastCall).toEqual([picture]);
});

it("keeps a mask's colour when its shape changes, and cuts the canvas to a ratio", async () => {
  const { redraw } = draw();
  await act(async () => fireEvent.press(screen.getByText('构图')));
  redraw({ ...page, maskLayer: { color: '#c04633' } });
  fireEvent.press(screen.getByLabelText('形状7'));
  expect(canvas.setMaskLayer).toHaveBeenLastCalledWith({ maskLayer: { id: 7, parameter: 'https://a.test/7.png', color: '#c04633' } });

  fireEvent.press(screen.getByText('比例'));
  fireEvent.press(screen.getByText('1:1'));
  expect(canvas.onCanvasChange).toHaveBeenLastCalledWith({ canvasId: 2, width: 200, height: 200 }, true);
});
