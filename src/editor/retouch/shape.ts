/** How a picture is turned, mirrored and cut. */
import type { PictureSize } from '@/platform/contracts';

import { type Frame, frameOf, mirrorFrame, turnFrame, wholeFrame } from './cropFrame';

/** Width by height; "free" lets every side go where it likes, "original" is the picture's own. */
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
  /** Before it is turned. */
  isMirrored: boolean;
  /** Quarter turns clockwise, 0 to 3. */
  turns: number;
  ratio: Ratio;
  /** In pixels of the turned picture. */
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

/** The frame's width by its height, when it keeps them. */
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

/** A quarter turn clockwise. A free frame stays on its part of the picture, one with a ratio takes it anew. */
export function turn(picture: PictureSize, shape: Shape): Shape {
  const frame = turnFrame(shape.frame, turnedSize(picture, shape));
  const turned = { ...shape, turns: (shape.turns + 1) % 4, frame };
  return shape.ratio === 'free' ? turned : chooseRatio(picture, turned, shape.ratio);
}

/** Swaps left and right as they are seen, which is another turn for a picture that lies on its side. */
export const mirror = (picture: PictureSize, shape: Shape): Shape => ({
  ...shape,
  isMirrored: !shape.isMirrored,
  turns: (4 - shape.turns) % 4,
  frame: mirrorFrame(shape.frame, turnedSize(picture, shape)),
});
