import { useContext, useId, useLayoutEffect, useState } from 'react';

import { ToCome } from '@/platform/ComingPicture';
import { bringPhrases, hasPhrases } from '@/services/traditionalChinese';

/** The time between two attempts to download the phrases, in milliseconds. */
const pause = 5000;

/**
 * Loads the list of phrases that is needed to convert text to traditional Chinese correctly, and re-renders the view
 * when the list is there. The capture of a finished picture waits for that. Returns whether the phrases are loaded.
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
          // Without a network connection, the picture is captured without the phrases.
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
