import { Text, type TextStyle } from 'react-native';

import { textInFont, useFont } from '@/editor/workbench/documentFonts';
import { withLastLine } from '@/platform/lastLine';
import { withRoom } from '@/platform/textShadow';
import { charactersOf } from '@/services/characters';
import { VerticalText } from '@/widgets/VerticalText';

import type { WrittenText } from './composition';

interface Props {
  children: string;
  text: WrittenText;
  /** The font size in points, before the text's zoom factor is applied. */
  fontSize: number;
  scale: number;
  color: string;
  lineHeight?: number;
  /** For vertical text, the side on which the first column is. Undefined for horizontal text. */
  upright?: 'left' | 'right';
  /** The maximum height of the columns of vertical text, in points. */
  room?: number;
  style?: TextStyle;
}

export function Words({ children, text, fontSize, scale, color, lineHeight = 1.3, upright, room, style }: Props) {
  const font = useFont(text.font);
  const size = fontSize * text.zoom * scale;
  const lineScale = text.font?.lineHeightScale ?? 1;
  const look: TextStyle = {
    fontFamily: font.family,
    fontWeight: font.fontWeight as TextStyle['fontWeight'],
    fontSize: size,
    color: text.color ?? color,
    ...style,
  };
  const words = textInFont(children, font);
  if (upright) {
    const longest = Math.max(...words.split('\n').map((line) => charactersOf(line).length)) * size * 1.2;
    // Columns that are too high continue in another column.
    const height = room !== undefined && longest > room * scale ? room * scale : undefined;
    return (
      <VerticalText
        text={words}
        direction={upright}
        viewShotScale={scale}
        fontStyle={look}
        style={height ? { height } : undefined}
      />
    );
  }
  return (
    <Text
      allowFontScaling={false}
      style={withLastLine(withRoom([look, { lineHeight: size * lineHeight * lineScale, textAlign: text.align }]))}
    >
      {words}
    </Text>
  );
}
