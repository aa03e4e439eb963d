import { mist } from '../light/air';
import { bumpy, plain } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { layers2 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, type Daylight } from '../light/sky';
import { add, scale, smooth, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { petal } from '../things/blossoms';
import { groundMesh } from '../things/land';
import { ear } from '../things/leaves';
import { blade, grass, lawn, petals, turf } from '../things/plants';
import { ball } from '../things/vessels';

const meadow = (light: Daylight): Shot['take'] => (frame) => {
  const random = new Random(4);
  const { sky, sun } = daylight(light);
  const land = (x: number, z: number) => 0.5 * layers2(x / 9, z / 9, 2) * smooth(0, -8, z) + smooth(-6, -30, z) * 1.6;
  const scene = new Scene().add(groundMesh(land, { from: [0, 0.5, 1], near: 0.3, far: 60, columns: 100, rows: 200 }), plain('#3a3d1c'));
  const kinds = [1, 2, 3].map(() => turf(620, 0.6, [0.15, 0.5], 0.009, random));
  lawn(scene, kinds, grass('#4a6320', '#b3b458'), 0.5, { near: 0.2, far: 26, wide: 0.6 }, random, land);
  scene.finish();
  return photograph(frame, {
    scene, sky, sun, samples: 32, bounces: 3,
    camera: { from: [0, 0.55, 1], to: [0, 0.8, -1], angle: 38, lens: 0.014, focus: 2 },
  });
};

const moved = (at: Vector, size = 1) => (point: Vector): Vector => add(scale(point, size), at);

export const fields: Shot[] = [
  {
    name: 'meadow',
    title: '离离原上草',
    tags: '花草 风景 诗词 早安',
    categories: '田野',
    shows: '草原 草地 夕阳',
    mood: '开阔',
    take: meadow({ sunHeight: 8, sunBearing: 12, dust: 1.5, sunRadius: 0.01 }),
  },
  {
    name: 'meadow-noon',
    title: '青青河畔草',
    take: meadow({ sunHeight: 40, sunBearing: 130, dust: 1 }),
  },
  {
    name: 'wheat',
    title: '小麦覆陇黄',
    tags: '节气 风景 美食 早安',
    categories: '田野 四季',
    shows: '麦田 麦子 金色 夏天',
    mood: '丰收',
    take: (frame) => {
      const random = new Random(14);
      const { sky, sun } = daylight({ sunHeight: 7, sunBearing: -16, dust: 2, sunRadius: 0.012 });
      const scene = new Scene().add(new Mesh().cloth(1, 1, (u, v) => [(u - 0.5) * 80, 0, 3 - v * 80]).finish(), plain('#5b4a20'));
      const patch = Array.from({ length: 3 }, () => {
        const mesh = new Mesh();
        for (let i = 0; i < 55; i++) mesh.include(ear(random), moved([random.between(-0.28, 0.28), 0, random.between(-0.28, 0.28)], random.between(0.9, 1.15)));
        return mesh.finish();
      });
      const straw = plain('#b9a065', { through: '#cdb26a', shine: 0.02 });
      lawn(scene, patch, straw, 0.5, { near: 0.1, far: 24, wide: 0.6 }, random);
      scene.finish();
      return photograph(frame, {
        scene, sky, sun, samples: 36, bounces: 3,
        camera: { from: [0, 0.8, 0.9], to: [0, 0.92, 0], angle: 34, lens: 0.01, focus: 1.25 },
      });
    },
  },
  {
    name: 'rape-field',
    title: '飞入菜花无处寻',
    tags: '花草 节气 旅行 风景',
    categories: '田野 四季',
    shows: '油菜花 春天 黄色 山',
    mood: '明朗',
    width: 1440,
    height: 1080,
    take: (frame) => {
      const random = new Random(18);
      const { sky, sun } = daylight({ sunHeight: 32, sunBearing: 130, dust: 2 });
      const from: Vector = [0, 1.75, 2];
      const land = (x: number, z: number) => 1.5 * layers2(x / 30, z / 30, 2) * smooth(0, -20, z) + smooth(-60, -420, z) * 70 * (0.7 + layers2(x / 120 + 2, z / 130, 5));
      const scene = new Scene().add(groundMesh(land, { from, near: 0.5, far: 600, angle: 70, columns: 400, rows: 500 }), (spot, surface) => {
        const field = smooth(-130, -90, spot.z + 12 * layers2(spot.x / 20, spot.z / 20, 3));
        plain(field > 0.5 ? '#b9a21c' : '#4c6138')(spot, surface);
      });
      const flower = petals({ petals: 4, size: 0.011, open: 1 }, random);
      const patch = [1, 2, 3].map(() => {
        const mesh = new Mesh();
        for (let i = 0; i < 26; i++) {
          const foot: Vector = [random.between(-0.3, 0.3), 0, random.between(-0.3, 0.3)];
          const tall = random.between(0.8, 1.1);
          tube(mesh, [foot, add(foot, [0.01, tall / 2, 0]), add(foot, [0, tall, 0.02])], () => 0.003, 4);
          for (let k = 0; k < 5; k++) mesh.include(blade({ length: 0.16, width: 0.03, bend: 1.2, rows: 4 }), moved(add(foot, [0, tall * (0.2 + k * 0.1), 0])), () => [0, 0]);
          for (let k = 0; k < 15; k++) {
            const at = add(foot, [random.spread() * 0.035, tall + random.between(-0.09, 0.05), random.spread() * 0.035 + 0.02]);
            mesh.include(flower, moved(at, random.between(0.8, 1.2)), () => [1, 1]);
          }
        }
        return mesh.finish();
      });
      const colour = (a: string, b: string) => [plain(a, { through: a }), plain(b, { through: b })];
      const [leaf, yellow] = colour('#5f7f2c', '#e3bd0c');
      lawn(scene, patch, (spot, surface) => (spot.v > 0.99 && spot.u > 0.99 ? yellow : leaf)(spot, surface), 0.55, { near: 0.6, far: 40, wide: 0.55 }, random, land);
      scene.finish();
      return photograph(frame, {
        scene, sky, sun, samples: 32, bounces: 3,
        camera: { from, to: [0, 1.95, 0], angle: 30, lens: 0.012, focus: 4 },
        air: mist({ thickness: 0.0022, blue: 0.6, far: 900 }, sky),
      });
    },
  },
  {
    name: 'daisies',
    title: '苔花如米小',
    tags: '花草 心情 早安 手账',
    categories: '花木 田野',
    shows: '小花 雏菊 草地 紫色',
    mood: '清新',
    take: (frame) => {
      const random = new Random(23);
      const { sky, sun } = daylight({ sunHeight: 22, sunBearing: 30, dust: 3, sunRadius: 0.012 });
      const scene = new Scene().add(new Mesh().cloth(1, 1, (u, v) => [(u - 0.5) * 40, 0, 2 - v * 40]).finish(), plain('#26331a'));
      const kinds = [1, 2, 3].map(() => turf(500, 0.45, [0.06, 0.17], 0.006, random));
      lawn(scene, kinds, grass('#38591f', '#86a343'), 0.4, { near: -0.4, far: 12, wide: 0.7 }, random);
      const flower = [0, 1, 2].map(() => petals({ petals: 17, size: 0.021, open: 1.08, notch: 0.02, width: 0.32 }, random));
      const heart = ball(([x, y, z]) => [x * 0.0062, 0.002 + Math.max(y, 0) * 0.004, z * 0.0062], 16);
      const white = petal('#ffffff', '#fffaf0');
      for (let i = 0; i < 420; i++) {
        const z = 0.55 - 7 * random.next() ** 1.7;
        const x = random.between(-0.45, 0.45) * (1.3 - z);
        const tall = random.between(0.13, 0.23);
        const up: Vector = [random.spread() * 0.35, 1, random.spread() * 0.3 + 0.35];
        const at: Vector = [x, tall, z];
        const stalk = new Mesh();
        tube(stalk, [[x + 0.01, 0, z], [x + 0.004, tall * 0.6, z], at], () => 0.0011, 5);
        scene.add(stalk.finish(), plain('#6c8a3a')).add(random.pick(flower), white, { at, up, turn: random.next() * 6 }).add(heart, bumpy(plain('#e0a312'), 0.0015, 0.4, 1), { at, up });
      }
      scene.finish();
      return photograph(frame, {
        scene, sky, sun, samples: 40, bounces: 3,
        camera: { from: [0, 0.24, 1.1], to: [0, 0.245, 0], angle: 30, lens: 0.014, focus: 0.95 },
      });
    },
  },
];
