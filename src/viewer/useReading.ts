import { useEffect, useEffectEvent } from 'react';

import type { WorksRecord } from '@/api/works';
import { useUserId } from '@/models/useRecords';
import { Works } from '@/models/Works';

/** Counts a view when a work becomes visible, and loads its current likes, comments and other counts. */
export function useReading(works: WorksRecord, isShown: boolean): void {
  const userId = useUserId();
  const count = useEffectEvent(() => void new Works(works).updateViews(true).catch(() => undefined));
  const renew = useEffectEvent(() => {
    Works.updateAndEmitWorks(works.id).catch(() => undefined);
  });
  useEffect(() => {
    if (isShown) count();
  }, [isShown]);
  useEffect(() => {
    if (isShown) renew();
  }, [isShown, userId]);
}
