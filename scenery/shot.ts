import type { Print } from './light/develop';
import { expose, type Take } from './light/expose';
import type { Negative } from './light/negative';

export interface Frame {
  width: number;
  height: number;
  /** 1 for the finished picture, less for a quick look: scales the number of rays. */
  care: number;
}

export interface Shot {
  name: string;
  title: string;
  /** What verses it suits, by the topics that verses have. */
  tags?: string;
  /** Where it lies in the photo library, the fitting place first. One that is much like another has none, and lies in the album alone. */
  categories?: string;
  /** What is to be seen, in words that somebody may look for. */
  shows?: string;
  mood?: string;
  width?: number;
  height?: number;
  take: (frame: Frame) => Negative;
  print?: Print;
}

/** Takes a picture of a built scene. `calm`: how much noise is taken out afterwards. */
export function photograph({ width, height, care }: Frame, take: Take, calm = 1): Negative {
  const samples = Math.max(4, Math.round(take.samples * care));
  return expose(width, height, { ...take, samples: samples + (samples & 1) }).calm(calm);
}
