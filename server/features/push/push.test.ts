/** Tests of the push service with the app's own push socket. */
import { WebSocket } from 'ws';

import { TICKET_REFUSED } from '@/services/chat/protocol';
import { AppEventBus } from '@/services/events';
import { PushSocket } from '@/services/push/PushSocket';
import { showBanner } from '@/services/toasts';

import type { Feature, NewNotice } from '../../contracts';
import { api } from '../../endpoints';
import type { RunningService } from '../../service';
import { signInAs, startFresh, type TestPerson, until } from '../../testCaller';
import { pushVisitors } from '.';

// Only add the sample people and what chat and notices need. The sample works take long.
jest.mock('..', () => {
  const { features } = jest.requireActual('..');
  return {
    features: features.map((feature: Feature) =>
      ['accounts', 'users'].includes(feature.name) ? feature : { ...feature, samples: [] },
    ),
  };
});
jest.mock('@/services/toasts', () => ({ showBanner: jest.fn() }));
jest.mock('@/services/endpoints', () => ({ API: jest.requireActual('../../endpoints').api }));

const like: NewNotice = { eventType: 'works-like', message: { type: 'works-like', works: { id: 5 } }, from: 2 };
const mention: NewNotice = {
  eventType: 'mention',
  message: { type: 'mention', subject: '有人@你', text: '看这里' },
  from: 2,
};

let running: RunningService;
let me: TestPerson;
let push: PushSocket;
const onLike = jest.fn();

beforeAll(async () => {
  running = await startFresh();
  running.service.db.exec("INSERT INTO works (id, hashId, userId, createdAt) VALUES (5, 'a', 1, 0)");
});

afterAll(() => running.close());

beforeEach(() => {
  running.service.db.exec('DELETE FROM unreadNotices');
  me = signInAs(running, 1);
  Object.assign(globalThis, {
    WebSocket,
    EventEmitter: new AppEventBus(),
    User: {
      isLogin: false,
      alertConfig: { alert_mention: true, alert_system: true },
      getChatId: () => me.chatId,
      checkLogin: () => Promise.reject(new Error('Not Login')),
    },
    post: ({ url, data }: { url: string; data: object }) => me.ask(url, data),
  });
  EventEmitter.addListener('works-like', onLike);
  push = new PushSocket();
  push.mount('3-x3');
});

afterEach(() => {
  push.unmount();
  onLike.mockClear();
  jest.restoreAllMocks();
});

test('notices reach the signed-in user, both live and in the list of missed ones', async () => {
  running.service.notify(1, like);
  EventEmitter.emit('user-login', { chatId: me.chatId });
  await until(() => push.connected);
  // Users get no notices caused by people whom they have blocked.
  await me.ask(api.addToBlacklist, { black_user_id: 3 });
  running.service.notify(1, { ...like, from: 3 });
  running.service.notify(1, like);
  running.service.notify(1, mention);
  await until(() => jest.mocked(showBanner).mock.calls.length);

  const { avatar, ...person } = running.service.person(2)!;
  const from = { ...person, avatar: running.address + avatar };
  const shown = { message: like.message, objId: expect.any(Number), create_at: expect.any(Number), from };
  expect(onLike.mock.calls).toEqual([[shown]]);
  const banner = { title: '有人@你', line: '看这里', avatar: from.avatar };
  expect(showBanner).toHaveBeenCalledWith(expect.objectContaining(banner));

  const missed = async () => (await me.ask(api.messages.getNotifications)).notifications;
  const list = await missed();
  expect(list).toEqual([shown, shown]);
  await me.ask(api.messages.setReadNotifications, { message: [{ type: 'works-like', objId: list[0].objId }] });
  expect(await missed()).toEqual([list[1]]);
});

test('unread counts are updated when a notice is deleted, also with the account that caused it', async () => {
  const { service } = running;
  const { db } = service;
  const unread = async () => (await me.ask(api.messages.getUnReadCount)).count;
  EventEmitter.emit('user-login', { chatId: me.chatId });
  await until(() => push.connected);
  const before = await unread();
  service.notify(1, { ...like, from: 30 });
  expect(await unread()).toBe(before + 1);
  const counted = new Promise<number>((resolve) => EventEmitter.addListener('news-missed', () => resolve(unread())));
  db.exec('DELETE FROM users WHERE id = 30');
  expect(await counted).toBe(before);
});

test('notices read on one device are read on all devices', async () => {
  EventEmitter.emit('user-login', { chatId: me.chatId });
  await until(() => push.connected);
  running.service.notify(1, mention);
  const unread = async () => (await me.ask(api.messages.getUnReadCount)).mentions;
  expect(await unread()).toBeGreaterThan(0);
  const counted = new Promise<number>((resolve) =>
    EventEmitter.addListener('on-system-notification', (event) => event === true && resolve(unread())),
  );
  await me.ask(api.messages.setAllRead, { type: 'mention' });
  expect(await counted).toBe(0);
});

test("users can't get another user's socket URL, and each URL opens only one socket", async () => {
  await expect(me.ask(api.pushSocket, { userId: '2' })).rejects.toThrow();
  const { endPoint } = await me.ask(api.pushSocket, { userId: '1' });
  const socket = new WebSocket(endPoint + me.chatId);
  await until(() => socket.readyState === WebSocket.OPEN && pushVisitors(running.service).of(1).length);
  socket.close();

  const refusal = (address: string) =>
    new Promise((resolve) => new WebSocket(address + me.chatId).on('close', resolve));
  expect(await refusal(endPoint)).toBe(TICKET_REFUSED);
  expect(await refusal(endPoint.replace(/ticket=\w+/, ''))).toBe(TICKET_REFUSED);
});

test('a lost connection is restored automatically, and signing out closes it', async () => {
  jest.spyOn(Math, 'random').mockReturnValue(0.001);
  EventEmitter.emit('user-login', { chatId: me.chatId });
  await until(() => push.connected);
  const first = push.socket;
  for (const { socket } of pushVisitors(running.service).of(1)) socket.terminate();
  await until(() => push.socket !== first && pushVisitors(running.service).of(1).length);
  running.service.notify(1, like);
  await until(() => onLike.mock.calls.length);

  EventEmitter.emit('user-logout');
  running.service.notify(1, like);
  await until(() => !pushVisitors(running.service).of(1).length);
  expect(onLike).toHaveBeenCalledTimes(1);
  expect(push.socket).toBeNull();
});
