import { elapsed } from './clock';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test.each([
  ['is not changed', 0, 2000],
  ['is set back', -3_600_000, 2000],
  ['has advanced while the phone slept', 60_000, 62_000],
])('measures a duration correctly when the clock %s', (_, step, passed) => {
  const start = elapsed();
  jest.advanceTimersByTime(1000);
  jest.setSystemTime(Date.now() + step);
  jest.advanceTimersByTime(1000);
  expect(elapsed() - start).toBeCloseTo(passed, 0);
});
