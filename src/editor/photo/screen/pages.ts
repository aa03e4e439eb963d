/** The pages that the photo editor opens with. */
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
  /** A document, such as a draft's, or a template to make one from. */
  template?: PhotoDocument | PhotoDraft | TemplateBody;
  image?: PictureRecord;
  /** A page for each, when `isBatch` is set. */
  images?: PictureRecord[];
  isBatch?: boolean;
  /** The first is written on new pages. */
  sentences?: (SentenceRecord | undefined)[];
  /** Written on the first photo when the opener proposes nothing. */
  startingSentence?: SentenceRecord;
}

export interface Page {
  document: PhotoDocument;
  /** What the page was made of, with a small copy if there is one. A document that is opened again has none. */
  picture?: PictureRecord & { thumb?: string };
  /** Nobody has chosen how its words look. */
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

/** All pages as one document: whoever knows nothing of several pages finds the one that was on show. */
export function draftOf(documents: PhotoDocument[], shown: number): DraftDocument {
  const draft = withDefaultImage(documents[shown]);
  return documents.length > 1 ? { ...draft, pages: documents } : draft;
}
