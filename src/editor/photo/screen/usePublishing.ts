import { useState } from 'react';

import type { useComingWork } from '../../workbench/useComingWork';
import { useHandOver } from '../../workbench/useHandOver';
import type { CanvasEditor } from '../canvas/CanvasEditor';
import type { PhotoDocument } from '../document/types';
import { savePhoto, savePhotoBatch } from './savePages';

interface Work {
  /** The canvas of the visible page. */
  canvas: () => CanvasEditor;
  /** The canvas outside the screen on which several pages are captured. */
  hiddenCanvas: CanvasEditor;
  documents: () => PhotoDocument[];
  pages: { canvas: CanvasEditor }[];
  /** Saves the working draft. */
  keepDraft: () => void;
  publish: ReturnType<typeof useComingWork>['publish'];
}

/** Captures all pages and opens the publish screen with them. */
export function usePublishing({ canvas, hiddenCanvas, documents, pages, keepDraft, publish }: Work) {
  /** The progress when there are several pages, such as "3/12". */
  const [progress, setProgress] = useState('');

  async function finish() {
    setProgress('');
    const shown = canvas();
    // Applies the changes that panels haven't applied yet, and hides the selection handles, so that they aren't
    // captured.
    shown.clearSelected();
    for (const page of pages) page.canvas.removeUnwritten();
    const all = documents();
    const onPage = (page: number) => setProgress(`${page}/${all.length}`);
    const pictures =
      all.length === 1
        ? { image: await savePhoto(shown) }
        : { images: await savePhotoBatch(hiddenCanvas, all, onPage) };
    // If the user hasn't changed anything since the editor was opened or the last work was published, there is no
    // working draft yet.
    keepDraft();
    return publish({ ...pictures, template: shown.state.document });
  }

  const { isSaving, handOver } = useHandOver(
    pages.map((page) => page.canvas),
    finish,
  );
  return { isSaving, progress: isSaving ? progress : '', next: handOver };
}
