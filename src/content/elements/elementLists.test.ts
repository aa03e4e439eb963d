import { getLatest, keepLatest } from './elementLists';

it('keeps the 36 elements picked last, each once, also when they are picked at the same time', async () => {
  expect(await getLatest('photo')).toEqual([]);
  await Promise.all(Array.from({ length: 38 }, (_, id) => keepLatest('photo', { id })));
  await keepLatest('photo', { id: 20 });
  const ids = (await getLatest('photo')).map(({ id }) => id);
  expect(ids).toHaveLength(36);
  expect(ids.slice(0, 3)).toEqual([20, 37, 36]);
  expect(ids.filter((id) => id === 20)).toHaveLength(1);
});
