import { useContext, useId, useLayoutEffect, useState } from 'react';

import { ToCome } from '@/platform/ComingPicture';
import { bringPhrases, hasPhrases } from '@/services/traditionalChinese';

/** In milliseconds: between two tries to fetch the phrases. */
const pause = 5000;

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
    let isOver = false;
    let next: ReturnType<typeof setTimeout> | undefined;
    function bring() {
      drawingsToCome.add(id);
      bringPhrases().then(
        () => setCome(true),
        () => {
          if (isOver) return;
          // Without a network, a finished picture does without them.
          drawingsToCome.delete(id);
          next = setTimeout(bring, pause);
        },
      );
    }
    bring();
    return () => {
      isOver = true;
      clearTimeout(next);
      drawingsToCome.delete(id);
    };
  }, [isToCome, drawingsToCome, id]);
  return hasCome;
}
