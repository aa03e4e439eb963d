import { StyleSheet, View } from 'react-native';

import { type ArtTextLook, ArtTextRenderer } from '../../artText/ArtTextRenderer';
import type { Alignment } from '../../artText/layout';
import { withoutAddresses } from '../cssStyle';
import type { TagProps } from '../Markup';
import { textOf } from '../tree';

interface Settings extends Omit<ArtTextLook, 'shadow'> {
  fontSize?: number;
  /** Of a smaller text that belongs to a larger one. */
  relativeFontScale?: number;
  fontFamily?: string;
  alignment?: string;
  shadowColor?: string;
  shadowRadius?: number;
  shadowOffset?: { width: number; height: number };
  shadowOpacity?: number;
}

/** From one line to the next, in font sizes. */
const lineHeight = 1.2;

const sides = { left: 'flex-start', center: 'center', right: 'flex-end' } as const;

/** The layout of the markup leaves the room that the letters need. */
const noRoom = { side: 0, top: 0, bottom: 0 };

function readSettings(json = ''): Settings {
  try {
    return withoutAddresses(JSON.parse(json)) ?? {};
  } catch {
    return {};
  }
}

/** Decorated lettering, in lines or in columns. */
export function ArtText({ attributes, nodes }: TagProps) {
  const settings = readSettings(attributes.json);
  const { fontSize: fullSize = 20, relativeFontScale = 1, fontFamily, alignment = 'center' } = settings;
  const { shadowColor, shadowRadius = 0, shadowOffset, shadowOpacity } = settings;
  const fontSize = fullSize * relativeFontScale;
  const shadow = {
    color: shadowColor,
    opacity: shadowOpacity,
    radius: (shadowRadius / 100) * fontSize,
    x: shadowOffset?.width ?? 0,
    y: shadowOffset?.height ?? 0,
  };
  const look = { ...settings, shadow: shadowRadius > 0 ? shadow : undefined };
  const shared = { look, fontFamily, fontSize, lineHeight, room: noRoom };

  const text = textOf(nodes).trim();
  if (!alignment.startsWith('vertical')) {
    return (
      <View style={{ alignItems: sides[alignment as Alignment] }}>
        <ArtTextRenderer {...shared} text={text} alignment={alignment as Alignment} />
      </View>
    );
  }
  return (
    <View style={alignment.includes('left') ? styles.fromLeft : styles.fromRight}>
      {text.split('\n').map((column, at) => (
        <ArtTextRenderer key={at} {...shared} text={column} isColumn alignment="center" />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  fromLeft: { flexDirection: 'row' },
  fromRight: { flexDirection: 'row-reverse' },
});
