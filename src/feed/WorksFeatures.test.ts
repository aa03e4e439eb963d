/*
 * Checks `weekRange` late on a Wednesday and on a Sunday in June 2026.
 */
import { weekRange } from './WorksFeatures';

test.each([
  ['on a Wednesday', 3, '6月1日-6月7日'],
  ['on a Sunday', 7, '6月8日-6月14日'],
])('returns the dates of the week %s', (_, day, range) => {
  expect(weekRange(new Date(2026, 5, day, 23))).toBe(range);
});
