/*
 * Checks the calculations for borders and shadows with plain records, without rendering anything.
 * Edits are compared in document pixels, layouts and shadows in points.
 */
import type { BoxStyle } from '../../../component';
import { borderEdits, pictureLayout, shadowOf } from './pictureGeometry';
import type { ImageRecord, ImageStyle } from './record';

const record = (style: ImageStyle, containerStyle?: BoxStyle): ImageRecord => ({
  id: 'a',
  type: 'image',
  data: {},
  style,
  containerStyle,
});

// The radius is 6 * 750 / 500 * 3 / 3 = 9 points at a pixel ratio of 3, and 27 points at 1. Both
// are 27 pixels. The vertical offset uses the height of 1000 instead.
test.each([
  ['three pixels per point', 3, { radius: 9, offsetX: -4.5, offsetY: 6 }],
  ['one pixel per point, with the same finished picture', 1, { radius: 27, offsetX: -13.5, offsetY: 18 }],
])('scales a shadow with the picture, at %s', (_, pixelRatio, expected) => {
  const style = { shadowRadius: 6, shadowOffsetX: -3, shadowOffsetY: 3, shadowColor: '#000000' };
  const shadow = shadowOf(style, { width: 750, height: 1000 }, pixelRatio);
  expect(shadow).toEqual({ ...expected, color: '#000000' });
});

test.each([
  ['no radius', { shadowOffsetX: 5, shadowColor: '#000000' }, { width: 100, height: 100 }],
  ['a border that leaves no picture', { shadowRadius: 6 }, { width: -20, height: 100 }],
])('draws no shadow with %s', (_, style, size) => expect(shadowOf(style, size, 3)).toBeUndefined());

const size = { width: 300, height: 200 };
// Each side loses twice the growth of the border. At 110 the height is 200 - 220 = -20, and
// removing the border adds the 220 again; a size cut off at 0 couldn't be restored.
test.each([
  ['shrinks the picture', {}, { borderWidth: 10 }, { width: 280, height: 180 }],
  [
    'enlarges the picture when the border gets thinner',
    { borderWidth: 10 },
    { borderWidth: 0 },
    { width: 320, height: 220 },
  ],
  [
    'can make the size of the picture negative, so that it can be restored',
    {},
    { borderWidth: 110 },
    { width: 80, height: -20 },
  ],
  ['rounds the picture inside it', { borderWidth: 4 }, { borderRadius: 20 }, { borderRadius: 16 }],
  [
    'keeps round corners parallel',
    { borderWidth: 4, borderRadius: 20 },
    { borderWidth: 6 },
    { width: 296, height: 196, borderRadius: 14 },
  ],
  ["doesn't resize the picture when only the colour changes", { borderWidth: 4 }, { borderColor: '#ffffff' }, {}],
])('a border %s', (_, containerStyle, change, style) =>
  expect(borderEdits(record(size, containerStyle), change)).toEqual({ containerStyle: change, style }),
);

it('keeps the picture below its border without a gap', () => {
  const { box, border, inset, corner, outerCorner } = pictureLayout(
    { width: 276, height: 176, borderRadius: 28 },
    { borderWidth: 12, borderRadius: 40 },
    2,
  );
  // The box is 276 / 2 + 2 * 6 = 150 points wide. The inset is 5, one point less than the border,
  // and the corner is 14 + 6 - 5 = 15.
  expect([box, border, outerCorner]).toEqual([{ width: 150, height: 100 }, 6, 20]);
  expect(inset).toBeLessThan(border);
  expect(corner + inset).toBe(outerCorner);
});

it('hides a picture whose border is too wide', () => {
  const { box, corner } = pictureLayout({ width: -40, height: 60, borderRadius: -10 }, { borderWidth: 10 }, 1);
  // The negative width counts as 0, so only the two borders of 10 remain.
  expect(box).toEqual({ width: 20, height: 80 });
  expect(corner).toBeGreaterThanOrEqual(0);
});
