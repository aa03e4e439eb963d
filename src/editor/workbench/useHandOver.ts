import { useRef, useState } from 'react';

import { HttpError } from '@/platform/failures';
import { wait } from '@/platform/promises';
import { whyUnkept } from '@/services/storageFull';
import { alert } from '@/services/tools/feedback';

import { usePreparedPicture } from './takePicture';
import type { Workbench } from './Workbench';

/** In which the next screen has slid over the editor. */
const covered = 1000;

/** The step from an editor to the publish screen: `publish` takes the pictures and opens it. A single one is made ahead. */
export function useHandOver(bench: Workbench<any>, publish: () => Promise<void>, isSingle = true) {
  const [isSaving, setSaving] = useState(false);
  usePreparedPicture(bench, isSingle && !isSaving);
  /** Set at the press, so that a second one doesn't count. */
  const isBusy = useRef(false);

  async function handOver() {
    if (isBusy.current) return;
    isBusy.current = true;
    setSaving(true);
    try {
      await publish();
      await wait(covered);
    } catch (failure) {
      const lacksPicture = failure instanceof HttpError;
      alert('图片生成失败了', lacksPicture ? '有图片还没有加载出来，请检查网络后重试' : whyUnkept(failure));
    }
    isBusy.current = false;
    setSaving(false);
  }
  return { isSaving, handOver };
}
