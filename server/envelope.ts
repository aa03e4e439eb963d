/**
 * The sealed form in which the app's requests arrive and our answers leave. The cipher itself is the
 * app's own file.
 */
import { randomBytes } from 'node:crypto';

import { encrypt, unseal, type Keys } from '@/services/cipher';
import type { ReplyData, RequestData } from './contracts';

/** The fields of a request; null when it isn't one of our app's. */
export function openRequest(body: unknown, keys: Keys): RequestData | null {
  const { _sign, _key, _data } = (body ?? {}) as Record<string, unknown>;
  if (typeof _sign !== 'string' || typeof _key !== 'number' || typeof _data !== 'string') return null;
  try {
    const data = JSON.parse(unseal({ _sign, _key, _data }, keys) || 'null');
    return data && typeof data === 'object' && !Array.isArray(data) ? data : null;
  } catch {
    return null;
  }
}

export function sealReply(result: 'success' | 'fail', data: ReplyData, keys: Keys) {
  return { result, response: encrypt(JSON.stringify(data), keys.aesKey, randomBytes(8)) };
}
