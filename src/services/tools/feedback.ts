import { alerts } from '@/platform/alerts';
import { Screen } from '@/theme/Screen';

import { showToast } from '../toasts';

export interface NoticeOptions {
  /** The distance of the toast from the top edge in points, or from the bottom edge if negative. */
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

/** Shows a short message that disappears by itself. */
export function toast(text: string, options: NoticeOptions = {}): void {
  showToast(text, { position: placeOf(options.position), opacity: options.opacity ?? 0.9 });
}
