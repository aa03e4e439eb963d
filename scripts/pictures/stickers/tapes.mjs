/** Decorative tape as in diaries: slightly transparent, with torn ends. */
import { around, petals } from '../elements/paths.mjs';
import { chance } from '../ink.mjs';
import { at, colour, dot, hands, ink, letters, patch } from './hand.mjs';

/**
 * `colour.ink` is left out because its name is taken by the imported function `ink`; the patterns
 * write it in full.
 */
const { white, cream, gold, sun, ochre, brown, coral, blush, red, leaf, jade, mint, sky, blue, grey, lilac } = colour;
/**
 * The size of each tape. Many patterns below repeat 220 and 44 as plain numbers, so a change here
 * has to be carried over to them.
 */
const [long, high] = [220, 44];

/**
 * Repeats a pattern beyond the right end, and the clip path trims the excess. For a step of 14 the
 * last x is 224, which is still needed: the slanted stripes lean 13 to the left, so that one shows
 * at the bottom from 211.
 */
const steps = (step, draw, from = 0) => Array.from({ length: Math.ceil(long / step) + 1 }, (_, index) => draw(from + index * step, index)).join('');
/**
 * The middle row is shifted by half a step. `draw` gets column + row as its index, so `index % 2`
 * gives the middle row the other colour than the rows above and below it in the same column.
 */
const grid = (step, draw) => steps(step, (x, column) => [6, 22, 38].map((y, row) => draw(x + (row % 2) * (step / 2), y, column + row)).join(''));
const blossom = (fill) => patch(petals(5, 4.4, 3.8, { centre: [0, 0] }), fill) + dot(0, 0, 1.5, sun);
const leafPath = 'M0 0C2 -5 8 -6 13 -4C10 1 5 3 0 0Z';

/**
 * Each entry holds title, ground colour, pattern and an optional opacity. In `waves` one repeat is
 * 20 long, so 12 of them run from -4 to 236 and cover the tape. In `ruler` the long ticks fall on
 * every tenth step of 5, at 0, 50, 100 and so on, where the second call writes the numbers.
 */
const tapes = {
  stripes: ['斜纹胶带', cream, steps(14, (x) => patch(`M${x} 0h7L${x - 13} 44h-7Z`, coral))],
  gingham: ['格子胶带', white, steps(16, (x) => patch(`M${x} 0h8v44h-8Z`, blue, 0.45)) + [4, 20, 36].map((y) => patch(`M0 ${y}H220v8H0Z`, blue, 0.45)).join('')],
  dots: ['波点胶带', coral, grid(18, (x, y) => dot(x, y, 3.4, cream))],
  plum: ['梅花胶带', cream, grid(30, (x, y, index) => at(x, y, blossom(index % 2 ? coral : blush)))],
  leaves: ['叶子胶带', mint, grid(26, (x, y, index) => at(x, y, patch(leafPath, jade), { turn: index * 47 }))],
  waves: ['海浪胶带', blue, [8, 20, 32, 44].map((y) => ink(`M-4 ${y}${'q5 -7 10 0t10 0'.repeat(12)}`, 2, sky)).join('')],
  stars: ['星空胶带', '#3d4f66', grid(22, (x, y, index) => at(x, y, patch('M0 -6C0.7 -1.2 1.2 -0.7 6 0C1.2 0.7 0.7 1.2 0 6C-0.7 1.2 -1.2 0.7 -6 0C-1.2 -0.7 -0.7 -1.2 0 -6Z', index % 2 ? sun : white), { size: index % 3 ? 0.7 : 1 }))],
  kraft: ['牛皮纸胶带', '#c9a374', ''],
  masking: ['米色胶带', '#efe3c6', ''],
  clear: ['透明胶带', white, '', 0.42],
  citrus: ['橘子胶带', sun, grid(30, (x, y) => dot(x, y, 6.4, gold) + dot(x, y, 5.2, cream) + around(7, (turn) => at(x, y, patch('M0 -0.8L1.6 -4.4H-1.6Z', gold), { turn })).join(''))],
  clouds: ['云朵胶带', sky, grid(34, (x, y) => at(x, y, patch('M-10 4C-15 4 -15 -2 -10 -3C-9 -9 0 -10 2 -5C7 -8 12 -4 10 0C14 1 13 4 10 4Z', white)))],
  hearts: ['爱心胶带', blush, grid(22, (x, y) => at(x, y, patch('M0 5C-7 0 -6 -5 -3 -5C-1 -5 0 -3 0 -2C0 -3 1 -5 3 -5C6 -5 7 0 0 5Z', red)))],
  bamboo: ['竹叶胶带', '#e6ecd6', steps(36, (x, index) => ink(`M${x} -2V46`, 1.6, leaf) + [10, 26].map((y) => [-30, 20].map((turn) => at(x, y + (index % 2) * 8, patch('M0 0C5 -2.4 13 -2 18 0C13 2 5 2.4 0 0Z', jade), { turn })).join('')).join(''))],
  letters: ['手写胶带', cream, letters('人间有味是清欢　人间有味是清欢', 110, 30, 19, { font: hands.running, colour: brown })],
  words: ['英文胶带', '#ded3bd', letters('a day worth keeping · a day worth keeping', 110, 29, 18, { font: hands.latin, colour: colour.ink })],
  ruler: ['刻度胶带', sun, steps(5, (x, index) => ink(`M${x} 0v${index % 10 === 0 ? 20 : index % 5 === 0 ? 14 : 8}`, 1, colour.ink)) + steps(50, (x, index) => letters(String(index), x + 4, 34, 10, { font: hands.song, colour: colour.ink, anchor: 'start' }))],
  film: ['胶片胶带', '#35302e', steps(11, (x) => patch(`M${x} 4h6v5h-6ZM${x} 35h6v5h-6Z`, cream)) + steps(44, (x) => patch(`M${x} 13h39v18h-39Z`, grey, 0.8))],
  meander: ['回纹胶带', red, steps(22, (x) => ink(`M${x} 32V12H${x + 16}V27H${x + 7}V20H${x + 11}M${x} 32H${x + 22}`, 2.2, gold))],
  tea: ['茶点胶带', '#eadcc4', grid(32, (x, y, index) => at(x, y, index % 2 ? patch('M-7 -3H6C6 4 3 6 -0.5 6S-7 4 -7 -3ZM6 -2C11 -3 11 3 5 3', brown) : patch(petals(6, 4, 3, { centre: [0, 0] }), ochre) + dot(0, 0, 1.6, lilac)))],
  plaid: ['苏格兰胶带', '#a6483a', steps(26, (x) => patch(`M${x} 0h9v44h-9Z`, '#33443c', 0.55) + ink(`M${x + 17} 0V44`, 1.4, sun)) + patch('M0 8H220v9H0ZM0 30H220v7H0Z', '#33443c', 0.55) + ink('M0 23.5H220', 1.4, sun)],
};

