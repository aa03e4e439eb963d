/*
 * Checks when a picture offers a template: an array must contain the picture's index, while a
 * number must be above 0 and the work must have exactly one picture.
 */
import { hasTemplate } from './MakeSameButton';

const picture = { image: 'a.jpg', width: 1, height: 1 };

test.each([
  [undefined, 0, 1, false],
  [0, 0, 1, false],
  [57, undefined, 1, true],
  [57, 0, 3, false],
  [[0, 2], 2, 3, true],
  [[0, 2], 1, 3, false],
  [[2], undefined, 1, false],
])('templates %j offer the picture at %s of %i: %s', (templates, index, count, isOffered) => {
  expect(hasTemplate({ id: 1, templates, images: Array(count).fill(picture) }, index)).toBe(isOffered);
});
