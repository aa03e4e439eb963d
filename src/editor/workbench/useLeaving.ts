import { useEffect, useRef } from 'react';

import { useClose, useFocus } from '@/kit/screenHooks';
import { useAppEvent } from '@/kit/useAppEvent';
import { askToLeave } from '@/templates/askToLeave';
import type { KeptDraft } from '@/templates/draftRecords';

import type { Workbench } from './Workbench';

interface Work {
  comingWork: string;
  /** The workbenches of all pages. */
  benches: () => Workbench<any>[];
  /** Returns the unfinished work for the draft box. */
  draft: () => KeptDraft;
  /** Stops saving the working draft. */
  stopKeeping: () => void;
}

/**
 * Asks the user before the editor closes whether to save the unfinished work as a draft. Tells the workbenches when
 * another screen covers the editor.
 */
export function useLeaving(work: Work) {
  const closeScreen = useClose();
  const latest = useRef(work);
  useEffect(() => void (latest.current = work));
  const drop = () => latest.current.benches().forEach(({ edits }) => edits.drop());
  const flush = () => latest.current.benches().forEach(({ edits }) => edits.flush());
  useEffect(() => drop, []);
  useFocus(() => {
    const cover = (isCovered: boolean) => latest.current.benches().forEach((bench) => (bench.isCovered = isCovered));
    cover(false);
    return () => cover(true);
  });
  // The system may terminate an app that is in the background, so waiting edits are applied now.
  useAppEvent('on-app-state', (state) => state === 'background' && flush());

  function draft() {
    flush();
    return latest.current.draft();
  }
  function close() {
    drop();
    work.stopKeeping();
    closeScreen();
  }
  return () => askToLeave({ comingWork: work.comingWork, draft, close });
}
