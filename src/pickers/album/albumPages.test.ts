/*
 * Runs albumPages against a mocked album that returns prepared pages, and checks which cursors it
 * sends as well as what it returns. The cases cover filtering, a refresh during a running request,
 * and a refused permission.
 */
import { album } from '@/platform/album';
import type { AlbumAsset } from '@/platform/contracts';
import { Permissions } from '@/services/Permissions';

import { albumPages } from './albumPages';

jest.mock('@/platform/album', () => ({ album: { assets: jest.fn() } }));
jest.mock('@/services/Permissions', () => ({ Permissions: { requestPhotos: jest.fn(async () => 'ok') } }));

const asset = (filename: string, width = 400, height = 300) =>
  ({ id: filename, filename, width, height }) as AlbumAsset;
const assets = jest.mocked(album.assets);

it('skips pages without pictures that can be shown', async () => {
  assets
    .mockResolvedValueOnce({ assets: [asset('1.GIF'), asset('line.png', 9, 2000)], cursor: 'a' })
    .mockResolvedValueOnce({ assets: [asset('2.gif')], cursor: 'b' })
    .mockResolvedValueOnce({ assets: [asset('wide.jpg', 12000, 3000)], cursor: 'c' })
    .mockResolvedValueOnce({ assets: [], cursor: null });
  const fetchPage = albumPages({ skipGifs: true, albumId: 'own' });

  // One call makes three requests, as the first two pages hold only GIFs and an extremely narrow
  // picture. The wide photo comes back at half its size, with its ratio of 4:1 unchanged.
  expect(await fetchPage(1)).toEqual({ items: [asset('wide.jpg', 6000, 1500)], hasMore: true });
  expect(await fetchPage(2)).toEqual({ items: [], hasMore: false });
  expect(assets.mock.calls.map(([{ after }]) => after)).toEqual([undefined, 'a', 'b', 'c']);
});

it('continues after the new first page when refreshed, even if an older request completes later', async () => {
  const page = (cursor: string) => ({ assets: [asset(`${cursor}.jpg`)], cursor });
  const fetchPage = albumPages({});
  assets.mockResolvedValueOnce(page('a'));
  await fetchPage(1);
  // Will hold the resolver of the second page, so that the test decides when that request
  // completes.
  let bring = (_: ReturnType<typeof page>) => {};
  assets.mockReturnValueOnce(new Promise((resolve) => (bring = resolve)));
  const late = fetchPage(2);
  assets.mockResolvedValueOnce(page('new a'));
  await fetchPage(1);
  // The old request completes after the refresh. Its cursor 'b' must not replace 'new a'.
  bring(page('b'));
  await late;
  assets.mockResolvedValueOnce(page('new b'));
  await fetchPage(2);
  expect(assets).toHaveBeenLastCalledWith(expect.objectContaining({ after: 'new a' }));
});

it('requests no pictures without permission to read the album', async () => {
  // Calls from the tests above would otherwise count in the last expectation.
  assets.mockClear();
  jest.mocked(Permissions.requestPhotos).mockRejectedValueOnce('error');
  await expect(albumPages({})(1)).rejects.toBe('error');
  expect(assets).not.toHaveBeenCalled();
});
