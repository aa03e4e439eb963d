/**
 * Texts at fixed positions in a box, drawn as SVG. They are positioned by their visible characters, so the spacing that
 * a font adds above and below has no effect.
 */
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
  /** The horizontal position of the text: its centre, start or end, depending on `anchor`. */
  x: number;
  /** The vertical centre of the text's capitals and digits. */
  y: number;
  size: number;
  anchor?: 'start' | 'middle' | 'end';
  /** The factor by which the text is stretched vertically. */
  stretch?: number;
  /** The rotation of the text about its position, in degrees clockwise. */
  turn?: number;
  /** Set if the text is on a filled box: it is then drawn in black or white, whichever is readable there. */
  isOnBox?: boolean;
  /** Font properties that differ from those of the other texts. */
  lettering?: { fontFamily?: string; fontWeight?: 'normal' | 'bold' };
}

/** A vertical text: one character below the other, centred on x and y. */
export const column = (text: string, x: number, y: number, size: number, step: number): PlacedText[] =>
  charactersOf(text).map((character, index, all) => ({
    text: character,
    x,
    y: y + (index - (all.length - 1) / 2) * step,
    size,
  }));

/** The texts, lines and filled boxes of a design, such as a date. */
export interface Writing {
  texts: PlacedText[];
  rules?: [x1: number, y1: number, x2: number, y2: number][];
  /** The filled boxes of the design. */
  boxes?: [x: number, y: number, width: number, height: number][];
}

interface Props extends Writing {
  /** The size of the design, in the same units as the positions of its texts. */
  box: Size;
  /** The displayed width of the box, in points. */
  width: number;
  color: string;
  /** The colour of the lines; `color` by default. */
  lineColor?: string;
  /** The font of the texts; the app's default font if undefined. */
  font?: FontRecord;
  /**
   * Adds a soft glow in black or white, whichever contrasts with `color`, so that the text is readable on any photo.
   */
  hasGlow?: boolean;
}

/** The largest distance by which a text extends beyond the box: the user can enlarge texts. */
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

/** The distance from the vertical centre of capitals and Chinese characters to their baseline, in font sizes. */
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
  // Phones clip SVG drawings at their edges, so the drawing has to be larger than the box. Rounded up to whole points,
  // because browsers would otherwise position the drawing between pixels.
  const reach = Math.ceil(overhang(texts, box) * unit) + (hasGlow ? 4 : 0);
  const size = { width: width + 2 * reach, height: box.height * unit + 2 * reach };
  const { fontFamily, fontWeight } = keptInFont({
    fontFamily: font?.family ?? Fonts.getDefaultFont().family,
    fontWeight: (font?.fontWeight ?? 'normal') as TextStyle['fontWeight'],
  });
  const writing = (
    <G transform={`translate(${reach}, ${reach}) scale(${unit})`}>
      {rules.map(([x1, y1, x2, y2], index) => (
        <Line key={index} x1={x1} y1={y1} x2={x2} y2={y2} stroke={lineColor} strokeWidth={1} />
      ))}
      {boxes.map(([x, y, boxWidth, boxHeight], index) => (
        <Rect key={index} x={x} y={y} width={boxWidth} height={boxHeight} fill={color} />
      ))}
      {/* Phones cache the glyph outlines until the text itself changes, so another font needs another `key`. */}
      <G key={`${fontFamily} ${fontWeight}`} fontFamily={fontFamily} fontWeight={fontWeight} {...steadyLetters}>
        {texts.map(({ text, x, y, size, anchor = 'middle', stretch = 1, turn = 0, isOnBox, lettering }, index) => (
          <Text
            key={index}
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
