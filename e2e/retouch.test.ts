/*
 * Applies one edit to a small picture in a real browser and compares two results: the pixels on
 * the canvas and those of the saved file. The script in `modules` is bundled and served by
 * `servePage`, the test calls its exports inside the page, and the file returns to Node as base64
 * to be decoded by sharp.
 */
import type {} from 'playwright-core';
import sharp from 'sharp';

import type { Files } from '@/platform/contracts';
import type { PictureEdit } from '@/platform/EditedPicture.types';

import { servePage, type ServedPage } from './servePage';

/**
 * These two exist only in the page, where the exports of `modules` become properties of `window`.
 * They can be used only inside `page.evaluate`.
 */
declare const files: Files;
declare const edit: (uri: string, edit: PictureEdit) => Promise<{ width: number; height: number; uri: string }>;

const modules = `
  import { createElement } from 'react';
  import { createRoot } from 'react-dom/client';
  import { EditedPicture, openPicture } from '@/platform/EditedPicture';
  export { files } from '@/platform/files';

  export async function edit(uri, wanted) {
    const picture = await openPicture(uri);
    const place = document.body.appendChild(document.createElement('div'));
    const { width, height } = wanted.area;
    return new Promise((resolve) => {
      const ref = (drawing) => drawing && resolve(drawing.save(wanted));
      createRoot(place).render(createElement(EditedPicture, { ref, picture, edit: wanted, width, height }));
    });
  }
`;

/**
 * Three rows of four numbers, for red, green and blue. Each colour keeps half of its own value, so
 * 255 becomes 127.5, which is expected as 128 below.
 */
const darker = [0.5, 0, 0, 0, 0, 0.5, 0, 0, 0, 0, 0.5, 0];

let host: ServedPage;

beforeAll(async () => {
  // A picture with four quarters: red and green at the top, blue and transparent at the bottom.
  const square = (input: string, left: number, top: number) => ({
    input: { create: { width: 60, height: 40, channels: 4 as const, background: input } },
    left,
    top,
  });
  const picture = await sharp({ create: { width: 120, height: 80, channels: 4, background: '#0000' } })
    .composite([square('#f00', 0, 0), square('#0f0', 60, 0), square('#00f', 0, 40)])
    .png()
    .toBuffer();
  host = await servePage(modules, { '/picture.png': (_request, response) => response.end(picture) });
});
afterAll(() => host?.close());

test('a picture is mirrored, rotated, cropped and coloured in the same way on the screen and in its file', async () => {
  const page = await host.open();
  // After mirroring, the quarters are green, red, transparent and blue. After a clockwise rotation, they are
  // transparent, green, blue and red, and only the right part is kept.
  const area = { x: 30, y: 10, width: 50, height: 100 };
  const { made, base64, seen } = await page.evaluate(
    async ([wanted]) => {
      // `edit` resolves after React has set the ref and the drawing has been saved, so the
      // component is mounted when the canvas is looked up.
      const made = await edit('/picture.png', wanted);
      const { width, height } = document.querySelector('canvas')!;
      const drawn = document.querySelector('canvas')!.getContext('2d')!.getImageData(0, 0, width, height);
      return { made, base64: await files.readBase64(made.uri), seen: [...drawn.data] };
    },
    [{ isMirrored: true, turns: 1, area, colors: darker }],
  );

  const { data, info } = await sharp(Buffer.from(base64, 'base64')).raw().toBuffer({ resolveWithObject: true });
  expect([made.width, made.height, info.width, info.height]).toEqual([50, 100, 50, 100]);
  for (const pixels of [[...data], seen]) {
    // A pixel takes four bytes and a row 50 pixels, so (2, 5) starts at byte (5 * 50 + 2) * 4 =
    // 1008.
    const at = (x: number, y: number) => pixels.slice((y * 50 + x) * 4, (y * 50 + x) * 4 + 4);
    // The rotated picture is 80 by 120, and its quarters meet at (40, 60). The area starts at (30,
    // 10), so they meet at (10, 50) in the result, and the four points lie in different quarters.
    // For the transparent one, only the alpha value is compared.
    expect([at(2, 5)[3], at(40, 5), at(2, 95), at(40, 95)]).toEqual([
      0,
      [0, 128, 0, 255],
      [0, 0, 128, 255],
      [128, 0, 0, 255],
    ]);
  }
});
