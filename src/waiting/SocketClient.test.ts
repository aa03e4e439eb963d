import { io } from 'socket.io-client';

import { Crypto } from '@/services/Crypto';

import { SocketClient } from './SocketClient';

jest.mock('socket.io-client', () => ({ io: jest.fn() }));

const socket = { on: jest.fn(), emit: jest.fn(), close: jest.fn() };
const notice = (message: object) => ({
  result: 'success',
  message,
  response: Crypto.encrypt('{"works":{"id":3}}'),
});

beforeEach(() => {
  jest.clearAllMocks();
  jest.mocked(io).mockReturnValue(socket as any);
  globalThis.User = { user_id: 7, token: 'secret' } as typeof User;
});

test("sends the user's id and token after connecting", async () => {
  await SocketClient.onUserLogin();
  const [, connected] = socket.on.mock.calls.find(([event]) => event === 'connect');
  connected();
  const [event, payload] = socket.emit.mock.lastCall!;
  expect([event, Crypto.decryptSignedData(payload)]).toEqual(['auth', { _userid: 7, _token: 'secret' }]);
});

test('closes the connection when the user signs out, even while it is being opened', async () => {
  const connecting = SocketClient.connect();
  SocketClient.onUserLogout();
  await connecting;
  expect(io).not.toHaveBeenCalled();
  await SocketClient.connect();
  SocketClient.onUserLogout();
  expect(socket.close).toHaveBeenCalled();
});

test('emits an event for each notice, except for forged notices and those without a type', () => {
  const emit = jest.spyOn(EventEmitter, 'emit');
  const payload = Crypto.buildSignedEncryptData(notice({ type: 'works-like' }));
  const forged = { ...JSON.parse(Crypto.decrypt(payload)), _key: 1 };
  SocketClient.onMessage(Crypto.encrypt(JSON.stringify(forged)));
  SocketClient.onMessage(Crypto.buildSignedEncryptData(notice({})));
  expect(emit).not.toHaveBeenCalled();
  SocketClient.onMessage(payload);
  expect(emit.mock.calls).toEqual([
    ['works-like', { result: 'success', message: { type: 'works-like' }, works: { id: 3 } }],
  ]);
});
