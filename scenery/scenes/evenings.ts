import { mist } from '../light/air';
import { type Spotlight, spots } from '../light/bokeh';
import { hex } from '../light/colours';
import { blend, bumpy, clear, glowing, type Material, plain } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { cell, layers2, layers3 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, evenSky } from '../light/sky';
import { mix, smooth, towards, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { lantern } from '../things/houses';
import { groundMesh } from '../things/land';
import { grow, petals } from '../things/plants';
import { ball, sheet, turned } from '../things/vessels';
import { water, Waves } from '../things/waves';
import { raindrop } from '../things/windows';

export const evenings: Shot[] = [
  {
    name: 'lanterns',
    title: '灯火阑珊处',
    tags: '夜色 城市 国风 晚安',
    categories: '灯火',
    shows: '灯笼 夜晚 水 红色',
    mood: '温暖',
    take: (frame) => {
      const random = new Random(13);
      const { sky } = daylight({ sunHeight: -5.5, sunBearing: 20, dust: 1.5 });
      const dim: typeof sky = (x, y, z, out) => {
        sky(x, y, z, out);
        for (let c = 0; c < 3; c++) out[c] *= 2.6;
      };
      const scene = new Scene();
      const ripples = new Waves({ speed: 2, bearing: 80, width: 5 });
      scene.add(groundMesh(() => 0, { from: [0, 1.6, 4], near: 0.5, far: 300, angle: 80, columns: 20, rows: 40 }), water('#04070b', ripples, 0.12));
      const lamps = [];
      for (let i = 0; i < 9; i++) {
        const at: Vector = [1.05 - i * 0.18 + 0.012 * i * i, 3.15 - 0.06 * Math.sin(i * 1.2), 0.6 - i * 1.35];
        lantern(scene, at, 0.24, 0.11, random);
        lamps.push({ at: [at[0], at[1] - 0.24, at[2]] as Vector, radius: 0.26, colour: [0.5, 0.1, 0.03] as Vector });
      }
      const rope = new Mesh();
      tube(rope, Array.from({ length: 30 }, (_, i): Vector => [1.25 - i * 0.06 + 0.0013 * i * i, 3.2, 2.2 - i * 0.45]), () => 0.006, 5);
      scene.add(rope.finish(), plain('#0a0a0a'));
      const far = (x: number, z: number) => -2 + 13 * smooth(-60, -120, z) * (0.9 + 0.5 * layers2(x / 22, z / 30, 4));
      scene.add(groundMesh(far, { from: [0, 1.6, 4], near: 60, far: 200, angle: 70, columns: 300, rows: 60 }), plain('#0d1012')).finish();
      return photograph(frame, {
        scene, sky: dim, lamps, samples: 32, bounces: 3,
        camera: { from: [0, 1.6, 4], to: [0, 2.15, 0], angle: 42, lens: 0.02, focus: 3.9 },
      });
    },
    print: { stops: -0.6, balance: 0.15, glow: 0.12 },
  },
  {
    name: 'rain-window',
    title: '听雨',
    tags: '心情 城市 晚安 夜色',
    categories: '雨天 窗边 灯火',
    shows: '雨 窗 雨滴 夜晚 光斑',
    mood: '惆怅',
    take: (frame) => {
      const random = new Random(44);
      const colours = ['#ff9a3c', '#ffbd6b', '#ff7a3a', '#ffd9a0', '#ffe9c4', '#e8402c', '#6fa8e0'].map(hex);
      const lights: Spotlight[] = Array.from({ length: 110 }, () => {
        const height = -8 + 20 * random.next() ** 1.9;
        const colour = random.pick(colours);
        const strength = random.between(0.05, 0.5);
        return { direction: towards(height, random.between(-30, 30)), radius: random.between(0.012, 0.024), colour: [colour[0] * strength, colour[1] * strength, colour[2] * strength] };
      });
      const evening = evenSky([[0, hex('#33404f')], [0.3, hex('#26364c')], [1, hex('#131c2c')]], 0.35);
      const scene = new Scene();
      const drops = Array.from({ length: 14 }, () => raindrop(random));
      const taken: [number, number, number][] = [];
      for (let i = 0; i < 9000 && taken.length < 900; i++) {
        const size = i < 240 ? 0.002 + 0.0065 * random.next() ** 2 : random.between(0.0003, 0.0013);
        const [x, y] = [random.between(-0.13, 0.13), random.between(-0.17, 0.17)];
        if (taken.some(([a, b, r]) => Math.hypot(a - x, (b - y) * 0.8) < (r + size) * 1.15)) continue;
        taken.push([x, y, size]);
        scene.add(random.pick(drops), clear(), { at: [x, y, 0], size });
      }
      scene.finish();
      return photograph(frame, {
        scene, sky: spots(evening, lights), samples: 40, bounces: 8,
        camera: { from: [0, 0, 0.6], to: [0, 0, 0], angle: 29, lens: 0.0015 },
      }, 0.6);
    },
    print: { stops: -0.3, balance: 0.1, glow: 0.1 },
  },
  {
    name: 'skyline',
    title: '城市有灯',
    tags: '城市 夜色 晚安 心情',
    categories: '灯火 街巷',
    shows: '城市 高楼 夜景 江',
    mood: '繁华',
    width: 1440,
    height: 1080,
    take: (frame) => {
      const random = new Random(71);
      const { sky } = daylight({ sunHeight: -5, sunBearing: -30, dust: 1.5 });
      const dusk: typeof sky = (x, y, z, out) => {
        sky(x, y, z, out);
        for (let c = 0; c < 3; c++) out[c] *= 2;
      };
      const ripples = new Waves({ speed: 2.5, bearing: 80, width: 9 });
      const from: Vector = [0, 9, 260];
      const scene = new Scene().add(groundMesh(() => 0, { from, near: 4, far: 4000, angle: 70, columns: 20, rows: 40 }), water('#060b12', ripples, 0.16));
      const glass: Material = (spot, surface) => {
        surface.r = 0.05;
        surface.g = 0.06;
        surface.b = 0.08;
        surface.shine = 0.06;
        surface.roughness = 0.2;
        const along = Math.abs(spot.flatX) > 0.5 ? spot.ownZ : spot.ownX;
        const [i, j] = [Math.floor(along / 1.2), Math.floor(spot.ownY / 2.6)];
        const [u, v] = [along / 1.2 - i, spot.ownY / 2.6 - j];
        if (Math.abs(u - 0.5) > 0.36 || Math.abs(v - 0.55) > 0.3 || spot.flatY > 0.5) return;
        const chance = cell(i, j, spot.thing);
        if (chance > 0.2) return;
        const light = 0.03 + 0.22 * cell(i, j, spot.thing + 99) ** 3;
        const warm = cell(i >> 1, j, spot.thing + 50);
        surface.glowR = light;
        surface.glowG = light * (0.62 + 0.25 * warm);
        surface.glowB = light * (0.28 + 0.6 * warm * warm);
      };
      for (let i = 0; i < 90; i++) {
        const z = random.between(-260, -10);
        const x = random.between(-150, 150);
        const tall = random.between(18, 50) + 95 * random.next() ** 5 * Math.exp(-(((x - 30) / 60) ** 2)) + 25 * smooth(-60, -260, z);
        const [wide, deep] = [random.between(9, 22), random.between(9, 20)];
        const tower = new Mesh();
        for (const [a, b, c, d] of [[-1, 1, 1, 1], [1, 1, 1, -1], [1, -1, -1, -1], [-1, -1, -1, 1]]) {
          tower.cloth(1, 1, (u, v) => [(mix(a, c, u) * wide) / 2, v * tall, (mix(b, d, u) * deep) / 2]);
        }
        tower.cloth(1, 1, (u, v) => [(u - 0.5) * wide, tall, (v - 0.5) * deep]);
        scene.add(tower.finish({ smooth: false }), glass, { at: [x, 1, z] });
      }
      const lamp = ball(undefined, 8);
      for (let x = -110; x < 110; x += 7) scene.add(lamp, glowing('#ffc27a', 2.2), { at: [x, 4.5, 4], size: 0.35 });
      scene.add(sheet([-400, 0, 0], [800, 0, 0], [0, 2.2, 0]), plain('#15171a'), { at: [0, 0, 6] }).finish();
      return photograph(frame, {
        scene, sky: dusk, samples: 100, bounces: 2,
        camera: { from, to: [0, 38, 0], angle: 25, lens: 0.11, focus: 12 },
        air: mist({ thickness: 0.0011, far: 3000 }, dusk),
      }, 0.6);
    },
    print: { balance: 0.2, glow: 0.12, stops: -0.3 },
  },
  {
    name: 'river-lights',
    title: '满船清梦压星河',
    tags: '夜色 节气 国风 晚安',
    categories: '灯火 湖海',
    shows: '河灯 莲花灯 夜晚 水',
    mood: '祈愿',
    take: (frame) => {
      const random = new Random(83);
      const dark = evenSky([[0, hex('#3a4358')], [0.3, hex('#222a3e')], [1, hex('#121828')]], 0.2);
      const ripples = new Waves({ speed: 2, bearing: 80, width: 2.6 });
      const from: Vector = [0, 0.62, 1.9];
      const scene = new Scene().add(groundMesh(() => 0, { from, near: 0.3, far: 900, angle: 76, columns: 20, rows: 40 }), water('#02040a', ripples, 0.09));
      const hills = (x: number, z: number) => -4 + 26 * smooth(-100, -300, z) * (0.8 + 0.9 * layers2(x / 60, z / 90, 5));
      scene.add(groundMesh(hills, { from, near: 80, far: 400, angle: 76, columns: 500, rows: 100 }), plain('#04060b'));
      const shade = [1, 0.6].map((open) => petals({ petals: 8, size: 0.075, open, notch: -0.1, width: 0.7 }, random));
      const flame = ball(([x, y, z]) => [x * 0.006, 0.03 + y * 0.013, z * 0.006], 10);
      const paperLight: Material = (spot, surface) => {
        const light = 0.75 * (1 - spot.v) ** 1.3 + 0.07;
        surface.r = 0.5;
        surface.g = 0.25;
        surface.b = 0.2;
        surface.glowR = light * 1.25;
        surface.glowG = light * 0.46;
        surface.glowB = light * 0.16;
      };
      const lamps = [];
      for (let i = 0; i < 46; i++) {
        const away = 0.5 + 13 * (i / 46) ** 1.8;
        const z = 1.5 - away;
        const x = 0.22 + 0.1 * away * Math.sin(away * 0.8) + random.spread() * (0.14 + away * 0.13);
        const at: Vector = [x, 0.006, z];
        const turn = random.next() * 6;
        scene.add(shade[0], paperLight, { at, turn }).add(shade[1], paperLight, { at, turn: turn + 0.4, size: 0.85 }).add(flame, glowing('#ffc46e', 8), { at });
        if (i < 16) lamps.push({ at: [x, 0.09, z] as Vector, radius: 0.03, colour: [2.2, 0.9, 0.3] as Vector });
      }
      scene.finish();
      return photograph(frame, {
        scene, sky: dark, lamps, samples: 48, bounces: 3,
        camera: { from, to: [0, 0.74, 0], angle: 44, lens: 0.012, focus: 1.35 },
      });
    },
    print: { stops: -1.1, balance: 0.1, glow: 0.12 },
  },
  {
    name: 'street-snow',
    title: '风雪夜归人',
    tags: '城市 晚安 节气 心情',
    categories: '雪景 灯火 街巷',
    shows: '路灯 雪 夜晚 树',
    mood: '温暖',
    take: (frame) => {
      const random = new Random(91);
      const dark = evenSky([[0, hex('#474d5a')], [0.4, hex('#343a48')], [1, hex('#242a36')]], 0.2);
      const from: Vector = [0, 1.6, 7];
      const land = (x: number, z: number) => 0.1 * layers2(x * 0.6, z * 0.6, 3) + 0.18 * smooth(1.6, 2.6, Math.abs(x + 0.3));
      const scene = new Scene().add(groundMesh(land, { from, near: 0.8, far: 120, angle: 74, columns: 300, rows: 500 }), bumpy(plain('#eef1f6'), 0.12, 0.12));
      const iron = plain('#141517', { shine: 0.04, roughness: 0.4 });
      const post = new Mesh();
      tube(post, [[0, 0, 0], [0, 0.5, 0], [0, 1.5, 0], [0, 3.3, 0], [0, 3.4, 0]], (share) => 0.055 - 0.022 * share, 12);
      post.finish();
      const head = turned([[0.05, 3.36], [0.13, 3.44], [0.17, 3.75]], { sides: 6 });
      const hood = turned([[0.21, 3.74], [0.06, 3.9], [0.0, 3.98]], { sides: 6 });
      const cap = turned([[0.21, 3.755], [0.17, 3.83], [0.05, 3.95], [0, 4.0]], { sides: 24 });
      const lamps = [];
      for (const [x, z] of [[1.55, 0], [1.55, -9], [1.55, -18], [1.55, -27]] as const) {
        const at: Vector = [x, 0.12, z];
        scene.add(post, iron, { at }).add(head, glowing('#ffb765', 1.7), { at }).add(hood, iron, { at }).add(cap, plain('#eef1f6'), { at: [x, 0.15, z] });
        lamps.push({ at: [x, 3.7, z] as Vector, radius: 0.2, colour: [22, 13, 6] as Vector });
      }
      const tree = new Mesh();
      grow(tree, { from: [0, -0.1, 0], along: [0, 1, 0], length: 2.6, thickness: 0.12, orders: 5, shoots: 4, crooked: 0.16, rise: 0.5, spread: 0.65, shorter: 0.7 }, random);
      tree.finish();
      const bark = blend(plain('#231e1c'), plain('#eef1f6'), ({ ny, x, y, z }) => smooth(0.3, 0.55, ny + 0.25 * layers3(x * 12, y * 12, z * 12, 2)));
      for (let z = -4; z > -40; z -= 6) scene.add(tree, bark, { at: [-3.2 + random.spread() * 0.4, 0.1, z], turn: random.next() * 6, size: random.between(0.9, 1.15) });
      const flake = ball(undefined, 4);
      for (let i = 0; i < 4200; i++) {
        const z = 5.4 - 22 * random.next();
        scene.add(flake, plain('#ffffff'), { at: [random.between(-0.45, 0.45) * (8 - z), random.between(0, 1) * (8 - z) * 0.85, z], size: random.between(0.008, 0.016) });
      }
      scene.finish();
      return photograph(frame, {
        scene, sky: dark, lamps, samples: 48, bounces: 3,
        camera: { from, to: [0, 2.9, 0], angle: 42, lens: 0.02, focus: 7 },
        air: mist({ thickness: 0.02, far: 100 }, dark),
      });
    },
    print: { stops: -0.4, balance: 0.25, glow: 0.14 },
  },
];
