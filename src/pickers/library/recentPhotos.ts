/** The library photos that the user has made pictures from, the newest first. */
import { inTurn } from '@/platform/promises';
import { jsonStore } from '@/services/jsonStore';
import type { LibraryPhoto } from '@/api/photos';

const key = 'recent-photos';
const most = 10;

const read = () =>
  jsonStore
    .get<LibraryPhoto[]>(key)
    .catch(() => null)
    .then((photos) => (Array.isArray(photos) ? photos : []));

export const recentPhotos = {
  read,
  add: (photo: LibraryPhoto) =>
    inTurn(key, async () => {
      const others = (await read()).filter(({ id }) => id !== photo.id);
      await jsonStore.set(key, [photo, ...others].slice(0, most));
    }),
};
