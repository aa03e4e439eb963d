/** What time it is. The phone's own clock is what somebody has set: it may be wrong by years, and be put right at any moment. */
import type { Unsubscribe } from './contracts';

/** A longer step of the clock beside the steady counter is no rounding. */
const leastStep = 1000;

/** How far the clock is ahead of the counter. */
let ahead = Date.now() - performance.now();
let slept = 0;

/**
 * Milliseconds for measuring how much time has passed. They run on when the clock is set back, and while the phone
 * sleeps, in which `performance.now()` stands still.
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

/** What the service's clock is ahead of the phone's, in milliseconds. */
let difference = 0;
const watchers = new Set<() => void>();

/** Now, as the service has it: for whatever is compared with a time that came from there. */
export const serviceTime = () => Date.now() + difference;

export function setServiceTime(time: number): void {
  difference = time - Date.now();
  for (const watcher of watchers) watcher();
}

/** Told when it has turned out that the phone's clock is wrong. */
export function onServiceTime(watcher: () => void): Unsubscribe {
  watchers.add(watcher);
  return () => void watchers.delete(watcher);
}
