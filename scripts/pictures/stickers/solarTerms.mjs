/** The 24 solar terms: the name in a column, its typical plant or weather above it, and the seal of the season. */
import { circle, petals } from '../elements/paths.mjs';
import { at, byHand, dot, hands, ink, letters, patch } from './hand.mjs';

/**
 * The signs are drawn in this one colour because the stickers below are marked `tint: true`.
 */
const white = '#fff';
const line = (path, width = 1.8) => ink(path, width, white);
const fill = (path) => patch(path, white);

/**
 * The path starts and ends at 0 0 with its tip at 17 -4, so x and y give the stalk end and a leaf
 * can be attached to a stem by that point.
 */
const leaf = (x, y, turn, size = 1) => at(x, y, fill('M0 0C3 -6 11 -8 17 -4C13 2 6 4 0 0Z'), { turn, size });
const drop = (x, y, size = 1) => at(x, y, fill('M0 -6C3 -1 4.4 1 4.4 3.6A4.4 4.4 0 0 1 -4.4 3.6C-4.4 1 -3 -1 0 -6Z'), { size });
/**
 * One bar with barbs at both ends is turned by 0, 60 and 120 degrees, which gives six arms. A turn
 * of 180 would only repeat the first bar.
 */
const flake = (x, y, size = 1) => at(x, y, [0, 60, 120].map((turn) => `<g transform="rotate(${turn})">${line('M0 -10V10M-3 -8L0 -5L3 -8M-3 8L0 5L3 8', 1.4)}</g>`).join(''), { size });
/**
 * The rays run from 9.5 to 13 units out, clear of the disc of radius 6. They share the full circle
 * evenly: 8 rays stand 45 degrees apart.
 */
const sun = (rays) => dot(0, 0, 6, white) + Array.from({ length: rays }, (_, index) => `<g transform="rotate(${(index * 360) / rays})">${line('M0 -9.5V-13', 1.6)}</g>`).join('');
/**
 * The petals and the centre are joined into one path string, so a single fill paints both.
 */
const blossom = (x, y, size = 1, count = 5) => at(x, y, fill(petals(count, 5, 4.2, { centre: [0, 0] }) + circle(1.5, [0, 0])), { size });
/**
 * A finished string, not a function, since two signs use it. The grains sit at y -7, -1 and 5, and
 * each is drawn a second time with `flip` for the other side of the stalk.
 */
const wheat = line('M0 14V-12') + [-9, -3, 3].map((y) => leaf(0, y + 2, -35, 0.55) + at(0, 0, leaf(0, y + 2, -35, 0.55), { flip: true })).join('') + fill('M0 -18C3 -14 3 -11 0 -8C-3 -11 -3 -14 0 -18Z');

/**
 * Signs are drawn around 0 0 because the sticker moves them to 50 16: `wheat` reaches from -18 to
 * 14 and so lands between y -2 and 30, above the rules that begin at 40. The keys are the second
 * values in `terms`; a key without an entry here would pass `undefined` to `at`.
 */
