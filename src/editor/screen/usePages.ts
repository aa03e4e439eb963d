import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffect, useRef, useState } from 'react';

import type { PickedImage } from '@/models/pickedPictures';
import { uniqueName } from '@/platform/fileNames';
import type { Navigator } from '@/services/navigation/Navigator';
import { TemplateData } from '@/templates/TemplateData';

import type { CanvasEditor } from '../canvas/CanvasEditor';
import { flushEdits } from '../controls/pendingEdits';
import type { TemplateDocument } from '../document/types';
import { draftOf, firstPages, maxPages, newPage, type PhotoEditorParams } from './pages';

/** The canvases of the editor in front, whose steps `TemplateData` keeps. */
let canvasesInFront: object | undefined;

function openPages(params: PhotoEditorParams) {
  globalThis.templateSelectIndex = 0;
  TemplateData.clearTemplateHistory();
  return firstPages(params);
}

/** The pages of the photo editor, and which of them is on show. */
export function usePages(params: PhotoEditorParams, navigator: Navigator) {
  const [pages, setPages] = useState(() => openPages(params));
  const [currentIndex, setCurrentIndex] = useState(0);
  /** By page; those far from the page on show have none. */
  const [canvases] = useState(() => new Map<number, CanvasEditor>());
  /** Publishing changes the name when the work has arrived. */
  const [publication] = useState(() => ({ id: params.publicationId ?? uniqueName() }));

  /** A font that arrives when the editor has closed must not bring the draft back. */
  const isOpen = useRef(false);
  useEffect(() => {
    isOpen.current = true;
    return () => void (isOpen.current = false);
  }, []);

  // Another editor may have been open over this one.
  useFocusEffect(
    useCallback(() => {
      globalThis.templateSelectIndex = currentIndex;
      if (canvasesInFront === canvases) return;
      canvasesInFront = canvases;
      TemplateData.clearTemplateHistory();
      canvases.forEach((canvas) => canvas.updateTemplateHistory());
    }, [canvases, currentIndex]),
  );

  /** With changes that were made a moment ago. */
  const documents = () => pages.map(({ template }, index) => canvases.get(index)?.state.template ?? template);

  const keepDraft = (changed = documents(), shown = currentIndex) =>
    void TemplateData.saveDraftNew({ ...draftOf(changed, shown), publicationId: publication.id }, true);

  return {
    pages,
    currentIndex,
    publication,
    /** Of the page on show. */
    canvas: () => canvases.get(currentIndex),

    keepCanvas(index: number, canvas: CanvasEditor | null) {
      if (canvas) canvases.set(index, canvas);
      else canvases.delete(index);
    },

    /** Also in the working draft, with all other pages. */
    keepDocument(index: number, template: TemplateDocument) {
      if (!isOpen.current) return;
      setPages((known) => known.map((page, place) => (place === index ? { ...page, template } : page)));
      const changed = documents().map((known, place) => (place === index ? template : known));
      keepDraft(changed, index);
    },

    documents,
    keepDraft,

    /** For the draft box. */
    draft: () => draftOf(documents(), currentIndex),

    showPage(index: number) {
      flushEdits();
      globalThis.templateSelectIndex = index;
      setCurrentIndex(index);
      EventEmitter.emit('pe-reset-canvas');
      EventEmitter.emit('pe-hide-editor');
      canvases.get(index)?.updateTemplateHistory();
    },

    addPages() {
      const add = (pictures: PickedImage[]) => {
        const added = pictures.map((picture) => newPage(picture, params.sentences?.[0]));
        setPages((known) => [...known, ...added]);
        keepDraft([...documents(), ...added.map(({ template }) => template)]);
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
