import { charactersOf } from '@/services/characters';

import type { ComponentRecord, Size, Style } from '../../../component';
import { widthOfLine } from '../../../layout/wrapText';

export interface TextStyle extends Style {
  fontWeight?: string;
  textAlign?: string;
  letterSpacing?: number;
  /** The line height, as a multiple of the font size. */
  lineHeight?: number;
  textShadowColor?: string;
  textShadowRadius?: number;
  textShadowOffsetX?: number;
  textShadowOffsetY?: number;
}

export interface TextRecord extends ComponentRecord {
  type: 'text';
  style: TextStyle;
}

/** The default padding around the text, in document pixels. */
export const usualPadding = 10;

/** The size of a plain text including its padding. The width and the line height are estimated. */
export function plainTextSize({ data, style, containerStyle }: TextRecord): Size {
  const { fontSize = 0, lineHeight } = style;
  const lines = (data.text ?? '').split('\n').map((line) => widthOfLine(charactersOf(line)) * fontSize);
  const padding = 2 * (containerStyle?.padding ?? usualPadding);
  return {
    width: containerStyle?.width || Math.max(...lines) + padding,
    height: lines.length * (lineHeight || 1.2) * fontSize + padding,
  };
}

/** Scales the letter spacing and the shadow. They are stored in points, so `divideLengths` doesn't scale them. */
export function scaledLetters(style: TextStyle, factor: number): Partial<TextStyle> {
  const names = ['letterSpacing', 'textShadowRadius', 'textShadowOffsetX', 'textShadowOffsetY'] as const;
  return Object.fromEntries(names.flatMap((name) => (style[name] ? [[name, style[name] * factor]] : [])));
}
