/** What React has drawn, as a walk reads it. */

/** React's record of a component, a view or a text: many times quicker to read than by the renderer's queries. */
export interface Drawn {
  /** A string: a view of the phone. */
  type: unknown;
  /** Of a text: its words. */
  memoizedProps: any;
  /** The same for as long as a view lives. */
  stateNode: object;
  return: Drawn | null;
  child: Drawn | null;
  sibling: Drawn | null;
}

export const isText = ({ memoizedProps }: Drawn) => typeof memoizedProps === 'string';
export const isView = ({ type }: Drawn) => typeof type === 'string';

/**
 * Everything from here on, from the lowest to the topmost. React leaves what didn't change with the parent of an
 * earlier drawing, so each is given its own again.
 */
export function within(first: Drawn | null, found: Drawn[] = [], around = first?.return ?? null): Drawn[] {
  for (let each = first; each; each = each.sibling) {
    each.return = around;
    found.push(each);
    if (each.child) within(each.child, found, each);
  }
  return found;
}

/** The view itself and those around it, the innermost first. */
export function viewsAround(view: Drawn | null): Drawn[] {
  const found = [];
  for (let each = view; each; each = each.return) if (isView(each)) found.push(each);
  return found;
}

export const wordsIn = (drawn: Drawn) =>
  within(drawn.child)
    .filter(isText)
    .map(({ memoizedProps }) => memoizedProps)
    .join('');

export const nameOf = (view: Drawn): string =>
  view.memoizedProps['aria-label'] ?? view.memoizedProps.accessibilityLabel ?? wordsIn(view);

/** A view by its name, or by those that it lies in. */
export function describe(view: Drawn): string {
  const around = [];
  for (let each: Drawn | null = view; each && around.length < 12; each = each.return) {
    const { name, displayName } = (each.type ?? {}) as { name?: string; displayName?: string };
    if (name ?? displayName) around.push(name ?? displayName);
  }
  return `${view.type as string} "${nameOf(view).slice(0, 20)}" in ${around.join(', ')}`;
}
