/** Icons beside a name, decorations around signatures and pictures, and previews of elements. */
import { brush, seal, stroke, text } from '../ink.mjs';
import { around, box, circle, curl, line, petals, solid, without } from './paths.mjs';

/**
 * The same white as that of the line and solid helpers, for the helpers that take a colour.
 */
const white = '#fff';

/** The flourish below an English signature, drawn as with a pen: thicker where it goes down. */
const flourish = [
  stroke([34, 128], [18, 150], [64, 152], 2.6, white),
  stroke([60, 152], [150, 150], [262, 118], 4.6, white),
  stroke([262, 118], [278, 112], [266, 108], 1.6, white),
  stroke([266, 108], [190, 116], [96, 172], 3.6, white),
  stroke([96, 172], [80, 184], [112, 178], 1.4, white),
  stroke([112, 178], [150, 168], [188, 166], 2, white),
  stroke([34, 128], [44, 112], [58, 106], 1.2, white),
].join('');

/**
 * The centre and five stamens are cut out rather than drawn, so the background shows through. Each
 * stamen runs from 10 to 24 units from the centre, pointing at the middle of a petal, which is at
 * 25.
 */
const blossom = without(
  solid(circle(6), 0.1) + around(5, (angle) => `<g transform="rotate(${angle} 50 50)">${line('M50 40V26', 3)}</g>`).join(''),
  solid(petals(5, 25, 20.5), 1),
);

/** The moon above the sea. */
const moonrise = solid(circle(17, [50, 30]), 1) + line('M10 62Q20 54 30 62T50 62T70 62T90 62M20 78Q30 70 40 78T60 78T80 78M34 93Q42 87 50 93T66 93', 6);

/**
 * Only the horizontal position varies; the heights from 2 to 48 are fixed to suit the New Year
 * picture, which is 55 high. The two ribs are gaps in the body.
 */
const lantern = (x) =>
  `<g transform="translate(${x} 0)">${line('M0 2V8M0 33V36M-3 36V45M3 36V45M0 36V48', 1.3)}${without(line('M0 9V32M-6 10C-9 16 -9 25 -6 31M6 10C9 16 9 25 6 31', 1), solid('M-7 9.5H7C16 13 16 28 7 31.5H-7C-16 28 -16 13 -7 9.5Z', 1))}</g>`;

/**
 * Turn is a horizontal factor: 1 keeps the curl as drawn and -1 mirrors the cloud.
 */
const cloud = (x, y, turn) =>
  `<g transform="translate(${x} ${y}) scale(${turn} 1)">${line(`M-14 0H12M-8 0${'C-14 0 -13 -8 -6 -7'}C-4 -13 6 -12 6 -5`, 1.3)}${line(curl([1, -5], 4, { from: 90, turns: 1.1 }), 1.1)}</g>`;

/**
 * Symmetrical about 79, half the width of 158: the lanterns at 12 and 146 and the clouds at 50 and
 * 108 each add up to 158. The line from 66 to 92 leaves a gap of 4 to the base of either cloud.
 */
const newYear =
  text('新春大吉', 79, 32, 26, { colour: white, font: brush, anchor: 'middle' }) +
  lantern(12) + lantern(146) + cloud(50, 51, 1) + cloud(108, 51, -1) + line('M66 51H92', 1.3);

/** A soft shadow, which is stretched behind a picture and visible on all sides. */
const shadow = `
  <filter id="soft"><feGaussianBlur stdDeviation="1.6"/></filter>
  <rect x="4" y="4" width="92" height="92" rx="2" fill="#fff" filter="url(#soft)"/>`;

const calendar = line(box(14, 20, 72, 68, 8), 4) + line('M14 39H86M34 11V27M66 11V27', 4) + text('八', 50, 79, 38, { colour: white, font: brush, anchor: 'middle' });
/**
 * The arc is a semicircle around the point 50, 39, which is also the centre of the ring.
 */
const pin = line('M50 90C32 68 20 54 20 39A30 30 0 0 1 80 39C80 54 68 68 50 90Z', 4) + line(circle(10, [50, 39]), 4);
/**
 * Three samples of lines: wavy, dashed, and straight with a dot. Petals at distance 0 merge into a
 * circle, here with a radius of 5.
 */
const rules = line('M10 28Q20 14 30 28T50 28T70 28T90 28', 4) + line('M10 52H26M40 52H60M74 52H90', 4) + line('M10 76H90', 4) + solid(petals(4, 0, 5, { centre: [50, 76] }), 1);

/**
 * The start of a name also selects its size in elements.mjs, so renaming can resize a picture. The
 * New Year picture gets 632 for its width of 158, a factor of 4, while the other signature
 * pictures get 256 instead of the 840 of the flourish.
 */
export const marks = [
  { name: 'signature-flourish', width: 280, height: 200, drawing: flourish },
  { name: 'signature-words', width: 160, height: 40, drawing: text('一图一句', 80, 33.5, 39, { colour: white, font: brush, anchor: 'middle' }) },
  { name: 'signature-seal', width: 100, height: 100, drawing: seal('印', 4, 4, 92, { worn: false }) },
  { name: 'signature-plum', width: 100, height: 100, drawing: blossom },
  { name: 'signature-moon', width: 100, height: 100, drawing: moonrise },
  { name: 'shadow', width: 100, height: 100, drawing: shadow },
  { name: 'preview-date', width: 100, height: 100, drawing: calendar },
  { name: 'preview-location', width: 100, height: 100, drawing: pin },
  { name: 'preview-line', width: 100, height: 100, drawing: rules },
  { name: 'new-year', width: 158, height: 55, drawing: newYear },
];
