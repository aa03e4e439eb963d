import { daysLeft } from './daysLeft';

beforeAll(() => jest.useFakeTimers({ now: new Date(2026, 2, 5, 9, 30) }));
afterAll(() => jest.useRealTimers());

test.each([
  ['2026-03-07', 2],
  ['2026-03-05', 0],
  ['2026-03-05 18:00:00', 0],
  ['2026-03-04 18:00:00', 0],
  ['2026-03-04', -1],
  ['2026-02-28', -5],
])('%s', (end, days) => expect(daysLeft(end)).toBe(days));
