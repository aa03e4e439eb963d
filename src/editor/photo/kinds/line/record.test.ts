import { piecesOf } from './record';

it.each([
  ['at its initial size', { width: 100, height: 20 }, 2],
  ['twice as long', { width: 200, height: 20 }, 2],
  ['slightly longer than two pieces', { width: 201, height: 20 }, 4],
  ['with half the height', { width: 100, height: 5 }, 4],
  ['without a height', { width: 100, height: 0 }, 0],
])('repeats the picture until it fills a line %s', (_, size, count) => {
  expect(piecesOf(size).count).toBe(count);
});
