import { Image, StyleSheet } from 'react-native';

/** A small picture that fills its container, for grids with hundreds of pictures. */
export function Thumbnail({ uri }: { uri: string }) {
  return <Image source={{ uri }} resizeMethod="resize" fadeDuration={0} style={StyleSheet.absoluteFill} />;
}
