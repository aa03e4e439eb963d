/** A seal: a few characters on a tinted stone, 100 by 100. */
import { Image, StyleSheet, View } from 'react-native';

import { pictureSource } from '../../pictures';
import { SealText } from '../../SealText';
import type { TagProps } from '../Markup';

export function Seal({ attributes }: TagProps) {
  // Attributes are strings and may be absent. The family is what comes before the first semicolon,
  // so `Abc;` gives `Abc`, and the default '' keeps `split` from failing.
  const { 'background-image': stone, 'tint-color': tintColor, 'font-family': font = '', text, color, index } = attributes;
  // Without a stone the characters are still drawn. The stone is positioned absolutely, so it
  // takes no room from them, and it comes first so that they lie on top. An index that is no
  // number becomes 0.
  return (
    <View style={styles.seal}>
      {!!stone && (
        <Image source={pictureSource(stone)} resizeMode="contain" fadeDuration={0} style={[styles.stone, { tintColor }]} />
      )}
      <SealText text={text} family={font.split(';')[0]} color={color} shapeIndex={Number(index) || 0} size={100} />
    </View>
  );
}

const styles = StyleSheet.create({
  seal: { width: 100, height: 100 },
  stone: { position: 'absolute', width: 100, height: 100 },
});
