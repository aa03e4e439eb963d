import { Image, type ImageURISource } from 'react-native';

import { copyAddress } from './pictureCopies';
import type { ScaledPictureProps } from './ScaledPicture.types';

/** A picture that is loaded as large as it is drawn. */
export function ScaledPicture({ source, pixels, ...props }: ScaledPictureProps) {
  const { uri } = source as ImageURISource;
  const copy = uri?.startsWith('http') ? { uri: copyAddress(uri, pixels) } : source;
  return <Image {...props} source={copy} resizeMethod="resize" fadeDuration={0} />;
}
