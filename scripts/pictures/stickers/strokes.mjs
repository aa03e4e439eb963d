/** Ink on paper: strokes to write on, splashes, rings. They are white, so that they can be tinted. */
import { curve } from '../elements/paths.mjs';
import { chance } from '../ink.mjs';
import { at, dot, ink, patch } from './hand.mjs';

const white = '#fff';
/**
 * Shared by all calls of `brushed`, which run while the module loads. Some drawings hold two
 * filters, and with equal ids both strokes would use the first one.
 */
let count = 0;

/** A filter for brush strokes. `dry`: how much paper shows between the bristles; `rough`: how uneven the edge is. */
function brushed(drawn, { dry = 0.4, rough = 4, seed = 2 } = {}) {
  // Adding a stroke renumbers the ids after it, but not their look, which depends on `seed`.
  const id = `brush${++count}`;
  // The first noise shifts the edge by at most half of `rough`. The second is stretched along x
  // into long streaks, and its red value R becomes the opacity that cuts the gaps. With `dry` 0
  // that opacity is 4.8 - 2R, at least 2.8 and so clamped to 1: nothing is cut, which is why
  // strokes made of `hairs` pass 0. The filter area is fixed in user units, from -30 to 230 across
  // and -30 to 170 down; anything beyond it is lost.
  return `
    <filter id="${id}" filterUnits="userSpaceOnUse" x="-30" y="-30" width="260" height="200" color-interpolation-filters="sRGB">
      <feTurbulence type="fractalNoise" baseFrequency="0.05 0.12" numOctaves="4" seed="${seed}" result="edge"/>
      <feDisplacementMap in="SourceGraphic" in2="edge" scale="${rough}" xChannelSelector="R" yChannelSelector="G" result="body"/>
      <feTurbulence type="fractalNoise" baseFrequency="0.012 0.35" numOctaves="3" seed="${seed + 5}"/>
      <feColorMatrix values="0 0 0 0 1  0 0 0 0 1  0 0 0 0 1  ${-9 * dry - 2} 0 0 0 ${3.2 + 2.4 * dry + (1 - dry) * 1.6}" result="hairs"/>
      <feComposite in="body" in2="hairs" operator="in"/>
    </filter>
    <g filter="url(#${id})">${drawn}</g>`;
}

/**
 * The traces of a brush's bristles. Each starts and ends at a different position, and a drier brush has more gaps.
 * `place` returns the position of a bristle for its distance along and across the stroke, both from 0 to 1.
 */
function hairs(place, { width, dry = 0.3, seed = 1, count: all = Math.ceil(width * 1.5) }) {
  // One generator serves all the hairs in turn, so an added or removed call of `random` changes
  // everything drawn after it.
  const random = chance(seed * 977);
  return Array.from({ length: all }, (_, hair) => {
    // The middle of the hair's own lane: with 30 hairs the first lies at 0.017 and the last at
    // 0.983.
    const across = (hair + 0.5) / all;
    // 0 in the middle of the stroke, close to 1 at its sides.
    const edge = Math.abs(across - 0.5) * 2;
    // Hairs start within the first 0.06 of the stroke. The fourth power leaves the middle almost
    // untouched and holds back only the sides.
    let from = random() * 0.03 + edge ** 4 * 0.03;
    // Squaring the random number makes early ends rare. For `dry` 0.8 a hair can lose up to 0.46
    // of its length, plus 0.05 at the sides.
    const end = 1 - random() ** 2 * (0.1 + dry * 0.45) - edge ** 3 * 0.05;
    const pieces = [];
    // Each piece is at least 0.06 long unless `end` cuts it off, so the loop always comes to a
    // finish.
    while (from < end) {
      // A piece that starts in the first quarter is long, as from a full brush. Later ones shorten
      // with dryness: at most 0.24 for `dry` 0.8.
      const long = from < 0.25 ? 0.5 + random() * 0.5 : 0.06 + random() * (1 - dry) * 0.9;
      const to = Math.min(from + long, end);
      // About 16 steps for a full length, and never 0, because the next line divides by it.
      const steps = Math.max(Math.ceil((to - from) * 16), 1);
      pieces.push(curve(Array.from({ length: steps + 1 }, (_, step) => place(from + ((to - from) * step) / steps, across))));
      // The gap to the next piece: none for `dry` 0, up to 0.128 for 0.8.
      from = to + random() * dry * 0.16;
    }
    // Hairs are 1.35 to 1.85 lanes thick, so neighbours overlap and paper shows only where they
    // break off. A width of 20 has 30 hairs of about 0.9 to 1.2 units.
    return ink(pieces.join(''), (width / all) * (1.35 + random() * 0.5), white);
  }).join('');
}

