import type { PictureSize } from './contracts';
import type { ScaledPictureProps } from './ScaledPicture.types';

/** The shadow of a picture. All lengths are in points. */
export interface Shadow {
  /** How far the shadow extends beyond the picture's outline. */
  radius: number;
  offsetX: number;
  offsetY: number;
  /** Without a colour, the shadow has the colours of the picture. */
  color?: string | null;
}

export interface PictureShadowProps {
  /** The picture that casts the shadow, and its size in points. */
  picture: ScaledPictureProps & { style: PictureSize };
  shadow: Shadow;
}
