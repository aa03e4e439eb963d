/*
 * Renders the work card, the comment box and the action sheet against a scripted backend, and
 * checks both what appears on screen and which requests, page changes and alerts follow. `ask`
 * takes the place of the global `post`, while `push` and `alert` record navigation and dialogs
 * without performing them. Records reach the components through the shared `Works` cache and the
 * viewer through `globalThis.User`, so a test fills both before it renders. `beforeEach` empties
 * this shared state and signs the viewer out. Timers are fake, so delays pass only when a test
 * advances them.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Image } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { User } from '@/models/User';
import { Works } from '@/models/Works';
import { alerts } from '@/platform/alerts';
import { API } from '@/services/endpoints';
import { Navigator } from '@/services/navigation/Navigator';
import { Permissions } from '@/services/Permissions';
import { Siblings } from '@/services/Siblings';

import { CommentInputBox } from './CommentInputBox';
import { WorksActionSheet } from './WorksActionSheet';
import { WorksCard, type WorksCardProps } from './WorksCard';
import { formatDistance } from './worksTexts';

// Replaces the native gesture recogniser of `TapTarget`, which tests can't trigger, with a `Pressable`.
jest.mock('@/kit/TapTarget', () => {
  // Jest hoists `jest.mock` above the imports, so the factory has to load `Pressable` itself
  // instead of using an imported name.
  const { Pressable } = jest.requireActual('react-native');
  return { TapTarget: Pressable };
});

const ask = jest.fn();
const push = jest.spyOn(Navigator.prototype, 'push').mockImplementation(() => undefined);
const alert = jest.spyOn(alerts, 'show').mockImplementation(() => undefined);
const author = { user_id: 5, username: '听雨', avatar: '' };
const reader = { user_id: 6, username: '望舒', avatar: '' };
const works: WorksRecord = {
  id: 1,
  public: true,
  user: author,
  title: '春江花月夜',
  tags: ['诗词'],
  comments: { total: 3 },
};

/**
 * Replaces the global user with one whose id is `user_id`, while name and avatar stay those of
 * `author`. Id 5 therefore signs in as the author of `works`, and any other id as a stranger. The
 * token contains the id, so two users never share one.
 */
function signIn(user_id: number) {
  globalThis.User = new User();
  act(() => void globalThis.User.saveToken({ ...author, user_id, token: `of ${user_id}` }));
}
/**
 * Reduces the recorded requests to pairs of address and data, in the order in which they were
 * sent.
 */
const asked = () => ask.mock.calls.map(([{ url, data }]) => [url, data]);
/**
 * The card receives only an id and reads the record from `Works`, so the record must be in the
 * cache before rendering. `fields` override parts of `works`, and `props` go to the card.
 */
const show = (fields: Partial<WorksRecord> = {}, props: Partial<WorksCardProps> = {}) => {
  Works.setWorksList({ ...works, ...fields });
  render(<WorksCard item={{ id: 1 }} {...props} />);
};
/** Presses a button of the alert that was opened last. */
const answer = (text: string) =>
  act(async () => alert.mock.lastCall![2]!.find((button) => button.text === text)!.onPress!());

beforeEach(() => {
  jest.useFakeTimers();
  // `mockReset` also drops answers that an earlier test queued with `mockRejectedValueOnce` but
  // didn't use up. `mockClear` would leave them for the next test. Afterwards requests resolve to
  // an empty object unless a test says otherwise.
  globalThis.post = ask.mockReset().mockResolvedValue({});
  push.mockClear();
  globalThis.User = new User();
  globalThis.User.logout();
  Works.clearWorksList();
});
afterEach(() => {
  // Runs what is still scheduled while the fake clock is in place, and inside `act` because a
  // timer may update a mounted component.
  act(() => jest.runOnlyPendingTimers());
  jest.useRealTimers();
});

