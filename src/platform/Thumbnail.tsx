import { StyleSheet } from 'react-native';

import { RetriedImage } from './RetriedImage';

/** A small picture that fills its container, for grids with hundreds of pictures. */
export function Thumbnail({ uri }: { uri: string }) {
  return <RetriedImage source={{ uri }} resizeMethod="resize" fadeDuration={0} style={StyleSheet.absoluteFill} />;
}
