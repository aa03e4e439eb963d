/**
 * Simulates the native network modules of a phone with those of Node.js. React Native's own requests, forms and
 * WebSockets run on top of it.
 */
import { request } from 'node:http';

import { File } from 'expo-file-system';
import { Platform } from 'react-native';
import WebSocketClient from 'ws';

import { fail } from './failures';

const native = jest.requireMock('react-native/Libraries/BatchedBridge/NativeModules').default;

/** `open` is the number of pending responses. The next request whose URL contains `silent` gets no response. */
export const traffic = { open: 0, isOver: false, silent: '' };

export function emit(event: string, content: unknown) {
  if (traffic.isOver) return;
  jest.requireActual('react-native/Libraries/EventEmitter/RCTDeviceEventEmitter').default.emit(event, content);
}

interface Answer {
  status: number;
  headers: Record<string, string>;
  bytes: Buffer;
}

function exchange(
  method: string,
  url: string,
  headers: Record<string, string | number>,
  body: Buffer,
): Promise<Answer> {
  traffic.open++;
  return new Promise<Answer>((resolve, reject) => {
    const sent = request(url, { method, headers }, async (reply) => {
      const parts: Buffer[] = [];
      for await (const part of reply) parts.push(part);
      resolve({
        status: reply.statusCode!,
        headers: reply.headers as Record<string, string>,
        bytes: Buffer.concat(parts),
      });
    });
    sent.on('error', reject).end(body);
  }).finally(() => traffic.open--);
}

export const download = (url: string) => exchange('GET', url, {}, Buffer.alloc(0));

/** Encodes a form. React Native passes the headers of its parts as objects on iOS, and as lists of pairs on Android. */
function formBody(parts: any[], boundary: string): Buffer {
  const lines = parts.flatMap(({ headers, string, uri }) => {
    const pairs: [string, string][] = Array.isArray(headers) ? headers : Object.entries(headers);
    const head = pairs.map(([name, value]) => `${name}: ${value}\r\n`).join('');
    return [`--${boundary}\r\n${head}\r\n`, uri ? new File(uri).bytesSync() : string, '\r\n'];
  });
  return Buffer.concat([...lines, `--${boundary}--\r\n`].map((part) => Buffer.from(part)));
}

async function send(id: number, method: string, url: string, headers: Record<string, string>, data: any) {
  const boundary = 'part-of-the-form';
  const body = data.formData ? formBody(data.formData, boundary) : Buffer.from(data.string ?? '');
  // Request bodies other than forms are encrypted in JavaScript, and a megabyte blocks a slow phone for seconds.
  if (data.string?.length > 1_000_000) fail(`Encrypting ${body.length} bytes for ${url} blocks a phone`);
  const type = data.formData && { 'content-type': `multipart/form-data; boundary=${boundary}` };
  const isSilent = traffic.silent !== '' && url.includes(traffic.silent);
  if (isSilent) traffic.silent = '';
  try {
    const answer = await (isSilent
      ? Promise.reject('There was no response')
      : exchange(method, url, { ...headers, ...type, 'content-length': body.length }, body));
    emit('didReceiveNetworkResponse', [id, answer.status, answer.headers, url]);
    emit('didReceiveNetworkData', [id, answer.bytes.toString()]);
    emit('didCompleteNetworkResponse', [id, null, false]);
  } catch (failure) {
    // iOS ends a request after a minute without a response, and reports this as a timeout.
    emit('didCompleteNetworkResponse', [id, String(failure), isSilent && Platform.OS === 'ios']);
  }
}

const ofEmitter = { addListener: () => undefined, removeListeners: () => undefined };

let requests = 0;
native.Networking = {
  ...ofEmitter,
  sendRequest(...given: any[]) {
    if (typeof given[0] === 'string') {
      const [method, url, id, headers, data] = given;
      void send(id, method, url, Object.fromEntries(headers), data);
    } else {
      const [{ method, url, headers, data }, tellId] = given;
      tellId(++requests);
      void send(requests, method, url, headers, data);
    }
  },
  abortRequest: () => undefined,
};

const sockets = new Map<number, WebSocketClient>();
native.WebSocketModule = {
  ...ofEmitter,
  connect(url: string, _protocols: unknown, _options: unknown, id: number) {
    const socket = new WebSocketClient(url);
    // Android registers a WebSocket only once it is open, and ignores calls that close an unknown one.
    if (Platform.OS === 'ios') sockets.set(id, socket);
    socket.on('open', () => {
      sockets.set(id, socket);
      emit('websocketOpen', { id, protocol: '' });
    });
    socket.on('message', (data) => emit('websocketMessage', { id, type: 'text', data: String(data) }));
    socket.on('close', (code, reason) => emit('websocketClosed', { id, code, reason: String(reason) }));
    socket.on('error', ({ message }) => emit('websocketFailed', { id, message }));
  },
  send: (text: string, id: number) => sockets.get(id)!.send(text),
  close: (code: number, reason: string, id: number) => sockets.get(id)?.close(code, reason),
};

const own: Record<string, string> = {
  Blob: 'Blob/Blob',
  FormData: 'Network/FormData',
  WebSocket: 'WebSocket/WebSocket',
  XMLHttpRequest: 'Network/XMLHttpRequest',
};
for (const [name, file] of Object.entries(own)) {
  Object.defineProperty(globalThis, name, {
    value: jest.requireActual(`react-native/Libraries/${file}`).default,
    configurable: true,
    writable: true,
  });
}
