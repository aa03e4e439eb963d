/*
 * Checks the conversion from a placement on the screen to pixels of the picture, and that a
 * settled placement leaves no part of the window empty.
 */
import { areaOf, boxOf, fillingScale, settle } from './cropArea';

const wide = { width: 1200, height: 800 };

// In the second case the picture is 500 points wide, so a point is 1200 / 500 = 2.4 pixels. The
// window's left edge lies 250 - 20 - 125 = 105 points into the picture, which gives x = 252, and
// its 250 points cover 600 pixels.
test.each([
  [
    'a picture that fills the window and wasn’t moved',
    wide,
    { scale: 1.5, x: 0, y: 0 },
    { x: 200, y: 0, width: 800, height: 800 },
  ],
  ['an enlarged and moved picture', wide, { scale: 2, x: 20, y: -40 }, { x: 252, y: 196, width: 600, height: 600 }],
  [
    'a panorama that is lower than the window',
    { width: 4000, height: 500 },
    { scale: 3, x: 0, y: 0 },
    { x: 4000 / 3, y: 0, width: 4000 / 3, height: 500 },
  ],
])('%s', (_name, picture, placement, expected) => {
  const area = areaOf(picture, placement);
  for (const [side, length] of Object.entries(expected)) expect(area[side as keyof typeof area]).toBeCloseTo(length, 5);
});

test('the picture always fills the window again after a gesture', () => {
  const least = fillingScale(wide);
  for (const placement of [
    { scale: 0.6, x: 400, y: 0 },
    { scale: 3, x: -900, y: 900 },
    { scale: 1.6, x: 200, y: -200 },
  ]) {
    // The first placement is raised from scale 0.6 to 1.5, which turns x = 400 into 1000 before it
    // is limited.
    const rest = settle(boxOf(wide), placement, least);
    expect(rest.scale).toBeGreaterThanOrEqual(least);
    const area = areaOf(wide, rest);
    // `areaOf` cuts off whatever lies outside the picture, so an empty strip along one side of the
    // window would make the area oblong.
    expect(area.width).toBeCloseTo(area.height, 5);
    expect(Math.min(area.x, area.y)).toBeGreaterThanOrEqual(0);
  }
});
