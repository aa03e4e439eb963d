import { type ReactNode, useSyncExternalStore } from 'react';

import { Guard } from './Guard';

interface Entry {
  id: number;
  element: ReactNode;
}

let entries: readonly Entry[] = [];
let lastId = 0;
let redraw = () => {};

function change(next: readonly Entry[]) {
  entries = next;
  redraw();
}

function subscribe(listener: () => void) {
  redraw = listener;
  return () => void (redraw = () => {});
}

/**
 * Renders an element that nobody sees, such as a drawing that is captured to a file. It stays when the screen or
 * overlay of the caller closes. Returns a function that removes it.
 */
export function renderOffScreen(element: ReactNode): () => void {
  const id = ++lastId;
  change([...entries, { id, element }]);
  return () => change(entries.filter((entry) => entry.id !== id));
}

/** Contains the elements of `renderOffScreen`. The app renders it once, behind its screens. */
export function OffScreen() {
  const shown = useSyncExternalStore(subscribe, () => entries);
  return shown.map(({ id, element }) => <Guard key={id}>{element}</Guard>);
}
