/*
 * Computes how a thin column of vapour dims and brightens a view ray. The returned function cuts
 * the ray down to the stretch near the column and adds up noise-shaped density at 18 samples, each
 * shifted by `chance`. The sum becomes six numbers in `out`: the share of background light that
 * passes, per channel, then the light added.
 */
import type { Colour } from '../light/colours';
import type { Air } from '../light/expose';
import { noise3 } from '../light/noise';
import type { Vector } from '../light/vectors';

/** Steam that rises from a cup. `light` determines its brightness. */
export function steam(from: Vector, height: number, width: number, light: Colour, thickness = 14): Air {
  const steps = 18;
  const reach = width * 3.2;
  return (ray, distance, out, chance) => {
    // Clear air is the starting answer, so the early return below leaves the view unchanged.
    out.fill(1, 0, 3).fill(0, 3);
    // Only the part of the ray near the column of steam matters.
    const flat = ray.dx * ray.dx + ray.dz * ray.dz;
    const middle = ((from[0] - ray.x) * ray.dx + (from[2] - ray.z) * ray.dz) / flat;
    const start = Math.max(middle - reach, 0);
    const end = Math.min(middle + reach, distance);
    if (start >= end) return;
    let sum = 0;
    for (let i = 0; i < steps; i++) {
      const t = start + ((i + chance) / steps) * (end - start);
      const y = ray.y + ray.dy * t - from[1];
      if (y < 0 || y > height) continue;
      const up = y / height;
      const sway = 0.6 * up * width;
      const x = ray.x + ray.dx * t - from[0] + sway * noise3(up * 2.2, 3.3, 0.5) * 2.4;
      const z = ray.z + ray.dz * t - from[2] + sway * noise3(up * 2.2, 8.3, 0.5) * 2;
      const wide = width * (0.45 + 0.8 * up);
      const away = (x * x + z * z) / (wide * wide);
      if (away > 4) continue;
      const curl = noise3((x / width) * 1.5 + 5, up * 3.4 + noise3(x / width, up * 3, z / width), (z / width) * 1.5);
      // Wisps lie where the noise crosses zero: a curl of 0 gives 1, and from 0.3125 either way
      // nothing.
      const wisp = 1 - Math.min(Math.abs(curl) * 3.2, 1);
      sum += Math.exp(-away) * wisp * wisp * Math.min(up * 12, 1) * (1 - up) * ((end - start) / steps);
    }
    const left = Math.exp(-sum * thickness);
    for (let c = 0; c < 3; c++) {
      out[c] = left;
      out[3 + c] = (1 - left) * light[c];
    }
  };
}
