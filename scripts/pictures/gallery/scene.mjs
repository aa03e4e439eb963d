/** The building blocks for the gallery's illustrations. Positions refer to a picture that is 900 units wide. */
import { chance, wash } from '../ink.mjs';
import { categories } from '../stickers/categories.mjs';
import { at, colour, ink, oval, shape } from '../stickers/hand.mjs';

export const width = 900;

const drawings = new Map(
  categories.flatMap(({ key, stickers }) => stickers.map(({ name, drawing }) => [`${key}-${name}`, drawing])),
);

/** Returns the drawing of a sticker without its paper edge. `tones` replaces colours. */
export function drawn(name, tones = {}) {
  let drawing = drawings.get(name).replace(/filter="url\(#cut\d+\)"/, '');
  for (const [from, to] of Object.entries(tones)) drawing = drawing.replaceAll(colour[from], to);
  return drawing;
}

/** Places a drawing with its centre at (`x`, `y`). */
export const put = (drawing, x, y, size, { turn = 0, flip = false, opacity = 1 } = {}) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${(flip ? -size : size) / 100} ${size / 100}) translate(-50 -50)" opacity="${opacity}">${drawing}</g>`;

let lastGround = 0;

export function ground(height, ...tones) {
  const id = `ground${++lastGround}`;
  const stops = tones.map((tone, index) => `<stop offset="${index / Math.max(tones.length - 1, 1)}" stop-color="${tone}"/>`);
  return `<linearGradient id="${id}" x2="0" y2="1">${stops.join('')}</linearGradient><rect width="${width}" height="${height}" fill="url(#${id})"/>`;
}

/** A soft hill from `y` down to the bottom of the picture. */
export function hill(y, tone, { seed = 1, lift = 90, foot = 1600 } = {}) {
  const random = chance(seed);
  let path = `M0 ${y}`;
  for (let x = 0; x < width; x += 300) {
    path += `C${x + 100} ${y - lift * random()} ${x + 200} ${y + lift * random()} ${x + 300} ${y - lift * 0.4 + lift * random()}`;
  }
  return `<path d="${path}V${foot}H0Z" fill="${tone}"/>`;
}

/** Distributes many small drawings at random without overlaps. */
export function scatter(count, draw, { seed = 7, top = 0, bottom = 1600 } = {}) {
  const random = chance(seed);
  const columns = Math.ceil(Math.sqrt((count * width) / (bottom - top)));
  const rows = Math.ceil(count / columns);
  const places = Array.from({ length: columns * rows }, (_, index) => [
    ((index % columns) + 0.15 + 0.7 * random()) * (width / columns),
    top + (Math.floor(index / columns) + 0.15 + 0.7 * random()) * ((bottom - top) / rows),
  ]);
  return places.map(([x, y], index) => draw(x, y, random, index)).join('');
}

const speck = (tone, least, most) => (x, y, random) =>
  `<circle cx="${x}" cy="${y}" r="${least + (most - least) * random() ** 3}" fill="${tone}" opacity="${0.4 + 0.6 * random()}"/>`;

export const stars = (bottom = 900) => scatter(90, speck('#fff6dc', 1.5, 5), { bottom });
export const snow = () => scatter(120, speck('#ffffff', 3, 11), { seed: 11 });
export const rain = (tone = '#ffffff') =>
  scatter(90, (x, y, random) => ink(`M${x} ${y}l-10 ${34 + 30 * random()}`, 4, tone).replace('/>', ' opacity=".45"/>'), { seed: 5 });
export const strew = (name, count, size, options) =>
  scatter(count, (x, y, random) => put(drawn(name), x, y, size * (0.7 + 0.6 * random()), { turn: 360 * random() }), options);

export const moon = (x, y, radius, tone = '#fdf0c4') =>
  wash(x, y, radius * 2.4, radius * 2.4, tone, 0.5) + `<circle cx="${x}" cy="${y}" r="${radius}" fill="${tone}"/>`;

/** A cat or dog that sits and looks at the viewer, in a box of 100 units with its feet at the bottom. */
export function sitting(head, fur, belly, tones) {
  const side = (drawing) => drawing + at(100, 0, drawing, { flip: true });
  return `${ink('M70 90C96 94 98 70 88 60', 8, colour.ink)}${ink('M70 90C96 94 98 70 88 60', 5, fur)}
    ${shape('M50 40C70 40 78 70 76 92C74 98 26 98 24 92C22 70 30 40 50 40Z', fur, 1.4)}
    ${oval(50, 74, 12, 17, belly, { width: 0 })}${side(oval(40, 94, 8.5, 5, belly, { width: 1.4 }))}
    ${put(drawn(head, tones), 50, 32, 68)}`;
}
