/**
 * The edits that every kind of document supports. Each function returns a new document, in which every unchanged
 * component is the same object as before. Undo steps share these objects, and their views don't re-render.
 *
 * Components are found by their ids, so ids must be unique within a document. An id consists of a name and a number,
 * which is random or a timestamp.
 */
import { deepCopy } from '@/templates/plainRecords';

import type { ComponentRecord, EditorDocument } from '../component';
import type { ComponentId } from './Workbench';

export type ComponentOf<Document extends EditorDocument> = NonNullable<Document['components'][number]>;

export const randomNumber = () => Math.floor(Math.random() * 10000);

/** Returns the id unchanged, or with another number if a component of the document has it already. */
export function freeId(id: string, components: readonly (ComponentRecord | null)[]): string {
  let free = id;
  while (components.some((component) => component?.id === free)) {
    free = free.replace(/\d{0,4}$/, String(randomNumber()));
  }
  return free;
}

/**
 * Removes empty entries from a list of components and makes their ids unique. Documents from other apps can contain
 * both.
 */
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

/** Adds a component on top of all others. */
export function appendComponent<Document extends EditorDocument>(
  document: Document,
  component: ComponentOf<Document>,
): Document {
  const id = freeId(component.id, document.components);
  return { ...document, components: [...document.components, { ...component, id }] };
}

/** Moves a component one layer up (1) or down (-1). The document is returned unchanged if there is no such layer. */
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

/** Adds a copy on top of all other components, moved right and down by `offset` document pixels. */
export function duplicateComponent<Document extends EditorDocument>(
  document: Document,
  component: ComponentOf<Document>,
  offset: number,
): Document {
  const id = `${component.name ?? component.type}${Date.now()}`;
  return appendComponent(document, shifted({ ...deepCopy(component), id }, offset, offset, -offset));
}

/** Returns a moved component. `up` applies to components that are positioned from the bottom of the canvas. */
export function shifted<Own extends ComponentRecord>(component: Own, right: number, down: number, up: number): Own {
  if (!component.position) return component;
  const { x, y, bottom } = component.position;
  return {
    ...component,
    position: { x: x + right, y: y + down, ...(bottom !== undefined && { bottom: bottom + up }) },
  };
}
