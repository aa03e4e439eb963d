/** Calculates the corners and angles of rotated boxes. Angles are in degrees, clockwise; y grows downwards. */

export interface Point {
  x: number;
  y: number;
}

export interface Corners {
  topLeft: Point;
  topRight: Point;
  bottomLeft: Point;
  bottomRight: Point;
}

const radians = (angle: number) => (angle * Math.PI) / 180;
const degrees = (angle: number) => (angle * 180) / Math.PI;
const hundredths = (value: number) => Math.round(100 * value) / 100;

/** The corners of a box that is rotated about its centre. */
export default function calculateRotatedCorners(topLeft: Point, bottomRight: Point, angle: number): Corners {
  const [sin, cos] = [Math.sin(radians(angle)), Math.cos(radians(angle))];
  const centre = { x: (topLeft.x + bottomRight.x) / 2, y: (topLeft.y + bottomRight.y) / 2 };
  const turned = (x: number, y: number): Point => {
    const [right, down] = [x - centre.x, y - centre.y];
    return { x: right * cos - down * sin + centre.x, y: right * sin + down * cos + centre.y };
  };
  return {
    topLeft: turned(topLeft.x, topLeft.y),
    topRight: turned(bottomRight.x, topLeft.y),
    bottomLeft: turned(topLeft.x, bottomRight.y),
    bottomRight: turned(bottomRight.x, bottomRight.y),
  };
}

export function calculateRotate({ x, y }: Point, angle: number): Point {
  const [sin, cos] = [Math.sin(radians(angle)), Math.cos(radians(angle))];
  return { x: hundredths(x * cos + y * sin), y: hundredths(-x * sin + y * cos) };
}

const calculateCoordinateRelativePoint = (origin: Point, offset: Point): Point => ({
  x: hundredths(offset.x + origin.x),
  y: hundredths(offset.y + origin.y),
});

export const calculateCoordinatePoint = (origin: Point, angle: number, distance: number): Point =>
  calculateCoordinateRelativePoint(origin, calculateRotate({ x: distance, y: 0 }, (angle - 90 + 360) % 360));

/**
 * The new rotation of a box when its handle is dragged. `handle` is the position of the handle relative to the box's
 * centre, `rotate` the rotation before, and `drag` the movement of the finger.
 */
export function draggedAngle(handle: Point, rotate: number, drag: Point): number {
  const direction = ({ x, y }: Point) => degrees(Math.atan2(x, -y));
  const turn = direction({ x: handle.x + drag.x, y: handle.y + drag.y }) - direction(handle);
  // Normalises the change to between -180° and 180°, so that the box rotates the shorter way.
  return snapAngle((((turn + 540) % 360) - 180 + rotate) % 360);
}

/** Snaps an angle to the nearest multiple of 90° if it is close to it. */
export function snapAngle(angle: number): number {
  const size = Math.abs(angle);
  if (size < 4 || size > 356) return 0;
  const near = [90, 180, 270].find((right) => size > right - 6 && size < right + 4);
  return near ? Math.sign(angle) * near : angle;
}
