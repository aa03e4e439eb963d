/** Snowflakes: an arm that is mirrored and repeated six times. They are named after types of snow crystals. */
import { around, at, box, circle, line, polygon, solid } from './paths.mjs';

/** Side branches on both sides of an arm: their distance from the centre and their length. */
const twigs = (places, width = 2.6) =>
  line(places.map(([from, length]) => `M50 ${50 - from}l${length * 0.866} ${-length * 0.5}M50 ${50 - from}l${-length * 0.866} ${-length * 0.5}`).join(''), width);

/**
 * The stroke runs from the centre straight up, so arm(45) ends at y = 5. A length of 50 would
 * reach the edge of the 100-unit picture before the stroke width is counted.
 */
const arm = (length, width = 3.4) => line(`M50 50V${50 - length}`, width);

/**
 * Each corner lies at this radius from the centre. The turn is handed to `around`, which is how
 * crown and window get a hexagon turned by 30 degrees.
 */
const hexagon = (radius, turn = 0) => polygon(around(6, (angle) => at(angle, radius), turn));

/**
 * A rhombus that starts on the arm and points outwards. The width is half of what is seen: gem(29,
 * 18, 6) runs from y = 21 to y = 3 and from x = 44 to x = 56.
 */
const gem = (from, length, width) => `M50 ${50 - from}l${width} ${-length / 2}l${-width} ${-length / 2}l${-width} ${length / 2}Z`;

/**
 * The control points sit at 0.45 and 0.8 of the length, so the widest part lies beyond the middle,
 * nearer the outer end. The curve reaches three quarters of the given width: drop(12, 33, 12)
 * spans y = 38 to y = 5 and bulges 9 units to either side.
 */
const drop = (from, length, width) =>
  `M50 ${50 - from}C${50 + width} ${50 - from - length * 0.45} ${50 + width} ${50 - from - length * 0.8} 50 ${50 - from - length}C${50 - width} ${50 - from - length * 0.8} ${50 - width} ${50 - from - length * 0.45} 50 ${50 - from}Z`;

/**
 * An arm points up from (50, 50). Parts inside rotate(30 50 50) fall halfway between two arms,
 * because the copies are 60 degrees apart. Anything in `centre` is drawn a single time.
 */
const flakes = {
  star: { arm: arm(45) + twigs([[26, 16]]) },
  dendrite: { arm: arm(46) + twigs([[14, 10], [25, 14], [36, 8]]) },
  fern: { arm: arm(46, 2.6) + twigs([[9, 7], [16, 13], [23, 16], [30, 12], [37, 7]], 2) },
  plate: { arm: arm(46) + twigs([[35, 9]]) + line('M50 50V30', 2), centre: line(hexagon(26)) + line(hexagon(14), 2) },
  sector: { arm: solid('M50 46L59 26L54 5H46L41 26Z', 1) },
  needle: { arm: arm(46, 2.6) + `<g transform="rotate(30 50 50)">${arm(26, 2.6)}${solid(circle(2.2, [50, 20]), 1)}</g>` + solid(circle(3, [50, 5]), 1) },
  gems: { arm: arm(28, 2.6) + solid(gem(29, 18, 6), 1) + twigs([[16, 9]]) + `<g transform="rotate(30 50 50)">${solid(gem(24, 10, 3.5), 1)}</g>` },
  petals: { arm: solid(drop(12, 33, 12), 1) + `<g transform="rotate(30 50 50)">${line('M50 26V9', 2.6)}${solid(circle(2.4, [50, 6]), 1)}</g>`, centre: solid(circle(5), 1) },
  crown: { arm: arm(34) + line('M38 12L50 22L62 12') + solid(circle(3.2, [50, 8]), 1), centre: solid(hexagon(11, 30), 1) },
  lace: { arm: line(drop(14, 30, 13), 2.4) + twigs([[22, 7]], 2) + arm(30, 2) + solid(circle(2.4, [50, 3.6]), 1), centre: solid(circle(3), 1) },
  window: { arm: line('M50 50V4M50 24L65 15.5M50 24L35 15.5', 3) + line('M39 31L50 37L61 31', 2.4), centre: line(hexagon(24, 30), 2.4) },
  frost: { arm: arm(22, 5) + solid(box(46, 14, 8, 8, 1), 1) + solid(circle(2.8, [50, 6]), 1) + `<g transform="rotate(30 50 50)">${solid(circle(3.6, [50, 20]), 1)}</g>` },
  soft: { arm: line('M50 50V12', 7) + line('M50 27L61 20M50 27L39 20', 6) },
};

/**
 * The centre follows the arms so that it covers the point where they meet. A flake without one
 * adds an empty string, otherwise the text "undefined" would end up in the drawing.
 */
export const snowflakes = Object.entries(flakes).map(([name, flake]) => ({
  name: `snow-${name}`,
  width: 100,
  height: 100,
  drawing: around(6, (angle) => `<g transform="rotate(${angle} 50 50)">${flake.arm}</g>`).join('') + (flake.centre ?? ''),
}));
