/**
 * Loads the service's configuration when the app starts: features that are disabled until the app is closed, the
 * promotion and the launch picture.
 */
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
    // The request failed, so all features stay enabled. At the first start, iPhones in China have no network access
    // until the user allows it. Repeats the request as soon as the device is online.
    const stopWaiting = network.onChange((isConnected) => {
      if (!isConnected) return;
      stopWaiting();
      void fetchConfig();
    });
  }
}

/**
 * The discover feed is always a grid now. Earlier versions let the user choose another layout, which may still be
 * stored.
 */
export async function readListType(): Promise<void> {
  const stored = await Settings.getItem<{ listType?: string }>('discover-list-type').catch(() => null);
  if (stored?.listType) globalThis.discoverListType = 'grid';
}

const key = 'launch-splash';

/** Caches the launch picture on the device, unless the same picture is already cached and hasn't expired. */
async function cacheLaunchSplash(splash: LaunchSplash): Promise<void> {
  const text = await keyValue.getItem(key);
  const stored: LaunchSplash | null = text ? JSON.parse(text) : null;
  const isKept = stored && serviceTime() <= stored.endAt * 1000 && splash.endAt === stored.endAt;
  if (isKept || !splash.images?.length) return;
  const [first, ...others] = splash.images;
  const local = await pictures.cache(first);
  await keyValue.setItem(key, JSON.stringify({ ...splash, images: [local, ...others], startAt: serviceTime() }));
}
