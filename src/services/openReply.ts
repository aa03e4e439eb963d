import { Crypto } from './Crypto';
import { tidyAnswer } from './tidyAnswer';

/** The fields of a response, including `result`. Requests resolve with them, or reject if the result is a failure. */
export type Outcome = Record<string, any>;

/** A response that doesn't have the format of our servers, such as the error page of a proxy. */
export class GarbledAnswer extends Error {
  constructor(cause: unknown) {
    super(`Unexpected answer: ${cause instanceof Error ? cause.message : cause}`);
  }
}

function parse(text: string): Outcome {
  const value = JSON.parse(text);
  if (typeof value !== 'object' || value === null) throw new Error('no record');
  return value;
}

/**
 * Decrypts the body of a response, which is either a record with the ciphertext in `response` or the ciphertext itself.
 */
async function decrypt(body: Outcome): Promise<Outcome | null> {
  const text = await Crypto.decryptLong(body.response || JSON.stringify(body));
  return text ? parse(text) : null;
}

export function parseAnswer(text: string): Outcome {
  try {
    return parse(text);
  } catch (failure) {
    throw new GarbledAnswer(failure);
  }
}

/**
 * Decrypts a response and returns its fields. Rejects with the fields if the response reports a failure, and with "data
 * error" if it can't be decrypted.
 */
export async function openReply(body: Outcome): Promise<Outcome> {
  const data = await decrypt(body).catch((failure) => {
    throw new GarbledAnswer(failure);
  });
  if (!data) throw 'data error';
  const result = body.result || data.result;
  const code = body.code || data.code;
  // Some endpoints return their data in `result`. If there is no data, `result` is null instead of "success".
  const outcome: Outcome = tidyAnswer({ result, ...data });
  if (result !== 'success' && code !== 20000) {
    // The sign-in may have expired, which servers don't always report. If the app didn't check the sign-in now, the
    // user could never sign in again and every request would be refused.
    if (User.isLogin) EventEmitter.emit('sign-in-refused', outcome.isSignedOut === true);
    throw { ...outcome, result };
  }
  return outcome;
}

/**
 * Returns whether the service itself has refused a request. After a lost connection, a timeout or the error page of a
 * proxy, the request may have been carried out nevertheless.
 */
export const isAnswered = (failure: unknown): boolean =>
  typeof failure === 'object' && failure !== null && 'result' in failure;
