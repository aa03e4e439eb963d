/** The characters of a seal, laid over its stone: 100 units square, of any size. */
import { StyleSheet, Text, View } from 'react-native';

import { Fonts } from '@/services/Fonts';
import { toTraditional } from '@/services/traditionalChinese';

import { layOutSeal } from './elements/sealLayout';
import { usePhrases } from './usePhrases';

interface Props {
  text?: string;
  /** Absent or empty: the system's own. */
  family?: string;
  color?: string;
  /** The stone's number in `shapeList`. */
  shapeIndex?: number;
  /** The seal's width. */
  size: number;
}

/** Seal characters are traditional. The seal script's own font writes simplified ones as such. */
export function SealText({ text = '', family, color, shapeIndex = 0, size }: Props) {
  const isSealScript = family === Fonts.getFonts().Zhuanti.family;
  const isConverted = Boolean(family) && !isSealScript;
  usePhrases(isConverted);
  if (!text) return null;
  const written = isConverted ? toTraditional(text) : text;
  const { lines, fontSize, lineHeight, stretch, left, top } = layOutSeal(written, shapeIndex, isSealScript ? 1.9 : 1.2);
  const unit = size / 100;
  const place = [{ translateX: left * unit }, { translateY: top * unit }, { scaleX: stretch.x }, { scaleY: stretch.y }];
  // Lines as high as any font asks for, over each other: in lower ones iPhones move characters up and cut them off.
  const room = Math.ceil(fontSize * unit);
  return (
    <View style={[styles.middle, { width: size, height: size }]}>
      <View style={[styles.middle, { transform: place }]}>
        {lines.map((line, at) => (
          <Text
            key={at}
            allowFontScaling={false}
            style={[
              styles.text,
              {
                fontFamily: family || undefined,
                fontSize: fontSize * unit,
                lineHeight: lineHeight * unit + 2 * room,
                marginVertical: -room,
                color,
              },
            ]}
          >
            {line}
          </Text>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  middle: { alignItems: 'center', justifyContent: 'center' },
  text: { includeFontPadding: false },
});
