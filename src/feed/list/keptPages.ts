/**
 * Stores the first page of each feed for the next start. A page shows what its viewer has liked and whom they follow,
 * so it is never shown to another user.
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
  /**
   * The entries that were inserted between the works. Without them, the works would move when the service sends the
   * entries again.
   */
  flow?: FlowEntry[];
}

interface KeptPage extends FirstPage {
  viewer: number;
}

/** The name under which the feed of a category or tag is stored. */
export const feedName = (category: string, mode = 'discover') => `${mode}-${category}`;

const beginning = 'kept-feed-';
const viewer = () => (User.isLogin ? User.user_id : 0);

const read = (feed: string) => Settings.getAnswer<KeptPage>(beginning + feed).catch(() => null);

const ofViewer = (kept?: KeptPage | null): FirstPage | null =>
  kept?.viewer === viewer() && Array.isArray(kept.works) ? kept : null;

/** Stored pages that were read while the app started, until their feeds take them. */
const atHand = new Map<string, KeptPage>();

/**
 * The number of works that are visible without scrolling. Preloading more pictures would occupy the connections that
 * browsers need for requests.
 */
const inSight = 4;

/**
 * Reads the stored page of the feed that the app opens with, and preloads its pictures. The first render of the feed
 * then already has its content.
 */
export async function readEarly(feed: string): Promise<void> {
  const kept = await read(feed);
  if (!Array.isArray(kept?.works)) return;
  atHand.set(feed, kept);
  const works = kept.works.filter(({ type }) => !type) as WorksRecord[];
  for (const { images } of works.slice(0, inSight)) {
    if (images?.[0]?.image) Image.prefetch(tilePicture(images[0].image)).catch(() => undefined);
  }
}

/** Returns the page that `readEarly` has read, and removes it from memory. */
export function takePage(feed: string): FirstPage | null {
  const kept = atHand.get(feed);
  atHand.delete(feed);
  return ofViewer(kept);
}

/** Resolves with null if no page is stored for this viewer. */
export const readPage = async (feed: string): Promise<FirstPage | null> => ofViewer(await read(feed));

/**
 * Resolves when all pages have been written. `forgetPages` waits for it, so that no page is written after the deletion.
 */
let keeping: Promise<unknown> = Promise.resolve();

export function keepPage(feed: string, page: FirstPage): void {
  const kept = Settings.setItem(beginning + feed, { viewer: viewer(), ...page }).catch(() => undefined);
  keeping = keeping.then(() => kept);
}

/** Deletes the stored pages of all feeds after a sign-out. */
export async function forgetPages(): Promise<void> {
  atHand.clear();
  await keeping;
  const keys = await keyValue.getAllKeys().catch(() => []);
  for (const key of keys) {
    const [, feed] = key.split(`settings-${beginning}`);
    if (feed) Settings.removeItem(beginning + feed).catch(() => undefined);
  }
}
