import { useEffect, useRef } from 'react';

import { useAppEvent } from '@/kit/useAppEvent';
import type { Navigator } from '@/services/navigation/Navigator';
import { askToLeave } from '@/templates/askToLeave';
import type { KeptDraft } from '@/templates/draftRecords';

import type { Workbench } from './Workbench';

interface Work {
  comingWork: string;
  /** Of all pages. */
  benches: () => Workbench<any>[];
  /** The unfinished work, for the draft box. */
  draft: () => KeptDraft;
  /** The working draft isn't written any more. */
  stopKeeping: () => void;
}

/** Asks before the editor closes, and keeps or forgets the unfinished work. */
export function useLeaving(work: Work, navigator: Navigator) {
  const latest = useRef(work);
  useEffect(() => void (latest.current = work));
  const drop = () => latest.current.benches().forEach(({ edits }) => edits.drop());
  const flush = () => latest.current.benches().forEach(({ edits }) => edits.flush());
  useEffect(() => drop, []);
  // The app may not come back.
  useAppEvent('on-app-state', (state) => state === 'background' && flush());

  function draft() {
    flush();
    return latest.current.draft();
  }
  function close() {
    drop();
    work.stopKeeping();
    navigator.pop();
  }
  return () => askToLeave({ comingWork: work.comingWork, draft, close });
}
