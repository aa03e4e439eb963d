import type { ImageURISource } from 'react-native';

import { LargePicture } from './LargePicture';
import { copyAddress } from './pictureCopies';
import type { ScaledPictureProps } from './ScaledPicture.types';

/** A picture that is loaded as large as it is drawn. */
export function ScaledPicture({ source, pixels, ...props }: ScaledPictureProps) {
  const { uri } = source as ImageURISource;
  const scaled = uri?.startsWith('http') ? { uri: copyAddress(uri, pixels) } : source;
  return <LargePicture {...props} source={scaled} pixels={pixels} resizeMethod="resize" />;
}
