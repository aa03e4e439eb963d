/**
 * The one copy of each work that views read. Lists keep ids and their rows read the works with `useWorks`.
 * For connected views, the store's `works` slice says when a work's counters or the viewer's own marks
 * have changed, and they read it again.
 */
import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';

import { follows } from './followCache';
import { lateSignal } from './lateSignal';
import type { WorksRecord } from './records';
import { SharedRecords } from './SharedRecords';

const fields = [
  'id', 'hash_id', 'type', 'thumb', 'mediumThumb', 'image', 'images', 'digg', 'views', 'create_at', 'width', 'height',
  'user', 'status', 'comments', 'latestComments', 'tags', 'public', 'description', 'original', 'allowShare', 'shares',
  'favorites', 'templates', 'allowTip', 'isFavorite', 'address', 'city', 'district', 'longitude', 'latitude', 'isDigg',
  'isCommented', 'hasFollowed', 'shareInfo', 'forwardWorks', 'music', 'title', 'isNFT',
] as const satisfies readonly (keyof WorksRecord)[];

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
  copy: (works: WorksRecord) => Object.fromEntries(fields.map((field) => [field, works[field]])) as unknown as WorksRecord,

  /** The stored record itself, which nobody may change. */
  get: sharedWorks.get,

  /** Replaces the stored record. Connected views hear of it when one of the watched values is another. */
  set(works: WorksRecord, immediate = false): void {
    const before = sharedWorks.get(works.id);
    const after = withFollow(worksCache.copy(works));
    // A feed that is read again brings mostly what is known, and needs no drawing.
    if (before && JSON.stringify(before) === JSON.stringify(after)) return;
    sharedWorks.set(works.id, after);
    if (!before) return;
    const values = watched(after);
    if (watched(before).every((value, place) => value === values[place])) return;
    signal(works.id, immediate ? 0 : undefined);
  },

  /** Changes these fields of a cached work, and leaves what has changed in the others meanwhile. */
  change(id: number | string, fields: Partial<WorksRecord>): void {
    const works = sharedWorks.get(id);
    if (works) worksCache.set({ ...works, ...fields });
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
