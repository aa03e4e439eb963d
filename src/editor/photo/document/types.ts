/**
 * The photo editor's picture document. It is plain JSON: the working draft, the draft box, published
 * works and templates carry it, so keys that nobody here knows are kept.
 */
import type { ComponentType } from 'react';

import type { CanvasRecord, PictureRecord, RendererProps, Size } from '../../component';
import type { kinds } from '../kinds/kinds';
import type { WatermarkLook } from '../kinds/watermark/record';

type RecordOf<Each> = Each extends { Component: ComponentType<RendererProps<infer Own>> } ? Own : never;

/** A record of any kind; its `type` tells which. */
export type DocumentComponent = RecordOf<(typeof kinds)[keyof typeof kinds]>;

/** The page that a template was made as, as large as it lies about the middle of a canvas of other proportions. */
export interface Composition extends Size {
  canvas: Size;
  /** The ids of the parts that reach beyond its edges. */
  beyond: string[];
}

type Position = NonNullable<DocumentComponent['position']>;

/** The size of a photo's canvas before it got other proportions, and where its components lay then, by their ids. */
export interface FirstLayout extends Size {
  /** `now`: where the other proportions have put a component. `scale`: the factor by which they have shrunk it. */
  places: Record<string, { first: Position; now: Position; scale?: number }>;
}

export interface PhotoDocument extends CanvasRecord {
  /** The first is drawn at the bottom, the last on top. */
  components: DocumentComponent[];
  version?: 'v2';
  /** Only while a template has other proportions than it was made in. */
  composition?: Composition;
  /** Only in drafts of photos, while they have other proportions than at first. */
  firstLayout?: FirstLayout;
  defaultImage?: Partial<PictureRecord>;
  preview?: string;
  watermark?: WatermarkLook;
  /** Separated by commas. */
  publish_tags?: string;
  /** Only in drafts of several pages: all of them. The document itself is the page that was on show. */
  pages?: PhotoDocument[];
}

/** As drafts and works carry it. */
export type DraftDocument = PhotoDocument & { version: 'v2' };

/** A finished page on its way to publishing. */
export interface WorksPhoto extends Partial<Size> {
  type: 'works-photo';
  uri: string;
  template?: DraftDocument;
}
