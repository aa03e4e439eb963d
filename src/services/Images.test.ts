/*
 * Checks how pictures get their Base64 content, how iOS photo addresses are rewritten and how
 * dominant colours are chosen. Resizing and file reading are mocked with fixed results. The
 * `system` mock starts empty, and the address test sets its `os` before each case, which works
 * because `resolveAsset` reads it on each call.
 */
import { files } from '@/platform/files';
import { pictures } from '@/platform/pictures';
import { system } from '@/platform/system';

import { Images } from './Images';

jest.mock('@/platform/system', () => ({ system: {} }));
jest.mock('@/platform/files', () => ({ files: { readBase64: jest.fn(async () => 'QUJD') } }));
jest.mock('@/platform/pictures', () => ({ pictures: { resize: jest.fn(async () => ({ uri: 'small.jpg' })) } }));
jest.mock('@/platform/album', () => ({ album: {} }));

test('returns a smaller copy with its content, unless `skipBase64` is set', async () => {
  expect(await Images.resizeImage({ uri: 'photo.jpg' })).toEqual({ uri: 'small.jpg', base64: 'QUJD' });
  expect(pictures.resize).toHaveBeenCalledWith('photo.jpg', { maxSide: 1200, format: 'JPEG', quality: 80 });
  expect(await Images.resizeImage({ uri: 'photo.jpg', skipBase64: true })).toEqual({ uri: 'small.jpg' });
});

test('returns a "data:" URL as the content of the picture', async () => {
  // Clears the calls recorded by the resize test but keeps the mocked content; otherwise the last
  // expectation would fail.
  jest.mocked(files.readBase64).mockClear();
  const picture = { uri: 'data:image/png;base64,QUJD' };
  expect(await Images.getImageBase64(picture)).toBe(picture);
  expect(picture).toHaveProperty('base64', picture.uri);
  expect(files.readBase64).not.toHaveBeenCalled();
});

const id = '0A1B2C3D-0A1B-0A1B-0A1B-0A1B2C3D4E5F';
// The id has the 36 characters that the pattern requires. HEIC isn't among the known kinds, so the
// first case falls back to JPG.
test.each([
  ['ios', `ph://${id}/L0/001`, 'IMG_1.HEIC', `assets-library://asset/asset.JPG?id=${id}&ext=JPG`],
  ['ios', `ph://${id}/L0/001`, 'a.mov', `assets-library://asset/asset.MOV?id=${id}&ext=MOV`],
  ['ios', 'file:///a.png', 'a.png', 'file:///a.png'],
  ['android', `ph://${id}/L0/001`, 'a.mov', `ph://${id}/L0/001`],
])('%s: %s (%s)', (os, address, filename, resolved) => {
  Object.assign(system, { os });
  expect(Images.resolveAsset(address, filename)).toBe(resolved);
});

// Muted also has a population of 5, but 5 > 5 is false, so Vibrant stays recommended. The null
// swatch is skipped, and Other competes for the recommendation without getting a key of its own.
test('recommends the colour that covers most of the picture, or the first of several equals', () => {
  const palette = {
    Vibrant: { color: '#AABBCC', population: 5 },
    Muted: { color: '#112233', population: 5 },
    'Vibrant Dark': null,
    Other: { color: '#445566', population: 1 },
  };
  expect(Images.formatColorsAndroid(palette)).toEqual({ vibrant: '#aabbcc', muted: '#112233', recommend: '#aabbcc' });
  // Later entries overwrite earlier ones, so `muted` ends as '#2'.
  expect(Images.formatColorsIOS([{ muted: '#1' }, { muted: '#2', vibrant: '#3' }])).toEqual({
    muted: '#2',
    vibrant: '#3',
  });
});
