/*
 * Exercises the lookup of built-in fonts, the loading of downloaded ones and the stored text
 * scale, with files, font registration and key-value storage mocked. Lookups are compared with
 * `toBe`, because it matters whether the caller gets the built-in record, a cached one or its own
 * object back. `Fonts.loadedFonts` and `globalThis.fontScale` outlive a test: the fonts are
 * emptied before each one, and the scale test sets the scale itself.
 */
import { files } from '@/platform/files';
import { fontLoader } from '@/platform/fontLoader';
import { keyValue } from '@/platform/keyValue';

import { Constants } from './Constants';
import { Fonts } from './Fonts';

jest.mock('@/platform/files', () => ({ files: { documentPath: '/documents', exists: jest.fn() } }));
jest.mock('@/platform/fontLoader', () => ({ fontLoader: { register: jest.fn() } }));
jest.mock('@/platform/keyValue', () => ({ keyValue: { getItem: jest.fn(), setItem: jest.fn() } }));

const exists = jest.mocked(files.exists);
const register = jest.mocked(fontLoader.register);
const getItem = jest.mocked(keyValue.getItem);
const setItem = jest.mocked(keyValue.setItem);

const song = {
  id: 20,
  name: '宋体',
  file: 'a1b2.ttf',
  type: 'ttf',
  locale: 'traditional',
  url: 'https://a.test/a1b2.ttf',
} as const;

beforeEach(() => {
  // Removes implementations as well as recorded calls, so a test has to set up the answers it
  // needs.
  jest.resetAllMocks();
  // A font left from an earlier test would make `loadFont` return early, without calling `exists`
  // or `register`.
  Fonts.loadedFonts = {};
});

test('finds built-in fonts by key, without a file', async () => {
  const sealFont = Fonts.getFont('Zhuanti');
  expect(sealFont).toMatchObject({ id: 0, family: 'HYj1gf', isLocal: true });
  // Plain objects inherit `constructor`, so a lookup without `Object.hasOwn` would find a function
  // instead of falling back to the default font.
  for (const unknown of ['Heiti', 'constructor']) expect(Fonts.getFont(unknown)).toBe(Fonts.getDefaultFont());
  expect(Fonts.getFont(song)).toBe(song);
  const theirs = { id: 'Theirs', name: 'Quillet', family: 'Theirs', isLocal: true, fontName: 'Shouji' };
  expect(Fonts.getLoadedFont(theirs)).toBe(Fonts.getFonts().Shouji);
  // The family is current here, but the record lacks `traditionalChinese`, which is enough for the
  // built-in record to replace it.
  const earlier = { id: 'HYj1gf', name: 'Quillet', family: 'HYj1gf', isLocal: true, fontName: 'Zhuanti' };
  expect(Fonts.getLoadedFont(earlier)).toBe(sealFont);
  const traditional = { ...Fonts.getDefaultFont(), fontName: 'default', traditionalChinese: true };
  expect(Fonts.getLoadedFont(traditional)).toBe(traditional);
  const named = { name: 'Quillet', family: 'Ma Shan Zheng' } as never;
  expect(Fonts.getLoadedFont(named)).toBe(named);
  expect(await Fonts.loadFont(Fonts.getDefaultFont())).toBe(Fonts.getDefaultFont());
  expect(await Fonts.loadFont(Fonts.getFonts().Zhuanti)).toBe(sealFont);
  expect(exists).not.toHaveBeenCalled();
});

test('registers a downloaded font only once', async () => {
  exists.mockResolvedValue(true);
  register.mockResolvedValue('宋体 1');
  const loaded = await Fonts.loadFont(song);
  expect(register).toHaveBeenCalledWith('宋体 a1b2.ttf', `${Constants.cachePath}/fonts/a1b2.ttf`, 'ttf');
  expect(loaded).toMatchObject({ ...song, family: '宋体 1', traditionalChinese: true });
  expect(await Fonts.loadFont(song)).toBe(loaded);
  expect(register).toHaveBeenCalledTimes(1);
});

test('loads a newer file of a font in addition to the file that existing works use', async () => {
  exists.mockResolvedValue(true);
  // The family equals the requested name, so the two files give '宋体 a1b2.ttf' and '宋体 c3d4.ttf'.
  register.mockImplementation(async (name) => name);
  const newer = { ...song, file: 'c3d4.ttf' };
  await Fonts.loadFont(song);
  // Both records have id 20, but loaded fonts are found by file name.
  expect(Fonts.getLoadedFont(newer)).toBeUndefined();
  await Fonts.loadFont(newer);
  expect(Fonts.getLoadedFont(newer)!.family).not.toBe(Fonts.getLoadedFont(song)!.family);
});

test('does not mark a missing or unreadable font as loaded', async () => {
  exists.mockResolvedValueOnce(false);
  await expect(Fonts.loadFont(song)).rejects.toThrow("font doesn't exists");
  exists.mockResolvedValue(true);
  register.mockResolvedValueOnce('');
  await expect(Fonts.loadFont(song)).rejects.toThrow('font load error');
  register.mockRejectedValueOnce(new Error('broken'));
  await expect(Fonts.loadFont(song)).rejects.toThrow('broken');
  // All three failures happen before `loadFont` stores the record, so a later call can try again.
  expect(Fonts.loadedFonts).toEqual({});
});

test.each(['../secret.ttf', 'a/b.ttf', '..', '', undefined])('never looks for a font file named %j', async (file) => {
  // Since `exists` would answer true, the false result must come from the name check, which runs
  // first.
  exists.mockResolvedValue(true);
  expect(await Fonts.checkFont({ file })).toMatchObject({ result: false });
  expect(exists).not.toHaveBeenCalled();
});

test('applies the text scale immediately and after a restart', async () => {
  setItem.mockResolvedValue();
  Fonts.setFontScale(1.15);
  expect(globalThis.fontScale).toBe(1.15);
  // Hands back the very string that `setFontScale` stored, read when `getItem` is called.
  getItem.mockImplementation(async () => setItem.mock.calls[0][1]);
  globalThis.fontScale = 1;
  expect(await Fonts.getFontScale()).toEqual({ fontScale: 1.15 });
  expect(globalThis.fontScale).toBe(1.15);

  // A failed read counts as no stored scale, and the resulting 1 replaces the 1.15 in the global.
  getItem.mockRejectedValue(new Error('disk'));
  expect(await Fonts.getFontScale()).toEqual({ fontScale: 1 });
  expect(globalThis.fontScale).toBe(1);
});
