import type { PictureSize } from './contracts';
import type { ScaledPictureProps } from './ScaledPicture.types';

/** Lengths are points. */
export interface Shadow {
  /** How far it runs out beyond the picture's outline. */
  radius: number;
  offsetX: number;
  offsetY: number;
  /** Without one the shadow has the colours of the picture. */
  color?: string | null;
}

export interface PictureShadowProps {
  /** The picture that throws the shadow, and its size in points. */
  picture: ScaledPictureProps & { style: PictureSize };
  shadow: Shadow;
}
