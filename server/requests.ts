/**
 * Processes API requests: decrypts the envelope, runs the endpoint's handler and encrypts the response. Refusals are
 * sent with HTTP status 200, because parts of the app treat every other status as a network error.
 */
import { createHash } from 'node:crypto';
import type { IncomingMessage } from 'node:http';

import type { FastifyInstance, FastifyRequest } from 'fastify';

import {
  type Call,
  type Endpoint,
  type Handler,
  type Limits,
  Refusal,
  type RequestData,
  type Service,
} from './contracts';
import { atOnce, sql } from './database';
import { type OpenedRequest, sealReply } from './envelope';
import { isDiskFull } from './files';
import { text, whole } from './input';
import { refuseRecorded } from './refuseRecorded';

export const hashToken = (token: string) => createHash('sha256').update(token).digest('hex');

/** Whether a request came over the loopback address, and not from a phone in the local network. */
export const isOnThisMachine = ({ socket }: IncomingMessage) => socket.localAddress === '127.0.0.1';

/**
 * Whether the `Host` header has an address of this service. This prevents DNS rebinding, where a foreign web page
 * points its own domain name at this computer and could then read the responses.
 */
export function cameByOwnAddress(request: IncomingMessage): boolean {
  const { host = '' } = request.headers;
  const names = [request.socket.localAddress, isOnThisMachine(request) && 'localhost'];
  return names.some((name) => name && host.replace(/:\d+$/, '') === name);
}

/** Returns the origin under which the caller reached this service, such as "http://127.0.0.1:8686". */
export function originOf(request: FastifyRequest): string {
  return `http://${request.headers.host}`;
}

const day = 86400;
/** A session expires after it hasn't been used for this many seconds. */
const sessionLife = 90 * day;

function signedInUser(data: RequestData, { db, now }: Service): { userId: number; token: string } {
  const token = text(data._token);
  const tokenHash = hashToken(token);
  const session =
    token &&
    sql<{ userId: number; usedAt: number }>(
      db,
      `SELECT userId, usedAt FROM sessions JOIN users ON users.id = userId
       WHERE tokenHash = ? AND userId = ? AND banned = 0 AND usedAt > ?`,
    ).get(tokenHash, whole(data._userid), now() - sessionLife);
  if (!session) return { userId: 0, token: '' };
  // The time of last use is only updated once a day, so that most requests needn't write to the database.
  if (session.usedAt < now() - day) sql(db, 'UPDATE sessions SET usedAt = ? WHERE tokenHash = ?').run(now(), tokenHash);
  return { userId: session.userId, token };
}

export function makeCall(request: FastifyRequest, data: RequestData, service: Service): Call {
  const origin = originOf(request);
  const { userId, token } = signedInUser(data, service);
  return {
    service,
    userId,
    token,
    platform: data.platform === 'android' ? 'android' : 'ios',
    address: (path) => (path.startsWith('/') ? origin + path : path),
    requireUser() {
      if (!userId) throw new Refusal('请先登录', { isSignedOut: true });
      return userId;
    },
  };
}

/** Runs a handler in a transaction and encrypts its response, its refusal or a general error message. */
export async function answer(service: Service, run: () => ReturnType<Handler>) {
  const release = service.files.hold();
  try {
    const answered = atOnce(service.db, run);
    const reply = answered instanceof Promise ? atOnce(service.db, await answered) : answered;
    release();
    // The request has already succeeded, so an error while deleting files is only logged.
    await service.files.removeReleased().catch(console.error);
    return sealReply('success', reply, service.settings);
  } catch (error) {
    if (error instanceof Refusal) {
      return sealReply('fail', { message: error.message, ...error.fields }, service.settings);
    }
    if (isDiskFull(error)) {
      console.error(
        `The disk with ${service.dataFolder} is full. Free some space, so that Quillet can store new data.`,
      );
      return sealReply('fail', { message: '服务器磁盘已满，保存失败' }, service.settings);
    }
    console.error(error);
    return sealReply('fail', { message: '服务器开小差了，请稍候重试' }, service.settings);
  } finally {
    release();
  }
}

const usualLimits: Limits = { bytes: 1_000_000, text: 10_000, list: 1000 };

export const tooMuch = (): never => {
  throw new Refusal('内容太多了，请减少一些后重试');
};

/** The maximum nesting depth of a request. Deeper records would overflow the stack of recursive functions. */
const deepest = 200;

/** Refuses requests that are nested too deeply, or that contain a string or list above the limits at any depth. */
export function refuseTooMuch(data: unknown, limits: Partial<Limits> = {}): void {
  const { text: longestText, list: longestList } = { ...usualLimits, ...limits };
  let layer = [data];
  for (let depth = 0; layer.length > 0; depth++) {
    const below: unknown[] = [];
    for (const value of layer) {
      if (typeof value === 'string' && value.length > longestText) tooMuch();
      if (!value || typeof value !== 'object') continue;
      const entries = Object.values(value);
      if (entries.length > longestList || depth > deepest) tooMuch();
      for (const entry of entries) below.push(entry);
    }
    layer = below;
  }
}

export function addEndpoints(app: FastifyInstance, service: Service, endpoints: Endpoint[]) {
  const refuse = refuseRecorded(service);
  for (const { path, handler, limits } of endpoints) {
    app.post(path, { bodyLimit: limits?.bytes ?? usualLimits.bytes }, (request, reply) =>
      answer(service, () => {
        const opened = request.body as OpenedRequest | null;
        if (!opened) throw new Refusal('请求无效，请更新App后重试');
        const { data } = opened;
        refuse(opened, reply);
        refuseTooMuch(data, limits);
        return handler(data, makeCall(request, data, service));
      }),
    );
  }
}
