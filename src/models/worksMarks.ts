/**
 * The user's like or favourite of a work. The change is visible everywhere before the request is sent, and is reverted
 * if the request fails.
 */
import { worksCache } from './worksCache';

const counts = { isDigg: 'digg', isFavorite: 'favorites' } as const;

export type Mark = keyof typeof counts;

/** Shows a like or favourite in all views, or removes it. Returns whether anything has changed. */
function show(id: number, mark: Mark, isSet: boolean): boolean {
  const works = worksCache.get(id);
  if (!works || Boolean(works[mark]) === isSet) return false;
  const count = counts[mark];
  worksCache.change(id, { [mark]: isSet, [count]: Math.max((works[count] ?? 0) + (isSet ? 1 : -1), 0) });
  return true;
}

/** The pending changes of likes and favourites, by work and type. */
const running = new Map<string, Promise<any>>();

/**
 * Adds or removes a like or favourite. While such a change is pending, further taps on any button for it return the
 * promise of the pending change.
 */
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
    // If another user has signed in meanwhile, the response doesn't apply to that user.
    if (User.token === token) worksCache.change(id, { [mark]: answer[mark], [count]: answer[count] });
    return answer;
  } catch (failure) {
    if (isChange && User.token === token) show(id, mark, !isSet);
    throw failure;
  }
}
