/*
 * Builds a boat from curved sheets and tubes and adds every part with the same `stand`, so they
 * share one local space with the length along x. Hull and roof are computed from two shares, u
 * along the boat and v across it. The figure with its pole and hat follows only if `boatman` is
 * set.
 */
import { plain } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import type { Scene, Stand } from '../light/scene';
import { ball, turned } from './vessels';

/** A wooden boat with a roof of mats. */
export function boat(scene: Scene, stand: Stand, { boatman = false } = {}) {
  const long = 5.2;
  const hull = (thin: number) => new Mesh().cloth(60, 16, (u, v) => {
    const end = Math.abs(u * 2 - 1);
    const round = (v - 0.5) * Math.PI;
    const wide = (0.62 - thin) * (1 - end ** 3.2) ** 0.7;
    // The keel is at v = 0.5. The rim is at -0.16 + 0.42 = 0.26 amidships and rises to 0.68 at
    // both ends, where the width shrinks to 0.
    return [(u - 0.5) * long, -0.16 + (0.42 + 0.42 * end ** 2.6) * (1 - Math.cos(round) ** 0.7) + thin, Math.sin(round) * wide];
  }).finish();
  const dark = plain('#3b2a1e', { shine: 0.03, roughness: 0.5 });
  // The second shell is 0.035 higher and narrower, so it lines the dark one.
  scene.add(hull(0), dark, stand).add(hull(0.035), plain('#4a3727'), stand);
  const roof = new Mesh().cloth(24, 20, (u, v) => {
    const round = (v - 0.5) * Math.PI;
    return [-0.3 + (u - 0.5) * 1.7, 0.2 + 0.72 * Math.cos(round) ** 0.8, Math.sin(round) * 0.58];
  }).finish();
  scene.add(roof, (spot, surface) => {
    plain('#6b5638')(spot, surface);
    const weave = 0.75 + 0.25 * Math.sin(spot.u * 150) * Math.sin(spot.v * 90);
    surface.r *= weave;
    surface.g *= weave;
    surface.b *= weave;
  }, stand);
  if (!boatman) return;
  const coat = plain('#2a2a2c');
  const person = new Mesh();
  tube(person, [[1.5, 0.15, 0], [1.5, 0.6, 0], [1.52, 1.1, 0], [1.55, 1.4, 0]], (share) => 0.2 - 0.08 * share, 10);
  tube(person, [[1.5, 1.15, 0.1], [1.75, 0.95, 0.25], [1.95, 1.05, 0.3]], () => 0.045, 6);
  tube(person, [[1.7, 2.2, 0.1], [2.05, 0.7, 0.34], [2.4, -0.6, 0.55]], () => 0.018, 6);
  scene.add(person.finish(), coat, stand);
  const head = ball(([x, y, z]) => [1.56 + x * 0.1, 1.52 + y * 0.12, z * 0.1], 12);
  scene.add(head, plain('#8a6a50'), stand);
  const hat = turned([[0, 0.17], [0.3, 0]], { sides: 24 });
  scene.add(new Mesh().include(hat, ([x, y, z]) => [x + 1.56, y + 1.57, z]).finish(), plain('#a08a5a'), stand);
}
