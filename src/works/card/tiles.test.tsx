/*
 * Renders the buttons, labels and tiles of works against the real `Works` cache and `User`, while
 * requests and navigation are replaced by mocks. A typical test stores a work, renders a view that
 * finds it by its id, presses something, and then checks the visible text, the requests or the
 * pushed screens. The mocks, the cache and the signed-in user are shared by all tests, so they are
 * reset before each one. The last test calls the layout functions directly, without rendering.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Profiler } from 'react';

import type { WorksRecord } from '@/api/works';
import { Text } from '@/kit/Text';
import { User } from '@/models/User';
import { Works } from '@/models/Works';
import { API } from '@/services/endpoints';
import { Navigator } from '@/services/navigation/Navigator';
import { toastStore } from '@/services/toasts';
import { Screen } from '@/theme/Screen';
import { FollowButton } from '@/widgets/FollowButton';
import { MentionText } from '@/widgets/MentionText';

import { CommentCountButton, FavoriteButton, LikeButton, ShareCountButton } from './countButtons';
import { pictureHeight, textLines, tileHeight, tileWidth } from './tileLayout';
import { WorksGridItem } from './WorksGridItem';
import { PrivateMark, ViewsText } from './worksTexts';

// Replaces the native gesture recogniser of `TapTarget`, which tests can't trigger, with a `Pressable`.
jest.mock('@/kit/TapTarget', () => {
  // Jest moves `jest.mock` above the imports, so the factory has to load `Pressable` itself and
  // can't use an imported one.
  const { Pressable } = jest.requireActual('react-native');
  return { TapTarget: Pressable };
});

const ask = jest.fn();
/**
 * The spy sits on the prototype because the views create a new `Navigator` for each press.
 */
const push = jest.spyOn(Navigator.prototype, 'push').mockImplementation(() => undefined);
const author = { user_id: 5, username: '听雨', avatar: '' };
const picture = { image: 'http://host/a.jpg', width: 1000, height: 1000 };
const works: WorksRecord = { id: 1, public: true, user: author, images: [picture], title: '春江花月夜' };

const toasts = () => toastStore.current().map(({ content }) => content);
/**
 * `void` keeps the callback from returning anything, so `act` stays synchronous. The viewer gets
 * id 7, which differs from the author's 5.
 */
const signIn = () => act(() => void globalThis.User.saveToken({ user_id: 7, username: '', avatar: '', token: 'of 7' }));

beforeEach(() => {
  jest.useFakeTimers();
  // `mockReset` also drops responses that an earlier test left behind, such as a lasting
  // rejection.
  globalThis.post = ask.mockReset();
  push.mockClear();
  globalThis.User = new User();
  globalThis.User.logout();
  Works.clearWorksList();
});
afterEach(() => {
  // Pending timers have to run while the fake clock is still installed, and inside `act` because
  // they may update mounted views.
  act(() => jest.runOnlyPendingTimers());
  jest.useRealTimers();
});

// A button without a count shows its label instead. In the row with `public: undefined`, the
// spread overwrites the `true` of `works`, so the work counts as private. An expected text of
// undefined means that nothing is visible.
test.each([
  [<LikeButton key="" worksId={1} />, {}, '点赞'],
  [<LikeButton key="" worksId={1} />, { digg: 3 }, '3'],
  [<FavoriteButton key="" worksId={1} textMode="detach" />, { isFavorite: true, favorites: 9 }, '已收藏'],
  [<CommentCountButton key="" worksId={1} />, {}, '评论'],
  [<ShareCountButton key="" worksId={1} />, { shares: 4 }, '4'],
  [<ViewsText key="" worksId={1} />, { views: 12 }, '12次阅读'],
  [<ViewsText key="" worksId={1} />, { views: 12, public: false }, undefined],
  [<PrivateMark key="" worksId={1} />, { public: undefined }, '私密'],
  [<PrivateMark key="" worksId={1} />, {}, undefined],
])('labels and counts of a work, case %#', (view, fields, text) => {
  Works.setWorksList({ ...works, ...fields });
  render(view);
  if (text) screen.getByText(text);
  else expect(screen.queryByText(/./)).toBeNull();
});

describe.each([
  ['like', LikeButton, 'worksDigg', '点赞'],
  ['favourite', FavoriteButton, 'addFavorite', '收藏'],
])('a %s', (_, Button, endpoint, label) => {
  test('shows before the response, is sent once, and is reverted with one toast if rejected', async () => {
    Works.setWorksList(works);
    render(<Button worksId={1} />);
    fireEvent.press(screen.getByText(label));
    // A signed-out viewer is sent to the login screen, and no request is made.
    expect(push).toHaveBeenCalledWith('preLogin');
    expect(ask).not.toHaveBeenCalled();

    signIn();
    // The promise stays open until `refuse` is called, so the test can look at the screen while
    // the request is still running.
    let refuse!: (failure: object) => void;
    ask.mockReturnValueOnce(new Promise((_resolve, reject) => (refuse = reject)));
    ask.mockRejectedValue(new Error('Network Error'));
    fireEvent.press(screen.getByText(label));
    // Finding "1" proves that the count rose before any response. This second press comes while
    // the first change is running, so it must not send another request.
    fireEvent.press(screen.getByText('1'));
    expect(ask).toHaveBeenCalledTimes(1);
    expect(ask.mock.calls[0][0].url).toBe(endpoint === 'worksDigg' ? API.worksDigg : API.works.addFavorite);
    await act(async () => refuse({ result: 'error', message: '作品已锁定' }));
    screen.getByText(label);
    expect(toasts()).toEqual(['作品已锁定']);
  });
});

