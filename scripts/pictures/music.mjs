/** The pictures of the music library: covers and categories, which the service provides, and the app's own icons. */
import { birds, boat, chance, ink, mountains, paper, pine, stroke, wash } from './ink.mjs';

const yellow = '#FED714';
/**
 * Width and height of the covers. `wave` and several paths below contain the 160 as a plain
 * number, so a change here doesn't reach them.
 */
const side = 160;

const ground = (colour) => `<rect width="${side}" height="${side}" fill="${colour}"/>`;
/**
 * The glow is three times as wide as the disc and lies beneath it: a radius of 15 gets a glow of
 * 45.
 */
const disc = (x, y, radius, colour, glow) => `${wash(x, y, radius * 3, radius * 3, glow, 0.4)}<circle cx="${x}" cy="${y}" r="${radius}" fill="${colour}"/>`;

/** Draws something at random positions of the picture. */
function scatter(count, seed, draw) {
  // The same seed is meant to give the same picture, so a cover's rain, stars or snow depend on
  // its seed and count.
  const random = chance(seed);
  // `draw` gets a position and a third random number, which callers use to vary length, size or
  // opacity. All three are drawn for every item, even if the caller ignores one, as the grass in
  // `farewell` does with y.
  return Array.from({ length: count }, () => draw(random() * side, random() * side, random())).join('');
}

/**
 * Rows are 9 units apart, and each starts 9 further right. The remainder makes the right ends
 * irregular: 136, 113, 130, 107 and 124 for five rows. The opacity falls from 0.6 to 0.32 and
 * would drop below zero from the tenth row on.
 */
const ripples = (y, colour, rows = 5) =>
  Array.from({ length: rows }, (_, row) =>
    stroke([24 + row * 9, y + row * 9], [80, y - 3 + row * 9], [136 - ((row * 23) % 40), y + row * 9], 1.1, colour, 0.6 - row * 0.07),
  ).join('');

/**
 * One petal is drawn above the centre and turned around it in steps of 72 degrees. The petals
 * reach 1.22 times `size` from the centre, so a blossom of size 25 is about 61 units across, not
 * 25.
 */
function blossom(x, y, size, petal, heart, turn = 0) {
  const petals = Array.from({ length: 5 }, (_, index) =>
    `<ellipse cx="${x}" cy="${y - size * 0.62}" rx="${size * 0.36}" ry="${size * 0.6}" fill="${petal}" transform="rotate(${turn + index * 72} ${x} ${y})"/>`,
  ).join('');
  // The heart comes after the petals because it covers the place where they meet.
  return `${petals}<circle cx="${x}" cy="${y}" r="${size * 0.17}" fill="${heart}"/>`;
}

/**
 * The leaf starts at x,y and points to the right before it is turned. Angles grow clockwise, so 90
 * would let it hang straight down. The second curve mirrors the first and returns to the start.
 */
const leaf = (x, y, length, turn, colour) =>
  `<path transform="rotate(${turn} ${x} ${y})" fill="${colour}" d="M${x} ${y}q${length * 0.5} ${-length * 0.34} ${length} 0q${-length * 0.5} ${length * 0.34} ${-length} 0z"/>`;

/** A willow branch: a curve with leaves on both sides. */
const willow = (x, length, bend, colour) =>
  stroke([x, -4], [x + bend, length * 0.5], [x + bend * 0.6, length], 0.9, colour, 0.9) +
  Array.from({ length: Math.floor(length / 9) }, (_, index) => {
    // Leaves are about 9 units apart, and the extra 1 keeps them off both ends. A branch of length
    // 120 has 13 leaves, at parts from 0.07 to 0.91.
    const part = (index + 1) / (length / 9 + 1);
    // The x of a quadratic curve through the same three points as the branch, so that the leaves
    // sit on it. For x 22 and bend 14, the middle is at 22 + 7 + 2.1 = 31.1. If the points of the
    // stroke change, this formula has to follow.
    const at = x + 2 * bend * part * (1 - part) + bend * 0.6 * part * part;
    // The two angles lie 28 degrees on either side of straight down, so neighbouring leaves
    // alternate between the right and the left.
    return leaf(at, part * length, 11, index % 2 ? 62 : 118, colour);
  }).join('');

