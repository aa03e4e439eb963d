/**
 * Measures durations, and returns the current time of the service. The device's own clock is set by the user: it can be
 * wrong by years, and can be corrected at any moment.
 */
import type { Unsubscribe } from './contracts';

/**
 * The smallest correction of the device's clock that counts, in milliseconds. If the clock moves by more than this
 * against `performance.now()`, it was set, or the device has slept.
 */
const leastStep = 1000;

/** The difference between `Date.now()` and `performance.now()`, in milliseconds. */
let ahead = Date.now() - performance.now();
let slept = 0;

/**
 * Returns milliseconds for measuring durations. They continue to advance when the clock is set back, and while the
 * phone sleeps, when `performance.now()` stops.
 */
export function elapsed(): number {
  const counted = performance.now();
  const step = Date.now() - counted - ahead;
  if (Math.abs(step) > leastStep) {
    ahead += step;
    slept += Math.max(step, 0);
  }
  return counted + slept;
}

/** How far the service's clock is ahead of the device's clock, in milliseconds. */
let difference = 0;
const watchers = new Set<() => void>();

/** Returns the current time of the service. Use it for comparisons with times that come from the service. */
export const serviceTime = () => Date.now() + difference;

export function setServiceTime(time: number): void {
  difference = time - Date.now();
  for (const watcher of watchers) watcher();
}

/** Calls `watcher` whenever the device's clock has turned out to be wrong, so that displayed times can be corrected. */
export function onServiceTime(watcher: () => void): Unsubscribe {
  watchers.add(watcher);
  return () => void watchers.delete(watcher);
}
