import { Image, StyleSheet } from 'react-native';

/** A small picture that fills its place, for grids of hundreds. */
export function Thumbnail({ uri }: { uri: string }) {
  return <Image source={{ uri }} resizeMethod="resize" fadeDuration={0} style={StyleSheet.absoluteFill} />;
}
