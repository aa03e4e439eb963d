import type { Ref } from 'react';

import type { PictureFormat, PictureSize } from './contracts';

/** What is done to a picture, in this order. */
export interface PictureEdit {
  /** Left and right are swapped. */
  isMirrored: boolean;
  /** Quarter turns clockwise, 0 to 3. */
  turns: number;
  /** The part that stays, in pixels of the turned picture. */
  area: PictureSize & { x: number; y: number };
  /**
   * How the colours change: a row of four numbers each for red, green and blue. They say how much the new
   * value takes of the old red, green and blue, all from 0 to 1, and what is added.
   */
  colors: readonly number[];
}

/** A picture that is ready to be drawn, upright and no larger than the machine can edit. */
export interface OpenPicture extends PictureSize {
  /** PNG when it may have transparent parts. */
  format: PictureFormat;
  full: unknown;
  /** Smaller: quick enough to be drawn again for every move of a slider. */
  preview: unknown;
}

export interface EditedPictureHandle {
  /** Makes a new file of the picture, as large as the edit's area; smaller when a phone can't change the colours of so many pixels. */
  save(edit: PictureEdit): Promise<PictureSize & { uri: string }>;
}

/** `width` and `height` are those of the drawing on the screen, which the edit's area fills. It is drawn again for a new `edit`. */
export interface EditedPictureProps extends PictureSize {
  ref?: Ref<EditedPictureHandle>;
  picture: OpenPicture;
  edit: PictureEdit;
}
