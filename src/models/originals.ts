/**
 * A repost has its own author, text, likes and comments, and is reported or deleted by itself. Its pictures, their
 * certificates, its music and the permission to save or share it are those of the original work.
 */
import type { WorksRecord } from '@/api/works';

/** Returns the original work of a repost, or "deleted" if it no longer exists. Any other work is its own original. */
export const originalOf = (works: WorksRecord): WorksRecord | 'deleted' => works.forwardWorks ?? works;

/** Returns the work whose pictures or video `works` shows. */
export function picturedWork(works: WorksRecord): WorksRecord {
  const original = originalOf(works);
  return original === 'deleted' || !original.images?.length ? works : original;
}
