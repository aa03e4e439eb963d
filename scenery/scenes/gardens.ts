/*
 * Renders close views of branches, stems and hanging leaves, mostly with a shallow depth of field.
 * For the cherry, pine and maple, growing a bough writes wood into a shared mesh and returns its
 * buds, and those buds decide where blossom, needles or leaves go. Bamboo and willow instead
 * scatter a few ready-made meshes many times with random size and turn. Seeds are fixed, so the
 * order of random draws is part of each picture, and a scene is finished only after its last
 * addition.
 */
import { mist } from '../light/air';
import { hex } from '../light/colours';
import { bumpy, plain } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { layers2 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, type Daylight, evenSky } from '../light/sky';
import { add, mix, scale, smooth, towards, unit, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { bloom } from '../things/blossoms';
import { groundMesh } from '../things/land';
import { autumn, culm, leafGreen, mapleLeaf, spray } from '../things/leaves';
import { grow } from '../things/plants';
import { water, Waves } from '../things/waves';

/**
 * Returns a take function, so two entries can share one tree setup and differ only in light and
 * seed. The generator is created inside the returned function, which makes every take start again
 * from the same seed.
 */
const cherry = (light: Daylight, seed: number): Shot['take'] => (frame) => {
  const random = new Random(seed);
  const { sky, sun } = daylight(light);
  const scene = new Scene();
  const wood = new Mesh();
  const twigs = { orders: 2, shoots: 5, shorter: 0.45 };
  // All three boughs go into one mesh, so they must be grown before wood.finish() below. The
  // shared options are spread first so that later keys win: the third bough has 6 shoots, not 5.
  // The boughs start at depths 0, -0.5 and -1.5, and with the camera at z = 3.2 focused at 3.15
  // the first is sharpest.
  const buds = [
    ...grow(wood, { ...twigs, from: [1.1, 0.35, 0], along: [-1, 0.25, 0.05], length: 1.5, thickness: 0.022, rise: 0.15, flat: 0.5 }, random),
    ...grow(wood, { ...twigs, from: [1.2, -0.35, -0.5], along: [-1, 0.3, 0], length: 1.3, thickness: 0.02, rise: 0.1, flat: 0.3 }, random),
    ...grow(wood, { ...twigs, from: [1.4, 0.9, -1.5], along: [-1, -0.2, 0.1], length: 2, thickness: 0.03, shoots: 6, rise: 0 }, random),
  ];
  scene.add(wood.finish(), bumpy(plain('#4a3630'), 0.01, 0.3));
  bloom(scene, buds, { size: 0.042, share: 0.95, tip: '#ffe9ee', heart: '#f0a3b8', notch: 0.2, stalk: 0.03 }, random);
  scene.finish();
  return photograph(frame, {
    scene, sky, sun, samples: 40, bounces: 4,
    camera: { from: [0, 0, 3.2], to: [0, 0.25, 0], angle: 28, lens: 0.045, focus: 3.15 },
  });
};

export const gardens: Shot[] = [
  {
    name: 'cherry',
    title: '一树花开',
    tags: '花草 早安 心情 节气',
    categories: '花木 四季',
    shows: '樱花 春天 蓝天 粉色',
    mood: '温柔',
    take: cherry({ sunHeight: 35, sunBearing: 150, dust: 2 }, 8),
  },
  {
    name: 'cherry-dusk',
    title: '暮色花枝',
    tags: '花草 晚安 诗词',
    categories: '花木 四季',
    shows: '樱花 春天 黄昏',
    mood: '温暖',
    take: cherry({ sunHeight: 2, sunBearing: -25, dust: 1.5 }, 19),
  },
  {
    name: 'bamboo',
    title: '独坐幽篁里',
    tags: '国风 风景 心情 书法',
    categories: '花木 云雾',
    shows: '竹子 竹林 绿色 雾',
    mood: '清幽',
    take: (frame) => {
      const random = new Random(15);
      const sky = evenSky([[0, hex('#e8efd8')], [0.5, hex('#dbe7c8')], [1, hex('#f2f5e4')]], 1.3);
      const scene = new Scene();
      // Four stems and five sprays are built once and picked again and again below, so up to 130
      // stems and 2080 sprays share nine meshes.
      const stems = [1, 2, 3, 4].map(() => culm(random));
      const sprays = [1, 2, 3, 4, 5].map(() => spray(random, 0.6, 16));
      const skin = bumpy(plain('#66803f', { shine: 0.04, roughness: 0.4, variety: 0.3 }), 0.1, 0.05);
      for (let i = 0; i < 130; i++) {
        // The exponent above 1 crowds stems towards the camera: a draw of 0.5 gives z of about
        // -9.6, where an even spread would give -12.5.
        const z = -0.5 - 24 * random.next() ** 1.4;
        // The spread in x widens with distance from the camera at z = 4, to match its widening
        // view. At z = -6 the stems lie within 4.62 either side.
        const x = random.between(-0.42, 0.42) * (4 - z) * 1.1;
        // Near stems close to the middle are dropped so that they don't block the view. Nothing is
        // tried in their place, so fewer than 130 may stand.
        if (z > -4 && Math.abs(x + 0.1) < 0.75) continue;
        scene.add(random.pick(stems), skin, { at: [x, 0, z], size: random.between(0.8, 1.3), turn: random.next() * 6, up: [random.spread() * 0.04, 1, random.spread() * 0.04] });
        for (let k = 0; k < 16; k++) {
          // The lowest spray hangs at 1.8, above the camera's height of 1.5, which leaves the
          // stems bare at eye level.
          const y = random.between(1.8, 9);
          scene.add(random.pick(sprays), leafGreen, { at: [x, y, z], size: random.between(1, 2), turn: random.next() * 6.28 });
        }
      }
      // The ground runs from z = 6, behind the camera, back to z = -74. It is flat, so a single
      // cell is enough.
      scene.add(new Mesh().cloth(1, 1, (u, v) => [(u - 0.5) * 80, 0, 6 - v * 80]).finish(), plain('#55613a')).finish();
      return photograph(frame, {
        scene, sky, samples: 32, bounces: 3,
        camera: { from: [0, 1.5, 4], to: [0, 2.5, 0], angle: 44, lens: 0.01, focus: 5.5 },
        air: mist({ thickness: 0.05, far: 60, colour: [1.15, 1.25, 0.95] }, sky),
      });
    },
  },
  {
    name: 'pine-mist',
    title: '明月松间照',
    tags: '国风 风景 书法 心情',
    categories: '花木 云雾',
    shows: '松树 雾 山',
    mood: '清幽',
    take: (frame) => {
      const random = new Random(36);
      // The boughs have a generator of their own, so changes to the needles or their scatter leave
      // the shape of the branches alone, and the other way round.
      const growth = new Random(114);
      const sky = evenSky([[-1, hex('#b9c0bf')], [0, hex('#d4d8d4')], [0.5, hex('#c3cbcb')], [1, hex('#aab6ba')]], 1);
      const scene = new Scene();
      const tuft = [1, 2, 3].map(() => {
        const mesh = new Mesh();
        for (let i = 0; i < 75; i++) {
          // The upward part is never negative, so needles fan out over the upper half only and the
          // tuft has a clear top to tilt later.
          const way = unit([random.spread(), random.between(0, 0.9), random.spread()]);
          const long = random.between(0.08, 0.13);
          // The last point is lowered by 0.004 to give a slight droop. The radius shrinks from
          // about 0.0015 at the root to 0.0002 at the tip, so it never reaches zero.
          tube(mesh, [[0, 0, 0], scale(way, long * 0.5), add(scale(way, long), [0, -0.004, 0])], (share) => 0.0013 * (1.15 - share), 3);
        }
        return mesh.finish({ smooth: false });
      });
      const wood = new Mesh();
      const boughs = { orders: 3, shoots: 5, crooked: 0.45, spread: 0.75, shorter: 0.55 };
      const buds = [
        ...grow(wood, { ...boughs, from: [1.5, 0.55, 0], along: [-1, 0.05, 0], length: 1.6, thickness: 0.05, rise: 0, flat: 0.2 }, growth),
        ...grow(wood, { ...boughs, from: [1.7, -0.55, -1.2], along: [-1, 0.12, 0], length: 1.7, thickness: 0.05, rise: 0, flat: 0.2 }, growth),
      ];
      scene.add(wood.finish(), bumpy(plain('#3a2e27'), 0.02, 0.5));
      const needle = plain('#5c7a52', { through: '#5f7f48', variety: 0.3 });
      for (const { at, order } of buds) {
        // Buds of order 0 and 1 stay bare, and of the rest about 28 in 100 get a tuft. The order
        // test comes first, so bare buds use up no random draw.
        if (order < 2 || random.next() < 0.72) continue;
        scene.add(random.pick(tuft), needle, { at, up: [random.spread() * 0.3, 1, random.spread() * 0.3], size: random.between(0.9, 1.3), turn: random.next() * 6 });
      }
      const from: Vector = [0, 0, 3.6];
      // The base of -180 keeps the land far below the camera at height 0. At the top of the ramp a
      // noise of 0 gives -42.5 and 0.5 gives 70, so only the higher parts of the noise stand above
      // eye level as peaks.
      const ridge = (x: number, z: number) => -180 + 250 * smooth(-300, -900, z) * (0.55 + 0.9 * layers2(x / 330 + 7, z / 400, 6));
      scene.add(groundMesh(ridge, { from, near: 250, far: 1600, angle: 60, columns: 600, rows: 300 }), plain('#3a4a40')).finish();
      return photograph(frame, {
        scene, sky, samples: 36, bounces: 3,
        camera: { from, to: [0, 0.05, 0], angle: 31, lens: 0.02, focus: 3.6 },
        air: mist({ thickness: 0.0021, torn: 0.4, size: 240, far: 2500 }, sky),
      });
    },
    print: { stops: 0.6 },
  },
  {
    name: 'maple-light',
    title: '霜叶红于二月花',
    tags: '节气 风景 花草 早安',
    categories: '四季 花木',
    shows: '枫叶 秋天 红叶 阳光',
    mood: '热烈',
    take: (frame) => {
      const random = new Random(16);
      const sky = evenSky([[-1, hex('#3d2f1c')], [0, hex('#c98a3c')], [0.35, hex('#f0cf8a')], [1, hex('#fbeccb')]], 1.1);
      // evenSky gives no sun, so one is written out here. The cast is needed because the array
      // would otherwise be inferred as number[] and not as a Vector.
      const sun = { direction: towards(42, 12), colour: [14, 11.5, 8] as Vector, radius: 0.01 };
      const scene = new Scene();
      const leaves = [1, 2, 3, 4, 5].map(() => mapleLeaf(random));
      const colours = [autumn('#8f2a18', '#e2421a'), autumn('#a5431a', '#ee7420'), autumn('#a5701a', '#f0a02c')];
      const wood = new Mesh();
      // Each further bough starts 0.12 lower and 0.9 deeper, and its direction tips from 0.08
      // upwards to 0.04 downwards. Only the first lies in the plane of focus, 3.2 from the camera.
      const buds = [0, 1, 2].flatMap((k) =>
        grow(wood, { from: [-1.3, 0.75 - k * 0.12, -k * 0.9], along: [1, 0.08 - k * 0.06, 0], length: 1.9, thickness: 0.016, orders: 2, shoots: 6, crooked: 0.25, rise: -0.1, spread: 0.7, shorter: 0.5, flat: 0.4 }, random));
      for (const { at } of buds) {
        for (let k = 0; k < 2; k++) {
          // Two tries at each bud, each failing a quarter of the time, give 1.5 leaves a bud on
          // average and leave some twigs empty.
          if (random.next() < 0.25) continue;
          // The z part is always positive, so the leaf's up axis leans towards the camera, which
          // stands on the +z side.
          const hang: Vector = [random.spread() * 0.6, random.spread() * 0.5 + 0.1, random.between(0.4, 1)];
          scene.add(random.pick(leaves), random.pick(colours), { at: add(at, [random.spread() * 0.06, random.between(-0.08, 0), random.spread() * 0.05]), size: random.between(0.05, 0.085), up: hang, turn: random.next() * 6 });
        }
      }
      // Distant trees, so out of focus that only spots of light remain.
      for (let i = 0; i < 700; i++) {
        // These lie 12.2 to 17.2 from the camera in depth, while the focus is at 3.2.
        const at: Vector = [random.between(-7, 7), random.between(-5, 7), random.between(-14, -9)];
        scene.add(leaves[0], random.pick(colours), { at, size: random.between(0.1, 0.3), up: [random.spread(), random.spread(), 1], turn: random.next() * 6 });
      }
      scene.add(wood.finish(), bumpy(plain('#241711'), 0.01, 0.3)).finish();
      return photograph(frame, {
        scene, sky, sun, samples: 32, bounces: 3,
        camera: { from: [0, 0, 3.2], to: [0, 0.05, 0], angle: 30, lens: 0.05, focus: 3.2 },
      });
    },
  },
  {
    name: 'willow',
    title: '杨柳依依',
    tags: '花草 节气 风景 诗词',
    categories: '花木 四季',
    shows: '柳树 春天 湖 绿色',
    mood: '温柔',
    take: (frame) => {
      const random = new Random(9);
      const { sky, sun } = daylight({ sunHeight: 18, sunBearing: -35, dust: 4 });
      const ripples = new Waves({ speed: 2, bearing: 80, width: 8 });
      const from: Vector = [0, 2, 9];
      const scene = new Scene().add(groundMesh(() => 0, { from, near: 1, far: 1500, angle: 70, columns: 20, rows: 40 }), water('#1f3a2e', ripples, 0.09));
      // The bank starts 6 below the water and rises by about 16 between z = -160 and -260. The
      // last term, with its short period of 3, roughens the outline into something like treetops.
      const far = (x: number, z: number) => -6 + 16 * smooth(-160, -260, z) * (1 + 0.9 * layers2(x / 50, z / 50, 5)) + layers2(x / 3, z / 3, 2);
      scene.add(groundMesh(far, { from, near: 120, far: 500, angle: 66, columns: 600, rows: 150 }), plain('#4f6536'));
      const switches = Array.from({ length: 8 }, () => {
        const mesh = new Mesh();
        const sway = random.spread() * 0.25;
        // The sideways bend grows with the square of t, so a strand stays near its root at the top
        // and swings most at its tip, 2.4 below.
        const at = (t: number): Vector => [sway * t * t + 0.05 * Math.sin(t * 5 + sway * 9), -t * 2.4, 0.05 * Math.cos(t * 4)];
        tube(mesh, Array.from({ length: 14 }, (_, i) => at(i / 13)), (share) => 0.004 * (1.3 - share), 4);
        for (let i = 0; i < 90; i++) {
          const t = random.next();
          // The leaf's foot comes from the same curve as the strand, which keeps it attached if
          // the curve is altered.
          const foot = at(t);
          const round = random.next() * 6.28;
          const long = random.between(0.06, 0.12);
          const way: Vector = [Math.cos(round) * 0.55 * long, -long, Math.sin(round) * 0.55 * long];
          // This is level and at right angles to the leaf's direction, and gives the leaf a half
          // width of 0.008.
          const side: Vector = [-Math.sin(round) * 0.008, 0, Math.cos(round) * 0.008];
          // Each leaf is a kite: the foot, two corners at 40% of its length and the tip. The
          // second triangle runs b, d, c so that it crosses the shared edge the opposite way from
          // the first, which keeps both facing the same side.
          const a = mesh.corner(foot, 0, 0);
          const b = mesh.corner([foot[0] + way[0] * 0.4 + side[0], foot[1] + way[1] * 0.4, foot[2] + way[2] * 0.4 + side[2]], 0, 0.4);
          const c = mesh.corner([foot[0] + way[0] * 0.4 - side[0], foot[1] + way[1] * 0.4, foot[2] + way[2] * 0.4 - side[2]], 1, 0.4);
          const d = mesh.corner(add(foot, way), 0, 1);
          mesh.triangle(a, b, c);
          mesh.triangle(b, d, c);
        }
        return mesh.finish({ smooth: false });
      });
      const green = plain('#7f9a35', { through: '#a9bf3e', variety: 0.25 });
      for (let i = 0; i < 170; i++) {
        const z = random.between(-3, 5);
        // The exponent below 1 pushes strands to the right: a draw of 0.5 becomes 0.68, or x of
        // about 1.3 before scaling. The factor (9 - z) * 0.13 narrows the curtain near the camera
        // at z = 9.
        const x = mix(-3.6, 3.6, random.next() ** 0.55) * (9 - z) * 0.13;
        // Nearer strands hang lower, by 1.28 at z = 5 and by nothing at z = -3.
        scene.add(random.pick(switches), green, { at: [x, random.between(3.6, 5.6) - (z + 3) * 0.16, z], size: random.between(0.7, 1.25), turn: random.next() * 6 });
      }
      scene.finish();
      return photograph(frame, {
        scene, sky, sun, samples: 32, bounces: 3,
        camera: { from, to: [0, 2.9, 0], angle: 34, lens: 0.03, focus: 8 },
        air: mist({ thickness: 0.003, far: 600 }, sky, sun),
      });
    },
    print: { stops: 0.3 },
  },
];
