import { randomBytes } from 'node:crypto';

import { seal } from '@/services/cipher';

import type { OpenedRequest } from './envelope';
import { helperThread } from './helperThread';

test("a request that can't be sent to the worker thread doesn't affect other requests", async () => {
  const keys = { aesKey: 'key', signingConstant: 'constant' };
  const thread = helperThread<Buffer, OpenedRequest | null>('openingThread.ts', keys);
  const ask = (text: string) => thread.ask(Buffer.from(JSON.stringify(seal(text, keys, Date.now(), randomBytes(8)))));
  const depth = 50_000;
  const answers = await Promise.all([ask(`{"a":${'['.repeat(depth)}${']'.repeat(depth)}}`), ask('{"a":1}')]);
  await thread.end();
  expect(answers.map((answer) => answer?.data)).toEqual([undefined, { a: 1 }]);
});
