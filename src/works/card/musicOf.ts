import type { WorksRecord } from '@/api/works';

/** The id of what sounds with a work. A repost sounds as the work that it passes on. */
export function musicOf({ music, forwardWorks }: WorksRecord): WorksRecord['music'] {
  if (!forwardWorks) return music;
  return forwardWorks === 'deleted' ? undefined : forwardWorks.music;
}
