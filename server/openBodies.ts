/**
 * Decrypts the bodies of requests. Decrypting a request that contains a photo takes a tenth of a second, so large
 * requests are decrypted on a worker thread to avoid blocking others.
 */
import type { FastifyInstance } from 'fastify';

import type { Keys } from '@/services/cipher';

import { type OpenedRequest, openRequest } from './envelope';
import { helperThread } from './helperThread';

/** Requests above this size in bytes are decrypted on the worker thread. Smaller ones take less than a millisecond. */
const large = 100_000;

/** Sets `request.body` to an `OpenedRequest`, or to null if the body can't be decrypted. */
export function openBodies(app: FastifyInstance, { aesKey, signingConstant }: Keys) {
  const thread = helperThread<Buffer, OpenedRequest | null>('openingThread.ts', { aesKey, signingConstant });
  app.addContentTypeParser('application/json', { parseAs: 'buffer' }, async (_request: unknown, body: Buffer) =>
    body.length < large ? openRequest(String(body), { aesKey, signingConstant }) : ((await thread.ask(body)) ?? null),
  );
  app.addHook('onClose', () => thread.end());
}
