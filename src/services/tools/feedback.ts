import { alerts } from '@/platform/alerts';
import { Screen } from '@/theme/Screen';

import { showToast } from '../toasts';

export interface NoticeOptions {
  /** Points: positive from the top edge, negative from the bottom edge. */
  position?: number | 'center';
  opacity?: number;
}

function placeOf(position: NoticeOptions['position']): number {
  if (position === 'center') return -Screen.height / 2 - 50;
  return position || -60;
}

export function alert(title: string, message?: string): void {
  alerts.show(title, message);
}

/** A short notice that goes away by itself. */
export function toast(text: string, options: NoticeOptions = {}): void {
  showToast(text, { position: placeOf(options.position), opacity: options.opacity ?? 0.9 });
}
