import { piecesOf } from './record';

it.each([
  ['as it is placed', { width: 100, height: 20 }, 2],
  ['twice as long', { width: 200, height: 20 }, 2],
  ['longer than that', { width: 201, height: 20 }, 4],
  ['lower', { width: 100, height: 5 }, 4],
  ['without a height', { width: 100, height: 0 }, 0],
])('lays so many pieces end to end that they fill the line %s', (_, size, count) => {
  expect(piecesOf(size).count).toBe(count);
});
