/**
 * The style and position of a stamp as a plain record, from which both the screen and the finished picture are
 * rendered.
 */
import { Constants } from '@/services/Constants';

import type { Point } from '../layout/rotation';
import type { AlmanacLine } from './almanac';

export interface StampLook {
  /**
   * The upper left corner of the stamp, in points from that of the photo. By default it depends on the kind of stamp.
   */
  at?: Point;
  /** An index into `Constants.colors`. By default the stamp is translucent white, or black on a light photo. */
  colorStyle?: number;
  /** The width that the user has set, in points. 60 by default. */
  boxWidth: number;
  /** Whether the text is vertical. */
  isVertical?: boolean;
  taboo?: AlmanacLine;
}

export const newLook: StampLook = { boxWidth: 60 };

/** The smallest and the largest width that the user can set, in points. */
export const boxWidths = { least: 40, most: 120 };

/** Returns the factor by which the user has enlarged a stamp. */
export const growthOf = ({ boxWidth }: StampLook) => boxWidth / newLook.boxWidth;

/**
 * The photo on which stamps are placed. Its sentence is on the photo, or on white paper below (`imageStyle` 4) or
 * beside it (5).
 */
export interface StampedPhoto {
  imageStyle: number;
  width: number;
  height: number;
  /** Returns whether the photo is too light for white at the position of a stamp. */
  isLightAt?: (corner: Point) => boolean;
}

export interface StampColors {
  color: string;
  /** The colour of lines and frames. */
  lineColor: string;
}

/** The distance from the white paper at which a stamp on the photo already becomes black, in points. */
const paperEdge = 30;

export function colorsOf({ colorStyle }: StampLook, corner: Point, photo?: StampedPhoto): StampColors {
  const { x, y } = corner;
  const isOnPaper =
    (photo?.imageStyle === 4 && y >= photo.height - paperEdge) ||
    (photo?.imageStyle === 5 && x >= photo.width - paperEdge);
  if (isOnPaper || (colorStyle === undefined && photo?.isLightAt?.(corner)))
    return { color: '#000', lineColor: '#000' };
  if (colorStyle === undefined) return { color: '#ffffffcc', lineColor: '#c8c8c8cc' };
  const color = Constants.colors[colorStyle];
  return { color, lineColor: color };
}

/**
 * Returns the colour after the next tap. The first tap gives black, or the colour after black if the stamp is black
 * already.
 */
export const nextColor = ({ colorStyle }: StampLook, corner: Point, photo?: StampedPhoto) =>
  ((colorStyle ?? (photo?.isLightAt?.(corner) ? 1 : 0)) + 1) % Constants.colors.length;
