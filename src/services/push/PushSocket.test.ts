/*
 * Drives `PushSocket` from both ends: events on the global bus stand for the user and the app, and
 * calls to the handlers of a fake socket stand for the service. After a sign-in, the global `post`
 * supplies the URL, and the socket's address is that URL followed by the chat id. Because the URL
 * arrives in a promise, tests await the asynchronous timer functions before they look at
 * `FakeSocket.opened`, which lists the sockets in the order of their creation.
 */
import { TICKET_REFUSED } from '../chat/protocol';
import { AppEventBus } from '../events';
import { hideToast, showBanner } from '../toasts';
import { PushSocket } from './PushSocket';

jest.mock('../endpoints', () => ({ API: {} }));
// The 5 is the id of the shown banner, which `hideToast` must receive after a sign-out.
jest.mock('../toasts', () => ({ showBanner: jest.fn(() => 5), hideToast: jest.fn() }));

/**
 * Never opens, receives or closes by itself. A test calls `onopen`, `onmessage` or `onclose` at
 * the moment it wants to simulate.
 */
class FakeSocket {
  static OPEN = 1;
  static opened: FakeSocket[] = [];
  onmessage?: ((event: { data: string }) => void) | null;
  onopen?: () => void;
  onclose?: (event: { code: number }) => void;
  close = jest.fn();

  constructor(readonly address: string) {
    FakeSocket.opened.push(this);
  }
}

const discover = jest.fn();
let push: PushSocket;

/** Simulates a message that arrives through the newest socket. */
const receive = (frame: unknown) =>
  FakeSocket.opened.at(-1)!.onmessage!({ data: typeof frame === 'string' ? frame : JSON.stringify(frame) });

beforeEach(() => {
  jest.useFakeTimers();
  FakeSocket.opened = [];
  // `mockReset` also drops the responses that an earlier test has set, which `mockClear` would
  // keep.
  discover.mockReset().mockResolvedValue({ endPoint: 'ws://push/' });
  // Created anew for each test, because one test enables a further kind of alert in it.
  const alertConfig = { alert_mention: false, alert_system: true };
  // The globals must be in place before `mount`. The user is signed out and `checkLogin` changes
  // nothing, so a test starts the connection itself, usually with `user-login`.
  Object.assign(globalThis, {
    WebSocket: FakeSocket,
    EventEmitter: new AppEventBus(),
    User: { isLogin: false, alertConfig, getChatId: () => '1-a', checkLogin: async () => undefined },
    post: discover,
  });
  push = new PushSocket();
  push.mount('7-staff');
});

afterEach(() => {
  push.unmount();
  jest.useRealTimers();
});

test.each([
  ['no response', () => discover.mockRejectedValue(new Error('Network Error'))],
  ['a response without a URL', () => discover.mockResolvedValue({ result: 'success' })],
])('after %s, requests the URL only twice more, and again after a sign-out', async (_what, answer) => {
  // Sets the response here and not in the table, because `beforeEach` resets the mock before each
  // row runs.
  answer();
  EventEmitter.emit('user-login', { chatId: '1-a' });
  await jest.advanceTimersByTimeAsync(60_000);
  // One request and two retries, although a whole minute has passed. The sign-out makes the fourth
  // request possible, which follows the next sign-in without a delay.
  expect(discover).toHaveBeenCalledTimes(3);

  EventEmitter.emit('user-logout');
  EventEmitter.emit('user-login', { chatId: '1-a' });
  await jest.advanceTimersByTimeAsync(0);
  expect(discover).toHaveBeenCalledTimes(4);
  expect(FakeSocket.opened).toEqual([]);
});

test('connects users who have just registered', async () => {
  // After a registration, the event carries a plain string without a chat id. The expected address
  // ends with the id that `User.getChatId` returns.
  EventEmitter.emit('user-login', 'register');
  await jest.advanceTimersByTimeAsync(0);
  expect(FakeSocket.opened[0].address).toBe('ws://push/1-a');
});

