import { alerts } from '@/platform/alerts';
import { toastUnkept } from '@/services/storageFull';
import { toast } from '@/services/tools/feedback';

import { comingWorks } from './comingWorks';
import type { KeptDraft } from './draftRecords';
import { saveInBox, workingDraft } from './drafts';

interface Unfinished {
  comingWork: string;
  draft: () => KeptDraft;
  /** Closes the screen, which then stops saving the working draft. */
  close: () => void;
}

/** Tells an author who leaves while a work is being published that this doesn't stop the publication. */
export const tellStillPublishing = () => toast('作品还在继续发布，不想要可以稍后删除');

let isStoring = false;

/** Asks before the screen of an unfinished work closes: the user can save the work as a draft, discard it, or stay. */
export function askToLeave({ comingWork, draft, close }: Unfinished): void {
  function leave(): Promise<void> {
    close();
    return workingDraft.remove(comingWorks.get(comingWork).publicationId);
  }

  function discard() {
    if (comingWorks.findInProgress(comingWorks.get(comingWork).publicationId)) tellStillPublishing();
    void leave();
  }

  async function saveDraft() {
    if (isStoring) return;
    isStoring = true;
    try {
      await saveInBox(comingWork, draft());
      // The message appears after the working draft has been deleted. If the user closed the app between the two, it
      // would offer the saved work again as unfinished.
      await leave();
      toast('已保存至“我的”->“草稿箱”');
    } catch (failure) {
      toastUnkept(failure, '草稿没有保存成功，请重试');
    }
    isStoring = false;
  }

  alerts.show('确定离开此页吗？', '您可以选择保存草稿箱', [
    { text: '取消' },
    { text: '不保存', onPress: discard },
    { text: '保存草稿箱', onPress: saveDraft },
  ]);
}
