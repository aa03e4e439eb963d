/** Reads the views that React has rendered. */

/**
 * React's internal record (fiber) of a component, a view or a string. Reading fibers is many times faster than the
 * queries of the test renderer.
 */
export interface Drawn {
  /** The type of the element: a string for native views, otherwise the component. */
  type: unknown;
  /** The props of a component or view, or the characters of a string. */
  memoizedProps: any;
  /** The object that stays the same for the lifetime of a view. */
  stateNode: object;
  return: Drawn | null;
  child: Drawn | null;
  sibling: Drawn | null;
}

export const isText = ({ memoizedProps }: Drawn) => typeof memoizedProps === 'string';
export const isView = ({ type }: Drawn) => typeof type === 'string';

/**
 * Returns all fibers of a subtree, from the lowest to the topmost. React can leave an outdated parent in fibers that
 * haven't changed, so this function corrects `return`.
 */
export function within(first: Drawn | null, found: Drawn[] = [], around = first?.return ?? null): Drawn[] {
  for (let each = first; each; each = each.sibling) {
    each.return = around;
    found.push(each);
    if (each.child) within(each.child, found, each);
  }
  return found;
}

/** Returns the view itself and its ancestors, the innermost first. */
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

/** Describes a view in error messages, by its name and the components around it. */
export function describe(view: Drawn): string {
  const around = [];
  for (let each: Drawn | null = view; each && around.length < 12; each = each.return) {
    const { name, displayName } = (each.type ?? {}) as { name?: string; displayName?: string };
    if (name ?? displayName) around.push(name ?? displayName);
  }
  return `${view.type as string} "${nameOf(view).slice(0, 20)}" in ${around.join(', ')}`;
}