/** A stroke from left to right, slightly curved and thinner towards its end. */
const bar = (width, { y = 50, bow = 4, rise = 0, thin = 0.25, ...look } = {}) =>
  brushed(hairs((along, across) => [3 + along * 176, y - rise * along - Math.sin(along * Math.PI) * bow + (across - 0.5) * width * (1 - thin * along)], { width, ...look }), { dry: 0, rough: 2.2, seed: look.seed });

/**
 * The width is needed twice: `hairs` derives the number and thickness of the bristles from it, and
 * the function below spreads them over it.
 */
const ring = (width, look) =>
  brushed(
    hairs((along, across) => {
      // From -1.2 to 4.85 radians, clockwise from the upper right. That is 0.23 short of a full
      // turn and leaves a small opening near the top.
      const angle = along * 6.05 - 1.2;
      // The band narrows to 65 per cent of its width by the end, and the sine lets the radius
      // waver by 0.8.
      const radius = 41 + (across - 0.5) * width * (1 - 0.35 * along) + Math.sin(along * 9) * 0.8;
      return [50 + Math.cos(angle) * radius, 50 + Math.sin(angle) * radius];
    }, { width, ...look }),
    { dry: 0, rough: 1.6, seed: look.seed },
  );

/** Drops around a centre, smaller further away. */
function splash(seed, drops, reach, body = 24) {
  // The blot takes its 22 numbers first, so changing the number of drops leaves its shape as it
  // is.
  const random = chance(seed);
  const outline = Array.from({ length: 22 }, (_, index) => {
    const angle = (index / 22) * 2 * Math.PI;
    // Odd points stay near the body and even ones reach out, which gives the spikes: for a body of
    // 24, about 20 to 24 against 24 to 42.
    const far = body * (index % 2 ? 0.82 + random() * 0.2 : 1 + random() * 0.75);
    return [50 + Math.cos(angle) * far, 50 + Math.sin(angle) * far];
  });
  return (
    patch(curve(outline, { closed: true }), white) +
    Array.from({ length: drops }, () => {
      // The power gathers the drops near the blot. With body 24 and reach 48 they lie 28.8 to 76.8
      // from the centre.
      const [angle, far] = [random() * 2 * Math.PI, body * 1.2 + random() ** 1.6 * reach];
      // `body * 1.2 + reach` has to stay below 90, or the size factor turns negative. The turn
      // points the ellipse's rx axis away from the centre.
      return at(50 + Math.cos(angle) * far, 50 + Math.sin(angle) * far, `<ellipse rx="${0.6 + random() * 3.4 * (1 - far / 90)}" ry="${0.5 + random() * 1.6}" fill="#fff"/>`, { turn: (angle * 180) / Math.PI });
    }).join('')
  );
}

/**
 * Each entry holds title, words, drawing, width and, for `column` alone, a height. `column` is a
 * bar turned about 50 50, so its x from 3 to 179 becomes y, which is why it needs a height of 190.
 * In `cross` the bristles are spread by 9 in both x and y, about 12.7 along the diagonal, close to
 * the width of 12 given to `hairs`.
 */
