/**
 * The badges for photos: bookplates, seals, calligraphy, the Four Gentlemen (plum, orchid, bamboo, chrysanthemum) and
 * almanac pages. Badges in two tones have a light version first and a dark one second, each with a glow of the other
 * tone, so that they are readable on any photo.
 */
import { around, at as onRing, circle, curl, line, petals, solid, without } from './elements/paths.mjs';
import { sealStones } from './elements/seals.mjs';
import { birds, boat, brush, chance, cinnabar, ink, mountains, paper, print, stroke, text, vertical } from './ink.mjs';
import { column, square } from './stickers/seals.mjs';

/**
 * In a badge with two tones this colour only marks where something is drawn, because `glow` keeps
 * the transparency and replaces the colour. The almanac pages search for this exact string to
 * recolour their drawings.
 */
const white = '#fff';
/**
 * SVG applies these from right to left: the drawing is scaled and mirrored, then turned about its
 * own origin, and only then moved, so its origin ends up at (x, y). A `flip` of -1 mirrors left
 * and right only.
 */
const place = (x, y, drawing, { turn = 0, size = 1, flip = 1 } = {}) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${size * flip} ${size})">${drawing}</g>`;

/**
 * Counts through the whole run, so that each glow has its own id. A badge with a seal in `rest`
 * has two filters in one SVG, and with equal ids both drawings could not get their own.
 */
let filters = 0;

/** Adds a soft glow in one colour. `tone` changes the colour of the drawing itself. */
function glow(drawing, around, { tone, strength = 0.5, reach = 1.5 } = {}) {
  const id = `glow${++filters}`;
  // Fills the shape of the drawing with the tone. Only the transparency of the drawing survives,
  // so details inside a shape must be real gaps, not other colours. Without a tone the drawing
  // itself is merged on top.
  const own = tone ? `<feFlood flood-color="${tone}"/><feComposite in2="SourceAlpha" operator="in" result="own"/>` : '';
  // The region runs from -100 to 300 in the drawing's own units, which leaves room for the blur
  // around badges of up to 150 by 150. The slope makes the blurred edge firmer: an opacity of 0.5
  // becomes 0.85, and from about 0.59 it is full. The glow is merged first, so it lies below the
  // drawing.
  return `
    <filter id="${id}" filterUnits="userSpaceOnUse" x="-100" y="-100" width="400" height="400" color-interpolation-filters="sRGB">
      <feGaussianBlur in="SourceAlpha" stdDeviation="${reach}"/>
      <feComponentTransfer result="soft"><feFuncA type="linear" slope="1.7"/></feComponentTransfer>
      <feFlood flood-color="${around}" flood-opacity="${strength}"/><feComposite in2="soft" operator="in" result="edge"/>
      ${own}
      <feMerge><feMergeNode in="edge"/><feMergeNode in="${tone ? 'own' : 'SourceGraphic'}"/></feMerge>
    </filter>
    <g filter="url(#${id})">${drawing}</g>`;
}

/**
 * The position becomes the end of the file name, `_0` for light and `_1` for dark, so swapping the
 * two would swap the pictures behind the names.
 */
const tones = [
  { tone: '#fffdf7', around: '#000', strength: 0.75 },
  { tone: '#1d1b1a', around: '#fff', strength: 0.55 },
];

/** Creates a light and a dark version of a badge. `rest` keeps its own colours. */
const inTwoTones = (name, width, height, drawing, rest = '') =>
  tones.map(({ tone, around, strength }, variant) => ({
    name: `${name}_${variant}`, width, height, drawing: glow(drawing, around, { tone, strength }) + (rest && glow(rest, around, { strength: 0.35 })),
  }));

/** A very small seal below a line of text. */
const smallSeal = (letters, x, y, size) => place(x, y, sealStones[0].drawing + square(letters, '#fffaf0'), { size: size / 100 });

// ------------------------------------------------------------ book plates

