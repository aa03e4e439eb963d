import type { ImageURISource } from 'react-native';

import { ComingPicture } from './ComingPicture';
import { copyAddress } from './pictureCopies';
import type { ScaledPictureProps } from './ScaledPicture.types';

/** A picture that is loaded as large as it is drawn. */
export function ScaledPicture({ source, pixels, ...props }: ScaledPictureProps) {
  const { uri } = source as ImageURISource;
  const scaled = uri?.startsWith('http') ? { uri: copyAddress(uri, pixels) } : source;
  return <ComingPicture {...props} source={scaled} resizeMethod="resize" />;
}
