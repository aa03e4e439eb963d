/**
 * The document of the photo editor. It is plain JSON that is stored in the working draft, the draft box, published
 * works and templates, so unknown keys must be preserved.
 */
import type { ComponentType } from 'react';

import type { CanvasRecord, PictureRecord, RendererProps, Size } from '../../component';
import type { Point } from '../../layout/rotation';
import type { kinds } from '../kinds/kinds';
import type { WatermarkLook } from '../kinds/watermark/record';

type RecordOf<Each> = Each extends { Component: ComponentType<RendererProps<infer Own>> } ? Own : never;

/** A component of any kind. `type` names the kind. */
export type DocumentComponent = RecordOf<(typeof kinds)[keyof typeof kinds]>;

/**
 * The page for which a template was designed: its size on the current canvas, in whose centre it lies. The user may
 * have changed the proportions of the canvas since.
 */
export interface Composition extends Size {
  canvas: Size;
  /** The ids of the components that stick out of the page. */
  beyond: string[];
}

type Position = NonNullable<DocumentComponent['position']>;

/**
 * The size of a photo's canvas before the user changed its proportions, and the positions of its components at that
 * time, by their ids.
 */
export interface FirstLayout extends Size {
  /**
   * The positions of each component. `first`: before the change of proportions. `now`: after it. `scale`: the factor by
   * which the component has shrunk.
   */
  places: Record<string, { first: Position; now: Position; scale?: number }>;
}

/** The layout of a page on one of the photos that it has had. Its size is that of the photo's canvas. */
export interface PhotoLayout extends Size {
  /** The position and size of the photo itself, which the user can change. */
  photo?: Point & Size;
  /**
   * The components by their ids. `scale`: the size of the component compared with that in the other layouts. `box`:
   * undefined if the user has moved the component on another photo since. `height`: the height that the component had
   * on this photo before the user changed it on another one.
   */
  places: Record<string, { scale: number; height?: number; box?: Point & Size }>;
  /** The layout that the user has seen instead, because a text had become too high for this photo. */
  shown?: PhotoLayout;
}

export interface PhotoDocument extends CanvasRecord {
  /** The components in drawing order: the first is at the bottom. */
  components: DocumentComponent[];
  version?: 'v2';
  /** The page as the template was designed. Set only while the canvas has other proportions. */
  composition?: Composition;
  /**
   * The layout before the user changed the proportions of a photo's canvas. Set only in drafts, while the proportions
   * are changed.
   */
  firstLayout?: FirstLayout;
  /**
   * The layouts on the photos that the page has had, one for each size. The first is the one in which the user has
   * changed something last. Set only in drafts.
   */
  photoLayouts?: PhotoLayout[];
  defaultImage?: Partial<PictureRecord>;
  preview?: string;
  watermark?: WatermarkLook;
  /** The tags of the work, separated by commas. */
  publish_tags?: string;
  /** All pages of a draft that has several. The document itself is the page that was visible last. */
  pages?: PhotoDocument[];
}

/** The form in which drafts and works store a document. */
export type DraftDocument = PhotoDocument & { version: 'v2' };

/** A finished page that is about to be published. */
export interface WorksPhoto extends Partial<Size> {
  type: 'works-photo';
  uri: string;
  template?: DraftDocument;
}
