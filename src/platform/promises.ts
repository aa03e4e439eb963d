/** Resolves after `time` milliseconds. */
export const wait = (time: number) => new Promise<void>((resolve) => void setTimeout(resolve, time));

/** Creates a queue: each step starts when the previous one has finished, whether it succeeded or failed. */
export function queue() {
  let last: Promise<unknown> = Promise.resolve();
  return function inOrder<Result>(step: () => Promise<Result>): Promise<Result> {
    const result = last.then(step);
    last = result.catch(() => undefined);
    return result;
  };
}

const queues = new Map<string, ReturnType<typeof queue>>();

/**
 * Runs the steps with the same key sequentially, in the order of the calls, whether or not their callers await them. If
 * a step fails, the next one still runs.
 */
export function inTurn<Result>(key: string, step: () => Promise<Result>): Promise<Result> {
  const inOrder = queues.get(key) ?? queue();
  queues.set(key, inOrder);
  return inOrder(step);
}

/** Resolves when all steps that are queued now have finished. */
export const turnsEnded = () => Promise.all(Array.from(queues.values(), (inOrder) => inOrder(() => Promise.resolve())));
