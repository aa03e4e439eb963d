import { useContext, useId, useLayoutEffect, useState } from 'react';

import { ToCome } from '@/platform/ComingPicture';
import { bringPhrases, hasPhrases } from '@/services/traditionalChinese';

/**
 * For what shows traditional characters: it is drawn again when the phrases have come by which they are chosen, and a
 * finished picture waits for that. Answers whether they are there.
 */
export function usePhrases(isNeeded = false): boolean {
  const [hasCome, setCome] = useState(hasPhrases);
  const { drawingsToCome } = useContext(ToCome);
  const id = useId();
  const isToCome = isNeeded && !hasCome;
  useLayoutEffect(() => {
    if (!isToCome) return;
    drawingsToCome.add(id);
    bringPhrases().then(
      () => setCome(true),
      () => drawingsToCome.delete(id),
    );
    return () => void drawingsToCome.delete(id);
  }, [isToCome, drawingsToCome, id]);
  return hasCome;
}
