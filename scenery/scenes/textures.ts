/** Backgrounds to write on: paper, cloth, walls, ink in water. */
import { type Colour, hex } from '../light/colours';
import { plain } from '../light/materials';
import { Mesh } from '../light/mesh';
import { Negative } from '../light/negative';
import { layers2, noise2, ridges } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { evenSky } from '../light/sky';
import { add, mix, scale, smooth, towards, type Vector } from '../light/vectors';
import { type Frame, photograph, type Shot } from '../shot';
import { petal } from '../things/blossoms';
import { blade, disc, grow, petals } from '../things/plants';
import { skylight } from '../things/rooms';
import { linen, paper, plaster, stone, wood } from '../things/stuff';
import { sheet } from '../things/vessels';

/**
 * Shared by the pictures taken from above. Those that need another radius or direction spread it
 * into a copy, so the original stays unchanged.
 */
const daylight = { direction: towards(35, -50), colour: [3.4, 3, 2.5] as Vector, radius: 0.02 };

/** A camera that looks straight down on a table of one square metre. */
const from: Vector = [0, 1, 0.001];

/** Ink that sinks in still water, in threads that fold over each other. */
function inkInWater({ width, height }: Frame, ground: Colour, deep: Colour, seed: number): Negative {
  // The picture is computed pixel by pixel without a scene or rays, so the frame's `care` has no
  // influence. `at` advances by three values per pixel, row by row.
  const negative = new Negative(width, height);
  const tall = height / width;
  for (let j = 0, at = 0; j < height; j++) {
    for (let i = 0; i < width; i++, at += 3) {
      const x = (i / width - 0.5) * 2;
      // x spans 2 units across the width, and y uses the same unit per pixel, so the ink keeps its
      // proportions in any format. At 1080 by 1920, y runs to about 3.56.
      const y = (j / height) * 2 * tall;
      // Each fold of the ink also distorts the previous one.
      let [u, v] = [x * 0.9 + seed, y * 0.75];
      // The strength of the folds shrinks with each pass: 0.62, 0.46, 0.34, 0.25, 0.19. Early
      // passes bend the large shape and later ones add finer curls.
      let fold = 0.62;
      for (let k = 0; k < 5; k++) {
        // Both offsets are read before u and v change, so they belong to the same point. The
        // shifts by 19.1 and by k keep the two directions and the five passes from repeating one
        // pattern.
        const a = layers2(u * 1.15, v * 1.15 + k * 7.7, 2);
        const b = layers2(u * 1.15 + 19.1, v * 1.15 - k * 3.3, 2);
        u += fold * b;
        v += fold * a;
        fold *= 0.74;
      }
      // The edges are given in reverse, so the plume is 1 near its swaying axis and 0 far from it.
      // The terms with y narrow and weaken it further down the y axis.
      const plume = smooth(1.35, 0.15, Math.abs(x + 0.25 * Math.sin(y * 1.4 + seed)) * (0.55 + 0.55 * y) + 0.5 * y - 0.15 + 0.5 * layers2(u, v, 3));
      // The noise crosses zero along thin curves, so small absolute values mark threads.
      const thread = Math.abs(noise2(u * 2.6, v * 2.6));
      // The veil lies between 0.35 and 1.3, so even between threads some ink remains wherever
      // there is a plume.
      const veil = 0.35 + 0.65 * smooth(0.5, 0, thread) + 0.3 * smooth(0.6, 0, Math.abs(noise2(u * 4.1 + 5, v * 4.1)));
      // Despite its name this is the light that gets through: 1 where there is no plume, and about
      // 0.033 where plume and veil are both 1.
      const ink = Math.exp(-3.4 * plume ** 1.5 * veil);
      const light = 1 + 0.12 * (0.5 - j / height);
      // The exponent differs by channel, so thin ink takes on a tint. If `deep` has more blue than
      // red, the exponents are 1, 0.825 and 0.65, and blue passes most easily; otherwise they are
      // 1, 1.14 and 1.28, which favours red. Clear water stays at `ground` either way.
      for (let c = 0; c < 3; c++) negative.light[at + c] = light * mix(deep[c], ground[c], ink ** (1 + 0.35 * c * (deep[2] > deep[0] ? -0.5 : 0.4)));
    }
  }
  return negative;
}

