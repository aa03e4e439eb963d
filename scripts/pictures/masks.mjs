/** Masks for photos: drawn areas cover the photo, transparent areas show it. The app sets the colour. */
import { around, at, box, curve, petals, solid, without } from './elements/paths.mjs';
import { shapes } from './elements/shapes.mjs';

const whole = '<rect width="100" height="100" fill="#fff"/>';
const drawingOf = (shape) => shapes.find(({ name }) => name === `shape-${shape}`).drawing;

/** Windows for a square in the middle of a canvas. */
const windows = Object.fromEntries(
  ['circle', 'card', 'begonia', 'plum', 'hexagon', 'diamond', 'arch', 'fan', 'heart', 'star'].map((shape) => [shape, drawingOf(shape)]),
);

/** An uneven edge around a regular border, as from a brush or torn paper. */
function uneven(swing, count) {
  const points = around(count, (angle, index) => {
    const [x, y] = at(angle, 1, [0, 0]);
    const toBorder = 44 / Math.max(Math.abs(x), Math.abs(y));
    return at(angle, toBorder + swing * Math.sin(index * 2.4) * Math.cos(index * 0.7));
  });
  return solid(curve(points, { closed: true }), 0);
}

const holes = around(11, (_, index) => [3, 90.5].map((x) => box(x, 2.4 + index * 8.9, 6.5, 5, 1.2)).join('')).join('');

/** Frames that are stretched over the whole canvas. */
const frames = {
  margin: solid(box(5, 5, 90, 90), 0),
  corners: solid(box(0, 0, 100, 100, 9), 0),
  oval: `<ellipse cx="50" cy="50" rx="47" ry="47" fill="#fff"/>`,
  torn: uneven(1.6, 96),
  film: solid(box(13, 0, 74, 100), 0) + solid(holes, 0),
  flower: solid(petals(8, 34, 15), 0),
};

const mask = (name, drawing, colours) => ({ name, folder: 'service/masks', width: 1080, height: 1080, scales: [1], colours, dither: 0, drawing });

/**
 * A mask for templates: the lower half of a photo fades to dark, so that text is readable there. The mask has its final
 * colour, because browsers tint half-transparent dark pixels inaccurately.
 */
const dusk = `
  <linearGradient id="dusk" x2="0" y2="1">
    ${[[0.3, 0], [0.4, 0.1], [0.48, 0.3], [0.56, 0.6], [0.63, 0.84], [0.7, 0.97], [0.75, 1]].map(([at, opacity]) => `<stop offset="${at}" stop-color="#15131c" stop-opacity="${opacity}"/>`).join('')}
  </linearGradient>
  <rect width="1080" height="1080" fill="url(#dusk)"/>`;

export const masks = [
  ...Object.entries({ ...windows, ...frames }).map(([name, clear]) => mask(name, `<g transform="scale(10.8)">${without(clear, whole)}</g>`, 16)),
  mask('dusk', dusk, 256),
];
