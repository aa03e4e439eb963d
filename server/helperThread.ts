/** Runs slow computations on worker threads, so that they don't block other requests. */
import { join } from 'node:path';
import { parentPort, Worker } from 'node:worker_threads';

interface Started<Answer> {
  thread: Worker;
  waiting: Map<number, (answer: Answer | undefined) => void>;
}

/**
 * Creates a worker thread, which starts with the first call of `ask`. `file` is relative to `server` and calls
 * `answerQuestions`.
 */
export function helperThread<Question, Answer>(file: string, workerData?: object) {
  let started: Started<Answer> | undefined;
  let count = 0;

  function start(): Started<Answer> {
    const waiting: Started<Answer>['waiting'] = new Map();
    // Worker threads can't load TypeScript files without tsx.
    const files = [require.resolve('tsx/cjs'), join(__dirname, file)];
    const thread = new Worker(files.map((each) => `require(${JSON.stringify(each)});`).join(''), {
      eval: true,
      workerData,
    });
    thread.on('message', ({ number, answer }: { number: number; answer: Answer }) => {
      waiting.get(number)?.(answer);
      waiting.delete(number);
    });
    thread.on('exit', () => {
      started = undefined;
      waiting.forEach((resolve) => resolve(undefined));
    });
    thread.on('error', console.error);
    return { thread, waiting };
  }

  return {
    /**
     * Sends a question to the thread. Resolves with undefined if the computation throws or the thread crashes; the next
     * question then restarts the thread.
     */
    ask(question: Question): Promise<Answer | undefined> {
      const { thread, waiting } = (started ??= start());
      return new Promise((resolve) => {
        waiting.set(++count, resolve);
        thread.postMessage({ number: count, question });
      });
    },
    end: async () => void (await started?.thread.terminate()),
  };
}

/** Called by the file that runs on the worker thread. `answer` computes the reply to each question. */
export const answerQuestions = <Question, Answer>(answer: (question: Question) => Answer) =>
  parentPort!.on('message', ({ number, question }: { number: number; question: Question }) => {
    try {
      parentPort!.postMessage({ number, answer: answer(question) });
    } catch (error) {
      // Reply without an answer, so that the caller doesn't wait forever and the thread goes on with the next question.
      console.error(error);
      parentPort!.postMessage({ number });
    }
  });
