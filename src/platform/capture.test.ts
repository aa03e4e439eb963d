/*
 * Checks the file address and the size that a capture ends up with, using fakes for the
 * screenshot, measuring and renaming.
 */
import { PixelRatio } from 'react-native';
import { captureRef } from 'react-native-view-shot';

import { capture } from './capture';
import { files } from './files';

jest.mock('react-native-view-shot', () => ({ captureRef: jest.fn() }));
jest.mock('./pictures', () => ({ pictures: { measure: async () => ({ width: 3, height: 4 }) } }));
jest.mock('./files', () => ({ files: { cachePath: 'file:///cache/quillet', move: jest.fn(async () => undefined) } }));

const kitFile = 'file:///cache/ReactNative-snapshot-image7.jpg';
const ownFile = /^file:\/\/\/cache\/quillet\/pictures\/Quillet-.*\.jpg$/;

it('accepts a captured file without "file://" in its address', async () => {
  jest.mocked(captureRef).mockResolvedValue('/tmp/ReactNative/7.png');
  await capture.view(1);
  expect(files.move).toHaveBeenLastCalledWith(
    'file:///tmp/ReactNative/7.png',
    expect.stringMatching(/Quillet-.*\.png$/),
  );
});

it("renames captured files after the app, and keeps a file that can't be renamed", async () => {
  // The default format is PNG, yet the new name ends in ".jpg", because the ending follows the
  // captured file.
  jest.mocked(captureRef).mockResolvedValue(kitFile);
  expect(await capture.view(1)).toEqual({ uri: expect.stringMatching(ownFile), width: 3, height: 4 });

  jest.mocked(files.move).mockRejectedValueOnce(new Error('full'));
  expect((await capture.view(1)).uri).toBe(kitFile);
});

it('limits the length of a picture to what iPhones can draw', async () => {
  // The longest side may have 8000 pixels, so both sides are scaled by 8000 / 16,000 = 0.5.
  // `captureRef` still returns the file that the previous test has set.
  await capture.view(1, { width: 1000, height: 16_000 });
  // The size is passed in points on iOS, so multiplying by the pixel ratio gives pixels again.
  const { width, height } = jest.mocked(captureRef).mock.lastCall![1]!;
  expect([width, height].map((points) => points! * PixelRatio.get())).toEqual([500, 8000]);
});
