/** A seal: a few characters on a tinted shape, 100 by 100. */
import { Image, StyleSheet, Text, View } from 'react-native';

import { charactersOf } from '@/services/characters';
import { Fonts } from '@/services/Fonts';
import { toTraditional } from '@/services/traditionalChinese';

import { pictureSource } from '../../pictures';
import type { TagProps } from '../Markup';
import { sealLayouts } from './sealLayouts';

export function Seal({ attributes }: TagProps) {
  const { 'background-image': shape, 'tint-color': tintColor, horizontal, vertical } = attributes;
  const box = horizontal === 'true' ? styles.wide : vertical === 'true' ? styles.tall : styles.square;
  return (
    <View style={styles.seal}>
      {!!shape && (
        <Image source={pictureSource(shape)} resizeMode="contain" fadeDuration={0} style={[styles.shape, { tintColor }]} />
      )}
      <View style={[styles.box, box]}>
        <Characters {...attributes} />
      </View>
    </View>
  );
}

/** Seal characters are traditional. The seal script's own font writes simplified ones as such. */
function Characters(attributes: TagProps['attributes']) {
  const [family] = (attributes['font-family'] ?? '').split(';');
  const isSealScript = family === Fonts.getFonts().Zhuanti.family;
  const text = family && !isSealScript ? toTraditional(attributes.text ?? '') : (attributes.text ?? '');
  const layout = sealLayouts[Number(attributes.index || 0)] ?? sealLayouts[0];
  const count = charactersOf(text).length;
  const scales = isSealScript ? layout.sealScript : layout.others;
  const fontSize = Number(attributes['font-size']) * (scales[count - 1] ?? scales[3]);
  const letterSpacing = isSealScript ? -6 : -1;
  return (
    <Text
      allowFontScaling={false}
      style={[
        styles.characters,
        {
          fontFamily: family || undefined,
          fontSize,
          lineHeight: fontSize * 1.1,
          color: attributes.color,
          letterSpacing,
          paddingHorizontal: layout.padding,
          top: layout.top,
          // The space after the last character moves all of them off the middle.
          left: letterSpacing / 2,
        },
      ]}
    >
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({
  seal: { width: 100, height: 100, alignItems: 'center', justifyContent: 'center' },
  shape: { position: 'absolute', width: 100, height: 100 },
  box: { alignItems: 'center', justifyContent: 'center' },
  wide: { width: 100, height: 57 },
  tall: { width: 60, height: 110 },
  square: { width: 100, height: 100 },
  characters: { textAlign: 'center', includeFontPadding: false },
});
