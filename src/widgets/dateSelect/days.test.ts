/*
 * Checks that fitDay limits the month before the day: with 14 March 2026 as the latest day, 31
 * December 2026 becomes 14 March.
 */
import { fitDay } from './days';

const latest = { year: 2026, month: 3, day: 14 };

test.each([
  [{ year: 2024, month: 2, day: 31 }, '2024-2-29'],
  [{ year: 2025, month: 2, day: 31 }, '2025-2-28'],
  [{ year: 2025, month: 12, day: 31 }, '2025-12-31'],
  [{ year: 2026, month: 12, day: 31 }, '2026-3-14'],
  [{ year: 2026, month: 2, day: 31 }, '2026-2-28'],
])('%j becomes a day that there is and that has come', (wanted, fitted) => {
  expect(Object.values(fitDay(wanted, latest)).join('-')).toBe(fitted);
});
