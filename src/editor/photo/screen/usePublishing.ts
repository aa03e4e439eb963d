import { useState } from 'react';

import type { Navigator } from '@/services/navigation/Navigator';
import type { ComingWork } from '@/templates/draftRecords';

import { useHandOver } from '../../workbench/useHandOver';
import type { CanvasEditor } from '../canvas/CanvasEditor';
import type { PhotoDocument } from '../document/types';
import { savePhoto, savePhotoBatch } from './savePages';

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
  /** Such as "3/12", when there are several pages. */
  const [progress, setProgress] = useState('');

  async function publish() {
    setProgress('');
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

  const { isSaving, handOver } = useHandOver(canvas(), publish, pages.length === 1);
  return { isSaving, progress: isSaving ? progress : '', next: handOver };
}
