import type { SentenceRecord } from '@/api/sentences';

import { type ComponentRecord, newText, type Size, type Style } from '../../../component';
import type { Point } from '../../../layout/rotation';
import { randomNumber } from '../../../workbench/componentEdits';

/** The style of an art text. For vertical text, the letter spacing is in font sizes. */
export interface ArtTextStyle extends Style {
  fontSize: number;
  /** The user has chosen the colour, so it isn't adapted to the background. */
  isColored?: boolean;
  /**
   * The alignment: "left", "center" or "right"; for vertical text "vertical_left" or "vertical_right", the side of the
   * first column.
   */
  textAlign?: string;
  lineHeight?: number;
  letterSpacing?: number;
  /**
   * The line before the last one of a paragraph ends earlier if the last line would otherwise hold a single character.
   * Set when the user writes new words.
   */
  isWrappedEarly?: boolean;
  /** The `index` of the text's style preset; undefined without a preset. */
  index?: number;
  stroke?: string;
  strokeWidth?: number;
  /** The colour of a shifted copy behind the text. */
  overlayColor?: string;
  overlayOffset?: { x: number; y: number };
  overlayOffsetX?: number;
  overlayOffsetY?: number;
  skewX?: number;
  bold?: number;
  /** The lengths of the shadow are in hundredths of the font size. */
  shadowRadius?: number;
  shadowColor?: string;
  shadowOffsetX?: number;
  shadowOffsetY?: number;
}

interface Standing {
  position: Point;
  style: Partial<ArtTextStyle>;
}

/** The style values that determine the size of a text. */
export type Sizes = Pick<ArtTextStyle, 'fontSize' | 'width' | 'letterSpacing' | 'lineHeight' | 'textAlign'>;

/** A text before its size was changed. `left` and `right` are the ends of its longest line on the canvas. */
export interface Start extends Size {
  position: ComponentRecord['position'];
  style: Sizes;
  left: number;
  right: number;
}

/** From what the size and the position of a text are calculated when the user changes its style. */
export interface Tried {
  /**
   * The sizes that the user has chosen. The text is smaller where they don't fit on the canvas. The first are those of
   * the text's current direction; the second, if any, are those of the other direction.
   */
  sizes: Sizes[];
  /** The text as it was first, in each alignment that it has had. */
  starts: Start[];
  /** How much higher the text stands than calculated from `starts`, so that it doesn't cover the next text below it. */
  raised?: number;
}

export type Verse = Pick<SentenceRecord, 'content' | 'author' | 'source'>;

export interface ArtTextRecord extends ComponentRecord {
  type: 'art-text';
  style: ArtTextStyle;
  data: ComponentRecord['data'] & {
    /** The verse that the user has chosen as the text. */
    sentence?: Verse;
    /**
     * Set when new words changed the position or size of the text. `before` is the text as the user had chosen it, from
     * which the next words start.
     */
    fitted?: Standing & { before: Standing & { text?: string } };
    /** Set when the user has changed the size, the spacing or the alignment of the text. */
    tried?: Tried;
  };
  /**
   * Set if this text names the author of another text: the id of that text, and the dashes before the author's name.
   */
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

/** Makes white text readable on a light photo. */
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
