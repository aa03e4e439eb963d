import { fitInside, fitted, keepInside, pagesToTurn, toggleZoom, zoom } from './placement';

const frame = { width: 375, height: 667 };
const room = { frame, picture: { width: 375, height: 187.5 } };

test('a large picture is fitted into its frame, and a small one keeps its size', () => {
  expect(fitInside({ width: 2000, height: 1000 }, frame)).toEqual(room.picture);
  expect(fitInside({ width: 100, height: 1334 }, frame)).toEqual({ width: 50, height: 667 });
  expect(fitInside({ width: 80, height: 60 }, frame)).toEqual({ width: 80, height: 60 });
});

test('the point between the fingers stays in place, and there is no gap at the edges', () => {
  const focus = { x: 300, y: 333.5 };
  const { scale, x } = zoom(room, fitted, 2, focus);
  expect(scale).toBe(2);
  // The focus must stay 112.5 points to the right of the centre.
  expect(x + 112.5 * scale).toBe(112.5);
  expect(zoom(room, { scale: 2, x: 187.5, y: 0 }, 0.1, focus)).toEqual(fitted);
  expect(keepInside(room, { scale: 2, x: 900, y: 90 })).toEqual({ scale: 2, x: 187.5, y: 0 });
});

test('a double tap enlarges a long picture to the full width, and the next one resets it', () => {
  const long = { frame, picture: { width: 50, height: 667 } };
  const opened = toggleZoom(long, fitted, { x: 187.5, y: 0 });
  expect(opened.scale * 50).toBe(375);
  expect(toggleZoom(long, opened, { x: 0, y: 0 })).toEqual(fitted);
});

test.each([
  [80, 0.1, 0],
  [81, 0.1, -1],
  [-81, 0, 1],
  [-20, -0.8, 1],
  [20, 0.8, -1],
  [-100, 0.8, 0],
  [0, -3, 0],
])('a picture released %d points beyond its edge at a speed of %d turns %d pages', (distance, speed, pages) => {
  expect(pagesToTurn(distance, speed)).toBe(pages);
});