const notched = (inset, notch, width = 100, height = 136) => {
  // With an inset of 3 and the default size, the edges are at 3, 3, 97 and 133.
  const [left, top, right, bottom] = [inset, inset, width - inset, height - inset];
  // Goes clockwise from the top left. The arcs turn the other way (sweep 0), so each is centred on
  // the corner itself and cuts a quarter circle out of it instead of rounding it.
  return `M${left + notch} ${top}H${right - notch}A${notch} ${notch} 0 0 0 ${right} ${top + notch}V${bottom - notch}A${notch} ${notch} 0 0 0 ${right - notch} ${bottom}H${left + notch}A${notch} ${notch} 0 0 0 ${left} ${bottom - notch}V${top + notch}A${notch} ${notch} 0 0 0 ${left + notch} ${top}Z`;
};

/**
 * The scene is clipped to x 11 to 89 and y 15 to 101, so scenes may run over their edges. The line
 * below it is open from 42 to 58 for the small flower at 50. The title stands at 52, off the
 * middle by half its letter spacing of 4.
 */
const plate = (title, scene) =>
  line(notched(3, 9), 2.2) + line(notched(7.4, 8), 0.8) +
  `<clipPath id="scene"><rect x="11" y="15" width="78" height="86"/></clipPath><g clip-path="url(#scene)">${scene}</g>` +
  line('M16 105H42M58 105H84', 0.8) + solid(petals(4, 1.5, 1.3, { centre: [50, 105] }), 0.2) +
  text(title, 52, 121.5, 12.4, { colour: white, font: print, weight: 700, anchor: 'middle', spacing: 4 });

/**
 * Each `t` mirrors the curve before it, so crests and troughs take turns. A row has seven arcs of
 * 10, from 12 to 82; every second row is shifted by 7 and ends at 89, exactly the right edge of
 * the scene.
 */
const waves = (y, rows = 3) =>
  Array.from({ length: rows }, (_, row) => line(`M${12 + (row % 2) * 7} ${y + row * 6}q5 -3.4 10 0t10 0t10 0t10 0t10 0t10 0t10 0`, 0.9)).join('');

/**
 * The sun has a radius of 8.5 but the gap in the far hills one of 10.5. The ring of 2 between them
 * keeps the sun visible, as both end up in the same colour.
 */
const landscape =
  solid(circle(8.5, [68, 33]), 0) +
  without(solid(circle(10.5, [68, 33]), 0), mountains({ seed: 23, x: 4, y: 40, width: 92, height: 30, strength: 0.62, colour: white, peaks: 3 })) +
  mountains({ seed: 8, x: 6, y: 56, width: 60, height: 26, strength: 0.95, colour: white, peaks: 2 }) + birds([[34, 30], [42, 35]], 4, white, 1) + waves(87);

const willow = [0, 1, 2, 3, 4, 5, 6].map((twig) => {
  // The remainder gives uneven lengths that are the same in each run: the seven twigs end at 46,
  // 63, 57, 51, 68, 62 and 56.
  const [x, end] = [14 + twig * 7, 46 + ((twig * 17) % 23)];
  const leaves = Array.from({ length: 6 }, (_, row) => {
    // Spreads six leaves evenly from 22 to `end` + 2, so the last one starts just below the tip of
    // the twig. For the first twig that is 22 to 48.
    const y = 22 + ((end - 20) * row) / 5;
    const side = row % 2 ? 1 : -1;
    return stroke([x + 2, y], [x + 2 + side * 3, y + 2], [x + 2 + side * 3.4, y + 7], 1.4, white);
  }).join('');
  return line(`M${x - 3} 14Q${x + 3} 22 ${x + 2} ${end}`, 0.8) + leaves;
}).join('');
const river = willow + boat(56, 80, 15, white) + line('M28 90H82M20 95H50M60 95H88', 0.9) + solid(circle(7, [74, 31]), 0);

/**
 * The stamens and the centre are cut out of the petals, because in a single tone they would vanish
 * if drawn on top. All sizes follow `radius`: with 10, the filaments run from 2.2 to 6.2. The
 * array `centre` becomes "60,33" in the template, which `translate` accepts.
 */