const signs = {
  sprout: line('M0 14V0') + leaf(0, 2, -40) + at(0, 0, leaf(0, 4, -30, 0.8), { flip: true }),
  rain: drop(-9, 2, 0.9) + drop(0, -6) + drop(9, 4, 0.8),
  thunder: fill('M3 -14L-8 2H-1L-4 14L8 -3H1Z'),
  swallow: fill('M-15 -4C-7 -8 -2 -6 2 -3C6 -8 12 -10 17 -9C12 -5 9 -1 6 2C8 6 11 10 14 14C8 11 4 8 1 5C-2 8 -6 10 -10 11C-7 7 -5 4 -4 1C-7 0 -11 -2 -15 -4Z'),
  willow: line('M-8 -14C-6 -2 -9 6 -7 14M2 -14C5 -4 1 6 4 14M11 -14C12 -6 10 0 12 8', 1.3) + [[-8, -5, 70], [-8, 3, 80], [4, -4, 80], [3, 5, 70], [12, -3, 75]].map(([x, y, turn]) => leaf(x, y, turn, 0.45)).join(''),
  tea: line('M0 14V-4') + leaf(0, 3, -55, 0.9) + at(0, 0, leaf(0, 3, -55, 0.9), { flip: true }) + fill('M0 -15C4 -10 4 -6 0 -2C-4 -6 -4 -10 0 -15Z'),
  summer: sun(8),
  wheat,
  awn: at(-5, 0, wheat, { turn: -12, size: 0.85 }) + at(6, 0, wheat, { turn: 12, size: 0.85 }),
  longDay: sun(14),
  cicada: fill('M0 -12C5 -12 6 -8 5 -5C9 2 9 10 5 14L0 7L-5 14C-9 10 -9 2 -5 -5C-6 -8 -5 -12 0 -12Z') + dot(-6, -10, 1.6, white) + dot(6, -10, 1.6, white),
  lotus: [-52, 52, -27, 27, 0].map((turn) => at(0, 10, fill('M0 0C-6 -7 -5 -15 0 -21C5 -15 6 -7 0 0Z'), { turn, size: 0.95 })).join('') + line('M-14 13H14', 1.4),
  fallingLeaf: at(-9, 10, fill('M0 0C0 -14 8 -21 22 -21C22 -8 14 2 0 0Z')) + line('M-14 14L-8 9', 1.6),
  dew: leaf(-14, 8, -12, 1.6) + drop(8, -6, 0.85),
  moon: fill('M4 -13A14 14 0 1 0 14 6A11.5 11.5 0 0 1 4 -13Z'),
  chrysanthemum: Array.from({ length: 14 }, (_, index) => at(0, 0, fill('M0 -3C-2.2 -7 -2.2 -11 0 -14C2.2 -11 2.2 -7 0 -3Z'), { turn: (index * 360) / 14 })).join(''),
  persimmon: fill('M0 -6C9 -10 14 -3 13 3C12 10 6 13 0 13S-12 10 -13 3C-14 -3 -9 -10 0 -6Z') + line('M0 -8V-13', 2) + leaf(1, -10, -10, 0.6),
  geese: [[-11, 2, 0.8], [0, -7, 0.9], [11, 1, 0.8]].map(([x, y, size]) => at(x, y, line('M-7 -2Q-3 -5 0 0Q3 -5 7 -2', 2), { size })).join(''),
  ice: line('M-13 5L-4 -6L3 2L9 -8L14 4', 1.8) + line('M-14 11H14', 1.6),
  snow: flake(0, 0),
  heavySnow: flake(-7, -5, 0.8) + flake(8, 3, 0.9) + flake(-6, 11, 0.45),
  dumpling: fill('M-16 6C-13 -2 -7 -5 0 -5S13 -2 16 6C9 10 -9 10 -16 6Z') + line('M-12 -4C-9 -9 -6 -7 -5 -10C-3 -8 -1 -8 0 -11C1 -8 3 -8 5 -10C6 -7 9 -9 12 -4', 1.6),
  plum: line('M-14 13C-6 6 0 6 12 -12', 1.8) + blossom(-2, 3, 0.9) + blossom(8, -8, 0.75) + dot(-9, 5, 1.8, white),
  coldPlum: blossom(0, 0, 1.35),
};

/**
 * The order matters, as the position gives the sticker's number, season and font. 处暑 has index 13,
 * so it is named 14, belongs to 秋天 (13 / 6 rounded down is 2) and is set in the running hand.
 */
const terms = [
  ['立春', 'sprout'], ['雨水', 'rain'], ['惊蛰', 'thunder'], ['春分', 'swallow'], ['清明', 'willow'], ['谷雨', 'tea'],
  ['立夏', 'summer'], ['小满', 'wheat'], ['芒种', 'awn'], ['夏至', 'longDay'], ['小暑', 'cicada'], ['大暑', 'lotus'],
  ['立秋', 'fallingLeaf'], ['处暑', 'geese'], ['白露', 'dew'], ['秋分', 'moon'], ['寒露', 'chrysanthemum'], ['霜降', 'persimmon'],
  ['立冬', 'ice'], ['小雪', 'snow'], ['大雪', 'heavySnow'], ['冬至', 'dumpling'], ['小寒', 'plum'], ['大寒', 'coldPlum'],
];

/**
 * The two characters of a term stand below each other at y 74 and 112, between the rules at x 27
 * and 73. Each season covers six terms in a row.
 */
export const stickers = terms.map(([term, sign], index) => ({
  name: String(index + 1).padStart(2, '0'),
  title: term,
  words: `节气 二十四节气 ${['春天', '夏天', '秋天', '冬天'][Math.floor(index / 6)]}`,
  tint: true,
  height: 140,
  drawing: byHand(
    at(50, 16, signs[sign]) +
      [...term].map((one, row) => letters(one, 50, 74 + row * 38, 42, { font: index % 2 ? hands.running : hands.brush })).join('') +
      line('M27 40V118M73 40V118', 0.9),
    { reach: 0.8, size: 0.06 },
  ),
}));
