/** The hints for new users of the markup editor: fingers on a picture, and arrows to its buttons. */
import { brush, text } from './ink.mjs';
import { icon } from './panels.mjs';

/**
 * The same yellow marks frames and fingers, while white is left for text, arrows and the cursor.
 */
const yellow = '#FED714';
const white = '#fffffe';

/**
 * Centred on a canvas of 200 by 150: 22 units stay free at the left and right, 8 at the top and
 * bottom.
 */
const page = '<rect x="22" y="8" width="156" height="134" rx="6" fill="#fffffe" fill-opacity="0.1" stroke="#fffffe" stroke-opacity="0.5" stroke-width="1.4"/>';

const frame = (x, y, width, height) => `<rect x="${x}" y="${y}" width="${width}" height="${height}" fill="none" stroke="${yellow}" stroke-width="1.6"/>`;

/**
 * Each further ripple is 7 units wider, so two ripples have radii of 15 and 22. They overlap,
 * which makes the middle denser, and the fingertip comes last to stay on top.
 */
const finger = (x, y, ripples = 1) =>
  Array.from({ length: ripples }, (_, ripple) => `<circle cx="${x}" cy="${y}" r="${15 + ripple * 7}" fill="${yellow}" fill-opacity="0.18"/>`).join('') +
  `<circle cx="${x}" cy="${y}" r="8.5" fill="${yellow}" fill-opacity="0.6" stroke="${yellow}" stroke-width="1.6"/>`;

const line = (path, width = 2.4) =>
  `<path d="${path}" fill="none" stroke="${white}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;

const verse = (x, y, size = 24) => text('春风十里', x, y, size, { colour: white, font: brush, spacing: 2 });

const photo = '<path d="M40 118 78 66l24 30 18-20 40 42z" fill="#fffffe" fill-opacity="0.35"/><circle cx="132" cy="48" r="9" fill="#fffffe" fill-opacity="0.5"/>';

/**
 * Each entry holds width, height and drawing, and its key ends up in the picture's name. The
 * cursor in tip 2 stands at x 156, which is the right edge of the frame (44 + 112), so both must
 * move together. Tip 4 shifts the page by 50 and 25 to centre it on the larger canvas. Arrow 5 is
 * arrow 7 mirrored in a width of 130.
 */
const tips = {
  1: [200, 150, `${page}${frame(44, 46, 112, 40)}${verse(50, 75)}${finger(136, 92)}`],
  2: [200, 150, `${page}${frame(44, 46, 112, 40)}${verse(50, 75)}${line('M156 50v32M152 50h8M152 82h8', 1.8)}${finger(120, 92, 2)}`],
  3: [200, 150, `${page}<g opacity="0.35">${verse(34, 48)}</g>${frame(70, 84, 104, 38)}${verse(74, 112)}${line('M76 58C84 64 90 68 96 76M97 66l-.6 10.6-10-2', 2)}${finger(150, 122)}`],
  4: [300, 200, `<g transform="translate(50 25)">${page}${photo}${finger(76, 100)}${finger(126, 58)}${line('M62 114 50 125M51 114.5 50 125l10.5-.6M140 46l12-11M151 45.5 152 35l-10.5.6', 2)}</g>`],
  7: [130, 200, line('M92 14C100 70 86 128 40 172M40 150v24h24', 3)],
  5: [130, 200, line('M38 14C30 70 44 128 90 172M90 150v24H66', 3)],
  6: [100, 170, line('M14 156C52 140 74 92 78 24M62 42 78 22l13 22', 3)],
};

/**
 * Keys that look like integers are listed in ascending order, so tip 7 comes last here although it
 * is written before 5 and 6.
 */
export const markupHelp = [
  icon('ai_text', 24, '<path d="M4 8V5.5h9.5M8.8 5.5V19M6.3 19h5M17.6 9.6c.5 2.7 1.3 3.5 4 4-2.7.5-3.5 1.3-4 4-.5-2.7-1.3-3.5-4-4 2.7-.5 3.5-1.3 4-4zM19.4 3.2v3.2M17.8 4.8H21"/>'),
  icon('art_text', 24, '<path d="M5.5 20 10.9 6h2.2l5.4 14M8 14.8h8"/><path d="M18.8 3.4c.3 1.6.8 2.1 2.4 2.4-1.6.3-2.1.8-2.4 2.4-.3-1.6-.8-2.1-2.4-2.4 1.6-.3 2.1-.8 2.4-2.4zM4.6 6.2c.2 1.1.6 1.5 1.7 1.7-1.1.2-1.5.6-1.7 1.7-.2-1.1-.6-1.5-1.7-1.7 1.1-.2 1.5-.6 1.7-1.7z"/>'),
  ...Object.entries(tips).map(([number, [width, height, drawing]]) => ({ name: `works_help_${number}`, width, height, scales: [1, 2], colours: 48, drawing })),
];