const blossom = (radius, centre = [0, 0], turn = 0) =>
  `<g transform="translate(${centre}) rotate(${turn})">${without(
    solid(circle(radius * 0.12, [0, 0]), 0) +
      around(5, (angle) => {
        const [[x, y], [a, b]] = [onRing(angle, radius * 0.22, [0, 0]), onRing(angle, radius * 0.62, [0, 0])];
        return line(`M${x} ${y}L${a} ${b}`, radius * 0.07) + solid(circle(radius * 0.06, [a, b]), 0);
      }).join(''),
    solid(petals(5, radius * 0.56, radius * 0.47, { centre: [0, 0] }), 0),
  )}</g>`;

/**
 * The lines of writing and the fold are gaps in the solid pages, so the photo shows through them.
 * The branch and blossoms are added afterwards and stay whole.
 */
const book =
  without(
    line('M50 68C42 60 28 59 18 63M50 75C42 67 28 66 18 70M50 82C42 74 28 73 18 77M50 68C58 60 72 59 82 63M50 75C58 67 72 66 82 70M50 82C58 74 72 73 82 77', 0.9) + line('M50 60V92', 1),
    solid('M50 61C40 52 24 52 13 56V86C24 82 40 83 50 91C60 83 76 82 87 86V56C76 52 60 52 50 61Z', 0),
  ) +
  line('M13 90C24 86 40 87 50 95C60 87 76 86 87 90', 1.1) +
  stroke([26, 50], [46, 40], [76, 17], 1.6, white) + stroke([48, 38], [50, 28], [46, 18], 0.9, white) +
  blossom(7.5, [60, 33], 10) + blossom(6, [45, 21], 40) + blossom(5.4, [76, 20]) + solid(circle(2, [34, 43]), 0) + solid(circle(1.6, [69, 41]), 0);

/**
 * Only the two curves on the belly are cut out of the pot. Handle, lid, table and steam are
 * separate shapes around it.
 */
const tea =
  without(
    line('M30 62C40 66 56 66 66 62M38 72C44 75 52 75 58 72', 0.9),
    solid('M31 56C22 62 20 76 27 87H69C74 80 75 72 72 66C78 64 80 58 86 55L82 50C76 52 71 56 66 56Z', 0),
  ) +
  line('M29 62C15 58 12 74 24 80', 2.4) + solid('M36 53H61C60 48 54 46 48.5 46S37 48 36 53Z', 0) + solid(circle(2.6, [48.5, 42.5]), 0) + line('M18 91H82', 1.2) + line('M26 95.5H74', 0.8) +
  line('M76 44C70 38 82 34 76 27C72 22 78 19 77 16M68 40C64 35 71 32 68 27', 1);

/**
 * `inTwoTones` returns a pair, so `flatMap` makes one list of eight, from `a_1_0` to `a_4_1`. The
 * numbers come from the order here, so a new plate belongs at the end if the existing names are to
 * stay.
 */
const plates = [['山水相逢', landscape], ['一蓑烟雨', river], ['开卷有益', book], ['且吃茶去', tea]].flatMap(([title, scene], index) =>
  inTwoTones(`a_${index + 1}`, 100, 136, plate(title, scene)),
);

// ------------------------------------------------------------ seals

const seals = [
  [0, (tone) => square('平安喜乐', tone)],
  [3, (tone) => column('自在', { x: 50, width: 38, top: 15, bottom: 85 }, tone)],
  [4, (tone) => square('见素抱朴', tone, 14)],
  [5, (tone) => column('福', { x: 50, width: 27, top: 9, bottom: 38 }, tone) + column('禄', { x: 50, width: 37, top: 51, bottom: 91 }, tone)],
].map(([stone, letters], index) => ({
  name: `d_${index + 1}_0`, width: 100, height: 100,
  drawing: glow(sealStones[stone].drawing + letters('#fffaf0'), '#fffaf0', { strength: 0.5, reach: 1.3 }),
}));

// ------------------------------------------------------------ calligraphy

const written = { colour: white, font: brush };
const running = { colour: white, font: 'Zhi Mang Xing' };
/**
 * Each row holds width, height, letters and seal. The seal is passed as `rest`, since the tone
 * would turn its stone and letters into one flat shape.
 */
