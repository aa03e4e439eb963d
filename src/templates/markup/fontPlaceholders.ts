/*
 * Turns a font choice into the record of values that stand for that font in markup.
 */
import type { FontRecord } from '@/api/elements';
import { Constants } from '@/services/Constants';
import { plainFileName } from '@/services/fileNames';
import { Fonts } from '@/services/Fonts';

import type { Placeholders } from './baseData';

/** A key of the built-in fonts, or a font that was loaded. Nothing is the default font. */
export type FontValue = string | FontRecord | undefined;

export function fontPlaceholders(key: string, value: FontValue): Placeholders {
  // A record without a family counts as no choice: it becomes an empty string, which `||` turns
  // into 'default'.
  const font: FontRecord = Fonts.getFont((typeof value === 'object' && !value.family ? '' : value) || 'default');
  const { family = '', fontWeight, lineHeightScale } = font;
  const file = plainFileName(font.file);
  const isBold = fontWeight === 'bold';
  // File `a.ttf` of family `B` gives `a.ttf` in the font cache; without a file, the result is
  // `B.ttf`.
  return {
    fontScale: lineHeightScale || 1,
    lineHeightScale: lineHeightScale || 1,
    fontWeight: isBold ? 'bold' : 'normal',
    fontFile: file && !file.startsWith(family) ? `${Constants.cachePath}/fonts/${file}` : `${family}.ttf`,
    [key]: family,
  };
}
