/*
 * Builds wooded landscapes and renders them, each from its own fixed random seed. In the landscape
 * shots one height function both shapes the ground mesh and tells the planting where the ground
 * is, so the trees stay seated when the hills change. The starry shot has no terrain and sets its
 * firs by hand in a ring around the camera. In every shot the one seeded generator passes through
 * tree making and then placement, so an extra draw early on shifts what follows. The scene is
 * filled first, then finished, then photographed.
 */
import { airs, mist } from '../light/air';
import { hex } from '../light/colours';
import { blend, plain } from '../light/materials';
import { stars } from '../light/night';
import { layers2 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, evenSky } from '../light/sky';
import { smooth, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { groundMesh } from '../things/land';
import { fir, plant } from '../things/trees';
import { water, Waves } from '../things/waves';

/**
 * Four trees of different proportions are made once and shared by the whole forest. They take the
 * scene's own generator, and as an argument they are built before planting begins.
 */
const firs = (random: Random) => [0.15, 0.17, 0.2, 0.13].map((wide) => fir(random, { wide }));
const needles = plain('#22331f', { variety: 0.35 });

export const forests: Shot[] = [
  {
    name: 'fir-mist',
    title: '只在此山中',
    tags: '风景 心情 诗词 国风',
    categories: '云雾 山水',
    shows: '森林 松林 雾 山 绿色',
    mood: '清幽',
    take: (frame) => {
      const random = new Random(12);
      const sky = evenSky([[0, hex('#d5dcdc')], [0.4, hex('#c2ccd0')], [1, hex('#a5b3ba')]], 1);
      // Adding 0.35 * x to z turns the foot of the slope diagonal: at x = 0 the rise starts at z =
      // -60, at x = 100 only at z = -95.
      const land = (x: number, z: number) => 190 * smooth(-60, -620, z + 0.35 * x) * (0.75 + 0.6 * layers2(x / 190 + 3, z / 210, 3)) + 12 * layers2(x / 40, z / 40, 2);
      const from: Vector = [0, 62, 30];
      const scene = new Scene().add(groundMesh(land, { from, near: 20, far: 1100, angle: 64, columns: 300, rows: 400 }), plain('#2b3626'));
      plant(scene, firs(random), needles, land, { from, near: 55, far: 720, angle: 52, count: 5200, size: [13, 27] }, random);
      scene.finish();
      // Two mists are combined: a thin one for distance and a thicker, torn one around level 24,
      // which the camera at height 62 looks down on.
      return photograph(frame, {
        scene, sky, samples: 20, bounces: 2,
        camera: { from, to: [0, 78, -100], angle: 36 },
        air: airs(mist({ thickness: 0.0011, far: 3000 }, sky), mist({ thickness: 0.009, level: 24, depth: 26, torn: 0.95, size: 130 }, sky)),
      });
    },
    print: { stops: 0.3, contrast: 1.45 },
  },
  {
    name: 'fir-sun',
    title: '林间晨光',
    tags: '早安 风景 心情 旅行',
    categories: '云雾 花木',
    shows: '森林 阳光 雾 清晨 金色',
    mood: '希望',
    width: 1440,
    height: 1080,
    take: (frame) => {
      const random = new Random(31);
      const { sky, sun } = daylight({ sunHeight: 8, sunBearing: 9, dust: 3, sunRadius: 0.012 });
      const land = (x: number, z: number) => 5 * layers2(x / 60, z / 60, 3) + 46 * smooth(-120, -500, z) * (1 + layers2(x / 150, z / 150, 3));
      const from: Vector = [0, 9, 20];
      const scene = new Scene().add(groundMesh(land, { from, near: 4, far: 900, angle: 80, columns: 300, rows: 400 }), plain('#3a3c20'));
      // The test leaves a gap 18 units wide whose centre is x = -6 - 0.1 * z. At z = -100 that is
      // x = 4, so no tree stands between -5 and 13, and the opening drifts right with distance.
      plant(scene, firs(random), needles, land, { from, near: 34, far: 420, angle: 70, count: 1100, size: [15, 30], where: (x, z) => Math.abs(x + 6 + z * 0.1) > 9 }, random);
      scene.finish();
      return photograph(frame, {
        scene, sky, sun, samples: 20, bounces: 2,
        camera: { from, to: [0, 15, -60], angle: 34 },
        air: mist({ thickness: 0.0075, level: 4, depth: 26, torn: 0.5, size: 60, far: 1500 }, sky, sun),
      });
    },
  },
  {
    name: 'fir-snow',
    title: '万树松萝挂玉',
    tags: '雪山 节气 风景 旅行',
    categories: '雪景 花木',
    shows: '森林 松树 雪 冬天 白色',
    mood: '纯净',
    width: 1080,
    height: 1080,
    take: (frame) => {
      const random = new Random(8);
      const { sky, sun } = daylight({ sunHeight: 9, sunBearing: -65, dust: 1 });
      const land = (x: number, z: number) => 1.5 * layers2(x / 30, z / 30, 3) + 130 * smooth(-60, -520, z) * (0.7 + 0.7 * layers2(x / 170 + 9, z / 170, 3));
      const from: Vector = [0, 8, 30];
      const white = plain('#eff2f7');
      const scene = new Scene().add(groundMesh(land, { from, near: 4, far: 900, angle: 70, columns: 300, rows: 500 }), white);
      // Snow settles by how level a surface is, on either face because of Math.abs. With |ny| =
      // 0.5 and u = 0.5 the sum 0.625 passes 0.6 and gives the full 0.95, while an upright spot
      // with u = 1 reaches only 0.25 and stays green. Spots with v at 0 or below get none.
      const snowy = blend(plain('#3a4636', { variety: 0.3 }), white, ({ ny, v, u }) => (v > 0 ? smooth(0.25, 0.6, Math.abs(ny) + 0.25 * u) * 0.95 : 0));
      // Nearer than z = -70 a lane 22 units wide stays open; beyond it trees may stand anywhere
      // and close the view.
      plant(scene, firs(random), snowy, land, { from, near: 42, far: 520, angle: 56, count: 1500, size: [10, 24], where: (x, z) => z < -70 || Math.abs(x) > 11 }, random);
      scene.finish();
      return photograph(frame, {
        scene, sky, sun, samples: 20, bounces: 3,
        camera: { from, to: [0, 21, -60], angle: 33 },
        air: mist({ thickness: 0.002, far: 2000 }, sky, sun),
      });
    },
    print: { stops: 0.5 },
  },
  {
    name: 'fir-lake',
    title: '林深见湖',
    tags: '风景 旅行 心情 早安',
    categories: '湖海 山水',
    shows: '湖 森林 倒影 雾 清晨',
    mood: '宁静',
    take: (frame) => {
      const random = new Random(77);
      const { sky, sun } = daylight({ sunHeight: 3, sunBearing: -40, dust: 1 });
      // The bed lies at -7, under the water at height 0, and the first ramp lifts it to 6. The
      // shore falls where that ramp reaches about 0.54, and the noise in x bends it into bays.
      const land = (x: number, z: number) => -7 + 13 * smooth(-150, -215, z + 22 * layers2(x / 70, 2, 2)) + 120 * smooth(-220, -700, z) * (0.8 + layers2(x / 230 + 1, z / 260, 4));
      const from: Vector = [0, 3, 0];
      // The water is one flat sheet that also runs beneath the land, so the shoreline is simply
      // where the land rises through it.
      const scene = new Scene()
        .add(groundMesh(() => 0, { from, near: 1, far: 1500, angle: 70, columns: 20, rows: 40 }), water('#0a1c1c', new Waves({ speed: 2, bearing: 80, width: 9 }), 0.05))
        .add(groundMesh(land, { from, near: 90, far: 1100, angle: 66, columns: 400, rows: 300 }), plain('#2c3422'));
      // A margin of 0.4 above the water level keeps trunks out of the lake and off its very edge.
      plant(scene, firs(random), needles, land, { from, near: 160, far: 640, angle: 50, count: 3400, size: [12, 25], where: (x, z) => land(x, z) > 0.4 }, random);
      scene.finish();
      return photograph(frame, {
        scene, sky, sun, samples: 20, bounces: 3,
        camera: { from, to: [0, 11, -100], angle: 40 },
        air: airs(mist({ thickness: 0.0005, far: 3000 }, sky, sun), mist({ thickness: 0.0035, level: 1, depth: 5, torn: 0.9, size: 80 }, sky, sun)),
      });
    },
  },
  {
    name: 'fir-stars',
    title: '手可摘星辰',
    tags: '夜色 晚安 旅行 心情',
    categories: '星空月夜',
    shows: '星星 银河 森林 夜晚 仰望',
    mood: '浪漫',
    take: (frame) => {
      const random = new Random(5);
      const dark = evenSky([[0, hex('#4a6a7c')], [0.4, hex('#1c3350')], [1, hex('#101c38')]], 0.5);
      const scene = new Scene();
      const black = plain('#10150f');
      const kinds = firs(random);
      for (let i = 0; i < 46; i++) {
        // Even steps of about 0.137 radians with a little jitter close the ring without large
        // gaps. The minus before the cosine below puts the first tree towards -z, the way the
        // camera faces.
        const round = (i / 46) * 6.283 + random.spread() * 0.08;
        const away = random.between(13, 24);
        scene.add(random.pick(kinds), black, { at: [Math.sin(round) * away, -1, -Math.cos(round) * away], size: random.between(15, 25), turn: random.next() * 6 });
      }
      scene.finish();
      return photograph(frame, {
        scene, sky: dark, samples: 20, bounces: 1,
        view: stars(dark, { strength: 0.7, share: 0.03, river: [0.9, 0.1, 0.3] }),
        camera: { from: [0, 1.5, 0], to: [0.6, 12, -4.6], angle: 86 },
      }, 0);
    },
    print: { stops: -1.5, balance: 0.1, glow: 0.08, colour: 0.8 },
  },
];
