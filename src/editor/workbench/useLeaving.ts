import { useEffect, useRef } from 'react';

import { useAppEvent } from '@/kit/useAppEvent';
import { alerts } from '@/platform/alerts';
import type { Navigator } from '@/services/navigation/Navigator';
import { toastUnkept } from '@/services/storageFull';
import { toast } from '@/services/tools/feedback';
import type { KeptDraft } from '@/templates/draftRecords';
import { putAside, workingDraft } from '@/templates/drafts';

import type { Workbench } from './Workbench';

interface Work {
  /** Of all pages. */
  benches: () => Workbench<any>[];
  /** The unfinished work, for the draft box. */
  draft: () => KeptDraft;
  /** The working draft isn't written any more. */
  stopKeeping: () => void;
}

/** Asks before the editor closes, and keeps or forgets the unfinished work. */
export function useLeaving(work: Work, navigator: Navigator) {
  const isStoring = useRef(false);
  const latest = useRef(work);
  useEffect(() => void (latest.current = work));
  const drop = () => latest.current.benches().forEach(({ edits }) => edits.drop());
  const flush = () => latest.current.benches().forEach(({ edits }) => edits.flush());
  useEffect(() => drop, []);
  // The app may not come back.
  useAppEvent('on-app-state', (state) => state === 'background' && flush());

  function leave(): Promise<void> {
    drop();
    work.stopKeeping();
    const removed = workingDraft.remove(latest.current.draft().publicationId);
    navigator.pop();
    return removed;
  }

  async function saveDraft() {
    if (isStoring.current) return;
    isStoring.current = true;
    flush();
    try {
      await putAside(latest.current.draft());
    } catch (failure) {
      isStoring.current = false;
      toastUnkept(failure, '草稿没有保存成功，请重试');
      return;
    }
    // Said sooner, it could be offered once more as unfinished.
    await leave();
    toast('已保存至“我的”->“草稿箱”');
  }

  return () =>
    alerts.show('确定离开此页吗？', '您可以选择保存草稿箱', [
      { text: '取消' },
      { text: '不保存', onPress: () => void leave() },
      { text: '保存草稿箱', onPress: saveDraft },
    ]);
}
