import { useLayoutEffect, useState } from 'react';

import type { PickedImage } from '@/models/pickedPictures';
import type { Navigator } from '@/services/navigation/Navigator';
import { comingWorks } from '@/templates/comingWorks';
import { decide } from '@/templates/drafts';

import { useComingWork } from '../../workbench/useComingWork';
import { CanvasEditor } from '../canvas/CanvasEditor';
import { draftOf, firstPages, maxPages, newPage, type Page, type PhotoEditorParams } from './pages';

export interface OpenPage extends Pick<Page, 'picture'> {
  canvas: CanvasEditor;
}

function openPage({ document, picture, isNew }: Page): OpenPage {
  const canvas = new CanvasEditor(document);
  void (isNew ? canvas.makeReadable() : canvas.lookAtPhotos());
  return { canvas, picture };
}

/** The state of the photo editor: its pages, which of them is visible, and the work that they will become. */
export function usePages(params: PhotoEditorParams, navigator: Navigator) {
  const [pages, setPages] = useState(() => firstPages(params).map(openPage));
  const [currentIndex, setCurrentIndex] = useState(0);
  const { comingWork, withWork, keep, stopKeeping, publish } = useComingWork(params, navigator);

  const documents = () => pages.map(({ canvas }) => canvas.state.document);

  const keepDraft = (changed = documents(), shown = currentIndex) => keep(draftOf(changed, shown));

  /** Saves the working draft after a page has changed. The changed page counts as the visible page. */
  function keepChange(index: number) {
    // The user has removed this page's picture from the work. The changed page is included again.
    const { leftOut } = comingWorks.get(comingWork).choices;
    if (leftOut?.includes(index)) decide(comingWork, { leftOut: leftOut.filter((page) => page !== index) });
    keepDraft(documents(), index);
  }
  useLayoutEffect(() => {
    pages.forEach(({ canvas }, index) => (canvas.onChange = () => keepChange(index)));
    // A font that finishes loading after the editor has closed would otherwise save a deleted draft again.
    return () => pages.forEach(({ canvas }) => (canvas.onChange = undefined));
  });

  return {
    pages,
    currentIndex,
    comingWork,
    /** The canvas of the visible page. */
    canvas: () => pages[currentIndex].canvas,
    benches: () => pages.map(({ canvas }) => canvas),

    documents,
    keepDraft,
    stopKeeping,
    publish,

    /** The document to save in the draft box. */
    draft: () => withWork(draftOf(documents(), currentIndex)),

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
