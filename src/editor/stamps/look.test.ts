/*
 * Checks the colour of a stamp by its place and the order in which taps change it.
 */
import { colorsOf, newLook, nextColor } from './look';

const photo = { width: 300, height: 200 };

// Stamps turn black from 30 points before the paper: from y 200 − 30 = 170 in arrangement 4 and
// from x 300 − 30 = 270 in arrangement 5.
test.each([
  ['over the photo', 0, { x: 0, y: 190 }, '#c04633'],
  ['far above the paper', 4, { x: 0, y: 169 }, '#c04633'],
  ['near the paper', 4, { x: 0, y: 170 }, '#000'],
  ['beside the paper', 5, { x: 269, y: 0 }, '#c04633'],
  ['on the paper at the right', 5, { x: 310, y: 0 }, '#000'],
])('the colour of a stamp %s', (_, imageStyle, place, color) => {
  expect(colorsOf({ ...newLook, colorStyle: 2 }, place, { ...photo, imageStyle }).color).toBe(color);
});

test.each([
  ['black first', photo, ['#000', '#c04633', '#ffbd17', '#fff', '#000']],
  [
    'from the black that a stamp has on a light photo',
    { ...photo, isLightAt: () => true },
    ['#c04633', '#ffbd17', '#fff', '#000', '#c04633'],
  ],
])('taps cycle through all colours, %s', (_, ground, colors) => {
  let look = newLook;
  const corner = { x: 0, y: 0 };
  // There are four colours, so the fifth tap must repeat the first. An untouched stamp counts as
  // colour 0, or as 1 (black) on a light photo, hence the different starts.
  const seen = Array.from({ length: 5 }, () => {
    look = { ...look, colorStyle: nextColor(look, corner, { imageStyle: 0, ...ground }) };
    return colorsOf(look, corner, { imageStyle: 0, ...ground }).color;
  });
  expect(seen).toEqual(colors);
});
