import type { ImageURISource } from 'react-native';

import { LargePicture } from './LargePicture';
import { copyAddress } from './pictureCopies';
import type { ScaledPictureProps } from './ScaledPicture.types';

/** Returns the source of a picture: for remote pictures a smaller copy that has enough pixels. */
export function scaledSource({ source, pixels }: Pick<ScaledPictureProps, 'source' | 'pixels'>) {
  const { uri } = source as ImageURISource;
  return uri?.startsWith('http') ? { uri: copyAddress(uri, pixels) } : source;
}

/** A picture that is loaded no larger than it is shown. */
export const ScaledPicture = (props: ScaledPictureProps) => (
  <LargePicture {...props} source={scaledSource(props)} resizeMethod="resize" />
);
