import { useRef, useState } from 'react';

import { HttpError } from '@/platform/failures';
import { wait } from '@/platform/promises';
import type { Navigator } from '@/services/navigation/Navigator';
import { reasonOf } from '@/services/storageFull';
import { alert } from '@/services/tools/feedback';
import type { ComingWork } from '@/templates/records';

import { usePreparedPicture } from '../../workbench/takePicture';
import type { CanvasEditor } from '../canvas/CanvasEditor';
import type { PhotoDocument } from '../document/types';
import { savePhoto, savePhotoBatch } from './savePages';

/** In which the next screen has slid over the editor. */
const covered = 1000;

interface Work {
  /** Of the page on show. */
  canvas: () => CanvasEditor;
  /** Takes the pictures of several pages. */
  hiddenCanvas: CanvasEditor;
  documents: () => PhotoDocument[];
  pages: { canvas: CanvasEditor }[];
  /** Writes the working draft. */
  keepDraft: () => void;
  publication: ComingWork;
  makeNFT?: boolean;
}

/** The step from the editor to the publish screen, with finished pictures of all pages. */
export function usePublishing(
  { canvas, hiddenCanvas, documents, pages, keepDraft, publication, makeNFT }: Work,
  navigator: Navigator,
) {
  const [isSaving, setSaving] = useState(false);
  /** Such as "3/12", when there are several pages. */
  const [progress, setProgress] = useState('');
  /** Set at the press, so that a second one doesn't count. */
  const isBusy = useRef(false);

  // Pages that are taken one after another can't be prepared.
  usePreparedPicture(canvas(), pages.length === 1);

  async function publish() {
    const shown = canvas();
    // What panels still hold back comes into the picture; handles don't.
    shown.clearSelected();
    for (const page of pages) page.canvas.removeUnwritten();
    const all = documents();
    const onPage = (page: number) => setProgress(`${page}/${all.length}`);
    const pictures =
      all.length === 1
        ? { image: await savePhoto(shown) }
        : { images: await savePhotoBatch(hiddenCanvas, all, onPage), isBatch: true };
    // Pictures that nobody has changed, or not since the last work, have no draft yet.
    keepDraft();
    navigator.push('worksPublishImages', {
      hasWorksPhoto: true,
      makeNFT,
      ...pictures,
      publication,
      template: shown.state.document,
      defaultTags: globalThis.defaultWorksPublishTags,
    });
  }

  async function next() {
    if (isBusy.current) return;
    isBusy.current = true;
    setSaving(true);
    try {
      await publish();
      await wait(covered);
    } catch (failure) {
      const lacksPicture = failure instanceof HttpError;
      alert('图片生成失败了', lacksPicture ? '有图片还没有加载出来，请检查网络后重试' : reasonOf(failure));
    }
    isBusy.current = false;
    setSaving(false);
    setProgress('');
  }

  return { isSaving, progress, next };
}
