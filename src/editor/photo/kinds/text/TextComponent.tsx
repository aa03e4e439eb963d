import { type TextStyle as NativeStyle, View } from 'react-native';

import { Text } from '@/kit/Text';
import { keptInFont } from '@/platform/fontWeight';
import { textShadow, withRoom } from '@/platform/textShadow';

import type { RendererProps } from '../../../component';
import { inPoints } from '../../../layout/lengths';
import { ComponentFrame } from '../../../workbench/ComponentFrame';
import { textInFont, useFont } from '../../../workbench/documentFonts';
import { useComponentEdits } from '../../../workbench/useComponentEdits';
import { type TextRecord, type TextStyle, usualPadding } from './record';
import { TextStylePanel } from './TextStylePanel';

/** Plain text in a box, which only older documents contain. */
export function TextComponent(props: RendererProps<TextRecord>) {
  const { text = '', font: chosenFont } = props.component.data;
  const { frame, style, containerStyle } = useComponentEdits(props, (panel) => <TextStylePanel {...panel} />);
  const font = useFont(chosenFont);
  const look = { ...textStyle(inPoints(style)), ...(chosenFont && { fontFamily: font.family }) };
  return (
    <ComponentFrame {...frame}>
      {/* Without a width, the box is as wide as the text. */}
      <View
        pointerEvents="none"
        style={inPoints({ padding: usualPadding, ...containerStyle, width: containerStyle.width || undefined })}
      >
        <Text style={withRoom(keptInFont(look))}>{textInFont(text, font)}</Text>
      </View>
    </ComponentFrame>
  );
}

/**
 * Converts the style of a record to React Native's. Lengths are in points; the record's line height is a multiple of
 * the font size.
 */
export function textStyle({
  lineHeight,
  textShadowOffsetX,
  textShadowOffsetY,
  ...style
}: Partial<TextStyle>): NativeStyle {
  return {
    ...(style as NativeStyle),
    ...(lineHeight && style.fontSize && { lineHeight: lineHeight * style.fontSize }),
    ...(style.textShadowRadius &&
      textShadow({
        color: style.textShadowColor,
        radius: style.textShadowRadius,
        x: textShadowOffsetX || 3,
        y: textShadowOffsetY || 3,
      })),
  };
}
