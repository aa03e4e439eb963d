/** Light effects for photos: bokeh, rays, highlights. */
import { around } from '../elements/paths.mjs';
import { chance } from '../ink.mjs';
import { at } from './hand.mjs';

/**
 * Shared by glow, beam and soft to give each gradient and filter its own id, even when many are
 * joined in one drawing. It is never reset, so adding an effect early in the module shifts the ids
 * of those after it.
 */
let count = 0;
const warm = ['#ffe9b0', '#ffd27a', '#ffb98a', '#fff4d8'];

/**
 * Paints an ellipse that fades to nothing at its rim. The gradient uses the ellipse's own box, so
 * it stretches along when rx and ry differ. A hollow value above 0 dims the middle and moves the
 * brightest part close to the rim.
 */
function glow(x, y, rx, ry, tone, strength, { hollow = 0 } = {}) {
  const id = `glow${++count}`;
  // With strength 0.4 and no hollow, the opacity runs from 0.4 through 0.18 at 35% to 0. With
  // hollow 0.35 it starts at 0.26, reaches 0.3 at 86% and 0.4 at 95%, then drops to 0.
  return `
    <radialGradient id="${id}">
      <stop offset="0" stop-color="${tone}" stop-opacity="${strength * (1 - hollow)}"/>
      <stop offset="${hollow ? 0.86 : 0.35}" stop-color="${tone}" stop-opacity="${strength * (hollow ? 0.75 : 0.45)}"/>
      ${hollow ? `<stop offset="0.95" stop-color="${tone}" stop-opacity="${strength}"/>` : ''}
      <stop offset="1" stop-color="${tone}" stop-opacity="0"/>
    </radialGradient><ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="url(#${id})"/>`;
}

const bokeh = (seed, tones, amount, [smallest, largest]) => {
  // Each spot draws its radius, height and opacity from this generator in that order. An
  // additional call in between would change all the values that follow.
  const random = chance(seed);
  return Array.from({ length: amount }, (_, index) => {
    const radius = smallest + random() * (largest - smallest);
    // Steps of 0.618, wrapped at 1, spread the spots across the width without visible columns: the
    // first four land at x = 0, 92.7, 35.4 and 128.1. The factor 150 matches the sticker width in
    // the export.
    const [x, y] = [((index * 0.618) % 1) * 150, random() * 100];
    return glow(x, y, radius, radius, tones[index % tones.length], 0.25 + random() * 0.4, { hollow: 0.35 });
  }).join('');
};

/** A beam of light that widens and fades. */
function beam(from, angle, spread, long, tone, strength) {
  const id = `beam${++count}`;
  // Finds a far corner of the beam. Angles are in radians and y points down, so 0 aims right and
  // larger angles turn towards the bottom.
  const end = (turn) => [from[0] + Math.cos(turn) * long, from[1] + Math.sin(turn) * long].map((value) => value.toFixed(1)).join(' ');
  // The gradient is measured in drawing units around the light source, so the beam fades with the
  // distance from it and is gone at the far corners. The default box units would centre it on the
  // triangle instead.
  return `
    <radialGradient id="${id}" gradientUnits="userSpaceOnUse" cx="${from[0]}" cy="${from[1]}" r="${long}">
      <stop offset="0" stop-color="${tone}" stop-opacity="${strength}"/><stop offset="1" stop-color="${tone}" stop-opacity="0"/>
    </radialGradient><path d="M${from.join(' ')}L${end(angle - spread)}L${end(angle + spread)}Z" fill="url(#${id})"/>`;
}

const soft = (drawn, deviation) => {
  const id = `soft${++count}`;
  // The filter area is fixed from -40 to 220 across and -40 to 180 down, which leaves a margin
  // around the 150-wide sticker for the blur. The parts are blurred as one group.
  return `<filter id="${id}" filterUnits="userSpaceOnUse" x="-40" y="-40" width="260" height="220"><feGaussianBlur stdDeviation="${deviation}"/></filter><g filter="url(#${id})">${drawn}</g>`;
};

/**
 * Built around the origin, then placed and scaled by at. The long rays reach 30 units, so size 1.6
 * makes them 48 long. The white core comes last to cover the point where the rays meet.
 */
const glint = (x, y, size, tone = '#fff') =>
  at(x, y, glow(0, 0, 16, 16, tone, 0.7) + around(4, (turn) => `<path d="M-0.9 0L0 -30L0.9 0Z" fill="${tone}" transform="rotate(${turn})"/>`).join('') + around(4, (turn) => `<path d="M-0.6 0L0 -12L0.6 0Z" fill="${tone}" transform="rotate(${turn})"/>`, 45).join('') + glow(0, 0, 4, 4, '#fff', 1), { size });

