/**
 * The pictures of the mood wall: eight moods with their faces and backgrounds, speech bubbles, lanterns and buttons.
 */
import { cover, light as lettering, sky, slide } from './feed.mjs';
import { brush, chance, mountains, paper, text, vertical, wash } from './ink.mjs';
import { at, byHand, colour, dot, ink, oval, patch, shape } from './stickers/hand.mjs';

/** The colours of each mood: of its face, of the wall's background, and of the pattern on that background. */
const kinds = [
  { face: '#f7cf4f', ground: '#4b3d22', light: '#f0cf7a' },
  { face: '#f5ab68', ground: '#4c3426', light: '#f2b98a' },
  { face: '#f7a3bd', ground: '#4a2e3b', light: '#f3b3c8' },
  { face: '#8fb5ee', ground: '#25334e', light: '#9dbdf0' },
  { face: '#b3a3ea', ground: '#322e4e', light: '#bdb0ee' },
  { face: '#ee7c70', ground: '#4a292b', light: '#f0a097' },
  { face: '#cf9ae8', ground: '#3b2a4a', light: '#d3aaee' },
  { face: '#a9d67c', ground: '#2a3d2d', light: '#b9dd9a' },
];

/**
 * Takes the drawing of one side and adds its mirror image across x = 0, so an eye at x 15 gets a
 * partner at -15. It works only for parts that are drawn around the face's centre.
 */
const both = (drawn) => drawn + at(0, 0, drawn, { flip: true });
/**
 * The head is centred on 0,0, and the features in `faces` use that same origin. That is why a head
 * and its face can be joined as strings and then moved and scaled as one.
 */
const head = (fill) => oval(0, 0, 42, 41, fill, { width: 3.4 });
const eyes = {
  open: both(dot(15, -5, 5)),
  happy: both(ink('M8 -3Q15 -14 22 -3', 4.6)),
  closed: both(ink('M8 -7Q15 2 22 -7', 4.6)),
};
const cheeks = both(oval(27, 9, 6.5, 4.2, colour.coral, { width: 0 }));
/**
 * Like the drop below, the heart is drawn around 0,0, so that `at` can place and scale it without
 * a further correction.
 */
const heart = 'M0 9C-12 1 -11 -8 -5.4 -8C-2.4 -8 -0.6 -6.4 0 -4C0.6 -6.4 2.4 -8 5.4 -8C11 -8 12 1 0 9Z';
const smile = ink('M-11 10Q0 23 11 10', 4.6);
const drop = 'M0 -9C6 -1 6 6 0 7C-6 6 -6 -1 0 -9Z';

/**
 * The features without the head, which callers have to put in front. The position in this list is
 * the mood's number and has to match `kinds`, `motifs` and the petal lengths in `petals`: moving
 * one entry means moving it in all four.
 */
const faces = [
  eyes.happy + shape('M-16 8H16C15 27 -15 27 -16 8Z', '#7a2f28', 3),
  eyes.happy + smile + both(at(23, 10, shape(drop, colour.sky, 1.8))) ,
  both(at(15, -6, patch(heart, colour.red), { size: 1.05 })) + smile + cheeks,
  eyes.open + both(ink('M9 -16L21 -13', 3.6)) + ink('M-10 20Q0 9 10 20', 4.6) + at(22, 10, shape(drop, '#e6f1ff', 1.8), { size: 1.2 }),
  eyes.closed + oval(0, 16, 5, 6, '#4d3a55', { width: 2 }) + ink('M24 -40H36L24 -26H36M39 -52H47L39 -43H47', 3.4, '#6a5bb0'),
  both(dot(15, -3, 5) + ink('M7 -10L23 -17', 4.6)) + ink('M-10 19Q0 9 10 19', 4.6),
  both(dot(17, -10, 5)) + ink('M-5 14Q1 18 7 13', 4.6) + at(29, -31, patch('M4 -14A15 15 0 1 0 14 8A12 12 0 0 1 4 -14Z', '#fff1b8') + ink('M4 -14A15 15 0 1 0 14 8A12 12 0 0 1 4 -14Z', 2)),
  eyes.closed + ink('M-7 12Q0 18 7 12', 4.6) + cheeks + at(4, -42, shape('M0 4C-14 4 -18 -8 -16 -14C-6 -14 0 -8 0 4C2 -8 10 -15 20 -12C20 -4 12 4 0 4Z', '#6f9f4c', 2.4)),
];

