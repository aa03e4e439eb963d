import { act, render } from '@testing-library/react-native';

import { follows } from './followCache';
import { ownChanges } from './ownChanges';
import { User } from './User';
import { useFollowed, useWorks } from './useRecords';
import { Works } from './Works';
import { worksCache } from './worksCache';
import { followWorksNews } from './worksNews';

const drawn: string[] = [];

function Card({ id }: { id: number }) {
  const works = useWorks(id);
  drawn.push(`${id}: ${works ? (works.digg ?? 0) : 'gone'}`);
  return null;
}

function Author({ userId }: { userId: number }) {
  drawn.push(`${userId} ${useFollowed(userId) ? 'followed' : 'not followed'}`);
  return null;
}

const ids = Array.from({ length: 100 }, (_, index) => index + 1);

beforeEach(() => {
  globalThis.User = new User();
  Works.clearWorksList();
  ownChanges.clear();
  for (const id of ids)
    Works.setWorksList({ id, digg: 1, user: { user_id: 1000 + (id % 50), username: '', avatar: '' } });
  render(
    <>
      {ids.map((id) => (
        <Card key={id} id={id} />
      ))}
    </>,
  );
  drawn.splice(0);
});

test('a changed work re-renders only its own card', async () => {
  globalThis.post = jest.fn(async (): Promise<any> => ({ isDigg: true, digg: 2 }));
  await act(() => Works.getWorksItem(7)!.doLike());
  expect(drawn).toEqual(['7: 2']);
  act(() => ids.slice(0, 3).forEach((id) => Works.change(id, { digg: 5 })));
  expect(drawn.slice(1)).toEqual(['1: 5', '2: 5', '3: 5']);
});

test('a feed with unchanged works re-renders no card', () => {
  act(() => ids.forEach((id) => Works.setWorksList({ ...Works.getWorksItem(id, false)! })));
  expect(drawn).toEqual([]);
});

test("a follow re-renders the user's follow buttons and works", () => {
  render(
    <>
      {[1003, 1004].map((userId) => (
        <Author key={userId} userId={userId} />
      ))}
    </>,
  );
  drawn.splice(0);
  act(() => User.setFollowUsers({ user_id: 1003 }, true));
  expect(drawn.sort()).toEqual(['1003 followed', '3: 1', '53: 1']);
  expect(Works.getWorksItem(53)?.hasFollowed).toBe(true);
  act(() => follows.set(1003, undefined));
});

test('likes, comments and deletions by others update the cards without a reload', async () => {
  const stop = followWorksNews();
  const answers = [2, 3];
  globalThis.post = jest.fn(async (): Promise<any> => ({ works: { ...worksCache.get(7), digg: answers.shift() } }));
  const notice = (id: number) => ({
    objId: 1,
    from: { user_id: 2, username: '', avatar: '' },
    message: { type: 'works', works: { id } },
  });
  await act(async () => {
    // There are three events at the same time, but only two requests: one request covers all events that arrived during
    // the first.
    for (let time = 0; time < 3; time++) EventEmitter.emit('works-like', notice(7));
    EventEmitter.emit('works-comment', notice(999));
    EventEmitter.emit('works-delete', notice(8));
  });
  expect(drawn.sort()).toEqual(['7: 2', '7: 3', '8: gone']);
  expect(globalThis.post).toHaveBeenCalledTimes(2);
  stop();
});

test('visible works that were loaded for a guest are requested again after a sign-in', async () => {
  const stop = followWorksNews();
  const ask = jest.fn(async ({ data }: any): Promise<any> => ({ works: { id: data.works_id, isDigg: true } }));
  globalThis.post = ask as any;
  const asked = () => ask.mock.calls.splice(0).map(([{ data }]) => data.works_id);
  Works.setWorksList({ id: 201 });
  act(() => worksCache.forgetViewer());
  globalThis.User.isLogin = true;

  ask.mockRejectedValueOnce(new Error('Network Error'));
  await act(async () => {
    EventEmitter.emit('user-login', 'register');
    // A list that is loaded again brings one of the works first.
    Works.setWorksList({ id: 50, isDigg: true });
  });
  expect(new Set(asked())).toEqual(new Set(ids.filter((id) => id !== 50)));
  await act(async () => void EventEmitter.emit('news-missed'));
  expect(asked()).toEqual([1]);
  expect(worksCache.get(1)?.isDigg).toBe(true);

  // The response to a like doesn't say whether the author is followed.
  Works.change(201, { isDigg: false });
  render(<Card id={201} />);
  await act(async () => {});
  expect(asked()).toEqual([201]);
  stop();
});