export const textures: Shot[] = [
  {
    name: 'paper-petals',
    title: '落花笺',
    tags: '手账 花草 书法 心情',
    categories: '纹理 花木',
    shows: '纸 花瓣 粉色 信纸',
    mood: '温柔',
    take: (frame) => {
      const random = new Random(7);
      const scene = new Scene().add(sheet([-1, 0, -1], [2, 0, 0], [0, 0, 2], 200, 200, (u, v) => 0.003 * layers2(u * 14, v * 14, 3)), paper('#ece3d0', 1.3));
      // Three single petals are shaped once and reused; turn, size and tilt make the copies look
      // different.
      const one = [1, 2, 3].map(() => petals({ petals: 1, size: 0.05, open: 1.15, notch: 0.16 }, random));
      // 46 is the number of tries, not of petals, since positions in the text area are passed
      // over.
      for (let i = 0; i < 46; i++) {
        const x = random.between(-0.42, 0.42);
        const z = random.between(-0.56, 0.56);
        // The petals are placed along the right edge and at the bottom, so that the rest of the picture stays empty for
        // text.
        if (x < 0.14 + 0.2 * random.spread() && z < 0.28 + 0.15 * random.spread()) continue;
        scene.add(random.pick(one), petal('#f7cfd6', '#e88fa3'), { at: [x, 0.006, z], turn: random.next() * 6, size: random.between(0.7, 1.1), up: [random.spread() * 0.25, 1, random.spread() * 0.25] });
      }
      scene.finish();
      return photograph(frame, { scene, sky: skylight, sun: daylight, samples: 40, bounces: 3, camera: { from, to: [0, 0, 0], angle: 46 } });
    },
    print: { stops: 1.15, warmth: 0.1 },
  },
  {
    name: 'paper-gold',
    title: '洒金笺',
    tags: '手账 书法 夜色',
    categories: '纹理',
    shows: '纸 洒金 蓝色 金色',
    mood: '华丽',
    take: (frame) => {
      const random = new Random(77);
      const scene = new Scene().add(sheet([-1, 0, -1], [2, 0, 0], [0, 0, 2], 200, 200, (u, v) => 0.003 * layers2(u * 14, v * 14, 3)), paper('#1b2738', 1.6));
      // The noise is read along a circle, so the outline meets itself without a step after a full
      // turn. The shift by seed * 9 gives four different flakes.
      const flake = [1, 2, 3, 4].map((seed) => disc((round) => 0.7 + 0.5 * noise2(Math.cos(round) * 1.7 + seed * 9, Math.sin(round) * 1.7), () => 0, 24, 1).finish());
      const gold = plain('#d9a441', { metal: true, roughness: 0.42 });
      for (let i = 0; i < 1300; i++) {
        const [x, z] = [random.between(-0.36, 0.36), random.between(-0.46, 0.46)];
        // The gold flakes are dense along the edges of the paper and sparse in the middle.
        if (random.next() > 0.1 + 0.9 * smooth(0.45, 1.05, Math.hypot(x / 0.34, z / 0.46))) continue;
        // The high power makes most flakes tiny: a draw of 0.5 gives about 0.0014, while a draw
        // near 1 gives almost 0.0078.
        scene.add(random.pick(flake), gold, { at: [x, 0.0045, z], size: 0.0008 + 0.007 * random.next() ** 3.5, turn: random.next() * 6, up: [random.spread() * 0.12, 1, random.spread() * 0.12] });
      }
      scene.finish();
      return photograph(frame, { scene, sky: skylight, sun: daylight, samples: 32, bounces: 3, camera: { from, to: [0, 0, 0], angle: 46 } });
    },
    print: { stops: -1.3, balance: 0.2, colour: 0.85 },
  },
  {
    name: 'ink-water',
    title: '墨韵',
    tags: '书法 国风 手账',
    categories: '纹理 极简',
    shows: '墨 水墨 蓝色',
    mood: '洒脱',
    take: (frame) => inkInWater(frame, [0.9, 0.91, 0.9], [0.012, 0.016, 0.024], 3.1),
    print: { stops: 1.2, balance: 0 },
  },
  {
    name: 'ink-red',
    title: '朱砂',
    tags: '书法 国风 手账',
    categories: '纹理 极简',
    shows: '朱砂 墨 红色',
    mood: '热烈',
    take: (frame) => inkInWater(frame, hex('#f1e8da'), hex('#8c1f14'), 8.4),
    print: { stops: 1.1, balance: 0 },
  },
  {
    name: 'letter',
    title: '见字如面',
    tags: '手账 读书 心情',
    categories: '书桌 纹理',
    shows: '信 信纸 信封 木头',
    mood: '思念',
    take: (frame) => {
      const random = new Random(31);
      const scene = new Scene().add(sheet([-1, 0, -1], [2, 0, 0], [0, 0, 2]), wood('#4d3322', '#8c6342', { plank: 0.21 }));
      // The sheet curls at its left and right edges only. The fourth power keeps the middle flat
      // at 0.002, and the highest corner reaches 0.002 + 0.006 * 0.6 = 0.0056.
      const card = (width: number, depth: number) => new Mesh().cloth(30, 30, (u, v) => [(u - 0.5) * width, 0.002 + 0.006 * (Math.abs(u - 0.5) * 2) ** 4 * Math.abs(v - 0.4), (v - 0.5) * depth]).finish();
      scene.add(card(0.46, 0.62), paper('#efe6d2', 1.2), { at: [-0.07, 0, 0.03], turn: 0.07 });
      // At 0.009 this card lies above the highest corner of the letter, so the two do not cut
      // through each other.
      scene.add(card(0.36, 0.24), paper('#b58f63', 1), { at: [0.16, 0.009, 0.38], turn: -0.22 });
      const twig = new Mesh();
      // The twig grows with no rise and no upward direction, so it stays close to the table.
      const buds = grow(twig, { from: [0.3, 0.014, 0.42], along: [-0.35, 0, -1], length: 0.42, thickness: 0.003, orders: 1, shoots: 5, crooked: 0.12, rise: 0, spread: 0.6, shorter: 0.45 }, random);
      const leaf = blade({ length: 0.05, width: 0.026, bend: 0.5, belly: 0.5 }).finish();
      for (const { at, along } of buds) {
        // Each bud gets a leaf on either side. The vector (along[2], -along[0]) is at right angles
        // to the twig in the plane of the table: for a twig along -z, side 1 leans to [-0.9, 0.18,
        // -1]. The minimum height of 0.012 stops leaves from starting down in the paper.
        for (const side of [-1, 1]) scene.add(leaf, plain('#7d8f7c', { through: '#6f8468', variety: 0.2, shine: 0.03 }), { at: [at[0], Math.max(at[1], 0.012), at[2]], up: add(along, [side * 0.9 * along[2], 0.18, -side * 0.9 * along[0]]), turn: random.next() * 0.6 });
      }
      scene.add(twig.finish(), plain('#6a5a45')).finish();
      return photograph(frame, { scene, sky: skylight, sun: daylight, samples: 32, bounces: 3, camera: { from, to: [0, 0, 0], angle: 48 } });
    },
    print: { stops: 0.2 },
  },
  {
    name: 'linen-leaf',
    title: '素履',
    tags: '手账 心情 书法',
    categories: '纹理 极简',
    shows: '亚麻 布 影子 树叶',
    mood: '素净',
    take: (frame) => {
      const random = new Random(53);
      const scene = new Scene().add(sheet([-1, 0, -1], [2, 0, 0], [0, 0, 2], 260, 260, (u, v) => 0.02 * layers2(u * 5 + v * 2, v * 3, 2) + 0.008 * Math.abs(noise2(u * 9, v * 5))), linen('#ccc3b4', 0.0026));
      const shadow = new Mesh();
      // A point towards the sun from the middle of the cloth, so what hangs here casts its shadow
      // into the picture. It relies on the same direction as the light used below.
      const above = scale(daylight.direction, 0.95);
      const buds = grow(shadow, { from: add(above, [0.62, 0, 0.3]), along: [-0.8, 0.1, -0.7], length: 0.62, thickness: 0.007, orders: 2, shoots: 4, rise: 0 }, random);
      const leaf = blade({ length: 0.15, width: 0.035, bend: 0.6 }).finish();
      for (const { at, along } of buds) scene.add(leaf, plain('#2b331c'), { at, up: add(along, [random.spread(), random.spread() * 0.4, random.spread()]) });
      scene.add(shadow.finish(), plain('#1c1712')).finish();
      // Only the radius of the sun is changed; the smaller disc gives crisper shadows. The focus
      // of 1 is the height of the camera above the cloth.
      return photograph(frame, { scene, sky: skylight, sun: { ...daylight, radius: 0.012 }, samples: 40, bounces: 2, camera: { from, to: [0, 0, 0], angle: 42, focus: 1 } });
    },
    print: { stops: 0.6 },
  },
  {
    name: 'wall-leaves',
    title: '日影',
    tags: '手账 心情 早安',
    categories: '纹理 窗边',
    shows: '墙 影子 树叶 阳光',
    mood: '悠闲',
    take: (frame) => {
      const random = new Random(65);
      const [x, y, z] = towards(30, 40);
      const sun = { direction: [x, y, -z] as Vector, colour: [9, 7.4, 5.2] as Vector, radius: 0.014 };
      const scene = new Scene().add(sheet([-3, -2, 0], [6, 0, 0], [0, 5, 0]), plaster('#c9b8a4', 1.4));
      const twigs = new Mesh();
      // The radius goes from 1 on one side to 0.5 on the opposite one, which makes an egg-shaped
      // leaf.
      const leaf = disc((round) => 0.75 + 0.25 * Math.cos(round), () => 0, 24, 2).finish();
      for (let i = 0; i < 5; i++) {
        // The branches hang at different distances along the line to the sun, so the shadows of
        // the farther ones are softer. The second term moves each shadow across the wall.
        const middle = add(scale(sun.direction, random.between(1.1, 2)), [0.75, random.between(-0.5, 0.9), 0]);
        const buds = grow(twigs, { from: middle, along: [-1, random.spread() * 0.4, 0], length: 0.8, thickness: 0.008, orders: 2, shoots: 5, shorter: 0.55 }, random);
        // The up vector points mostly along z, so the leaves lie roughly parallel to the wall and
        // cast broad shadows.
        for (const { at } of buds) scene.add(leaf, plain('#2c3a1c'), { at: add(at, [random.spread() * 0.05, random.spread() * 0.05, 0]), size: random.between(0.02, 0.045), up: [random.spread() * 0.6, random.spread() * 0.6, 1] });
      }
      scene.add(twigs.finish(), plain('#1c1712')).finish();
      return photograph(frame, { scene, sky: evenSky([[0, hex('#9a8f86')], [1, hex('#c5cbd4')]], 0.6), sun, samples: 32, bounces: 2, camera: { from: [0, 0, 0.9], to: [0, 0, 0], angle: 62 } });
    },
  },
  {
    name: 'slate',
    title: '青石',
    tags: '书法 手账 老物件',
    categories: '纹理',
    shows: '石头 岩石 灰色',
    mood: '沉静',
    take: (frame) => {
      // The ridges give the broad breaks in the stone and the weaker layered noise its grain.
      const rough = (u: number, v: number) => 0.02 * ridges(u * 5, v * 3.2, 6) + 0.01 * layers2(u * 9, v * 9, 5);
      const scene = new Scene().add(sheet([-0.6, 0, -0.6], [1.2, 0, 0], [0, 0, 1.2], 900, 900, rough), stone('#23272b', '#3d4348', { size: 0.08 })).finish();
      // The sun's colour and radius come from the shared daylight, and only its direction is
      // replaced.
      return photograph(frame, { scene, sky: skylight, sun: { ...daylight, direction: towards(24, -50) }, samples: 32, bounces: 2, camera: { from, to: [0, 0, 0], angle: 46 } });
    },
    print: { stops: -1, balance: 0.2 },
  },
];