/**
 * Side of the repeating square in drawing units. The background pictures are twice as large in
 * pixels.
 */
const tile = 240;
/** Drawings that extend beyond an edge continue at the opposite one, so that the tile is seamless. */
function scatter(seed, count, room, draw) {
  // Positions, turns, sizes and strengths all come from this one seeded sequence. An added,
  // removed or reordered call to `random` therefore changes everything that is drawn after it.
  const random = chance(seed);
  const places = [];
  let drawn = '';
  // The limit of 4000 tries ends the search when `room` is too large for `count` places. The
  // pattern then has fewer drawings than asked for, without an error.
  for (let tries = 0; places.length < count && tries < 4000; tries++) {
    const [x, y] = [random() * tile, random() * tile];
    // Distance along one axis on a surface that wraps around. At 235 and 5 the plain difference is
    // 230, but across the edge it is 240 - 230 = 10, and the smaller one counts. Without this,
    // drawings could collide where two tiles meet.
    const apart = (a, b) => Math.min(Math.abs(a - b), tile - Math.abs(a - b));
    // A rejected place has used up two random numbers, but no turn, size or strength, because
    // those are drawn after this check.
    if (places.some(([ox, oy]) => Math.hypot(apart(x, ox), apart(y, oy)) < room)) continue;
    places.push([x, y]);
    // The size lies between 0.7 and 1.3. It is applied below for every motif, whereas the turn has
    // an effect only if `draw` uses it, as the functions made by `turned` do.
    const look = { turn: random() * 360, size: 0.7 + random() * 0.6 };
    const strength = 0.1 + random() * 0.16;
    // The drawing is repeated in the eight neighbouring tiles with the same look and strength, so
    // that the part cut off at one edge matches the part that appears at the opposite one.
    for (const dx of [-tile, 0, tile]) for (const dy of [-tile, 0, tile]) {
      // Copies too far outside to be seen are left out. For x = 10 the candidates are -230, 10 and
      // 250, and the first is dropped. The margin of 60 has to exceed the reach of the largest
      // motif: the cloud stays within 36 units of its centre, which is about 47 at size 1.3.
      if (x + dx < -60 || x + dx > tile + 60 || y + dy < -60 || y + dy > tile + 60) continue;
      // The opacity is on the group and not on the shapes, so overlapping parts of one motif, such
      // as a dot and its rays, don't become denser where they meet.
      drawn += `<g opacity="${strength.toFixed(3)}">${at((x + dx).toFixed(1), (y + dy).toFixed(1), draw(look), { size: look.size })}</g>`;
    }
  }
  return drawn;
}

/**
 * Makes a function for `scatter` from a finished drawing. It passes on the turn alone, because
 * `scatter` applies the size itself and would otherwise do so twice.
 */
const turned = (drawn) => ({ turn }) => at(0, 0, drawn, { turn });
/**
 * Four points at a distance of `size`, with sides that bend in to 1.2 units from the axes. The 1.2
 * doesn't grow with the size, so larger stars look more slender.
 */
const star = (size) => `M0 ${-size}Q1.2 -1.2 ${size} 0Q1.2 1.2 0 ${size}Q-1.2 1.2 ${-size} 0Q-1.2 -1.2 0 ${-size}Z`;
/**
 * Eight rays, 45 degrees apart. They are built once, before a mood's colour is known, so they use
 * `currentColor` and take the colour from the group around them in the first motif.
 */
