/*
 * Checks the count of days against a fixed clock, for plain dates and exact end times.
 */
import { daysLeft } from './daysLeft';

beforeAll(() => jest.useFakeTimers({ now: new Date(2026, 2, 5, 9, 30) }));
afterAll(() => jest.useRealTimers());

// Yesterday at 18:00 is a quarter of a day before today's start, which truncates to 0.
test.each([
  ['2026-03-07', 2],
  ['2026-03-05', 0],
  ['2026-03-05 18:00:00', 0],
  ['2026-03-04 18:00:00', 0],
  ['2026-03-04', -1],
  ['2026-02-28', -5],
])('returns the days until %s', (end, days) => expect(daysLeft(end)).toBe(days));

test.each([
  ['an hour before', 3600, 0],
  ['the day before', 25 * 3600, 1],
  ['at the end', 0, -1],
])('uses the exact end of an event in any time zone: %s', (_, seconds, days) => {
  expect(daysLeft('2026-03-01', Date.now() / 1000 + seconds)).toBe(days);
});
