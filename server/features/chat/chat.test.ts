/** Tests of the chat service with the app's own chat client. */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import sharp from 'sharp';
import { WebSocket as NodeSocket } from 'ws';

import type { ChatConversation } from '@/services/chat/ChatConversation';
import { Connection } from '@/services/chat/connection';
import { IMClient } from '@/services/chat/IMClient';
import { chatSocketPath } from '@/services/chat/protocol';
import { newMessage, ServiceClient, type ChatMessage, type RealtimeConversation } from '@/services/chat/realtime';
import { AppEventBus } from '@/services/events';
import { NavigationStack } from '@/services/navigation/NavigationStack';
import { showBanner } from '@/services/toasts';

import type { Feature } from '../../contracts';
import { api } from '../../endpoints';
import { createService, type RunningService } from '../../service';
import { sendFile, signInAs, type TestPerson, until } from '../../testCaller';
import { chatVisitors } from './answers';

jest.mock('@/platform/network', () => ({ network: { onChange: () => () => undefined } }));
jest.mock('@/services/endpoints', () => ({ API: jest.requireActual('../../endpoints').api }));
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
jest.mock('@/services/Constants', () => ({ Constants: { chatHost: '' } }));

const { Constants } = jest.requireMock('@/services/Constants');

/** Node.js crashes when a socket emits an error without a listener. Browsers don't. */
class Socket extends NodeSocket {
  constructor(address: string) {
    super(address);
    this.on('error', () => undefined);
  }
}

const folder = mkdtempSync(join(tmpdir(), 'quillet-chat-'));
let running: RunningService;
let me: TestPerson;
let partner: TestPerson;
let stranger: TestPerson;
let client: IMClient;
const phones: Connection[] = [];

beforeAll(async () => {
  running = await createService({ dataFolder: folder, port: 0 });
  Constants.chatHost = running.address;
});

afterAll(async () => {
  await running.close();
  rmSync(folder, { recursive: true });
});

beforeEach(() => {
  running.service.db.exec('DELETE FROM chatMessages; DELETE FROM chatMembers; DELETE FROM chatConversations');
  [me, partner, stranger] = [1, 2, 3].map((userId) => signInAs(running, userId));
  const { user_id, username, avatar, chatId } = me;
  const alertConfig = { alert_conversation: true };
  Object.assign(globalThis, {
    WebSocket: Socket,
    EventEmitter: new AppEventBus(),
    User: { user_id, username, avatar, getChatId: () => chatId, alertConfig, blacklists: [] },
    currentFocusComponent: '',
    post: ({ url, data }: { url: string; data: object }) => me.ask(url, data),
  });
  client = new IMClient();
});

afterEach(() => {
  client.logout();
  for (const phone of phones.splice(0)) phone.close();
  jest.mocked(showBanner).mockClear();
});

/** Signs in the other person on another device. */
async function signIn({ chatId, ask }: TestPerson) {
  const heard: { message: ChatMessage; conversation: RealtimeConversation }[] = [];
  const connection: Connection = new Connection({
    server: running.address,
    getTicket: async () => (await ask(api.chatTicket, { chatId })).ticket,
    onNews: (news) => person.receive(news),
    onConnected: () => undefined,
  });
  const person = new ServiceClient(connection, chatId, {
    onMessage: (message, conversation) => heard.push({ message, conversation }),
    onUnread: () => undefined,
  });
  phones.push(connection);
  await connection.connect();
  return { connection, person, heard, talkTo: (other: string) => person.createConversation(other, '对话') };
}

const banners = () => jest.mocked(showBanner).mock.calls.map(([banner]) => banner);
const texts = (messages: ChatMessage[]) => messages.map(({ text }) => text);

