import { Crypto } from './Crypto';
import { tidyAnswer } from './tidyAnswer';

/** The fields of a reply with its result: what a request hands back, success or failure. */
export type Outcome = Record<string, any>;

/** An answer that isn't what our servers send, such as the error page of a proxy. */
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

/** The body is either a record with the cipher text in it or the cipher text itself. */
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

/** Rejects with the outcome of a reply that tells of a failure, and with "data error" when nothing opens. */
export async function openReply(body: Outcome): Promise<Outcome> {
  const data = await decrypt(body).catch((failure) => {
    throw new GarbledAnswer(failure);
  });
  if (!data) throw 'data error';
  const result = body.result || data.result;
  const code = body.code || data.code;
  // Some endpoints answer in `result`: where they have nothing, they say null, and not "success".
  const outcome: Outcome = tidyAnswer({ result, ...data });
  if (result !== 'success' && code !== 20000) {
    // The sign-in may have run out unnoticed, which servers needn't say. Without a way to a new one the user would be
    // refused again and again.
    if (User.isLogin) EventEmitter.emit('sign-in-refused', outcome.isSignedOut === true);
    throw { ...outcome, result };
  }
  return outcome;
}

/**
 * Whether the server itself has refused a request. After a lost connection, a time-out or a proxy's page nobody knows
 * whether it was carried out.
 */
export const isAnswered = (failure: unknown): boolean =>
  typeof failure === 'object' && failure !== null && 'result' in failure;
