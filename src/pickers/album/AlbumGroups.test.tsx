/*
 * Renders the sheet over a fake album whose counts are answered by hand, one at a time. This makes
 * visible what the list shows while a count is pending, after closing and after reopening.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { album } from '@/platform/album';

import { AlbumGroups, wholeAlbum } from './AlbumGroups';

jest.mock('@/platform/album', () => ({
  album: {
    albums: async () => [
      { id: 'camera', title: 'Camera' },
      { id: 'empty', title: 'Empty' },
    ],
    // The album "empty" has no picture and so no cover, which keeps it out of the list.
    assets: async ({ albumId }: { albumId?: string }) => ({ assets: albumId === 'empty' ? [] : [{ thumb: 'a.jpg' }] }),
    count: jest.fn(),
  },
}));

it('opens before the pictures are counted, and stops counting when it closes', async () => {
  const answers: ((count: number) => void)[] = [];
  const count = jest.mocked(album.count).mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  // Settles the oldest pending count. The component must have requested one before this is called.
  const answer = (number: number) => act(async () => answers.shift()!(number));
  const onSelect = jest.fn();
  const sheet = (isOpen: boolean) => (
    <AlbumGroups
      assetType="Photos"
      selected={wholeAlbum('Photos')}
      isOpen={isOpen}
      onSelect={onSelect}
      onHide={() => undefined}
    />
  );
  const { rerender } = render(sheet(true));

  fireEvent.press(await screen.findByText('相机'));
  expect(onSelect).toHaveBeenCalledWith(expect.objectContaining({ id: 'camera' }));
  expect(screen.queryByText('Empty')).toBeNull();
  expect(screen.queryByText(/张/)).toBeNull();

  rerender(sheet(false));
  // The count that was pending at closing is still stored, but the loop ends before it requests
  // the camera album's.
  await answer(30_000);
  expect(count.mock.calls).toEqual([['Photos', undefined]]);

  rerender(sheet(true));
  screen.getByText('30000张');
  // Lets the albums load again, so that a new count is pending for the next answer.
  await act(async () => undefined);
  await answer(30_001);
  await answer(7);
  screen.getByText('30001张');
  screen.getByText('7张');
});
