/** What the server switches on and off, for as long as the app runs. */
import { API } from '@/services/endpoints';
import { Settings } from '@/services/Settings';

import { cacheLaunchSplash } from './launchSplash';

const switches = ['enableWechat', 'enableTips', 'enableDonate'] as const;

export async function fetchConfig(): Promise<void> {
  try {
    const config = await post({ url: API.getConfig, alertOnError: false });
    for (const name of switches) if (config[name] === false) User[name] = false;
    if (config.promotion) User.promotion = config.promotion;
    if (config.splash) await cacheLaunchSplash(config.splash);
  } catch {
    // Everything stays switched on.
  }
}

/** Whatever was chosen once, the discover feed is a grid now. */
export async function readListType(): Promise<void> {
  const stored = await Settings.getItem<{ listType?: string }>('discover-list-type').catch(() => null);
  if (stored?.listType) globalThis.discoverListType = 'grid';
}
