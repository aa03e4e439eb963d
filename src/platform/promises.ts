/** Milliseconds. */
export const wait = (time: number) => new Promise<void>((resolve) => void setTimeout(resolve, time));

/** Makes a queue: each step starts when the one before has ended, well or badly. */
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
 * Runs the steps of one key one after another, in the order in which they were asked for, whether or
 * not their callers wait. A step that fails does not hold up the next.
 */
export function inTurn<Result>(key: string, step: () => Promise<Result>): Promise<Result> {
  const inOrder = queues.get(key) ?? queue();
  queues.set(key, inOrder);
  return inOrder(step);
}

/** Resolves when the steps that have a turn by now have ended. */
export const turnsEnded = () => Promise.all(Array.from(queues.values(), (inOrder) => inOrder(() => Promise.resolve())));
