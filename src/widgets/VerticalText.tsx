import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from 'react-native';

import { system } from '@/platform/system';
import { shadowReach, withRoom } from '@/platform/textShadow';

import { columnsOf, type VerticalCell, verticalCells } from './verticalCells';

/** Besides the usual fields: */
interface VerticalTextStyle extends TextStyle {
  /** The height of a character's cell against its size; 1.2 when absent. */
  lineHeightScale?: number;
  /** Here the room on each side of a column; 5 when absent. */
  lineHeight?: number;
  /** With any value, sentence marks stay in the middle of their cells. */
  verticalPunctuationOffset?: unknown;
}

interface Props {
  /** Every line begins a new column. */
  text: string;
  /** Columns go on beside themselves when its height is used up. */
  style?: StyleProp<ViewStyle>;
  fontStyle?: StyleProp<VerticalTextStyle>;
  /** "right": from the right to the left. */
  direction?: string;
  /** Widens the room between columns in a picture that is drawn larger than the screen. */
  viewShotScale?: number;
  /** Every character keeps exactly to the height of its cell. */
  useViewWrapper?: boolean;
}

const mirror = { scaleX: -1 };

/** A text set in columns from top to bottom, as Chinese texts are. */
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
  // Android cuts a shadow off beside a text, whatever room it has there: each character stands between two spaces.
  const aside = system.os === 'android' && reach > 0 && (
    <Text allowFontScaling={false} style={{ fontSize: reach }}>
      {'\u2003'}
    </Text>
  );
  const lines = verticalCells(text, { fontSize, fromRight, keepsMarks: verticalPunctuationOffset != null });
  const columns = lines.flatMap((cells) => columnsOf(cells, perColumn));

  function renderCell({ text, transform }: VerticalCell, place: number) {
    const look: TextStyle = { fontSize, lineHeight: height, marginHorizontal: gap, transform: [...transform, ...turn] };
    const cell = (
      <Text
        key={place}
        allowFontScaling={false}
        style={[withRoom([font, look]), aside && { paddingLeft: 0, paddingRight: 0 }]}
      >
        {aside}
        {text}
        {aside}
      </Text>
    );
    if (!useViewWrapper) return cell;
    return (
      <View key={place} style={{ height }}>
        {cell}
      </View>
    );
  }

  return (
    <View style={[styles.block, columns.length === 1 && styles.single, style, fromRight && { transform: turn }]}>
      {columns.map((cells, place) => (
        <View key={place} style={styles.column}>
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
