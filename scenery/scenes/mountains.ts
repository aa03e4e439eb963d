/*
 * Builds six mountain pictures, each through a `take` function that turns a frame into a
 * photograph. Seeded land gives a height function, finer noise is added to it, and the sum becomes
 * a mesh in a Scene, which is finished before `photograph` gets it with light, camera and air. Two
 * factories serve the hazy ridges and the cloud seas. The two snow pictures first find a summit
 * and a viewpoint, because their light and aim depend on both.
 */
import { airs, mist } from '../light/air';
import { blend, plain } from '../light/materials';
import { layers2, layers3, ridges } from '../light/noise';
import { Scene } from '../light/scene';
import { daylight, type Daylight } from '../light/sky';
import { mix, smooth, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { clouds } from '../things/clouds';
import { groundMesh, lookout, summit, upland } from '../things/land';
import { water, Waves } from '../things/waves';

/**
 * Making the list below builds no land: this returns a closure that works once a frame arrives.
 * Mesh and camera share `from`, so move them together.
 */
const ranges = (light: Daylight, seed: number): Shot['take'] => (frame) => {
  const { sky, sun } = daylight(light);
  const land = upland({ seed, width: 9000, height: 1300 });
  const forest = (x: number, z: number) => land(x, z) + 7 * layers2(x / 22, z / 22, 3);
  const from = [0, 1250, 4300] as const;
  const scene = new Scene()
    .add(groundMesh(forest, { from, near: 60, far: 9500, angle: 64 }), plain('#3c4a2e'))
    .finish();
  return photograph(frame, {
    scene, sky, sun, samples: 24, bounces: 2,
    camera: { from, to: [0, 850, 0], angle: 34 },
    air: airs(mist({ thickness: 0.0001, blue: 0.8 }, sky, sun), mist({ thickness: 0.0016, level: 250, depth: 160, torn: 0.6, size: 900 }, sky, sun)),
  });
};

/**
 * The eye at 1650 and the target at 1250 both lie above the cloud top of 1120, so the central line
 * of sight stays over the layer as far as the target.
 */
const cloudSea = (light: Daylight, seed: number): Shot['take'] => (frame) => {
  const { sky, sun } = daylight(light);
  const land = upland({ seed, width: 12000, height: 1500, steep: 1.1 });
  const forest = (x: number, z: number) => land(x, z) + 14 * layers2(x / 40, z / 40, 4);
  const from = [0, 1650, 5200] as const;
  const scene = new Scene().add(groundMesh(forest, { from, near: 60, far: 11000, angle: 70 }), plain('#2f3a2c')).finish();
  return photograph(frame, {
    scene, sky, sun, samples: 14, bounces: 2,
    camera: { from, to: [0, 1250, 0], angle: 42 },
    air: airs(mist({ thickness: 0.00005, blue: 0.8 }, sky, sun), clouds({ base: 500, top: 1120, cover: 0.95, size: 900, flat: 1, far: 40000 }, sky, sun)),
  });
};

export const mountains: Shot[] = [
  {
    name: 'ridges-dawn',
    title: '层峦晓雾',
    tags: '风景 早安 诗词',
    categories: '山水 云雾',
    shows: '山 雾 日出 金色',
    mood: '宁静',
    take: ranges({ sunHeight: 4, sunBearing: 25, dust: 1.2 }, 3),
    print: { shadows: [0.88, 0.98, 1.16], stops: 0.2 },
  },
  {
    name: 'ridges-blue',
    title: '远山如黛',
    tags: '风景 晚安 诗词',
    categories: '山水',
    shows: '山 黄昏 紫色',
    mood: '深远',
    take: ranges({ sunHeight: -3, sunBearing: -40, dust: 1 }, 12),
    print: { shadows: [0.85, 0.98, 1.2], stops: 0.2 },
  },
  {
    name: 'snow-peak',
    title: '日照金山',
    tags: '雪山 风景 旅行 早安',
    categories: '山水 雪景',
    shows: '雪山 高山 日出',
    mood: '壮阔',
    take: (frame) => {
      // The edges of `smooth` are reversed, so the lift falls with distance: 1.2 within 0.05 of
      // the centre, 0.75 at 0.25, and 0.3 from 0.45 outwards.
      const land = upland({ seed: 11, width: 14000, height: 3400, soft: 0.004, steep: 1, lift: (x, z) => 0.3 + 0.9 * smooth(0.45, 0.05, Math.hypot(x - 0.5, z - 0.42)) });
      const rough = (x: number, z: number) => land(x, z) + 30 * (0.5 - ridges(x / 260, z / 260, 6));
      // The width must repeat the one given to `upland`. The search runs on `land`, without the
      // fine ridges of `rough`.
      const peak = summit(land, 14000);
      const { from, bearing } = lookout(land, peak, 5000, 150);
      // The sun is set relative to the bearing from `lookout`, so it keeps its side of the picture
      // when another seed moves the viewpoint.
      const { sky, sun } = daylight({ sunHeight: 6, sunBearing: bearing + 110, dust: 0.6 });
      // Slope and height masks are multiplied, so steep rock stays bare even high up. Leaving out
      // the noise, ny 0.68 gives 0.5 and y 850 gives 0.5, hence a share of 0.25.
      const scene = new Scene()
        .add(groundMesh(rough, { from, bearing, near: 150, far: 9000, angle: 64 }), blend(plain('#4b4440'), plain('#eef1f6'), ({ x, y, z, ny }) =>
          smooth(0.62, 0.74, ny + 0.2 * layers3(x / 60, y / 180, z / 60, 5)) * smooth(500, 1200, y + 300 * layers2(x / 500, z / 500, 3))))
        .finish();
      return photograph(frame, {
        scene, sky, sun, samples: 24, bounces: 2,
        camera: { from, to: [peak[0], peak[1] - 100, peak[2]], angle: 36 },
        air: airs(mist({ thickness: 0.00003, blue: 1 }, sky)),
      });
    },
  },
  {
    name: 'snow-lake',
    title: '窗含西岭千秋雪',
    tags: '雪山 旅行 风景 夜色',
    categories: '山水 雪景',
    shows: '雪山 湖 傍晚',
    mood: '壮阔',
    width: 1440,
    height: 1080,
    take: (frame) => {
      const land = upland({ seed: 44, width: 12000, height: 2700, soft: 0.004, steep: 1, lift: (x, z) => 0.9 * smooth(0.4, 0.08, Math.hypot(x - 0.5, z - 0.45)) });
      const peak = summit(land, 12000);
      const view = lookout(land, peak, 5200, 10);
      // The lake lies 60 above the ground at the viewpoint and the eye 14 above the lake: ground
      // at 200 gives water at 260 and an eye at 274. Snow line, mist and camera target follow this
      // level too.
      const floor = land(view.from[0], view.from[2]) + 60;
      const from: Vector = [view.from[0], floor + 14, view.from[2]];
      const { sky, sun } = daylight({ sunHeight: 4, sunBearing: view.bearing + 130, dust: 0.8 });
      const rough = (x: number, z: number) => land(x, z) + 26 * (0.5 - ridges(x / 240, z / 240, 6)) + 8 * layers2(x / 20, z / 20, 2);
      const ripples = new Waves({ speed: 2, bearing: 80, width: 14 });
      // Land starts at 500 but water at 4, so the foreground is lake. The water mesh can be flat
      // and coarse because its waves come from the material.
      const scene = new Scene()
        .add(groundMesh(rough, { from, bearing: view.bearing, near: 500, far: 9000, angle: 66 }), blend(plain('#3b3a35'), plain('#eef1f6'), ({ x, y, z, ny }) =>
          smooth(0.6, 0.72, ny + 0.2 * layers3(x / 60, y / 180, z / 60, 5)) * smooth(floor + 250, floor + 800, y + 260 * layers2(x / 400, z / 400, 3))))
        .add(groundMesh(() => floor, { from, bearing: view.bearing, near: 4, far: 9000, angle: 70, columns: 20, rows: 40 }), water('#0d2226', ripples, 0.05))
        .finish();
      return photograph(frame, {
        scene, sky, sun, samples: 24, bounces: 3,
        camera: { from, to: [peak[0], mix(floor, peak[1], 0.5), peak[2]], angle: 35 },
        air: airs(mist({ thickness: 0.00004, blue: 1 }, sky), mist({ thickness: 0.0012, level: floor + 5, depth: 30, torn: 0.8, size: 500 }, sky)),
      });
    },
  },
  {
    name: 'cloud-sea',
    title: '云海初阳',
    tags: '风景 早安 旅行 心情',
    categories: '云雾 山水',
    shows: '云海 山 日出',
    mood: '开阔',
    take: cloudSea({ sunHeight: 7, sunBearing: -18, dust: 0.7 }, 21),
    print: { shadows: [0.88, 0.98, 1.16], stops: 0.2 },
  },
  {
    name: 'cloud-sea-noon',
    title: '云深不知处',
    tags: '风景 旅行 诗词',
    categories: '云雾 山水',
    shows: '云海 山 蓝天',
    mood: '开阔',
    take: cloudSea({ sunHeight: 35, sunBearing: 100, dust: 0.8 }, 33),
  },
];
