import type { SentenceRecord } from '@/api/sentences';

import { type ComponentRecord, newText, type Style } from '../../../component';
import type { Point } from '../../../layout/rotation';
import { randomNumber } from '../../../workbench/componentEdits';

/** Lengths of a column's spacing are counted in font sizes. */
export interface ArtTextStyle extends Style {
  fontSize: number;
  /** Somebody has chosen the colour: it stays on any ground. */
  isColored?: boolean;
  /** "left", "center", "right"; a text in columns: "vertical_left", "vertical_right". */
  textAlign?: string;
  lineHeight?: number;
  letterSpacing?: number;
  /** Of the preset. */
  index?: number;
  stroke?: string;
  strokeWidth?: number;
  /** Of a copy beside the text. */
  overlayColor?: string;
  overlayOffset?: { x: number; y: number };
  overlayOffsetX?: number;
  overlayOffsetY?: number;
  skewX?: number;
  bold?: number;
  /** A shadow's lengths are hundredths of the font size. */
  shadowRadius?: number;
  shadowColor?: string;
  shadowOffsetX?: number;
  shadowOffsetY?: number;
}

interface Standing {
  position: Point;
  style: Partial<ArtTextStyle>;
}

export type Verse = Pick<SentenceRecord, 'content' | 'author' | 'source'>;

export interface ArtTextRecord extends ComponentRecord {
  type: 'art-text';
  style: ArtTextStyle;
  data: ComponentRecord['data'] & {
    /** The verse that somebody has chosen for its words. */
    sentence?: Verse;
    /** What its words have made of it, and how it was before: other words begin from there. */
    fitted?: Standing & { before: Standing & { text?: string } };
  };
  /** It names the author of this text, after these dashes. */
  signs?: { id: string; dash: string };
}

const font = {
  id: 'Heiti SC',
  name: 'Quillet',
  family: 'Heiti SC',
  fontName: 'default',
  fontWeight: 'bold',
  weight: 0,
  isLocal: true,
  lineHeightScale: 1.2,
};

/** Lets a white text be read on a bright photo. */
export const softShadow = { shadowColor: '#00000080', shadowRadius: 12 };

export const createArtText = (name = 'art-text-'): ArtTextRecord => ({
  id: `${name}-${randomNumber()}`,
  type: 'art-text',
  name: 'art-text',
  data: { text: newText, font: { ...font } },
  style: { fontSize: 18, color: '#ffffff', textAlign: 'center' },
  containerStyle: {},
  rotate: 0,
});
