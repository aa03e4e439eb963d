import type { ComponentDefinition, Viewbox } from '@/api/catalogue';
import { replaceBaseData } from '@/templates/markup/baseData';

import type { Values } from './document';

/** Whether a drawing sets its text in vertical columns. In some drawings this depends on the alignment. */
export const isColumn = (html: string, { align }: Values): boolean =>
  html.includes('<vertical') && (!html.includes('<span') || String(align).startsWith('vertical'));

/** The maximum length of a column, as a fraction of the page's height. */
const longestColumn = 0.96;

/**
 * Limits the length of the columns in vertical text. Horizontal lines can be longer than the page is high; as columns,
 * they would begin above the page.
 */
export function columnsOnPage(
  { html = '' }: ComponentDefinition,
  shown: Values,
  { height }: Partial<Viewbox> = {},
): Values {
  const most = (height || Infinity) * longestColumn;
  return isColumn(html, shown) && shown.width > most ? { ...shown, width: most } : shown;
}

/** The height of a line, and of a character in a column, as multiples of the font size. */
const [lineScale, columnScale] = [1.2, 1.12];

const factors = [1, 0.95, 0.9, 0.85, 0.8, 0.75, 0.7, 0.65, 0.6, 0.55, 0.5];

/**
 * Returns a smaller font size for text that doesn't fit in its place, until the user chooses a size. Templates are
 * designed for a verse of two lines and a short place name.
 */
export function fittedWords({ data = {}, html = '' }: ComponentDefinition, shown: Values): Values {
  const [name = '', field] = Object.entries(data).find(([, { room, lines }]) => room || lines) ?? [];
  if (!field) return {};
  // The text may contain placeholders, such as a place name that consists of city and district.
  const words = String(replaceBaseData(shown[name], shown) ?? '');
  const [size, gap, spacing, width] = ['size', 'lineHeight', 'letterSpacing', 'width'].map(
    (each) => Number(shown[each]) || 0,
  );
  const hasColumns = isColumn(html, shown);
  const room = field.room || (field.lines ?? 0) * (size + gap) * lineScale;
  // A comma that doesn't fit on a line takes the character before it to the next one.
  const lengthOf = (line: string) => line.length + (field.lines ? 1 - line.replace(/[^ -~]/g, '').length / 2 : 0);

  function reach(factor: number): number {
    const perLine = Math.max(Math.floor(width / (size * factor * (hasColumns ? columnScale : 1) + spacing)), 1);
    const lines = words
      .split('\n')
      .reduce((count: number, line: string) => count + Math.max(Math.ceil(lengthOf(line) / perLine), 1), 0);
    return lines * (size + gap) * factor * (hasColumns ? 1 : lineScale);
  }
  const factor = factors.find((each) => reach(each) <= room) ?? factors.at(-1)!;
  return factor === 1 ? {} : { size: Math.floor(size * factor), lineHeight: Math.floor(gap * factor) };
}
