/** Texts at fixed places of a design box. They stand by their letters, whatever room the font asks for around them. */
import { StyleSheet } from 'react-native';
import Svg, { G, Line, Rect, Text } from 'react-native-svg';

import type { FontRecord } from '@/api/fonts';
import { SoftShadow } from '@/platform/SoftShadow';
import { charactersOf } from '@/services/characters';
import { Fonts } from '@/services/Fonts';
import { steadyLetters } from '@/templates/artText/ArtTextRenderer';

import type { Size } from '../../component';
import { contrastTo } from '../../controls/colorValue';
import { textInFont } from '../../workbench/documentFonts';

export interface PlacedText {
  text: string;
  /** The middle of its letters, or their left or right end. */
  x: number;
  /** The middle of its capitals and digits. */
  y: number;
  size: number;
  anchor?: 'start' | 'middle' | 'end';
  /** Times as high. */
  stretch?: number;
  /** Degrees, clockwise, about its place. */
  turn?: number;
  /** It lies on a filled box, and takes the shade that can be read there. */
  isOnBox?: boolean;
  /** Where it differs from the others. */
  lettering?: { fontFamily?: string; fontWeight?: 'normal' | 'bold' };
}

/** One character below the other, around this middle. */
export const column = (text: string, x: number, y: number, size: number, step: number): PlacedText[] =>
  charactersOf(text).map((character, place, all) => ({
    text: character,
    x,
    y: y + (place - (all.length - 1) / 2) * step,
    size,
  }));

/** What is written in a design box, and drawn beside it. */
export interface Writing {
  texts: PlacedText[];
  rules?: [x1: number, y1: number, x2: number, y2: number][];
  /** Filled. */
  boxes?: [x: number, y: number, width: number, height: number][];
}

interface Props extends Writing {
  /** In the units of the places. */
  box: Size;
  /** Points. */
  width: number;
  color: string;
  /** Of the rules; that of the texts when absent. */
  lineColor?: string;
  /** The system's own when absent. */
  font?: FontRecord;
  /** A breath of the opposite shade around it, for any photo. */
  hasGlow?: boolean;
}

/** From the middle of capitals, and of Chinese characters, to the line that they stand on, in font sizes. */
const toBaseline = 0.37;

export function PlacedTexts({
  texts,
  rules = [],
  boxes = [],
  box,
  width,
  color,
  lineColor = color,
  font,
  hasGlow,
}: Props) {
  const writing = (
    <G>
      {rules.map(([x1, y1, x2, y2], place) => (
        <Line key={place} x1={x1} y1={y1} x2={x2} y2={y2} stroke={lineColor} strokeWidth={1} />
      ))}
      {boxes.map(([x, y, boxWidth, boxHeight], place) => (
        <Rect key={place} x={x} y={y} width={boxWidth} height={boxHeight} fill={color} />
      ))}
      <G
        fontFamily={font?.family ?? Fonts.getDefaultFont().family}
        fontWeight={font?.fontWeight ?? 'normal'}
        {...steadyLetters}
      >
        {texts.map(({ text, x, y, size, anchor = 'middle', stretch = 1, turn = 0, isOnBox, lettering }, place) => (
          <Text
            key={place}
            y={toBaseline * size}
            fontSize={size}
            {...lettering}
            textAnchor={anchor}
            fill={isOnBox ? contrastTo(color) : color}
            transform={`translate(${x}, ${y}) rotate(${turn}) scale(1, ${stretch})`}
          >
            {textInFont(text, font)}
          </Text>
        ))}
      </G>
    </G>
  );
  return (
    <Svg
      width={width}
      height={(width * box.height) / box.width}
      viewBox={`0 0 ${box.width} ${box.height}`}
      style={styles.drawing}
    >
      {hasGlow ? (
        <SoftShadow softness={0.8} unit={width / box.width} color={contrastTo(color)} opacity={0.6} times={2}>
          {writing}
        </SoftShadow>
      ) : (
        writing
      )}
    </Svg>
  );
}

const styles = StyleSheet.create({ drawing: { overflow: 'visible', pointerEvents: 'none' } });
