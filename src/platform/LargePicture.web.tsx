import { ComingPicture } from './ComingPicture';
import type { LargePictureProps } from './LargePicture.types';

/** Browsers always draw pictures at full resolution. */
export const LargePicture = ({ pixels: _, ...props }: LargePictureProps) => <ComingPicture {...props} />;
