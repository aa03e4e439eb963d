/**
 * Renders decorated lettering in three layers: an offset copy, the characters with their outline and shadow, and
 * another copy that makes the strokes bolder.
 */
import { useContext, useId, useLayoutEffect, useState } from 'react';
import { StyleSheet, Text, type TextStyle, View } from 'react-native';
import { G, Text as Letters } from 'react-native-svg';

import { spokenAs } from '@/kit/spokenAs';
import { ToCome } from '@/platform/ComingPicture';
import { keptInFont } from '@/platform/fontWeight';
import { LetterDrawing } from '@/platform/LetterDrawing';
import { ShadowBelow, SoftShadow } from '@/platform/SoftShadow';
import { charactersOf } from '@/services/characters';

import { type Alignment, type ArtTextBox, layOutArtText, placeUpright, type Room } from './layout';

/** The style of decorated lettering. Widths and offsets are in hundredths of the font size. */
export interface ArtTextLook {
  color?: string;
  stroke?: string;
  strokeWidth?: number;
  overlayColor?: string;
  overlayOffset?: { x: number; y: number };
  /** The slant in degrees. Characters lean to the right if it is negative. */
  skewX?: number;
  /** How much bolder the characters are. Half of the value is added on each side of a stroke. */
  bold?: number;
  /** The lengths of the shadow are in points. */
  shadow?: { color?: string; opacity?: number; radius: number; x: number; y: number };
}

interface Lettering {
  look: ArtTextLook;
  fontFamily?: string;
  fontWeight?: TextStyle['fontWeight'];
  /** The font size and the letter spacing are in points. */
  fontSize: number;
  letterSpacing?: number;
  /** The distance between two lines, as a multiple of the font size. */
  lineHeight: number;
  /** The text is a single column from top to bottom, in which each character is a line. */
  isColumn?: boolean;
}

interface Props extends Lettering {
  text: string;
  alignment: Alignment;
  room: Room;
  /** Receives the width of the longest line in font sizes, including the letter spacing after its last character. */
  onMeasure?: (width: number) => void;
}

/**
 * Prevents browsers from aligning characters to whole pixels, which would change their spacing slightly at every size.
 */
export const steadyLetters = { textRendering: 'geometricPrecision' };

/**
 * The font size at which text is measured. The result is scaled to the actual font size, so that a change of size needs
 * no new measurement.
 */
const measuringSize = 400;

export function ArtTextRenderer({ text, alignment, room, onMeasure, ...lettering }: Props) {
  const { fontFamily, fontWeight, fontSize, letterSpacing = 0, lineHeight, isColumn } = lettering;
  const [measuredWidth, setMeasuredWidth] = useState<number>();
  const isToCome = text !== '' && measuredWidth === undefined;
  const { drawingsToCome } = useContext(ToCome);
  const id = useId();
  useLayoutEffect(() => {
    if (!isToCome) return;
    drawingsToCome.add(id);
    return () => void drawingsToCome.delete(id);
  }, [isToCome, drawingsToCome, id]);
  if (!text) return null;

  // SVG combines consecutive spaces into one, except for non-breaking spaces.
  const written = text.replaceAll(' ', '\u00a0');
  const lines = isColumn ? charactersOf(written) : written.split('\n');
  // The measured width includes letter spacing after the last character of a line.
  const textWidth = ((measuredWidth ?? 0) * fontSize) / measuringSize - letterSpacing;
  const box = layOutArtText({ lineCount: lines.length, textWidth, fontSize, lineHeight, alignment, room });
  const spacing = (letterSpacing * measuringSize) / fontSize;
  return (
    <View {...spokenAs(text)} style={{ width: box.width, height: box.height }}>
      <View aria-hidden style={styles.hidden}>
        <View style={styles.line}>
          <Text
            allowFontScaling={false}
            onLayout={({ nativeEvent: { layout } }) => {
              setMeasuredWidth(layout.width);
              onMeasure?.(layout.width / measuringSize);
            }}
            style={[styles.measured, { fontFamily, fontWeight, letterSpacing: spacing }]}
          >
            {lines.join('\n')}
          </Text>
        </View>
      </View>
      {measuredWidth !== undefined && <ArtTextDrawing {...lettering} lines={lines} box={box} />}
    </View>
  );
}

interface DrawingProps extends Lettering {
  lines: string[];
  box: ArtTextBox;
}

