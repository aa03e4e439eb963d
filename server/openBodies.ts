/**
 * Opens what the app sends. A request with a whole photo in it takes a tenth of a second, in which everybody
 * else would wait: a thread of its own does that.
 */
import type { FastifyInstance } from 'fastify';

import type { Keys } from '@/services/cipher';

import { type OpenedRequest, openRequest } from './envelope';
import { helperThread } from './helperThread';

/** Bytes; anything smaller takes less than a millisecond. */
const large = 100_000;

/** From here on `request.body` is an `OpenedRequest`, or null. */
export function openBodies(app: FastifyInstance, { aesKey, signingConstant }: Keys) {
  const thread = helperThread<Buffer, OpenedRequest | null>('openingThread.ts', { aesKey, signingConstant });
  app.addContentTypeParser('application/json', { parseAs: 'buffer' }, async (_request: unknown, body: Buffer) =>
    body.length < large ? openRequest(String(body), { aesKey, signingConstant }) : ((await thread.ask(body)) ?? null),
  );
  app.addHook('onClose', () => thread.end());
}
