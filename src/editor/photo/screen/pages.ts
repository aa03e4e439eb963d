/** Creates the pages that the photo editor opens with. */
import type { TemplateBody } from '@/api/catalogue';
import type { SentenceRecord } from '@/api/sentences';
import type { PhotoDraft } from '@/templates/draftRecords';

import type { PictureRecord } from '../../component';
import { withOwnIds } from '../../workbench/componentEdits';
import type { ComingWorkParams } from '../../workbench/useComingWork';
import { convertTemplate } from '../document/convertTemplate';
import { changePhoto, withAvatar, withDefaultImage } from '../document/documentEdits';
import { barePhoto, photoDocument } from '../document/photoDocument';
import { readDocument } from '../document/readDocument';
import type { DraftDocument, PhotoDocument } from '../document/types';

export interface PhotoEditorParams extends ComingWorkParams {
  /** The document to open, such as a draft, or a template from which a document is created. */
  template?: PhotoDocument | PhotoDraft | TemplateBody;
  image?: PictureRecord;
  /** The photos for several pages, one each. Used if `isBatch` is set. */
  images?: PictureRecord[];
  isBatch?: boolean;
  /** The sentences that the opening screen proposes. The first is written on each new page. */
  sentences?: (SentenceRecord | undefined)[];
  /** The sentence that is written on the photo if `sentences` is empty or undefined. */
  startingSentence?: SentenceRecord;
}

export interface Page {
  document: PhotoDocument;
  /** The photo that the page was created from, and its thumbnail if there is one. Undefined for drafts. */
  picture?: PictureRecord & { thumb?: string };
  /** The user hasn't chosen any colours yet, so the texts get colours that are readable on the photo. */
  isNew?: boolean;
}

export const maxPages = 12;

export const newPage = (picture: PictureRecord, sentence?: SentenceRecord): Page => ({
  picture,
  isNew: true,
  document: photoDocument({ template: barePhoto, image: picture, sentence }),
});

export function firstPages({
  template,
  image,
  images = [],
  isBatch,
  sentences,
  startingSentence,
  publicationId,
}: PhotoEditorParams): Page[] {
  if (isBatch) return images.map((picture) => newPage(picture, sentences?.[0]));
  if (!template) return [newPage(image!, sentences?.[0] ?? startingSentence)];
  const isDraft = publicationId !== undefined;
  const { pages, ...document } = readDocument(convertTemplate(template, image), image, isDraft);
  const open = (page: PhotoDocument) => {
    const own = isDraft || !User.isLogin ? page : withAvatar(page, User.avatar);
    return { ...own, components: withOwnIds(own.components) };
  };
  if (pages) return pages.slice(0, maxPages).map((page) => ({ document: open(page) }));
  if (!image) return [{ document: open(document) }];
  return [{ picture: image, document: open(changePhoto(document, image)), isNew: !isDraft }];
}

/**
 * Combines all pages into one document. The document itself is the visible page, for code that doesn't support several
 * pages.
 */
export function draftOf(documents: PhotoDocument[], shown: number): DraftDocument {
  const draft = withDefaultImage(documents[shown]);
  return documents.length > 1 ? { ...draft, pages: documents } : draft;
}
