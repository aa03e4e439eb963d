/** @jest-environment node */
import { deflateSync } from 'node:zlib';

import sharp from 'sharp';

import { pngPixels } from './pngPixels';

const chunk = (name: string, data: Uint8Array) => {
  const length = Buffer.alloc(4);
  length.writeUInt32BE(data.length);
  return Buffer.concat([length, Buffer.from(name, 'latin1'), data, Buffer.alloc(4)]);
};

it('reads PNG files with 16 bits per channel, as iPhones write them', async () => {
  const light = { create: { width: 3, height: 2, channels: 4, background: '#ff804020' } } as const;
  const file = await sharp(light).toColourspace('rgb16').png().toBuffer();
  expect(file[24]).toBe(16);
  const { pixels, channels } = pngPixels(new Uint8Array(file));
  expect([pixels.length, channels, ...pixels.subarray(20)]).toEqual([24, 4, 255, 128, 64, 32]);
});

/** Each row of the PNG file consists of two grey pixels and uses a different filter. */
it('reads rows with all filters, from several data chunks', () => {
  const header = Buffer.from([0, 0, 0, 2, 0, 0, 0, 5, 8, 0, 0, 0, 0]);
  const rows = deflateSync(Buffer.from([0, 10, 20, 1, 30, 10, 2, 5, 250, 3, 10, 1, 4, 2, 3]));
  const file = Buffer.concat([
    Buffer.alloc(8),
    chunk('IHDR', header),
    chunk('IDAT', rows.subarray(0, 5)),
    chunk('IDAT', rows.subarray(5)),
    chunk('IEND', Buffer.alloc(0)),
  ]);
  // prettier-ignore
  expect([...pngPixels(new Uint8Array(file)).pixels]).toEqual([10, 20, 30, 40, 35, 34, 27, 31, 29, 34]);
});
