/** Weather, the sun, the moon and the stars. */
import { around, at as onRing, circle } from '../elements/paths.mjs';
import { chance } from '../ink.mjs';
import { at, byHand, colour, cutOut, dot, ink, oval, patch, shape } from './hand.mjs';

/**
 * The ink colour is left out because ink is already the imported drawing function. It is read as
 * colour.ink where needed, and brown as colour.brown.
 */
const { white, cream, gold, sun, coral, red, leaf, sky, blue, grey, lilac } = colour;

/**
 * Eyes, mouth and cheeks are drawn around the origin, with the eyes 8 to either side of it. The
 * given point is therefore the middle between the eyes, not the centre of the face.
 */
const face = (x, y, size = 1) => at(x, y, dot(-8, 0, 2) + dot(8, 0, 2) + ink('M-4 3Q0 7 4 3', 1.8) + oval(-13, 4, 3, 1.9, coral, { width: 0 }) + oval(13, 4, 3, 1.9, coral, { width: 0 }), { size });
/**
 * Drawn at its place in the area, not around the origin. Callers use at to shift it by an offset,
 * such as 0, 18 to move it down.
 */
const cloud = (fill = white) => shape('M24 64C8 64 4 46 18 42C18 24 44 18 50 34C62 24 80 34 76 46C92 46 92 64 78 64Z', fill);
/**
 * Returns path data for short lines from the inner to the outer radius, so the caller picks the
 * width and colour. The inner radius must exceed that of the sun's disc to leave a gap: sunny uses
 * 34 around a disc of 27.
 */
const rays = (count, from, to) => around(count, (angle) => { const [[a, b], [c, d]] = [onRing(angle, from), onRing(angle, to)]; return `M${a.toFixed(1)} ${b.toFixed(1)}L${c.toFixed(1)} ${d.toFixed(1)}`; }).join('');
/**
 * Each drop is drawn around the origin with its tip 8 above and its round end 9 below, then moved
 * to its place.
 */
const drops = (places) => places.map(([x, y]) => at(x, y, shape('M0 -8C4 -2 5.6 1 5.6 3.4A5.6 5.6 0 0 1 -5.6 3.4C-5.6 1 -4 -2 0 -8Z', sky, 1.6))).join('');
/**
 * Dividing the outline by the size cancels the later scaling, so sparks of every size get the same
 * line. At size 3.4 the width is 0.5, which grows back to 1.7. A size of 0 has no usable width.
 */
const spark = (x, y, size, fill = sun) => at(x, y, shape('M0 -10C1.4 -2.6 2.6 -1.4 10 0C2.6 1.4 1.4 2.6 0 10C-1.4 2.6 -2.6 1.4 -10 0C-2.6 -1.4 -1.4 -2.6 0 -10Z', fill, 1.7 / size), { size });
/**
 * Three bars through the centre, turned by 60 degrees each, make the six arms. Here the stroke
 * scales along, so smaller flakes have thinner lines.
 */
const flake = (x, y, size) => at(x, y, [0, 60, 120].map((turn) => `<g transform="rotate(${turn})">${ink('M0 -10V10M-3.4 -9L0 -5.6L3.4 -9M-3.4 9L0 5.6L3.4 9', 2.2, blue)}</g>`).join(''), { size });
/** The ring of the planet. Half of it is in front of the planet, half behind it. */
const ring = `<ellipse cx="50" cy="50" rx="45" ry="12" fill="none" stroke="${colour.ink}" stroke-width="8"/><ellipse cx="50" cy="50" rx="45" ry="12" fill="none" stroke="${gold}" stroke-width="4.4"/>`;
/**
 * A long outer arc of radius 42 and a flatter inner arc of radius 34 share both tips. The tips are
 * about 63.5 apart, so the inner radius must stay above half of that or SVG enlarges it to fit.
 */
const crescent = 'M60 10A42 42 0 1 0 90 66A34 34 0 0 1 60 10Z';

/**
 * Coloured stickers, whose parts are listed from back to front. In planet, the whole ring is
 * drawn, then the planet, then the ring again, clipped to its lower half. That clip lies inside
 * the rotated group and so turns with the ring. In rainbow, the radii are 7 apart and the strokes
 * 7.4 wide, so no gaps show between the bands. In sunrise, the clip ends the sun at 62, just above
 * the first line of the sea.
 */
