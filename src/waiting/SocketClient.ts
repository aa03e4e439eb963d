/**
 * A connection to a Socket.IO server. Its messages are signed and encrypted twice. Live notices don't use this
 * connection but `push/PushSocket`.
 */
import type { Socket } from 'socket.io-client';

import { deployment } from '@/platform/deployment';
import { Crypto } from '@/services/Crypto';
import { tidyAnswer } from '@/services/tidyAnswer';

interface OpenedMessage {
  result: string;
  /** For notices, a record whose `type` is the name of an event. */
  message: string | { type?: string; [field: string]: unknown };
  [field: string]: unknown;
}

/**
 * Increases with every call that opens or closes the connection. If the user signs out while the Socket.IO client is
 * still loading, no connection is opened.
 */
let calls = 0;

export class SocketClient {
  static socket: Socket | null = null;
  static authenticated = false;

  static async connect(): Promise<void> {
    const call = ++calls;
    const { io } = await import('socket.io-client');
    if (call !== calls) return;
    const socket = io(deployment.get('socketHost'), { transports: ['websocket'] });
    SocketClient.socket = socket;
    socket.on('auth', SocketClient.onAuth);
    socket.on('message', SocketClient.onMessage);
    socket.on('connect', SocketClient.onConnected);
    socket.on('disconnect', SocketClient.onDisconnected);
  }

  static onConnected(): void {
    SocketClient.sendMessage('auth');
  }

  static onDisconnected(): void {
    console.log('signed socket closed');
  }

  static onUserLogin(): Promise<void> {
    return SocketClient.connect();
  }

  static onUserLogout(): void {
    calls++;
    SocketClient.socket?.close();
  }

  static onAuth(payload: string): void {
    Crypto.decryptSignedData(payload);
  }

  /** Sends a message with the user's id and token. Needs an open connection. */
  static sendMessage(event: string, fields?: object): void {
    const payload = { _userid: User.user_id, _token: User.token, ...fields };
    SocketClient.socket?.emit(event, SocketClient.encrypt(payload));
  }

  /** Emits a received notice on the event bus. The notice's type is the name of the event. */
  static onMessage(payload: string): void {
    const opened = SocketClient.decrypt(payload);
    const type = typeof opened.message === 'object' && opened.message?.type;
    // The server chooses the event's name and arguments, so the compiler can't check their types.
    if (type) EventEmitter.emit(type as 'works-like', opened as never);
  }

  static encrypt(record: object): string {
    return Crypto.buildSignedEncryptData(record);
  }

  static decrypt(payload: string): OpenedMessage {
    const inner = Crypto.decryptSignedData(payload);
    if (!inner) return { result: 'error', message: 'sign failed' };
    const response = inner.response && Crypto.decrypt(inner.response);
    return { result: inner.result, message: inner.message, ...(response && tidyAnswer(JSON.parse(response))) };
  }
}
