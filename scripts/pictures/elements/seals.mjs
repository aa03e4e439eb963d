/**
 * The impressions of seal stones in cinnabar, numbered by the index of the stone. 7 to 9 are outlines for red
 * characters; the others are filled, with white characters. 1, 3, 5, 6, 7 and 11 to 15 are vertical, 8 is horizontal.
 */
import { box, circle, petals, polygon } from './paths.mjs';

const cinnabar = '#c53127';

/** A filter for worn edges and unevenly printed areas. */
const print = (id, seed) => `
  <filter id="${id}" filterUnits="userSpaceOnUse" x="-10" y="-10" width="120" height="120" color-interpolation-filters="sRGB">
    <feTurbulence type="fractalNoise" baseFrequency="0.03" numOctaves="5" seed="${seed}" result="edge"/>
    <feDisplacementMap in="SourceGraphic" in2="edge" scale="4.4" xChannelSelector="R" yChannelSelector="G" result="cut"/>
    <feTurbulence type="fractalNoise" baseFrequency="0.32" numOctaves="3" seed="${seed + 7}"/>
    <feColorMatrix values="1 0 0 0 0  0 0 0 0 0  0 0 0 0 0  0 0 0 0 1" result="grain"/>
    <feTurbulence type="fractalNoise" baseFrequency="0.03" numOctaves="2" seed="${seed + 3}"/>
    <feColorMatrix values="1 0 0 0 0  0 0 0 0 0  0 0 0 0 0  0 0 0 0 1"/>
    <feComposite in2="grain" operator="arithmetic" k2="0.5" k3="0.5"/>
    <feColorMatrix values="0 0 0 0 0  0 0 0 0 0  0 0 0 0 0  -22 0 0 0 15.2" result="paste"/>
    <feComposite in="cut" in2="paste" operator="in"/>
  </filter>`;

/**
 * Replaces the white helper of the same name in paths.mjs and has no stroke, so a shape ends
 * exactly at its path. The even-odd rule turns nested outlines into rings: in the stone with three
 * boxes, a frame of 4.5 units is followed by a gap of 2.1 and a filled inside.
 */
const solid = (path) => `<path d="${path}" fill="${cinnabar}" fill-rule="evenodd"/>`;
const line = (path, width) => `<path d="${path}" fill="none" stroke="${cinnabar}" stroke-width="${width}" stroke-linejoin="round"/>`;

/**
 * The position is the number in the name and also sets the pattern of wear. Add new stones at the
 * end, because inserting one renames and changes all that follow.
 */
const stones = [
  solid(box(5, 5, 90, 90, 7)),
  solid(box(22, 3, 56, 94, 5)),
  solid(circle(47)),
  solid('M50 2C68 2 78 20 78 50S68 98 50 98S22 80 22 50S32 2 50 2Z'),
  solid(polygon([[18, 4], [82, 4], [96, 18], [96, 82], [82, 96], [18, 96], [4, 82], [4, 18]])),
  solid('M50 1C66 1 74 11 74 24C74 33 70 38 70 43C70 49 81 55 81 72C81 88 70 99 50 99S19 88 19 72C19 55 30 49 30 43C30 38 26 33 26 24C26 11 34 1 50 1Z'),
  solid('M50 2L77 22V94A4 4 0 0 1 73 98H27A4 4 0 0 1 23 94V22Z'),
  line(box(22, 4, 56, 92, 3), 4),
  line(box(3, 23, 94, 54, 3), 4),
  line(box(5, 5, 90, 90, 3), 4.4),
  solid(petals(4, 17, 31)),
  solid('M36 4C52 1 66 3 72 9C79 18 76 32 78 48C80 66 79 84 72 93C62 99 42 99 31 95C22 89 22 72 21 54C20 36 20 10 36 4Z'),
  solid('M42 3C62 0 79 14 81 44C83 74 76 96 56 98C38 99 24 88 23 62C22 36 24 8 42 3Z'),
  solid('M30 6C46 1 70 2 78 12C84 22 80 40 80 56C80 74 84 86 74 94C62 100 44 98 34 92C26 84 28 70 27 54C26 38 18 14 30 6Z'),
  solid(`${box(21, 2, 58, 96, 5)}${box(25.5, 6.5, 49, 87, 2)}${box(27.6, 8.6, 44.8, 82.8, 1)}`),
  solid('M58 3C72 5 77 24 76 50C75 78 70 96 52 97C32 98 18 84 19 56C20 28 38 0 58 3Z'),
];

/**
 * The seed depends only on the index, so a stone is worn in the same way on every run: stone 0
 * uses seeds 2, 9 and 5. The displacement of 4.4 moves edges by at most 2.2 units, well within the
 * margin of 10 around the filter. Ink is full where the averaged noise is below about 0.65 and
 * gone above about 0.69.
 */
export const sealStones = stones.map((drawing, index) => ({
  name: `seal-${index}`,
  width: 100,
  height: 100,
  drawing: `${print(`stone${index}`, index * 3 + 2)}<g filter="url(#stone${index})">${drawing}</g>`,
}));
