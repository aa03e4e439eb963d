import type { Media } from '@/api/music';
import type { WorksRecord } from '@/api/works';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';

/** What sounds with a work, once it is known. */
export function useMusic(works: WorksRecord): Media | undefined {
  const id = Number(musicOf(works) ?? 0);
  return useLoad(async () => (id ? (await ask(API.medias.detail, { medias_id: id })).data : undefined), id).value;
}

/** The id of what sounds with a work. A repost sounds as the work that it passes on. */
export function musicOf({ music, forwardWorks }: WorksRecord): WorksRecord['music'] {
  if (!forwardWorks) return music;
  return forwardWorks === 'deleted' ? undefined : forwardWorks.music;
}
