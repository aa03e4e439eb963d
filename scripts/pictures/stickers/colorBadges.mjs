/** A slip of paper for each traditional colour, with its name and a seal. */
import { readFileSync } from 'node:fs';

import { cinnabar, ink, paper, vertical } from '../ink.mjs';
import { hands } from './hand.mjs';

/**
 * Read as text and not imported, so the pattern below relies on its layout: name, then color, in
 * single quotes on one line. Other entries are skipped silently, which shifts the numbers in the
 * file names of later badges.
 */
const source = readFileSync(new URL('../../../src/templates/elements/traditionalColors.ts', import.meta.url), 'utf8');

export const colorBadges = Array.from(source.matchAll(/name: '(.+?)', color: '(.+?)'/g), ([, name, color]) => {
  // Three characters at 12 take about as much height as two at 18, namely 36, which ends above the
  // seal at 91.
  const size = name.length > 2 ? 12 : 18;
  return {
    width: 40,
    height: 100,
    trim: false,
    colours: 48,
    longest: 300,
    drawing: `
      <rect width="40" height="100" rx="2" fill="${paper}"/>
      <rect x="3" y="3" width="34" height="42" rx="1" fill="${color}"/>
      ${vertical([name], 20, 50, size, { font: hands.brush, colour: ink })}
      <rect x="17" y="91" width="6" height="5" rx="1" fill="${cinnabar}"/>`,
  };
});
