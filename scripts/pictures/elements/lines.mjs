/**
 * Tiles for decorative lines, whose ends must match because they are repeated. They are 150 by 30 units, with the line
 * in the middle.
 */
import { circle, curl, line, petals, polygon, solid, without } from './paths.mjs';

const width = 150;
const middle = 15;

/** Repeats a drawing in equal steps, with one more on either side for parts that extend beyond the tile. */
const repeat = (count, draw) =>
  Array.from({ length: count + 2 }, (_, index) => `<g transform="translate(${((index - 1) * width) / count})">${draw(width / count, index)}</g>`).join('');

/**
 * A step is half a wave. The path starts one wave before the tile and ends one after it, so its
 * caps stay outside. With 6 waves the step is 12.5 and the path runs from -25 to 175. A quadratic
 * curve reaches only half the height of its control point: a height of 10 gives crests 5 units
 * from y.
 */
const wave = (count, height, y = middle) => {
  const step = width / count / 2;
  return `M${-2 * step} ${y}${`q${step / 2} ${-height} ${step} 0q${step / 2} ${height} ${step} 0`.repeat(count + 2)}`;
};

/**
 * The lines extend 5 units beyond both ends, which keeps their round caps out of the tile.
 */
const straight = (...heights) => heights.map((y) => `M-5 ${y}H155`).join('');

/** A dry brush stroke whose wavy edges match at the ends of the tile. */
const inked = (() => {
  // The sign of reach selects the upper or the lower edge. The distance from the middle stays
  // between 1.15 and 4.05, so the edges cannot cross.
  const edge = (phase, reach) =>
    Array.from({ length: 51 }, (_, index) => {
      // The 51 points cover exactly one turn from x 0 to 150. Every sine below uses a whole
      // multiple of it, so the first and last heights are equal; a fractional multiple would leave
      // a jump at the seam.
      const turn = (index / 50) * 2 * Math.PI;
      return [index * 3, middle + reach * (2.6 + 0.9 * Math.sin(turn + phase) + 0.4 * Math.sin(3 * turn + 2 * phase) + 0.15 * Math.sin(11 * turn))];
    });
  // The lower edge is reversed so that the outline runs around the stroke instead of crossing
  // itself.
  return polygon([...edge(0.4, -1), ...edge(1, 1).reverse()]);
})();

/**
 * One cell of 25 units, which enters and leaves at y 23. It only joins up when repeated 6 times.
 */
const meander = 'M0 23H20V8H6V17H13V13M20 23H25';

/** A traditional wave scale: three concentric arcs. */
const scale = (x, y) => [11.6, 7.8, 4].map((radius) => `M${x - radius} ${y}A${radius} ${radius} 0 0 1 ${x + radius} ${y}`).join('');

/**
 * Centred in a step of 50 units, so it belongs to 3 repeats.
 */
const blossom = without(
  solid(circle(1.4, [25, middle]), 0.2),
  solid(petals(5, 4.4, 3.7, { centre: [25, middle] }), 0.2),
);

/**
 * Drawings with fixed coordinates depend on their count, since the step is 150 divided by it. The
 * segment of 0.01 in morse is a dot made by its round caps, and petals at distance 0 form a plain
 * circle. In sea, the discs clear the rear scales where the front ones go.
 */
const patterns = {
  plain: line(straight(middle), 2),
  inked: without(line('M18 14.2H58M26 16.4H42M92 15H136M110 17H128M116 13.2H132', 0.5), solid(inked, 0.6)),
  double: line(straight(12), 1.2) + line(straight(17.5), 2.8),
  dashes: repeat(6, () => line(`M5 ${middle}H20`, 2.4)),
  dots: repeat(12, (step) => solid(petals(4, 0, 1.8, { centre: [step / 2, middle] }), 0.1)),
  morse: repeat(6, () => line(`M2 ${middle}H14M19.5 ${middle}h0.01`, 2.6)),
  wave: line(wave(6, 10), 2.4),
  waves: line(wave(6, 9, 10) + wave(6, 9, middle) + wave(6, 9, 20), 1.5),
  zigzag: repeat(12, (step) => line(`M0 18L${step / 2} 11L${step} 18`, 2.2)),
  diamonds: line(straight(middle), 1) + repeat(6, (step) => solid(`M${step / 2} 10L${step / 2 + 5} ${middle}L${step / 2} 20L${step / 2 - 5} ${middle}Z`, 0.6)),
  meander: repeat(6, () => line(meander, 2)),
  sea: repeat(6, () => without(solid(circle(12.2, [-12.5, 25]) + circle(12.2, [12.5, 25]), 0.6), line(scale(0, 17.5), 1.5)) + line(scale(12.5, 25), 1.5)),
  clouds: repeat(3, () => line(`M0 22H50` + 'M9 22C3 22 2 13 10 13C11 6 22 5 25 11C31 8 38 13 35 18', 1.8) + line(curl([27, 16], 4, { from: 90, turns: 1.1 }) + curl([11, 18], 2.6, { from: 90, turns: 1 }), 1.4)),
  plum: repeat(3, () => line(`M-14 ${middle}H14`, 1.4) + blossom),
  vine: line(wave(3, 12), 1.6) + repeat(3, () => [[14, 9.6, -28], [39, 20.4, 42]].map(([x, y, turn]) => `<g transform="translate(${x} ${y}) rotate(${turn})">${solid('M0 0C2 -5 7 -6 12 -3.4C9 1 4 2 0 0Z', 0.4)}</g>`).join('')),
  rope: repeat(12, () => solid('M0 19C2 15 8 15 10.5 10.4C12.5 8.6 14.6 10 12.5 11C10.5 15 4.5 15 2 19.6C0.6 21.6 -1.4 20.4 0 19Z', 0.4)),
};

export const linePatterns = Object.entries(patterns).map(([name, drawing]) => ({ name: `line-${name}`, width, height: 30, drawing }));
