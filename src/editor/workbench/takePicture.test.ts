/*
 * Checks that `takePicture` captures the canvas only when everything it shows is ready: drawings
 * that are still to come, and fonts that have arrived since the last change. Each test first
 * mounts `usePreparedPicture` and lets 5 seconds of fake time pass, then changes the conditions
 * and takes the picture.
 */
import { renderHook } from '@testing-library/react-native';

import { capture } from '@/platform/capture';
import { Fonts } from '@/services/Fonts';

import { CanvasEditor } from '../photo/canvas/CanvasEditor';
import { createArtText } from '../photo/kinds/artText/record';
import { takePicture, usePreparedPicture } from './takePicture';

it('waits for the shadow of a photo that loaded after the last change', async () => {
  jest.useFakeTimers();
  const view = jest.spyOn(capture, 'view').mockResolvedValue({ uri: 'a.jpg', width: 100, height: 100 });
  const canvas = new CanvasEditor({ width: 100, height: 100, components: [] });
  renderHook(() => usePreparedPicture(canvas, true));
  await jest.advanceTimersByTimeAsync(5000);

  // Forgets captures made during the preparation, so the count below covers `takePicture` alone.
  view.mockClear();
  // While this set has an entry, a drawing is unfinished and no capture may happen.
  canvas.drawingsToCome.add('shadow');
  // The promise is awaited only after the clock has been advanced, because fake timers don't run
  // by themselves and an immediate `await` could wait forever.
  const taken = takePicture(canvas);
  await jest.advanceTimersByTimeAsync(20);
  expect(view).not.toHaveBeenCalled();
  canvas.drawingsToCome.clear();
  await jest.advanceTimersByTimeAsync(1000);
  await taken;
  expect(view).toHaveBeenCalledTimes(1);
  jest.useRealTimers();
});

it('renders text in a font that was downloaded after the last change', async () => {
  jest.useFakeTimers();
  // Records the order of events and is never cleared, so the final comparison also proves that no
  // picture was taken while the font was missing.
  const happened: string[] = [];
  const font = { id: 66, name: '小薇', file: 'a.ttf', family: '小薇', traditionalChinese: false };
  const check = jest.spyOn(Fonts, 'checkFont').mockResolvedValue({ result: false, fontPath: '' });
  jest.spyOn(Fonts, 'loadFont').mockImplementation(async () => {
    happened.push('font');
    return (Fonts.loadedFonts[font.file] = font);
  });
  // Only watched at first. Frames are recorded from the point where the implementation is replaced
  // below, so those of the preparation don't count.
  const frame = jest.spyOn(globalThis, 'requestAnimationFrame');
  jest.spyOn(capture, 'view').mockImplementation(async () => {
    happened.push('picture');
    return { uri: 'a.jpg', width: 100, height: 100 };
  });
  const text = createArtText();
  const canvas = new CanvasEditor({ width: 100, height: 100, components: [{ ...text, data: { ...text.data, font } }] });
  renderHook(() => usePreparedPicture(canvas, true));
  await jest.advanceTimersByTimeAsync(5000);

  // From here on the font counts as downloaded, without any change to the document.
  check.mockResolvedValue({ result: true, fontPath: '' });
  frame.mockImplementation((draw) => {
    happened.push('drawing');
    draw(0);
    return 0;
  });
  const taken = takePicture(canvas);
  await jest.advanceTimersByTimeAsync(5000);
  await taken;
  // A picture before the drawing would still show the text in the default font.
  expect(happened).toEqual(['font', 'drawing', 'picture']);
  jest.useRealTimers();
});
