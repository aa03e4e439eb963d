/**
 * The one copy of each work that views read. Lists keep ids; when a work's counters or the viewer's own
 * marks change, the store's `works` slice says so and the views read their works again.
 */
import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';

import { followCache } from './followCache';
import { lateSignal } from './lateSignal';
import type { WorksRecord } from './records';

const fields = [
  'id', 'hash_id', 'type', 'thumb', 'mediumThumb', 'image', 'images', 'digg', 'views', 'create_at', 'width', 'height',
  'user', 'status', 'comments', 'latestComments', 'tags', 'public', 'description', 'original', 'allowShare', 'shares',
  'favorites', 'templates', 'allowTip', 'isFavorite', 'address', 'city', 'district', 'longitude', 'latitude', 'isDigg',
  'isCommented', 'hasFollowed', 'shareInfo', 'forwardWorks', 'music', 'title', 'isNFT',
] as const satisfies readonly (keyof WorksRecord)[];

/** What the person who looks has done to a work. */
const viewerFields = ['isDigg', 'isCommented', 'isFavorite', 'hasFollowed'] as const;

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

/** By works id as text: an id out of a link is one, too. */
const cached = new Map<string, WorksRecord>();

export const worksCache = {
  /** The fields that the cache keeps. */
  copy: (works: WorksRecord) => Object.fromEntries(fields.map((field) => [field, works[field]])) as unknown as WorksRecord,

  /** The stored record itself, with the author's follow state as last seen anywhere. */
  get(id: number | string): WorksRecord | undefined {
    const works = cached.get(String(id));
    const followed = works?.user && followCache.get(works.user.user_id);
    if (works && followed !== undefined) works.hasFollowed = followed;
    return works;
  },

  /** Replaces the stored record; views hear of it when one of the watched values is another. */
  set(works: WorksRecord, immediate = false): void {
    const before = cached.get(String(works.id));
    cached.set(String(works.id), worksCache.copy(works));
    if (!before) return;
    const values = watched(works);
    if (watched(before).every((value, place) => value === values[place])) return;
    signal(works.id, immediate ? 0 : undefined);
  },

  clear: () => cached.clear(),

  /** For the next person: what the last one liked, favoured, commented and followed is not theirs. */
  forgetViewer(): void {
    if (cached.size === 0) return;
    for (const works of cached.values()) {
      for (const field of viewerFields) works[field] = undefined;
    }
    signal(0);
  },

  signal,
};
