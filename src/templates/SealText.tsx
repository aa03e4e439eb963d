/** Renders the characters of a seal, to be placed on top of the picture of its stone. */
import { StyleSheet, Text, View } from 'react-native';

import { withLastLine } from '@/platform/lastLine';
import { Fonts } from '@/services/Fonts';
import { nameToTraditional } from '@/services/traditionalChinese';

import { layOutSeal } from './elements/sealLayout';
import { usePhrases } from './usePhrases';

interface Props {
  text?: string;
  /** If the font family is undefined or empty, the system font is used. */
  family?: string;
  color?: string;
  /** The index of the stone in `shapeList`. */
  shapeIndex?: number;
  /** The width of the seal, in points. */
  size: number;
}

/**
 * Seals have traditional characters, so the text, usually a name, is converted. Text in the seal script font isn't,
 * because that font has glyphs for simplified characters, too.
 */
export function SealText({ text = '', family, color, shapeIndex = 0, size }: Props) {
  const isSealScript = Fonts.isSealScript(family);
  const isConverted = Boolean(family) && !isSealScript;
  usePhrases(isConverted);
  if (!text) return null;
  const written = isConverted ? nameToTraditional(text) : text;
  const { lines, fontSize, lineHeight, stretch, left, top } = layOutSeal(written, shapeIndex, isSealScript ? 1.9 : 1.2);
  const unit = size / 100;
  const place = [{ translateX: left * unit }, { translateY: top * unit }, { scaleX: stretch.x }, { scaleY: stretch.y }];
  // The lines are as high as any font requires, and overlap through negative margins. In lower lines, iOS shifts the
  // characters up and cuts them off.
  const room = Math.ceil(fontSize * unit);
  return (
    <View style={[styles.middle, { width: size, height: size }]}>
      <View style={[styles.middle, { transform: place }]}>
        {lines.map((line, at) => (
          <Text
            key={at}
            allowFontScaling={false}
            style={withLastLine([
              styles.text,
              {
                fontFamily: family || undefined,
                fontSize: fontSize * unit,
                lineHeight: lineHeight * unit + 2 * room,
                marginVertical: -room,
                color,
              },
            ])}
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