/**
 * The first path is closed along the bottom of the picture to fill the water, the second repeats
 * just the crest to give it a light line. Both need the same curve. Its three parts add up to the
 * full width: 52 + 56 + 52 = 160. Waves further down are drawn later and cover the ones behind
 * them.
 */
const wave = (y, colour, lift) =>
  `<path fill="${colour}" d="M0 ${y}c20 ${-lift} 34 ${-lift} 52 0s36 ${lift * 0.8} 56 0s34 ${-lift} 52 ${-lift * 0.2}V160H0z"/>
   <path fill="none" stroke="#f2ecd9" stroke-opacity="0.75" stroke-width="1.3" d="M0 ${y}c20 ${-lift} 34 ${-lift} 52 0s36 ${lift * 0.8} 56 0s34 ${-lift} 52 ${-lift * 0.2}"/>`;

/**
 * Symmetrical around x 80, the middle of a cover, and at a fixed place: it can't be used elsewhere
 * without a transform.
 */
const bell = `
  <path d="M80 18v14" stroke="#1b2429" stroke-width="3"/>
  <path fill="#1b2429" d="M57 100c5-12 4-28 6-42c2-15 8-24 17-24s15 9 17 24c2 14 1 30 6 42q-23 9-46 0z"/>
  <path fill="none" stroke="#c9a25a" stroke-opacity="0.75" stroke-width="1.2" d="M62 66q18 5 36 0M61 84q19 6 38 0"/>
  <circle cx="80" cy="75" r="4" fill="none" stroke="#c9a25a" stroke-opacity="0.9" stroke-width="1.2"/>`;

/**
 * The keys become file names. Each drawing is painted from back to front, so order matters: a wash
 * after the mountains lies over their feet like mist. In `starry-night`, the fourth power keeps
 * most stars small: a random value of 0.5 gives a radius of 0.49, while 1 would give 1.9. The
 * factor 0.72 keeps the stars in the upper part of the sky.
 */
