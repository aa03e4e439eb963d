import type { PlainImageProps } from './PlainImage.types';
import { RetriedImage } from './RetriedImage';
import { TintedImage } from './TintedImage';

/** A small picture of known size, for lists with hundreds of rows. */
export function PlainImage({ fit = 'contain', ...props }: PlainImageProps) {
  // Icons are bundled with the app, so they always load. A profile picture can replace a bundled one in the same view.
  const Picture = fit === 'contain' && typeof props.source === 'number' ? TintedImage : RetriedImage;
  // Profile pictures can be large files. If Android didn't downsample them, each would take 1.6 MB of memory.
  const resizeMethod = fit === 'cover' ? 'resize' : 'auto';
  return <Picture {...props} resizeMode={fit} resizeMethod={resizeMethod} fadeDuration={0} />;
}
