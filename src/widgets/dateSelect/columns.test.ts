/*
 * Checks the entries of the date wheels and the dates they select, with a fixed current time so
 * that the limits for future dates are predictable.
 */
import { columnsOf, fitDay, weeksOf } from './columns';

/**
 * A Friday; its week began on Monday, 21 December.
 */
const now = new Date(2026, 11, 25, 9, 30);

test('a week belongs to the year of its Sunday, and future weeks are left out', () => {
  const texts = (year: number) => columnsOf.week(new Date(year, 5, 1), now, now)[1].entries;
  expect(texts(2021)[0]).toBe('12月28日-01月03日');
  expect(texts(2025)[0]).toBe('12月30日-01月05日');
  // The week from 30 December 2024 ends on 5 January 2025, so it counts as the first of 2025.
  expect(weeksOf(2024, now).at(-1)).toEqual(new Date(2024, 11, 23));
  expect(texts(2026).at(-1)).toBe('12月21日-12月27日');
});

// The year wheel runs from 2022 to 2026: index 3 is 2025 and index 4 the current year.
test.each([
  ['week', 3, new Date(2024, 11, 30)],
  ['week', 4, new Date(2026, 11, 21)],
  ['month', 3, new Date(2025, 0, 1)],
  ['month', 4, new Date(2026, 11, 1)],
] as const)(
  'for a %s, selecting the year at index %d selects the first entry of that year, or the current one',
  (mode, index, expected) => {
    expect(columnsOf[mode](new Date(2023, 6, 1), now, now)[0].choose(index)).toEqual(expected);
  },
);

test('a day with its time keeps the time when the day changes', () => {
  // February has no 31st, so the day becomes the 29th in this leap year.
  const [, month] = columnsOf.datetime(new Date(2024, 2, 31, 8, 15), now, now);
  expect(month.choose(1)).toEqual(new Date(2024, 1, 29, 8, 15));
});

test.each([
  [{ year: 2024, month: 2, day: 31 }, '2024-2-29'],
  [{ year: 2025, month: 2, day: 31 }, '2025-2-28'],
  [{ year: 2025, month: 12, day: 31 }, '2025-12-31'],
  [{ year: 2026, month: 12, day: 31 }, '2026-3-14'],
  [{ year: 2026, month: 2, day: 31 }, '2026-2-28'],
])('%j becomes an existing day that is not after the latest one', (wanted, fitted) => {
  expect(Object.values(fitDay(wanted, { year: 2026, month: 3, day: 14 })).join('-')).toBe(fitted);
});
