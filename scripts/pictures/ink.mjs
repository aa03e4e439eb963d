/** The common drawing style of the app's pictures: paper, ink washes, mountains, seals, lettering. */

export const paper = '#f3ecdd';
export const ink = '#23262b';
export const cinnabar = '#b5382a';

/** A seeded random generator, so that a picture can be drawn again identically. */
export function chance(seed) {
  let state = seed;
  return () => {
    state = (state * 1664525 + 1013904223) % 4294967296;
    return state / 4294967296;
  };
}

let lastId = 0;
const newId = () => `i${++lastId}`;

/** The outline of a ridge: peaks and saddles at irregular distances, refined with ever smaller details. */
function ridge(random, width, height, peaks) {
  const last = peaks * 2;
  let points = Array.from({ length: last + 1 }, (_, index) => [
    index === 0 || index === last ? index / last : (index + (random() - 0.5) * 0.9) / last,
    index % 2 === 1 ? 0.5 + random() * 0.5 : 0.06 + random() * 0.36,
  ]);
  for (let lift = 0.22, step = 0; step < 5; step++, lift *= 0.5) {
    points = points.flatMap((point, index) => {
      const next = points[index + 1];
      if (!next) return [point];
      const bulge = step === 0 ? 0.06 : 0;
      return [point, [(point[0] + next[0]) / 2, (point[1] + next[1]) / 2 + bulge + (random() - 0.5) * lift]];
    });
  }
  return points.map(([along, up]) => [along * width, (1 - up) * height]);
}

/** A mountain range: dark at its crest, fading into mist at its foot. */
export function mountains({ seed, x = 0, y, width, height, strength, colour = ink, peaks = 2 }) {
  const id = newId();
  const points = ridge(chance(seed), width, height, peaks);
  const outline = points.map(([px, py]) => `${(x + px).toFixed(1)},${(y + py).toFixed(1)}`).join(' ');
  const foot = y + height * 1.6;
  return `
    <linearGradient id="${id}" gradientUnits="userSpaceOnUse" x1="0" y1="${y}" x2="0" y2="${foot}">
      <stop offset="0.1" stop-color="${colour}" stop-opacity="${strength}"/>
      <stop offset="0.55" stop-color="${colour}" stop-opacity="${strength * 0.38}"/>
      <stop offset="1" stop-color="${colour}" stop-opacity="0"/>
    </linearGradient>
    <polygon points="${x},${foot} ${outline} ${x + width},${foot}" fill="url(#${id})"/>`;
}

/** A soft area of colour, for mist, clouds and the glow around a moon. */
export function wash(cx, cy, rx, ry, colour, strength) {
  const id = newId();
  return `
    <radialGradient id="${id}">
      <stop offset="0" stop-color="${colour}" stop-opacity="${strength}"/>
      <stop offset="1" stop-color="${colour}" stop-opacity="0"/>
    </radialGradient>
    <ellipse cx="${cx}" cy="${cy}" rx="${rx}" ry="${ry}" fill="url(#${id})"/>`;
}

/** A brush stroke: thick in the middle and thin at its ends. */
export function stroke([x1, y1], [cx, cy], [x2, y2], thickness, colour = ink, opacity = 1) {
  const length = Math.hypot(x2 - x1, y2 - y1) || 1;
  const nx = (-(y2 - y1) / length) * thickness;
  const ny = ((x2 - x1) / length) * thickness;
  const n = (value) => value.toFixed(2);
  return `<path fill="${colour}" fill-opacity="${opacity}" d="M${n(x1)} ${n(y1)}Q${n(cx + nx)} ${n(cy + ny)} ${n(x2)} ${n(y2)}Q${n(cx - nx)} ${n(cy - ny)} ${n(x1)} ${n(y1)}Z"/>`;
}

export const brush = 'Ma Shan Zheng';
export const print = 'Noto Serif CJK SC';

export function text(content, x, y, size, { colour = ink, font = print, anchor = 'start', opacity = 1, spacing = 0, weight = 400 } = {}) {
  return `<text x="${x}" y="${y}" font-family="${font}" font-size="${size}" font-weight="${weight}" letter-spacing="${spacing}" text-anchor="${anchor}" fill="${colour}" fill-opacity="${opacity}">${content}</text>`;
}

/** Vertical text, with the first column on the right. `x` is the centre of the first column. */
export function vertical(lines, x, y, size, { gap = 1.5, step = 1.08, ...look } = {}) {
  return lines
    .map((line, column) =>
      [...line]
        .map((letter, row) => text(letter, x - column * size * gap, y + size * (0.86 + row * step), size, { ...look, anchor: 'middle' }))
        .join(''),
    )
    .join('');
}

/**
 * A seal: white characters on red with slightly worn edges, read from the right column. Two characters are in a single
 * column.
 */