const covers = {
  'pine-wind': `${ground(paper)}
    ${mountains({ seed: 41, peaks: 3, y: 48, width: side, height: 42, strength: 0.28, colour: '#5b6b73' })}
    ${mountains({ seed: 7, y: 78, width: side, height: 44, strength: 0.6, colour: '#43525b' })}
    ${wash(60, 128, 120, 18, paper, 0.95)}
    ${pine(5, [164, 24], [116, 20], [64, 62], 24)}`,
  tide: `${ground('#324a55')}
    ${disc(112, 40, 15, '#f2ecd9', '#c9d3cf')}
    ${wave(86, '#2b424d', 12)}${wave(108, '#22363f', 15)}${wave(134, '#182830', 11)}`,
  farewell: `${ground('#ead9bd')}
    ${disc(104, 62, 17, '#c4583c', '#c86a45')}
    ${mountains({ seed: 9, y: 72, width: side, height: 34, strength: 0.5, colour: '#6a5a4e' })}
    <path fill="#f6ead2" d="M66 160C70 132 96 126 92 108c-2-7-10-9-14-12c8 4 20 6 22 13c4 16 0 26 14 51z"/>
    ${scatter(70, 6, (x, _y, part) => stroke([x, 162], [x + 2, 146], [x + 7 - part * 3, 138 - part * 16], 0.6, '#5c5138', 0.75))}
    ${birds([[38, 40], [50, 33], [61, 39]], 6)}`,
  'night-rain': `${ground('#25323a')}
    ${wash(80, 104, 70, 44, '#e2a95a', 0.3)}
    <path fill="#141d22" d="M34 84q34-8 46-26q12 18 46 26l-7 4v50H41V88z"/>
    <rect x="66" y="98" width="28" height="24" rx="2" fill="#f0c577"/>
    <path d="M80 98v24M66 110h28" stroke="#141d22" stroke-width="1.6"/>
    ${scatter(85, 3, (x, y, part) => stroke([x, y], [x - 1.5, y + 6], [x - 3, y + 11 + part * 6], 0.35, '#cfdde0', 0.3 + part * 0.35))}`,
  'starry-night': `${ground('#1c2740')}
    ${wash(110, 30, 110, 60, '#5a6d9c', 0.45)}
    ${scatter(70, 12, (x, y, part) => `<circle cx="${x}" cy="${y * 0.72}" r="${0.4 + part ** 4 * 1.5}" fill="#fdf3d2" fill-opacity="${0.45 + part * 0.5}"/>`)}
    ${mountains({ seed: 31, y: 94, width: side, height: 46, strength: 0.95, colour: '#0d1424' })}`,
  jasmine: `${ground('#4d6a58')}
    ${stroke([18, 146], [70, 110], [138, 34], 1.8, '#24382d')}
    ${leaf(54, 116, 40, 200, '#2f4c3c')}${leaf(74, 100, 42, 18, '#345543')}${leaf(100, 72, 38, 196, '#2f4c3c')}${leaf(112, 62, 36, 24, '#345543')}
    ${blossom(70, 70, 25, '#fbf7ea', '#e3d18f', 10)}${blossom(112, 106, 20, '#f4efdf', '#e3d18f', 40)}${blossom(122, 36, 14, '#fbf7ea', '#e3d18f', 25)}`,
  brook: `${ground('#dfe3d3')}
    ${mountains({ seed: 88, y: 22, width: side, height: 54, strength: 0.34, colour: '#5e7166' })}
    ${mountains({ seed: 19, y: 56, width: side, height: 46, strength: 0.7, colour: '#42544a' })}
    ${wash(80, 104, 100, 14, '#dfe3d3', 0.9)}
    <path fill="#f6f6ec" d="M84 88c-18 10 22 14 6 26c-20 14-42 20-46 46h86c2-24-34-28-22-46c7-11-18-14-24-26z"/>
    ${[[52, 134, 9], [112, 128, 8], [70, 150, 7], [104, 148, 5]].map(([x, y, size]) => `<ellipse cx="${x}" cy="${y}" rx="${size}" ry="${size * 0.6}" fill="#3a463f"/>`).join('')}`,
  moonrise: `${ground('#2b3a44')}
    ${disc(80, 66, 31, '#f2ecd9', '#c9d3cf')}
    ${mountains({ seed: 12, y: 82, width: side, height: 40, strength: 0.75, colour: '#1c2932' })}
    ${mountains({ seed: 31, y: 108, width: side, height: 40, strength: 1, colour: '#111a21' })}`,
  'morning-bell': `${ground('#d9cdb4')}
    ${wash(80, 60, 90, 70, '#f7e3b8', 0.8)}
    ${mountains({ seed: 23, y: 92, width: side, height: 40, strength: 0.5, colour: '#5a6468' })}
    ${bell}
    ${wash(50, 134, 90, 16, '#efe6d2', 0.95)}`,
  boating: `${ground('#c9dbd7')}
    ${mountains({ seed: 41, peaks: 3, y: 26, width: side, height: 40, strength: 0.4, colour: '#54736f' })}
    ${wash(80, 76, 110, 12, '#e4eeea', 0.95)}
    ${ripples(112, '#35524f')}
    ${boat(76, 100, 26, ink)}`,
  'spring-day': `${ground('#f0e6cb')}
    ${disc(116, 104, 14, '#e2725b', '#eeb08f')}
    ${willow(22, 120, 14, '#7f9a4a')}${willow(50, 84, 18, '#93ac58')}${willow(84, 98, 16, '#7f9a4a')}${willow(118, 56, 16, '#93ac58')}
    ${birds([[66, 128], [80, 120]], 8)}`,
  'first-snow': `${ground('#8b9aa6')}
    ${mountains({ seed: 7, y: 44, width: side, height: 44, strength: 0.6, colour: '#eef2f2' })}
    <path fill="#f4f6f4" d="M0 118q44-18 92-4t68-6v52H0z"/>
    ${stroke([46, 134], [45, 108], [48, 74], 2.2, '#2f383e')}${stroke([46, 104], [36, 94], [30, 80], 1, '#2f383e')}${stroke([47, 96], [58, 88], [64, 74], 1, '#2f383e')}${stroke([47, 88], [41, 80], [39, 70], 0.7, '#2f383e')}
    ${scatter(75, 21, (x, y, part) => `<circle cx="${x}" cy="${y}" r="${0.7 + part * 1.6}" fill="#fffffe" fill-opacity="${0.5 + part * 0.45}"/>`)}`,
};

