import { useState } from 'react';

import type { useComingWork } from '../../workbench/useComingWork';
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
  publish: ReturnType<typeof useComingWork>['publish'];
}

/** The step from the editor to the publish screen, with finished pictures of all pages. */
export function usePublishing({ canvas, hiddenCanvas, documents, pages, keepDraft, publish }: Work) {
  /** Such as "3/12", when there are several pages. */
  const [progress, setProgress] = useState('');

  async function finish() {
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
        : { images: await savePhotoBatch(hiddenCanvas, all, onPage) };
    // Pictures that nobody has changed, or not since the last work, have no draft yet.
    keepDraft();
    return publish({ ...pictures, template: shown.state.document });
  }

  const { isSaving, handOver } = useHandOver(
    pages.map((page) => page.canvas),
    finish,
  );
  return { isSaving, progress: isSaving ? progress : '', next: handOver };
}