const calligraphy = [
  [62, 150, vertical(['清风徐来'], 31, 4, 29, written), smallSeal('清风', 24, 132, 15)],
  [84, 138, vertical(['花好'], 58, 4, 38, running) + vertical(['月圆'], 26, 38, 38, running), smallSeal('圆', 50, 100, 14)],
  [70, 150, vertical(['且听风吟'], 35, 13, 27, running) + line('M12 8V142M58 8V142', 1.2) + line('M8 5H62M8 145H62', 2), smallSeal('吟', 29, 127, 12)],
  [150, 66, text('山高水长', 68, 42, 35, { ...written, anchor: 'middle' }) + stroke([6, 54], [66, 48], [128, 52], 1.5, white) + stroke([30, 59], [80, 56], [112, 57], 0.8, white), smallSeal('山水', 133, 34, 14)],
].flatMap(([width, height, letters, mark], index) => inTwoTones(`e_${index + 1}`, width, height, letters, mark));

// ------------------------------------------------------------ the four noble plants

/** A round window with a plant that grows out of it through `gaps` in the frame. */
const window = (plant, gaps) => without(gaps, line(circle(43), 2.2) + line(circle(39), 0.8)) + plant;
/**
 * A stroke of 3 adds 1.5 on each side of a shape that inherits it, which leaves some air between
 * plant and frame. A shape with its own stroke attributes keeps those.
 */
const widened = (plant) => `<g stroke="#fff" stroke-width="3">${plant}</g>`;

/**
 * Kept apart from the blossoms because the branches alone, widened, also serve as gaps in the
 * window frame.
 */
const branches =
  stroke([4, 88], [34, 78], [56, 46], 4.4, white) + stroke([55, 48], [66, 30], [92, 12], 2.4, white) + stroke([36, 71], [30, 48], [36, 26], 1.8, white) + stroke([66, 33], [80, 36], [88, 46], 1.3, white);
const plum = branches +
  blossom(11.5, [58, 45], 12) + blossom(9.5, [36, 30], 50) + blossom(9, [80, 22], 20) + blossom(7, [28, 56]) + blossom(6.4, [84, 42], 33) +
  [[93, 10], [40, 15], [70, 60], [46, 66]].map(([x, y]) => solid(circle(2.5, [x, y]), 0)).join('');

/**
 * Each pair is a turn in degrees and a length. The petal is drawn upwards from the origin, so 0
 * points up and positive turns go clockwise. A petal of 14 has its tip at y -14.
 */
const orchidFlower =
  [[-100, 13], [-35, 14], [35, 13], [100, 11], [165, 8]].map(([turn, length]) => place(0, 0, solid(`M0 0C-4 ${-length * 0.4} -2.6 ${-length * 0.8} 0 ${-length}C2.6 ${-length * 0.8} 4 ${-length * 0.4} 0 0Z`, 0), { turn })).join('');
/**
 * Each leaf is given by its foot, bend, tip and width. The feet lie close together at y 92, so
 * that the leaves fan out from one tuft. The flowers sit near the ends of the two thin stems, (40,
 * 36) and (72, 52).
 */
const orchid =
  [[[46, 92], [30, 54], [2, 44], 2.6], [[48, 92], [40, 30], [16, 10], 2.6], [[51, 92], [58, 34], [96, 26], 3], [[52, 92], [70, 60], [97, 68], 2.4], [[50, 92], [52, 50], [60, 22], 2], [[45, 92], [26, 74], [6, 76], 1.8]]
    .map(([from, bend, to, width]) => stroke(from, bend, to, width, white)).join('') +
  line('M49 90C46 66 44 50 40 36M51 90C58 74 66 60 72 52', 1.1) + place(39, 33, orchidFlower, { turn: -14 }) + place(74, 48, orchidFlower, { turn: 40, size: 0.86 });

/**
 * The leaf lies to the right of its origin, so a turn of 0 points right, 90 down and 150 down to
 * the left.
 */
