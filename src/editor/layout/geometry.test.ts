import { Screen } from '@/theme/Screen';

import { keptInSight, pinchCentre, pinchFactor, snapToCanvas } from './boxGeometry';
import { displayMetrics } from './displayMetrics';
import { inPoints } from './lengths';
import calculateRotatedCorners, {
  calculateCoordinatePoint,
  calculateRotate,
  draggedAngle,
  snapAngle,
} from './rotation';

beforeEach(() => {
  Screen.pixelRatio = 2;
  Screen.dimensions = { width: 390, height: 844 };
  Screen.height = 635 + 110 + Screen.navBarHeight;
});

it.each([
  [720, 1200, 1, 360, 600],
  [1440, 720, 0.5, 360, 180],
  [720, 2400, 0.5, 180, 600],
  [20, 20000, 0.06, 0.6, 600],
])('displays a canvas of %d × %d at scale %d', (width, height, scale, virtualWidth, virtualHeight) => {
  expect(displayMetrics({ width, height })).toMatchObject({ width: width / 2, scale, virtualWidth, virtualHeight });
});

const canvas = { width: 1080, height: 2000 };
it.each([
  [10, 0],
  [-10, 0],
  [11, 11],
  [875, 880],
  [885, 880],
  [869, 869],
])('snaps a box 200 pixels wide from x = %d to %d', (x, snapped) => {
  expect(snapToCanvas({ x, y: 500 }, { width: 200, height: 100 }, canvas)).toEqual({ x: snapped, y: 500 });
  expect(snapToCanvas({ x: 500, y: 1915 }, { width: 200, height: 100 }, canvas).y).toBe(1900);
});

it.each([
  ['completely outside', 0, { x: 1500, y: -400 }, { x: 1000, y: -20 }],
  ['inside', 0, { x: -100, y: 40 }, { x: -100, y: 40 }],
  ['rotated, with its unrotated corner outside', 90, { x: -200, y: 40 }, { x: -170, y: 40 }],
])('keeps 80 pixels of a box on the canvas: %s', (_, rotate, corner, place) => {
  const { x, y } = keptInSight(corner, { width: 400, height: 100 }, canvas, 80, rotate);
  expect([x, y]).toEqual([expect.closeTo(place.x), expect.closeTo(place.y)]);
});

it.each([
  [1.2, 1.4],
  [0.8, 0.6],
  [0.3, 0.1],
])('converts a pinch scale of %d to a factor of %d', (scale, factor) => {
  expect(pinchFactor(scale)).toBeCloseTo(factor);
});

it.each([
  ['in the middle', 340, 400, 2, 140],
  ['at an edge', 0, 400, 2, 0],
  ['near an edge', 68, 400, 2, 28],
  ['that becomes longer than the canvas', 68, 400, 3, -12],
  ['exactly as long as the canvas', 1e-13, 1080, 2, -540],
  ['that sticks out a little', -10, 400, 2, -20],
  ['that sticks out', -60, 400, 0.5, 40],
])('scales a box %s', (_, x, width, factor, scaled) => {
  const pinched = (start: number, length: number, by: number) => {
    const centre = pinchCentre({ x: start, y: 0, width: length, height: 100 }, canvas, 20);
    return centre.x + (start - centre.x) * by;
  };
  expect(pinched(x, width, factor)).toBeCloseTo(scaled);
});

it('rotates corners clockwise about the centre', () => {
  const [topLeft, bottomRight] = [
    { x: 10, y: 20 },
    { x: 110, y: 70 },
  ];
  expect(calculateRotatedCorners(topLeft, bottomRight, 0)).toEqual({
    topLeft,
    bottomRight,
    topRight: { x: 110, y: 20 },
    bottomLeft: { x: 10, y: 70 },
  });
  const { x, y } = calculateRotatedCorners(topLeft, bottomRight, 90).topLeft;
  expect([x, y]).toEqual([expect.closeTo(85), expect.closeTo(-5)]);
});

it.each([
  [3, 0],
  [-3, 0],
  [4, 4],
  [84, 84],
  [85, 90],
  [93.9, 90],
  [94, 94],
  [-178, -180],
  [272, 270],
  [-357, 0],
])('snaps an angle of %d° to %d°', (angle, snapped) => {
  expect(snapAngle(angle) + 0).toBe(snapped);
});

it.each([
  ['down from the bottom right corner', { x: 50, y: 50 }, 0, { x: -50, y: 50 }, 45],
  ['up from the bottom left corner, after a rotation by 90°', { x: -50, y: 50 }, 90, { x: 0, y: -50 }, 135],
])('rotates a square so that its handle follows the finger: %s', (_, handle, rotate, drag, angle) => {
  expect(draggedAngle(handle, rotate, drag)).toBeCloseTo(angle);
});

it('calculates points at an angle', () => {
  expect(calculateRotate({ x: 1, y: 0 }, 90)).toEqual({ x: 0, y: -1 });
  expect(calculateCoordinatePoint({ x: 0, y: 0 }, 90, 10)).toEqual({ x: 10, y: 0 });
});

it('converts lengths to points without changing the original style', () => {
  const stored = { width: 300, fontSize: 0, height: '50%', opacity: 0.5, position: { x: 30, y: 60, bottom: 0 } };
  const kept = structuredClone(stored);
  expect(inPoints(stored)).toEqual({
    width: 150,
    fontSize: 0,
    height: '50%',
    opacity: 0.5,
    position: { x: 15, y: 30, bottom: 0 },
  });
  expect(stored).toEqual(kept);
});
