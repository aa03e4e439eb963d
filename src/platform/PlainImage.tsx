import type { PlainImageProps } from './PlainImage.types';
import { TintedImage } from './TintedImage';

/** A small picture whose size is known, for lists of hundreds of rows. */
export function PlainImage({ fit = 'contain', ...props }: PlainImageProps) {
  return <TintedImage {...props} resizeMode={fit} fadeDuration={0} />;
}
