/**
 * The viewer's like or favourite of a work. It shows everywhere before it is asked for; when that fails,
 * it is taken back.
 */
import { worksCache } from './worksCache';

const counts = { isDigg: 'digg', isFavorite: 'favorites' } as const;

export type Mark = keyof typeof counts;

/** Answers whether that was a change. */
function show(id: number, mark: Mark, isSet: boolean): boolean {
  const works = worksCache.get(id);
  if (!works || Boolean(works[mark]) === isSet) return false;
  const count = counts[mark];
  worksCache.change(id, { [mark]: isSet, [count]: Math.max((works[count] ?? 0) + (isSet ? 1 : -1), 0) });
  return true;
}

/** The changes under way, by work and mark. */
const running = new Map<string, Promise<any>>();

/** While one change is under way, a further one of the same mark, from whichever button, joins it. */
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
    // Whoever is here by now has marks of their own.
    if (User.token === token) worksCache.change(id, { [mark]: answer[mark], [count]: answer[count] });
    return answer;
  } catch (failure) {
    if (isChange && User.token === token) show(id, mark, !isSet);
    throw failure;
  }
}
