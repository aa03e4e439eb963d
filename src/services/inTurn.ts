/**
 * Runs the steps of one key one after another, in the order in which they were asked for, whether or
 * not their callers wait. A step that fails does not hold up the next.
 */
const lastSteps = new Map<string, Promise<unknown>>();

export function inTurn<Result>(key: string, step: () => Promise<Result>): Promise<Result> {
  const result = (lastSteps.get(key) ?? Promise.resolve()).then(step);
  const settled = result.catch(() => undefined).then(() => {
    if (lastSteps.get(key) === settled) lastSteps.delete(key);
  });
  lastSteps.set(key, settled);
  return result;
}
