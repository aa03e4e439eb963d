import { useEffect, useState } from 'react';

import type { PictureSize } from '@/platform/contracts';
import { pictures } from '@/platform/pictures';

export interface PictureRecord extends Partial<PictureSize> {
  url: string;
}

/** The size of the record, or that of the picture itself when the record has none. */
export function usePictureSize({ url, width, height }: PictureRecord): PictureSize | undefined {
  const [measured, setMeasured] = useState<PictureSize>();
  const isKnown = Boolean(width && height);
  useEffect(() => {
    if (!isKnown) pictures.measure(url).then(setMeasured, () => undefined);
  }, [url, isKnown]);
  return width && height ? { width, height } : measured;
}
