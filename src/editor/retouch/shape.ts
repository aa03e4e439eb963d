/** Calculates how a picture is rotated, mirrored and cropped. */
import type { PictureSize } from '@/platform/contracts';

import { type Frame, frameOf, mirrorFrame, turnFrame, wholeFrame } from './cropFrame';

/**
 * The proportions that the user can choose for the crop frame. `aspect` is the width divided by the height; 0 stands
 * for any proportions (`free`) or those of the picture (`original`).
 */
export const ratios = {
  free: { title: '自由', aspect: 0 },
  original: { title: '原图', aspect: 0 },
  '1:1': { title: '1:1', aspect: 1 },
  '3:4': { title: '3:4', aspect: 3 / 4 },
  '4:3': { title: '4:3', aspect: 4 / 3 },
  '9:16': { title: '9:16', aspect: 9 / 16 },
  '16:9': { title: '16:9', aspect: 16 / 9 },
};
export type Ratio = keyof typeof ratios;

export interface Shape {
  /** Whether the picture is mirrored, which happens before it is rotated. */
  isMirrored: boolean;
  /** The number of 90° rotations clockwise, 0 to 3. */
  turns: number;
  ratio: Ratio;
  /** The crop frame, in pixels of the rotated picture. */
  frame: Frame;
}

export const newShape = (picture: PictureSize): Shape => ({
  isMirrored: false,
  turns: 0,
  ratio: 'free',
  frame: wholeFrame(picture),
});

export const turnedSize = ({ width, height }: PictureSize, { turns }: Pick<Shape, 'turns'>): PictureSize =>
  turns % 2 ? { width: height, height: width } : { width, height };

/** The width of the crop frame divided by its height; undefined if the user can choose any proportions. */
export function aspectOf(picture: PictureSize, shape: Shape): number | undefined {
  if (shape.ratio === 'free') return undefined;
  const turned = turnedSize(picture, shape);
  return ratios[shape.ratio].aspect || turned.width / turned.height;
}

export function chooseRatio(picture: PictureSize, shape: Shape, ratio: Ratio): Shape {
  const chosen = { ...shape, ratio };
  const aspect = aspectOf(picture, chosen);
  return aspect ? { ...chosen, frame: frameOf(turnedSize(picture, shape), aspect) } : chosen;
}

/**
 * Rotates the picture by 90° clockwise. A crop frame without fixed proportions keeps its part of the picture. A frame
 * with fixed proportions is replaced by the largest one that fits.
 */
export function turn(picture: PictureSize, shape: Shape): Shape {
  const frame = turnFrame(shape.frame, turnedSize(picture, shape));
  const turned = { ...shape, turns: (shape.turns + 1) % 4, frame };
  return shape.ratio === 'free' ? turned : chooseRatio(picture, turned, shape.ratio);
}

/**
 * Swaps left and right as the user sees them. Since the picture is mirrored before it is rotated, the rotation is
 * inverted too.
 */
export const mirror = (picture: PictureSize, shape: Shape): Shape => ({
  ...shape,
  isMirrored: !shape.isMirrored,
  turns: (4 - shape.turns) % 4,
  frame: mirrorFrame(shape.frame, turnedSize(picture, shape)),
});
