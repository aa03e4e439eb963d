/** @jest-environment node */
import sharp, { type Sharp } from 'sharp';

import { readSize } from './exif';

const grey = sharp({ create: { width: 40, height: 30, channels: 3, background: '#777' } });
/**
 * A Node `Buffer` can be a view into a larger shared pool, so the copy gives an `ArrayBuffer` with
 * only the picture's bytes.
 */
const startOf = async (picture: Sharp) => new Uint8Array(await picture.toBuffer()).buffer;

it('reads the displayed size of a picture without decoding it', async () => {
  expect(await readSize(await startOf(grey.clone().png()))).toEqual({ width: 40, height: 30 });
  expect(await readSize(await startOf(grey.clone().jpeg()))).toEqual({ width: 40, height: 30 });
  // Orientation 6 is above 4, so `readSize` swaps 40 × 30 to 30 × 40.
  expect(await readSize(await startOf(grey.clone().withMetadata({ orientation: 6 }).jpeg()))).toEqual({
    width: 30,
    height: 40,
  });
});
