import { TICKET_REFUSED } from '../chat/protocol';
import { AppEventBus } from '../events';
import { hideToast, showBanner } from '../toasts';
import { PushSocket } from './PushSocket';

jest.mock('../endpoints', () => ({ API: {} }));
jest.mock('../toasts', () => ({ showBanner: jest.fn(() => 5), hideToast: jest.fn() }));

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

/** A frame on the open socket. */
const receive = (frame: unknown) =>
  FakeSocket.opened.at(-1)!.onmessage!({ data: typeof frame === 'string' ? frame : JSON.stringify(frame) });

beforeEach(() => {
  jest.useFakeTimers();
  FakeSocket.opened = [];
  discover.mockReset().mockResolvedValue({ endPoint: 'ws://push/' });
  const alertConfig = { alert_mention: false, alert_system: true };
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
  ['no answer', () => discover.mockRejectedValue(new Error('Network Error'))],
  ['an answer without an address', () => discover.mockResolvedValue({ result: 'success' })],
])('after %s it looks twice more, and again only after a sign-out', async (_what, answer) => {
  answer();
  EventEmitter.emit('user-login', { chatId: '1-a' });
  await jest.advanceTimersByTimeAsync(60_000);
  expect(discover).toHaveBeenCalledTimes(3);

  EventEmitter.emit('user-logout');
  EventEmitter.emit('user-login', { chatId: '1-a' });
  await jest.advanceTimersByTimeAsync(0);
  expect(discover).toHaveBeenCalledTimes(4);
  expect(FakeSocket.opened).toEqual([]);
});

test('somebody new hears of notices, too', async () => {
  EventEmitter.emit('user-login', 'register');
  await jest.advanceTimersByTimeAsync(0);
  expect(FakeSocket.opened[0].address).toBe('ws://push/1-a');
});

test('a second sign-in leaves one socket, its own', async () => {
  EventEmitter.emit('user-login', { chatId: '1-a' });
  await jest.advanceTimersByTimeAsync(0);
  EventEmitter.emit('user-login', { chatId: '2-b' });
  await jest.advanceTimersByTimeAsync(60_000);
  const [first, second, ...others] = FakeSocket.opened;
  expect(first.close).toHaveBeenCalled();
  expect(second.address).toBe('ws://push/2-b');
  expect(others).toEqual([]);
});

test('a lost socket is replaced within ten seconds, although its address was used up', async () => {
  const onMissed = jest.fn();
  EventEmitter.addListener('news-missed', onMissed);
  EventEmitter.emit('user-login', { chatId: '1-a' });
  await jest.advanceTimersByTimeAsync(0);
  discover.mockResolvedValue({ endPoint: 'ws://push/new/' });
  FakeSocket.opened[0].onclose!({ code: 1006 });
  await jest.advanceTimersByTimeAsync(10_000);
  FakeSocket.opened[1].onclose!({ code: TICKET_REFUSED });
  await jest.advanceTimersByTimeAsync(0);
  expect(FakeSocket.opened.at(-1)!.address).toBe('ws://push/new/1-a');
  expect(onMissed).not.toHaveBeenCalled();
  FakeSocket.opened.at(-1)!.onopen!();
  expect(onMissed).toHaveBeenCalledTimes(1);

  // A service that refuses even a new address is not pressed for the next one.
  FakeSocket.opened[2].onclose!({ code: TICKET_REFUSED });
  await jest.advanceTimersByTimeAsync(0);
  expect(FakeSocket.opened).toHaveLength(3);
});

test('a lost socket is replaced however long the service is away, and nobody is told of each try', async () => {
  EventEmitter.emit('user-login', { chatId: '1-a' });
  await jest.advanceTimersByTimeAsync(0);
  discover.mockRejectedValue(new Error('Network Error'));
  FakeSocket.opened[0].onclose!({ code: TICKET_REFUSED });
  await jest.advanceTimersByTimeAsync(120_000);
  discover.mockResolvedValue({ endPoint: 'ws://push/new/' });
  await jest.advanceTimersByTimeAsync(10_000);
  expect(FakeSocket.opened.map(({ address }) => address)).toEqual(['ws://push/1-a', 'ws://push/new/1-a']);
  const [[first], ...later] = discover.mock.calls;
  expect(first.alertOnError).not.toBe(false);
  expect(later.every(([options]) => options.alertOnError === false)).toBe(true);
});

