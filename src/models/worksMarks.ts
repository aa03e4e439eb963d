/**
 * The user's like or favourite of a work. The change is visible everywhere before the request is sent, and is reverted
 * if the request fails.
 */
import { worksCache } from './worksCache';

const counts = { isDigg: 'digg', isFavorite: 'favorites' } as const;

export type Mark = keyof typeof counts;

/** Returns whether the mark has changed. */
function show(id: number, mark: Mark, isSet: boolean): boolean {
  const works = worksCache.get(id);
  if (!works || Boolean(works[mark]) === isSet) return false;
  const count = counts[mark];
  worksCache.change(id, { [mark]: isSet, [count]: Math.max((works[count] ?? 0) + (isSet ? 1 : -1), 0) });
  return true;
}

/** The pending changes by work and mark. */
const running = new Map<string, Promise<any>>();

/** While a change is pending, further changes of the same mark, from whichever button, return its promise. */
export function changeMark(id: number, mark: Mark, isSet: boolean, request: () => Promise<any>): Promise<any> {
  const key = `${mark}-${id}`;
  const change = running.get(key) ?? sendMark(id, mark, isSet, request).finally(() => running.delete(key));
  running.set(key, change);
  return change;
}

async function sendMark(id: number, mark: Mark, isSet: boolean, request: () => Promise<any>) {
  const { token } = User;
  const isChange = show(id, mark, isSet);
  try {
    const answer = await request();
    const count = counts[mark];
    // If another user has signed in meanwhile, the response doesn't apply to them.
    if (User.token === token) worksCache.change(id, { [mark]: answer[mark], [count]: answer[count] });
    return answer;
  } catch (failure) {
    if (isChange && User.token === token) show(id, mark, !isSet);
    throw failure;
  }
}
