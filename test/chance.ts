import type { Workbench } from '@/editor/workbench/Workbench';

/** Chance that is the same each time. Records that draw a number for their names get it from here, too. */
export function chanceFrom(seed: number) {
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

export type Chance = ReturnType<typeof chanceFrom>;

/** Undone to the start it is the start's document, redone the end's. */
export function expectWayBack<Document extends object>(bench: Workbench<Document>, start: Document): void {
  const { steps, at } = bench.state;
  for (let step = 0; step < at; step++) bench.undo();
  expect(bench.state.document).toEqual(start);
  for (let step = 0; step < at; step++) bench.redo();
  expect(bench.state.document).toEqual(steps[at].document);
}
