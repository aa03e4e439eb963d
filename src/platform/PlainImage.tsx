import type { PlainImageProps } from './PlainImage.types';
import { TintedImage } from './TintedImage';

/** A small picture of known size, for lists with hundreds of rows. */
export function PlainImage({ fit = 'contain', ...props }: PlainImageProps) {
  // Profile pictures are large files. If Android didn't downsample them, each would take 1.6 MB of memory.
  const resizeMethod = fit === 'cover' ? 'resize' : 'auto';
  return <TintedImage {...props} resizeMode={fit} resizeMethod={resizeMethod} fadeDuration={0} />;
}
