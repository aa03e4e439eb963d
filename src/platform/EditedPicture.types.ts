import type { Ref } from 'react';

import type { PictureFormat, PictureSize } from './contracts';

/** The changes to a picture, in the order in which they are applied. */
export interface PictureEdit {
  /** Whether the picture is mirrored horizontally. */
  isMirrored: boolean;
  /** The rotation in quarter turns clockwise, from 0 to 3. */
  turns: number;
  /** The crop area, in pixels of the rotated picture. */
  area: PictureSize & { x: number; y: number };
  /**
   * The colour matrix: four numbers each for the new red, green and blue. Three are factors for the old red, green and
   * blue, and the fourth is added. Colour values range from 0 to 1.
   */
  colors: readonly number[];
}

/** A picture that is ready to be edited: upright, and no larger than the device can edit. */
export interface OpenPicture extends PictureSize {
  /** The file format: PNG if the picture may have transparent parts, otherwise JPEG. */
  format: PictureFormat;
  full: unknown;
  /** A smaller copy, which re-renders fast enough while the user drags a slider. */
  preview: unknown;
}

export interface EditedPictureHandle {
  /**
   * Saves the edited picture as a new file, as large as the edit's `area`. The file is smaller if the phone can't
   * change the colours of so many pixels.
   */
  save(edit: PictureEdit): Promise<PictureSize & { uri: string }>;
}

/**
 * `width` and `height` are the size of the picture on the screen in points, which the edit's `area` fills. The picture
 * re-renders for each new `edit`.
 */
export interface EditedPictureProps extends PictureSize {
  ref?: Ref<EditedPictureHandle>;
  picture: OpenPicture;
  edit: PictureEdit;
}
