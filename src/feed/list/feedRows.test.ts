/*
 * Checks `takeRows` against the blacklist and the shared cache of works.
 */
import { Works } from '@/models/Works';

import { type SentRow, takeRows } from './feedRows';

beforeEach(() => {
  globalThis.User = { blacklists: [8] } as typeof User;
});

test('a page that was requested before an author was blocked shows neither their works nor reposts of them', () => {
  const works = [7, 8].map((user_id) => ({ id: user_id, user: { user_id, username: '', avatar: '' } }));
  // Repost 0 forwards work 7 and repost 1 forwards work 8, both by author 7, so only the forwarded
  // author can exclude repost 1.
  const reposts = works.map((forwardWorks, index) => ({ ...works[0], id: index, forwardWorks }));
  expect(takeRows([...works, ...reposts]).map(({ id }) => id)).toEqual([7, 0]);
});

test('the heading of an event post doesn’t replace the author’s name in the cache of works', () => {
  const user = {
    user_id: 7,
    username: '清和',
    avatar: '7.jpg',
    subject: '一页好书 · 本期入选',
    introduction: '清和的作品',
  };
  // `user` has a username, which takes precedence over the `subject` that `worksOf` otherwise uses
  // as the name.
  const [row] = takeRows([{ id: 3, type: 'event', user, images: [] } as SentRow]);
  expect(row).toMatchObject({ user });
  expect(Works.getWorksItem(3)!.user).toEqual({ user_id: 7, username: '清和', avatar: '7.jpg' });
});