const rays = Array.from({ length: 8 }, (_, index) => at(0, 0, ink('M0 -11V-17', 2.4, 'currentColor'), { turn: index * 45 })).join('');

/** The patterns have little contrast, so that they don't distract from the messages. */
const motifs = [
  (light) => scatter(5, 12, 46, turned(`<g color="${light}">${dot(0, 0, 7, light)}${rays}</g>`)) + scatter(9, 16, 30, () => dot(0, 0, 2, light)),
  (light) => scatter(3, 9, 58, () => patch('M-11 0C-11 -12 11 -12 11 0C11 12 -11 12 -11 0Z', light) + ink('M0 -17V-10M0 10V21M-4 10H4', 2, light)) + scatter(12, 14, 30, () => dot(0, 0, 1.8, light)),
  (light) => scatter(7, 26, 32, turned(patch('M0 -11C8 -8 8 4 0 10C-8 4 -8 -8 0 -11Z', light))),
  (light) => scatter(4, 40, 22, () => ink('M2 -10L-2 10', 1.8, light)),
  (light) => scatter(6, 9, 62, () => patch('M-26 8C-36 8 -34 -4 -24 -4C-22 -15 -6 -16 -2 -8C4 -14 16 -10 15 -2C26 -4 28 8 19 8Z', light)) + scatter(2, 12, 34, () => dot(0, 0, 1.6, light)),
  (light) => scatter(8, 16, 42, () => ink('M-18 3C-12 -9 -4 -9 0 0C4 8 12 8 18 -3', 3, light)),
  (light) => scatter(11, 6, 74, () => patch('M4 -14A15 15 0 1 0 14 8A12 12 0 0 1 4 -14Z', light)) + scatter(13, 22, 30, () => patch(star(6), light)),
  (light) => scatter(10, 20, 38, turned(patch('M0 -15C9 -8 9 7 0 15C-9 7 -9 -8 0 -15Z', light) + ink('M0 -10V19', 1.2, '#2a3d2d'))),
];

/** The colours of the speech bubbles. The first one is plain paper. */
const bubbles = ['#fffffe', '#fadd51', '#fef6ce', '#fceccd', '#fae2eb', '#e3eafd', '#eae2fc', '#f7cacb', '#eacbfc', '#f2fee4'];
/**
 * Drawn in a space of 100 by 30 units, with the tail at the top left. The body runs from x 12 to
 * 96, so its text is centred at 54 and not at 50.
 */
const bubble = (fill) => `
  <path d="M4 4L18 6H92a4 4 0 0 1 4 4v12a4 4 0 0 1-4 4H16a4 4 0 0 1-4-4V12z" fill="${fill}"/>
  ${text('今天的心情', 54, 20.5, 11.5, { anchor: 'middle', colour: '#2b2c30' })}`;

/** A paper lantern on a string. `x` is its centre. */
const lantern = (x, drawn) => `
  ${wash(x, 43, 38, 36, '#ffdf9a', 0.5)}
  <path d="M${x} 0V17" stroke="#fff3d6" stroke-width="1.2" stroke-opacity="0.7"/>
  <path d="M${x} 69V82M${x - 3} 70V78M${x + 3} 70V78" stroke="#d8604a" stroke-width="1.8" stroke-linecap="round"/>
  <ellipse cx="${x}" cy="43" rx="28" ry="25" fill="${paper}"/>
  <path d="M${x - 15} 22C${x - 22} 34 ${x - 22} 52 ${x - 15} 64M${x + 15} 22C${x + 22} 34 ${x + 22} 52 ${x + 15} 64" fill="none" stroke="#cbbd9c" stroke-width="1"/>
  <rect x="${x - 10}" y="15.5" width="20" height="4.5" rx="2" fill="#b5382a"/><rect x="${x - 10}" y="66" width="20" height="4.5" rx="2" fill="#b5382a"/>
  ${drawn}`;

const dark = '#3a2f2a';
/**
 * The paths inside inherit colour, width and rounded ends from this group, so they are written
 * without attributes of their own.
 */
