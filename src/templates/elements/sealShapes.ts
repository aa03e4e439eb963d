/** The stones of seals, by their index, and how the characters are arranged on them. */
import type { ShapeChoice } from '@/api/catalogue';

/**
 * A stone that can carry a seal's characters. The flags are strings, so compare them with 'true':
 * the string 'false' is truthy. `vertical` is checked before `horizontal`, and a stone with
 * neither puts up to three characters in one line and splits longer text into two. For the layout,
 * layOutSeal reads `index`, `left` and these two flags; it calculates the font size from the
 * stone's room, not from the paddings or `fontSizeScale`.
 */
export interface SealShape extends ShapeChoice {
  /**
   * Must equal the position in `shapeList`, and `rooms` in the layout needs an entry at the same
   * position, or reading the room fails. An unknown index falls back to stone 0. Stone 8, for
   * example, has a room of 84 by 42: four characters in one line get a font size of 84/4 = 21, and
   * with a maximum stretch of 1.5 they are made 1.5 times as high, although the room would allow
   * 2.
   */
  index: number;
  /** The horizontal offset of the characters, in hundredths of the seal's width. */
  left?: number;
}

// prettier-ignore
export const shapeList: SealShape[] = [
  { index: 0, image: 'seal-0', paddingBottom: 10, paddingTop: 2, vertical: 'false', color: '#ffffff' },
  { index: 1, image: 'seal-1', paddingBottom: 10, paddingTop: 10, paddingRight: 0, vertical: 'true', color: '#ffffff', fontSizeScale: 1 },
  { index: 2, image: 'seal-2', paddingBottom: 1, paddingTop: 2, paddingRight: 0, vertical: 'false', color: '#ffffff', fontSizeScale: 1 },
  { index: 3, image: 'seal-3', paddingBottom: 10, paddingTop: 10, paddingRight: 0, vertical: 'true', color: '#ffffff', fontSizeScale: 1 },
  { index: 4, image: 'seal-4', paddingBottom: 10, paddingTop: 2, paddingRight: 0, vertical: 'false', color: '#ffffff', fontSizeScale: 1 },
  { index: 5, image: 'seal-5', paddingBottom: 10, paddingTop: 2, paddingRight: 1, vertical: 'true', color: '#ffffff', fontSizeScale: 1 },
  { index: 6, image: 'seal-6', paddingBottom: 0, paddingTop: 0, paddingRight: 1, vertical: 'true', color: '#ffffff', fontSizeScale: 1.2 },
  { index: 7, image: 'seal-7', paddingBottom: 5, paddingTop: 3, paddingRight: 1, vertical: 'true', color: '#b83f32', fontSizeScale: 1.2 },
  { index: 8, image: 'seal-8', paddingBottom: 10, paddingTop: 2, paddingRight: 1, vertical: 'false', horizontal: 'true', color: '#b83f32', fontSizeScale: 1.07 },
  { index: 9, image: 'seal-9', paddingBottom: 10, paddingTop: 2, paddingRight: 1, vertical: 'false', color: '#b83f32', fontSizeScale: 1.2 },
  { index: 10, image: 'seal-10', paddingBottom: 10, paddingTop: 2, paddingRight: 1, vertical: 'false', color: '#ffffff', fontSizeScale: 1.15 },
  { index: 11, image: 'seal-11', paddingBottom: 10, paddingTop: 10, paddingRight: 0, vertical: 'true', color: '#ffffff', fontSizeScale: 1 },
  { index: 12, image: 'seal-12', paddingBottom: 10, paddingTop: 10, paddingRight: 0, left: 2, vertical: 'true', color: '#ffffff', fontSizeScale: 1 },
  { index: 13, image: 'seal-13', paddingBottom: 10, paddingTop: 10, paddingRight: 0, left: 2, vertical: 'true', color: '#ffffff', fontSizeScale: 1 },
  { index: 14, image: 'seal-14', paddingBottom: 10, paddingTop: 10, paddingRight: 0, vertical: 'true', color: '#ffffff', fontSizeScale: 1 },
  { index: 15, image: 'seal-15', paddingBottom: 10, paddingTop: 10, paddingRight: 0, left: -2, vertical: 'true', color: '#ffffff', fontSizeScale: 1 },
];
