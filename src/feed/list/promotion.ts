import { pictures } from '@/platform/pictures';
import { wait } from '@/platform/promises';
import { Config } from '@/services/Config';
import { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';

import type { Target } from './feedRows';

/** An advertisement that the service shows to all users once, over the feed. */
export interface Promotion extends Target {
  image: string;
  open_type?: string;
  /** How the promotion is displayed: "flash" is full screen, for a few seconds. */
  display?: 'flash';
}

/** The setting with the time when a promotion was last shown, in milliseconds. */
const key = 'index-promotion-lasttime';
const interval = 12 * 60 * 60 * 1000;

async function isTime(): Promise<boolean> {
  const last = await Config.getItem<number>(key);
  return !last || Number(last) < Date.now() - interval;
}

/**
 * Shows a promotion that the first page of a feed contains: at most one in twelve hours, and only once its picture has
 * been downloaded. `isFeedSeen` returns whether the screen of the feed is visible.
 */
export function promote(promotion: Promotion, isFeedSeen: () => boolean): void {
  show(promotion, isFeedSeen).catch(() => undefined);
}

async function show(promotion: Promotion, isFeedSeen: () => boolean) {
  await wait(globalThis.SplashShowing ? 1000 : 5000);
  const isKnown = promotion.open_type === 'webview' || promotion.type === 'wechat-mini';
  if (!isKnown || !(await isTime())) return;
  await pictures.cache(promotion.image);
  const popUp = promotion.display === 'flash' ? undefined : await import('../PromotionPopUp');
  if (popUp) await wait(1000);
  // Another feed may have shown a promotion in the meantime. If the user has opened something or is being asked
  // something, such as for consent on the first start, the promotion doesn't cover it, but is shown with a later first
  // page.
  if (!(await isTime()) || Siblings.hasSiblings() || !isFeedSeen()) return;
  await Config.setItem(key, Date.now());
  if (popUp) popUp.showPromotion(promotion);
  else new Navigator().push('flashView', { item: promotion });
}