const line = (drawn, tone = dark, width = 2.2) =>
  `<g fill="none" stroke="${tone}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round">${drawn}</g>`;
/**
 * Placed in the coordinates of the whole picture for a lantern with its centre at x 35. `lantern`
 * doesn't move what it is given, so another centre needs another position here too.
 */
const note = `${line('<path d="M32 50V34l11-3v16"/>')}${dot(28.8, 50.5, 3.8, dark)}${dot(39.8, 47.5, 3.8, dark)}`;

/** Two touching hearts. */
const hearts = (tone, fill) => `
  <path d="M10 16.5C3 12 1.5 8.5 1.5 6A4.3 4.3 0 0 1 10 4.6A4.3 4.3 0 0 1 18.5 6C18.5 8.5 17 12 10 16.5Z" fill="${fill}" stroke="${tone}" stroke-width="1.6" stroke-linejoin="round"/>
  <path d="M19.5 18.5C15.5 16 14.6 14 14.6 12.5A2.6 2.6 0 0 1 19.5 11.6A2.6 2.6 0 0 1 24.6 12.5C24.6 14 23.5 16 19.5 18.5Z" fill="${fill}" stroke="${tone}" stroke-width="1.5" stroke-linejoin="round"/>`;

/**
 * The label is written twice: first in half-transparent black, 0.6 units further right and down,
 * then in light colour on top. The dark circle 2 units below the paper one gives the button its
 * shadow in the same way.
 */
const button = (label, drawn) => `
  <circle cx="40" cy="31" r="26" fill="#000" fill-opacity="0.22"/>
  <circle cx="40" cy="29" r="26" fill="${paper}"/>
  ${line(drawn, dark, 2.4)}
  ${text(label, 40.6, 74.6, 14, { anchor: 'middle', colour: '#000', opacity: 0.5, font: brush })}
  ${text(label, 40, 74, 14, { anchor: 'middle', colour: '#fffaf0', font: brush })}`;

/** The avatar of anonymous users: a person behind a round fan. */
const anonymous = `
  <rect width="60" height="60" fill="#5d6272"/>
  <path d="M8 60C10 45 20 40 30 40S50 45 52 60Z" fill="#3c404d"/>
  <path d="M17 27C15 12 45 12 43 27V34H17Z" fill="#2c2e38"/>
  <circle cx="30" cy="29" r="14" fill="${paper}" stroke="#b39b6c" stroke-width="1.6"/>
  <path d="M30 43V57" stroke="#b39b6c" stroke-width="2.6" stroke-linecap="round"/>
  <path d="M20 33C25 29 27 33 30 30S36 28 40 31" fill="none" stroke="#7c8b92" stroke-width="1.6" stroke-linecap="round"/>
  <circle cx="35.5" cy="24" r="2.6" fill="#c4583c"/>`;

/**
 * Spread into the numbered pictures below, which are made at a single scale.
 */
const served = { scales: [1] };
const icon = (name, width, height, drawing) => ({ name, width, height, colours: 32, drawing });

/**
 * `size` is roughly the width of the finished head: the head measures 84 units plus its outline,
 * hence the division by 90. A size of 17 scales the face to about 0.19.
 */
const face = (kind, x, y, size) => at(x, y, head(kinds[kind].face) + faces[kind], { size: size / 90 });

/** A floating mood without its text. */
const drifting = (kind, x, y, width) => `
  ${face(kind, x, y, 17)}
  <path d="M${x + 11} ${y - 8}l6 1.5h${width}a2 2 0 0 1 2 2v9a2 2 0 0 1-2 2h-${width - 2}a2 2 0 0 1-2-2v-7z" fill="${kinds[kind].light}"/>
  <path d="M${x + 22} ${y - 1}h${width - 12}M${x + 22} ${y + 3}h${(width - 12) * 0.6}" stroke="#2b2c30" stroke-opacity="0.45" stroke-width="1.4" stroke-linecap="round"/>`;