test('a message shows a banner to the other person, which opens the conversation', async () => {
  await client.login({ chatId: me.chatId });
  const other = await signIn(partner);
  const talk = await other.talkTo(me.chatId);
  // The service ignores a forged `fromUser`.
  await talk.send(newMessage('你好', { fromUser: { user_id: 3, username: 'u3', avatar: '' } }));

  const banner = await until(() => banners()[0]);
  expect(banner).toMatchObject({ title: partner.username, line: '你好', avatar: running.address + partner.avatar });
  const push = jest.fn();
  NavigationStack.navigator = { push } as never;
  banner.onPress();
  const toUser = { chatId: partner.chatId, user_id: 2, username: partner.username, avatar: banner.avatar };
  expect(push).toHaveBeenCalledWith('chat', { toUser });

  const conversation = await client.createConversation(partner.chatId);
  expect(conversation.id).toBe(talk.id);
  expect(conversation.getUnreadCount()).toBe(1);

  const bytes = await sharp({ create: { width: 3, height: 4, channels: 3, background: '#eee' } })
    .png()
    .toBuffer();
  const { uri } = await sendFile(running, me, { bytes, scene: 'chat' });
  const attachment = { type: 'image', uri, width: 3, height: 4 };
  // Whatever server and size the sender states for a picture, the receiver gets a URL of this service and the actual
  // size.
  const said = { type: 'image', uri: uri.replace(running.address, 'https://elsewhere.test'), width: 9e9, height: 9e8 };
  await conversation.sendMessage('在', { attachment: said });
  const { message } = await until(() => other.heard[0]);
  expect(message).toMatchObject({
    from: me.chatId,
    text: '在',
    attributes: { fromUser: { user_id: 1, username: me.username }, attachment },
  });
});

test.each([
  ['alerts are off', () => (User.alertConfig!.alert_conversation = false)],
  ['the sender is blocked', () => (User.blacklists = [2])],
  ['the chat screen is visible', () => (globalThis.currentFocusComponent = 'chat')],
  ['the conversation is muted', async () => (await client.createConversation(partner.chatId)).setMuted(true)],
])('there is no banner when %s', async (_, arrange) => {
  await client.login({ chatId: me.chatId });
  await arrange();
  const onMessage = jest.fn();
  (await client.createConversation(partner.chatId)).onMessage(onMessage);
  await (await (await signIn(partner)).talkTo(me.chatId)).send(newMessage('你好'));
  await until(() => onMessage.mock.calls.length);
  expect(banners()).toEqual([]);
});

test('only a ticket of the signed-in user opens the chat socket, and only once', async () => {
  await expect(stranger.ask(api.chatTicket, { chatId: me.chatId })).rejects.toThrow();
  const { ticket } = await me.ask(api.chatTicket, { chatId: me.chatId });
  const open = (getTicket: () => Promise<string>) => {
    const listeners = { onNews: jest.fn(), onConnected: jest.fn() };
    const connection = new Connection({ server: running.address, getTicket, ...listeners });
    phones.push(connection);
    return connection.connect();
  };
  await expect(open(async () => me.chatId)).rejects.toThrow();
  await open(async () => ticket);
  await expect(open(async () => ticket)).rejects.toThrow();
});

test("invalid connections and messages don't crash the service", async () => {
  for (const path of ['//', '/nowhere']) {
    const socket = new Socket(running.address.replace('http', 'ws') + path);
    await new Promise((resolve) => socket.on('close', resolve));
  }
  const { ticket } = await me.ask(api.chatTicket, { chatId: me.chatId });
  const socket = new Socket(running.address.replace('http', 'ws') + chatSocketPath);
  const heard: string[] = [];
  socket.on('message', (frame) => heard.push(String(frame)));
  socket.on('open', () => socket.send(JSON.stringify({ number: 1, question: 'login', ask: { ticket, since: {} } })));
  await until(() => heard.some((frame) => frame.includes('"news":"unread"')));
  socket.close();
});

