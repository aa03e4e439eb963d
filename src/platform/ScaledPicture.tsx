import type { ImageURISource } from 'react-native';

import { LargePicture } from './LargePicture';
import { copyAddress } from './pictureCopies';
import type { ScaledPictureProps } from './ScaledPicture.types';

/** Remote pictures come as copies. */
export function scaledSource({ source, pixels }: Pick<ScaledPictureProps, 'source' | 'pixels'>) {
  const { uri } = source as ImageURISource;
  return uri?.startsWith('http') ? { uri: copyAddress(uri, pixels) } : source;
}

/** A picture that is loaded as large as it is drawn. */
export const ScaledPicture = (props: ScaledPictureProps) => (
  <LargePicture {...props} source={scaledSource(props)} resizeMethod="resize" />
);