/**
 * The floating moods start at x 212, which leaves the left side free for the title. Their first
 * argument is an index into `kinds`, counted from 0.
 */
const banner = `
  ${sky('moodnight', '#171f36', '#2b3050', '#4b4163')}
  ${wash(214, 22, 40, 30, '#fff6cf', 0.4)}<circle cx="214" cy="22" r="8" fill="#fff6d8"/>
  ${mountains({ seed: 19, y: 78, width: 380, height: 40, strength: 0.75, colour: '#0e1424', peaks: 4 })}
  ${drifting(0, 262, 26, 62)}${drifting(6, 212, 54, 78)}${drifting(3, 318, 66, 40)}${drifting(7, 250, 92, 70)}
  ${text('心情墙', 22, 54, 34, lettering)}${text('今晚，大家都在想什么', 24, 76, 11, { colour: '#fffaf0' })}`;

/** A flower that consists of one petal for each mood. */
const petals = kinds.map(({ face: fill }, kind) => {
  // The length of each petal, in the order of `kinds`. A ninth mood would need a length here and a
  // different division of the circle below.
  const reach = [58, 40, 44, 34, 42, 30, 46, 54][kind];
  // Each petal takes an eighth of the circle: mood 0 goes from 0 to 45 degrees, mood 1 from 45 to
  // 90.
  const [from, to] = [kind, kind + 1].map((index) => (index / 8) * 2 * Math.PI);
  // Angles start at the top and grow clockwise, hence the sine for x and the negative cosine for
  // y. At 0 degrees and distance 9 the result is `0.0 -9.0`, at 45 degrees and distance 58 it is
  // `41.0 -41.0`.
  const point = (angle, distance) => `${(distance * Math.sin(angle)).toFixed(1)} ${(-distance * Math.cos(angle)).toFixed(1)}`;
  // Goes out along one side, clockwise along the outer arc, back in, and anticlockwise along the
  // inner arc. The opposite sweep flags of the two arcs keep an open circle with a radius of 9 in
  // the middle.
  return `<path d="M${point(from, 9)}L${point(from, reach)}A${reach} ${reach} 0 0 1 ${point(to, reach)}L${point(to, 9)}A9 9 0 0 0 ${point(from, 9)}Z" fill="${fill}" fill-opacity="0.92"/>`;
}).join('');

const rose = `
  ${sky('moodnight2', '#171f36', '#2b3050', '#4b4163')}
  ${mountains({ seed: 52, y: 196, width: 187, height: 50, strength: 0.8, colour: '#0e1424', peaks: 2 })}
  ${at(94, 152, petals)}
  ${vertical(['今日', '心情'], 152, 20, 28, { ...lettering, gap: 1.15 })}`;

/**
 * The numbered names count from 1 while the lists count from 0, so `kinds[0]` belongs to the icon
 * and the background called 1. Moods 4 and 7 are drawn smaller and lower because the letters and
 * leaves above their heads would leave the picture: the letters reach y -52, which is about -4 at
 * the usual size and position, but about 9 with 0.94 and 57.5. The backgrounds aren't dithered,
 * and their tile of 240 units fills 480 pixels.
 */
