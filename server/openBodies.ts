/**
 * Opens what the app sends. A request with a whole photo in it takes a tenth of a second, in which everybody
 * else would wait: a thread of its own does that.
 */
import { join } from 'node:path';
import { Worker } from 'node:worker_threads';
import type { FastifyInstance } from 'fastify';

import type { Keys } from '@/services/cipher';
import { type OpenedRequest, openRequest } from './envelope';

/** Bytes; anything smaller takes less than a millisecond. */
const large = 100_000;

type Answer = (opened: OpenedRequest | null) => void;

function startThread(keys: Keys) {
  const waiting = new Map<number, Answer>();
  // A thread doesn't read TypeScript by itself.
  const files = [require.resolve('tsx/cjs'), join(__dirname, 'openingThread.ts')];
  const thread = new Worker(files.map((file) => `require(${JSON.stringify(file)});`).join(''), {
    eval: true,
    workerData: { aesKey: keys.aesKey, signingConstant: keys.signingConstant },
  });
  thread.on('message', ({ number, opened }: { number: number; opened: OpenedRequest | null }) => {
    waiting.get(number)?.(opened);
    waiting.delete(number);
  });
  // What it was about to open is refused; the next one starts it anew.
  thread.on('exit', () => waiting.forEach((answer) => answer(null)));
  thread.on('error', console.error);
  let count = 0;
  return {
    thread,
    open: (body: Buffer) =>
      new Promise<OpenedRequest | null>((resolve) => {
        waiting.set(++count, resolve);
        thread.postMessage({ number: count, body });
      }),
  };
}

/** From here on `request.body` is an `OpenedRequest`, or null. */
export function openBodies(app: FastifyInstance, keys: Keys) {
  let helper: ReturnType<typeof startThread> | undefined;
  function openElsewhere(body: Buffer) {
    if (!helper) {
      helper = startThread(keys);
      helper.thread.on('exit', () => (helper = undefined));
    }
    return helper.open(body);
  }
  app.addContentTypeParser('application/json', { parseAs: 'buffer' }, async (_request: unknown, body: Buffer) =>
    body.length < large ? openRequest(String(body), keys) : openElsewhere(body),
  );
  app.addHook('onClose', async () => void (await helper?.thread.terminate()));
}
