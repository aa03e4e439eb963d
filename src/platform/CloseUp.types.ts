import type { PictureSize } from './contracts';

export interface CloseUpProps {
  uri: string;
  /** The size of the file in pixels, as its sender has specified it. */
  size: PictureSize;
  /** The address of the picture that the close-up covers: the file itself or a smaller copy. */
  shown: string;
  /** The width of the picture that the close-up covers, in points. */
  width: number;
}
