/** The style presets for art texts, and the style values that each preset sets. */
import { contrastTo, plainColor } from '../../../controls/colorValue';
import type { FieldEdits } from '../../../workbench/useComponentEdits';
import type { ArtTextRecord, ArtTextStyle } from './record';

export interface ArtTextPreset {
  /** Identifies the preset in stored documents. */
  index: number;
  color: string;
  stroke?: string;
  strokeWidth?: number;
  /** The colour of a copy of the text, shifted to the lower right behind it. */
  overlayColor?: string;
  skewX?: number;
  /** The colour of a label behind the text. */
  backgroundColor?: string;
}

/** The presets in menu order. */
export const presets: ArtTextPreset[] = [
  { index: 0, color: '#FFFFFF', stroke: '#000000', strokeWidth: 30 },
  { index: 1, color: '#000000', stroke: '#FFFFFF', strokeWidth: 30 },
  { index: 20, color: '#FFFFFF', stroke: '#000000', strokeWidth: 10, overlayColor: '#000000' },
  { index: 42, color: '#fbc720', stroke: '#000000', strokeWidth: 30, skewX: -12 },
  { index: 43, color: '#FFFFFF', stroke: '#FFFFFF', skewX: -12 },
  { index: 26, color: '#FFFFFF', stroke: '#098AEE', strokeWidth: 10, overlayColor: '#03D8FF' },
  { index: 27, color: '#FFFFFF', stroke: '#FF7373', strokeWidth: 10, overlayColor: '#CF2925' },
  { index: 28, color: '#FFFFFF', stroke: '#45D77C', strokeWidth: 10, overlayColor: '#90F6A3' },
  { index: 29, color: '#FFFFFF', stroke: '#FF78C1', strokeWidth: 10, overlayColor: '#FFA3CE' },
  { index: 30, color: '#000000', backgroundColor: '#FFFFFF' },
  { index: 31, color: '#FFFFFF', backgroundColor: '#000000' },
  { index: 51, color: '#000000', backgroundColor: '#FFFFFF90' },
  { index: 52, color: '#FFFFFF', backgroundColor: '#00000090' },
  { index: 2, color: '#000000', stroke: '#FED714', strokeWidth: 10 },
  { index: 3, color: '#FFFFFF', stroke: '#EF3939', strokeWidth: 10 },
  { index: 4, color: '#FFFFFF', stroke: '#07B06A', strokeWidth: 10 },
  { index: 5, color: '#FFFFFF', stroke: '#823C15', strokeWidth: 10 },
  { index: 6, color: '#FFFFFF', stroke: '#3469FF', strokeWidth: 10 },
  { index: 7, color: '#000000', stroke: '#0FFF9C', strokeWidth: 10 },
  { index: 8, color: '#000000', stroke: '#FDFF71', strokeWidth: 10 },
  { index: 9, color: '#F1CE44', stroke: '#3B07BD', strokeWidth: 15 },
  { index: 10, color: '#FFFFFF', overlayColor: '#000000' },
  { index: 11, color: '#000000', overlayColor: '#FFFFFF' },
  { index: 12, color: '#000000', overlayColor: '#FED714' },
  { index: 13, color: '#FFFFFF', overlayColor: '#EF3939' },
  { index: 14, color: '#FFFFFF', overlayColor: '#823C15' },
  { index: 15, color: '#FFFFFF', overlayColor: '#16B875' },
  { index: 16, color: '#FFFFFF', overlayColor: '#265FFF' },
  { index: 17, color: '#000000', overlayColor: '#5622EA' },
  { index: 18, color: '#000000', overlayColor: '#EC70AA' },
  { index: 19, color: '#F1CE44', overlayColor: '#5622EA' },
  { index: 21, color: '#FFFFFF', stroke: '#000000', strokeWidth: 10, overlayColor: '#EE2525' },
  { index: 22, color: '#FFFFFF', stroke: '#000000', strokeWidth: 10, overlayColor: '#FDFF71' },
  { index: 23, color: '#FFFFFF', stroke: '#4A11ED', strokeWidth: 10, overlayColor: '#0FFF9C' },
  { index: 24, color: '#FDFF71', stroke: '#000000', strokeWidth: 10, overlayColor: '#46FFDE' },
  { index: 25, color: '#FFFFFF', stroke: '#662D17', strokeWidth: 10, overlayColor: '#F9F6B0' },
  { index: 32, color: '#FFFFFF', backgroundColor: '#EF3939' },
  { index: 33, color: '#FFFFFF', backgroundColor: '#16B875' },
  { index: 34, color: '#FFFFFF', backgroundColor: '#0D5C8F' },
  { index: 35, color: '#FFFFFF', backgroundColor: '#265FFF' },
  { index: 36, color: '#000000', backgroundColor: '#FDFF71' },
  { index: 37, color: '#000000', backgroundColor: '#FED714' },
  { index: 38, color: '#000000', backgroundColor: '#FFA3CE' },
  { index: 39, color: '#FFFFFF', backgroundColor: '#3B07BD' },
];

/** The stroke widths and offsets of `presets` are divided by this when they are applied to a text. */
const fineness = 1.5;

const noShadow = { shadowRadius: 0, shadowOffsetX: 0, shadowOffsetY: 0 };

export function presetChange({ backgroundColor, ...preset }: ArtTextPreset): FieldEdits<ArtTextRecord> {
  const { index, color, stroke = '', strokeWidth = 0, overlayColor = '', skewX = 0 } = preset;
  const offset = overlayColor ? 5 : 0;
  return {
    style: {
      index,
      color,
      stroke,
      strokeWidth: strokeWidth / fineness,
      overlayColor,
      overlayOffset: { x: offset, y: offset },
      overlayOffsetX: offset / fineness,
      overlayOffsetY: offset / fineness,
      shadowColor: '#000000',
      ...noShadow,
      skewX,
    },
    containerStyle: backgroundColor
      ? { borderWidth: 0, borderRadius: 20, borderColor: '', backgroundColor }
      : { borderWidth: 0, borderRadius: 0, borderColor: '#000', backgroundColor: 'transparent' },
  };
}

/**
 * Changes the colour of a text. If a plain text has a glow, it becomes white for dark text and black for light text, so
 * that the text is readable on any photo.
 */
export function colored(style: ArtTextStyle, { color, ...change }: Partial<ArtTextStyle>): Partial<ArtTextStyle> {
  if (!color) return change;
  const { shadowColor = '' } = style;
  const hasGlow = isPlain(style) && ['#000000', '#ffffff'].includes(plainColor(shadowColor));
  const glow = hasGlow && { shadowColor: contrastTo(color) + shadowColor.slice(7) };
  return { ...change, color, isColored: true, ...glow };
}

/** Removes the preset from a text. `plainLook` is the automatic style that new texts have, too. */
export const noPreset = (plainLook: object): FieldEdits<ArtTextRecord> => ({
  style: {
    index: undefined,
    strokeWidth: 0,
    overlayColor: '',
    overlayOffsetX: 0,
    overlayOffsetY: 0,
    shadowOffsetX: 0,
    shadowOffsetY: 0,
    skewX: 0,
    bold: 0,
    isColored: false,
    ...plainLook,
  },
  containerStyle: { borderWidth: 0, borderRadius: 0, borderColor: '', backgroundColor: 'transparent' },
});

/**
 * Whether a text has no decoration. Colour, font size and similar values don't count, because the user chooses them
 * independently of presets.
 */
export const isPlain = ({ index, strokeWidth, overlayColor, skewX, bold }: ArtTextStyle): boolean =>
  index === undefined && !strokeWidth && !overlayColor && !skewX && !bold;