test('a line that nobody has watched for long is replaced', async () => {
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
  expect(FakeSocket.opened).toHaveLength(2);
  // A phone's app ends when it sends over a line that is still opening.
  const anew = Object.assign(FakeSocket.opened[1], { ping: jest.fn(), send: jest.fn() });
  jest.advanceTimersByTime(10_000);
  expect(anew.send).not.toHaveBeenCalled();
  anew.onopen!();
  jest.advanceTimersByTime(300_000);
  EventEmitter.emit('on-app-state', 'active');
  expect(FakeSocket.opened).toHaveLength(2);
});

test('serves the staff account once the stored sign-in is known', async () => {
  User.checkLogin = async () => Object.assign(User, { isLogin: true, user_id: 7 }) as never;
  const staff = new PushSocket();
  staff.mount('7-staff');
  await jest.advanceTimersByTimeAsync(0);
  expect(FakeSocket.opened.map(({ address }) => address)).toEqual(['ws://push/7-staff']);
  staff.unmount();
});

test('a frame raises no event but those of works', async () => {
  EventEmitter.emit('user-login', { chatId: '1-a' });
  await jest.advanceTimersByTimeAsync(0);
  const emit = jest.spyOn(EventEmitter, 'emit');
  receive('no JSON');
  receive('null');
  receive({ eventType: 'works-like' });
  receive({ eventType: 'works-like', eventPayload: { message: { type: 'user-logout' } } });
  receive({ eventType: 'system', eventPayload: { message: { type: 'works-like' } } });
  expect(emit).not.toHaveBeenCalled();
});

test.each([
  ['a new follower', 'user-follows', '2-b', true],
  ['a mention, with those alerts off', 'mention', '2-b', false],
  ["the user's own doing", 'user-follows', '1-a', false],
])('%s: the counts are read again; a banner shows when it is wanted', async (_, eventType, chatId, shown) => {
  EventEmitter.emit('user-login', { chatId: '1-a' });
  await jest.advanceTimersByTimeAsync(0);
  const onNotice = jest.fn();
  EventEmitter.addListener('on-system-notification', onNotice);
  jest.mocked(showBanner).mockClear();
  jest.mocked(hideToast).mockClear();
  const message = { type: eventType, subject: '通知', text: '', content: '有人关注了你' };
  receive({ eventType, eventPayload: { message, from: { chatId, username: 'b', avatar: '' } } });
  expect(onNotice).toHaveBeenCalledTimes(1);
  const banner = expect.objectContaining({ title: '通知', line: '有人关注了你' });
  expect(jest.mocked(showBanner).mock.calls).toEqual(shown ? [[banner]] : []);
  EventEmitter.emit('user-logout');
  expect(jest.mocked(hideToast).mock.calls).toEqual(shown ? [[5]] : []);
});

test.each([
  ['somebody known', { chatId: '2-b', username: '叶听雨', avatar: '' }, '叶听雨评论了你的心情'],
  ['somebody anonymous', { chatId: '', username: '', avatar: '' }, '匿名用户评论了你的心情'],
])('news of the mood wall from %s', async (_, from, title) => {
  EventEmitter.emit('user-login', { chatId: '1-a' });
  await jest.advanceTimersByTimeAsync(0);
  const onNews = jest.fn();
  EventEmitter.addListener('mood-wall-news', onNews);
  jest.mocked(showBanner).mockClear();
  const notice = { from, message: { type: 'mood-wall-comment', text: '早点睡', mood: { id: 7 } } };
  receive({ eventType: 'mood-wall-comment', eventPayload: notice });
  expect(jest.mocked(showBanner).mock.calls).toEqual([]);
  User.alertConfig!.alert_comment = true;
  receive({ eventType: 'mood-wall-comment', eventPayload: notice });
  expect(showBanner).toHaveBeenCalledWith(expect.objectContaining({ title, line: '早点睡' }));
  expect(onNews.mock.calls).toEqual([[7], [7]]);
});
