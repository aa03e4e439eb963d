/** What the server switches on and off, for as long as the app runs. */
import type { LaunchSplash } from '@/api/application';
import { ask } from '@/models/ask';
import { serviceTime } from '@/platform/clock';
import { keyValue } from '@/platform/keyValue';
import { network } from '@/platform/network';
import { pictures } from '@/platform/pictures';
import { API } from '@/services/endpoints';
import { Settings } from '@/services/Settings';

const switches = ['enableWechat', 'enableTips', 'enableDonate'] as const;

export async function fetchConfig(): Promise<void> {
  try {
    const config = await ask(API.getConfig);
    for (const name of switches) if (config[name] === false) User[name] = false;
    if (config.promotion) User.promotion = config.promotion;
    if (config.splash) await cacheLaunchSplash(config.splash);
  } catch {
    // Everything stays switched on. iPhones in China have no network before somebody allows it, at the first start.
    const stopWaiting = network.onChange((isConnected) => {
      if (!isConnected) return;
      stopWaiting();
      void fetchConfig();
    });
  }
}

/** Whatever was chosen once, the discover feed is a grid now. */
export async function readListType(): Promise<void> {
  const stored = await Settings.getItem<{ listType?: string }>('discover-list-type').catch(() => null);
  if (stored?.listType) globalThis.discoverListType = 'grid';
}

const key = 'launch-splash';

/** Keeps the picture on the phone, unless the one that is there is the same and still good. */
async function cacheLaunchSplash(splash: LaunchSplash): Promise<void> {
  const text = await keyValue.getItem(key);
  const stored: LaunchSplash | null = text ? JSON.parse(text) : null;
  const isKept = stored && serviceTime() <= stored.endAt * 1000 && splash.endAt === stored.endAt;
  if (isKept || !splash.images?.length) return;
  const [first, ...others] = splash.images;
  const local = await pictures.cache(first);
  await keyValue.setItem(key, JSON.stringify({ ...splash, images: [local, ...others], startAt: serviceTime() }));
}
