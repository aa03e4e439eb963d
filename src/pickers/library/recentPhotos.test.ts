/*
 * Checks order, limit and duplicates through `add` and `read`.
 */
import type { LibraryPhoto } from '@/api/photos';

import { recentPhotos } from './recentPhotos';

const photo = (id: number) => ({ id }) as LibraryPhoto;

it('stores the ten most recently used photos without duplicates', async () => {
  // Adding 11 pushes out 1. The second 5 only moves to the front.
  for (const id of [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 5]) await recentPhotos.add(photo(id));
  expect((await recentPhotos.read()).map(({ id }) => id)).toEqual([5, 11, 10, 9, 8, 7, 6, 4, 3, 2]);
});