test('closes the first socket when another user signs in', async () => {
  EventEmitter.emit('user-login', { chatId: '1-a' });
  await jest.advanceTimersByTimeAsync(0);
  EventEmitter.emit('user-login', { chatId: '2-b' });
  // A minute is long enough for a reconnection, so the empty `others` shows that the socket closed
  // on purpose isn't replaced.
  await jest.advanceTimersByTimeAsync(60_000);
  const [first, second, ...others] = FakeSocket.opened;
  expect(first.close).toHaveBeenCalled();
  expect(second.address).toBe('ws://push/2-b');
  expect(others).toEqual([]);
});

test("replaces a lost socket within ten seconds, even if its URL can't be used again", async () => {
  const onMissed = jest.fn();
  EventEmitter.addListener('news-missed', onMissed);
  EventEmitter.emit('user-login', { chatId: '1-a' });
  await jest.advanceTimersByTimeAsync(0);
  // From now on, a request returns another URL. The address of the last socket thus proves that a
  // refused ticket leads to a new request.
  discover.mockResolvedValue({ endPoint: 'ws://push/new/' });
  FakeSocket.opened[0].onclose!({ code: 1006 });
  await jest.advanceTimersByTimeAsync(10_000);
  FakeSocket.opened[1].onclose!({ code: TICKET_REFUSED });
  await jest.advanceTimersByTimeAsync(0);
  expect(FakeSocket.opened.at(-1)!.address).toBe('ws://push/new/1-a');
  // Losing the connection isn't reported yet. `news-missed` follows only when a replacement has
  // opened, and just once for the two sockets lost before.
  expect(onMissed).not.toHaveBeenCalled();
  FakeSocket.opened.at(-1)!.onopen!();
  expect(onMissed).toHaveBeenCalledTimes(1);

  // If the service refuses even a new URL, the app waits before it requests another.
  FakeSocket.opened[2].onclose!({ code: TICKET_REFUSED });
  await jest.advanceTimersByTimeAsync(0);
  expect(FakeSocket.opened).toHaveLength(3);
});

test('reconnects however long the service is unavailable, without an alert for each attempt', async () => {
  EventEmitter.emit('user-login', { chatId: '1-a' });
  await jest.advanceTimersByTimeAsync(0);
  discover.mockRejectedValue(new Error('Network Error'));
  FakeSocket.opened[0].onclose!({ code: TICKET_REFUSED });
  // Unlike a first connection that never gets a URL, a lost one is retried without a limit: after
  // two minutes of failures, the next ten seconds still bring a new socket.
  await jest.advanceTimersByTimeAsync(120_000);
  discover.mockResolvedValue({ endPoint: 'ws://push/new/' });
  await jest.advanceTimersByTimeAsync(10_000);
  expect(FakeSocket.opened.map(({ address }) => address)).toEqual(['ws://push/1-a', 'ws://push/new/1-a']);
  // Takes the options of the first request apart from those of the later ones. Only the first may
  // alert the user to an error.
  const [[first], ...later] = discover.mock.calls;
  expect(first.alertOnError).not.toBe(false);
  expect(later.every(([options]) => options.alertOnError === false)).toBe(true);
});

test('replaces a socket after a long time in the background', async () => {
  EventEmitter.emit('user-login', { chatId: '1-a' });
  await jest.advanceTimersByTimeAsync(0);
  FakeSocket.opened[0].onopen!();
  const leaveFor = (time: number) => {
    EventEmitter.emit('on-app-state', 'background');
    jest.advanceTimersByTime(time);
    EventEmitter.emit('on-app-state', 'active');
  };
  leaveFor(30_000);
  expect(FakeSocket.opened).toHaveLength(1);
  leaveFor(300_000);
  // Nothing is awaited between the return to the app and this check, so the new socket opens
  // without waiting for a response.
  expect(FakeSocket.opened).toHaveLength(2);
  // On phones, the app crashes when it sends data through a socket that is still connecting.
  const anew = Object.assign(FakeSocket.opened[1], { ping: jest.fn(), send: jest.fn() });
  jest.advanceTimersByTime(10_000);
  expect(anew.send).not.toHaveBeenCalled();
  anew.onopen!();
  jest.advanceTimersByTime(300_000);
  // These five minutes passed in the foreground, with no `background` event before, so the socket
  // stays.
  EventEmitter.emit('on-app-state', 'active');
  expect(FakeSocket.opened).toHaveLength(2);
});

