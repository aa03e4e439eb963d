import type { WorksRecord } from '@/api/works';
import { Works } from '@/models/Works';

import { tileHeight } from './tileLayout';

/** Keeps a work where every view reads it, and answers its row in a list of two columns. */
export function worksRow(works: WorksRecord, withFollow = false) {
  Works.setWorksList(works, false, withFollow);
  return { id: works.id, height: tileHeight(works) };
}
