/**
 * A channel to a Socket.IO server that speaks in signed messages, encrypted twice. Not the socket of the
 * live notices: see `push/PushSocket`.
 */
import type { Socket } from 'socket.io-client';

import { deployment } from '@/platform/deployment';
import { Crypto } from '@/services/Crypto';
import { tidyAnswer } from '@/services/tidyAnswer';

interface OpenedMessage {
  result: string;
  /** Of a notice: a record whose type names it. */
  message: string | { type?: string; [field: string]: unknown };
  [field: string]: unknown;
}

/** Counts the calls that open or close, so that a connection still loading when the user signs out stays closed. */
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

  /** Needs an open connection. The user's id and token go with every message. */
  static sendMessage(event: string, fields?: object): void {
    const payload = { _userid: User.user_id, _token: User.token, ...fields };
    SocketClient.socket?.emit(event, SocketClient.encrypt(payload));
  }

  /** Passes a notice on to the event bus, under its own name. */
  static onMessage(payload: string): void {
    const opened = SocketClient.decrypt(payload);
    const type = typeof opened.message === 'object' && opened.message?.type;
    // The name is the server's choice, and so is what its listeners get.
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
