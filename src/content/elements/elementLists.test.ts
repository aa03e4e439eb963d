/*
 * Checks the limit, order and uniqueness of the stored recent elements.
 */
import { getLatest, keepLatest } from './elementLists';

it('stores the 36 most recent elements without duplicates, even if they are chosen at the same time', async () => {
  expect(await getLatest('photo')).toEqual([]);
  await Promise.all(Array.from({ length: 38 }, (_, id) => keepLatest('photo', { id })));
  // Ids 0 and 1 have already dropped out, so this moves 20 to the front without changing the
  // length.
  await keepLatest('photo', { id: 20 });
  const ids = (await getLatest('photo')).map(({ id }) => id);
  expect(ids).toHaveLength(36);
  expect(ids.slice(0, 3)).toEqual([20, 37, 36]);
  expect(ids.filter((id) => id === 20)).toHaveLength(1);
});
