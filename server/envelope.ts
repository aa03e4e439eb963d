/**
 * The encrypted format of the app's requests and of the service's responses. It is the same format as in the app's
 * `services/cipher.ts`, but uses the crypto module of Node.js, which is a hundred times faster.
 */
import { createCipheriv, createDecipheriv, createHash, randomBytes } from 'node:crypto';

import type { Keys } from '@/services/cipher';

import type { ReplyData, RequestData } from './contracts';

const md5 = (...parts: (Buffer | string)[]) =>
  parts.reduce((hash, part) => hash.update(part), createHash('md5')).digest();

function deriveKey(passphrase: string, salt: Buffer) {
  const first = md5(passphrase, salt);
  const second = md5(first, passphrase, salt);
  return { key: Buffer.concat([first, second]), iv: md5(second, passphrase, salt) };
}

export interface OpenedRequest {
  data: RequestData;
  /** The time when the app created the request: milliseconds since 1970, by the device's clock. */
  madeAt: number;
  /** The signature of the request. Every request has a different one. */
  signature: string;
}

/** Decrypts a request. Returns null if it wasn't encrypted and signed with this service's keys. */
export function openRequest(body: string, { aesKey, signingConstant }: Keys): OpenedRequest | null {
  try {
    const { _sign, _key, _data } = JSON.parse(body) ?? {};
    if (typeof _sign !== 'string' || typeof _key !== 'number' || typeof _data !== 'string') return null;
    if (_sign !== md5(_data, String(_key), signingConstant).toString('hex')) return null;
    const { ct, s } = JSON.parse(_data);
    const { key, iv } = deriveKey(aesKey, Buffer.from(s, 'hex'));
    const decipher = createDecipheriv('aes-256-cbc', key, iv);
    const text = decipher.update(ct, 'base64', 'utf8') + decipher.final('utf8');
    const data = JSON.parse(text);
    return data && typeof data === 'object' && !Array.isArray(data) ? { data, madeAt: _key, signature: _sign } : null;
  } catch {
    return null;
  }
}

interface SealedReply {
  result: 'success' | 'fail';
  response: string;
}

/**
 * The encrypted responses, by their data. Handlers freeze data that they return repeatedly, so that it is only
 * encrypted once.
 */
const sealedBefore = new WeakMap<ReplyData, SealedReply>();

export function sealReply(result: SealedReply['result'], data: ReplyData, keys: Keys): SealedReply {
  if (!Object.isFrozen(data)) return seal(result, data, keys);
  const sealed = sealedBefore.get(data) ?? seal(result, data, keys);
  sealedBefore.set(data, sealed);
  return sealed;
}

function seal(result: SealedReply['result'], data: ReplyData, { aesKey }: Keys): SealedReply {
  const salt = randomBytes(8);
  const { key, iv } = deriveKey(aesKey, salt);
  const cipher = createCipheriv('aes-256-cbc', key, iv);
  const ct = Buffer.concat([cipher.update(JSON.stringify(data)), cipher.final()]).toString('base64');
  // The JSON is assembled without `JSON.stringify`, because the ciphertext can be long, and none of its characters need
  // escaping.
  return { result, response: `{"ct":"${ct}","iv":"${iv.toString('hex')}","s":"${salt.toString('hex')}"}` };
}
