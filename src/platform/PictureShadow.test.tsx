import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Image } from 'react-native';

import { capture } from './capture';
import { nothingToCome, ToCome } from './ComingPicture';
import { PictureShadow } from './PictureShadow';
import type { PictureShadowProps } from './PictureShadow.types';
import { system } from './system';

jest.mock('./capture', () => ({ capture: { view: jest.fn() } }));
const view = jest.mocked(capture.view);

const shadow = { radius: 9, offsetX: 4, offsetY: 6, color: '#000000' };
const element = (uri: string, width: number, more?: Partial<PictureShadowProps['shadow']>) => (
  <PictureShadow
    picture={{ source: { uri }, resizeMode: 'cover', pixels: { width, height: 80 }, style: { width, height: 80 } }}
    shadow={{ ...shadow, ...more }}
  />
);
const rest = () => act(() => jest.advanceTimersByTimeAsync(100));
const drawn = () => screen.UNSAFE_getAllByType(Image).map(({ props }) => props);

it('updates the shadow with the picture, and keeps the last snapshot when a new one fails', async () => {
  jest.useFakeTimers();
  view.mockImplementation(async () => ({ uri: `/snapshot${view.mock.calls.length}.png`, width: 1, height: 1 }));
  render(element('/a.jpg', 100));
  await rest();
  expect(view).not.toHaveBeenCalled();

  fireEvent(screen.UNSAFE_getByType(Image), 'loadEnd');
  await rest();
  expect(drawn()[1]).toMatchObject({ source: { uri: '/snapshot1.png' }, tintColor: '#000000', blurRadius: 9 });

  // Changing only the shadow needs no new snapshot of the picture. All steps of a pinch together need a single one.
  screen.rerender(element('/a.jpg', 100, { offsetX: 20, color: null }));
  await rest();
  expect(view).toHaveBeenCalledTimes(1);
  for (const width of [110, 120, 130]) screen.rerender(element('/a.jpg', width));
  await rest();
  expect(view).toHaveBeenCalledTimes(2);
  expect(drawn()[1].source).toEqual({ uri: '/snapshot2.png' });

  view.mockRejectedValueOnce(new Error('no memory'));
  screen.rerender(element('/b.jpg', 130));
  await rest();
  expect(drawn()[1].source).toEqual({ uri: '/snapshot2.png' });
});

it('does not load the picture at full resolution for its shadow', () => {
  jest.replaceProperty(system, 'os', 'android');
  const toCome = nothingToCome();
  render(<ToCome value={toCome}>{element('/a.jpg', 4160)}</ToCome>);
  expect(toCome.shrunkPictures.size).toBe(0);
});

it.each(['load', 'error'])('delays the capture of the canvas until the snapshot fires "%s" or fails', async (end) => {
  jest.useFakeTimers();
  const { drawingsToCome, ...others } = nothingToCome();
  const shown = (uri: string) => <ToCome value={{ ...others, drawingsToCome }}>{element(uri, 100)}</ToCome>;
  view.mockResolvedValueOnce({ uri: '/snapshot.png', width: 1, height: 1 });
  render(shown('/a.jpg'));
  fireEvent(screen.UNSAFE_getByType(Image), 'loadEnd');
  await rest();
  expect(drawingsToCome.size).toBe(1);
  fireEvent(screen.UNSAFE_getAllByType(Image)[1], end);
  expect(drawingsToCome.size).toBe(0);

  view.mockRejectedValueOnce(new Error('no memory'));
  screen.rerender(shown('/b.jpg'));
  expect(drawingsToCome.size).toBe(1);
  await rest();
  expect(drawingsToCome.size).toBe(0);
});
