/**
 * The photo editor's picture document. It is plain JSON: the working draft, the draft box, published
 * works and templates contain it, so unknown keys are kept.
 */
import type { ComponentType } from 'react';

import type { CanvasRecord, PictureRecord, RendererProps, Size } from '../../component';
import type { kinds } from '../kinds/kinds';
import type { WatermarkLook } from '../kinds/watermark/record';

type RecordOf<Each> = Each extends { Component: ComponentType<RendererProps<infer Own>> } ? Own : never;

/** A component of any kind, which its `type` names. */
export type DocumentComponent = RecordOf<(typeof kinds)[keyof typeof kinds]>;

/** The page that a template was designed as, at the size at which it lies in the centre of the current canvas. */
export interface Composition extends Size {
  canvas: Size;
  /** The ids of the components that stick out of the page. */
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
  /** Only while a template has other proportions than it was designed in. */
  composition?: Composition;
  /** Only in drafts of photos, while they have other proportions than at first. */
  firstLayout?: FirstLayout;
  defaultImage?: Partial<PictureRecord>;
  preview?: string;
  watermark?: WatermarkLook;
  /** Separated by commas. */
  publish_tags?: string;
  /** Only in drafts of several pages: all of them. The document itself is the page that was visible last. */
  pages?: PhotoDocument[];
}

/** The form in which drafts and works contain it. */
export type DraftDocument = PhotoDocument & { version: 'v2' };

/** A finished page on its way to publishing. */
export interface WorksPhoto extends Partial<Size> {
  type: 'works-photo';
  uri: string;
  template?: DraftDocument;
}
