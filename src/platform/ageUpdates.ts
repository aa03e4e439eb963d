import { appState } from './appState';
import { onServiceTime } from './clock';
import type { Unsubscribe } from './contracts';

const watchers = new Set<() => void>();
const tell = () => watchers.forEach((watcher) => watcher());
let stop = () => {};

function start() {
  const timer = setInterval(tell, 10_000);
  const subscriptions = [appState.onChange(tell), onServiceTime(tell)];
  stop = () => {
    clearInterval(timer);
    for (const unsubscribe of subscriptions) unsubscribe();
  };
}

/**
 * Calls `watcher` whenever a displayed age may be outdated: every ten seconds, when the app returns from the
 * background, where phones run no timers, and when the device's clock has turned out to be wrong. All watchers share
 * one timer, because lists show many ages.
 */
export function onAgesChange(watcher: () => void): Unsubscribe {
  if (watchers.size === 0) start();
  watchers.add(watcher);
  return () => {
    watchers.delete(watcher);
    if (watchers.size === 0) stop();
  };
}
