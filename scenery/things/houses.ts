/** White walls with dark tiles, as along the canals of the south. */
import { hex } from '../light/colours';
import { type Material, plain, straighten } from '../light/materials';
import { Mesh } from '../light/mesh';
import { layers2, noise2 } from '../light/noise';
import type { Random } from '../light/random';
import type { Scene } from '../light/scene';
import { clamp, mix, smooth, type Vector } from '../light/vectors';

/** White plaster with traces of rain. `ownY` is the height above the ground, `top` that of the roof. */
export function limewash(top: number, colour = '#e6e3dc'): Material {
  const tone = hex(colour);
  return (spot, surface) => {
    const { ownX, ownY: y, ownZ } = spot;
    // The sum serves walls along x and walls along z alike: on either, one of the two coordinates
    // is constant and merely shifts the pattern.
    const x = ownX + ownZ;
    const damp = smooth(0.75, 0, y + 0.5 * layers2(x * 1.6, y * 0.8, 4)) * 0.42;
    // The noise changes about 14 times faster along the wall than down it (5 against 0.35), which
    // draws it out into vertical streaks. The second factor confines them to the uppermost 1.5
    // units below the roof.
    const streak = smooth(0.05, 0.6, layers2(x * 5, y * 0.35, 4)) * smooth(top - 1.5, top, y) * 0.38;
    const light = (1 - damp) * (1 - streak) * (1 + 0.07 * layers2(x * 2.2, y * 2.2, 5));
    surface.r = tone[0] * light;
    surface.g = tone[1] * light * (1 - damp * 0.02);
    surface.b = tone[2] * light * (1 - damp * 0.1);
    spot.nx += 0.03 * layers2(x * 22, y * 22, 3);
    spot.ny += 0.03 * layers2(x * 22 + 7, y * 22, 3);
    straighten(spot);
  };
}

const tileTone: Material = (spot, surface) => {
  // The 8 must equal `tiles` in `tileLine`: it turns v into the number of a tile, so that each
  // tile of a line gets a single tone.
  const light = 0.055 * (1 + 0.45 * noise2(spot.thing * 3.3, Math.floor(spot.v * 8) * 5.1) + 0.25 * noise2(spot.ownX * 50, spot.ownZ * 50));
  surface.r = light;
  surface.g = light * 1.04;
  surface.b = light * 1.1;
  surface.shine = 0.03;
  surface.roughness = 0.55;
};

/** A row of tiles down a slope of `run` × `drop`, from the ridge at the origin towards +z. */
function tileLine(run: number, drop: number): Mesh {
  const tiles = 8;
  return new Mesh()
    .cloth(10, tiles * 4, (u, v) => {
      const round = u * Math.PI;
      const place = v * tiles;
      // Within a tile, `lap` grows from 0 towards 0.018 and then drops back, which makes the lower
      // end of one tile overlap the next: at place 3.75 it is 0.75 × 0.018 = 0.0135. Without the
      // limit just below `tiles`, the last row, at place 8, would count as the start of a ninth
      // tile and fall back to 0.
      const lap = (place - Math.floor(Math.min(place, tiles - 0.001))) * 0.018;
      const wide = 0.075 + lap * 0.4;
      return [-Math.cos(round) * wide, -drop * v + Math.sin(round) * wide * 0.9 + lap, run * v];
    })
    .finish({ smooth: false });
}

/** A tiled wall top along x, from 0 to `length`, with its ridge at `at`. */
export function tiles(scene: Scene, at: Vector, length: number, { run = 0.42, drop = 0.2, turn = 0 } = {}) {
  const line = tileLine(run, drop);
  const step = 0.19;
  const [c, s] = [Math.cos(turn), Math.sin(turn)];
  for (let x = step / 2; x < length; x += step) {
    // The lines are placed by hand along the turned x axis, while the sheet and the ridge below
    // leave the turn to the scene. Both must turn the same way, or the tiles would leave the wall
    // top.
    const place: Vector = [at[0] + x * c, at[1], at[2] + x * s];
    scene.add(line, tileTone, { at: place, turn });
    // Half a turn more lays the same mesh down the other slope. A length of 1 gives five such
    // pairs, at 0.095, 0.285 and so on up to 0.855.
    scene.add(line, tileTone, { at: place, turn: turn + Math.PI });
  }
  // The dark sheet closes the gaps between the lines, which are at most 0.165 wide but 0.19 apart.
  // Its two rows put the fold exactly under the ridge.
  const under = new Mesh().cloth(1, 2, (u, v) => [u * length, -0.03 - drop * Math.abs(v * 2 - 1), (v * 2 - 1) * run * 0.97]).finish({ smooth: false });
  const ridge = new Mesh().cloth(2, 8, (u, v) => [u * length, 0.05 + 0.09 * Math.sin(v * Math.PI), -0.07 * Math.cos(v * Math.PI)]).finish();
  scene.add(under, plain('#2a2a2c'), { at, turn }).add(ridge, tileTone, { at, turn });
}

