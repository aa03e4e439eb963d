/**
 * The one copy of each work that views read. Lists keep ids and their rows read the works with `useWorks`.
 * For connected views, the store's `works` slice says when a work's counters or the viewer's own marks
 * have changed, and they read it again.
 */
import type { UserRecord } from '@/api/people';
import type { WorksRecord } from '@/api/works';
import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';

import { follows } from './followCache';
import { lateSignal } from './lateSignal';
import { SharedRecords } from './SharedRecords';

/** What is kept of a work: all that its record has, so that the compiler asks for a new field here too. */
// prettier-ignore
const kept: Record<keyof WorksRecord, 1> = {
  id: 1, hash_id: 1, type: 1, thumb: 1, mediumThumb: 1, image: 1, images: 1, digg: 1, views: 1, create_at: 1,
  width: 1, height: 1, user: 1, status: 1, comments: 1, latestComments: 1, tags: 1, public: 1, description: 1,
  original: 1, allowShare: 1, shares: 1, favorites: 1, templates: 1, allowTip: 1, isFavorite: 1, address: 1, city: 1,
  district: 1, longitude: 1, latitude: 1, isDigg: 1, isCommented: 1, hasFollowed: 1, shareInfo: 1, forwardWorks: 1,
  music: 1, title: 1, isNFT: 1,
};
const fields = Object.keys(kept) as (keyof WorksRecord)[];

/** What the person who looks has done to a work. */
const noMarks = { isDigg: undefined, isCommented: undefined, isFavorite: undefined, hasFollowed: undefined };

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

/** With the author's follow state as last seen anywhere. */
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

export const worksCache = {
  /** The fields that the cache keeps. */
  copy: (works: WorksRecord) =>
    Object.fromEntries(fields.map((field) => [field, works[field]])) as unknown as WorksRecord,

  /** The stored record itself, which nobody may change. */
  get: sharedWorks.get,

  /** The works of these authors. */
  idsBy: (authors: number[]): number[] =>
    sharedWorks
      .ids()
      .filter((id) => authors.includes(sharedWorks.get(id)!.user?.user_id ?? 0))
      .map(Number),

  /** Replaces the stored record. Connected views hear of it when one of the watched values is another. */
  set(works: WorksRecord, immediate = false): void {
    const before = sharedWorks.get(works.id);
    const after = withFollow(worksCache.copy(works));
    // Lists of tiles come without.
    after.latestComments ??= before?.latestComments;
    // A feed that is read again brings mostly what is known, and needs no drawing.
    if (before && JSON.stringify(before) === JSON.stringify(after)) return;
    sharedWorks.set(works.id, after);
    if (!before) return;
    const values = watched(after);
    if (watched(before).every((value, place) => value === values[place])) return;
    signal(works.id, immediate ? 0 : undefined);
  },

  /**
   * Changes these fields of a cached work, and leaves what has changed in the others meanwhile. Those that are undefined
   * stay, too: not every server tells them.
   */
  change(id: number | string, fields: Partial<WorksRecord>): void {
    const works = sharedWorks.get(id);
    const told = Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined));
    if (works) worksCache.set({ ...works, ...told });
  },

  /** Shows the person's name and picture of now with all their works. */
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

  /** For the next person: what the last one liked, favoured, commented and followed is not theirs. */
  forgetViewer(): void {
    const known = sharedWorks.ids();
    if (known.length === 0) return;
    for (const id of known) sharedWorks.set(id, { ...sharedWorks.get(id)!, ...noMarks });
    signal(0);
  },

  signal,
};
