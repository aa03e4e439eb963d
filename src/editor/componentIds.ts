/**
 * Components are found by their ids, so no two of a document may have the same. An id is a name and a
 * number, which is drawn or taken from the clock.
 */
import type { ComponentRecord } from './component';

export const drawNumber = () => Math.floor(Math.random() * 10000);

/** The id itself, or the same name with another number when the document has it already. */
export function freeId(id: string, components: readonly (ComponentRecord | null)[]): string {
  let free = id;
  while (components.some((component) => component?.id === free)) {
    free = free.replace(/\d{0,4}$/, String(drawNumber()));
  }
  return free;
}

/** Documents of other origins may repeat an id, and the later component gets another one, or have empty places. */
export function withOwnIds<Own extends ComponentRecord>(components: readonly (Own | null)[]): Own[] {
  const known: Own[] = [];
  for (const component of components) {
    if (component) known.push({ ...component, id: freeId(component.id, known) });
  }
  return known;
}
