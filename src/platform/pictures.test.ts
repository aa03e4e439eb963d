import { copyAsync } from 'expo-file-system/legacy';
import { ImageManipulator } from 'expo-image-manipulator';

import { pictures } from './pictures';

jest.mock('./system', () => ({ system: { os: 'android' } }));
jest.mock('expo-file-system/legacy', () => ({ copyAsync: jest.fn(async () => undefined) }));
jest.mock('expo-image-manipulator', () => ({ ImageManipulator: { manipulate: jest.fn() }, SaveFormat: {} }));
// Android's image views report a downsampled size for large pictures.
jest.mock('react-native/Libraries/Image/Image', () => ({
  __esModule: true,
  default: { getSize: async () => ({ width: 2000, height: 1500 }) },
}));

const saveAsync = jest.fn(async () => ({ uri: 'file:///cut.jpg', width: 500, height: 500 }));
const crop = jest.fn();
/** The pictures that the phone has decoded and not released yet. */
let held: object[] = [];

function hold<Given extends object>(given: Given) {
  const one = { ...given, release: () => void (held = held.filter((other) => other !== one)) };
  held.push(one);
  return one;
}

beforeEach(() => {
  held = [];
  jest.mocked(ImageManipulator.manipulate).mockImplementation(() => {
    const picture = hold({ crop, renderAsync: async () => hold({ width: 4000, height: 3000, saveAsync }) });
    crop.mockReturnValue(picture);
    return picture as any;
  });
});

const corner = { x: 3000, y: 2000, width: 500, height: 500 };

it('crops a picture by its true size, not by the downsampled size that Android reports', async () => {
  expect(await pictures.measure('/photo.jpg')).toEqual({ width: 4000, height: 3000 });
  await pictures.crop('/photo.jpg', corner);
  expect(crop).toHaveBeenCalledWith({ originX: 3000, originY: 2000, width: 500, height: 500 });
  expect(held).toEqual([]);
});

it('releases all decoded pictures when one can’t be saved', async () => {
  saveAsync.mockRejectedValueOnce(new Error('no room'));
  await expect(pictures.crop('/photo.jpg', corner)).rejects.toThrow('no room');
  expect(held).toEqual([]);
});

it('edits bundled pictures, which are only names in Android’s release builds', async () => {
  jest.mocked(copyAsync).mockRejectedValueOnce(new Error('no room'));
  await expect(pictures.measure('assets_images_logo2')).rejects.toThrow('no room');
  jest.mocked(copyAsync).mockClear();
  await Promise.all([pictures.measure('assets_images_logo2'), pictures.crop('assets_images_logo2', corner)]);
  const [[{ from, to }], ...more] = jest.mocked(copyAsync).mock.calls;
  expect([from, more]).toEqual(['assets_images_logo2', []]);
  expect(to).toMatch(/^file:.*\/assets_images_logo2$/);
  expect(ImageManipulator.manipulate).toHaveBeenLastCalledWith(to);
});
