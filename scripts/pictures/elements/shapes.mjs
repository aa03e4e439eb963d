/** Basic shapes and ornaments: filled as a background for text, and as an outline to frame it. */
import { around, at, box, circle, curl, line, petals, polygon, solid, without } from './paths.mjs';

/**
 * Tips and notches alternate every 36 degrees, starting with a tip at the top. The centre is at 53
 * because the lowest tips reach only 38.8 below it, while the top one reaches 48 above.
 */
const star = polygon(around(10, (angle, index) => at(angle, index % 2 === 0 ? 48 : 22, [50, 53])));
const heart = 'M50 91C20 67 5 50 5 32C5 18 15 9 27 9C37 9 46 15 50 25C54 15 63 9 73 9C85 9 95 18 95 32C95 50 80 67 50 91Z';
const arch = 'M14 95V45A36 40 0 0 1 86 45V95Z';
/**
 * The second arc runs back with the opposite sweep, so both arcs bulge upwards.
 */
const fan = 'M4 39.4A56 56 0 0 1 96 39.4L68 75A22 22 0 0 0 32 75Z';
const gourd =
  'M50 20C62 20 68 28 67 36C66 42 62 44 62 48C62 52 80 56 80 74C80 88 68 96 50 96C32 96 20 88 20 74C20 56 38 52 38 48C38 44 34 42 33 36C32 28 38 20 50 20Z';
const cloud = 'M24 76A17 17 0 0 1 25 42A25 25 0 0 1 73 40A18 18 0 0 1 76 76Z';
/** The spirals inside the cloud, and the wind below it. */
const cloudCurls = [
  curl([27, 59], 8.5, { from: 200, turns: 1.3 }),
  curl([50, 45], 13, { from: 230, turns: 1.4 }),
  curl([75, 58], 8.5, { from: 160, turns: 1.3, back: true }),
].join('');
const wind = 'M34 87H93M7 87H22';
/**
 * An open curve, kept apart from the gourd so that it is always stroked and never filled.
 */
const stem = 'M50 20C50 12 54 8 60 5';

/** Each of these shapes has a filled and an outline version. */
const outlines = {
  circle: circle(46),
  square: box(6, 6, 88, 88),
  card: box(6, 6, 88, 88, 14),
  triangle: polygon([[50, 9], [95, 87], [5, 87]]),
  diamond: polygon([[50, 4], [96, 50], [50, 96], [4, 50]]),
  hexagon: polygon(around(6, (angle) => at(angle, 46))),
  star,
  heart,
  arch,
  begonia: petals(4, 21, 26),
  plum: petals(5, 25, 21, { centre: [50, 52] }),
  fan,
};

/**
 * Both versions come from the same path, so an entry has to be a bare outline and not a finished
 * element.
 */
const pairs = Object.entries(outlines).flatMap(([name, path]) => [
  [name, solid(path)],
  [`${name}-line`, line(path)],
]);

/**
 * The petal grows upwards from 50, 84 and turns around that point. Width is the reach of the
 * control points, so the petal itself is narrower. The stroke width of 1 is searched for as text
 * when the petals are combined.
 */
const lotusPetal = (turn, length, width) =>
  `<g transform="rotate(${turn} 50 84)">${solid(`M50 84C${50 - width} ${84 - length * 0.35} ${50 - width * 0.8} ${84 - length * 0.7} 50 ${84 - length}C${50 + width * 0.8} ${84 - length * 0.7} ${50 + width} ${84 - length * 0.35} 50 84Z`, 1)}</g>`;

/** The petals from back to front, each with a gap around it. */
const lotus = [[-74, 44, 15], [74, 44, 15], [-48, 58, 17], [48, 58, 17], [-24, 68, 18], [24, 68, 18], [0, 74, 18]].reduce(
  (drawn, [turn, length, width]) => {
    const petal = lotusPetal(turn, length, width);
    // A copy with a wider stroke is cut out of everything drawn so far before the petal is added.
    // The stroke grows from 1 to 5, half of it outwards, which leaves a gap of 2 units. If the
    // search text no longer matched, the gaps would vanish silently.
    return without(petal.replace('stroke-width="1"', 'stroke-width="5"'), drawn) + petal;
  },
  '',
);

/**
 * The veins are gaps in the leaf. The stalk is added after the cut and starts inside the base, so
 * the two merge.
 */
const ginkgo = without(
  line('M50 60V24', 2.2) + line('M45 66L29 34M55 66L71 34M41 69L16 48M59 69L84 48', 1.2),
  solid('M50 76C34 74 14 66 4 52C8 32 26 16 46 14C48 16 49 20 50 26C51 20 52 16 54 14C74 16 92 32 96 52C86 66 66 74 50 76Z', 1),
) + line('M50 74C50 84 47 91 41 96', 3.4);

/**
 * Five scales 20 units apart, with an outer radius of 10, cover the whole width from 0 to 100.
 */
const waves = (y) => [10, 30, 50, 70, 90].map((x) => [10, 6, 2].map((radius) => `M${x - radius} ${y}A${radius} ${radius} 0 0 1 ${x + radius} ${y}`).join('')).join('');

