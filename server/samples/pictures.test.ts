import { createHash } from 'node:crypto';

import sharp from 'sharp';

import { listPhotos, readPhoto } from './pictures';

it('has each listed photo once, with the size that the list states', async () => {
  const contents = new Set<string>();
  for (const { file, width, height } of listPhotos()) {
    const photo = await readPhoto(file);
    expect({ file, ...(await sharp(photo).metadata()) }).toMatchObject({ file, width, height });
    contents.add(createHash('sha1').update(photo).digest('hex'));
  }
  expect(contents.size).toBe(listPhotos().length);
});

it('has several photos in every category of the library', () => {
  const places = new Map<string, number>();
  for (const { categories } of listPhotos())
    for (const name of categories) places.set(name, (places.get(name) ?? 0) + 1);
  expect(places.size).toBeGreaterThanOrEqual(12);
  expect(Math.min(...places.values())).toBeGreaterThanOrEqual(4);
});
