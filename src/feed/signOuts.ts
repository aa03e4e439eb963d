import { Config } from '@/services/Config';

import { forgetPages } from './list/keptPages';

/** When the newest work was published that the user has seen in the follows feed, in Unix seconds. */
export const latestKey = 'follow-works-latesttime';

const signOut = () => User.logout();

/** What the feeds kept for one person isn't for the next. */
function forget() {
  void forgetPages();
  Config.setItem(latestKey, 0).catch(() => undefined);
}

/** Signs the user out when a screen asks for it, however many feeds there are. Answers what ends the listening. */
export function followSignOuts(): () => void {
  EventEmitter.addListener('user-logout-click', signOut);
  EventEmitter.addListener('user-logout', forget);
  return () => {
    EventEmitter.removeListener('user-logout-click', signOut);
    EventEmitter.removeListener('user-logout', forget);
  };
}