test('only members can read a conversation, and each can hide messages only for themselves', async () => {
  const [one, two, third] = [await signIn(me), await signIn(partner), await signIn(stranger)];
  const talk = await one.talkTo(partner.chatId);
  const sent = await talk.send(newMessage('只给你看'));
  await expect(third.connection.ask('history', { id: talk.id })).rejects.toThrow('没有找到该对话');

  const copy = await two.talkTo(me.chatId);
  const fromUser = { user_id: 3, username: 'x', avatar: '' };
  await copy.update(sent, newMessage('改了', { deleteBy: [1, 2], fromUser }));
  // Not even the sender can change a text that the other person may have read.
  await talk.update(sent, newMessage('也改了'));
  const [message] = await talk.queryMessages({});
  expect(message).toMatchObject({ text: '只给你看', attributes: { deleteBy: [2], fromUser: { user_id: 1 } } });
  await two.connection.ask('quit', { id: talk.id });
  expect(await talk.queryMessages({})).toHaveLength(1);
});

test('messages to a closed account are refused', async () => {
  const { db } = running.service;
  const gone = signInAs(running, 9);
  const talk = await (await signIn(me)).talkTo(gone.chatId);
  db.prepare('DELETE FROM users WHERE id = ?').run(9);
  await expect(talk.send(newMessage('在吗'))).rejects.toThrow('对方已注销');
});

test('messages from a blocked user are refused', async () => {
  const talk = await (await signIn(me)).talkTo(partner.chatId);
  await partner.ask(api.addToBlacklist, { black_user_id: me.user_id });
  await expect(talk.send(newMessage('在吗'))).rejects.toThrow('对方拒绝接收');
  await partner.ask(api.removeFromBlacklist, { black_user_id: me.user_id });
  await talk.send(newMessage('又见面了'));
});

test("settings of a conversation don't affect other conversations or the other person", async () => {
  const [one, two, third] = [await signIn(me), await signIn(partner), await signIn(stranger)];
  const [talk, aside] = [await two.talkTo(me.chatId), await third.talkTo(me.chatId)];
  await talk.send(newMessage('一'));
  const elsewhere = await aside.send(newMessage('二'));

  const own = await one.talkTo(partner.chatId);
  await own.read();
  await own.setMuted(true);
  await own.save({ qlPinned: true });
  await expect(talk.update(elsewhere, newMessage('改了'))).rejects.toThrow('没有找到该消息');

  await own.send(newMessage('三'));
  const seen = async ({ person }: typeof one) =>
    (await person.queryConversations(9)).map(({ lastMessage, unreadMessagesCount, muted, attributes }) => [
      lastMessage!.text,
      unreadMessagesCount,
      muted,
      'qlPinned' in attributes,
    ]);
  expect(await seen(one)).toEqual([
    ['三', 0, true, true],
    ['二', 1, false, false],
  ]);
  expect(await seen(two)).toEqual([['三', 1, false, false]]);
  expect(await seen(third)).toEqual([['二', 0, false, false]]);
});

test('settings of a conversation apply on all devices of the user', async () => {
  await client.login({ chatId: me.chatId });
  const conversation = await client.createConversation(partner.chatId);
  const heard = jest.fn();
  conversation.onMessage(heard);
  const phone = await (await signIn(me)).talkTo(partner.chatId);
  const message = await phone.send(newMessage('说错了'));
  await phone.update(message, newMessage(message.text, { deleteBy: [me.user_id] }));
  await phone.save({ qlPinned: true });
  await phone.setMuted(true);
  await until(() => conversation.muted);
  expect(conversation.isPinned()).toBe(true);
  expect(conversation.lastMessage).toBeUndefined();
  expect(heard.mock.lastCall[0]).toMatchObject({ id: message.id, attributes: { deleteBy: [me.user_id] } });
  expect(banners()).toEqual([]);
});

