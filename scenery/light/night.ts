/** The night sky: stars, the Milky Way and the moon. */
import type { Colour } from './colours';
import { cell, layers3 } from './noise';
import type { Sky } from './sky';
import { cross, dot, smooth, unit, type Vector } from './vectors';

export interface Stars {
  strength?: number;
  /** The fraction of the sky's grid cells that contain a star. */
  share?: number;
  /** A direction perpendicular to the Milky Way, if it should be visible. */
  river?: Vector;
}

export function stars(sky: Sky, { strength = 1, share = 0.012, river }: Stars = {}): Sky {
  const pole = river && unit(river);
  const fine = 260;
  return (dx, dy, dz, out) => {
    sky(dx, dy, dz, out);
    let many = share;
    if (pole) {
      const away = dx * pole[0] + dy * pole[1] + dz * pole[2];
      const bend = away + 0.07 * layers3(dx * 3, dy * 3, dz * 3, 3);
      const band = Math.exp(-((bend / 0.16) ** 2));
      const dust = smooth(-0.2, 0.45, layers3(dx * 6 + 3, dy * 6, dz * 6, 6, 0.6) + 2.2 * Math.abs(bend) - 0.2 * band);
      const glow = strength * band * (0.1 + 0.9 * dust ** 1.6) * (0.7 + 0.6 * layers3(dx * 13, dy * 13, dz * 13, 4)) * 0.15;
      out[0] += glow * 0.92;
      out[1] += glow * 0.86;
      out[2] += glow * 1.05;
      many *= 1 + 3 * band * dust;
    }
    // The sphere is divided into the faces of a cube, each with a grid of cells that contain at most one star.
    const [ax, ay, az] = [Math.abs(dx), Math.abs(dy), Math.abs(dz)];
    const most = Math.max(ax, ay, az);
    const face = most === ax ? (dx > 0 ? 0 : 1) : most === ay ? (dy > 0 ? 2 : 3) : dz > 0 ? 4 : 5;
    const u = ((face < 2 ? dy : dx) / most) * fine;
    const v = ((face > 3 ? dy : dz) / most) * fine;
    const [i, j] = [Math.floor(u), Math.floor(v)];
    if (cell(i, j, face) > many) return;
    const du = u - i - 0.25 - 0.5 * cell(i, j, face + 10);
    const dv = v - j - 0.25 - 0.5 * cell(i, j, face + 20);
    const size = cell(i, j, face + 30);
    const light = strength * 14 * size ** 7 * Math.exp(-(du * du + dv * dv) / (0.012 + 0.02 * size ** 6)) + strength * 1.6 * Math.exp(-(du * du + dv * dv) / 0.011) * size;
    const warm = cell(i, j, face + 40);
    out[0] += light * (0.75 + 0.5 * warm);
    out[1] += light * 0.95;
    out[2] += light * (1.3 - 0.5 * warm);
  };
}

export interface Moon {
  direction: Vector;
  /** The angular radius of the moon in radians. That of the real moon is 0.0045; a telephoto lens shows it larger. */
  radius: number;
  colour: Colour;
  /** The direction of the light as seen from the ground: 0, 0, 1 results in a full moon. */
  lit?: Vector;
}

export function moon(sky: Sky, { direction, radius, colour, lit = [0.1, 0.1, 1] }: Moon): Sky {
  const side = unit(cross(direction, [0, 1, 0]));
  const up = cross(side, direction);
  const light = unit(lit);
  return (dx, dy, dz, out) => {
    sky(dx, dy, dz, out);
    const away = dot([dx, dy, dz], direction);
    if (away < Math.cos(radius * 1.01)) return;
    const x = dot([dx, dy, dz], side) / radius;
    const y = dot([dx, dy, dz], up) / radius;
    const flat = x * x + y * y;
    if (flat > 1) return;
    const z = Math.sqrt(1 - flat);
    const shade = smooth(-0.03, 0.25, x * light[0] + y * light[1] + z * light[2]);
    const seas = 1 - 0.42 * smooth(-0.05, 0.32, layers3(x * 1.25 + 4.2, y * 1.25 + 1.1, z * 1.25, 4));
    const rays = 1 + 0.16 * layers3(x * 7, y * 7, z * 7, 4);
    const edge = smooth(1, 0.97, flat);
    for (let c = 0; c < 3; c++) out[c] += colour[c] * seas * rays * edge * (shade + 0.001);
  };
}
