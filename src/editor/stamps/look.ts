/** What somebody has made of a stamp: a plain record, from which the screen and the finished picture are drawn. */
import { Constants } from '@/services/Constants';

import type { Point } from '../layout/rotation';
import type { AlmanacLine } from './almanac';

export interface StampLook {
  /** Its left upper corner, in points from that of the photo. Absent: where such a stamp usually lies. */
  at?: Point;
  /** Its place among the colours of stamps. Absent: white that lets a little of the photo through, black on a light photo. */
  colorStyle?: number;
  /** 60 at first. */
  boxWidth: number;
  /** Written from top to bottom. */
  isVertical?: boolean;
  taboo?: AlmanacLine;
}

export const newLook: StampLook = { boxWidth: 60 };

/** Of the width that people give to a stamp. */
export const boxWidths = { least: 40, most: 120 };

/** How many times as large as at first. */
export const growthOf = ({ boxWidth }: StampLook) => boxWidth / newLook.boxWidth;

/** The photo that stamps lie on. Its sentence stands on it, or on white paper below it (4) or beside it (5). */
export interface StampedPhoto {
  imageStyle: number;
  width: number;
  height: number;
  /** Whether white can't be read on a stamp's place. */
  isLightAt?: (corner: Point) => boolean;
}

export interface StampColors {
  color: string;
  /** Of rules and frames. */
  lineColor: string;
}

/** So near to the paper a stamp is already black. */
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

/** The first tap gives black, or the colour after it to what is black already. */
export const nextColor = ({ colorStyle }: StampLook, corner: Point, photo?: StampedPhoto) =>
  ((colorStyle ?? (photo?.isLightAt?.(corner) ? 1 : 0)) + 1) % Constants.colors.length;
