import type { PlainImageProps } from './PlainImage.types';
import { TintedImage } from './TintedImage';

/** A small picture whose size is known, for lists of hundreds of rows. */
export function PlainImage({ fit = 'contain', ...props }: PlainImageProps) {
  // Faces come large: Android would hold 1.6 MB for each.
  const resizeMethod = fit === 'cover' ? 'resize' : 'auto';
  return <TintedImage {...props} resizeMode={fit} resizeMethod={resizeMethod} fadeDuration={0} />;
}
