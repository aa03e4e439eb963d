import type { ChatMessage } from '@/services/chat/realtime';
import { unsentMessages } from '@/services/chat/unsentMessages';
import { AppEventBus } from '@/services/events';

import { Talk } from './Talk';

const own = '1-a';
const partner = '2-b';

/** The state of the simulated service: all messages, and the listeners of the chat. */
let history: ChatMessage[];
let listeners: ((message: ChatMessage) => void)[];
let watchers: (() => void)[];
let isLost: boolean;

const message = (id: number, more: Partial<ChatMessage> = {}): ChatMessage => ({
  id: String(id),
  from: partner,
  text: `${id}`,
  timestamp: new Date(id * 1000),
  attributes: {},
  ...more,
});
const say = (from: number, to: number, more?: Partial<ChatMessage>) => {
  for (let id = from; id <= to; id++) history.push(message(id, more));
};
const conversation = {
  clearedAt: 0,
  onMessage: (listener: (message: ChatMessage) => void) => (listeners.push(listener), () => undefined),
  onChange: (watcher: () => void) => (watchers.push(watcher), () => undefined),
  setRead: jest.fn(),
  async queryMessages({ startTime, limit = 20 }: { startTime?: number; limit?: number }) {
    return history.filter(({ timestamp }) => !startTime || Number(timestamp) < startTime).slice(-limit);
  },
  /** Stores the message even if the response is lost. */
  async send({ id: sendId, text }: ChatMessage) {
    const known = history.find(({ attributes }) => (attributes as { sendId?: string }).sendId === sendId);
    const id = Number(history.at(-1)!.id) + 1;
    const sent = known ?? message(id, { from: own, text, attributes: { sendId } as object });
    if (!known) history.push(sent);
    if (isLost) throw new Error('Not Connected');
    return sent;
  },
};

beforeEach(() => {
  [history, listeners, watchers, isLost] = [[], [], [], false];
  conversation.clearedAt = 0;
  Object.assign(globalThis, {
    EventEmitter: new AppEventBus(),
    User: { user_id: 1, isLogin: true, getChatId: () => own, checkBlacklist: async () => ({ isBlacklist: false }) },
    IMClient: { createConversation: async () => conversation },
  });
});

const shown = (talk: Talk) => talk.state.lines.map(({ text }) => text).reverse();
const numbers = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, index) => String(from + index));
const rest = () => new Promise((resolve) => setTimeout(resolve, 0));

test('scrolling back skips deleted pages until the first message', async () => {
  say(1, 20);
  say(21, 240, { attributes: { deleteBy: [1] } });
  say(241, 340);
  const talk = Talk.with(partner);
  await talk.open();
  expect(shown(talk)).toEqual(numbers(241, 340));
  await talk.loadOlder();
  expect(shown(talk)).toEqual([...numbers(1, 20), ...numbers(241, 340)]);
  expect(talk.state.hasOlder).toBe(false);
  talk.close();
});

test.each([
  ['a few', 5],
  ['more than a page', 250],
])('shows each message once after an interruption with %s new messages', async (_, count) => {
  say(1, 150);
  const talk = Talk.with(partner);
  await talk.open();
  say(151, 150 + count);
  // The latest message also arrives as a live event.
  listeners[0](history.at(-1)!);
  EventEmitter.emit('conversations-update');
  await rest();
  while (talk.state.hasOlder) await talk.loadOlder();
  expect(shown(talk)).toEqual(numbers(1, 150 + count));
  talk.close();
});

test('sends a message again if its response was lost, even after the screen was closed, without duplicating it', async () => {
  say(1, 3);
  const talk = Talk.with(partner);
  await talk.open();
  isLost = true;
  talk.say('在吗');
  await rest();
  expect(talk.state.lines[0]).toMatchObject({ text: '在吗', sending: 'failed' });
  talk.close();
  expect(Talk.with(partner)).toBe(talk);

  isLost = false;
  EventEmitter.emit('conversations-update');
  await rest();
  expect(history.map(({ text }) => text)).toEqual(['1', '2', '3', '在吗']);
  const next = Talk.with(partner);
  expect(next).not.toBe(talk);
  await next.open();
  expect(shown(next)).toEqual(['1', '2', '3', '在吗']);
  next.close();
});

