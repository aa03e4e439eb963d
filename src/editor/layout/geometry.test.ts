import { Screen } from '@/theme/Screen';

import { keptInSight, pinchFactor, snapToCanvas } from './boxGeometry';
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
])('a canvas of %d × %d is shown at %d', (width, height, scale, virtualWidth, virtualHeight) => {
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
])('a box 200 wide that is dragged to %d lies at %d', (x, snapped) => {
  expect(snapToCanvas({ x, y: 500 }, { width: 200, height: 100 }, canvas)).toEqual({ x: snapped, y: 500 });
  expect(snapToCanvas({ x: 500, y: 1915 }, { width: 200, height: 100 }, canvas).y).toBe(1900);
});

it.each([
  ['beside it', 0, { x: 1500, y: -400 }, { x: 1000, y: -20 }],
  ['inside', 0, { x: -100, y: 40 }, { x: -100, y: 40 }],
  ['upright, though its own corner is far outside', 90, { x: -200, y: 40 }, { x: -170, y: 40 }],
])('80 pixels of a box stay on the canvas: %s', (_, rotate, corner, place) => {
  const { x, y } = keptInSight(corner, { width: 400, height: 100 }, canvas, 80, rotate);
  expect([x, y]).toEqual([expect.closeTo(place.x), expect.closeTo(place.y)]);
});

it.each([
  [1.2, 1.4],
  [0.8, 0.6],
  [0.3, 0.1],
])('fingers that spread by %d scale by %d', (scale, factor) => {
  expect(pinchFactor(scale)).toBeCloseTo(factor);
});

it('turns corners clockwise about the centre', () => {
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
])('an angle of %d becomes %d', (angle, snapped) => {
  expect(snapAngle(angle) + 0).toBe(snapped);
});

it.each([
  ['down from the lower right corner', { x: 50, y: 50 }, 0, { x: -50, y: 50 }, 45],
  ['up from the lower left one, where it is after a quarter turn', { x: -50, y: 50 }, 90, { x: 0, y: -50 }, 135],
])('a square dragged by its handle follows it: %s', (_, handle, rotate, drag, angle) => {
  expect(draggedAngle(handle, rotate, drag)).toBeCloseTo(angle);
});

it('finds points at an angle', () => {
  expect(calculateRotate({ x: 1, y: 0 }, 90)).toEqual({ x: 0, y: -1 });
  expect(calculateCoordinatePoint({ x: 0, y: 0 }, 90, 10)).toEqual({ x: 10, y: 0 });
});

it('gives stored lengths in points and leaves the stored style alone', () => {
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
