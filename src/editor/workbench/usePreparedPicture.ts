import { useEffect, useRef } from 'react';

import { useStateOf } from './bench';
import { preparePicture } from './takePicture';
import type { Workbench } from './Workbench';

/** After so long without a change the next picture is prepared. */
const quiet = 600;

/** Nobody has begun to change anything so soon after the editor opened. */
const opening = 350;

/** Makes the finished picture ahead, whenever nothing has changed for a while. */
export function usePreparedPicture(bench: Workbench<any>, isWanted = true) {
  const document = useStateOf(bench, (state) => state.document);
  // A finger that only tapped something has ended the preparing, too.
  const selectedId = useStateOf(bench, (state) => state.selectedId);
  const pause = useRef(opening);
  useEffect(() => {
    if (!isWanted) return;
    const rest = setTimeout(() => void preparePicture(bench), pause.current);
    pause.current = quiet;
    return () => clearTimeout(rest);
  }, [bench, isWanted, document, selectedId]);
}
