/*
 * Checks how the main colours are found in raw pixels and then handed to the boxes of a document.
 * Small pictures are built from runs of equal dots, so the expected colours are exact. The
 * document test feeds its result back in to show that nothing is copied without need.
 */
import { mainColors, withPhotoColors } from './photoColors';
import type { PhotoDocument } from './types';

const dots = (...colors: [count: number, ...rgb: number[]][]) => ({
  pixels: colors.flatMap(([count, ...rgb]) => Array.from({ length: count }, () => rgb).flat()),
  channels: 3,
});

it.each([
  ['a red umbrella on a large grey wall', dots([500, 96, 114, 122], [70, 220, 60, 48]), ['#60727a', '#dc3c30']],
  ['one colour', dots([576, 40, 40, 40]), ['#282828', '#282828']],
  [
    'shades of grey',
    { pixels: [...Array(300).fill(20), ...Array(276).fill(200)], channels: 1 },
    ['#141414', '#c8c8c8'],
  ],
])('finds the main colours of %s', (_, picture, colors) => {
  // Sorting as strings makes this check independent of the order by lightness. With a single
  // colour, the second group stays empty and keeps its starting colour.
  expect(mainColors(picture, 2).sort()).toEqual(colors);
});

it('gives only the boxes of a colour card the colours of the photo, from dark to light', () => {
  const box = (isPhotoColor: boolean) => ({
    type: 'view',
    data: { isPhotoColor },
    style: { backgroundColor: '#422355' },
  });
  const photo = { type: 'image', isDefault: true, data: { uri: 'a.jpg' }, style: {} };
  const document = { width: 100, height: 100, components: [photo, box(true), null, box(false), box(true)] };
  const known = new Map([['a.jpg', dots([300, 240, 240, 240], [276, 20, 20, 90])]]);
  const shown = withPhotoColors(document as unknown as PhotoDocument, known);
  const colors = shown.components.map(
    (component) => (component?.style as { backgroundColor?: string })?.backgroundColor,
  );
  // The two marked boxes get two colours in document order, skipping the `null` and the unmarked
  // box between them.
  expect(colors).toEqual([undefined, '#14145a', undefined, '#422355', '#f0f0f0']);
  expect(withPhotoColors(shown, known)).toBe(shown);
  expect(withPhotoColors(shown, new Map())).toBe(shown);
});
