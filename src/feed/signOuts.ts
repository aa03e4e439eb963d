import { Config } from '@/services/Config';

import { forgetPages } from './list/keptPages';

/**
 * The setting with the publication time of the newest work that the user has seen in the follows feed, in Unix seconds.
 */
export const latestKey = 'follow-works-latesttime';

const signOut = () => User.logout();

/** Deletes what the feeds have stored for the previous user. */
function forget() {
  void forgetPages();
  Config.setItem(latestKey, 0).catch(() => undefined);
}

/**
 * Signs the user out when a screen emits `user-logout-click`. Called once, however many feeds there are. Returns a
 * function that removes the listeners.
 */
export function followSignOuts(): () => void {
  EventEmitter.addListener('user-logout-click', signOut);
  EventEmitter.addListener('user-logout', forget);
  return () => {
    EventEmitter.removeListener('user-logout-click', signOut);
    EventEmitter.removeListener('user-logout', forget);
  };
}