const bambooLeaf = (x, y, turn, length = 26) => place(x, y, stroke([0, 0], [length * 0.42, 0], [length, length * 0.08], 3.4, white), { turn });
/**
 * `joints` must run from top to bottom. As the first one is skipped, `joints[index]` is the joint
 * above `y`, and five joints make four segments.
 */
const stalk = (x, lean, joints, width) =>
  joints.slice(1).map((y, index) => {
    const [top, bottom] = [joints[index], y];
    // The stalk stands at `x` at height 94 and has moved by `lean` at height 4. For the thick
    // stalk, height 22 gives 36 + 72 / 90 × 10 = 44, where its upper leaves are attached.
    const shift = (height) => x + ((94 - height) / 90) * lean;
    // Each segment stops 1 short of its joints, which leaves a gap of 2 between segments. The ring
    // in that gap is 1.44 times as wide as the stalk; the lowest joint gets none.
    return `<path d="M${shift(bottom - 1)} ${bottom - 1}L${shift(top + 1)} ${top + 1}" stroke="#fff" stroke-width="${width}" fill="none"/>` + line(`M${shift(top) - width * 0.72} ${top}h${width * 1.44}`, 1.1);
  }).join('');
/**
 * The leaves repeat the joints' positions as rounded numbers, so they must be moved by hand when a
 * stalk changes.
 */
const bamboo =
  stalk(36, 10, [2, 22, 44, 68, 97], 4.2) + stalk(62, -4, [10, 34, 62, 92], 2.4) +
  [[44, 22, 24, 30], [44, 22, 58, 27], [44, 22, -6, 24], [42, 44, 150, 28], [42, 44, 118, 25], [42, 44, 178, 20], [60, 34, 30, 32], [60, 34, 62, 26], [60, 34, 2, 30], [60, 62, 50, 27], [60, 62, 20, 30], [46, 8, 160, 28], [46, 8, 190, 22], [46, 8, 128, 22]]
    .map(([x, y, turn, length]) => bambooLeaf(x, y, turn, length)).join('');

const longPetal = (length, width) => solid(`M0 0C${-width} ${-length * 0.5} ${-width * 0.9} ${-length} 0 ${-length}S${width} ${-length * 0.5} 0 0Z`, 0);
/**
 * Builds the flower from the outer ring inwards. `below` is all that has been drawn so far.
 */
const bloom = () =>
  [[17, 22, 3, 0], [15, 16, 2.8, 11], [11, 10.6, 2.4, 4]].reduce((below, [count, length, width, first]) => {
    const ring = around(count, (turn) => place(0, 0, longPetal(length, width), { turn }), first).join('');
    // The same petals, 1 longer and with 0.7 more width: the middle ring of 16 and 2.8 cuts with
    // 17 and 3.5.
    const edge = around(count, (turn) => place(0, 0, longPetal(length + 1, width + 0.7), { turn }), first).join('');
    // The wider petals are cut out before the ring is added, so a thin gap separates it from the
    // petals below. Without it, the rings would merge into one blot.
    return without(edge, below) + ring;
  }, '');
const jaggedLeaf = solid('M0 0C3 -7 8 -5 9 -9C13 -8 15 -5 17 -7C21 -4 22 0 27 2C22 5 19 3 16 7C13 4 10 9 7 6C4 7 2 3 0 0Z', 0);
/**
 * The blooms come last. Their outer petals of 22 reach 13.2 at size 0.6 and 26.4 at size 1.2,
 * which the gaps in the frame must cover.
 */
const chrysanthemum =
  line('M54 50C50 66 50 80 44 97M50 74C62 68 68 64 76 60', 2) + place(48, 80, jaggedLeaf, { turn: 160 }) + place(50, 76, jaggedLeaf, { turn: 18 }) + place(50, 64, jaggedLeaf, { turn: 196, size: 0.9 }) +
  place(80, 58, bloom(), { size: 0.6 }) + place(48, 36, bloom(), { size: 1.2 });

/**
 * Each row holds the plant, its name, the corner of the seal and the gaps. The gaps cut the frame
 * only, never the plant. For the chrysanthemum they are circles of 27 and 14, slightly larger than
 * its blooms.
 */