test('a user can be followed, messaged and unfollowed', async () => {
  render(<FollowButton followUser={author} showUsername showUnFollow showSendMessage />);
  signIn();
  // Only the first request fails. The button therefore keeps its text 关注听雨 after the first press,
  // and the second press follows the user.
  ask.mockRejectedValueOnce({ message: '对方已注销' }).mockResolvedValue({});
  await act(async () => fireEvent.press(screen.getByText('关注听雨')));
  await act(async () => fireEvent.press(screen.getByText('关注听雨')));
  fireEvent.press(screen.getByText('发消息'));
  expect(push).toHaveBeenCalledWith('chat', { toUser: author });
  await act(async () => fireEvent.press(screen.getByText('取消关注听雨')));
  screen.getByText('关注听雨');
  // The signed-in viewer has id 7 too, and nobody gets a button to follow themselves.
  screen.rerender(<FollowButton followUser={{ ...author, user_id: 7 }} />);
  expect(screen.toJSON()).toBeNull();
});

test('a mention opens the profile of the user, unless `showDetail` is false', () => {
  const text = '与@[望舒](id:42)同游';
  render(
    <Text>
      <MentionText text={text} />
    </Text>,
  );
  screen.getByText('与@望舒同游');
  fireEvent.press(screen.getByText('@望舒'));
  expect(push).toHaveBeenCalledWith('userIndex', { _user: { user_id: 42, username: '望舒' } });
  screen.rerender(
    <Text>
      <MentionText text={text} showDetail={false} />
    </Text>,
  );
  // Forgets the push of the first press, which would otherwise make the next expectation fail.
  push.mockClear();
  fireEvent.press(screen.getByText('@望舒'));
  expect(push).not.toHaveBeenCalled();
});

describe('a tile', () => {
  // Each mark that covers the text adds three wide spaces before it. The repost with a title gets
  // three, while the one without text gets none.
  test.each([
    ['a plain work', {}, ['春江花月夜', '听雨', '点赞']],
    [
      'all marks',
      { status: 1, images: [picture, picture], forwardWorks: { id: 9 } },
      ['精选', '多图', '转发', '\u3000\u3000\u3000春江花月夜'],
    ],
    ['a repost without text', { title: '', forwardWorks: { id: 9 } }, ['转发']],
    ['a private work', { public: false }, ['私密']],
  ])('%s', (_, fields, texts) => {
    Works.setWorksList({ ...works, ...fields });
    render(<WorksGridItem item={{ id: 1 }} />);
    // The default normalizer trims and collapses white space, including the wide spaces, so the
    // text is compared as it is.
    texts.forEach((text) => screen.getByText(text, { normalizer: (shown) => shown }));
    fireEvent.press(screen.getByText(texts[0], { normalizer: (shown) => shown }));
    expect(push).toHaveBeenCalledWith('worksDetail', { worksId: 1, isAtIndex: undefined });
  });

  test('renders nothing without a picture or if the work isn’t cached', () => {
    // Work 1 is cached but has no pictures, and work 2 was never stored.
    Works.setWorksList({ ...works, images: [] });
    render(
      <>
        <WorksGridItem item={{ id: 1 }} />
        <WorksGridItem item={{ id: 2 }} />
      </>,
    );
    expect(screen.toJSON()).toBeNull();
  });

  test('a like re-renders only one of a hundred tiles', async () => {
    const drawn: string[] = [];
    // The ids run from 0 to 99 in the order of rendering, so the like button at position 42
    // belongs to work 42.
    const ids = Array.from({ length: 100 }, (_, id) => id);
    ids.forEach((id) => Works.setWorksList({ ...works, id }));
    const rows = ids.map((id) => ({ id }));
    render(
      <>
        {rows.map((item) => (
          <Profiler key={item.id} id={`${item.id}`} onRender={(id) => drawn.push(id)}>
            <WorksGridItem item={item} />
          </Profiler>
        ))}
      </>,
    );
    signIn();
    // Discards the renders caused by mounting and signing in. The array is emptied in place
    // because the profilers keep pushing to it.
    drawn.splice(0);
    ask.mockResolvedValue({ isDigg: true, digg: 1 });
    await act(async () => fireEvent.press(screen.getAllByText('点赞')[42]));
    // A set, because the liked tile may render more than once, for the immediate change and again
    // for the response.
    expect(new Set(drawn)).toEqual(new Set(['42']));
  });
});

test('sizes of tiles with panoramas, high pictures and long titles', () => {
  const { dimensions } = Screen;
  // Every expected number below follows from this width: (375 - 15) / 2 gives tiles of 180 points.
  Screen.dimensions = { width: 375, height: 812 };
  expect(tileWidth()).toBe(180);
  expect(pictureHeight(works)).toBe(180);
  // At a width of 180 the pictures would be 540 and 18 points high, and are limited to 400 and 60.
  expect(pictureHeight({ ...works, images: [{ ...picture, height: 3000 }] })).toBe(400);
  expect(pictureHeight({ ...works, images: [{ ...picture, height: 100 }] })).toBe(60);
  expect(textLines(works)).toBe(1);
  // A line holds (375 - 27) / 2 / 13, or about 13.4 characters of unscaled text, so these 14 need
  // a second line.
  expect(textLines({ ...works, title: '春江潮水连海平海上明月共潮生' })).toBe(2);
  expect(textLines({ ...works, title: '@[听雨](id:1234567)' })).toBe(1);
  // Without a title the text adds no height, not even its padding. What remains is the picture,
  // the author row and the gap.
  expect(tileHeight({ ...works, title: '' })).toBe(180 + 36 + 5);
  expect(tileHeight({ ...works, images: [] })).toBe(0);
  Screen.dimensions = dimensions;
});
