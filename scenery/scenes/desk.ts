import { hex } from '../light/colours';
import { blend, bumpy, glowing, type Material, plain } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { layers2, noise2 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { evenSky } from '../light/sky';
import { add, clamp, scale, smooth, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { bloom } from '../things/blossoms';
import { blade, grow } from '../things/plants';
import { black, room, sunlight } from '../things/rooms';
import { glaze, linen, paper, plaster, stone, wood } from '../things/stuff';
import { ball, block, sheet, turned, walled } from '../things/vessels';
import { windowWall } from '../things/windows';

/** A brush with pointed bristles and a bamboo handle. It lies along x, with its tip at the origin. */
function brush(scene: Scene, at: Vector, turn: number, lift: number) {
  const along = (x: number): Vector => [x, lift * x, 0];
  const hair = new Mesh();
  tube(hair, [0, 0.006, 0.015, 0.026, 0.036, 0.042].map(along), (share) => 0.0065 * Math.sin(clamp(share * 1.15 + 0.02) * 2.1) + 0.0002, 20);
  const handle = new Mesh();
  tube(handle, [0.04, 0.042, 0.1, 0.102, 0.104, 0.18, 0.25, 0.2505].map(along), (share) => 0.0055 + (Math.abs(share - 0.5) < 0.08 ? 0.0003 : 0), 24);
  const inked = blend(plain('#0c0b0b', { shine: 0.04, roughness: 0.3 }), plain('#b59a78'), ({ v }) => smooth(0.62, 0.85, v));
  scene.add(hair.finish(), inked, { at, turn }).add(handle.finish(), plain('#a8793f', { shine: 0.04, roughness: 0.35 }), { at, turn });
}

/** Columns of illegible print on the pages of a book. */
const page: Material = (spot, surface) => {
  paper('#e9dfc8', 0.6)(spot, surface);
  const column = spot.ownX / 0.0115;
  const row = spot.ownZ / 0.0062;
  const [i, j] = [Math.floor(column), Math.floor(row)];
  const inside = Math.abs(spot.ownZ) < 0.085 && Math.abs(Math.abs(spot.ownX) - 0.072) < 0.053;
  const [u, v] = [column - i, row - j];
  if (!inside || Math.abs(u - 0.5) > 0.26 || Math.abs(v - 0.5) > 0.4 || noise2(i * 3.1, Math.floor(j / 7) * 5.7) < -0.45) return;
  const strokes = Math.max(noise2(i * 9.7 + u * 2, j * 5.3 + v * 9), noise2(i * 4.1 + u * 9, j * 7.9 + v * 2));
  const ink = 1 - 0.8 * smooth(0.1, 0.3, strokes);
  surface.r *= ink;
  surface.g *= ink;
  surface.b *= ink;
};

export const desk: Shot[] = [
  {
    name: 'brush',
    title: '晴窗',
    tags: '书法 国风 读书 老物件',
    categories: '书桌',
    shows: '毛笔 宣纸 砚台 书法',
    mood: '专注',
    take: (frame) => {
      const sun = sunlight(38, -60, 5);
      const random = new Random(5);
      const scene = new Scene();
      scene.add(sheet([-1, 0, -1], [2, 0, 0], [0, 0, 2]), wood('#2b1b12', '#5a3b26', { plank: 0.25 }));
      const sheetOfPaper = new Mesh().cloth(80, 80, (u, v) => [-0.2 + u * 0.34, 0.0012 + 0.004 * (1 + layers2(u * 3, v * 3, 2)) * smooth(0.85, 1, Math.max(u, v, 1 - u, 1 - v)), -0.28 + v * 0.6]).finish();
      scene.add(sheetOfPaper, paper('#f0ead9', 1.2), { turn: -0.08 });
      const ground: Vector = [0.185, 0, -0.13];
      scene.add(block(0.1, 0.011, 0.145, 0.004), stone('#1d1e20', '#34363a', { size: 0.05 }), { at: ground, turn: -0.12 });
      const hollow = (x: number, z: number) => smooth(1, 0.86, Math.max(Math.abs(x) / 0.047, Math.abs(z) / 0.07));
      const face = new Mesh().cloth(90, 120, (u, v) => {
        const [x, z] = [(u - 0.5) * 0.098, (v - 0.5) * 0.143];
        return [x, 0.019 - 0.004 * hollow(x, z) - 0.007 * hollow(x, z) * smooth(0, -0.035, z) - 0.009 * smooth(0.95, 1, Math.max(Math.abs(x) / 0.049, Math.abs(z) / 0.0715)), z];
      }).finish();
      scene.add(face, stone('#1d1e20', '#34363a', { size: 0.05, roughness: 0.4 }), { at: ground, turn: -0.12 });
      scene.add(sheet([-0.044, 0.0112, -0.066], [0.088, 0, 0], [0, 0, 0.06]), plain('#040405', { shine: 0.04, roughness: 0.03 }), { at: ground, turn: -0.12 });
      brush(scene, [-0.055, 0.009, 0.095], -0.42, 0.035);
      scene.add(windowWall({ on: [0.02, 0, 0], sun: sun.direction, distance: 1.5, columns: 2, rows: 2, pane: [0.22, 0.26], bar: 0.03 }), black);
      const shade = new Mesh();
      const buds = grow(shade, { from: add(scale(sun.direction, 1), [-0.35, 0, 0.25]), along: [0.7, 0.1, -0.5], length: 0.7, thickness: 0.006, orders: 2, shoots: 4 }, random);
      const leaf = blade({ length: 0.09, width: 0.016, bend: 0.5 }).finish();
      for (const { at, along } of buds) scene.add(leaf, black, { at, up: add(along, [random.spread(), random.spread(), random.spread()]) });
      scene.add(shade.finish(), black).finish();
      return photograph(frame, {
        scene, brightest: 6, sky: room('#7a6f64', 0.5), sun, samples: 40, bounces: 3,
        camera: { from: [0.03, 0.66, 0.4], to: [0.04, 0, -0.02], angle: 40, lens: 0.006, focus: 0.7 },
      });
    },
  },
  {
    name: 'book',
    title: '晨读',
    tags: '读书 早安 手账 心情',
    categories: '书桌',
    shows: '书 茶 阳光 看书',
    mood: '安静',
    take: (frame) => {
      const random = new Random(9);
      const sun = sunlight(30, -55, 5.5);
      const scene = new Scene();
      scene.add(sheet([-1, 0, -1.2], [2, 0, 0], [0, 0, 2.4]), linen('#cfc4b1'));
      const leaf = (lift: number, side: number) => new Mesh().cloth(60, 30, (u, v) => {
        const x = u * 0.135;
        const rise = lift * (1 - Math.exp(-u * 9)) * (1 - 0.35 * u) + 0.004 * Math.sin(u * 3.1);
        return [side * x, 0.002 + rise, (v - 0.5) * 0.2];
      }).finish();
      const stand = { at: [0.02, 0, 0] as Vector, turn: 0.35 };
      for (const side of [-1, 1]) {
        for (let i = 0; i < 9; i++) scene.add(leaf(0.002 + i * 0.0017, side), i === 8 ? page : plain('#d8cdb4'), stand);
      }
      scene.add(leaf(0.034, 1), page, { ...stand, up: [-0.06, 1, 0] });
      const twig = new Mesh();
      const buds = grow(twig, { from: [-0.07, 0.02, 0.07], along: [0.55, 0, -0.8], length: 0.1, thickness: 0.0011, orders: 1, shoots: 4, crooked: 0.12, rise: 0, flat: 0 }, random);
      scene.add(twig.finish(), plain('#6a5a35'));
      bloom(scene, buds, { size: 0.007, share: 0.9, tip: '#f3e7d0', heart: '#d7a2a0', notch: 0 }, random);
      const mug = turned(walled([[0.024, 0], [0.034, 0.004], [0.04, 0.03], [0.04, 0.075]], 0.003));
      scene.add(mug, glaze('#55676c', 0.3), { at: [0.16, 0, -0.24] });
      scene.add(turned([[0, 0.066], [0.0368, 0.066]]), plain('#2a1408', { shine: 0.03, roughness: 0.03 }), { at: [0.16, 0, -0.24] });
      scene.add(windowWall({ on: [0, 0, -0.05], sun: sun.direction, distance: 1.6, columns: 2, rows: 3, pane: [0.3, 0.24], bar: 0.035 }), black).finish();
      return photograph(frame, {
        scene, brightest: 6, sky: room('#8a7f74', 0.5), sun, samples: 40, bounces: 3,
        camera: { from: [0, 0.5, 0.56], to: [0, 0.0, -0.07], angle: 37, lens: 0.008, focus: 0.72 },
      });
    },
  },
  {
    name: 'bookshelf',
    title: '读书破万卷',
    tags: '读书 老物件 手账 书法',
    categories: '书桌',
    shows: '书 书架 花瓶',
    mood: '安静',
    take: (frame) => {
      const random = new Random(101);
      const sun = { direction: [-0.62, 0.42, 0.66] as Vector, colour: [4.6, 3.5, 2.3] as Vector, radius: 0.008 };
      const scene = new Scene();
      const oak = wood('#54351f', '#8d6139', { plank: 0.4 });
      scene.add(sheet([-2, -1, -0.13], [4, 0, 0], [0, 3, 0]), plaster('#b7aa97'));
      const board = block(2.4, 0.028, 0.26, 0.003);
      scene.add(board, oak, { at: [0, -0.028, 0] });
      const tones = ['#7a2e26', '#2f4a52', '#c8b48c', '#53603f', '#8b6a3d', '#31313a', '#b3a794', '#6d4a3a', '#a35a3a', '#d8cdb8'];
      let x = -0.62;
      while (x < 0.06) {
        const [wide, tall, deep] = [random.between(0.014, 0.042), random.between(0.17, 0.25), random.between(0.13, 0.17)];
        const tone = random.pick(tones);
        const band = random.between(0.6, 0.85);
        const cover = bumpy(plain(tone, { shine: 0.025, roughness: 0.55 }), 0.004, 0.05);
        const gilt = plain('#b08d4c', { shine: 0.2, roughness: 0.4 });
        const leaning = x > 0.0;
        scene.add(block(wide, tall, deep, 0.0025), (spot, surface) => {
          const y = spot.ownY / tall;
          const gold = spot.flatZ > 0.7 && (Math.abs(y - band) < 0.006 || Math.abs(y - band + 0.16) < 0.006 || Math.abs(y - 0.1) < 0.005);
          (gold ? gilt : cover)(spot, surface);
        }, { at: [x + wide / 2 + (leaning ? 0.03 : 0), leaning ? 0.004 : 0, random.between(-0.01, 0.01)], up: leaning ? [-0.22, 1, 0] : [0, 1, 0] });
        x += wide + 0.0012;
      }
      const jar = turned([[0, 0], [0.036, 0.002], [0.052, 0.03], [0.05, 0.07], [0.026, 0.1], [0.022, 0.115], [0.028, 0.122], [0.02, 0.11]]);
      scene.add(jar, plain('#6f8a84', { shine: 0.045, roughness: 0.16 }), { at: [0.25, 0, 0.02] });
      const twig = new Mesh();
      const buds = grow(twig, { from: [0.25, 0.08, 0.02], along: [0.1, 1, 0], length: 0.2, thickness: 0.002, orders: 1, shoots: 5, crooked: 0.15, rise: 0, spread: 0.5, shorter: 0.7 }, random);
      scene.add(twig.finish(), plain('#8a7650'));
      const seed = ball(([a, b, c]) => [a * 0.0055, b * 0.0075, c * 0.0055], 10);
      for (const { at } of buds) if (at[1] > 0.17) scene.add(seed, plain('#d9c8a2', { variety: 0.2 }), { at: [at[0] + random.spread() * 0.006, at[1], at[2] + random.spread() * 0.006] });
      scene.add(windowWall({ on: [0, 0.18, 0], sun: sun.direction, distance: 1.7, columns: 2, rows: 3, pane: [0.28, 0.2], bar: 0.03 }), plain('#000000')).finish();
      return photograph(frame, {
        scene, brightest: 6, sky: evenSky([[0, hex('#8a7f74')], [1, hex('#cfd6e0')]], 0.5), sun, samples: 40, bounces: 3,
        camera: { from: [0, 0.24, 1.5], to: [0, 0.24, 0], angle: 27, lens: 0.01, focus: 1.42 },
      });
    },
  },
  {
    name: 'go-board',
    title: '闲敲棋子落灯花',
    tags: '老物件 晚安 夜色 国风',
    categories: '书桌 灯火',
    shows: '围棋 棋盘 油灯 夜晚',
    mood: '沉思',
    take: (frame) => {
      const random = new Random(28);
      const scene = new Scene();
      scene.add(sheet([-2, -0.06, -2], [4, 0, 0], [0, 0, 4]), wood('#1c120c', '#3c281a', { plank: 0.3 }));
      const grid = 0.0235;
      const plank = wood('#9c6b34', '#d2a05a', { plank: 3 });
      const board: Material = (spot, surface) => {
        plank(spot, surface);
        const [x, z] = [spot.ownX / grid, spot.ownZ / grid];
        if (Math.max(Math.abs(x), Math.abs(z)) > 9.03 || spot.ownY < 0.05) return;
        const line = Math.min(Math.abs(x - Math.round(x)), Math.abs(z - Math.round(z)));
        const ink = 1 - 0.85 * smooth(0.035, 0.02, line);
        surface.r *= ink;
        surface.g *= ink;
        surface.b *= ink;
      };
      scene.add(block(0.47, 0.06, 0.47, 0.004), board, { at: [0, -0.06, 0] });
      const piece = ball(([x, y, z]) => [x * 0.0112, y * 0.0046, z * 0.0112], 24);
      const taken = new Set<string>();
      const dark = plain('#0d0d0f', { shine: 0.04, roughness: 0.32 });
      const light = plain('#e9e4d6', { shine: 0.04, roughness: 0.22 });
      for (let i = 0; i < 62; i++) {
        const [x, z] = [Math.round(random.spread() * 4.4 + 1), Math.round(random.spread() * 4.4 - 2.5)];
        if (taken.has(`${x} ${z}`) || Math.max(Math.abs(x), Math.abs(z)) > 9) continue;
        taken.add(`${x} ${z}`);
        scene.add(piece, i % 2 ? dark : light, { at: [x * grid + random.spread() * 0.0008, 0.0046, z * grid + random.spread() * 0.0008] });
      }
      const lamp: Vector = [-0.2, 0, -0.36];
      scene.add(turned(walled([[0.04, -0.06], [0.03, -0.05], [0.009, -0.03], [0.01, 0.04], [0.03, 0.066], [0.034, 0.074]], 0.002)), plain('#2c2418', { shine: 0.1, roughness: 0.35 }), { at: lamp });
      const flame = turned([[0, 0.078], [0.0045, 0.084], [0.0052, 0.092], [0.003, 0.104], [0, 0.118]], { sides: 24 });
      scene.add(flame, glowing('#ffb357', 22), { at: lamp });
      const bowl = turned(walled([[0.03, -0.06], [0.05, -0.045], [0.058, -0.02], [0.05, 0.005]], 0.004));
      scene.add(bowl, wood('#4a2a18', '#7a4b2c', { plank: 2, shine: 0.04, roughness: 0.3 }), { at: [0.34, 0, -0.12] });
      for (let i = 0; i < 40; i++) scene.add(piece, light, { at: [0.34 + random.spread() * 0.026, -0.018 + random.next() * 0.012, -0.12 + random.spread() * 0.026], up: [random.spread() * 0.5, 1, random.spread() * 0.5] });
      scene.finish();
      return photograph(frame, {
        scene, sky: evenSky([[0, hex('#0b0e16')], [1, hex('#141b2a')]], 0.08), samples: 40, bounces: 3,
        lamps: [{ at: add(lamp, [0, 0.12, 0]), radius: 0.011, colour: [900, 520, 210] }],
        camera: { from: [0.03, 0.34, 0.54], to: [0.01, 0.03, -0.08], angle: 38, lens: 0.007, focus: 0.6 },
      });
    },
    print: { stops: -2.2, balance: 0.2, glow: 0.1 },
  },
];
