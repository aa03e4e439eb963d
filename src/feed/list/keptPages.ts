/**
 * The first page of each feed, kept for the next start. A page shows what its viewer has liked and whom they
 * follow, so nobody else gets to see it.
 */
import { Image } from 'react-native';

import type { FlowEntry } from '@/api/feed';
import type { WorksRecord } from '@/api/works';
import { keyValue } from '@/platform/keyValue';
import { Settings } from '@/services/Settings';
import { tilePicture } from '@/works/card/thumbnail';

import type { SentRow } from './feedRows';

export interface FirstPage {
  works: SentRow[];
  /** What stood among them, so that they keep their places when the service sends them again. */
  flow?: FlowEntry[];
}

interface KeptPage extends FirstPage {
  viewer: number;
}

/** What a feed of works is kept under, by its category or tag. */
export const feedName = (category: string, mode = 'discover') => `${mode}-${category}`;

const beginning = 'kept-feed-';
const viewer = () => (User.isLogin ? User.user_id : 0);

const read = (feed: string) => Settings.getAnswer<KeptPage>(beginning + feed).catch(() => null);

const ofViewer = (kept?: KeptPage | null): FirstPage | null =>
  kept?.viewer === viewer() && Array.isArray(kept.works) ? kept : null;

/** Pages that were read while the app started. */
const atHand = new Map<string, KeptPage>();

/** So many pictures can be seen without scrolling, and browsers have some lines left for requests. */
const inSight = 4;

/** For the feed that the app opens with: its first drawing has the page already, and the pictures are on their way. */
export async function readEarly(feed: string): Promise<void> {
  const kept = await read(feed);
  if (!Array.isArray(kept?.works)) return;
  atHand.set(feed, kept);
  const works = kept.works.filter(({ type }) => !type) as WorksRecord[];
  for (const { images } of works.slice(0, inSight)) {
    if (images?.[0]?.image) Image.prefetch(tilePicture(images[0].image)).catch(() => undefined);
  }
}

/** The page that was read early, once. */
export function takePage(feed: string): FirstPage | null {
  const kept = atHand.get(feed);
  atHand.delete(feed);
  return ofViewer(kept);
}

/** Null when there is none, or none of this viewer's. */
export const readPage = async (feed: string): Promise<FirstPage | null> => ofViewer(await read(feed));

/** What is on its way to the store. */
let keeping: Promise<unknown> = Promise.resolve();

export function keepPage(feed: string, page: FirstPage): void {
  const kept = Settings.setItem(beginning + feed, { viewer: viewer(), ...page }).catch(() => undefined);
  keeping = keeping.then(() => kept);
}

/** After a sign-out. */
export async function forgetPages(): Promise<void> {
  atHand.clear();
  await keeping;
  const keys = await keyValue.getAllKeys().catch(() => []);
  for (const key of keys) {
    const [, feed] = key.split(`settings-${beginning}`);
    if (feed) Settings.removeItem(beginning + feed).catch(() => undefined);
  }
}