const drawn = {
  bar: ['一笔', '横', bar(20, { seed: 3, dry: 0.15 }), 180],
  barDry: ['飞白', '枯笔 横', bar(26, { seed: 8, dry: 0.8, bow: 6 }), 180],
  barWide: ['墨块', '底色', bar(58, { seed: 12, dry: 0.3, bow: 2, thin: 0.05 }), 180],
  barSlanted: ['斜笔', '底色', bar(34, { seed: 21, dry: 0.5, rise: 44, y: 74 }), 180],
  underline: ['墨线', '下划线', bar(5, { seed: 5, dry: 0.2, thin: 0.6 }), 180],
  double: ['双线', '下划线', bar(6, { seed: 15, dry: 0.4, y: 40, thin: 0.5 }) + bar(4, { seed: 16, dry: 0.4, y: 56, bow: 3, thin: 0.5 }), 180],
  wave: ['波浪线', '下划线', brushed(hairs((along, across) => [4 + along * 174, 50 + Math.sin(along * 19) * 6 * (1 - 0.5 * along) + (across - 0.5) * 6 * (1 - 0.5 * along)], { width: 6, dry: 0.3, seed: 9 }), { dry: 0, rough: 1.4, seed: 9 }), 180],
  wash: ['淡墨', '底色 水墨', `<g opacity="0.55">${brushed(patch('M6 30C40 10 140 12 174 26C186 50 176 80 150 86C100 94 40 92 14 80C0 64 0 44 6 30Z', white), { dry: 0.12, rough: 12, seed: 31 })}</g>`, 180],
  layers: ['层墨', '底色 山水', `<g opacity="0.4">${bar(40, { seed: 41, y: 40, dry: 0.2 })}</g><g opacity="0.8">${bar(24, { seed: 44, y: 60, dry: 0.5 })}</g>`, 180],
  ring: ['墨圈', '圆', ring(10, { seed: 6, dry: 0.25 }), 100],
  ringDry: ['枯墨圈', '圆 禅', ring(19, { seed: 18, dry: 0.7 }), 100],
  ringThin: ['细墨圈', '圆', ring(4, { seed: 26, dry: 0.1 }), 100],
  spot: ['墨点', '圆 底色', brushed(dot(50, 50, 42, white), { dry: 0.15, rough: 9, seed: 14 }), 100],
  square: ['大墨块', '底色', bar(104, { seed: 33, dry: 0.45, bow: 2, thin: 0 }), 180],
  column: ['竖笔', '竖 底色', `<g transform="rotate(90 50 50)">${bar(26, { seed: 52, dry: 0.45, bow: 2 })}</g>`, 100, 190],
  splash: ['泼墨', '墨点', brushed(splash(7, 46, 48), { dry: 0.05, rough: 3, seed: 2 }), 100],
  splashWide: ['溅墨', '墨点', brushed(splash(23, 70, 66, 15), { dry: 0.05, rough: 3, seed: 4 }), 100],
  drops: ['墨滴', '墨点', brushed([[20, 30, 9], [44, 52, 15], [76, 34, 6], [70, 72, 10], [28, 76, 5], [56, 18, 4], [90, 58, 3.4], [12, 56, 3]].map(([x, y, radius]) => dot(x, y, radius, white)).join(''), { dry: 0.05, rough: 5, seed: 61 }), 100],
  cross: ['叉', '错 墨', [1, -1].map((side) => brushed(hairs((along, across) => [50 + side * (along - 0.5) * 80 + (across - 0.5) * 9 * side, 12 + along * 78 - (across - 0.5) * 9], { width: 12, dry: 0.4, seed: 74 + side }), { dry: 0, rough: 2, seed: 72 })).join(''), 100],
  mountains: ['远山', '水墨 山水', `<g opacity="0.45">${brushed(patch('M2 78C30 70 40 30 58 28C74 30 80 56 104 50C124 44 130 22 144 22C160 26 166 66 178 78Z', white), { dry: 0.1, rough: 6, seed: 81 })}</g><g opacity="0.9">${brushed(patch('M2 84C20 80 28 54 42 52C56 54 62 76 84 76C104 74 112 50 126 50C142 54 150 80 178 84Z', white), { dry: 0.35, rough: 5, seed: 84 })}</g>`, 180],
};

export const stickers = Object.entries(drawn).map(([name, [title, words, drawing, width, height]]) => ({
  name, title, words: `笔触 墨迹 水墨 ${words}`, tint: true, width, height, drawing,
}));