test('fits a picture with another aspect ratio into the frame of the first', () => {
  const images = [
    [900, 1200],
    [1200, 900],
  ].map(([width, height], at) => ({ image: `http://a.test/${at}.jpg`, width, height }));
  show({ images });
  // Selects the work's pictures by their host, which leaves out other images of the card. The
  // first picture has the ratio 900 / 1200 = 0.75 and sets the frame. The second has 1200 / 900 =
  // 1.33, so it is contained instead of cropped.
  const fits = screen.UNSAFE_getAllByType(Image).filter(({ props }) => props.source?.uri?.includes('a.test'));
  expect(fits.map(({ props }) => props.resizeMode)).toEqual(['cover', 'contain']);
});

test.each([
  [
    'the last two comments',
    { latestComments: ['一', '二', '三'].map((content, id) => ({ id, content, create_at: 1, user: reader })) },
    '查看3条评论',
    '望舒  一',
  ],
  [
    'a comment that is only a picture',
    { latestComments: [{ id: 1, content: '', create_at: 1, user: reader }] },
    '望舒  [图片]',
    undefined,
  ],
  ['the repost of a deleted work', { forwardWorks: 'deleted' as const }, '转发的内容已被删除', undefined],
  ['a place', { city: '苏州市', address: '平江路' }, '苏州·平江路', undefined],
])('shows %s', (_, fields, text, missing) => {
  // `missing` is a text that must not appear. Only the first case has one: of three comments, the
  // one at index 0 is left out, although the link still counts all three.
  show(fields);
  screen.getByText(text);
  if (missing) expect(screen.queryByText(missing)).toBeNull();
});

test('a private work is only shown to its author, and updates when it becomes public', () => {
  signIn(6);
  show({ public: false });
  expect(screen.toJSON()).toBeNull();
  signIn(5);
  act(() => Works.setWorksList({ ...works, public: false }));
  screen.getByText('私密');
  expect(screen.queryByText('我要评论...')).toBeNull();
  // Nothing is rendered again by hand here, so the new texts prove that the card follows changes
  // in the cache.
  act(() => Works.change(1, { public: true }));
  screen.getByText('点赞');
  screen.getByText('我要评论...');
});

test('taps open the work, its comments and its tags, or call the callbacks of the parent', () => {
  show();
  fireEvent.press(screen.getByText('春江花月夜'));
  expect(push).toHaveBeenLastCalledWith('worksDetail', { worksId: 1 });
  fireEvent.press(screen.getByText('3'));
  expect(push).toHaveBeenLastCalledWith('worksDetail', { worksId: 1, initial: 'comments' });
  fireEvent.press(screen.getByText('#诗词'));
  expect(push).toHaveBeenLastCalledWith('worksSearch', { tags: '#诗词#', mode: 'search' });

  // Forgets the page changes so far, so that the last expectation of this test covers only the
  // cards with callbacks.
  push.mockClear();
  const showDetail = jest.fn();
  screen.rerender(<WorksCard item={{ id: 1 }} showDetail={showDetail} />);
  fireEvent.press(screen.getByText('春江花月夜'));
  expect(showDetail).toHaveBeenCalledWith(expect.objectContaining({ id: 1 }));
  const scrollCommentTop = jest.fn();
  // On the work's own page a tap on the title does nothing, because that page is already open. The
  // comment count scrolls instead of navigating, hence exactly one call for the two taps.
  screen.rerender(<WorksCard item={{ id: 1 }} type="detail" parent={{ scrollCommentTop }} />);
  fireEvent.press(screen.getByText('3'));
  fireEvent.press(screen.getByText('春江花月夜'));
  expect(scrollCommentTop).toHaveBeenCalledTimes(1);
  expect(push).not.toHaveBeenCalled();
});

