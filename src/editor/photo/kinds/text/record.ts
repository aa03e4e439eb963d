import type { ComponentRecord, Style } from '../../../component';

export interface TextStyle extends Style {
  fontWeight?: string;
  textAlign?: string;
  letterSpacing?: number;
  /** In font sizes. */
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
