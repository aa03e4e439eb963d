/** Piers, islands, rocks and tides. */
import { airs, mist } from '../light/air';
import { hex } from '../light/colours';
import { bumpy, glowing, plain } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { layers2, layers3, noise2 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, evenSky } from '../light/sky';
import { mix, smooth, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { birds } from '../things/birds';
import { boat } from '../things/boats';
import { clouds } from '../things/clouds';
import { groundMesh, type Ground } from '../things/land';
import { wood } from '../things/stuff';
import { leafy } from '../things/trees';
import { ball, block, turned } from '../things/vessels';
import { water, Waves } from '../things/waves';

/**
 * Returns a mesh and its material as a pair, and "as const" makes it a tuple, so callers can
 * spread it straight into scene.add. The mesh is flat at height 0, which is why 20 by 50 cells are
 * enough: the ripples come from the water material, not from the shape.
 */
const calm = (from: Vector, colour: string, strength: number, speed = 2) => [
  groundMesh(() => 0, { from, near: 0.6, far: 6000, angle: 76, columns: 20, rows: 50 }),
  water(colour, new Waves({ speed, bearing: 75, width: 9 }), strength),
] as const;

/** An eroded rock, about 1 high. */
const rock = (seed: number, tall = 1) => ball(([x, y, z]) => {
  // The noise is read at the ball's own surface point, so each direction gets its own swelling or
  // dent. Multiplying the seed by 7 moves the reading to another stretch of noise, and the same
  // seed gives the same rock again.
  const size = 1 + 0.55 * layers3(x * 1.1 + seed * 7, y * 0.8, z * 1.1, 5, 0.55);
  // Width and depth shrink to 0.8, while tall stretches the height alone; rock(2, 1.3) is
  // therefore an upright stone and rock(5, 0.6) a flat one.
  return [x * size * 0.8, y * size * tall, z * size * 0.8];
}, 70);

/**
 * Each take builds its scene from nothing, calls finish after the last add and only then hands the
 * scene to photograph. Where chance is needed, the generator is created inside take with a fixed
 * seed, so repeated calls draw the same numbers.
 */
export const shores: Shot[] = [
  {
    name: 'pier',
    title: '栈桥入雾',
    tags: '心情 旅行 早安 海边',
    categories: '湖海 极简 云雾',
    shows: '栈桥 码头 湖 雾 清晨',
    mood: '放空',
    take: (frame) => {
      const random = new Random(4);
      const sky = evenSky([[0, hex('#dfe0dc')], [0.25, hex('#d3d3d6')], [1, hex('#97a9bd')]], 1);
      const from: Vector = [0.5, 2.1, 6];
      const scene = new Scene().add(...calm(from, '#2a3a40', 0.05));
      const plank = wood('#4d4036', '#8a7867', { plank: 4 });
      const board = block(1.9, 0.05, 0.17, 0.008);
      // One board mesh is placed again and again. Boards 0.17 deep at steps of 0.195 leave gaps of
      // 0.025, and the small random shift and turn keep the row from looking ruled.
      for (let z = 5; z > -34; z -= 0.195) scene.add(board, plank, { at: [random.spread() * 0.015, 0.55, z], turn: random.spread() * 0.006 });
      const post = new Mesh();
      // The radius drops to 0 at the last point, which closes the top of the post. The point just
      // below it, at 1.05, still has the full 0.075, so the closing happens within 0.01 of height
      // and looks flat instead of forming a long spike. The foot at -1 is under the water.
      tube(post, [[0, -1, 0], [0, 0.4, 0], [0, 1.05, 0], [0, 1.06, 0]], (share) => (share === 1 ? 0 : 0.075), 12);
      post.finish();
      // Posts stand in pairs at x -1 and 1, next to the board ends at 0.95. The slightly random up
      // vector leans each post a little.
      for (let z = 3; z > -34; z -= 3.4) for (const x of [-1, 1]) scene.add(post, bumpy(plain('#4a3f36'), 0.05, 0.3), { at: [x, 0, z], up: [random.spread() * 0.02, 1, random.spread() * 0.02] });
      scene.finish();
      return photograph(frame, {
        scene, sky, samples: 24, bounces: 3,
        camera: { from, to: [0.1, 2.1, -20], angle: 48, shift: 0.06 },
        air: mist({ thickness: 0.035, far: 800 }, sky),
      });
    },
    print: { stops: 0.3 },
  },
  {
    name: 'island-tree',
    title: '一树一湖一天地',
    tags: '风景 心情 诗词 晚安',
    categories: '湖海 极简',
    shows: '树 湖 倒影 黄昏 孤岛',
    mood: '孤独',
    width: 1080,
    height: 1080,
    take: (frame) => {
      const random = new Random(21);
      const { sky, sun } = daylight({ sunHeight: -1.5, sunBearing: -12, dust: 2 });
      const from: Vector = [0, 3.4, 40];
      const scene = new Scene().add(...calm(from, '#101d24', 0.035));
      // A bell-shaped mound around x 3, z 0. Its middle reaches -0.9 + 1.6 = 0.7 before noise, and
      // far away it sinks to -0.9, under the water at 0. The shoreline lies where the bell equals
      // 0.9, about 4.2 from the middle along x and 2.4 along z.
      const island: Ground = (x, z) => -0.9 + 1.6 * Math.exp(-(((x - 3) / 5.5) ** 2) - (z / 3.2) ** 2) + 0.16 * layers2(x, z, 3);
      // Distances count from the camera at z 40, so 30 to 52 covers about z 10 to -12. That holds
      // the whole island and spends the fine grid on it alone; moving the camera means changing
      // both numbers.
      scene.add(groundMesh(island, { from, near: 30, far: 52, angle: 40, columns: 300, rows: 120 }), plain('#1d1f18'));
      // The tree's foot at 0.5 is 0.2 below the mound's crest before noise, so the trunk starts
      // inside the ground.
      scene.add(leafy(random, { leaves: 9, size: 0.06, spread: 0.7 }), plain('#1f2417'), { at: [3, 0.5, 0], size: 8.5 });
      // The edges of smooth run backwards here: the result is 0 nearer than z -900 and 1 beyond
      // -1800. Until then the land stays at -20, hidden under the lake, so the hills appear to
      // rise from the far shore.
      const hills: Ground = (x, z) => -20 + 90 * smooth(-900, -1800, z) * (0.7 + 0.8 * layers2(x / 420 + 5, z / 500, 5));
      scene.add(groundMesh(hills, { from, near: 700, far: 2600, angle: 56, columns: 500, rows: 100 }), plain('#2a2d36')).finish();
      return photograph(frame, {
        scene, sky, sun, samples: 24, bounces: 3,
        camera: { from, to: [0, 5, 0], angle: 27 },
        air: mist({ thickness: 0.0005, far: 4000 }, sky, sun),
      });
    },
    print: { stops: 0.2 },
  },
  {
    name: 'sea-rocks',
    title: '听涛',
    tags: '海边 心情 旅行 风景',
    categories: '湖海',
    shows: '海 礁石 长曝光 黄昏 紫色',
    mood: '沉静',
    take: (frame) => {
      const random = new Random(40);
      const { sky, sun } = daylight({ sunHeight: -2.5, sunBearing: 30, dust: 1.4 });
      const from: Vector = [0, 2.8, 12];
      const scene = new Scene().add(...calm(from, '#1a2a33', 0.03));
      const stone = bumpy(plain('#2b2927', { shine: 0.03, roughness: 0.4 }), 0.5, 0.6, 4);
      // Three shapes are built once and shared by all the stones; random turns and different sizes
      // hide the repetition.
      const kinds = [rock(1, 0.8), rock(2, 1.3), rock(5, 0.6)];
      for (const [x, z, size] of [[1.9, -2, 1.5], [3.4, -4, 2.1], [-2.6, 3.6, 0.6], [-1.5, 4.4, 0.4], [0.9, 1, 0.5], [-9, -34, 4.5], [-12, -38, 7], [6, -60, 3]]) {
        // Sinking by a fifth of the size keeps large and small rocks equally deep in the sea: size
        // 1.5 goes down 0.3, size 7 goes down 1.4. Each rock takes a pick and then a turn from the
        // same generator, so inserting one in the list changes those after it.
        scene.add(random.pick(kinds), stone, { at: [x, -size * 0.2, z], size, turn: random.next() * 6 });
      }
      scene.finish();
      // Three kinds of air are combined: a thin haze out to 4000, a dense torn mist near the water
      // that ends at 80, and clouds from 3000 up.
      return photograph(frame, {
        scene, sky, sun, samples: 24, bounces: 3,
        camera: { from, to: [0, 3.2, 0], angle: 44 },
        air: airs(mist({ thickness: 0.0012, far: 4000 }, sky), mist({ thickness: 0.16, level: 0.05, depth: 0.16, torn: 0.7, size: 2.6, far: 80 }, sky), clouds({ base: 3000, top: 3600, cover: 0.46, size: 1800, far: 60000, seed: 21 }, sky, sun)),
      });
    },
    print: { stops: 0.2 },
  },
  {
    name: 'lighthouse',
    title: '守望',
    tags: '海边 夜色 晚安 心情',
    categories: '湖海 灯火',
    shows: '灯塔 海 夜晚 蓝色',
    mood: '守候',
    take: (frame) => {
      const { sky } = daylight({ sunHeight: -5, sunBearing: 40, dust: 1 });
      const from: Vector = [-10, 5, 95];
      // This long swell really moves the mesh, unlike the short waves inside the water material.
      // The grid is therefore 400 by 700 cells, where a flat lake needs 20 by 50.
      const swell = new Waves({ speed: 4, bearing: 200, width: 70, seed: 9 });
      const scene = new Scene().add(groundMesh((x, z) => swell.at(x, z), { from, near: 3, far: 6000, angle: 60, columns: 400, rows: 700 }), water('#0c1a26', new Waves({ speed: 3, bearing: 160, width: 7 }), 0.3));
      // The first smooth raises the land from x 2 to 22, the second lets it fall away between 8
      // and 26 from z -4. Where both are 1 the top is -6 + 16 = 10; where either is 0 the ground
      // is at -6, under the sea. The noise added to x and to the distance makes the edges ragged.
      const cliff: Ground = (x, z) => -6 + 16 * smooth(2, 22, x + 7 * layers2(z / 16, x / 30, 4)) * smooth(26, 8, Math.abs(z + 4) + 5 * layers2(x / 9, z / 9, 3)) + 1.2 * layers2(x / 3, z / 3, 3);
      scene.add(groundMesh(cliff, { from, near: 55, far: 150, angle: 60, columns: 600, rows: 300 }), plain('#1a1c1f'));
      const foot: Vector = [20, 8.5, -2];
      const white = plain('#c9ccd0');
      // The bands use the height within the tower itself, so they stay put if foot changes. The 14
      // units split into five bands of 2.8, with the second and fourth red. The empty object
      // stands in for the spot, which relies on plain needing nothing from it when given just a
      // colour.
      scene.add(turned([[2.1, 0], [1.8, 5], [1.5, 11], [1.4, 14]]), ({ ownY }, surface) => plain(Math.floor(ownY / 2.8) % 2 === 1 ? '#a33a2c' : '#d9dade')({} as never, surface), { at: foot })
        .add(turned([[2, 14], [2, 14.3], [1.2, 14.3]]), plain('#22252a'), { at: foot })
        .add(turned([[0.9, 14.3], [0.9, 16]]), glowing('#ffd489', 5), { at: foot })
        .add(turned([[1.3, 16], [1, 16.7], [0.1, 17.6]]), plain('#5e1f1a'), { at: foot })
        .add(block(7, 3.2, 4, 0.05), white, { at: [28, 8.2, -5] });
      scene.finish();
      // The lamp must sit inside the glowing lantern: foot height 8.5 plus 15.1 gives 23.6,
      // between the lantern's 14.3 and 16, with the same radius of 0.9. The position is written
      // out, so it has to follow any change to foot.
      return photograph(frame, {
        scene, sky, samples: 28, bounces: 2,
        lamps: [{ at: [20, 23.6, -2], radius: 0.9, colour: [5, 3.4, 1.5] }],
        camera: { from, to: [4, 18, 0], angle: 30 },
        air: airs(mist({ thickness: 0.0008, far: 3000 }, sky), clouds({ base: 2500, top: 3000, cover: 0.42, size: 1500, far: 50000, seed: 31 }, sky)),
      });
    },
    print: { glow: 0.16, balance: 0.2, stops: -0.3 },
  },
  {
    name: 'salt-lake',
    title: '天空之镜',
    tags: '旅行 风景 心情 早安',
    categories: '湖海 天空',
    shows: '盐湖 倒影 云 青海 茶卡',
    mood: '空灵',
    width: 1440,
    height: 1080,
    take: (frame) => {
      const { sky, sun } = daylight({ sunHeight: 17, sunBearing: -95, dust: 1 });
      const from: Vector = [0, 1.7, 14];
      // Like calm, but wider and reaching further. The wave strength of 0.007 is far below the
      // 0.03 to 0.07 used with calm, which leaves the reflection almost unbroken.
      const scene = new Scene().add(groundMesh(() => 0, { from, near: 0.6, far: 9000, angle: 84, columns: 20, rows: 50 }), water('#9fb2bd', new Waves({ speed: 2, bearing: 75, width: 9 }), 0.007));
      // Pairs are radius and height. The hem at 0.25 hangs over the legs, which end at 0.3, and
      // the neck at 1.45 overlaps the head, whose lowest point is 1.56 - 0.12 = 1.44, so no gaps
      // show.
      const dress = turned([[0.42, 0.25], [0.3, 0.6], [0.13, 1.05], [0.17, 1.3], [0.06, 1.45]], { sides: 40, uneven: 0.06 });
      scene.add(dress, plain('#b92c26'), { at: [2.2, 0, -7] }).add(ball(([x, y, z]) => [x * 0.095, 1.56 + y * 0.12, z * 0.1], 16), plain('#1a1412'), { at: [2.2, 0, -7] });
      const limbs = new Mesh();
      tube(limbs, [[-0.1, 0, 0], [-0.09, 0.3, 0]], () => 0.045, 8);
      tube(limbs, [[0.1, 0, 0], [0.09, 0.3, 0]], () => 0.045, 8);
      // The arms begin at x 0.13 and height 1.3, inside the dress, which is 0.17 wide there. That
      // hides their open ends.
      tube(limbs, [[-0.13, 1.3, 0], [-0.36, 1.12, 0.02], [-0.6, 1.08, 0]], () => 0.035, 8);
      tube(limbs, [[0.13, 1.3, 0], [0.36, 1.12, 0.02], [0.62, 1.1, 0]], () => 0.035, 8);
      scene.add(limbs.finish(), plain('#c79a7c'), { at: [2.2, 0, -7] });
      const hills: Ground = (x, z) => -30 + 240 * smooth(-4000, -7000, z) * (0.6 + 0.8 * layers2(x / 1300, z / 1500, 5));
      scene.add(groundMesh(hills, { from, near: 3500, far: 9000, angle: 80, columns: 600, rows: 80 }), plain('#4a4f5a')).finish();
      return photograph(frame, {
        scene, sky, sun, samples: 16, bounces: 2,
        camera: { from, to: [0, 1.9, 0], angle: 38 },
        air: airs(mist({ thickness: 0.00006, blue: 0.8 }, sky), clouds({ base: 2200, top: 3000, cover: 0.46, size: 1300, far: 45000, seed: 17 }, sky, sun)),
      });
    },
  },
  {
    name: 'rafts',
    title: '渔舟唱晚',
    tags: '诗词 国风 风景 旅行',
    categories: '湖海 山水',
    shows: '渔船 江 夕阳 桂林 渔夫',
    mood: '悠然',
    width: 1440,
    height: 1080,
    take: (frame) => {
      const { sky, sun } = daylight({ sunHeight: 3, sunBearing: -16, dust: 2.4, sunRadius: 0.012 });
      const from: Vector = [0, 4, 42];
      const scene = new Scene().add(...calm(from, '#20201c', 0.07));
      boat(scene, { at: [7, 0, 0], turn: 0.3 }, { boatman: true });
      boat(scene, { at: [-11, 0, -34], turn: -0.2 }, { boatman: true });
      boat(scene, { at: [13, 0, -80], turn: 0.1 });
      // Each entry is a peak's middle, width and height. The exponent 2.7, above the 2 of a normal
      // bell, gives flatter tops and steeper sides. Taking the maximum keeps overlapping peaks
      // from adding up, and the 8 taken off puts the land between them under water: a peak of 95
      // ends at 87 before noise.
      const far: Ground = (x, z) => {
        let high = -10;
        for (const [cx, wide, tall] of [[-230, 90, 150], [-90, 60, 95], [40, 45, 60], [180, 85, 180], [330, 100, 130], [-380, 100, 120]]) {
          high = Math.max(high, tall * Math.exp(-((Math.abs(x - cx) / wide) ** 2.7)) * smooth(-420, -560, z + 20 * layers2(x / 40, 1, 3)) - 8);
        }
        return high + 5 * layers2(x / 14, z / 14, 3);
      };
      birds(scene, [-7, 17, -40], [7, 1.6, 6], 9, 1.1, new Random(3));
      scene.add(groundMesh(far, { from, near: 400, far: 900, angle: 66, columns: 700, rows: 160 }), plain('#2b2a22')).finish();
      return photograph(frame, {
        scene, sky, sun, samples: 24, bounces: 3,
        camera: { from, to: [0, 9, -10], angle: 30 },
        air: mist({ thickness: 0.0015, far: 3000 }, sky, sun),
      });
    },
  },
  {
    name: 'surf',
    title: '卷起千堆雪',
    tags: '海边 诗词 旅行 心情',
    categories: '湖海',
    shows: '海浪 浪花 俯瞰 碧蓝',
    mood: '澎湃',
    take: (frame) => {
      const { sky, sun } = daylight({ sunHeight: 45, sunBearing: 120, dust: 1 });
      const deep = hex('#0c5a70');
      const light = hex('#2fa7a8');
      const ripples = new Waves({ speed: 4, bearing: 20, width: 22 });
      const scene = new Scene().add(groundMesh(() => 0, { from: [0, 0, 40], near: 2, far: 120, angle: 110, columns: 20, rows: 20 }), (spot, surface) => {
        // Water runs first because it also bends the normal. The colour, shine and roughness are
        // then overwritten below, so the black passed here never shows.
        water('#000000', ripples, 0.6)(spot, surface);
        const { x, z } = spot;
        const bend = 5 * layers2(x / 17 + 4, z / 30, 3);
        let foam = 0;
        for (const [at, strength] of [[-17, 1], [-3, 0.75], [13, 0.9]]) {
          // The signed distance from a wave's crest, growing towards positive z. The shared bend
          // curves all three crests alike, while the finer noise, shifted by at, gives each its
          // own wobble.
          const line = z - at + bend + 1.5 * layers2(x / 5 + at, z / 5, 3);
          const trail = smooth(0, 0.5, line) * smooth(11, 0.5, line);
          // Near 1 where the summed noise passes through 0 and gone at 0.17 from it. Those
          // crossings form thin winding lines, which read as a net of foam.
          const lace = smooth(0.17, 0, Math.abs(noise2(x / 1.5 + 0.7 * noise2(x / 2, z / 2), z / 1.1 + at) + 0.4 * noise2(x * 1.6, z * 1.6)));
          const head = smooth(-0.35, 0.15, line) * smooth(2.4, 0.4, line + 1.6 * layers2(x / 1.2, z / 1.2, 3));
          // The maximum keeps foam within 0 to 1 where waves overlap. A solid head on the 0.75
          // wave gives 0.75; behind it the net and a faint 0.12 veil fade out 11 units from the
          // crest.
          foam = Math.max(foam, strength * Math.max(head, trail * lace * 0.9, trail * 0.12));
        }
        const turquoise = smooth(-0.5, 0.7, layers2(x / 20, (z + bend) / 12, 3));
        surface.r = mix(mix(deep[0], light[0], turquoise), 0.86, foam);
        surface.g = mix(mix(deep[1], light[1], turquoise), 0.9, foam);
        surface.b = mix(mix(deep[2], light[2], turquoise), 0.92, foam);
        // Foam loses its shine: at 0.75 foam it drops from 0.02 to 0.005.
        surface.shine = 0.02 * (1 - foam);
        surface.roughness = 0.12;
      }).finish();
      // The 0.1 in z keeps the view from being exactly vertical, where the direction alone would
      // not settle which way is up in the picture.
      return photograph(frame, { scene, sky, sun, samples: 20, bounces: 1, camera: { from: [0, 60, 0.1], to: [0, 0, 0], angle: 40 } }, 0.6);
    },
    print: { stops: 0.2 },
  },
  {
    name: 'winter-sea',
    title: '天地一沙鸥',
    tags: '海边 心情 晚安 诗词',
    categories: '湖海 极简',
    shows: '海 海鸥 灰色 阴天 地平线',
    mood: '辽阔',
    take: (frame) => {
      const sky = evenSky([[0, hex('#d8d6d2')], [0.18, hex('#c3c8cf')], [1, hex('#8799ab')]], 1);
      const swell = new Waves({ speed: 4.5, bearing: 200, width: 80, seed: 12 });
      const from: Vector = [0, 5, 0];
      const scene = new Scene().add(groundMesh((x, z) => swell.at(x, z), { from, near: 3, far: 6000, angle: 60, columns: 500, rows: 900 }), water('#2b3e46', new Waves({ speed: 3, bearing: 160, width: 7 }), 0.45));
      birds(scene, [2, 14, -42], [6, 3, 8], 7, 1.5, new Random(8), '#e3e5e6');
      scene.finish();
      return photograph(frame, {
        scene, sky, samples: 24, bounces: 2,
        camera: { from, to: [0, 8, -40], angle: 38 },
        air: mist({ thickness: 0.0022, far: 3500 }, sky),
      });
    },
    print: { stops: 0.4 },
  },
];
