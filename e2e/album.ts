import type { BrowserContext } from 'playwright-core';
import sharp from 'sharp';

/** Replaces the sample album with these JPEG pictures. The first one is the newest and is called "照片0.jpg". */
export async function supplyAlbum(context: BrowserContext, pictures: Buffer[]): Promise<void> {
  const { width, height } = await sharp(pictures[0]).metadata();
  const entries = pictures.map((_, index) => ({
    file: `${index}.jpg`,
    title: `照片${index}`,
    width,
    height,
    fileSize: 1000,
    timestamp: 100_000 - index,
    type: 'photo',
    playableDuration: 0,
  }));
  await context.route('**/samples/album/**', (route) => {
    const name = new URL(route.request().url()).pathname.split('/').at(-1)!;
    if (name === 'index.json') return route.fulfill({ json: entries });
    return route.fulfill({ body: pictures[parseInt(name)], contentType: 'image/jpeg' });
  });
}