test('connects the staff account as soon as the stored sign-in has been read', async () => {
  // Signs the user in only when the stored sign-in is read, without a `user-login` event. The
  // address must end with the id given to `mount`, not with "1-a" from `getChatId`.
  User.checkLogin = async () => Object.assign(User, { isLogin: true, user_id: 7 }) as never;
  const staff = new PushSocket();
  staff.mount('7-staff');
  await jest.advanceTimersByTimeAsync(0);
  expect(FakeSocket.opened.map(({ address }) => address)).toEqual(['ws://push/7-staff']);
  // `afterEach` unmounts only `push`, so this second instance must be unmounted here.
  staff.unmount();
});

test('emits no event for malformed messages, or for events that the service may not trigger', async () => {
  EventEmitter.emit('user-login', { chatId: '1-a' });
  await jest.advanceTimersByTimeAsync(0);
  // Spies only after the connection is made, because the `user-login` event above would count as a
  // call too.
  const emit = jest.spyOn(EventEmitter, 'emit');
  receive('no JSON');
  receive('null');
  receive({ eventType: 'works-like' });
  // Here and in the next message, the outer and the inner type differ, and neither of the two may
  // be emitted.
  receive({ eventType: 'works-like', eventPayload: { message: { type: 'user-logout' } } });
  receive({ eventType: 'system', eventPayload: { message: { type: 'works-like' } } });
  expect(emit).not.toHaveBeenCalled();
});

test.each([
  ['a new follower', 'user-follows', '2-b', true],
  ['a mention while alerts for mentions are disabled', 'mention', '2-b', false],
  ['an action of the user', 'user-follows', '1-a', false],
])(
  '%s: updates the number of unread notices, and shows a banner only if it should',
  async (_, eventType, chatId, shown) => {
    EventEmitter.emit('user-login', { chatId: '1-a' });
    await jest.advanceTimersByTimeAsync(0);
    const onNotice = jest.fn();
    EventEmitter.addListener('on-system-notification', onNotice);
    // The mocks of this module keep their calls from earlier tests, since `beforeEach` resets only
    // `discover`.
    jest.mocked(showBanner).mockClear();
    jest.mocked(hideToast).mockClear();
    const message = { type: eventType, subject: '通知', text: '', content: '有人关注了你' };
    receive({ eventType, eventPayload: { message, from: { chatId, username: 'b', avatar: '' } } });
    expect(onNotice).toHaveBeenCalledTimes(1);
    // `text` is empty in this message, so the banner shows `content` instead.
    const banner = expect.objectContaining({ title: '通知', line: '有人关注了你' });
    expect(jest.mocked(showBanner).mock.calls).toEqual(shown ? [[banner]] : []);
    EventEmitter.emit('user-logout');
    // The sign-out removes a banner by its id. If none was shown, there is nothing to hide.
    expect(jest.mocked(hideToast).mock.calls).toEqual(shown ? [[5]] : []);
  },
);

test.each([
  ['a known user', { chatId: '2-b', username: '叶听雨', avatar: '' }, '叶听雨评论了你的心情'],
  ['an anonymous user', { chatId: '', username: '', avatar: '' }, '匿名用户评论了你的心情'],
])('shows a banner for a comment on the mood wall from %s, if such alerts are enabled', async (_, from, title) => {
  EventEmitter.emit('user-login', { chatId: '1-a' });
  await jest.advanceTimersByTimeAsync(0);
  const onNews = jest.fn();
  EventEmitter.addListener('mood-wall-news', onNews);
  jest.mocked(showBanner).mockClear();
  const notice = { from, message: { type: 'mood-wall-comment', text: '早点睡', mood: { id: 7 } } };
  receive({ eventType: 'mood-wall-comment', eventPayload: notice });
  // `alert_comment` isn't set yet, which counts as disabled. The setting is read for each message,
  // so the same notice shows a banner once it is enabled.
  expect(jest.mocked(showBanner).mock.calls).toEqual([]);
  User.alertConfig!.alert_comment = true;
  receive({ eventType: 'mood-wall-comment', eventPayload: notice });
  expect(showBanner).toHaveBeenCalledWith(expect.objectContaining({ title, line: '早点睡' }));
  // The mood wall learns the id of the mood both times, whether or not a banner appears.
  expect(onNews.mock.calls).toEqual([[7], [7]]);
});
