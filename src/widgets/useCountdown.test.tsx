/*
 * Steps fake time through one countdown and a restart, comparing the seconds left.
 */
import { act, renderHook } from '@testing-library/react-native';

import { useCountdown } from './useCountdown';

test('the countdown follows the clock, even while the app is suspended, and can be restarted', () => {
  jest.useFakeTimers({ now: 0 });
  const { result } = renderHook(() => useCountdown(60));
  const leftAfter = (seconds: number) => {
    // Each second needs its own `act`, because the hook sets its next timer only after rendering
    // again.
    for (let second = 0; second < seconds; second++) act(() => jest.advanceTimersByTime(1000));
    return result.current[0];
  };
  expect([leftAfter(0), leftAfter(1), leftAfter(58), leftAfter(1), leftAfter(5)]).toEqual([60, 59, 1, 0, 0]);

  act(() => result.current[1](90));
  expect([leftAfter(0), leftAfter(2)]).toEqual([90, 88]);
  // Moves the clock without firing timers, so one more second gives 88 - 50 - 1 = 37.
  jest.setSystemTime(Date.now() + 50_000);
  expect(leftAfter(1)).toBe(37);
  jest.useRealTimers();
});
