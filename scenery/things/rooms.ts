/** Rooms for still lifes: a table, a wall, and sunlight through a window. */
import { hex } from '../light/colours';
import { type Material, plain } from '../light/materials';
import { Scene } from '../light/scene';
import { evenSky } from '../light/sky';
import { towards, type Vector } from '../light/vectors';
import { sheet } from './vessels';

export const room = (colour: string, strength = 1) => evenSky([[0, hex(colour)], [1, hex('#cfd6e0')]], strength);
export const sunlight = (height: number, bearing: number, strength = 9) => ({
  direction: towards(height, bearing),
  colour: [strength * 1.1, strength * 0.86, strength * 0.6] as Vector,
  radius: 0.008,
});
/** The light for tables seen from above: skylight from a window, and a low sun. */
export const skylight = evenSky([[0, hex('#c9c4ba')], [1, hex('#dfe5ec')]], 0.8);
export const afternoon = { direction: [-0.62, 0.62, -0.48] as Vector, colour: [4.2, 3.5, 2.7] as Vector, radius: 0.012 };
export const black = plain('#000000');
export const clay = plain('#6d3a28', { shine: 0.035, roughness: 0.45 });

/** A table top with a wall behind it at a distance of `back`. */
export function corner(scene: Scene, top: Material, wall: Material, back = 0.9) {
  scene.add(sheet([-2.5, 0, -back], [5, 0, 0], [0, 0, back + 2.5]), top);
  scene.add(sheet([-3, -0.5, -back], [6, 0, 0], [0, 3, 0]), wall);
}
