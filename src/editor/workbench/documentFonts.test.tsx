/*
 * Runs `useFont` and `loadFonts` against a simulated device. The mocks of `checkFont` and
 * `loadFont` both answer according to `onDisk`, and a successful load fills `Fonts.loadedFonts`,
 * which is emptied before each test.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import type { FontRecord } from '@/api/fonts';
import { Fonts } from '@/services/Fonts';

import { loadFonts, useFont } from './documentFonts';

const brush: FontRecord = { id: 66, name: '毛笔', file: 'brush.otf' };
let onDisk: boolean;

beforeEach(() => {
  Fonts.loadedFonts = {};
  onDisk = true;
  jest.spyOn(Fonts, 'checkFont').mockImplementation(async ({ file }) => {
    if (file === 'broken') throw new Error('no disk');
    return { result: onDisk, fontPath: '' };
  });
  jest.spyOn(Fonts, 'loadFont').mockImplementation(async (font) => {
    if (!onDisk) throw new Error("font doesn't exists");
    return (Fonts.loadedFonts[font.file!] = { ...font, family: 'Brush', traditionalChinese: false });
  });
});

it('re-renders a text when its font has loaded', async () => {
  // Each render passes a new copy of the record. The effect compares files, so the copies still
  // cause one load.
  const { result } = renderHook(() => useFont({ ...brush }));
  expect(result.current.family).toBe('Heiti SC');
  await waitFor(() => expect(result.current.family).toBe('Brush'));
  expect(Fonts.loadFont).toHaveBeenCalledTimes(1);
});

it('re-renders a text when its font has been downloaded', async () => {
  onDisk = false;
  const { result } = renderHook(() => useFont(brush));
  // Lets the first load fail and leave the map of running loads. Otherwise the event would only
  // join the failing promise.
  await act(async () => undefined);
  onDisk = true;
  await act(async () => EventEmitter.emit('font-downloaded-66', brush));
  expect(result.current.family).toBe('Brush');
});

it('returns each font that has to be downloaded once', async () => {
  const broken = { ...brush, id: 67, file: 'broken' };
  expect(await loadFonts([brush, { ...brush, id: 1, file: undefined }, broken])).toEqual([broken]);
  onDisk = false;
  const other = { ...brush, file: 'other.otf' };
  // `brush` was loaded by the call above, so it isn't missing although `onDisk` is now false.
  expect(await loadFonts([brush, other, { ...other }])).toEqual([other]);
});