/** Icons on a square of 24 units, like the app's other icons. */
const categories = {
  guqin: '<path d="M3.5 14.8 18.6 5.6l2.3 3.8L6 18.6q-2.6.6-3.3-.7t.8-3.1z"/><path d="M7 15.6 18.9 8.3M17 6.6l2.3 3.8"/>',
  flute: '<path d="M3.6 17.8 18.8 4.6l1.9 2.2L5.5 20z"/><path d="M14.6 10.2h.01M12.2 12.3h.01M9.8 14.4h.01"/>',
  piano: '<rect x="4" y="5" width="16" height="14" rx="2"/><path d="M9.3 19v-5.5M14.7 19v-5.5M8 5v8.5h2.6V5M13.4 5v8.5H16V5"/>',
  water: '<path d="M12 3.5c3 3.8 4.6 6 4.6 8.3a4.6 4.6 0 0 1-9.2 0c0-2.3 1.6-4.5 4.6-8.3z"/><path d="M4 20.5q2-1.5 4 0t4 0t4 0t4 0"/>',
  night: '<path d="M19.5 14.2A8 8 0 1 1 10 4.3a6.5 6.5 0 0 0 9.5 9.9z"/><path d="M16.5 4.5v3M15 6h3"/>',
  spring: '<path d="M12 20.5V11M12 14c-4.5 0-7-2.2-7.3-6.5C9 7.3 11.7 9.5 12 14zM12 11.5c.2-4 2.6-6.3 7.3-6.5c0 4.5-2.6 6.7-7.3 6.5z"/>',
  song: '<path d="M9 17.5V5.5l10-2v12"/><circle cx="6.5" cy="17.5" r="2.5"/><circle cx="16.5" cy="15.5" r="2.5"/>',
};

/**
 * The icons have no colour or width of their own and inherit both from this group. That allows the
 * same path to appear in yellow, grey or white.
 */
const line = (colour, drawn) =>
  `<g fill="none" stroke="${colour}" stroke-width="1.6" stroke-linecap="round" stroke-linejoin="round">${drawn}</g>`;

/**
 * Works on a square of 32 units. The icon of 24 units shrinks to about 19, and the shift of 6.5
 * centres it: (32 - 19) / 2.
 */
const category = (drawn) => `<circle cx="16" cy="16" r="16" fill="#2B2D30"/><g transform="translate(6.5 6.5) scale(0.79)">${line('#fffffe', drawn)}</g>`;

/**
 * Shared by both states of the star, so that it doesn't jump when it is switched.
 */
const star = 'M11 1.6l2.8 5.9 6.4.8-4.7 4.4 1.2 6.4L11 16l-5.7 3.1 1.2-6.4L1.8 8.3l6.4-.8z';

/**
 * The filled star has an outline as well, with the same width as the empty one, because both must
 * have the same outer size. In `music_cover` the icon measures 24 * 1.25 = 30 units, which leaves
 * 17 on each side of the 64.
 */
const marks = [
  { name: 'star_on', width: 22, height: 21, drawing: `<path d="${star}" fill="${yellow}" stroke="${yellow}" stroke-width="1.6" stroke-linejoin="round"/>` },
  { name: 'star_off', width: 22, height: 21, drawing: line('#8b8c90', `<path d="${star}"/>`) },
  { name: 'music_icon', width: 24, height: 24, drawing: line(yellow, categories.song) },
  {
    name: 'music_cover', width: 64, height: 64,
    drawing: `<rect width="64" height="64" fill="#2B2D30"/><g transform="translate(17 17) scale(1.25)">${line('#8b8c90', categories.song)}</g>`,
  },
];

/**
 * The number of colours for the marks is added here, so their entries don't contain it. Categories
 * are drawn on 32 units and enlarged three times to fill 96.
 */
export const music = [
  ...marks.map((mark) => ({ ...mark, colours: 32 })),
  ...Object.entries(covers).map(([name, drawing]) => ({
    name, folder: 'service/music', width: side, height: side, scales: [1], colours: 48, dither: 0.4, drawing,
  })),
  ...Object.entries(categories).map(([name, drawn]) => ({
    name, folder: 'service/music/categories', width: 96, height: 96, scales: [1], colours: 32,
    drawing: `<g transform="scale(3)">${category(drawn)}</g>`,
  })),
];
