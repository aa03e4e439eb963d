/** Texts at fixed places of a design box. They stand by their letters, whatever room the font asks for around them. */
import { type TextStyle, View } from 'react-native';
import { G, Line, Rect, Text } from 'react-native-svg';

import type { FontRecord } from '@/api/fonts';
import { spokenAs } from '@/kit/spokenAs';
import { keptInFont } from '@/platform/fontWeight';
import { LetterDrawing } from '@/platform/LetterDrawing';
import { ShadowBelow, SoftShadow } from '@/platform/SoftShadow';
import { charactersOf } from '@/services/characters';
import { Fonts } from '@/services/Fonts';
import { steadyLetters } from '@/templates/artText/ArtTextRenderer';

import type { Size } from '../../component';
import { contrastTo } from '../../controls/colorValue';
import { widthOfLine } from '../../layout/wrapText';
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

/** How far texts may lie outside their box: somebody can enlarge them. */
function overhang(texts: PlacedText[], box: Size): number {
  const beyond = texts.map(({ text, x, y, size, anchor = 'middle', stretch = 1, turn = 0 }) => {
    const [length, height] = [widthOfLine(charactersOf(text)) * size, size * stretch];
    const [cos, sin] = [Math.cos, Math.sin].map((part) => Math.abs(part((turn * Math.PI) / 180)));
    const width = length * cos + height * sin;
    const start = x - { start: 0, middle: width / 2, end: width }[anchor];
    const above = (height * cos + length * sin) / 2;
    return Math.max(-start, start + width - box.width, above - y, y + above - box.height);
  });
  return Math.max(...beyond, 0);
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
  const unit = width / box.width;
  // Phones cut drawings off at their edge. In whole points: browsers begin drawings between pixels.
  const reach = Math.ceil(overhang(texts, box) * unit) + (hasGlow ? 4 : 0);
  const size = { width: width + 2 * reach, height: box.height * unit + 2 * reach };
  const { fontFamily, fontWeight } = keptInFont({
    fontFamily: font?.family ?? Fonts.getDefaultFont().family,
    fontWeight: (font?.fontWeight ?? 'normal') as TextStyle['fontWeight'],
  });
  const writing = (
    <G transform={`translate(${reach}, ${reach}) scale(${unit})`}>
      {rules.map(([x1, y1, x2, y2], place) => (
        <Line key={place} x1={x1} y1={y1} x2={x2} y2={y2} stroke={lineColor} strokeWidth={1} />
      ))}
      {boxes.map(([x, y, boxWidth, boxHeight], place) => (
        <Rect key={place} x={x} y={y} width={boxWidth} height={boxHeight} fill={color} />
      ))}
      {/* Phones keep the outline of letters until the text itself changes. */}
      <G key={`${fontFamily} ${fontWeight}`} fontFamily={fontFamily} fontWeight={fontWeight} {...steadyLetters}>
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
  const glow = { softness: 0.8, color: contrastTo(color), opacity: 0.6, times: 2 };
  return (
    <View
      {...spokenAs(texts.map(({ text }) => text).join(' '))}
      style={{ width, height: box.height * unit, pointerEvents: 'none' }}
    >
      {hasGlow && (
        <ShadowBelow {...glow} size={size} reach={reach}>
          {writing}
        </ShadowBelow>
      )}
      <LetterDrawing size={size} reach={reach}>
        {hasGlow ? (
          <SoftShadow {...glow} unit={unit}>
            {writing}
          </SoftShadow>
        ) : (
          writing
        )}
      </LetterDrawing>
    </View>
  );
}
