import { cropInside, fitSquare } from './pictureSizes';

const size = (width: number, height: number) => ({ width, height });

test.each([
  ['a wide picture', size(4000, 3000), 1200, false, size(1200, 900)],
  ['a small one', size(300, 200), 1200, false, size(300, 200)],
  ['a small one that is enlarged', size(300, 200), 1200, true, size(1200, 800)],
  ['a thin line', size(5000, 1), 100, false, size(100, 1)],
])('scales %s to fit a square', (_name, picture, side, enlarge, fitted) => {
  expect(fitSquare(picture, side, enlarge)).toEqual(fitted);
});

test.each([
  ['inside the picture', { x: 10.4, y: 20.6, width: 30, height: 40 }, { x: 10, y: 21, width: 30, height: 40 }],
  ['across its edges', { x: -5, y: 90, width: 200, height: 50 }, { x: 0, y: 90, width: 100, height: 10 }],
  ['outside of it', { x: 300, y: 0, width: 10, height: 10 }, { x: 99, y: 0, width: 1, height: 10 }],
])('crops an area %s', (_name, area, cut) => {
  expect(cropInside(size(100, 100), area)).toEqual(cut);
});
