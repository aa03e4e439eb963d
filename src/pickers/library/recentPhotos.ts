/** The library photos that the user has most recently made pictures with, newest first. */
import type { LibraryPhoto } from '@/api/photos';
import { jsonStore } from '@/services/jsonStore';

const key = 'recent-photos';
const most = 10;

const listOf = (stored: unknown): LibraryPhoto[] => (Array.isArray(stored) ? stored : []);

export const recentPhotos = {
  read: () => jsonStore.get(key).then(listOf, () => []),

  add: (photo: LibraryPhoto) =>
    jsonStore.update(key, (stored) => [photo, ...listOf(stored).filter(({ id }) => id !== photo.id)].slice(0, most)),
};