test("a tap on the picture of a repost shows it in full size on the repost's own page, and opens the original in lists", async () => {
  jest.spyOn(Permissions, 'requestPhotos').mockResolvedValue('ok');
  const images = [{ image: 'http://a.test/1.jpg', width: 900, height: 1200 }];
  show({ forwardWorks: { ...works, id: 2, images } }, { type: 'detail' });
  const showDetail = jest.fn();
  await act(async () => fireEvent.press(screen.getByLabelText('查看图片')));
  expect(Siblings.hasSiblings()).toBe(true);
  Siblings.destroy();
  screen.rerender(<WorksCard item={{ id: 1 }} showDetail={showDetail} />);
  await act(async () => fireEvent.press(screen.getByLabelText('查看图片')));
  // Id 2 is the original inside the repost. The card itself shows work 1.
  expect(showDetail).toHaveBeenCalledWith(expect.objectContaining({ id: 2 }));
});

test('counts a view after two seconds, and only in the list that contains the card', async () => {
  ask.mockResolvedValue({ views: 8 });
  // The card builds the label `follows:春` from these props and ignores events that carry another
  // label.
  show({}, { filter: 'follows', systemTag: { name: '春' } });
  const see = (isViewable: boolean, list: string) =>
    act(() => EventEmitter.emit('works-item-viewable-1', isViewable, list));
  see(true, 'discover:春');
  see(false, 'follows:春');
  // 2500 ms exceed the reading time of 2000 ms. Neither event may have started the timer: the
  // first names another list, and the second says that the card isn't visible.
  await act(() => jest.advanceTimersByTimeAsync(2500));
  expect(ask).not.toHaveBeenCalled();
  see(true, 'follows:春');
  await act(() => jest.advanceTimersByTimeAsync(2000));
  expect(asked()).toEqual([[API.works.updateViews, { works_id: 1, fullScreenMode: false }]]);
  screen.getByText('8次阅读');
  // Starts a second count that unmounting has to cancel, so the number of requests stays at one.
  see(true, 'follows:春');
  screen.unmount();
  await act(() => jest.advanceTimersByTimeAsync(2500));
  expect(ask).toHaveBeenCalledTimes(1);
});

test('keeps an unsent comment for the user who wrote it, and sends it only once', async () => {
  jest.spyOn(Siblings, 'destroy').mockImplementation(() => undefined);
  const field = () => screen.getByPlaceholderText('请输入评论内容');
  signIn(7);
  render(<CommentInputBox item={works} />);
  fireEvent.press(screen.getByText('发送'));
  expect(alert).toHaveBeenLastCalledWith('请输入评论内容', undefined);
  await act(() => jest.advanceTimersByTimeAsync(400));
  // The spaces matter: the draft comes back exactly as typed, but the request below contains the
  // trimmed text.
  fireEvent.changeText(field(), ' 好 ');
  screen.unmount();
  signIn(8);
  render(<CommentInputBox item={works} />);
  expect(field().props.value).toBe('');
  screen.unmount();
  signIn(7);
  render(<CommentInputBox item={works} />);
  expect(field().props.value).toBe(' 好 ');
  // Both presses happen before the first request can finish, which is the case in which a comment
  // could be sent twice.
  await act(async () => {
    fireEvent.press(screen.getByText('发送'));
    fireEvent.press(screen.getByText('发送'));
  });
  expect(asked()).toEqual([
    [API.worksCommentPost, { works_id: 1, content: '好', reply_id: 0, sendId: expect.any(String) }],
    // After sending the comment, the app requests the work again to update its comments.
    [API.worksDetail, { works_id: 1 }],
  ]);
  screen.unmount();
  render(<CommentInputBox item={works} />);
  expect(field().props.value).toBe('');
});

