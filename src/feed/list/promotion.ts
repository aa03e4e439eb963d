import { pictures } from '@/platform/pictures';
import { wait } from '@/platform/promises';
import { Config } from '@/services/Config';
import { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';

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
  const popUp = promotion.display === 'flash' ? undefined : await import('../PromotionPopUp');
  if (popUp) await wait(1000);
  // Another feed may have been faster. And nobody loses sight of what they are asked, such as their consent
  // at the first start: it then comes with a later first page.
  if (!(await isTime()) || Siblings.hasSiblings()) return;
  await Config.setItem(key, Date.now());
  if (popUp) popUp.showPromotion(promotion);
  else new Navigator().push('flashView', { item: promotion });
}
