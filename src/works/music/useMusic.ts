import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import type { Media } from '@/api/music';
import type { WorksRecord } from '@/api/works';
import { API } from '@/services/endpoints';

import { musicOf } from '../card/musicOf';

/** What sounds with a work, once it is known. */
export function useMusic(works: WorksRecord): Media | undefined {
  const id = Number(musicOf(works) ?? 0);
  return useLoad(async () => (id ? (await ask(API.medias.detail, { medias_id: id })).data : undefined), id).value;
}