/** The outline of a tape whose ends are either cut in a zigzag or torn. */
function outline(seed) {
  const random = chance(seed);
  // Seeds are positions plus 2, so the ends alternate: the first tape has seed 2 and is torn, the
  // second has 3 and is cut.
  const torn = seed % 2 === 0;
  const teeth = torn ? 9 : 7;
  // Lists the points of one end from top to bottom. `side` points into the tape, so the ends only
  // ever lose material: up to 5 units when torn, 3.4 at each second point of a zigzag. Nine teeth
  // make 19 points, the last exactly at the lower edge.
  const end = (x, side) => Array.from({ length: teeth * 2 + 1 }, (_, index) => [
    x + side * (torn ? random() * 5 : index % 2 ? 3.4 : 0), (index / (teeth * 2)) * high,
  ]);
  // Down the right end, then up the left one, hence `reverse`. Without it the outline would cross
  // itself; the long edges are the straight lines between the two lists.
  const points = [...end(long, -1), ...end(0, 1).reverse()];
  return `M${points.map(([x, y]) => `${x.toFixed(1)} ${y.toFixed(1)}`).join('L')}Z`;
}

/**
 * The position of a tape decides its ends, so inserting one in the middle changes all that follow.
 * The clip path has the same id in each drawing, so two of them can't be put into one SVG
 * document. The opacity belongs to the whole group: the ground doesn't show through the pattern
 * any more than it would on opaque tape.
 */
export const stickers = Object.entries(tapes).map(([name, [title, ground, pattern, opacity = 0.9]], index) => ({
  name, title, words: '胶带 手账 装饰', width: long, height: high, colours: 64,
  drawing: `
    <clipPath id="tape"><path d="${outline(index + 2)}"/></clipPath>
    <g clip-path="url(#tape)" opacity="${opacity}">
      <rect width="${long}" height="${high}" fill="${ground}"/>${pattern}
      <rect width="${long}" height="3" fill="#fff" fill-opacity="0.22"/><rect y="${high - 3}" width="${long}" height="3" fill="#000" fill-opacity="0.08"/>
      <path d="M40 0L30 44M150 0L156 44" stroke="#fff" stroke-opacity="0.2" stroke-width="2"/>
    </g>`,
}));