export function seal(letters, x, y, size, { worn = true } = {}) {
  const random = chance(letters.codePointAt(0));
  const rows = letters.length > 1 ? 2 : 1;
  const columns = letters.length / rows;
  const cell = (size * 0.84) / rows;
  const width = cell * columns + size * 0.16;
  const body = [...letters]
    .map((letter, index) => {
      const column = columns - 1 - Math.floor(index / rows);
      return text(letter, x + size * 0.08 + cell * (column + 0.5), y + size * 0.08 + cell * ((index % rows) + 0.86), cell * 0.98, {
        colour: paper, font: brush, anchor: 'middle',
      });
    })
    .join('');
  const wear = Array.from({ length: worn ? 9 : 0 }, () => {
    const along = random();
    const [wx, wy] = [[along, 0], [along, 1], [0, along], [1, along]][Math.floor(random() * 4)];
    return `<circle cx="${x + wx * width}" cy="${y + wy * size}" r="${size * (0.01 + random() * 0.022)}" fill="${paper}"/>`;
  }).join('');
  return `<rect x="${x}" y="${y}" width="${width}" height="${size}" rx="${size * 0.1}" fill="${cinnabar}"/>${body}${wear}`;
}

/** A sheet of paper with clipped content and a soft shadow. */
export function sheet({ x, y, width, height, ground = paper, turn = 0 }, content) {
  const id = newId();
  const shade = [5, 3.5, 2]
    .map((spread) => `<rect x="${x - spread}" y="${y - spread + 5}" width="${width + 2 * spread}" height="${height + 2 * spread}" rx="${spread + 3}" fill="#000" fill-opacity="0.07"/>`)
    .join('');
  return `
    <g transform="rotate(${turn} ${x + width / 2} ${y + height / 2})">
      ${shade}
      <clipPath id="${id}"><rect x="${x}" y="${y}" width="${width}" height="${height}" rx="3"/></clipPath>
      <g clip-path="url(#${id})">
        <rect x="${x}" y="${y}" width="${width}" height="${height}" fill="${ground}"/>
        ${content}
      </g>
    </g>`;
}

/** Distant birds: two short strokes each. */
export function birds(places, size, colour = ink, opacity = 0.75) {
  return places
    .map(([x, y]) =>
      stroke([x - size, y - size * 0.2], [x - size * 0.4, y - size * 0.7], [x, y], size * 0.12, colour, opacity) +
      stroke([x, y], [x + size * 0.45, y - size * 0.75], [x + size, y - size * 0.35], size * 0.12, colour, opacity),
    )
    .join('');
}

/** A small boat with a boatman. */
export function boat(x, y, size, colour = ink) {
  return (
    `<path fill="${colour}" d="M${x - size} ${y - size * 0.12}Q${x} ${y + size * 0.42} ${x + size * 1.05} ${y - size * 0.2}Q${x} ${y + size * 0.12} ${x - size} ${y - size * 0.12}Z"/>` +
    `<path fill="${colour}" fill-opacity="0.85" d="M${x - size * 0.42} ${y + size * 0.02}Q${x - size * 0.1} ${y - size * 0.5} ${x + size * 0.26} ${y + size * 0.02}Z"/>` +
    `<path fill="${colour}" d="M${x + size * 0.5} ${y}L${x + size * 0.52} ${y - size * 0.42}Q${x + size * 0.6} ${y - size * 0.52} ${x + size * 0.67} ${y - size * 0.4}L${x + size * 0.74} ${y}Z"/>` +
    `<path fill="${colour}" d="M${x + size * 0.44} ${y - size * 0.46}L${x + size * 0.6} ${y - size * 0.62}L${x + size * 0.76} ${y - size * 0.46}Z"/>` +
    stroke([x + size * 0.72, y - size * 0.3], [x + size * 0.95, y], [x + size * 1.2, y + size * 0.35], size * 0.02, colour)
  );
}

/** Clusters of pine needles along a branch that enters from the side. */
export function pine(seed, from, bend, to, size, colour = ink) {
  const random = chance(seed);
  const at = (t) => [0, 1].map((axis) => (1 - t) ** 2 * from[axis] + 2 * t * (1 - t) * bend[axis] + t * t * to[axis]);
  let drawn = stroke(from, bend, to, size * 0.14, colour, 0.95);
  for (let place = 0.18; place <= 1.001; place += 0.082) {
    const [bx, by] = at(place);
    const drop = (random() - 0.62) * size * 0.9;
    const [x, y] = [bx + (random() - 0.5) * size * 0.5, by + drop];
    drawn += stroke([bx, by], [(bx + x) / 2 + 2, (by + y) / 2], [x, y], size * 0.05, colour, 0.9);
    const strength = 0.55 + random() * 0.4;
    for (let angle = -178; angle <= 2; angle += 13) {
      const turn = ((angle + (random() - 0.5) * 8) * Math.PI) / 180;
      const reach = size * (0.52 + random() * 0.16);
      const end = [x + Math.cos(turn) * reach, y + Math.sin(turn) * reach * 0.72];
      drawn += stroke([x, y], [(x + end[0]) / 2, (y + end[1]) / 2 - 0.6], end, size * 0.022, colour, strength);
    }
  }
  return drawn;
}
