import { useEffect, useLayoutEffect, useRef, useState } from 'react';

import type { PickedImage } from '@/models/pickedPictures';
import { uniqueName } from '@/platform/fileNames';
import type { Navigator } from '@/services/navigation/Navigator';
import type { ComingWork } from '@/templates/draftRecords';
import { decide, workingDraft } from '@/templates/drafts';

import { CanvasEditor } from '../canvas/CanvasEditor';
import { draftOf, firstPages, maxPages, newPage, type Page, type PhotoEditorParams } from './pages';

export interface OpenPage extends Pick<Page, 'picture'> {
  canvas: CanvasEditor;
}

function openPage({ document, picture, isNew }: Page): OpenPage {
  const canvas = new CanvasEditor(document);
  if (isNew) void canvas.suitWords();
  return { canvas, picture };
}

/** The pages of the photo editor, and which of them is on show. */
export function usePages(params: PhotoEditorParams, navigator: Navigator) {
  const [pages, setPages] = useState(() => firstPages(params).map(openPage));
  const [currentIndex, setCurrentIndex] = useState(0);
  /** Publishing changes the name when the work has arrived. */
  const [publication] = useState<ComingWork>(() => ({ id: params.publicationId ?? uniqueName(), choices: params.choices ?? {} }));

  /** A font that arrives when the editor has closed must not bring the draft back. */
  const isOpen = useRef(false);
  useEffect(() => {
    isOpen.current = true;
    return () => void (isOpen.current = false);
  }, []);

  const decided = () => ({ publicationId: publication.id, choices: publication.choices });

  const documents = () => pages.map(({ canvas }) => canvas.state.document);

  const keepDraft = (changed = documents(), shown = currentIndex) => {
    if (!isOpen.current) return;
    void workingDraft.write({ ...draftOf(changed, shown), ...decided() });
  };

  /** The working draft has all pages; the one that has changed counts as the one on show. */
  function keepChange(index: number) {
    // Its picture was taken out of the work as it was before.
    const { leftOut } = publication.choices;
    if (leftOut?.includes(index)) decide(publication, { leftOut: leftOut.filter((page) => page !== index) });
    keepDraft(documents(), index);
  }
  useLayoutEffect(() => pages.forEach(({ canvas }, index) => (canvas.onChange = () => keepChange(index))));

  return {
    pages,
    currentIndex,
    publication,
    /** Of the page on show. */
    canvas: () => pages[currentIndex].canvas,
    benches: () => pages.map(({ canvas }) => canvas),

    documents,
    keepDraft,

    /** While the screen slides away, a last touch must not write the draft again. */
    stopKeeping: () => void (isOpen.current = false),

    /** For the draft box. */
    draft: () => ({ ...draftOf(documents(), currentIndex), ...decided() }),

    showPage(index: number) {
      const { canvas } = pages[currentIndex];
      canvas.clearSelected();
      canvas.closeTool();
      setCurrentIndex(index);
    },

    addPages() {
      const add = (pictures: PickedImage[]) => {
        const added = pictures.map((picture) => newPage(picture, params.sentences?.[0]));
        setPages((known) => [...known, ...added.map(openPage)]);
        keepDraft([...documents(), ...added.map(({ document }) => document)]);
      };
      navigator.push('imagePickerLocal', {
        multiple: true,
        allowMax: maxPages - pages.length,
        skipGifs: true,
        _parent: { onImagesSelected: add },
      });
    },
  };
}
