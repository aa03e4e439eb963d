/**
 * The drawing style of the stickers: slightly uneven ink lines, a few warm colours, and a white paper edge that makes
 * cut-out stickers visible on any photo. A drawing is 100 units square.
 */
import { stroke, text } from '../ink.mjs';

/**
 * Paper is also the colour of the edge that cutOut adds, and ink is the default for lines and
 * outlines. The white is not quite #fff, which the tintable drawings use instead.
 */
export const colour = {
  ink: '#33302f', paper: '#fffaf0', cream: '#f8e9c9', sand: '#e9cf9f', red: '#c53127', coral: '#e37a62', blush: '#f3b9a8',
  gold: '#e3a83a', sun: '#f7d35e', ochre: '#c4803f', brown: '#7d5138', leaf: '#7c9a5b', jade: '#4c7867', mint: '#b9cfb0',
  sky: '#a9c8cf', blue: '#55798c', grey: '#a7a29b', white: '#fffefb', lilac: '#b7a2c4', plum: '#80537a',
};

/**
 * One counter serves both kinds of filter, so ids stay unique even when several drawings end up in
 * the same document. They depend on the order in which drawings are built.
 */
let count = 0;
const newId = (kind) => `${kind}${++count}`;

/** Makes lines slightly uneven, as if drawn by hand. */
export function byHand(drawn, { reach = 1.5, size = 0.035, seed = 4 } = {}) {
  // The id is taken once and used twice below, for the filter and for the reference to it.
  const id = newId('hand');
  // The region is fixed in drawing units, from -60 to 360 across and to 260 down, so drawings up
  // to 200 units square keep a margin. Points move by at most half of reach, 0.75 units by
  // default. The fixed seed gives the same unevenness each time.
  return `
    <filter id="${id}" filterUnits="userSpaceOnUse" x="-60" y="-60" width="420" height="320">
      <feTurbulence type="fractalNoise" baseFrequency="${size}" numOctaves="2" seed="${seed}"/>
      <feDisplacementMap in="SourceGraphic" scale="${reach}" xChannelSelector="R" yChannelSelector="G"/>
    </filter>
    <g filter="url(#${id})">${drawn}</g>`;
}

/** Adds a white paper edge around the drawing. */
export function cutOut(drawn, { edge = 1.5, look } = {}) {
  const id = newId('cut');
  // The blur spreads the shape outwards, and the steep slope turns its soft rim into a nearly hard
  // one: alpha below about 0.064 becomes 0 and above about 0.136 becomes 1. The uneven lines are
  // made inside this group, so the edge follows them.
  return `
    <filter id="${id}" filterUnits="userSpaceOnUse" x="-60" y="-60" width="420" height="320" color-interpolation-filters="sRGB">
      <feGaussianBlur in="SourceAlpha" stdDeviation="${edge}"/>
      <feComponentTransfer result="edge"><feFuncA type="linear" slope="14" intercept="-0.9"/></feComponentTransfer>
      <feFlood flood-color="${colour.paper}"/>
      <feComposite in2="edge" operator="in"/>
      <feMerge><feMergeNode/><feMergeNode in="SourceGraphic"/></feMerge>
    </filter>
    <g filter="url(#${id})">${byHand(drawn, look)}</g>`;
}

/** A filled shape with an ink outline. */
export const shape = (path, fill, width = 2) =>
  `<path d="${path}" fill="${fill}" stroke="${colour.ink}" stroke-width="${width}" stroke-linejoin="round" stroke-linecap="round"/>`;

/**
 * Even-odd filling lets an outline inside another one cut a hole.
 */
export const patch = (path, fill, opacity = 1) => `<path d="${path}" fill="${fill}" fill-opacity="${opacity}" fill-rule="evenodd"/>`;

export const ink = (path, width = 2, tone = colour.ink) =>
  `<path d="${path}" fill="none" stroke="${tone}" stroke-width="${width}" stroke-linejoin="round" stroke-linecap="round"/>`;

export const dot = (x, y, radius, fill = colour.ink, opacity = 1) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}" fill-opacity="${opacity}"/>`;

/**
 * The turn is about the oval's own centre, and width 0 leaves out the outline.
 */
export const oval = (x, y, rx, ry, fill, { turn = 0, width = 2 } = {}) =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}" transform="rotate(${turn} ${x} ${y})" ${width ? `stroke="${colour.ink}" stroke-width="${width}"` : ''}/>`;

/**
 * The drawing is scaled first, then turned about its own origin, then moved. A point at (0, -15)
 * with size 1.15 placed at (66, 46) ends at (66, 28.75).
 */
export const at = (x, y, drawn, { turn = 0, size = 1, flip = false } = {}) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${flip ? -size : size} ${size})">${drawn}</g>`;

/**
 * The given look comes last and so replaces the white colour or the centring.
 */
export const letters = (words, x, y, size, look = {}) => text(words, x, y, size, { colour: '#fff', anchor: 'middle', ...look });

/** The fonts by script style. */
export const hands = { brush: 'Ma Shan Zheng', running: 'Zhi Mang Xing', grass: 'Liu Jian Mao Cao', seal: 'Quillet Seal', song: 'Noto Serif CJK SC', latin: 'Great Vibes' };

export { stroke };