const cut = {
  sunny: ['晴天', '太阳', ink(rays(12, 34, 45), 5, gold) + oval(50, 50, 27, 27, sun) + face(50, 48)],
  cloudy: ['多云', '云', at(0, 6, cloud()) + face(48, 54)],
  partlyCloudy: ['晴转多云', '太阳 云', at(16, -14, ink(rays(12, 24, 31), 3.6, gold) + oval(50, 50, 19, 19, sun)) + at(0, 18, cloud()) + face(48, 66)],
  rainy: ['下雨', '雨天', at(0, -8, cloud(sky)) + face(48, 40) + drops([[26, 74], [42, 82], [58, 74], [74, 82]])],
  storm: ['雷雨', '闪电', at(0, -8, cloud(grey)) + shape('M54 48L34 74H48L42 96L68 66H53L60 48Z', sun)],
  snowy: ['下雪', '雪天 冬天', at(0, -10, cloud()) + face(48, 38) + flake(28, 74, 0.85) + flake(52, 82, 0.95) + flake(74, 72, 0.8)],
  rainbow: ['彩虹', '雨后', [[42, coral], [35, gold], [28, sun], [21, leaf], [14, sky]].map(([radius, fill]) => `<path d="M${50 - radius} 66A${radius} ${radius} 0 0 1 ${50 + radius} 66" fill="none" stroke="${fill}" stroke-width="7.4"/>`).join('') + at(-8, 46, cloud(), { size: 0.42 }) + at(68, 46, cloud(), { size: 0.42 })],
  wind: ['大风', '起风', ink('M8 36H62C76 36 76 16 62 16C54 16 52 24 58 27M8 52H82C96 52 96 74 80 72C72 70 74 62 79 62M18 68H54C66 68 66 86 54 86C48 86 46 80 50 77', 5.6, blue)],
  umbrella: ['雨伞', '雨天', ink('M50 46V84C50 94 36 94 36 84', 3.6, colour.brown) + shape('M6 50C10 20 30 10 50 10S90 20 94 50C88 42 78 42 72 50C66 42 56 42 50 50C44 42 34 42 28 50C22 42 12 42 6 50Z', coral) + ink('M50 10C36 22 30 36 28 50M50 10C64 22 70 36 72 50M50 10V4', 1.8)],
  snowman: ['雪人', '冬天 下雪', oval(50, 70, 28, 25, white) + oval(50, 34, 20, 19, white) + shape('M36 18H64L62 4H38Z', colour.ink) + ink('M30 19H70', 3.6) + dot(43, 32, 2) + dot(57, 32, 2) + shape('M50 36L66 40L50 41Z', gold, 1.4) + shape('M32 49C44 56 56 56 68 49L69 56C56 63 44 63 31 56Z', red, 1.8) + shape('M58 56L66 74L58 76L53 58Z', red, 1.8) + dot(50, 70, 2) + dot(50, 80, 2) + ink('M24 62L8 48M76 62L92 48', 2.6, colour.brown)],
  moon: ['月牙', '月亮 夜晚', shape(crescent, sun) + at(36, 56, dot(0, 0, 2) + ink('M4 10Q8 14 13 11', 1.8) + oval(-6, 8, 4, 2.6, coral, { width: 0 })) + spark(76, 22, 0.8, white) + spark(88, 40, 0.45, white)],
  fullMoon: ['满月', '月亮 中秋', oval(50, 50, 42, 42, cream) + oval(36, 36, 9, 8, sun, { width: 1.2 }) + oval(62, 30, 5, 4.6, sun, { width: 1.2 }) + oval(66, 62, 11, 10, sun, { width: 1.2 }) + oval(36, 68, 6, 5, sun, { width: 1.2 })],
  moonCloud: ['月亮和云', '夜晚 晚安', at(8, -6, shape(crescent, sun), { size: 0.86 }) + at(14, 32, cloud(lilac), { size: 0.86 }) + ink('M60 71q3 3.4 7 0M42 71q3 3.4 7 0', 1.8)],
  star: ['星星', '夜晚', shape('M50 6C54 6 62 30 65 33C68 36 94 36 95 41C96 46 75 60 74 64C73 68 82 92 78 95C74 98 54 82 50 82S26 98 22 95C18 92 27 68 26 64C25 60 4 46 5 41C6 36 32 36 35 33C38 30 46 6 50 6Z', sun) + face(50, 54)],
  shootingStar: ['流星', '许愿 夜晚', ink('M8 14L50 46M24 8L58 34M6 34L44 58', 3.6, gold) + at(66, 62, shape('M0 -28L8 -9L28 -8L13 5L18 25L0 14L-18 25L-13 5L-28 -8L-8 -9Z', sun), { turn: 20 })],
  planet: ['星球', '宇宙 太空', `<g transform="rotate(-20 50 50)">${ring}</g>` + oval(50, 50, 27, 27, coral) + `<clipPath id="front"><path d="M-20 50H120V110H-20Z"/></clipPath><g transform="rotate(-20 50 50)"><g clip-path="url(#front)">${ring}</g></g>` + spark(84, 12, 0.7) + spark(14, 22, 0.5)],
  sparkles: ['闪闪', '星光 发光', spark(42, 54, 3.4) + spark(78, 24, 1.7) + spark(80, 78, 1.2, gold)],
  sunrise: ['日出', '早晨 大海', `<clipPath id="rise"><rect x="0" y="0" width="100" height="62"/></clipPath><g clip-path="url(#rise)">${ink(rays(16, 30, 40).replaceAll('M', 'M'), 4, gold)}${oval(50, 50, 23, 23, coral)}</g>` + ink('M6 64H94M18 75H82M32 86H68', 3.6, blue)],
};

