import { PixelRatio } from 'react-native';
import { captureRef } from 'react-native-view-shot';

import { capture } from './capture';
import { files } from './files';

jest.mock('react-native-view-shot', () => ({ captureRef: jest.fn() }));
jest.mock('./pictures', () => ({ pictures: { measure: async () => ({ width: 3, height: 4 }) } }));
jest.mock('./files', () => ({ files: { cachePath: 'file:///cache/quillet', move: jest.fn(async () => undefined) } }));

const kitFile = 'file:///cache/ReactNative-snapshot-image7.jpg';
const ownFile = /^file:\/\/\/cache\/quillet\/pictures\/Quillet-.*\.jpg$/;

it('answers an address also where the kit gives a path', async () => {
  jest.mocked(captureRef).mockResolvedValue('/tmp/ReactNative/7.png');
  await capture.view(1);
  expect(files.move).toHaveBeenLastCalledWith(
    'file:///tmp/ReactNative/7.png',
    expect.stringMatching(/Quillet-.*\.png$/),
  );
});

it("gives its files the app's name, and keeps a file that can't be renamed", async () => {
  jest.mocked(captureRef).mockResolvedValue(kitFile);
  expect(await capture.view(1)).toEqual({ uri: expect.stringMatching(ownFile), width: 3, height: 4 });

  jest.mocked(files.move).mockRejectedValueOnce(new Error('full'));
  expect((await capture.view(1)).uri).toBe(kitFile);
});

it('makes a long picture no longer than iPhones can draw', async () => {
  await capture.view(1, { width: 1000, height: 16_000 });
  const { width, height } = jest.mocked(captureRef).mock.lastCall![1]!;
  expect([width, height].map((points) => points! * PixelRatio.get())).toEqual([500, 8000]);
});
