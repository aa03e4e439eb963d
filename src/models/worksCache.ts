/**
 * The cache of works, from which all views read. Lists contain ids, and their rows read the works with `useWorks`.
 * Views connected to the store read a work again when the `works` slice says that its counters or the user's own marks
 * have changed.
 */
import type { UserRecord } from '@/api/people';
import type { WorksRecord } from '@/api/works';
import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';

import { follows } from './followCache';
import { lateSignal } from './lateSignal';
import { SharedRecords } from './SharedRecords';

/**
 * The fields that the cache stores. The type covers all fields of the record, so that the compiler reports a new one
 * here, too.
 */
// prettier-ignore
const kept: Record<keyof WorksRecord, 1> = {
  id: 1, hash_id: 1, type: 1, thumb: 1, mediumThumb: 1, image: 1, images: 1, digg: 1, views: 1, create_at: 1,
  width: 1, height: 1, user: 1, status: 1, comments: 1, latestComments: 1, tags: 1, public: 1, description: 1,
  original: 1, allowShare: 1, shares: 1, favorites: 1, templates: 1, allowTip: 1, isFavorite: 1, address: 1, city: 1,
  district: 1, longitude: 1, latitude: 1, isDigg: 1, isCommented: 1, hasFollowed: 1, shareInfo: 1, forwardWorks: 1,
  music: 1, title: 1, isNFT: 1,
};
const fields = Object.keys(kept) as (keyof WorksRecord)[];

/** The fields that depend on the signed-in user. */
const noMarks = { isDigg: undefined, isCommented: undefined, isFavorite: undefined, hasFollowed: undefined };

/** Ids of works that were loaded for somebody else, such as a guest, and lack the fields of the signed-in user. */
const loadedForOthers = new Set<string>();

const watched = (works: WorksRecord) => [
  works.isDigg,
  works.digg,
  works.isCommented,
  works.comments?.total,
  works.shares,
  works.views,
  works.public,
  works.isFavorite,
  works.favorites,
];

const dispatch = (worksId: number) => AppStore.dispatch(StoreActions.worksActions.updateWorks({ worksId }));
const signal = lateSignal(dispatch);

export const sharedWorks = new SharedRecords<WorksRecord>();

/**
 * Returns the work with the field that says whether its author is followed, according to the latest response of any
 * endpoint.
 */
function withFollow(works: WorksRecord): WorksRecord {
  const hasFollowed = works.user && follows.get(works.user.user_id);
  return hasFollowed === undefined || hasFollowed === (works.hasFollowed === true) ? works : { ...works, hasFollowed };
}

follows.onChange = (userId) => {
  for (const id of sharedWorks.ids()) {
    const works = sharedWorks.get(id)!;
    if (String(works.user?.user_id) === userId) sharedWorks.set(id, withFollow(works));
  }
};

/** Replaces the cached record. Connected views are notified if one of the watched values has changed. */
function replace(works: WorksRecord, immediate = false): void {
  const before = sharedWorks.get(works.id);
  const after = withFollow(worksCache.copy(works));
  // Lists of tiles contain works without their comments, so the cached comments are kept, unless the user can no longer
  // see any, because their authors have been blocked.
  if (after.comments?.total !== 0) after.latestComments ??= before?.latestComments;
  // A reloaded feed contains mostly unchanged works, which needn't re-render.
  if (before && JSON.stringify(before) === JSON.stringify(after)) return;
  sharedWorks.set(works.id, after);
  if (!before) return;
  const values = watched(after);
  if (watched(before).every((value, index) => value === values[index])) return;
  signal(works.id, immediate ? 0 : undefined);
}

/** Whether a work is by one of these users, or a repost of such a work. */
export function showsWorkBy(
  users: number[],
  { user, forwardWorks }: Pick<WorksRecord, 'user' | 'forwardWorks'>,
): boolean {
  const original = typeof forwardWorks === 'object' ? forwardWorks.user : undefined;
  return [user, original].some((author) => users.includes(author?.user_id ?? 0));
}

export const worksCache = {
  /** Returns a copy of a work with only the fields that the cache stores. */
  copy: (works: WorksRecord) =>
    Object.fromEntries(fields.map((field) => [field, works[field]])) as unknown as WorksRecord,

  /** Returns the cached work itself, which is frozen. */
  get: sharedWorks.get,

  /** The ids of all cached works by these authors. */
  idsBy: (authors: number[]): number[] =>
    sharedWorks
      .ids()
      .filter((id) => authors.includes(sharedWorks.get(id)!.user?.user_id ?? 0))
      .map(Number),

  /** Caches a work as the server has sent it. */
  set(works: WorksRecord, immediate = false): void {
    loadedForOthers.delete(String(works.id));
    replace(works, immediate);
  },

  /** Whether the work was loaded before the current user signed in. */
  isForOthers: (id: string) => loadedForOthers.has(id),

  /**
   * Changes single fields of a cached work, without overwriting other fields that have changed meanwhile. Undefined
   * values are ignored, because some servers don't send every field.
   */
  change(id: number | string, fields: Partial<WorksRecord>): void {
    const works = sharedWorks.get(id);
    const told = Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined));
    if (works) replace({ ...works, ...told });
  },

  /** The ids of all cached works that the viewer mustn't see after blocking these users. */
  idsHidden: (blocked: number[], viewerId: number): number[] =>
    sharedWorks
      .ids()
      .map((id) => sharedWorks.get(id)!)
      .filter((works) => works.user?.user_id !== viewerId && showsWorkBy(blocked, works))
      .map(({ id }) => id),

  /** Updates the author's name and avatar in all their works. */
  renewAuthor({ user_id, username, avatar }: Pick<UserRecord, 'user_id' | 'username' | 'avatar'>): void {
    for (const id of worksCache.idsBy([user_id])) {
      const { user } = sharedWorks.get(id)!;
      if (user) worksCache.change(id, { user: { ...user, username, avatar } });
    }
  },

  remove(id: number): void {
    if (!sharedWorks.get(id)) return;
    sharedWorks.set(id, undefined);
    signal(id);
  },

  clear(): void {
    for (const id of sharedWorks.ids()) sharedWorks.set(id, undefined);
  },

  /**
   * Removes the previous user's private works, likes, favourites, comments and follows before another user signs in.
   */
  forgetViewer(): void {
    const known = sharedWorks.ids();
    if (known.length === 0) return;
    for (const id of known) {
      loadedForOthers.add(id);
      const works = sharedWorks.get(id)!;
      sharedWorks.set(id, works.public === false ? undefined : { ...works, ...noMarks });
    }
    signal(0);
  },

  signal,
};