/** Paving stones, seen from above. `ownX` and `ownZ` are the coordinates in their plane. */
export function paving(size: number, { wet = 0, colour = '#7b7a74' } = {}): Material {
  const tone = hex(colour);
  return (spot, surface) => {
    const row = Math.floor(spot.ownZ / size);
    // Every other row is shifted by half a stone. `row & 1` also alternates for negative rows, so
    // the bond continues across the origin.
    const x = spot.ownX / (size * 1.9) + (row & 1) * 0.5 + 0.15 * noise2(row * 3.7, 1.5);
    const column = Math.floor(x);
    const [u, v] = [x - column, spot.ownZ / size - row];
    // Stones are 1.9 times as long as they are deep. Scaling u by 1.9 measures both distances in
    // units of `size`, which keeps the joints equally wide in both directions.
    const edge = smooth(0, 0.07, Math.min(Math.min(u, 1 - u) * 1.9, Math.min(v, 1 - v)) - 0.01 - 0.02 * noise2(spot.ownX * 9, spot.ownZ * 9));
    const light = (0.7 + 0.3 * edge) * (1 + 0.3 * noise2(row * 5.3, column * 7.1) + 0.2 * layers2(spot.ownX * 6, spot.ownZ * 6, 4)) * (1 - 0.5 * wet);
    for (const [c, key] of (['r', 'g', 'b'] as const).entries()) surface[key] = tone[c] * light;
    const pool = clamp(wet * (0.6 + 1.2 * layers2(spot.ownX * 1.1, spot.ownZ * 1.1, 3)));
    surface.shine = wet > 0 ? 0.035 : 0;
    surface.roughness = mix(0.5, 0.07, pool);
    const rough = 0.12 * (1 - pool * 0.85);
    spot.nx += rough * layers2(spot.ownX * 14, spot.ownZ * 14, 3) + (1 - edge) * (u - 0.5) * 0.4;
    spot.nz += rough * layers2(spot.ownX * 14 + 9, spot.ownZ * 14, 3) + (1 - edge) * (v - 0.5) * 0.4;
    straighten(spot);
  };
}

/** A round lantern of red silk, hanging from its top at the origin. */
export function lantern(scene: Scene, at: Vector, size: number, strength: number, random: Random) {
  const silk = new Mesh().cloth(96, 24, (u, v) => {
    const round = u * 2 * Math.PI;
    // The sine has 16 zeros per turn, and the silk reaches its full radius there and sinks in by
    // up to 3.5 % between them. `glow` uses the same factor 8 to darken these ribs, so change both
    // together.
    const rib = 1 - 0.035 * Math.abs(Math.sin(round * 8)) ** 0.5;
    const out = 0.36 + 0.64 * Math.sin(v * Math.PI) ** 0.75;
    return [Math.cos(round) * out * rib * size, -size * (0.18 + 1.5 * v), Math.sin(round) * out * rib * size];
  }).finish();
  const [r, g, b] = hex('#ff3a14');
  const glow: Material = (spot, surface) => {
    const middle = Math.sin(spot.v * Math.PI);
    const rib = 0.55 + 0.45 * smooth(0, 0.25, Math.abs(Math.sin(spot.u * 2 * Math.PI * 8)));
    const light = strength * rib * (0.22 + 0.78 * middle ** 2);
    surface.r = 0.35;
    surface.g = surface.b = 0.02;
    surface.glowR = r * light;
    surface.glowG = g * light * (0.6 + 1.1 * middle ** 3);
    surface.glowB = b * light;
  };
  const turn = random.next() * 6;
  scene.add(silk, glow, { at, turn });
  const gold = plain('#b8862f', { shine: 0.3, roughness: 0.35 });
  const cap = new Mesh().cloth(32, 3, (u, v) => {
    // The 3 rows of the cloth put v at 0, 1/3, 2/3 and 1, so the rounding picks one entry of the
    // profile per row. The row count must stay one less than the number of entries.
    const out = [0.05, 0.38, 0.4, 0.36][Math.round(v * 3)] * size;
    return [Math.cos(u * 6.283) * out, [-0.02, -0.06, -0.16, -0.2][Math.round(v * 3)] * size, Math.sin(u * 6.283) * out];
  }).finish();
  scene.add(cap, gold, { at }).add(cap, gold, { at: [at[0], at[1] - size * 1.86, at[2]], up: [0, -1, 0.001] });
  const tassel = new Mesh().cloth(14, 6, (u, v) => {
    const out = (0.05 + 0.05 * v) * size;
    return [Math.cos(u * 6.283) * out, -size * (1.86 + 0.75 * v), Math.sin(u * 6.283) * out];
  }).finish();
  scene.add(tassel, plain('#8c1712'), { at });
}
