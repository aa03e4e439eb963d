import { plain } from '../light/materials';
import { Mesh } from '../light/mesh';
import type { Random } from '../light/random';
import type { Scene } from '../light/scene';
import { add, type Vector } from '../light/vectors';

/** A flying bird with a wingspan of about 1. `lift` is how high its wings are raised. */
function bird(lift: number): Mesh {
  const mesh = new Mesh();
  for (const side of [-1, 1]) {
    mesh.cloth(8, 2, (u, v) => {
      const out = u * 0.5 * side;
      const wide = 0.13 * (1 - u ** 1.6) + 0.012;
      return [out, lift * Math.sin(u * 2.4) - lift * 0.6 * u * u, (v - 0.5) * wide + 0.16 * (u - 0.35) ** 2];
    });
  }
  mesh.cloth(3, 8, (u, v) => [(u - 0.5) * 0.07 * Math.sin(v * 3.1), 0.01, (v - 0.45) * 0.42]);
  return mesh.finish({ smooth: false });
}

/** Adds a flock around `at` that extends by `reach`. Each bird is `size` wide. */
export function birds(scene: Scene, at: Vector, reach: Vector, count: number, size: number, random: Random, colour = '#15171c') {
  const kinds = [0.28, 0.16, -0.1, 0.36].map(bird);
  const heading = random.next() * 6.28;
  for (let i = 0; i < count; i++) {
    const place = add(at, [random.spread() * reach[0], random.spread() * reach[1], random.spread() * reach[2]]);
    scene.add(random.pick(kinds), plain(colour), { at: place, size: size * random.between(0.8, 1.2), turn: heading + random.spread() * 0.3, up: [random.spread() * 0.4, 1, random.spread() * 0.3 + 0.35] });
  }
}
