import type { Workbench } from '@/editor/workbench/Workbench';

/**
 * Replaces `Math.random` with a generator that returns the same numbers in each run with the same seed. The ids of new
 * records come from it, too.
 */
export function seedRandom(seed: number) {
  let state = seed;
  const next = () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  jest.spyOn(Math, 'random').mockImplementation(next);
  return {
    between: (least: number, most: number) => least + next() * (most - least),
    oneOf: <Value>(values: readonly Value[]): Value => values[Math.floor(next() * values.length)],
  };
}

export type Random = ReturnType<typeof seedRandom>;

/** Checks that undoing all steps restores the original document, and that redoing them restores the final one. */
export function expectUndoAndRedo<Document extends object>(bench: Workbench<Document>, start: Document): void {
  const { steps, at } = bench.state;
  for (let step = 0; step < at; step++) bench.undo();
  expect(bench.state.document).toEqual(start);
  for (let step = 0; step < at; step++) bench.redo();
  expect(bench.state.document).toEqual(steps[at].document);
}
