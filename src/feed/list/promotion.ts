import { pictures } from '@/platform/pictures';
import { wait } from '@/platform/promises';
import { Config } from '@/services/Config';
import { Navigator } from '@/services/navigation/Navigator';

import type { Target } from './feedRows';

/** Something that the service wants everybody to see once, over the feed. */
export interface Promotion extends Target {
  image: string;
  open_type?: string;
  /** "flash": over the whole screen, for some seconds. */
  display?: 'flash';
}

/** When one was shown last, in milliseconds. */
const key = 'index-promotion-lasttime';
const interval = 12 * 60 * 60 * 1000;

async function isTime(): Promise<boolean> {
  const last = await Config.getItem<number>(key);
  return !last || Number(last) < Date.now() - interval;
}

/** Feeds bring it with their first pages; the user sees one in twelve hours, and none without its picture. */
export function promote(promotion: Promotion): void {
  show(promotion).catch(() => undefined);
}

async function show(promotion: Promotion) {
  await wait(globalThis.SplashShowing ? 1000 : 5000);
  const isKnown = promotion.open_type === 'webview' || promotion.type === 'wechat-mini';
  if (!isKnown || !(await isTime())) return;
  await pictures.cache(promotion.image);
  // Another feed may have been faster.
  if (!(await isTime())) return;
  await Config.setItem(key, Date.now());
  if (promotion.display === 'flash') {
    new Navigator().push('flashView', { item: promotion });
    return;
  }
  const { showPromotion } = await import('../PromotionPopUp');
  await wait(1000);
  showPromotion(promotion);
}
