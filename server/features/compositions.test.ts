/*
 * Saves compositions through the endpoint of a running service, which the tests share. One test
 * fetches the returned URL and measures the picture behind it; the other replaces one valid field
 * at a time with a wrong one and expects a refusal.
 */
import sharp from 'sharp';

import { api } from '../endpoints';
import { listPhotos } from '../samples/pictures';
import type { RunningService } from '../service';
import { signInAs, startFresh } from '../testCaller';

let running: RunningService;
beforeAll(async () => void (running = await startFresh()));
afterAll(() => running.close());

/**
 * Draws a plain JPEG of the given size and returns it as base64, the form in which the endpoint
 * receives pictures.
 */
const picture = async (width: number, height: number) =>
  (
    await sharp({ create: { width, height, channels: 3, background: '#a33' } })
      .jpeg()
      .toBuffer()
  ).toString('base64');
const sentence = JSON.stringify({ content: '行到水穷处', author: '王维' });

it.each(['a photo that the user has uploaded', 'a photo of the library'])(
  'keeps the finished picture of %s',
  async (kind) => {
    const original = kind === 'one of the library' ? `photo-${listPhotos()[0].file}` : await picture(300, 200);
    const { url } = await signInAs(running, 1).ask(api.saveWorks, {
      original,
      final: await picture(780, 1040),
      sentence,
    });
    const kept = await sharp(Buffer.from(await (await fetch(url)).arrayBuffer())).metadata();
    // 780 × 1040 is within the limit of 1400 for finished pictures, so the size must come back
    // unchanged.
    expect([kept.width, kept.height]).toEqual([780, 1040]);
  },
);

it.each([
  ["a photo that isn't in the library", { original: 'photo-../secret' }],
  ["data that isn't a picture", { final: 'bm9uZQ==' }],
  ["a sentence that isn't valid JSON", { sentence: '{' }],
])('refuses %s', async (_, wrong) => {
  const right = { original: await picture(30, 20), final: await picture(30, 20), sentence };
  await expect(signInAs(running, 1).ask(api.saveWorks, { ...right, ...wrong })).rejects.toThrow();
});
