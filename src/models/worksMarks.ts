/**
 * The user's like or favourite of a work. The change is visible everywhere before the request is sent, and is reverted
 * if the request fails.
 */
import type { WorksRecord } from '@/api/works';

import { ownChanges } from './ownChanges';
import { worksCache } from './worksCache';

const counts = { isDigg: 'digg', isFavorite: 'favorites' } as const;

export type Mark = keyof typeof counts;

/** Returns the work with the like or favourite, or without it. */
function withMark(works: WorksRecord, mark: Mark, isSet: boolean): WorksRecord {
  if (Boolean(works[mark]) === isSet) return works;
  const count = counts[mark];
  return { ...works, [mark]: isSet, [count]: Math.max((works[count] ?? 0) + (isSet ? 1 : -1), 0) };
}

/** Shows a like or favourite in all views, or removes it. Returns whether anything has changed. */
function show(id: number, mark: Mark, isSet: boolean): boolean {
  const works = worksCache.get(id);
  const marked = works && withMark(works, mark, isSet);
  if (!marked || marked === works) return false;
  worksCache.change(id, { [mark]: marked[mark], [counts[mark]]: marked[counts[mark]] });
  return true;
}

const keyOf = (id: number, mark: Mark) => `${mark} ${id}`;

/** Adds the user's latest changes to a work from a response that may not contain them yet. */
export const withOwnMarks = (works: WorksRecord): WorksRecord =>
  (Object.keys(counts) as Mark[]).reduce((marked, mark) => {
    const isSet = ownChanges.get(keyOf(works.id, mark));
    return isSet === undefined ? marked : withMark(marked, mark, isSet);
  }, works);

/** The pending changes of likes and favourites, by work and type. */
const running = new Map<string, Promise<any>>();

/**
 * Adds or removes a like or favourite. While such a change is pending, further taps on any button for it return the
 * promise of the pending change.
 */
export function changeMark(id: number, mark: Mark, isSet: boolean, request: () => Promise<any>): Promise<any> {
  const key = keyOf(id, mark);
  const change = running.get(key) ?? sendMark(id, mark, isSet, request).finally(() => running.delete(key));
  running.set(key, change);
  return change;
}

async function sendMark(id: number, mark: Mark, isSet: boolean, request: () => Promise<any>) {
  const { token } = User;
  const key = keyOf(id, mark);
  ownChanges.note(key, isSet);
  const isChange = show(id, mark, isSet);
  try {
    const answer = await request();
    const count = counts[mark];
    // If another user has signed in meanwhile, the response doesn't apply to that user.
    if (User.token === token) {
      ownChanges.note(key, answer[mark] ?? isSet);
      worksCache.change(id, { [mark]: answer[mark], [count]: answer[count] });
    }
    return answer;
  } catch (failure) {
    if (User.token === token) {
      ownChanges.undo(key);
      if (isChange) show(id, mark, !isSet);
    }
    throw failure;
  }
}