export const moods = [
  slide('banner-moods', banner),
  cover('cover-moods', rose),
  ...kinds.flatMap(({ face, ground, light }, index) => [
    {
      ...served, name: String(index + 1), folder: 'service/moods/icons', width: 144, height: 144, colours: 96,
      drawing: `<svg width="144" height="144" viewBox="0 0 100 100">${byHand(index === 4 || index === 7 ? at(49, 57.5, head(face) + faces[index], { size: 0.94 }) : at(50, 52, head(face) + faces[index], { size: 1.08 }), { reach: 1 })}</svg>`,
    },
    {
      ...served, name: String(index + 1), folder: 'service/moods/backgrounds', width: 2 * tile, height: 2 * tile, colours: 24, dither: 0,
      drawing: `<svg width="${2 * tile}" height="${2 * tile}" viewBox="0 0 ${tile} ${tile}"><rect width="${tile}" height="${tile}" fill="${ground}"/>${motifs[index](light)}</svg>`,
    },
  ]),
  ...bubbles.map((fill, index) => ({
    ...served, name: String(index + 1), folder: 'service/moods/bubbles', width: 300, height: 90, colours: 24,
    drawing: `<svg width="300" height="90" viewBox="0 0 100 30">${bubble(fill)}</svg>`,
  })),
  { name: 'mood_wall_music', width: 80, height: 88, colours: 96, drawing: lantern(35, note) },
  { name: 'mood_wall_index_likes', width: 80, height: 88, colours: 96, drawing: lantern(45, at(31.5, 32.5, hearts(dark, '#e8705c'), { size: 1.08 })) },
  { name: 'mood_wall_publish', width: 80, height: 80, colours: 64, drawing: button('写心情', '<path d="M30 40l2.4-8.4L46 18l6 6-13.6 13.6zM42.6 21.4l6 6M30 40h20"/>') },
  { name: 'mood_wall_reload', width: 80, height: 80, colours: 64, drawing: button('换一批', '<path d="M51 26a11.5 11.5 0 0 0-21.5-3M29 32a11.5 11.5 0 0 0 21.5 3M29 16v7h7M51 42v-7h-7"/>') },
  { name: 'mood_wall_my', width: 80, height: 80, colours: 64, drawing: button('我的', '<circle cx="40" cy="23.5" r="6.5"/><path d="M28 42c1.2-6.5 5.5-9 12-9s10.8 2.5 12 9z"/>') },
  icon('mood_wall_card', 22, 22, line('<rect x="6" y="3" width="10" height="16" rx="2"/><path d="M3 6v10M19 6v10"/>', '#fffffe', 1.6)),
  icon('mood_wall_danmu', 22, 22, line('<path d="M8 5h11M3 5h1M3 11h9M16 11h3M6 17h13M3 17h0"/>', '#fffffe', 1.8)),
  { name: 'mood_wall_anonymous', width: 60, height: 60, colours: 64, drawing: anonymous },
  icon('mood_wall_like', 27, 20, hearts('#3a2f2a', 'none')),
  icon('mood_wall_liked', 27, 20, hearts('#d9402c', '#f0604a')),
  icon('mood_wall_write_comment', 19, 21, line('<path d="M17.5 10V5.5a2 2 0 0 0-2-2h-12a2 2 0 0 0-2 2v8a2 2 0 0 0 2 2H5v3.5l4-3.5M9.5 15.8l.7-2.7 6-5 1.8 2-6 5.2z"/>', dark, 1.6)),
  icon('chat_bubble_left', 16, 16, '<path d="M0 0C5 1 10 0.5 16 0V16C15 8 9 2.5 0 0Z" fill="#fffffe"/>'),
  icon('chat_small', 22, 22, line('<path d="M4 4.5h14a1.5 1.5 0 0 1 1.5 1.5v8.5A1.5 1.5 0 0 1 18 16h-6.5L7 19.5V16H4a1.5 1.5 0 0 1-1.5-1.5V6A1.5 1.5 0 0 1 4 4.5zM7.5 9.5v.6M14.5 9.5v.6M8 12.4c1.8 1.4 4.2 1.4 6 0"/>', '#fffffe', 1.6)),
  icon('eye_off', 24, 24, line('<path d="M9.8 5.7A9.4 9.4 0 0 1 12 5.4c4.8 0 8 3.6 9.5 6.6a14 14 0 0 1-2.6 3.5M6.3 7.3A14.5 14.5 0 0 0 2.5 12c1.5 3 4.7 6.6 9.5 6.6a9.3 9.3 0 0 0 4.6-1.2M9.9 10a3 3 0 0 0 4.2 4.2M4 3.5l16.5 17"/>', '#fffffe', 1.6)),
];
