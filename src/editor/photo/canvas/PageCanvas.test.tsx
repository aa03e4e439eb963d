/*
 * Renders a page around a real canvas object and checks what outlives the views, which pictures
 * the canvas waits for, and when the progress of a photo goes away. The canvas is created outside
 * the rendered tree, so the tests can change it directly and read its state after the views have
 * reacted. Time is simulated: loading only moves on when a test advances the timers.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Animated, Image } from 'react-native';

import type { DocumentComponent } from '../document/types';
import { CanvasEditor } from './CanvasEditor';
import { PageCanvas } from './PageCanvas';

jest.useFakeTimers();
// Animations with the native driver need native views, which don't exist in this test.
jest.spyOn(Animated, 'timing').mockReturnValue({ start: () => undefined } as unknown as Animated.CompositeAnimation);

// Unmounting ends the selection through the cleanup of the page's effect. The steps belong to the
// canvas object, so a second rendering with the same object can still undo and redo them.
it('shows a page again without a selection, but with its undo history', () => {
  const canvas = new CanvasEditor({ width: 1080, height: 1440, components: [] });
  const first = render(<PageCanvas canvas={canvas} />);
  act(() => canvas.onAddSentence({ content: '床前明月光' }));
  first.unmount();
  expect(canvas.state.selectedId).toBe('');

  render(<PageCanvas canvas={canvas} />);
  fireEvent.press(screen.getByLabelText('撤销'));
  expect(canvas.state.document.components).toEqual([]);
  fireEvent.press(screen.getByLabelText('重做'));
  expect(canvas.state.document.components).toHaveLength(1);
});

it('lists all pictures that have to be loaded', async () => {
  const box = { width: 100, height: 100 };
  const uri = (name: string) => `https://pictures/${name}`;
  // The address stands in a different place depending on the type: in the data, on the record
  // itself for the code, or as a background for the bubble. One maskImage holds two addresses
  // joined by a comma, and both are expected below.
  const components = [
    { type: 'image', isDefault: true, data: { uri: uri('photo'), maskImage: `${uri('corner')},${uri('frame')}` } },
    { type: 'qr', uri: uri('code'), data: {} },
    { type: 'date', dateType: 'Date1', data: { uri: uri('date') } },
    { type: 'signature', signatureType: 'Signature1', data: { uri: uri('signature') } },
    { type: 'line', data: { uri: uri('line') } },
    { type: 'dialogue', data: { backgroundImage: uri('bubble') }, containerStyle: box },
  ].map((record, at) => ({ id: String(at), style: box, viewbox: box, ...record })) as DocumentComponent[];
  // The background and the mask belong to the document and not to a component, but they must be
  // waited for as well.
  const canvas = new CanvasEditor({
    ...{ width: 1080, height: 1440, components },
    backgroundImage: uri('paper'),
    maskLayer: { parameter: uri('mask') },
  });
  render(<PageCanvas canvas={canvas} />);
  await act(() => jest.advanceTimersByTimeAsync(1000));
  // The set counts an address once even if several views wait for it, and sorting makes the order
  // of loading irrelevant.
  const names = new Set([...canvas.picturesToCome].map(({ address }) => address.replace('https://pictures/', '')));
  expect([...names].sort()).toEqual([
    ...['bubble', 'code', 'corner', 'date', 'frame', 'line', 'mask', 'paper', 'photo', 'signature'],
  ]);
});

it.each([
  ['the device', 'file:///gone.jpg'],
  ['the server', 'https://pictures/gone.jpg'],
])('shows the progress of a photo that is loading, and hides it if %s no longer has the photo', async (_, uri) => {
  jest.spyOn(globalThis, 'fetch').mockResolvedValue({ status: 404 } as Response);
  const photo = { id: 'a', type: 'image', isDefault: true, data: { uri }, style: {} };
  const canvas = new CanvasEditor({ width: 1080, height: 1440, components: [photo as DocumentComponent] });
  render(<PageCanvas canvas={canvas} />);
  // The async variant also lets promises settle between the timers, which the mocked fetch needs.
  const pass = () => act(() => jest.advanceTimersByTimeAsync(1000));
  await pass();
  expect(screen.queryByText(/%$/)).toBeTruthy();
  // Both addresses contain "gone", so this finds the photo among all rendered images; the error is
  // what its native view would report.
  fireEvent(
    screen.UNSAFE_getAllByType(Image).find(({ props }) => /gone/.test(props.source.uri))!,
    'error',
  );
  await pass();
  expect(screen.queryByText(/%$/)).toBeNull();
});