test('sends a failed message again before the next one or after a delay, if the chat stays connected', async () => {
  jest.useFakeTimers();
  say(1, 1);
  IMClient.connected = true;
  const { checkBlacklist } = User;
  const lost = () => Promise.reject(new Error('Network Error'));
  const talk = Talk.with(partner);
  await talk.open();
  const sayLost = async (text: string) => {
    User.checkBlacklist = lost;
    talk.say(text);
    await jest.advanceTimersByTimeAsync(1000);
    User.checkBlacklist = checkBlacklist;
  };
  await sayLost('一');
  talk.say('二');
  await jest.advanceTimersByTimeAsync(0);
  expect(history.map(({ text }) => text)).toEqual(['1', '一', '二']);
  await sayLost('三');
  await jest.advanceTimersByTimeAsync(10_000);
  expect(shown(talk)).toEqual(['1', '一', '二', '三']);
  expect(history).toHaveLength(4);
  talk.close();
  jest.useRealTimers();
});

test('sends a message that was unsent when the app was closed once the chat is opened again', async () => {
  say(1, 1);
  const { checkBlacklist } = User;
  User.checkBlacklist = () => Promise.reject(new Error('Network Error'));
  const talk = Talk.with(partner);
  await talk.open();
  talk.say('明天见');
  await rest();

  User.checkBlacklist = checkBlacklist;
  let next: Talk | undefined;
  // Loads the module again, as after a restart of the app, so that nothing is left in memory.
  jest.isolateModules(() => (next = jest.requireActual('./Talk').Talk.with(partner)));
  await next!.open();
  await rest();
  expect(shown(next!)).toEqual(['1', '明天见']);
  expect(next!.state.lines[0].sending).toBeUndefined();
  next!.close();
  talk.close();
});

test('a chat waits for its connection when it opens, unless the server refuses the connection', async () => {
  jest.useFakeTimers();
  say(1, 1);
  IMClient.createConversation = () =>
    IMClient.connected ? Promise.resolve(conversation as never) : Promise.reject(new Error('Not Connected'));
  const talk = Talk.with('6-f');
  void talk.open();
  await jest.advanceTimersByTimeAsync(20_000);
  IMClient.connected = true;
  await jest.advanceTimersByTimeAsync(1000);
  expect(shown(talk)).toEqual(['1']);
  talk.close();

  Object.assign(IMClient, { connected: false, isRefused: true });
  await expect(talk.open()).rejects.toThrow('Not Connected');
  talk.close();
  jest.useRealTimers();
});

test('stores pictures that were chosen together in a single write, before the app can be closed', async () => {
  const write = jest.spyOn(unsentMessages, 'write');
  globalThis.upload = () => new Promise(() => undefined);
  const talk = Talk.with('5-e');
  talk.show(['a', 'b', 'c'].map((uri) => ({ uri, width: 1, height: 1 })));
  expect(write.mock.calls[0][1]).toHaveLength(3);
  write.mockRestore();
});

test('sends pictures that were unsent when the app was closed, except one deleted from the album', async () => {
  const other = '4-d';
  say(1, 1);
  globalThis.upload = () => new Promise(() => undefined);
  const talk = Talk.with(other);
  await talk.open();
  talk.show(['kept', 'lost'].map((uri) => ({ uri, width: 1, height: 1 })));
  await rest();

  let next!: Talk;
  jest.isolateModules(() => {
    const { RefusedFile } = jest.requireActual('@/platform/failures');
    const { pictures } = jest.requireActual('@/platform/pictures');
    jest.spyOn(pictures, 'measure').mockRejectedValue(new Error('gone'));
    globalThis.upload = (async ({ item }: { item: { uri: string } }) => {
      if (item.uri === 'lost') throw new RefusedFile('unreadable');
      return { uri: 'sent' };
    }) as unknown as typeof upload;
    next = jest.requireActual('./Talk').Talk.with(other);
  });
  await next.open();
  await rest();
  const [lost, kept] = next.state.lines;
  expect(kept).toMatchObject({ picture: { uri: 'kept' }, sending: undefined });
  expect(lost).toMatchObject({ sending: 'failed', failure: '图片没有发送：它已经不在相册里了' });
  next.close();
  talk.close();
});

