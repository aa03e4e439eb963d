/** The thread of `openBodies`. */
import { workerData } from 'node:worker_threads';

import { openRequest } from './envelope';
import { answerQuestions } from './helperThread';

answerQuestions((body: Uint8Array) => openRequest(new TextDecoder().decode(body), workerData));
