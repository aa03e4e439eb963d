import { keyValue } from '@/platform/keyValue';
import { pictures } from '@/platform/pictures';

/** The server's picture for the start of the app. */
interface LaunchSplash {
  images: string[];
  /** Unix seconds. */
  endAt: number;
  [field: string]: unknown;
}

const key = 'launch-splash';

/** Keeps the picture on the phone, unless the one that is there is the same and still good. */
export async function cacheLaunchSplash(splash: LaunchSplash): Promise<void> {
  const text = await keyValue.getItem(key);
  const stored: LaunchSplash | null = text ? JSON.parse(text) : null;
  const isKept = stored && Date.now() <= stored.endAt * 1000 && splash.endAt === stored.endAt;
  if (isKept || !splash.images?.length) return;
  const [first, ...others] = splash.images;
  const local = await pictures.cache(first);
  await keyValue.setItem(key, JSON.stringify({ ...splash, images: [local, ...others], startAt: Date.now() }));
}
