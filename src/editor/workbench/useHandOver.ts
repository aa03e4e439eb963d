import { useRef, useState } from 'react';

import { waitForFonts } from '@/content/fonts/FontDownloader';
import { HttpError } from '@/platform/failures';
import { wait } from '@/platform/promises';
import { comingFonts } from '@/services/fontDownload';
import { reportFault } from '@/services/reportFault';
import { whyUnkept } from '@/services/storageFull';
import { alert } from '@/services/tools/feedback';

import { loadFonts } from './documentFonts';
import { usePreparedPicture } from './takePicture';
import type { Workbench } from './Workbench';

/** How long the next screen takes to cover the editor, in milliseconds. */
const coverTime = 1000;

/**
 * Resolves with false if fonts are missing and the user prefers to wait for them. Text is never captured in another
 * font without asking the user.
 */
async function hasFonts(benches: Workbench<any>[]): Promise<boolean> {
  const fonts = benches.flatMap((bench) => bench.fonts());
  const missing = (await Promise.all([loadFonts(fonts), comingFonts(fonts)])).flat();
  return missing.length === 0 || waitForFonts(missing);
}

export function tellNoPicture(failure: unknown): void {
  const lacksPicture = failure instanceof HttpError;
  const reason = lacksPicture ? '有图片还没有加载出来，请检查网络后重试' : whyUnkept(failure);
  if (!reason) reportFault(failure as Error, 'step3.2');
  alert('图片生成失败了', reason);
}

/**
 * Handles the "next" button, which leads from an editor to the publish screen. `publish` captures all pages and
 * resolves with whether the publish screen has opened, because the user can cancel. The picture of a single page is
 * captured in advance.
 */
export function useHandOver(benches: Workbench<any>[], publish: () => Promise<boolean>) {
  const [isSaving, setSaving] = useState(false);
  usePreparedPicture(benches[0], benches.length === 1 && !isSaving);
  /**
   * Whether the pictures are being captured. Set as soon as the button is pressed, so that a second press is ignored.
   */
  const isBusy = useRef(false);

  async function handOver() {
    if (isBusy.current) return;
    isBusy.current = true;
    try {
      if (await hasFonts(benches)) {
        setSaving(true);
        if (await publish()) await wait(coverTime);
      }
    } catch (failure) {
      tellNoPicture(failure);
    }
    isBusy.current = false;
    setSaving(false);
  }
  return { isSaving, handOver };
}