const plants = [
  [plum, '梅', 70, 76, widened(branches) + solid([[80, 22, 8], [84, 42, 6], [93, 10, 2]].map(([x, y, radius]) => circle(radius, [x, y])).join(''), 4)],
  [orchid, '兰', 70, 78, widened(orchid)],
  [bamboo, '竹', 74, 74, widened(bamboo)],
  [chrysanthemum, '菊', 74, 80, solid(circle(27, [48, 33]) + circle(14, [80, 58]), 2)],
].flatMap(([plant, name, x, y, gaps], index) => inTwoTones(`f_${index + 1}`, 100, 100, window(plant, gaps), smallSeal(name, x, y, 15)));

// ------------------------------------------------------------ pages of an almanac

const pages = [
  ['出游', '赶路', cinnabar], ['饮茶', '牛饮', '#4c7867'], ['读书', '走神', '#3f5f78'], ['会友', '爽约', '#b07a2a'], ['早睡', '熬夜', '#6d4a72'],
].map(([good, bad, colour], index) => {
  const random = chance(index * 31 + 5);
  // Walks from the right edge at 96 to the left one at about 4 in 24 steps, so it joins the sides
  // of the sheet. Every second point lies 1.1 lower, and the random part makes the teeth uneven.
  const torn = Array.from({ length: 25 }, (_, step) => `L${96 - step * 3.833} ${(127 + (step % 2) * 1.1 + random() * 1.4).toFixed(1)}`).join('');
  const cloud = line(curl([0, 0], 4.6, { from: 90, turns: 1.2 }) + 'M-12 4.6H14M-7 8H8', 0.9).replaceAll('#fff', colour);
  // In the blossom, only the text from the first `<g mask` onwards is recoloured. White before
  // that must stay, because the brightness of a mask decides what is visible. If `without` wrote
  // its group differently, the pattern would not match and the blossom would stay white.
  return {
    name: `g_${index + 1}_0`, width: 100, height: 134,
    drawing: glow(
      `<path d="M4 6H96V127${torn}L4 6Z" fill="${paper}"/>
       <path d="M4 6H96V31H4Z" fill="${colour}"/>
       ${[26, 74].map((x) => `<circle cx="${x}" cy="12" r="2.6" fill="#2a2522"/><path d="M${x} 12V3" stroke="#d9d2c4" stroke-width="2" stroke-linecap="round"/>`).join('')}
       ${text('今日黄历', 52, 26, 10.5, { colour: paper, anchor: 'middle', spacing: 4, weight: 700 })}
       <path d="M9 36H91V121H9Z" fill="none" stroke="${colour}" stroke-width="0.9"/>
       <circle cx="31" cy="58" r="16.5" fill="${colour}"/>
       ${text('宜', 31, 67.5, 27, { colour: paper, font: brush, anchor: 'middle' })}
       ${vertical([good], 69, 39, 29, { font: brush, colour: ink })}
       <path d="M14 104H86" stroke="${colour}" stroke-width="0.6"/>
       ${text(`忌 ${bad}`, 15, 116, 9, { colour: ink, weight: 700, spacing: 1 })}
       ${place(75, 109, cloud, { size: 0.8 })}
       ${place(31, 89, blossom(7)).replace(/(<g mask.*)/s, (drawn) => drawn.replaceAll('#fff', colour))}`,
      '#000', { strength: 0.4, reach: 1.8 },
    ),
  };
});

const longest = 400;

export const badges = [...plates, ...seals, ...calligraphy, ...plants, ...pages].map(({ name, width, height, drawing }) => {
  // The longer side becomes 400: a plate of 100 by 136 is scaled by 2.94 to 294 by 400.
  const scale = longest / Math.max(width, height);
  // The new size also becomes the view box in `draw.mjs`, so the drawing has to be enlarged by the
  // same factor. Only one size is written, into `badges` instead of the default folder.
  return {
    name, folder: 'badges', width: Math.round(width * scale), height: Math.round(height * scale), scales: [1], colours: 48, dither: 0.2,
    drawing: `<g transform="scale(${scale})">${drawing}</g>`,
  };
});
