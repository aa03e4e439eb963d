/** The pictures of the built-in elements, one file each, with enough resolution for enlarging them. */
import { bubblePictures } from './bubbles.mjs';
import { dateFrames } from './dateFrames.mjs';
import { linePatterns } from './lines.mjs';
import { marks } from './marks.mjs';
import { sealStones } from './seals.mjs';
import { shapes } from './shapes.mjs';
import { snowflakes } from './snowflakes.mjs';

/**
 * The first matching prefix wins, so the longer 'signature-flourish' has to stay before
 * 'signature-', or the flourish would shrink from 840 to 256. Names without a match get 512.
 */
const longSide = { shadow: 200, 'line-': 750, 'date-': 600, 'signature-flourish': 840, 'new-year': 632, 'preview-': 180, 'signature-': 256 };

const sizeOf = (name) => Object.entries(longSide).find(([start]) => name.startsWith(start))?.[1] ?? 512;

export const elements = [bubblePictures, dateFrames, linePatterns, marks, sealStones, shapes, snowflakes].flat().map(
  ({ name, width, height, drawing }) => {
    // The longer side decides, and the ratio is kept: the scroll of 200 by 130 has a size of 600,
    // so the factor is 3 and the picture 600 by 390.
    const scale = sizeOf(name) / Math.max(width, height);
    return {
      name,
      folder: 'elements',
      width: Math.round(width * scale),
      height: Math.round(height * scale),
      scales: [1],
      colours: /seal$|shadow/.test(name) ? 64 : 16,
      dither: 0,
      drawing: `<g transform="scale(${scale})">${drawing}</g>`,
    };
  },
);
