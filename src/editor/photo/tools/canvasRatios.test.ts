import { ratioPresets } from './canvasRatios';

it.each([
  [
    3000,
    2000,
    [
      [3000, 2000],
      [2000, 2000],
      [1500, 2000],
      [2666.67, 2000],
      [1125, 2000],
      [3000, 1687.5],
    ],
  ],
  [
    1080,
    1440,
    [
      [1080, 1440],
      [1080, 1080],
      [1080, 1440],
      [1080, 810],
      [810, 1440],
      [1080, 607.5],
    ],
  ],
])('offers the largest canvas of each ratio within %d × %d', (width, height, sizes) => {
  const cut = ratioPresets(width, height).map((preset) =>
    [preset.width, preset.height].map((side) => Math.round(side * 100) / 100),
  );
  expect(cut).toEqual(sizes);
});
