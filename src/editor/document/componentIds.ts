/**
 * Components are found by their ids, so no two of a document may have the same. An id is a name and a
 * number, which is drawn or taken from the clock.
 */
import type { DocumentComponent } from './types';

export const drawNumber = () => Math.floor(Math.random() * 10000);

/** The id itself, or the same name with another number when the document has it already. */
export function freeId(id: string, components: readonly (DocumentComponent | null)[]): string {
  let free = id;
  while (components.some((component) => component?.id === free)) {
    free = free.replace(/\d{0,4}$/, String(drawNumber()));
  }
  return free;
}

/** Documents of other origins may repeat an id: the later component gets another one. */
export function withOwnIds(components: DocumentComponent[]): DocumentComponent[] {
  const known: DocumentComponent[] = [];
  for (const component of components) {
    const id = component && freeId(component.id, known);
    known.push(component?.id === id ? component : { ...component, id });
  }
  return known;
}
