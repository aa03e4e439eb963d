/*
 * Tests resizing and base64 reading with the platform's file and picture modules mocked, so no
 * real image is touched. The callbacks of both helpers are wrapped in promises, which lets a test
 * await success or failure.
 */
import { files } from '@/platform/files';
import { pictures } from '@/platform/pictures';

import { getImageBase64, resizeImage, type ResizeOptions } from './pictures';

// `isLocal` is a plain function, so `resetAllMocks` leaves it alone, unlike the `jest.fn()` mocks.
jest.mock('@/platform/files', () => ({ files: { isLocal: () => false, readBase64: jest.fn() } }));
jest.mock('@/platform/pictures', () => ({ pictures: { measure: jest.fn(), resize: jest.fn(), cache: jest.fn() } }));

const resizer = jest.mocked(pictures);

function resize(options: Partial<ResizeOptions>) {
  return new Promise((onCroppedDone, onCroppedError) =>
    resizeImage({ uri: 'file:///a.jpg', onCroppedDone, onCroppedError, ...options }),
  );
}

beforeEach(() => {
  jest.resetAllMocks();
  // The reset also clears results, so this one is set again before each test. Its size of 1 by 1
  // differs from every expected size, which shows that the reported size is calculated.
  resizer.resize.mockResolvedValue({ uri: 'file:///small.jpg', width: 1, height: 1 });
});

// The longer side is limited to 1200 unless `resizeSize` is given: 3000 by 2000 becomes 1200 by
// 800. Smaller pictures keep their size, but `editorMode` enlarges them to the limit.
test.each([
  [
    { width: 3000, height: 2000 },
    { width: 1200, height: 800 },
  ],
  [
    { width: 600, height: 400 },
    { width: 600, height: 400 },
  ],
  [
    { width: 600, height: 400, editorMode: true },
    { width: 1200, height: 800 },
  ],
  [
    { width: 400, height: 600, resizeSize: 300 },
    { width: 200, height: 300 },
  ],
])('reports a picture of %j as %j after resizing', async (options, size) => {
  expect(await resize(options)).toEqual({ uri: 'file:///small.jpg', ...size });
});

test('measures a picture of unknown size, downloads a remote one, and reports failures', async () => {
  resizer.measure.mockResolvedValueOnce({ width: 2400, height: 1200 });
  resizer.cache.mockResolvedValueOnce('file:///cached.jpg');
  expect(await resize({ uri: 'https://pictures.test/a.jpg' })).toMatchObject({ width: 1200, height: 600 });
  expect(resizer.resize.mock.calls[0][0]).toBe('file:///cached.jpg');

  const failure = new Error('no picture');
  resizer.measure.mockRejectedValueOnce(failure);
  // No size is given, so the failure comes from measuring. The last case passes a size and
  // therefore gets as far as resizing.
  await expect(resize({})).rejects.toBe(failure);
  resizer.resize.mockRejectedValueOnce(failure);
  await expect(resize({ width: 1, height: 1 })).rejects.toBe(failure);
});

test('removes the prefix of two kinds of data URLs, and reads other pictures from their files', async () => {
  const read = jest.mocked(files.readBase64).mockResolvedValue('Zg==');
  const base64 = (uri: string) => new Promise((success, error) => getImageBase64({ uri, success, error }));
  expect(await base64('data:image/png;base64,AA==')).toBe('AA==');
  // The JPEG address comes back whole, so a result can still carry its prefix.
  expect(await base64('data:image/jpeg;base64,AA==')).toBe('data:image/jpeg;base64,AA==');
  expect(await base64('file:///a.jpg')).toBe('Zg==');
  read.mockRejectedValue(new Error('gone'));
  await expect(base64('file:///a.jpg')).rejects.toThrow('gone');
});
