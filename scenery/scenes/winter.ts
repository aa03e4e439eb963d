/*
 * Renders winter pictures: open snow with bare trees, and a blossoming branch in falling snow. In
 * the landscapes a `land` function gives the height of the ground at x and z; it shapes the ground
 * mesh and also sets the height of each tree, so the two must use the same function. The scene is
 * finished before `photograph` renders it, and the landscapes add mist computed from the same sky.
 * Fixed seeds make trees and placements repeatable.
 */
import { mist } from '../light/air';
import { hex } from '../light/colours';
import { blend, bumpy, plain } from '../light/materials';
import { Mesh } from '../light/mesh';
import { layers2, layers3 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, type Daylight, evenSky } from '../light/sky';
import { smooth, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { bloom } from '../things/blossoms';
import { groundMesh } from '../things/land';
import { grow } from '../things/plants';
import { ball } from '../things/vessels';

const snow = bumpy(plain('#f2f4f8'), 0.08, 0.1);

/** Bark with snow on upward-facing surfaces. */
const snowyBark = blend(bumpy(plain('#2e2622'), 0.02, 0.3), plain('#f4f6fa'), ({ ny, x, y, z }) => smooth(0.35, 0.6, ny + 0.25 * layers3(x * 12, y * 12, z * 12, 2)));

/**
 * The trunk starts at -0.1, so its base stays buried where the ground slopes. The tree has its own
 * `Random`, so building it takes no draws from the caller's sequence, and the buds that `grow`
 * returns are left unused, which keeps it bare.
 */
function bareTree(seed: number): Mesh {
  const mesh = new Mesh();
  grow(mesh, { from: [0, -0.1, 0], along: [0.02, 1, 0], length: 2.6, thickness: 0.13, orders: 5, shoots: 4, crooked: 0.16, rise: 0.5, spread: 0.62, shorter: 0.72, sides: 8 }, new Random(seed));
  return mesh.finish();
}

/**
 * The light is fixed when the shot is declared, but the sky, ground and tree are built only when
 * the returned function runs.
 */
const snowField = (light: Daylight): Shot['take'] => (frame) => {
  const { sky, sun } = daylight(light);
  // Gentle drifts everywhere, plus distant hills: the second term is 0 up to z = -40, 13 at -150
  // and the full 26 from -260 on.
  const land = (x: number, z: number) => 1.3 * layers2(x / 26, z / 26, 4, 0.42) + smooth(-40, -260, z) * 26;
  // The ground mesh and the camera share this viewpoint; change it here and both follow.
  const from: Vector = [0, 2.6, 16];
  const scene = new Scene().add(groundMesh(land, { from, near: 1, far: 500, angle: 70, columns: 500, rows: 700 }), snow);
  const tree = bareTree(31);
  scene.add(tree, snowyBark, { at: [-2.4, land(-2.4, -14), -14], size: 1.25 });
  scene.finish();
  return photograph(frame, {
    scene, sky, sun, samples: 40, bounces: 3,
    camera: { from, to: [0, 4.4, 0], angle: 36 },
    air: mist({ thickness: 0.0022, far: 800 }, sky, sun),
  });
};

export const winter: Shot[] = [
  {
    name: 'snow-trees',
    title: '千山鸟飞绝',
    tags: '雪山 节气 诗词 心情',
    categories: '雪景 极简',
    shows: '雪 树 冬天 雾 白色',
    mood: '寂静',
    take: (frame) => {
      const random = new Random(3);
      const sky = evenSky([[0, hex('#e6e8ea')], [0.4, hex('#cfd5db')], [1, hex('#b7c0ca')]], 1);
      // The same scheme at a smaller scale: the ground rises by 3 between z = -20 and z = -60.
      const land = (x: number, z: number) => 0.5 * layers2(x / 14, z / 14, 3) + smooth(-20, -60, z) * 3;
      const from: Vector = [0, 1.9, 12];
      const scene = new Scene().add(groundMesh(land, { from, near: 1, far: 200, angle: 70, columns: 300, rows: 400 }), snow);
      const trees = [bareTree(5), bareTree(9), bareTree(14)];
      // The default kind is picked only when the caller leaves it out, so naming a tree saves one
      // draw and shifts the later ones.
      const stand = (x: number, z: number, size: number, kind = random.pick(trees)) =>
        scene.add(kind, snowyBark, { at: [x, land(x, z), z], size, turn: random.next() * 6 });
      // The one tree in the foreground has a fixed place, size and shape, so the composition does
      // not depend on chance.
      stand(2.1, -3, 1, trees[0]);
      for (let i = 0; i < 60; i++) {
        const z = random.between(-22, -85);
        // The strip of trees widens with the distance from the camera at z = 12: at z = -22 x
        // stays within 15.3 either way, at z = -85 within about 43.7.
        stand(random.between(-0.5, 0.5) * (12 - z) * 0.9, z, random.between(0.8, 1.4));
      }
      scene.finish();
      return photograph(frame, {
        scene, sky, samples: 40, bounces: 3,
        camera: { from, to: [0, 3.9, 0], angle: 36 },
        air: mist({ thickness: 0.021, far: 400 }, sky),
      });
    },
    print: { stops: 1.7, contrast: 1.15 },
  },
  {
    name: 'plum-snow',
    title: '凌寒独自开',
    tags: '花草 节气 国风 雪山',
    categories: '雪景 花木',
    shows: '梅花 雪 冬天 红色',
    mood: '傲然',
    take: (frame) => {
      const random = new Random(27);
      const sky = evenSky([[-1, hex('#6f7b86')], [0, hex('#87929c')], [0.5, hex('#b9c2ca')], [1, hex('#f4f6f8')]], 1);
      const scene = new Scene();
      const wood = new Mesh();
      // Both branches go into one mesh, which is finished only after the second. That one starts
      // 0.7 further back, outside the plane of focus, so it blurs into the background.
      const buds = [
        ...grow(wood, { from: [-0.95, -0.75, 0], along: [1, 0.55, 0], length: 1.35, thickness: 0.026, orders: 2, shoots: 7, crooked: 0.42, rise: 0.3, spread: 0.9, shorter: 0.5, flat: 0.6 }, random),
        ...grow(wood, { from: [-1.1, 0.1, -0.7], along: [1, 0.45, 0], length: 1.4, thickness: 0.02, orders: 2, shoots: 4, crooked: 0.4, rise: 0.3, spread: 0.9, shorter: 0.5, flat: 0.4 }, random),
      ];
      scene.add(wood.finish(), snowyBark);
      bloom(scene, buds, { size: 0.036, share: 0.5, tip: '#e0455c', heart: '#a3162e', notch: 0, width: 1 }, random);
      const flake = ball(undefined, 5);
      for (let i = 0; i < 1500; i++) {
        // The flakes lie both behind and in front of the branch. The camera at 3.2 focuses near z
        // = 0, so flakes far from that plane blur, and the nearest is still 1 away from the lens.
        const away = random.between(-1.6, 2.2);
        scene.add(flake, plain('#ffffff'), { at: [random.between(-1.3, 1.3), random.between(-1.6, 1.6), away], size: random.between(0.006, 0.012) });
      }
      scene.finish();
      return photograph(frame, {
        scene, sky, samples: 40, bounces: 3,
        camera: { from: [-0.3, 0.15, 3.2], to: [-0.3, 0.15, 0], angle: 27, lens: 0.04, focus: 3.18 },
      });
    },
    print: { stops: 0.7 },
  },
  {
    name: 'snow-field',
    title: '雪后初晴',
    tags: '雪山 早安 旅行 节气',
    categories: '雪景 极简',
    shows: '雪 树 冬天 清晨',
    mood: '寂静',
    take: snowField({ sunHeight: 7, sunBearing: -50, dust: 1 }),
    print: { stops: 0.5 },
  },
  {
    name: 'snow-field-blue',
    title: '暮雪',
    take: snowField({ sunHeight: -4, sunBearing: 20, dust: 1 }),
    print: { stops: 0.1, balance: 0.5, colour: 0.75 },
  },
];
