/**
 * The edits that every kind of document has. Each gives a new document, in which whatever didn't change is
 * the very same record as before: undo steps share it, and views of it aren't drawn again.
 *
 * Components are found by their ids, so no two of a document may have the same. An id is a name and a
 * number, which is drawn or taken from the clock.
 */
import { deepCopy } from '@/templates/plainRecords';

import type { ComponentRecord, EditorDocument } from '../component';
import type { ComponentId } from './Workbench';

export type ComponentOf<Document extends EditorDocument> = NonNullable<Document['components'][number]>;

export const randomNumber = () => Math.floor(Math.random() * 10000);

/** The id itself, or the same name with another number when the document has it already. */
export function freeId(id: string, components: readonly (ComponentRecord | null)[]): string {
  let free = id;
  while (components.some((component) => component?.id === free)) {
    free = free.replace(/\d{0,4}$/, String(randomNumber()));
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

export const findComponent = <Document extends EditorDocument>({ components }: Document, id?: ComponentId) =>
  components.find((component) => component?.id === id) as ComponentOf<Document> | undefined;

export const updateComponent = <Document extends EditorDocument>(
  document: Document,
  changed: ComponentOf<Document>,
): Document => ({
  ...document,
  components: document.components.map((component) => (component?.id === changed.id ? deepCopy(changed) : component)),
});

export const removeComponent = <Document extends EditorDocument>(document: Document, id: ComponentId): Document => ({
  ...document,
  components: document.components.filter((component) => component?.id !== id),
});

/** On top of all others. */
export function appendComponent<Document extends EditorDocument>(
  document: Document,
  component: ComponentOf<Document>,
): Document {
  const id = freeId(component.id, document.components);
  return { ...document, components: [...document.components, { ...component, id }] };
}

/** One layer up (1) or down (-1). Those at the ends stay where they are. */
export function moveLayer<Document extends EditorDocument>(
  document: Document,
  id: ComponentId,
  step: 1 | -1,
): Document {
  const components = [...document.components];
  const from = components.findIndex((component) => component?.id === id);
  const to = from + step;
  if (from < 0 || !components[to]) return document;
  [components[from], components[to]] = [components[to], components[from]];
  return { ...document, components };
}

/** A copy on top, moved right and down by `offset` document pixels. */
export function duplicateComponent<Document extends EditorDocument>(
  document: Document,
  component: ComponentOf<Document>,
  offset: number,
): Document {
  const id = `${component.name ?? component.type}${Date.now()}`;
  return appendComponent(document, shifted({ ...deepCopy(component), id }, offset, offset, -offset));
}

/** `up`: for components that hang on the lower edge. */
export function shifted<Own extends ComponentRecord>(component: Own, right: number, down: number, up: number): Own {
  if (!component.position) return component;
  const { x, y, bottom } = component.position;
  return {
    ...component,
    position: { x: x + right, y: y + down, ...(bottom !== undefined && { bottom: bottom + up }) },
  };
}
