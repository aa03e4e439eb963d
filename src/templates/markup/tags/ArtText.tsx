/** Decorated lettering: an offset copy, outlined letters with a shadow, and a pass that thickens them. */
import { useId, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import Svg, { Defs, FeDropShadow, Filter, G, Text as Letters } from 'react-native-svg';

import { charactersOf } from '@/services/characters';

import type { TagProps } from '../Markup';
import { textOf } from '../tree';

/** Widths and offsets are hundredths of the font size. */
interface Settings {
  fontSize?: number;
  /** Of a smaller text that belongs to a larger one. */
  relativeFontScale?: number;
  fontFamily?: string;
  color?: string;
  alignment?: string;
  stroke?: string;
  strokeWidth?: number;
  overlayColor?: string;
  overlayOffset?: { x: number; y: number };
  shadowColor?: string;
  shadowRadius?: number;
  shadowOffset?: { width: number; height: number };
  shadowOpacity?: number;
  /** Degrees; letters lean right with a negative slant. */
  skewX?: number;
  bold?: number;
}

/** From one line to the next, in font sizes. */
const lineAdvance = 1.2;
/** From the upper edge of a character to the line that it stands on. */
const ascent = 0.88;

function readSettings(json = ''): Settings {
  try {
    return JSON.parse(json) ?? {};
  } catch {
    return {};
  }
}

export function ArtText({ attributes, nodes }: TagProps) {
  const settings = readSettings(attributes.json);
  const { alignment = 'center' } = settings;
  const text = textOf(nodes).trim();
  if (!text) return null;
  if (!alignment.startsWith('vertical')) return <Lettering settings={settings} text={text} alignment={alignment} />;

  const columns = text.split('\n').map((line) => charactersOf(line).join('\n'));
  return (
    <View style={alignment.includes('left') ? styles.fromLeft : styles.fromRight}>
      {columns.map((column, at) => (
        <Lettering key={at} settings={settings} text={column} alignment="center" />
      ))}
    </View>
  );
}

interface LetteringProps {
  settings: Settings;
  text: string;
  alignment: string;
}

function Lettering({ settings, text, alignment }: LetteringProps) {
  const { fontSize = 20, relativeFontScale = 1, fontFamily, skewX = 0 } = settings;
  const [width, setWidth] = useState(0);
  const shadowId = useId().replace(/\W/g, '');
  const size = fontSize * relativeFontScale;
  const lines = text.split('\n');
  const height = size * (1 + (lines.length - 1) * lineAdvance);
  /** Room for what reaches out of the box. */
  const margin = size;
  const start = { left: 0, right: width }[alignment] ?? width / 2;
  const textAnchor = ({ left: 'start', right: 'end' } as const)[alignment] ?? 'middle';
  const font = { fontFamily, fontSize: size };

  return (
    <View onLayout={(event) => setWidth(event.nativeEvent.layout.width)}>
      <Text allowFontScaling={false} style={[styles.measure, font, { height, lineHeight: size * lineAdvance }]}>
        {text}
      </Text>
      {width > 0 && (
        <Svg
          width={width + 2 * margin}
          height={height + 2 * margin}
          style={[styles.drawing, { left: -margin, top: -margin }]}
        >
          <Shadow id={shadowId} settings={settings} size={size} />
          <G {...font} textAnchor={textAnchor} transform={[{ translateX: margin + start }, { translateY: margin + size * ascent }, { skewX: `${skewX}deg` }]}>
            {lines.map((line, at) => (
              <Line key={at} text={line} y={at * size * lineAdvance} settings={settings} size={size} shadowId={shadowId} />
            ))}
          </G>
        </Svg>
      )}
    </View>
  );
}

function Shadow({ id, settings, size }: { id: string; settings: Settings; size: number }) {
  const { shadowRadius = 0, shadowOffset, shadowColor, shadowOpacity = 1 } = settings;
  if (shadowRadius <= 0) return null;
  return (
    <Defs>
      <Filter id={id}>
        <FeDropShadow
          stdDeviation={((shadowRadius / 100) * size) / 2}
          dx={shadowOffset?.width}
          dy={shadowOffset?.height}
          floodColor={shadowColor}
          floodOpacity={shadowOpacity}
        />
      </Filter>
    </Defs>
  );
}

interface LineProps {
  text: string;
  y: number;
  settings: Settings;
  size: number;
  shadowId: string;
}

function Line({ text, y, settings, size, shadowId }: LineProps) {
  const { color, stroke, overlayColor, overlayOffset, skewX = 0, shadowRadius = 0 } = settings;
  const part = (hundredths = 0) => (hundredths / 100) * size;
  // The slant moves lower lines aside; this keeps them below each other.
  const x = -y * Math.tan((skewX * Math.PI) / 180);
  const outline = { strokeWidth: part(settings.strokeWidth), strokeLinejoin: 'round' } as const;
  const hasCopy = overlayColor && (overlayOffset?.x || overlayOffset?.y);
  return (
    <>
      {hasCopy && (
        <Letters x={x + part(overlayOffset?.x)} y={y + part(overlayOffset?.y)} fill={overlayColor} stroke={overlayColor} {...outline}>
          {text}
        </Letters>
      )}
      <Letters x={x} y={y} fill={color} stroke={stroke} {...outline} filter={shadowRadius > 0 ? `url(#${shadowId})` : undefined}>
        {text}
      </Letters>
      <Letters x={x} y={y} fill={color} stroke={color} strokeWidth={part(settings.bold)} strokeLinejoin="round">
        {text}
      </Letters>
    </>
  );
}

const styles = StyleSheet.create({
  measure: { opacity: 0, includeFontPadding: false },
  drawing: { position: 'absolute', pointerEvents: 'none' },
  fromLeft: { flexDirection: 'row' },
  fromRight: { flexDirection: 'row-reverse' },
});
