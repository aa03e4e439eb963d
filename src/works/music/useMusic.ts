import type { Media } from '@/api/music';
import type { WorksRecord } from '@/api/works';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';

/** Returns the music of a work, or undefined until it has loaded. */
export function useMusic(works: WorksRecord): Media | undefined {
  const id = Number(musicOf(works) ?? 0);
  return useLoad(async () => (id ? (await ask(API.medias.detail, { medias_id: id })).data : undefined), id).value;
}

/** Returns the id of a work's music. A repost has the music of the original work. */
export function musicOf({ music, forwardWorks }: WorksRecord): WorksRecord['music'] {
  if (!forwardWorks) return music;
  return forwardWorks === 'deleted' ? undefined : forwardWorks.music;
}