test('a refused message keeps its position until it is sent again or the conversation is deleted', async () => {
  const other = '3-c';
  say(1, 1);
  const { checkBlacklist } = User;
  User.checkBlacklist = async () => ({ isBlacklist: true });
  const talk = Talk.with(other);
  await talk.open();
  talk.say('在吗');
  talk.say('喂');
  await rest();
  expect(talk.state.lines[0]).toMatchObject({ text: '喂', sending: 'refused' });
  const later = Date.now() / 1000 + 60;
  listeners[0](message(later, { text: '来了' }));
  expect(shown(talk)).toEqual(['1', '在吗', '喂', '来了']);
  talk.close();

  User.checkBlacklist = checkBlacklist;
  let next = Talk.with(other);
  await next.open();
  await rest();
  expect(shown(next)).toEqual(['1', '在吗', '喂']);
  next.sendAgain(next.state.lines[0].key);
  await rest();
  expect(history.map(({ text }) => text)).toEqual(['1', '喂']);
  next.close();

  await Talk.forget(other);
  next = Talk.with(other);
  await next.open();
  expect(shown(next)).toEqual(['1', '喂']);
  next.close();
});

test('shows and sends pictures that were chosen together in their order', async () => {
  say(1, 1);
  const uploads = ['a', 'b', 'c'].map((uri) => ({ uri, width: 1, height: 1 }));
  globalThis.upload = jest.fn(async ({ item }) => ({ uri: `sent ${item.uri}` })) as unknown as typeof upload;
  const talk = Talk.with(partner);
  await talk.open();
  talk.show(uploads);
  const pictures = () => talk.state.lines.flatMap(({ picture }) => picture?.uri ?? []).reverse();
  expect(pictures()).toEqual(['a', 'b', 'c']);
  await rest();
  expect(talk.state.lines.every(({ sending }) => !sending)).toBe(true);
  expect(pictures()).toEqual(['a', 'b', 'c']);
  talk.close();
});

test('never sends a picture that is deleted during its upload, unless an earlier attempt may have sent it already', async () => {
  const hideMessage = jest.fn(async () => undefined);
  IMClient.createConversation = async () => ({ ...conversation, hideMessage }) as never;
  say(1, 1);
  let finish!: () => void;
  globalThis.upload = (() =>
    new Promise((resolve) => (finish = () => resolve({ uri: 'sent' })))) as unknown as typeof upload;
  const talk = Talk.with('7-g');
  await talk.open();
  const show = async () => {
    talk.show([{ uri: 'a', width: 1, height: 1 }]);
    await rest();
  };
  await show();
  await talk.remove(talk.state.lines[0]);
  finish();
  await rest();
  expect(history).toHaveLength(1);

  // The service has stored the next picture, but its response is lost.
  await show();
  isLost = true;
  finish();
  await rest();
  isLost = false;
  const { checkBlacklist } = User;
  User.checkBlacklist = () => new Promise((resolve) => (finish = () => resolve({ isBlacklist: false })));
  talk.sendAgain(talk.state.lines[0].key);
  await rest();
  await talk.remove(talk.state.lines[0]);
  finish();
  await rest();
  User.checkBlacklist = checkBlacklist;
  expect(history).toHaveLength(2);
  expect(hideMessage).toHaveBeenCalledWith(history[1]);
  talk.close();
});

test('opens no conversation for a user who signs in while a picture of the previous user is being uploaded', async () => {
  globalThis.upload = jest.fn(async () => {
    User.getChatId = () => '9-i';
    return { uri: 'sent' };
  }) as unknown as typeof upload;
  IMClient.createConversation = jest.fn();
  const talk = Talk.with('6-f');
  talk.show([{ uri: 'a', width: 1, height: 1 }]);
  await rest();
  expect(talk.state.lines[0].attributes.attachment?.uri).toBe('sent');
  expect(IMClient.createConversation).not.toHaveBeenCalled();
});

test('removes a message that was deleted on another device', async () => {
  say(1, 3);
  const talk = Talk.with(partner);
  await talk.open();
  listeners[0](message(2, { attributes: { deleteBy: [1] } }));
  expect(shown(talk)).toEqual(['1', '3']);
  talk.close();
});

test('clearing the history empties the open chat, and later messages appear', async () => {
  say(1, 3);
  const talk = Talk.with(partner);
  await talk.open();
  conversation.clearedAt = 3000;
  for (const tell of watchers) tell();
  listeners[0](message(4));
  expect(shown(talk)).toEqual(['4']);
  talk.close();
});
