/**
 * The first page of each feed, kept for the next start. A page shows what its viewer has liked and whom they
 * follow, so nobody else gets to see it.
 */
import { keyValue } from '@/platform/keyValue';
import { Settings } from '@/services/Settings';

import type { SentRow } from './feedRows';

interface KeptPage {
  viewer: number;
  works: SentRow[];
}

const beginning = 'kept-feed-';
const viewer = () => (User.isLogin ? User.user_id : 0);

export async function readPage(feed: string): Promise<SentRow[]> {
  const kept = await Settings.getItem<KeptPage>(beginning + feed).catch(() => null);
  return kept?.viewer === viewer() && Array.isArray(kept.works) ? kept.works : [];
}

export function keepPage(feed: string, works: SentRow[]): void {
  Settings.setItem(beginning + feed, { viewer: viewer(), works }).catch(() => undefined);
}

/** After a sign-out. */
export async function forgetPages(): Promise<void> {
  const keys = await keyValue.getAllKeys().catch(() => []);
  for (const key of keys) {
    const [, feed] = key.split(`settings-${beginning}`);
    if (feed) Settings.removeItem(beginning + feed).catch(() => undefined);
  }
}
