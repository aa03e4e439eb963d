import { ComingPicture } from './ComingPicture';
import type { LargePictureProps } from './LargePicture.types';

/** Browsers draw all pixels that a picture has. */
export const LargePicture = ({ pixels: _, ...props }: LargePictureProps) => <ComingPicture {...props} />;
