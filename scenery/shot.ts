import type { Print } from './light/develop';
import { expose, type Take } from './light/expose';
import type { Negative } from './light/negative';

export interface Frame {
  width: number;
  height: number;
  /**
   * The quality of the rendering: 1 for the finished picture, less for a quick preview. It scales the number of rays.
   */
  care: number;
}

export interface Shot {
  name: string;
  title: string;
  /** The topics of verses that suit the picture. */
  tags?: string;
  /**
   * The categories of the picture in the photo library, the main one first. Pictures that resemble another one have
   * none and are only in the album.
   */
  categories?: string;
  /** The subjects of the picture, as search terms. */
  shows?: string;
  mood?: string;
  width?: number;
  height?: number;
  take: (frame: Frame) => Negative;
  print?: Print;
}

/** Renders a scene. `calm` is the strength of the noise reduction. */
export function photograph({ width, height, care }: Frame, take: Take, calm = 1): Negative {
  const samples = Math.max(4, Math.round(take.samples * care));
  return expose(width, height, { ...take, samples: samples + (samples & 1) }).calm(calm);
}