test('messages sent while the connection was lost arrive once after it is restored', async () => {
  const other = await signIn(partner);
  const talk = await other.talkTo(me.chatId);
  await client.login({ chatId: me.chatId });
  const conversation = await client.createConversation(partner.chatId);
  const onMessage = jest.fn();
  conversation.onMessage(onMessage);
  await talk.send(newMessage('早'));
  await until(() => onMessage.mock.calls.length);

  for (const { socket } of chatVisitors(running.service).of(1)) socket.terminate();
  await until(() => !client.connected);
  await expect(client.getConversations()).rejects.toThrow('Not Connected');
  await talk.send(newMessage('你在吗'));
  await (await other.talkTo(stranger.chatId)).send(newMessage('别人的话'));
  await until(() => client.connected);
  await until(() => onMessage.mock.calls.length > 1);
  expect(texts(onMessage.mock.calls.flat())).toEqual(['早', '你在吗']);
  expect(conversation.getUnreadCount()).toBe(2);
});

test('cleared and removed conversations stay hidden for that user until a new message arrives', async () => {
  await client.login({ chatId: me.chatId });
  const other = await signIn(partner);
  const talk = await other.talkTo(me.chatId);
  await talk.send(newMessage('旧'));
  const conversation = await client.createConversation(partner.chatId);
  const update = jest.fn();
  EventEmitter.addListener('conversations-update', update);
  await conversation.remove();
  expect(update).toHaveBeenCalled();
  await talk.save({ qlPinned: true });

  expect(await client.getConversations()).toEqual([]);
  expect(conversation.lastMessage).toBeUndefined();
  expect(texts(await talk.queryMessages({}))).toEqual(['旧']);
  expect(conversation.getUnreadCount()).toBe(0);

  await talk.send(newMessage('新'));
  const [listed] = await client.getConversations();
  expect(listed).toMatchObject({ id: talk.id, muted: false });
  expect(listed.isPinned()).toBe(false);
  expect(texts(await listed.queryMessages())).toEqual(['新']);
});

test('unread counts include messages from before the sign-in, and are reset by reading', async () => {
  const talk = await (await signIn(partner)).talkTo(me.chatId);
  await talk.send(newMessage('一'));
  const counts: number[] = [];
  EventEmitter.addListener('unread-messages-count-update', (conversations: RealtimeConversation[]) =>
    counts.push(conversations[0].unreadMessagesCount),
  );
  await client.login({ chatId: me.chatId });
  await until(() => counts.length === 1);
  await talk.send(newMessage('二'));
  await until(() => counts.length === 2);
  (await client.createConversation(partner.chatId)).setRead();
  await until(() => counts.length === 3);
  expect(counts).toEqual([1, 2, 0]);
});

test('a conversation is kept when the other person closes their account', async () => {
  const { service } = running;
  service.db.prepare("INSERT INTO users (id, username, chatId, createdAt) VALUES (900, '过客', '900-x', 0)").run();
  const { person } = await signIn(me);
  await (await person.createConversation('900-x', '对话')).send(newMessage('一路顺风'));
  service.db.prepare('DELETE FROM users WHERE id = 900').run();
  expect(await person.queryConversations(9)).toHaveLength(1);
  const talk = await person.createConversation('900-x', '对话');
  expect(texts(await talk.queryMessages({}))).toEqual(['一路顺风']);
  await expect(person.createConversation('901-x', '对话')).rejects.toThrow('没有找到该用户');
});

test('a conversation with a blocked user stays hidden after that user has closed the account', async () => {
  const { db } = running.service;
  db.prepare("INSERT INTO users (id, username, chatId, createdAt) VALUES (902, '过客', '902-x', 0)").run();
  await client.login({ chatId: me.chatId });
  for (const chatId of ['902-x', partner.chatId]) {
    await (await client.createConversation(chatId)).sendMessage('别再写了');
  }
  await me.ask(api.addToBlacklist, { black_user_id: 902 });
  db.prepare('DELETE FROM users WHERE id = 902').run();
  expect((await client.getConversations()).map((talk) => talk.partner)).toEqual([partner.chatId]);
});

