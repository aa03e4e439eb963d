/*
 * Checks the geometry of cropping on one 400 × 300 picture: dragging and touching the frame, then
 * rotating, mirroring and choosing proportions. Expected results of drags are listed as x, y,
 * width and height.
 */
import { dragFrame, holdAt } from './cropFrame';
import { aspectOf, chooseRatio, mirror, newShape, type Shape, turn } from './shape';

const picture = { width: 400, height: 300 };
const frame = { x: 100, y: 50, width: 200, height: 200 };

describe('dragging the crop frame', () => {
  // In the fifth case the corner at (100, 50) stays still, with 300 pixels to its right and 250
  // below, so a square stops at 250. In the last case the middle of the left edge, (100, 150),
  // stays still: the height of 240 spreads around it and y becomes 30.
  it.each([
    ['moves the frame, but not beyond the picture', { x: 0, y: 0 }, { x: 500, y: -20 }, undefined, [200, 30, 200, 200]],
    ['resizes the frame by the dragged edges', { x: 1, y: -1 }, { x: 30, y: -20 }, undefined, [100, 30, 230, 220]],
    [
      'never makes the frame smaller than its minimum',
      { x: -1, y: 0 },
      { x: 900, y: 0 },
      undefined,
      [252, 50, 48, 200],
    ],
    ['keeps the proportions and the opposite corner', { x: -1, y: -1 }, { x: 50, y: 0 }, 1, [150, 100, 150, 150]],
    [
      'stops when a frame with fixed proportions reaches the edge of the picture',
      { x: 1, y: 1 },
      { x: 300, y: 0 },
      1,
      [100, 50, 250, 250],
    ],
    ['grows evenly at both ends of a dragged edge', { x: 1, y: 0 }, { x: 40, y: 0 }, 1, [100, 30, 240, 240]],
  ] as const)('%s', (_what, hold, moved, aspect, [x, y, width, height]) => {
    expect(dragFrame(frame, hold, moved, picture, aspect)).toEqual({ x, y, width, height });
  });

  // The frame spans 100 to 300 across and 50 to 250 down. The second point lies 10 pixels outside
  // the right edge, yet within the reach of 20.
  it.each([
    [
      { x: 95, y: 55 },
      { x: -1, y: -1 },
    ],
    [
      { x: 310, y: 150 },
      { x: 1, y: 0 },
    ],
    [
      { x: 200, y: 150 },
      { x: 0, y: 0 },
    ],
  ])('drags the right edges for a touch at %j: %j', (point, hold) => {
    expect(holdAt(frame, point, 20)).toEqual(hold);
  });
});

describe('rotating and mirroring', () => {
  const start: Shape = { ...newShape(picture), frame: { x: 10, y: 20, width: 100, height: 50 } };

  it('keeps a frame without fixed proportions on its part of the picture', () => {
    const once = turn(picture, start);
    // x is 300 - 20 - 50 = 230, and y is the old x.
    expect(once).toMatchObject({ turns: 1, frame: { x: 230, y: 10, width: 50, height: 100 } });
    // Four turns in all: `turns` wraps from 3 to 0.
    expect([1, 2, 3].reduce((shape) => turn(picture, shape), once)).toEqual(start);
    expect(mirror(picture, mirror(picture, once))).toEqual(once);
  });

  it('replaces a frame with fixed proportions by the largest one that fits', () => {
    const upright = turn(picture, chooseRatio(picture, start, '3:4'));
    expect(upright.frame).toEqual({ x: 0, y: 0, width: 300, height: 400 });
    // `original` follows the rotated picture, 300 × 400, not the 400 × 300 that is passed in.
    expect(aspectOf(picture, chooseRatio(picture, upright, 'original'))).toBe(3 / 4);
  });
});
