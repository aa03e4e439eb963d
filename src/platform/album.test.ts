/*
 * Runs the phone's `album` against an in-memory media library, in which `Query` pages through
 * `mockPhotos` and the static methods of `Album` and `Asset` are set by each test. The tests share
 * the imported `album`, which remembers the last permission answer, and the mocks themselves. The
 * last test replaces `limit` without undoing it, so tests that need real paging belong before it.
 */
import { Album as PhoneAlbum, Asset, getPermissionsAsync, presentPermissionsPicker, Query } from 'expo-media-library';

import { album } from './album';

/** As Android stores photos: a screenshot has no creation time. */
const fewPhotos: Record<string, any>[] = [
  { id: 'photo', creationTime: 1000, modificationTime: 1000 },
  { id: 'screenshot', creationTime: null, modificationTime: 2000 },
];
/**
 * Jest moves the mock factories above the imports and lets them use outside variables only if
 * their names start with `mock`. `Query` reads this one on construction, so a test can swap the
 * photos.
 */
let mockPhotos = fewPhotos;

// `album.ts` chooses its sort field while it is imported, so the system can't be changed later by
// a single test.
jest.mock('./system', () => ({ system: { os: 'android' } }));
jest.mock('./permissionService', () => ({ permissionService: { check: async () => 'granted' } }));
jest.mock('expo-media-library', () => {
  class Album {
    static getAll = jest.fn();
    static get = jest.fn();
  }
  class Asset {
    static create = jest.fn();
    getUri = async () => 'file:///gone.mp4';
    getShape = async () => ({ width: 400, height: 300 });
  }
  const AssetField = { CREATION_TIME: 'creationTime', MODIFICATION_TIME: 'modificationTime' };
  // Each step changes the query and returns it. `count` relies on this kind of reuse: it sets a
  // new offset and limit on one query for every read.
  class Query {
    found = mockPhotos;
    start = 0;
    length = Infinity;
    within = () => this;
    album = () => this;
    offset = (start: number) => Object.assign(this, { start });
    limit(length: number) {
      return Object.assign(this, { length });
    }
    async exeForMetadata() {
      return this.found.slice(this.start, this.start + this.length);
    }
    orderBy({ key }: { key: string }) {
      // A missing time counts as 0, so sorting by creation time would put the screenshot last. The
      // copy keeps `mockPhotos` in its order.
      this.found = [...mockPhotos].sort((one, other) => (other[key] ?? 0) - (one[key] ?? 0));
      return this;
    }
  }
  const getPermissionsAsync = jest.fn(async () => ({ accessPrivileges: 'all' }));
  const presentPermissionsPicker = jest.fn();
  const MediaType = { IMAGE: 'image', VIDEO: 'video' };
  return { Album, Asset, Query, AssetField, MediaType, getPermissionsAsync, presentPermissionsPicker };
});

const refusal = new Error('The album is open in part');

it('saves a picture outside of albums if the user shares only some photos', async () => {
  jest.mocked(PhoneAlbum.get).mockRejectedValue(refusal);
  const getInfo = async () => ({ mediaType: 'image', filename: 'a.jpg', width: 3, height: 4 });
  jest.mocked(Asset.create).mockResolvedValue({ id: 'ph://1', getInfo } as unknown as Asset);
  expect(await album.save('/tmp/a.jpg')).toMatchObject({ uri: 'ph://1', width: 3, height: 4 });
  // The single argument matters: a second one would be the album, which can't be opened here.
  expect(Asset.create).toHaveBeenCalledWith('file:///tmp/a.jpg');
});

it('lists the albums that have a title, and none without permission', async () => {
  const titled = { id: '1', getTitle: async () => '旅行' };
  const untitled = { id: '2', getTitle: () => Promise.reject(new Error('No title')) };
  jest.mocked(PhoneAlbum.getAll).mockResolvedValueOnce([titled, untitled] as unknown as PhoneAlbum[]);
  expect(await album.albums()).toEqual([{ id: '1', title: '旅行' }]);
  jest.mocked(PhoneAlbum.getAll).mockRejectedValueOnce(refusal);
  expect(await album.albums()).toEqual([]);
});

// The counts lie around the limits of the search. For 30,000, the first read returns 500 records,
// the probes at 1000 to 16,000 find 5, and halving the range from 16,001 to 32,000 finds at most
// 14, which makes 519.
it.each([0, 499, 500, 501, 1000, 1001, 30_000])('counts %i photos without reading more than a few', async (count) => {
  mockPhotos = Array(count).fill({});
  const read = jest.spyOn(Query.prototype, 'exeForMetadata');
  expect(await album.count('Photos')).toBe(count);
  const records = (await Promise.all(read.mock.results.map(({ value }) => value))).flat();
  expect(records.length).toBeLessThan(520);
  read.mockRestore();
  mockPhotos = fewPhotos;
});

it('shows a new screenshot before older photos', async () => {
  const { assets } = await album.assets({ type: 'Photos', first: 10 });
  expect(assets.map(({ id, timestamp }) => [id, timestamp])).toEqual([
    ['screenshot', 2],
    ['photo', 1],
  ]);
});

it('lets users who share only some photos add more', async () => {
  await album.assets({ type: 'Photos', first: 10 });
  expect(album.canAdd).toBe(false);
  // The answer holds for one call, and `canAdd` changes only when `assets` asks again.
  jest.mocked(getPermissionsAsync).mockResolvedValueOnce({ accessPrivileges: 'limited' } as any);
  await album.assets({ type: 'Photos', first: 10 });
  expect(album.canAdd).toBe(true);
  await album.add('Photos');
  expect(presentPermissionsPicker).toHaveBeenCalled();
});

it('reads the size of a picture from its file if Android has not stored it', async () => {
  const picture = { id: '1', mediaType: 'image', width: 0, height: 0 };
  // `limit` is the last step before the query runs, so its result needs only `exeForMetadata`.
  jest.spyOn(Query.prototype, 'limit').mockReturnValueOnce({ exeForMetadata: async () => [picture] } as any);
  const { assets } = await album.assets({ type: 'Photos', first: 10 });
  expect(assets).toMatchObject([{ width: 400, height: 300 }]);
});

it('lists videos even if the file of one was deleted', async () => {
  jest
    .spyOn(Query.prototype, 'limit')
    .mockReturnValue({ exeForMetadata: async () => [{ id: '1', mediaType: 'video' }] } as any);
  expect((await album.assets({ type: 'Videos', first: 10 })).assets).toMatchObject([{ uri: 'file:///gone.mp4' }]);
});
