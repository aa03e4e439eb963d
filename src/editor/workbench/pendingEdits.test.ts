/*
 * Checks when a `DelayedEdit` reports its value: after the delay, on `flush`, on unmount, or not
 * at all after `drop`. The hooks get their set of pending edits from one bench in the context, and
 * the tests act on that same set through `edits`. Fake timers make the delays exact to the
 * millisecond.
 */
import { renderHook as renderAnyHook } from '@testing-library/react-native';
import { createElement, type ReactNode } from 'react';

import { keyboard } from '@/platform/keyboard';

import { BenchContext, useDelayedEdit } from './bench';
import { ComponentBench } from './ComponentBench';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const bench = new ComponentBench({ width: 1, height: 1, components: [] });
const { edits } = bench;
const wrapper = ({ children }: { children: ReactNode }) => createElement(BenchContext, { value: bench }, children);
const renderHook: typeof renderAnyHook = (hook, options) => renderAnyHook(hook, { ...options, wrapper });

const report = jest.fn<void, [unknown]>();
beforeEach(() => report.mockClear());

it('reports only the last of several quick values, after the delay', () => {
  const { result } = renderHook(() => useDelayedEdit(report, 300));
  result.current.set(1);
  jest.advanceTimersByTime(299);
  result.current.set(2);
  // 598 ms have passed since the first value but only 299 since the second, which restarted the
  // delay. The next millisecond completes the 300.
  jest.advanceTimersByTime(299);
  expect(report).not.toHaveBeenCalled();
  jest.advanceTimersByTime(1);
  // Nothing is waiting any more. If the timer had left the edit in the set, this would report 2 a
  // second time.
  edits.flush();
  expect(report.mock.calls).toEqual([[2]]);
});

it('reports immediately on flush and on unmount, to the latest callback', () => {
  const older: typeof report = jest.fn();
  const { result, rerender, unmount } = renderHook(
    ({ callback }: { callback: typeof report }) => useDelayedEdit(callback, 300),
    {
      initialProps: { callback: older },
    },
  );
  result.current.set('needed');
  // The callback changes while a value is waiting, and the value must go to the new one.
  rerender({ callback: report });
  edits.flush();
  result.current.set('closed');
  unmount();
  // A timer that survived the flush or the unmount would add a third report here.
  jest.runAllTimers();
  expect(report.mock.calls).toEqual([['needed'], ['closed']]);
  expect(older).not.toHaveBeenCalled();
});

it('waits until the keyboard has converted pinyin to characters', () => {
  const isComposing = jest.spyOn(keyboard, 'isComposing').mockReturnValue(true);
  const { result } = renderHook(() => useDelayedEdit(report, 300));
  result.current.set('chun');
  // The delay runs out 16 times in this period, and each time the edit sets itself again because
  // the keyboard is still composing.
  jest.advanceTimersByTime(5000);
  expect(report).not.toHaveBeenCalled();
  result.current.set('春');
  isComposing.mockRestore();
  jest.advanceTimersByTime(300);
  expect(report.mock.calls).toEqual([['春']]);
});

it('reports unconverted pinyin when the control unmounts', () => {
  const isComposing = jest.spyOn(keyboard, 'isComposing').mockReturnValue(true);
  const { result, unmount } = renderHook(() => useDelayedEdit(report, 300));
  result.current.set('春feng');
  // A flush doesn't ask the keyboard, unlike the timer, so the text is kept even if it is only
  // half converted.
  unmount();
  expect(report.mock.calls).toEqual([['春feng']]);
  isComposing.mockRestore();
});

it('drops pending edits when the picture is discarded', () => {
  const { result, unmount } = renderHook(() => useDelayedEdit(report, 300));
  result.current.set(1);
  edits.drop();
  // Unmounting reports a waiting value, so `drop` has to remove the value from the set and not
  // only stop its timer.
  unmount();
  jest.runAllTimers();
  expect(report).not.toHaveBeenCalled();
});