/** Returns a sticker that is drawn in white, so that it can be tinted. */
const w = (drawn) => byHand(drawn, { reach: 0.8 });
const fillWhite = (path) => patch(path, '#fff');
/**
 * A four-pointed star that reaches 10 units from the origin, so the size given to at sets its
 * radius: 0.5 gives 5.
 */
const starPath = 'M0 -10C1 -2 2 -1 10 0C2 1 1 2 0 10C-1 2 -2 1 -10 0C-2 -1 -1 -2 0 -10Z';
/** Distributes a drawing over the whole area without overlaps. */
function spread(seed, draw, [across, down] = [9, 6]) {
  // Each cell takes its x, y and part from this generator in that order, before draw is called.
  // Changing the order or the grid rearranges the whole picture.
  const random = chance(seed);
  // Divides an area of 130 by 90 into cells and places one item at a random point in each, which
  // avoids large gaps and clusters. With 9 by 6 cells, index 10 falls in the second column and
  // second row, so x lies between about 14.4 and 28.9 and y between 15 and 30.
  return Array.from({ length: across * down }, (_, index) => draw(((index % across) + random()) * (130 / across), (Math.floor(index / across) + random()) * (90 / down), random(), index)).join('');
}
/**
 * Every third item is a pointed star with a radius of 2.5 to 7.5, and the others are dots of 0.7
 * to 1.6. The dots keep size 1 because their radius already varies.
 */
const starField = (seed) => spread(seed, (x, y, part, index) => at(x, y, index % 3 ? dot(0, 0, 0.7 + part * 0.9, '#fff') : fillWhite(starPath), { size: index % 3 ? 1 : 0.25 + part * 0.5 }));

/**
 * White drawings for the wider area. In constellation, the points of the line are listed again for
 * the stars, so both need the same change. In moonPhases, the sweep flag of the second arc decides
 * whether it cuts into the half disc for a crescent or bulges outwards for a fuller moon. The
 * empty path keeps the indexes aligned, since the full moon in the middle is a dot and needs no
 * outline either.
 */
const plain = {
  constellation: ['北斗七星', '星座 夜空', w(ink('M6 30L30 20L50 30L70 42L76 66L106 72L114 46L70 42', 0.9, '#fff') + [[6, 30], [30, 20], [50, 30], [70, 42], [76, 66], [106, 72], [114, 46]].map(([x, y], index) => at(x, y, fillWhite(starPath), { size: index % 2 ? 0.6 : 0.8 })).join(''))],
  starField: ['星空', '夜空 星星', starField(8)],
  snowfall: ['飘雪', '下雪 冬天', spread(11, (x, y, part) => dot(x, y, 0.8 + part * 2.4, '#fff', 1 - part * 0.5), [8, 6])],
  rainfall: ['细雨', '下雨', spread(3, (x, y, part) => ink(`M${x.toFixed(1)} ${y.toFixed(1)}l${-2 - part * 3} ${8 + part * 12}`, 1, '#fff'), [8, 5])],
  moonPhases: ['月相', '月亮 阴晴圆缺', [0, 1, 2, 3, 4].map((index) => at(14 + index * 26, 50, index === 2 ? dot(0, 0, 10, '#fff') : fillWhite([`M0 -10A10 10 0 0 1 0 10A14 14 0 0 0 0 -10Z`, `M0 -10A10 10 0 0 1 0 10A18 18 0 0 1 0 -10Z`, '', `M0 -10A10 10 0 0 0 0 10A18 18 0 0 0 0 -10Z`, `M0 -10A10 10 0 0 0 0 10A14 14 0 0 1 0 -10Z`][index]))).join('') + ink(circle(10, [14, 50]) + circle(10, [40, 50]) + circle(10, [92, 50]) + circle(10, [118, 50]), 0.8, '#fff')],
  ringMoon: ['圆月', '月亮', w(ink(circle(42), 1.6, '#fff') + ink('M46 46H92M10 56H56M30 66H80M22 36H60', 1.4, '#fff') + at(64, 30, ink('M-7 -2Q-3 -5 0 0Q3 -5 7 -2', 1.8, '#fff')) + at(76, 22, ink('M-7 -2Q-3 -5 0 0Q3 -5 7 -2', 1.6, '#fff'), { size: 0.7 }))],
};

/**
 * The coloured stickers pass through cutOut here and keep their colours. The white ones can be
 * tinted, and their width of 130 must match the width over which spread distributes its items.
 */
export const stickers = [
  ...Object.entries(cut).map(([name, [title, words, drawn]]) => ({ name, title, words: `天气 星月 ${words}`, drawing: cutOut(drawn) })),
  ...Object.entries(plain).map(([name, [title, words, drawing]]) => ({ name, title, words: `天气 星月 ${words}`, tint: true, width: 130, drawing })),
];
