/*
 * Checks the spacing of moods twice: by formula, and by rendering a row with fake timers and
 * recording when its flights start.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { RefCallback } from 'react';

import type { FlightHandle, FlightProps } from '@/platform/Flight.types';
import type { Navigator } from '@/services/navigation/Navigator';

import { DanmuRow, START, WAY, waitBetween } from './DanmuRow';

/**
 * Jest moves `jest.mock` calls above the imports and lets their factories refer to outer variables
 * only if the names begin with `mock`.
 */
const mockStart = jest.fn();
jest.mock('@/platform/Flight', () => ({
  Flight({ ref, children }: FlightProps) {
    // Hands the row a handle that records the start instead of animating.
    (ref as RefCallback<FlightHandle>)({ start: (duration) => mockStart({ duration, time: performance.now() }) });
    return children;
  },
}));
// Launching begins on mount, without a navigator that reports focus.
jest.mock('@/kit/screenHooks', () => ({ useFocus: jest.requireActual('react').useEffect }));
jest.mock('./moods', () => ({ useMood: () => undefined }));

test.each([
  ['a slow long one before a fast one', 12000, 480, 7000],
  ['a fast short one before a slow one', 7000, 100, 12000],
  ['two with the same speed', 9000, 280, 9000],
])('moods in a row don’t overlap on the screen: %s', (_name, duration, width, nextDuration) => {
  const wait = waitBetween({ duration, width }, { duration: nextDuration });
  const left = (time: number, flight: number) => START - (time / flight) * WAY;
  for (let time = wait; left(time, duration) + width > 0; time += 50) {
    expect(left(time - wait, nextDuration)).toBeGreaterThan(left(time, duration) + width);
  }
});

test('the second mood of a row doesn’t cover the first one, which was measured after its start', () => {
  jest.useFakeTimers();
  // With 0, each mood gets the shortest duration, 7000 ms, and scale 1.
  jest.spyOn(Math, 'random').mockReturnValue(0);
  render(<DanmuRow ids={[1, 2, 3, 4, 5, 6, 7, 8]} top={0} room={80} navigator={{} as Navigator} />);
  // The first launch is due after 100 ms and the next check at 200 ms, so exactly one mood has
  // started at 150 ms, still with width 0.
  act(() => void jest.advanceTimersByTime(150));
  expect(mockStart).toHaveBeenCalledTimes(1);
  fireEvent(screen.root!, 'layout', { nativeEvent: { layout: { width: 600 } } });
  act(() => void jest.advanceTimersByTime(10_000));
  const [[first], [second]] = mockStart.mock.calls;
  expect(second.time - first.time).toBeGreaterThan(waitBetween({ ...first, width: 600 }, second));
});