/**
 * The hills end at 72, just where the crests of the upper row of waves begin, 10 above 82. The
 * clip ends at 42 and the ring starts at 45, which leaves a gap of 3.
 */
const mountains = `
  <clipPath id="round"><circle cx="50" cy="50" r="42"/></clipPath>
  <g clip-path="url(#round)">
    <circle cx="66" cy="30" r="8" fill="#fff"/>
    ${without(line('M38 30L32 46L38 52L31 66M62 50L58 58L62 64', 2), solid('M0 70L38 24L54 52L63 42L100 74V72H0Z', 0.1))}
    ${line(waves(82), 2)}${line(waves(93).replaceAll('M', 'M'), 2)}
  </g>${line(circle(46.5))}`;

/**
 * The even-odd rule makes the inner box a square hole.
 */
const coin = solid(`${circle(46)}${box(33, 33, 34, 34, 1)}`, 1);
const coinRim = line(circle(39), 2) + line(box(28.5, 28.5, 43, 43, 1), 2);

/** A Chinese knot: one cord that crosses itself alternately over and under, and ends in loops. */
const knot = (() => {
  const places = [29, 43, 57, 71];
  // Neighbouring crossings always differ: at the first column and row the upright cord is on top,
  // and one column further the horizontal one is.
  const crossings = places.flatMap((x, column) => places.map((y, row) => ({ x, y, isOver: (column + row) % 2 === 0 })));
  const upright = (over) => crossings.filter(({ isOver }) => isOver === over).map(({ x, y }) => `M${x} ${y - 4}v8`).join('');
  const across = (over) => crossings.filter(({ isOver }) => isOver === over).map(({ x, y }) => `M${x - 4} ${y}h8`).join('');
  // Replaces only the first occurrence, which is the cap and not the join. Round caps would
  // lengthen the cuts beyond their 8 units.
  const butt = (path, width) => line(path, width).replace('round', 'butt');
  // Each turn adds a loop joining the two middle cords and a corner loop from the end of an outer
  // cord at 71, 22 to that of the next side at 78, 29. These ends match the cords, which run from
  // 22 to 78.
  const loops = around(4, (turn) => `<g transform="rotate(${turn} 50 50)">${line('M43 22C43 7 57 7 57 22M71 22C71 2 98 29 78 29', 5)}</g>`);
  // Each set of cords is interrupted where the other is on top. The cuts are 9 wide for a cord of
  // 5, so a gap of 2 remains on both sides.
  return `
    <g transform="translate(50 46) scale(0.72) rotate(45) translate(-50 -50)">
      ${without(butt(upright(true), 9), line(places.map((y) => `M22 ${y}H78`).join(''), 5))}
      ${without(butt(across(false), 9), line(places.map((x) => `M${x} 22V78`).join(''), 5))}
      ${loops.join('')}
    </g>
    ${line('M50 86V97M45 88V95M55 88V95')}`;
})();

/**
 * The ribs are cut out of the body; the caps and cords are added afterwards so that the mask does
 * not affect them.
 */
const lantern =
  without(line('M50 22V76M37 23C29 38 29 60 37 75M63 23C71 38 71 60 63 75', 1.8), solid('M34 21H66C98 30 98 68 66 77H34C2 68 2 30 34 21Z', 1)) +
  solid('M37 14.5H63M37 83.5H63', 4) + line('M50 3V13M50 85V97M43 86V94M57 86V94', 2.2);

/** The character 囍 ("double happiness"), as on red paper cuts for weddings. */
const joy = (() => {
  const half = 'M7 14H51M28 4V25M13 25H43M14 35H42V46H14ZM19 53L21 58M37 53L35 58M3 62H51M13 72H43V94H13Z';
  // Mirroring turns x into 100 - x. The long strokes end at 51 and so at 49 in the copy, and this
  // overlap joins the halves.
  return line(half, 5) + `<g transform="translate(100) scale(-1 1)">${line(half, 5)}</g>`;
})();

/**
 * These have no automatic outline version, so gourd and cloud list theirs separately. The curls
 * are gaps in the filled cloud but lines in the other one.
 */
const singles = [
  ['ring', solid(`${circle(46)}${circle(30)}`, 1)],
  ['moon', solid('M62 6A45 45 0 1 0 94 66A38 38 0 0 1 62 6Z')],
  ['drop', solid('M50 5C60 26 80 42 80 64A30 30 0 0 1 20 64C20 42 40 26 50 5Z')],
  ['leaf', without(line('M12 88L66 34', 2.6), solid('M10 90C2 42 34 8 92 8C92 66 58 98 10 90Z', 1))],
  ['gourd', solid(gourd) + line(stem, 4)],
  ['gourd-line', line(gourd) + line(stem)],
  ['cloud', without(line(cloudCurls, 2.6), solid(cloud)) + line(wind)],
  ['cloud-line', line(cloud + cloudCurls + wind)],
  ['coin', without(coinRim, coin)],
  ['lotus', lotus],
  ['ginkgo', ginkgo],
  ['mountains', mountains],
  ['knot', knot],
  ['lantern', lantern],
  ['joy', joy],
];

export const shapes = [...pairs, ...singles].map(([name, drawing]) => ({ name: `shape-${name}`, width: 100, height: 100, drawing }));
