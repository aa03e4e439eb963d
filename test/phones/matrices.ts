/** Calculates the positions of rotated and scaled views. */

/** The six numbers of a CSS `matrix(a, b, c, d, e, f)`. */
export type Matrix = [number, number, number, number, number, number];

export interface Point {
  x: number;
  y: number;
}

const shift = (x: number, y: number): Matrix => [1, 0, 0, 1, x, y];

/** Multiplies two matrices. The second one is applied first. */
export const times = ([a, b, c, d, e, f]: Matrix, [g, h, i, j, k, l]: Matrix): Matrix => [
  a * g + c * h,
  b * g + d * h,
  a * i + c * j,
  b * i + d * j,
  a * k + c * l + e,
  b * k + d * l + f,
];

export const apply = ([a, b, c, d, e, f]: Matrix, { x, y }: Point): Point => ({
  x: a * x + c * y + e,
  y: b * x + d * y + f,
});

export function undo([a, b, c, d, e, f]: Matrix, point: Point): Point {
  const size = a * d - b * c;
  const [x, y] = [point.x - e, point.y - f];
  return { x: (d * x - c * y) / size, y: (a * y - b * x) / size };
}

const angleOf = (angle: string) => parseFloat(angle) * (angle.endsWith('deg') ? Math.PI / 180 : 1);

const steps: Record<string, (value: any) => Matrix> = {
  translateX: (x) => [1, 0, 0, 1, x, 0],
  translateY: (y) => [1, 0, 0, 1, 0, y],
  scale: (by) => [by, 0, 0, by, 0, 0],
  scaleX: (by) => [by, 0, 0, 1, 0, 0],
  scaleY: (by) => [1, 0, 0, by, 0, 0],
  rotate: (angle) => {
    const [sin, cos] = [Math.sin(angleOf(angle)), Math.cos(angleOf(angle))];
    return [cos, sin, -sin, cos, 0, 0];
  },
};

interface Turned {
  width: number;
  height: number;
  style: Record<string, any>;
}

/** Returns the matrix that converts positions within a view to positions within its parent. */
export function matrixOf({ width, height, style }: Turned, { x, y }: Point): Matrix {
  if (!Array.isArray(style.transform)) return shift(x, y);
  const origin: string = style.transformOrigin ?? '';
  const [left, top] = [origin.includes('left') ? 0 : width / 2, origin.includes('top') ? 0 : height / 2];
  const own = style.transform.flatMap((step: object) =>
    Object.entries(step).flatMap(([name, value]) => (steps[name] ? [steps[name](value)] : [])),
  );
  return [...own, shift(-left, -top)].reduce(times, shift(x + left, y + top));
}
