/** The thread of `openBodies`. */
import { parentPort, workerData } from 'node:worker_threads';

import { openRequest } from './envelope';

parentPort!.on('message', ({ number, body }: { number: number; body: Uint8Array }) =>
  parentPort!.postMessage({ number, opened: openRequest(new TextDecoder().decode(body), workerData) }),
);
