import type { ComponentDefinition, Viewbox } from '@/api/catalogue';
import { replaceBaseData } from '@/templates/markup/baseData';

import type { Values } from './document';

/** Some drawings set their words in lines or in columns, as they are aligned. */
export const isColumn = (html: string, { align }: Values): boolean =>
  html.includes('<vertical') && (!html.includes('<span') || String(align).startsWith('vertical'));

/** Of the page's height. */
const longestColumn = 0.96;

/** Lines can be longer than the page is high. Set in columns, their words would begin above it. */
export function columnsOnPage(
  { html = '' }: ComponentDefinition,
  shown: Values,
  { height }: Partial<Viewbox> = {},
): Values {
  const most = (height || Infinity) * longestColumn;
  return isColumn(html, shown) && shown.width > most ? { ...shown, width: most } : shown;
}

/** Fonts need so much for a line, and for a letter in a column, as a multiple of their size. */
const [lineScale, columnScale] = [1.2, 1.12];

const factors = [1, 0.95, 0.9, 0.85, 0.8, 0.75, 0.7, 0.65, 0.6, 0.55, 0.5];

/**
 * Templates are made for a verse of two lines, and for a short place. What wouldn't fit there gets smaller letters,
 * until somebody chooses their size.
 */
export function fittedWords({ data = {}, html = '' }: ComponentDefinition, shown: Values): Values {
  const [name, { room = 0 }] = Object.entries(data).find(([, field]) => field.room) ?? ['', {}];
  // A place may be put together from others.
  const words = String(replaceBaseData(shown[name], shown) ?? '');
  if (!room) return {};
  const [size, gap, spacing, width] = ['size', 'lineHeight', 'letterSpacing', 'width'].map(
    (each) => Number(shown[each]) || 0,
  );
  const hasColumns = isColumn(html, shown);

  function reach(factor: number): number {
    const perLine = Math.max(Math.floor(width / (size * factor * (hasColumns ? columnScale : 1) + spacing)), 1);
    const lines = words
      .split('\n')
      .reduce((count: number, line: string) => count + Math.max(Math.ceil(line.length / perLine), 1), 0);
    return lines * (size + gap) * factor * (hasColumns ? 1 : lineScale);
  }
  const factor = factors.find((each) => reach(each) <= room) ?? factors.at(-1)!;
  return factor === 1 ? {} : { size: Math.floor(size * factor), lineHeight: Math.floor(gap * factor) };
}
