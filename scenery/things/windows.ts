import { Mesh } from '../light/mesh';
import { layers2 } from '../light/noise';
import type { Random } from '../light/random';
import { add, across, scale, subtract, type Vector } from '../light/vectors';
import { ball } from './vessels';

export interface Panes {
  /** The point on which the sunlight falls. */
  on: Vector;
  /** The direction from the window to the sun. */
  sun: Vector;
  /** The distance between the window and the point on which the sunlight falls. */
  distance: number;
  columns: number;
  rows: number;
  pane: readonly [width: number, height: number];
  /** The width of the window's bars. */
  bar?: number;
  /** By how much the wall extends beyond the window. */
  wall?: number;
}

/** A wall with a window, through which sunlight falls on a point. It is outside of the picture. */
export function windowWall({ on, sun, distance, columns, rows, pane, bar = 0.05, wall = 3 }: Panes): Mesh {
  const mesh = new Mesh();
  const [side, up] = across(sun);
  const middle = add(on, scale(sun, distance));
  const [width, height] = [columns * pane[0], rows * pane[1]];
  const board = (x0: number, y0: number, x1: number, y1: number) => {
    const corners = [[x0, y0], [x1, y0], [x1, y1], [x0, y1]].map(([x, y]) =>
      mesh.corner(add(middle, subtract(scale(side, x), scale(up, -y)))),
    );
    mesh.triangle(corners[0], corners[1], corners[2]);
    mesh.triangle(corners[0], corners[2], corners[3]);
  };
  const [right, top] = [width / 2, height / 2];
  board(-wall, top, wall, wall);
  board(-wall, -wall, wall, -top);
  board(-wall, -top, -right, top);
  board(right, -top, wall, top);
  for (let i = 1; i < columns; i++) board(-right + i * pane[0] - bar / 2, -top, -right + i * pane[0] + bar / 2, top);
  for (let i = 1; i < rows; i++) board(-right, -top + i * pane[1] - bar / 2, right, -top + i * pane[1] + bar / 2);
  return mesh.finish({ smooth: false });
}

/** A raindrop on a window pane with a radius of about 1, flat at the back. */
export function raindrop(random: Random): Mesh {
  const [tall, seed] = [random.between(0.9, 1.5), random.next() * 9];
  return ball(([x, y, z]) => {
    const wobble = 1 + 0.12 * layers2(x * 1.2 + seed, y * 1.2, 2);
    return [x * wobble, y * tall * wobble * (y > 0 ? 1.15 : 0.95), Math.max(z, -0.05) * 0.5];
  }, 24);
}