describe('the action sheet', () => {
  // Jest runs the body of `describe` while it collects the tests, so this spy is in place before
  // the first test of the file starts.
  const sheet = jest.spyOn(Siblings, 'destroy').mockImplementation(() => undefined);
  const onDeleted = jest.fn();
  const onRefresh = jest.fn();
  // Resets the count of closings, so that each test counts from its own sheet. The work also goes
  // into the cache, where the tests look up the effect of an action.
  const open = () => {
    sheet.mockClear();
    Works.setWorksList(works);
    render(<WorksActionSheet item={works} parent={{ onDeleted, onRefresh }} />);
  };

  test('lets the author hide and delete the work, and notifies views and lists', async () => {
    signIn(5);
    open();
    expect(screen.queryByText('举报')).toBeNull();
    await act(async () => fireEvent.press(screen.getByText('设为私密')));
    expect(asked().at(-1)).toEqual([API.works.setPublic, { works_id: 1, public: false }]);
    expect(Works.getWorksItem(1)!.public).toBe(false);

    // Queues two failures that are used before the default answer. The work must not be reported
    // as deleted after them.
    for (let lost = 0; lost < 2; lost++) ask.mockRejectedValueOnce(new Error('Network Error'));
    fireEvent.press(screen.getByText('删除'));
    await answer('确定');
    expect(onDeleted).not.toHaveBeenCalled();
    // The service had already deleted the work when the response to the previous request was lost.
    ask.mockRejectedValueOnce({ result: 'fail', message: '没有找到该内容' });
    const onEvent = jest.fn();
    EventEmitter.addListener('works-deleted', onEvent);
    await answer('确定');
    // The listener is removed before the expectations, so that a failing one doesn't leave it
    // registered for later tests.
    EventEmitter.removeListener('works-deleted', onEvent);
    expect(onDeleted).toHaveBeenCalledTimes(1);
    expect(onEvent).toHaveBeenCalledWith({ id: 1 });
    expect(Works.getWorksItem(1)).toBeUndefined();
  });

  test('lets other users follow or block the author and report the work, after signing in', async () => {
    // Nobody is signed in here, so the viewer isn't the author and gets the options for strangers.
    // Each of the three taps closes the sheet and leads to the sign-in page.
    open();
    for (const text of ['关注听雨', '屏蔽', '举报']) fireEvent.press(screen.getByText(text));
    expect(push.mock.calls).toEqual([['preLogin'], ['preLogin'], ['preLogin']]);
    expect(sheet).toHaveBeenCalledTimes(3);

    signIn(7);
    await act(async () => fireEvent.press(screen.getByText('关注听雨')));
    // Following happens in place, so the count stays at three. Opening the chat leaves the sheet
    // and raises it to four.
    expect(sheet).toHaveBeenCalledTimes(3);
    fireEvent.press(screen.getByText('发消息'));
    expect(push).toHaveBeenLastCalledWith('chat', { toUser: author });
    expect(sheet).toHaveBeenCalledTimes(4);
    fireEvent.press(screen.getByText('举报'));
    expect(push).toHaveBeenLastCalledWith('report', { works });
    ask.mockResolvedValue({});
    fireEvent.press(screen.getByText('屏蔽'));
    await answer('屏蔽');
    expect(globalThis.User.blacklists).toEqual([5]);
    expect(onRefresh).toHaveBeenCalledTimes(1);
  });
});

test.each([
  [0, '< 100m'],
  [0.1, '100m'],
  [0.1011, '200m'],
  [0.95, '1000m'],
  [1, '1.0km'],
  [49.96, '50.0km'],
  [50.1, '同城'],
])('%f km away: %s', (distance, text) => {
  // Both points lie on the same meridian, so the distance divided by the radius is the angle in
  // radians, converted here to degrees. For 1 km this gives about 0.009 degrees. The expected
  // texts show that metres round up to full hundreds, as 0.1011 km becomes 200m, while kilometres
  // round to one decimal, as 49.96 becomes 50.0km.
  const latitude = ((distance / 6378.137) * 180) / Math.PI;
  expect(formatDistance({ latitude: 0, longitude: 120 }, { latitude, longitude: 120 })).toBe(text);
});
