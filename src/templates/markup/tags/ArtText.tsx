import { StyleSheet, View } from 'react-native';

import { withoutUnseen } from '@/services/characters';

import { type ArtTextLook, ArtTextRenderer } from '../../artText/ArtTextRenderer';
import type { Alignment } from '../../artText/layout';
import { withoutAddresses } from '../cssStyle';
import type { TagProps } from '../Markup';
import { textOf } from '../tree';

interface Settings extends Omit<ArtTextLook, 'shadow'> {
  fontSize?: number;
  /** The scale of a small text relative to the large text that it belongs to. */
  relativeFontScale?: number;
  fontFamily?: string;
  alignment?: string;
  shadowColor?: string;
  shadowRadius?: number;
  shadowOffset?: { width: number; height: number };
  shadowOpacity?: number;
}

/** The distance between two lines, as a multiple of the font size. */
const lineHeight = 1.2;

const sides = { left: 'flex-start', center: 'center', right: 'flex-end' } as const;

/** The markup around the lettering already leaves enough space for the characters. */
const noRoom = { side: 0, top: 0, bottom: 0 };

function readSettings(json = ''): Settings {
  try {
    return withoutAddresses(JSON.parse(json)) ?? {};
  } catch {
    return {};
  }
}

/** Renders decorated lettering, in lines or in vertical columns. */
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
      {withoutUnseen(text)
        .split('\n')
        .map((column, at) => (
          <ArtTextRenderer key={at} {...shared} text={column} isColumn alignment="center" />
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  fromLeft: { flexDirection: 'row' },
  fromRight: { flexDirection: 'row-reverse' },
});