/** Renders the lettering in a box whose size is already known. */
export function ArtTextDrawing(props: DrawingProps) {
  const { lines, box, look, fontSize, letterSpacing = 0, lineHeight, isColumn } = props;
  const { fontFamily, fontWeight } = keptInFont(props);
  const { skewX = 0 } = look;
  // Rounded up to whole points, because browsers would otherwise start the drawing between two pixels.
  const reach = Math.ceil(reachOf(look) * fontSize);
  const spacingAtEnd = { start: 0, middle: letterSpacing / 2, end: letterSpacing }[box.anchor];
  const size = { width: box.width + 2 * reach, height: box.height + 2 * reach };
  const letters = (
    <G
      // On phones, react-native-svg caches the outlines of the characters until the text itself changes
      // (`TSpanView.java`, `RNSVGTSpan.mm`). The key forces new outlines for another font or alignment.
      key={`${fontFamily} ${fontWeight} ${box.anchor}`}
      fontFamily={fontFamily}
      fontWeight={fontWeight}
      fontSize={fontSize}
      letterSpacing={letterSpacing}
      textAnchor={box.anchor}
      {...steadyLetters}
      transform={`translate(${reach + box.x + spacingAtEnd}, ${reach + box.y}) skewX(${skewX})`}
    >
      {lines.map((line, at) => (
        <Line
          key={at}
          text={line}
          y={at * lineHeight * fontSize}
          look={look}
          fontSize={fontSize}
          isUpright={isColumn}
        />
      ))}
    </G>
  );
  return (
    <>
      {look.shadow && (
        <ShadowBelow {...softened(look.shadow)} size={size} reach={reach}>
          {letters}
        </ShadowBelow>
      )}
      <LetterDrawing size={size} reach={reach}>
        {letters}
      </LetterDrawing>
    </>
  );
}

const softened = ({ radius, ...shadow }: NonNullable<ArtTextLook['shadow']>) => ({ ...shadow, softness: radius / 2 });

/** Returns how far the drawing can extend beyond its box, as a multiple of the font size. */
function reachOf({ strokeWidth = 0, overlayOffset: { x, y } = { x: 0, y: 0 } }: ArtTextLook): number {
  return 0.5 + (strokeWidth / 2 + Math.max(Math.abs(x), Math.abs(y))) / 100;
}

interface LineProps {
  text: string;
  y: number;
  look: ArtTextLook;
  fontSize: number;
  /** The text is a single character of a vertical column. */
  isUpright?: boolean;
}

function Line({ text, y, look, fontSize, isUpright }: LineProps) {
  const { color, stroke, strokeWidth, overlayColor, overlayOffset, skewX = 0, bold, shadow } = look;
  const part = (hundredths = 0) => (hundredths / 100) * fontSize;
  // The slant shifts lower lines to the side. This offset compensates for that.
  const x = -y * Math.tan((skewX * Math.PI) / 180);
  const place = (right = 0, down = 0) =>
    isUpright
      ? placeUpright(text, x + part(right), y + part(down), fontSize)
      : { x: x + part(right), y: y + part(down), children: text };
  const outline = { strokeWidth: part(strokeWidth), strokeLinejoin: 'round' } as const;
  const hasCopy = Boolean(overlayColor && (overlayOffset?.x || overlayOffset?.y));
  const letters = <Letters {...place()} fill={color} stroke={stroke} {...outline} />;
  return (
    <>
      {hasCopy && (
        <Letters
          {...place(overlayOffset?.x, overlayOffset?.y)}
          fill={overlayColor}
          stroke={overlayColor}
          {...outline}
        />
      )}
      {shadow ? <SoftShadow {...softened(shadow)}>{letters}</SoftShadow> : letters}
      <Letters {...place()} fill={color} stroke={color} strokeWidth={part(bold)} strokeLinejoin="round" />
    </>
  );
}

const styles = StyleSheet.create({
  hidden: { position: 'absolute', width: 0, height: 0, overflow: 'hidden', opacity: 0 },
  // The container is wide enough for any line, so that no line is wrapped.
  line: { position: 'absolute', width: 100000, alignItems: 'flex-start' },
  // The height is 0, because at full height this text would need more memory on an iPhone than a photo.
  measured: { height: 0, fontSize: measuringSize },
});
