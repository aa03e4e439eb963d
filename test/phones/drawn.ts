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

/** Everything from here on, from the lowest to the topmost. */
export function within(first: Drawn | null, found: Drawn[] = []): Drawn[] {
  for (let each = first; each; each = each.sibling) {
    found.push(each);
    within(each.child, found);
  }
  return found;
}

export const wordsIn = (drawn: Drawn) =>
  within(drawn.child)
    .filter(isText)
    .map(({ memoizedProps }) => memoizedProps)
    .join('');
