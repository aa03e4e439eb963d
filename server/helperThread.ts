/** Work that would hold everybody up is done on a thread of its own. */
import { join } from 'node:path';
import { parentPort, Worker } from 'node:worker_threads';

interface Started<Answer> {
  thread: Worker;
  waiting: Map<number, (answer: Answer | undefined) => void>;
}

/** A thread that begins with its first question. `file` lies in `server` and calls `answerQuestions`. */
export function helperThread<Question, Answer>(file: string, workerData?: object) {
  let started: Started<Answer> | undefined;
  let count = 0;

  function start(): Started<Answer> {
    const waiting: Started<Answer>['waiting'] = new Map();
    // A thread doesn't read TypeScript by itself.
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
    /** Undefined when the question had no answer, or the thread has ended over it; the next one starts it anew. */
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

/** For the thread's own file. */
export const answerQuestions = <Question, Answer>(answer: (question: Question) => Answer) =>
  parentPort!.on('message', ({ number, question }: { number: number; question: Question }) => {
    try {
      parentPort!.postMessage({ number, answer: answer(question) });
    } catch (error) {
      // The others that wait for this thread get theirs.
      console.error(error);
      parentPort!.postMessage({ number });
    }
  });
