/** The worker thread that decrypts large requests for `openBodies`. */
import { workerData } from 'node:worker_threads';

import { openRequest } from './envelope';
import { answerQuestions } from './helperThread';

answerQuestions((body: Uint8Array) => openRequest(new TextDecoder().decode(body), workerData));
