/** Materials: wood, plaster, cloth, paper. */
import { hex, type Colour } from '../light/colours';
import { bumpy, type Material, plain, straighten } from '../light/materials';
import { layers2, layers3, noise2, noise3 } from '../light/noise';
import { clamp, mix, smooth } from '../light/vectors';

const paint = (surface: { r: number; g: number; b: number }, one: Colour, other: Colour, share: number) => {
  surface.r = mix(one[0], other[0], share);
  surface.g = mix(one[1], other[1], share);
  surface.b = mix(one[2], other[2], share);
};

/** Planks along x with a width of `plank`. */
export function wood(dark: string, light: string, { plank = 0.18, shine = 0.04, roughness = 0.45, scale = 1 } = {}): Material {
  const [a, b] = [hex(dark), hex(light)];
  return (spot, surface) => {
    const x = spot.ownX * scale;
    const z = spot.ownZ * scale;
    // With planks of 0.18, z = 0.45 gives board 2 and `across` 0.5, its middle. The board number
    // also shifts the noise below, so that the grain doesn't run on into the next plank.
    const board = Math.floor(z / plank);
    const across = z / plank - board;
    const rings = noise2(x * 1.1 + board * 7.3, z * 13 + board * 3.1) * 5;
    // Folds the sawtooth into a triangle wave: 2.99 gives 0.98 and 3 gives 1, where the bare
    // fraction would drop from 0.99 to 0 and draw a hard edge.
    const ring = Math.abs((rings - Math.floor(rings)) * 2 - 1);
    const fibre = layers2(x * 9 + board * 5, z * 420, 2);
    // Measured in plank widths from the nearer edge: the outer 1.2% on either side darkens, down
    // to a quarter of the colour at the seam.
    const gap = smooth(0, 0.012, Math.min(across, 1 - across));
    paint(surface, a, b, clamp(0.25 + 0.45 * ring + 0.35 * fibre + 0.25 * noise2(board * 5.7, 0.5)));
    surface.r *= 0.25 + 0.75 * gap;
    surface.g *= 0.25 + 0.75 * gap;
    surface.b *= 0.25 + 0.75 * gap;
    surface.shine = shine;
    surface.roughness = roughness + 0.12 * fibre;
    spot.nz += 0.05 * fibre;
    straighten(spot);
  };
}

/** A smooth plaster wall. */
export function plaster(colour: string, roughness = 1): Material {
  const tone = hex(colour);
  return (spot, surface) => {
    const { ownX: x, ownY: y, ownZ: z } = spot;
    const cloud = 1 + 0.09 * layers3(x * 1.7, y * 1.7, z * 1.7, 4) + 0.04 * noise3(x * 60, y * 60, z * 60);
    surface.r = tone[0] * cloud;
    surface.g = tone[1] * cloud;
    surface.b = tone[2] * cloud;
    // `roughness` only scales the bumps here, and 0 adds none; `surface.roughness` isn't set.
    const bump = 0.05 * roughness;
    // The offsets 9, 5 and 3 read other parts of the noise, so that the three components don't
    // tilt in step.
    spot.nx += bump * (layers3(x * 14, y * 5 + 9, z * 14, 4) + 0.5 * noise3(x * 90, y * 90, z * 90));
    spot.ny += bump * (layers3(x * 14 + 5, y * 14, z * 14, 4) + 0.5 * noise3(x * 90, y * 90 + 7, z * 90));
    spot.nz += bump * layers3(x * 14, y * 14, z * 14 + 3, 4);
    straighten(spot);
  };
}

/** Woven cloth in the plane of `ownX` and `ownZ`. `thread` is the width of a thread. */
export function linen(colour: string, thread = 0.0012): Material {
  const tone = hex(colour);
  return (spot, surface) => {
    const x = (spot.ownX + 0.0004 * noise2(spot.ownX * 300, spot.ownZ * 30)) / thread;
    const z = (spot.ownZ + 0.0004 * noise2(spot.ownX * 30, spot.ownZ * 300)) / thread;
    // A checkerboard of crossings: cell (3, 4) has an odd sum, so the thread along z lies on top.
    // `& 1` also works for negative sums, where `% 2` could give -1.
    const over = ((Math.floor(x) + Math.floor(z)) & 1) === 0;
    const u = x - Math.floor(x) - 0.5;
    const v = z - Math.floor(z) - 0.5;
    const slub = 1 + 0.16 * noise2(over ? Math.floor(z) * 3.7 : Math.floor(x) * 5.1, (over ? x : z) * 0.05);
    // Rounds the upper thread by its crosswise position: 1 in the middle, 0.725 at the edges,
    // before the slub.
    const shade = (1 - 1.1 * (over ? v * v : u * u)) * slub;
    surface.r = tone[0] * shade;
    surface.g = tone[1] * shade;
    surface.b = tone[2] * shade;
    spot.nx += over ? 0 : u * 0.5;
    spot.nz += over ? v * 0.5 : 0;
    straighten(spot);
  };
}

/** Handmade paper with visible fibres. */
export function paper(colour: string, fibres = 1): Material {
  const tone = hex(colour);
  return (spot, surface) => {
    const { ownX: x, ownZ: z } = spot;
    const bend = noise2(x * 12, z * 12) * 1.6;
    const fibre = Math.abs(noise2(x * 130 + bend, z * 22 + bend * 2)) + Math.abs(noise2(x * 24 + bend * 3 + 9, z * 150));
    // `fibre` is small only where both noises are near 0, and the descending limits make those
    // places the darkest. With `fibres` at 0, the tone stays even.
    const light = 1 - fibres * (0.1 * smooth(0.16, 0, fibre) + 0.05 * layers2(x * 30, z * 30, 3));
    surface.r = tone[0] * light;
    surface.g = tone[1] * light;
    surface.b = tone[2] * light;
    spot.nx += 0.06 * fibres * layers2(x * 180, z * 180, 2);
    spot.nz += 0.06 * fibres * layers2(x * 180 + 5, z * 180 + 5, 2);
    straighten(spot);
  };
}

/**
 * `roughness` belongs to the reflection here, unlike in `plaster`.
 */
export const glaze = (colour: string, roughness = 0.08): Material => bumpy(plain(colour, { shine: 0.045, roughness }), 0.03, 0.006, 2);

export function stone(dark: string, light: string, { size = 0.03, shine = 0.03, roughness = 0.55 } = {}): Material {
  const [a, b] = [hex(dark), hex(light)];
  return (spot, surface) => {
    const { ownX: x, ownY: y, ownZ: z } = spot;
    // All three coordinates count, so the pattern continues around edges. The grain is 22 times
    // finer than the clouds.
    const cloud = layers3(x / size, y / size, z / size, 4);
    const grain = noise3((x / size) * 22, (y / size) * 22, (z / size) * 22);
    paint(surface, a, b, clamp(0.5 + cloud * 0.7 + grain * 0.22));
    surface.shine = shine;
    surface.roughness = roughness;
    // Reuses the grain of the colour, so that specks and bumps coincide.
    spot.nx += 0.05 * grain;
    spot.ny += 0.05 * noise3((x / size) * 22 + 3, (y / size) * 22, (z / size) * 22);
    straighten(spot);
  };
}