/**
 * Each key becomes the sticker's name, followed by title, search words and drawing. The drawings
 * are built once, when the module loads. In flare, the hollow spots lie roughly on a line from the
 * light at 20, 20. In moonlight, a hollow of 0.001 selects the bright rim while the middle keeps
 * almost its full strength.
 */
const drawn = {
  bokehGold: ['金色光斑', '夜景', bokeh(4, warm, 26, [5, 15])],
  bokehRose: ['玫瑰光斑', '浪漫', bokeh(9, ['#ffc2b8', '#ffdcc8', '#f7a7a0', '#fff0e6'], 24, [5, 16])],
  bokehNight: ['城市光斑', '夜景', bokeh(14, ['#ffd27a', '#ff9d6e', '#9fd0d6', '#fff4d8'], 30, [4, 12])],
  dust: ['光尘', '金粉', bokeh(22, warm, 70, [0.8, 3])],
  sunbeams: ['丁达尔光', '阳光 光线', soft([0.35, 0.6, 0.85, 1.12, 1.35].map((angle, index) => beam([0, 0], angle, 0.05 + (index % 2) * 0.035, 165, '#fff1c9', 0.75)).join(''), 1.6)],
  sun: ['阳光', '太阳 光晕', glow(50, 50, 60, 60, '#ffe2a0', 0.8) + soft(around(12, (angle) => beam([50, 50], (angle * Math.PI) / 180, 0.04, 62, '#fff3cf', 0.7)).join(''), 1) + glow(50, 50, 18, 18, '#fff', 1)],
  flare: ['镜头光晕', '太阳', glow(20, 20, 34, 34, '#ffe2a0', 0.9) + glow(20, 20, 9, 9, '#fff', 1) + [[52, 40, 5, '#ffc98a'], [70, 53, 9, '#bfe0d8'], [92, 68, 4, '#ffd9a8'], [116, 84, 13, '#f9c0a4']].map(([x, y, radius, tone]) => glow(x, y, radius, radius, tone, 0.5, { hollow: 0.5 })).join('') + glow(20, 20, 62, 1.6, '#fff1d0', 0.8)],
  leak: ['漏光', '胶片 复古', soft(glow(48, 50, 56, 62, '#ff8a4c', 0.85) + glow(36, 34, 34, 40, '#ffd27a', 0.9), 3)],
  leakRose: ['粉色漏光', '胶片 复古', soft(glow(84, 42, 72, 50, '#ff9a9a', 0.8) + glow(96, 66, 46, 38, '#ffcf9a', 0.85), 3)],
  window: ['窗影', '阳光 窗', soft(`<g transform="skewX(-18) translate(26 0)">${[0, 1].flatMap((column) => [0, 1, 2].map((row) => `<rect x="${column * 42}" y="${4 + row * 32}" width="36" height="27" fill="#fff0c8" fill-opacity="0.6"/>`)).join('')}</g>`, 1.8)],
  blinds: ['百叶光影', '阳光 窗', soft(`<g transform="skewY(-12) translate(0 26)">${Array.from({ length: 9 }, (_, row) => `<rect x="0" y="${row * 10}" width="140" height="5.4" fill="#fff0c8" fill-opacity="0.62"/>`).join('')}</g>`, 1.2)],
  glint: ['星芒', '闪光', glint(50, 50, 1.6)],
  glints: ['三点星芒', '闪光', glint(40, 60, 1.3) + glint(86, 26, 0.8, '#fff1d0') + glint(96, 78, 0.5)],
  moonlight: ['月晕', '月亮 夜晚', glow(50, 50, 58, 58, '#e9eefb', 0.5) + glow(50, 50, 25, 25, '#fffdf2', 1, { hollow: 0.001 })],
  fireflies: ['萤火', '夏夜', (() => { const random = chance(31); return Array.from({ length: 18 }, (_, index) => { const [x, y, size] = [((index * 0.618) % 1) * 150, random() * 100, 0.5 + random()]; return glow(x, y, 7 * size, 7 * size, '#f2e88a', 0.7) + glow(x, y, 1.8 * size, 1.8 * size, '#fffde0', 1); }).join(''); })()],
  candle: ['烛光', '温暖', glow(50, 50, 60, 56, '#ffb25e', 0.6) + `<path d="M50 16C62 34 66 46 60 58A12 12 0 0 1 40 58C34 46 42 36 50 16Z" fill="#ffd98a" fill-opacity="0.95"/><path d="M50 36C56 46 57 52 54 58A5.4 5.4 0 0 1 46 58C43 52 46 46 50 36Z" fill="#fffbe8"/>`],
};

/**
 * These stickers keep their own colours and are not marked for tinting.
 */
export const stickers = Object.entries(drawn).map(([name, [title, words, drawing]]) => ({
  name, title, words: `光影 光斑 ${words}`, width: 150, colours: 256, drawing,
}));
