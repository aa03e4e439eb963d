import type { Media } from '@/api/music';
import type { WorksRecord } from '@/api/works';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { originalOf } from '@/models/originals';
import { elapsed } from '@/platform/clock';
import { API } from '@/services/endpoints';

/** How long the music that cards show counts as up to date, in milliseconds. */
const FRESH = 10 * 60_000;

const known = new Map<number, { music: Promise<Media>; time: number }>();

const load = async (id: number): Promise<Media> => (await ask(API.medias.detail, { medias_id: id })).data;

/** Loads music once for all cards that show it. After an error, the next card requests it again. */
function loadOnce(id: number): Promise<Media> {
  const before = known.get(id);
  if (before && elapsed() - before.time < FRESH) return before.music;
  const music = load(id);
  known.set(id, { music, time: elapsed() });
  music.catch(() => known.delete(id));
  return music;
}

/**
 * Returns the music of a work, or undefined until it has loaded. Cards that only show its title set `isCard`: lists
 * mount them again whenever they come back into view. Everything else needs the user's current `is_favorite`.
 */
export function useMusic(works: WorksRecord, isCard = false): Media | undefined {
  const id = Number(musicOf(works) ?? 0);
  return useLoad(async () => (id ? (isCard ? loadOnce : load)(id) : undefined), id).value;
}

/** Returns the id of a work's music. A repost has the music of the original work. */
export function musicOf(works: WorksRecord): WorksRecord['music'] {
  const original = originalOf(works);
  return original === 'deleted' ? undefined : original.music;
}
