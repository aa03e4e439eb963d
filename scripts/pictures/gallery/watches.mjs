/** Watches seen from above, each on its own background. */
import { around, at as onRing } from '../elements/paths.mjs';
import { colour, letters } from '../stickers/hand.mjs';
import { ground, stars, strew } from './scene.mjs';

const height = 1600;
/**
 * The parts of the watch are measured from this centre. The 800 is half of `height`, so a new
 * height needs a new y too.
 */
const [x, y] = [450, 800];

/**
 * A negative `from` starts the stroke beyond the centre, on the opposite side, which gives the
 * hands their short tails.
 */
const line = (angle, from, to, width, tone) => {
  const [start, end] = [from, to].map((reach) => onRing(angle, reach, [x, y]).map((value) => value.toFixed(1)).join(' '));
  return `<path d="M${start}L${end}" stroke="${tone}" stroke-width="${width}" stroke-linecap="round"/>`;
};

/**
 * The band runs from -40 to `height` + 40, so its outlined short ends fall outside the picture.
 */
const strap = (tone) =>
  `<rect x="${x - 160}" y="-40" width="320" height="${height + 80}" fill="${tone}" stroke="${colour.ink}" stroke-width="8"/>` +
  `<path d="M${x - 134} 0V${height}M${x + 134} 0V${height}" stroke="${colour.cream}" stroke-width="5" stroke-dasharray="26 20" opacity=".7"/>`;

/**
 * Each list starts with twelve because index 0 is the mark at the top of the dial.
 */
const numerals = {
  chinese: ['十二', '一', '二', '三', '四', '五', '六', '七', '八', '九', '十', '十一'],
  roman: ['XII', 'I', 'II', 'III', 'IIII', 'V', 'VI', 'VII', 'VIII', 'IX', 'X', 'XI'],
  plain: ['12', '1', '2', '3', '4', '5', '6', '7', '8', '9', '10', '11'],
};

/** The watch shows ten past ten, as in advertisements. */
function watch({ leather, metal, dial, ink: tone, hand = colour.coral, numbers }) {
  const hours = around(12, (angle, index) => {
    const [left, top] = onRing(angle, 222, [x, y]);
    // Without `numbers` the hours are strokes, twice as thick at index 0, 3, 6 and 9.
    return numbers
      ? letters(numerals[numbers][index], left, top + 17, 46, { colour: tone, weight: 600 })
      : line(angle, 206, 246, index % 3 === 0 ? 16 : 8, tone);
  });
  // Later shapes cover earlier ones: the case, reaching x 784, hides the inner edge of the crown,
  // which starts at 768, and the hub covers the crossing hands. Angles run clockwise from twelve,
  // so ten past ten is 10 × 30 + 5 = 305 for the hour hand and 10 × 6 = 60 for the minute hand.
  return `${strap(leather)}
    <rect x="${x + 318}" y="${y - 34}" width="58" height="68" rx="14" fill="${metal}" stroke="${colour.ink}" stroke-width="8"/>
    <circle cx="${x}" cy="${y}" r="334" fill="${metal}" stroke="${colour.ink}" stroke-width="9"/>
    <circle cx="${x}" cy="${y}" r="284" fill="${dial}" stroke="${colour.ink}" stroke-width="7"/>
    ${around(60, (angle) => line(angle, 262, 272, 3, tone)).join('')}${hours.join('')}
    ${line(305, -30, 140, 20, tone)}${line(60, -36, 182, 13, tone)}${line(190, -60, 230, 5, hand)}
    <circle cx="${x}" cy="${y}" r="17" fill="${hand}" stroke="${colour.ink}" stroke-width="5"/>`;
}

/**
 * The ground comes first in each drawing, since it would otherwise cover the watch.
 */
export const watches = {
  'study': ['书房的时间', ground(height, '#3f5a52', '#23352f') + watch({ leather: '#7d5138', metal: '#e3a83a', dial: '#f8e9c9', ink: '#33302f', numbers: 'roman' })],
  'midnight': ['夜航', ground(height, '#141b36', '#38406e') + stars(height) + watch({ leather: '#2b2f45', metal: '#a9b4c2', dial: '#1f2947', ink: '#f7d35e', numbers: undefined })],
  'hours': ['十二时辰', ground(height, '#b5483a', '#7f2b24') + watch({ leather: '#4c221b', metal: '#e9cf9f', dial: '#fffaf0', ink: '#7f2b24', hand: '#4c7867', numbers: 'chinese' })],
  'sea': ['海边慢一点', ground(height, '#a7d7e2', '#e9f3ea') + watch({ leather: '#55798c', metal: '#fffefb', dial: '#a9c8cf', ink: '#294450', numbers: 'plain' })],
  'blossom': ['花开有时', ground(height, '#f9dfe0', '#efb9bf') + strew('flower-cherry', 18, 130, { seed: 9 }) + watch({ leather: '#d98c93', metal: '#f7e3d0', dial: '#fffaf5', ink: '#80537a', numbers: undefined })],
};
