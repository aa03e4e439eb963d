import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from 'react-native';

import { withLastLine } from '@/platform/lastLine';
import { system } from '@/platform/system';
import { shadowReach, withRoom } from '@/platform/textShadow';

import { columnsOf, type VerticalCell, verticalCells } from './verticalCells';

/** The usual text styles, and some that only vertical text has. */
interface VerticalTextStyle extends TextStyle {
  /** The height of a character's cell, as a multiple of the font size. Defaults to 1.2. */
  lineHeightScale?: number;
  /** The height of a line. In vertical text, the space on each side of a column, in points. Defaults to 5. */
  lineHeight?: number;
  /**
   * Whether punctuation marks stay in the centre of their cells in vertical text. They do if this property has any
   * value.
   */
  verticalPunctuationOffset?: unknown;
}

interface Props {
  /** The text. Each line begins a new column. */
  text: string;
  /** The style of the text block. If it has a `height`, longer lines continue in further columns. */
  style?: StyleProp<ViewStyle>;
  fontStyle?: StyleProp<VerticalTextStyle>;
  /** "right" arranges the columns of the text from right to left. */
  direction?: string;
  /**
   * Widens the gaps between the columns by this factor when the text is captured in a picture that is larger than the
   * screen.
   */
  viewShotScale?: number;
  /** Wraps each character in a view that has exactly the height of the character's cell. */
  useViewWrapper?: boolean;
}

const mirror = { scaleX: -1 };

/** Text in vertical columns, as in traditional Chinese typesetting. */
export function VerticalText({ text, style, fontStyle, direction, viewShotScale, useViewWrapper }: Props) {
  const { lineHeightScale, lineHeight, verticalPunctuationOffset, ...font } = StyleSheet.flatten(fontStyle) ?? {};
  const fontSize = font.fontSize || 22;
  const height = Math.floor(fontSize * (lineHeightScale || 1.2));
  const gap = (lineHeight || 5) * (viewShotScale || 1);
  const fromRight = direction === 'right';
  const turn = fromRight ? [mirror] : [];

  const room = StyleSheet.flatten(style)?.height;
  const perColumn = typeof room === 'number' ? Math.max(1, Math.floor(room / height)) : Infinity;
  const reach = shadowReach(font);
  // Android clips text shadows on the left and right, even if the text has padding. So each character is placed between
  // two spaces.
  const aside = system.os === 'android' && reach > 0 && (
    <Text allowFontScaling={false} style={{ fontSize: reach }}>
      {'\u2003'}
    </Text>
  );
  const lines = verticalCells(text, { fontSize, fromRight, keepsMarks: verticalPunctuationOffset != null });
  const columns = lines.flatMap((cells) => columnsOf(cells, perColumn));

  function renderCell({ text, transform }: VerticalCell, index: number) {
    const look: TextStyle = { fontSize, lineHeight: height, marginHorizontal: gap, transform: [...transform, ...turn] };
    const cell = (
      <Text
        key={index}
        allowFontScaling={false}
        style={withLastLine([withRoom([font, look]), aside && { paddingLeft: 0, paddingRight: 0 }])}
      >
        {aside}
        {text}
        {aside}
      </Text>
    );
    if (!useViewWrapper) return cell;
    return (
      <View key={index} style={{ height }}>
        {cell}
      </View>
    );
  }

  return (
    <View style={[styles.block, columns.length === 1 && styles.single, style, fromRight && { transform: turn }]}>
      {columns.map((cells, index) => (
        <View key={index} style={styles.column}>
          {cells.map(renderCell)}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { flexDirection: 'row' },
  single: { justifyContent: 'center' },
  column: { alignItems: 'center' },
});
