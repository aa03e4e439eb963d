/** Tests of the photo library and the gallery of paintings. */
import type { ArtPhoto, LibraryPhoto } from '@/api/photos';

import { api } from '../endpoints';
import type { RunningService } from '../service';
import { signInAs, startFresh } from '../testCaller';

let running: RunningService;
beforeAll(async () => {
  running = await startFresh();
});
afterAll(() => running.close());

test("a favourite photo is at the top of the user's favourites until it is removed", async () => {
  const [one, other] = [signInAs(running, 1), signInAs(running, 2)];
  const { photos }: { photos: LibraryPhoto[] } = await one.ask(api.getPhotoLibrary, { page: 1 });
  for (const { id } of photos.slice(0, 2)) await one.ask(api.photos.addFavorite, { photo_id: id });
  const kept = async (person: typeof one) =>
    (await person.ask(api.photos.favorites, { page: 1 })).photos.map(({ id }: LibraryPhoto) => id);
  expect((await kept(one)).sort()).toEqual([photos[0].id, photos[1].id].sort());
  expect(await kept(other)).toEqual([]);
  expect((await one.ask(api.getPhotoDetail, { photo_id: photos[0].id })).isFavorite).toBe(true);

  await one.ask(api.photos.removeFavorite, { photo_id: photos[0].id });
  expect(await kept(one)).toEqual([photos[1].id]);
  await expect(one.ask(api.photos.addFavorite, { photo_id: '../../package.json' })).rejects.toThrow('没有找到');
});

test('a category lists as many photos as it states, without duplicates', async () => {
  const { ask } = signInAs(running, 1);
  const { category = [] } = await ask(api.getPhotoLibrary, { tag: 'category' });
  const { tags } = await ask(api.getPhotoDetail, {
    photo_id: (await ask(api.getPhotoLibrary, { tag: category[1].name })).photos[0].id,
  });
  const [name, { totalRecords }] = Object.entries<{ totalRecords: number }>(tags)[0];
  const found: string[] = [];
  for (let page = 1; ; page++) {
    const { photos } = await ask(api.getPhotoLibrary, { tag: name, page });
    if (photos.length === 0) break;
    found.push(...photos.map(({ id }: LibraryPhoto) => String(id)));
  }
  expect(found).toHaveLength(totalRecords);
  expect(new Set(found).size).toBe(totalRecords);
});

test('every picture of the gallery exists and can be found by its tags', async () => {
  const { ask } = signInAs(running, 1);
  const categories = (await ask(api.artPhotos.category)).data;
  for (const { category, photo } of categories) {
    expect(photo.length).toBeGreaterThan(0);
    for (const address of [category.bann, category.banns, photo[0].img_path])
      expect((await fetch(address)).status).toBe(200);
  }
  const [{ id }] = categories[0].photo;
  const work = (await ask(api.artPhotos.info, { id })).data;
  const found = (await ask(api.artPhotos.search, { keywords: `${work.author} ${work.name}`, page: 1 })).data;
  expect(found.photo.map((photo: ArtPhoto) => photo.id)).toContain(id);
  const countOf = async (keywords: string) => (await ask(api.artPhotos.search, { keywords, page: 1 })).data.photo_count;
  // The works are tagged "荷", not "荷花".
  expect(await countOf('荷花')).toBeGreaterThan(0);
  expect(await countOf('没有这样的画')).toBe(0);
});
