import { useEffect, useRef } from 'react';

import { alerts } from '@/platform/alerts';
import type { Navigator } from '@/services/navigation/Navigator';
import { toastUnkept } from '@/services/storageFull';
import { toast } from '@/services/tools/feedback';
import type { KeptDraft } from '@/templates/records';
import { TemplateData } from '@/templates/TemplateData';

import { dropEdits, flushEdits } from '../../controls/pendingEdits';
import type { PhotoDocument } from '../document/types';

interface Work {
  /** For the draft box. */
  draft: () => PhotoDocument & Pick<KeptDraft, 'publicationId' | 'choices'>;
  stopKeeping: () => void;
}

/** Asks before the editor closes, and keeps or forgets the unfinished work. */
export function useLeaving({ draft, stopKeeping }: Work, navigator: Navigator) {
  const isStoring = useRef(false);
  useEffect(() => dropEdits, []);

  function leave(): Promise<void> {
    dropEdits();
    stopKeeping();
    const removed = TemplateData.removeDraft();
    navigator.pop();
    return removed;
  }

  async function saveDraft() {
    if (isStoring.current) return;
    isStoring.current = true;
    flushEdits();
    try {
      await TemplateData.saveDraftNew(draft());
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