test('the history is loaded page by page and is kept after a restart', async () => {
  const talk = await (await signIn(partner)).talkTo(me.chatId);
  for (let line = 1; line <= 25; line++) await talk.send(newMessage(String(line)));
  await running.close();
  running = await createService({ dataFolder: folder, port: Number(new URL(running.address).port) });

  await client.login({ chatId: me.chatId });
  const conversation: ChatConversation = await client.createConversation(partner.chatId);
  const newest = await conversation.queryMessages();
  const older = await conversation.queryMessages({ startTime: newest[0].timestamp });
  expect(texts([...older, ...newest])).toEqual(Array.from({ length: 25 }, (_, index) => String(index + 1)));
});

test('a message that is sent again after a lost response is stored once', async () => {
  const { connection, talkTo } = await signIn(me);
  const { id } = await talkTo(partner.chatId);
  const other = await signIn(partner);
  const send = (sendId: string, text = '你好') => connection.ask('send', { id, text, attributes: {}, sendId });
  const [first, again] = [await send('a'), await send('a')];
  expect(again).toEqual(first);
  expect((await send('b')).id).not.toBe(first.id);
  await expect(send('c', '\u200b')).rejects.toThrow('消息不能为空');
  await until(() => other.heard.length === 2);
  expect(texts(await (await other.talkTo(me.chatId)).queryMessages({}))).toEqual(['你好', '你好']);
});

test('invalid requests are refused, as are all requests after the session has ended', async () => {
  const accident = jest.spyOn(console, 'error').mockImplementation();
  const { connection, talkTo } = await signIn(me);
  const talk = await talkTo(partner.chatId);
  for (const odd of [null, {}, [1], { toString: 1 }, -1, 1e99]) {
    const fields = {
      member: odd,
      limit: odd,
      startTime: odd,
      endTime: odd,
      text: odd,
      attributes: odd,
      marks: odd,
      message: odd,
    };
    for (const question of ['open', 'find', 'history', 'send', 'rewrite', 'save', 'read', 'mute', 'quit'] as const) {
      await connection.ask(question, { ...fields, id: odd } as never).catch(() => undefined);
      if (question !== 'quit')
        await connection.ask(question, { ...fields, id: talk.id } as never).catch(() => undefined);
    }
  }
  await expect(talk.send(newMessage('长'.repeat(20_000)))).rejects.toThrow('内容太多了');
  expect(accident).not.toHaveBeenCalled();
  accident.mockRestore();

  const [{ socket }] = chatVisitors(running.service).of(me.user_id);
  running.service.signOut(me.user_id);
  // Simulates an app that keeps sending after the service has asked it to close the socket.
  socket.emit(
    'message',
    JSON.stringify({ number: 1, question: 'send', ask: { id: talk.id, text: '还在', attributes: {} } }),
  );
  expect(texts(await (await (await signIn(partner)).talkTo(me.chatId)).queryMessages({}))).not.toContain('还在');
});

test("signing out closes the user's chat socket, and the client doesn't reconnect", async () => {
  await client.login({ chatId: me.chatId });
  running.service.signOut(me.user_id);
  await until(() => !client.connected);
  expect(chatVisitors(running.service).of(me.user_id)).toEqual([]);
  await expect(client.login({ chatId: me.chatId })).rejects.toThrow('请先登录');
});

test('signing out cancels a login that is still in progress', async () => {
  const login = client.login({ chatId: me.chatId });
  client.logout();
  await expect(login).rejects.toThrow();
  expect(client.connected).toBe(false);
  await expect(client.createConversation(partner.chatId)).rejects.toThrow('IMClient not initialized');
  await expect(client.login({})).rejects.toThrow('ChatID error');
});

test('the other person sees a conversation only after the first message', async () => {
  const [here, there] = [await signIn(me), await signIn(partner)];
  const talk = await here.talkTo(partner.chatId!);
  expect(await here.person.queryConversations(9)).toHaveLength(1);
  expect(await there.person.queryConversations(9)).toEqual([]);
  await talk.send(newMessage('你好'));
  expect(await there.person.queryConversations(9)).toHaveLength(1);
});
