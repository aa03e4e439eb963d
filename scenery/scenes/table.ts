/*
 * Builds a set of still-life photographs as data: each entry carries search terms or a title and a
 * `take` function that renders it on demand. A `take` sets up a fresh `Scene`, adds meshes with
 * materials and placements, calls `finish` on the scene and then hands it to `photograph` with
 * light and camera. Where chance is used, a `Random` with a fixed seed is created inside the
 * `take`, so no state passes between pictures. Within one picture, however, the draws share one
 * sequence, so an added or removed draw changes whatever is placed after it.
 */
import { hex } from '../light/colours';
import { blend, bumpy, plain } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { layers2, layers3, noise2 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { evenSky } from '../light/sky';
import { add, scale, smooth, towards, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { bloom } from '../things/blossoms';
import { blade, grow } from '../things/plants';
import { black, clay, corner, room, sunlight } from '../things/rooms';
import { steam } from '../things/steam';
import { glaze, linen, plaster, stone, wood } from '../things/stuff';
import { ball, sheet, turned, walled } from '../things/vessels';
import { windowWall } from '../things/windows';

/**
 * The flag only decides whether steam is passed as `air`. Geometry, light and camera are the same
 * for both values, so the hot and the still picture match in composition.
 */
const teaTable = (isHot: boolean): Shot['take'] => (frame) => {
  const sun = sunlight(28, -75, 5);
  const scene = new Scene();
  corner(scene, wood('#3a2417', '#7d5637', { plank: 0.22 }), plaster('#a99b87'));
  const cup = turned(walled([[0.017, 0], [0.019, 0.006], [0.03, 0.018], [0.038, 0.034], [0.042, 0.052]], 0.0022));
  // A flat disc of tea at height 0.043. The cup's outline is about 0.040 wide there by straight
  // interpolation, so the radius of 0.038 keeps the tea inside it.
  const tea = turned([[0, 0.043], [0.038, 0.043]]);
  for (const at of [[0.02, 0, 0], [-0.13, 0, -0.13]] as const) {
    scene.add(cup, glaze('#a9bfae'), { at }).add(tea, plain('#7a3f10', { shine: 0.03, roughness: 0.03 }), { at });
  }
  // Body, lid and spout all use this position, so the pot moves as one piece.
  const pot: Vector = [0.17, 0, -0.16];
  scene.add(turned(walled([[0.04, 0], [0.06, 0.01], [0.074, 0.04], [0.066, 0.075], [0.042, 0.092]], 0.003)), clay, { at: pot });
  // The lid's profile runs from the knob on the axis down to radius 0.041 at height 0.091, just
  // inside and below the pot's rim at 0.042 and 0.092.
  scene.add(turned([[0, 0.118], [0.009, 0.116], [0.007, 0.104], [0.03, 0.098], [0.041, 0.091]]), clay, { at: pot });
  const spout = new Mesh();
  // The spout narrows from 0.014 at share 0 to 0.007 at share 1. Its first point is 0.06 from the
  // axis, where the body is about 0.072 wide, so the open end is hidden inside the pot.
  tube(spout, [[-0.06, 0.035, 0], [-0.085, 0.05, 0], [-0.1, 0.075, 0], [-0.115, 0.088, 0]], (share) => 0.014 - 0.007 * share, 20);
  scene.add(spout.finish(), clay, { at: pot, turn: 0.3 });
  scene.add(windowWall({ on: [0.05, 0.1, -0.2], sun: sun.direction, distance: 1.6, columns: 2, rows: 3, pane: [0.3, 0.22], bar: 0.035 }), black);
  scene.finish();
  // The focus of 0.63 matches the distance from the camera to its target, the root of 0.02² + 0.1²
  // + 0.62², about 0.628. Moving the camera calls for a new focus.
  return photograph(frame, {
    scene, brightest: 6, sky: room('#6d5f55', 0.45), sun, samples: 40, bounces: 4,
    camera: { from: [0, 0.2, 0.62], to: [0.02, 0.1, 0], angle: 30, lens: 0.008, focus: 0.63 },
    air: isHot ? steam([0.02, 0.05, 0], 0.17, 0.026, [1.3, 1.12, 0.92], 8) : undefined,
  });
};

export const table: Shot[] = [
  {
    name: 'tea',
    title: '一盏清茶',
    tags: '美食 老物件 心情 早安',
    categories: '茶席',
    shows: '茶 茶杯 茶壶 热气',
    mood: '悠闲',
    take: teaTable(true),
  },
  {
    // The film of the steam is made from this photograph.
    name: 'tea-still',
    title: '茶还温着',
    take: teaTable(false),
  },
  {
    name: 'persimmons',
    title: '柿柿如意',
    tags: '美食 节气 老物件 心情',
    categories: '茶席 四季',
    shows: '柿子 水果 秋天',
    mood: '喜乐',
    width: 1080,
    height: 1080,
    take: (frame) => {
      const random = new Random(3);
      const sun = sunlight(30, -108, 2.6);
      const scene = new Scene();
      corner(scene, wood('#2e2019', '#5f4531', { plank: 0.3 }), plaster('#5d5a54'), 0.7);
      // The callback reshapes a unit ball into a squat fruit of radius 0.041 and half height
      // 0.031.
      const fruit = ball(([x, y, z]) => {
        const round = Math.atan2(z, x);
        const flat = Math.hypot(x, z);
        // Four soft lobes run round the fruit. Multiplying by `flat` lets them fade to nothing at
        // the poles, where the angle is undefined; at the equator the factor ranges from 0.955 to
        // 1.045.
        const out = 1 + 0.045 * Math.cos(round * 4) * flat;
        // The sign of y makes both poles sink inwards: at the top, 0.031 - 0.012 * 0.7 gives
        // 0.0226. The jump in sign at the equator does not show, because the exponential is almost
        // zero there.
        return [x * out * 0.041, y * 0.031 - 0.012 * Math.exp(-((flat / 0.3) ** 2)) * Math.sign(y) * 0.7, z * out * 0.041];
      });
      const skin = bumpy(plain('#b93f08', { shine: 0.04, roughness: 0.28, variety: 0.15 }), 0.02, 0.01);
      const sepal = new Mesh().cloth(64, 5, (u, v) => {
        const round = u * 2 * Math.PI;
        // The absolute cosine peaks four times per turn, which gives four sepals. At the rim their
        // reach varies between 0.009 and 0.022.
        const reach = (0.009 + 0.013 * Math.abs(Math.cos(round * 2)) ** 0.6) * v;
        // The base height of 0.0245 lies just above the dented top of the fruit at 0.0226. The
        // ripple grows with v², so the centre stays flat and only the edge curls.
        return [Math.cos(round) * reach, 0.0245 + 0.006 * v * v * Math.sin(round * 5 + 1), Math.sin(round) * reach];
      }).finish();
      const stalk = new Mesh();
      tube(stalk, [[0, 0.022, 0], [0.001, 0.032, 0], [0.004, 0.04, 0.002]], () => 0.0022, 8);
      stalk.finish();
      const dry = plain('#6f6638', { variety: 0.2 });
      // One placement object serves fruit, sepal and stalk, so the three tilt and turn together
      // about the centre of the fruit.
      const stand = (at: Vector, up: Vector = [0, 1, 0]) => {
        const one = { at, up, turn: random.next() * 6 };
        scene.add(fruit, skin, one).add(sepal, dry, one).add(stalk, dry, one);
      };
      const plate = turned(walled([[0.045, 0], [0.05, 0.004], [0.09, 0.012], [0.115, 0.026]], 0.003));
      scene.add(plate, glaze('#4a5a5c', 0.2), { at: [0.03, 0, -0.06] });
      stand([-0.015, 0.041, -0.05]);
      stand([0.072, 0.041, -0.035], [0.15, 1, 0.1]);
      stand([0.035, 0.041, -0.115]);
      // The top fruit is 0.052 above the other three, less than two half heights (0.062), so it
      // settles into the hollow between them.
      stand([0.034, 0.093, -0.065], [-0.1, 1, 0.15]);
      // This fruit lies on the table, not the plate: its centre height equals the half height of
      // 0.031.
      stand([-0.15, 0.031, 0.06], [0.5, 1, 0.5]);
      scene.add(windowWall({ on: [0, 0.09, -0.1], sun: sun.direction, distance: 1.6, columns: 2, rows: 2, pane: [0.34, 0.3] }), black).finish();
      return photograph(frame, {
        scene, brightest: 6, sky: room('#4d4844', 0.35), sun, samples: 40, bounces: 4,
        camera: { from: [0, 0.2, 0.72], to: [0, 0.11, 0], angle: 27, lens: 0.008, focus: 0.75 },
      });
    },
    print: { stops: -1.3 },
  },
  {
    name: 'cherries',
    title: '红了樱桃',
    tags: '美食 节气 手账 心情',
    categories: '茶席',
    shows: '樱桃 水果 盘子 夏天',
    mood: '甜美',
    take: (frame) => {
      const random = new Random(10);
      const sun = sunlight(40, -50, 5);
      const scene = new Scene();
      scene.add(sheet([-1, 0, -1.2], [2, 0, 0], [0, 0, 2.4], 60, 60, (u, v) => 0.004 * layers2(u * 9, v * 9, 2)), linen('#b9c3c4'));
      scene.add(turned(walled([[0.05, 0], [0.055, 0.004], [0.1, 0.01], [0.135, 0.024]], 0.003)), glaze('#e9e6dd', 0.15), { at: [0.03, 0.003, 0] });
      // The dent is deep at the top and a tenth as strong below. The top pole ends at (1 - 0.2) *
      // 0.0108, about 0.0086, which is where the stalk begins.
      const fruit = ball(([a, b, c]) => {
        const dent = 0.2 * Math.exp(-((Math.hypot(a, c) / 0.32) ** 2)) * (b > 0 ? 1 : 0.1);
        return [a * 0.0118, (b - dent) * 0.0108, c * 0.0118];
      }, 32);
      const red = blend(plain('#7d0711', { shine: 0.045, roughness: 0.1, variety: 0.35 }), plain('#c92a1a', { shine: 0.045, roughness: 0.1 }), ({ ownX, ownY }) => smooth(0.2, 0.8, 0.4 + noise2(ownX * 60, ownY * 60)));
      const placed: Vector[] = [];
      // Recording the position is what lets the loop below keep later cherries clear of this one.
      // The fruit mesh is shared, but each cherry gets its own stalk because the sway differs.
      const put = (at: Vector) => {
        placed.push(at);
        const up: Vector = [random.spread() * 0.7, 1, random.spread() * 0.7];
        const stand = { at, up, turn: random.next() * 6 };
        const stalk = new Mesh();
        const sway = random.spread() * 0.016;
        // The eighth power keeps the stalk thin for most of its length and thickens it to 0.0011
        // only near the free end.
        tube(stalk, [[0, 0.0085, 0], [sway * 0.2, 0.02, 0], [sway, 0.036, 0.003], [sway * 2, 0.046, 0.006]], (share) => 0.0006 + 0.0005 * share ** 8, 6);
        scene.add(fruit, red, stand).add(stalk.finish(), plain('#7c8a3a'), stand);
      };
      // The limit of 4000 tries guarantees an end even if 46 cherries do not fit; the pile is then
      // simply smaller.
      for (let i = 0; i < 4000 && placed.length < 46; i++) {
        // The first 30 cherries form the lower layer and the rest lie on top. The upper layer
        // starts only once those 30 have found a place.
        const layer = placed.length < 30 ? 0.0225 : 0.04;
        const [a, c] = [0.03 + random.spread() * 0.05, random.spread() * 0.05];
        if (Math.hypot(a - 0.03, c) > (layer < 0.03 ? 0.09 : 0.045)) continue;
        // Neighbours in one layer need 0.0228 between centres, slightly under the diameter of
        // 0.0236, so they may just touch. Between layers the height counts as 0.0175 * 1.1 =
        // 0.01925, so an upper cherry must be about 0.012 off to the side of each lower one.
        if (placed.every((other) => Math.hypot(other[0] - a, (other[1] - layer) * 1.1, other[2] - c) > 0.0228)) put([a, layer, c]);
      }
      // These three lie outside the plate at fixed positions, so they bypass the distance test and
      // come on top of the 46.
      for (const at of [[-0.13, 0.014, 0.1], [-0.108, 0.014, 0.115], [0.12, 0.014, 0.17]] as const) put(at);
      scene.add(windowWall({ on: [0, 0, 0], sun: sun.direction, distance: 1.5, columns: 2, rows: 2, pane: [0.3, 0.3], bar: 0.03 }), black).finish();
      return photograph(frame, {
        scene, brightest: 6, sky: room('#8c9294', 0.55), sun, samples: 40, bounces: 4,
        camera: { from: [0, 0.42, 0.5], to: [0, 0.01, -0.055], angle: 36, lens: 0.007, focus: 0.63 },
      });
    },
  },
  {
    name: 'vase',
    title: '春在案头',
    tags: '花草 老物件 手账 早安',
    categories: '窗边 花木',
    shows: '花瓶 梅枝 光影',
    mood: '雅致',
    take: (frame) => {
      const random = new Random(61);
      const [x, y, z] = towards(30, 48);
      // Only the direction from `sunlight` is replaced. Negating x and z turns the sun half way
      // round the vertical axis and leaves its height as it was.
      const sun = { ...sunlight(0, 0, 6), direction: [-x, y, -z] as Vector };
      const scene = new Scene();
      corner(scene, wood('#6f4d33', '#a98158', { plank: 0.3 }), plaster('#cbbfae', 1.4), 0.28);
      const vase = turned(walled([[0.03, 0], [0.05, 0.012], [0.062, 0.05], [0.05, 0.095], [0.02, 0.13], [0.0135, 0.165], [0.018, 0.185]], 0.0025));
      scene.add(vase, glaze('#7d9a8c', 0.14), { at: [0.11, 0, 0] });
      const twig = new Mesh();
      // The twig starts inside the vase, whose rim is at 0.185. `grow` draws the whole twig into
      // the mesh, while the filter only drops buds below 0.24, so no blossom opens in or against
      // the neck.
      const buds = grow(twig, { from: [0.11, 0.1, 0], along: [-0.12, 1, 0.02], length: 0.34, thickness: 0.0042, orders: 2, shoots: 4, crooked: 0.3, rise: 0.05, spread: 0.85, shorter: 0.55, flat: 0.5 }, random).filter(({ at }) => at[1] > 0.24);
      scene.add(twig.finish(), bumpy(plain('#3d2a22'), 0.005, 0.2));
      bloom(scene, buds, { size: 0.014, share: 0.75, tip: '#fff3f2', heart: '#eaa0ae', notch: 0.05, width: 1.1 }, random);
      scene.add(windowWall({ on: [0, 0.3, -0.28], sun: sun.direction, distance: 1.7, columns: 2, rows: 3, pane: [0.26, 0.26], bar: 0.03 }), black).finish();
      return photograph(frame, {
        scene, brightest: 6, sky: room('#8a7f74', 0.5), sun, samples: 36, bounces: 3,
        camera: { from: [0, 0.32, 1.35], to: [0, 0.29, 0], angle: 29, lens: 0.01, focus: 1.35 },
      });
    },
  },
  {
    name: 'window-shadow',
    title: '窗前疏影',
    tags: '心情 手账 早安 读书',
    categories: '窗边',
    shows: '窗 影子 树叶 阳光',
    mood: '悠闲',
    take: (frame) => {
      const random = new Random(12);
      const [x, y, z] = towards(34, 35);
      const sun = { ...sunlight(0, 0, 10), direction: [x, y, -z] as Vector };
      const scene = new Scene();
      scene.add(sheet([-3, -2, 0], [6, 0, 0], [0, 5, 0]), plaster('#d8cdbd', 1.6));
      scene.add(windowWall({ on: [0, 0.1, 0], sun: sun.direction, distance: 2.2, columns: 2, rows: 3, pane: [0.5, 0.5], bar: 0.05 }), black);
      const twigs = new Mesh();
      // A point 1.3 from the wall along the line to the sun, so its shadow falls at [0, 0.1, 0].
      // An offset parallel to the wall shifts the shadow by the same amount: the branch below
      // starts its shadow at [0.7, -0.6, 0].
      const place = add([0, 0.1, 0], scale(sun.direction, 1.3));
      const buds = grow(twigs, { from: add(place, [0.7, -0.7, 0]), along: [-0.6, 0.9, 0], length: 1, thickness: 0.012, orders: 2, shoots: 5, shorter: 0.6 }, random);
      scene.add(twigs.finish(), plain('#221a14'));
      const leaf = blade({ length: 0.13, width: 0.04, bend: 0.7, belly: 0.45 }).finish();
      const green = plain('#4a6a2c', { through: '#6a8a2c', shine: 0.035, roughness: 0.4, variety: 0.2 });
      for (const { at, along } of buds) {
        // About a fifth of the buds stay bare.
        if (random.next() > 0.8) continue;
        scene.add(leaf, green, { at, up: add(along, [random.spread() * 0.7, random.spread() * 0.5, random.spread() * 0.7]), turn: random.next() * 6 });
      }
      scene.finish();
      return photograph(frame, {
        scene, brightest: 6, sky: room('#8b8076', 0.5), sun, samples: 32, bounces: 3,
        camera: { from: [0, 0, 3], to: [0, 0, 0], angle: 30, lens: 0.01, focus: 2.9 },
      });
    },
  },
  {
    name: 'pebbles',
    title: '此心安处',
    tags: '心情 海边 早安 书法',
    categories: '极简 湖海',
    shows: '石头 海边 平衡',
    mood: '安定',
    take: (frame) => {
      const random = new Random(6);
      const sun = sunlight(20, -118, 4);
      const scene = new Scene();
      // Ripples in the sand: 260 radians over a depth of 10 make about 41 waves, each some 0.24
      // long, and the inner sine makes them wind sideways.
      scene.add(sheet([-4, 0, -9], [8, 0, 0], [0, 0, 10], 300, 300, (u, v) => 0.005 * Math.sin(v * 260 + Math.sin(u * 12) * 2)), stone('#8d7f6c', '#c9bba4', { size: 0.4 }));
      // Starting below zero sinks the lowest stone a little into the sand.
      let top = -0.008;
      // The sizes must run from the bottom stone to the top one, since `top` carries the height of
      // the pile from one stone to the next.
      [0.13, 0.105, 0.08, 0.058, 0.036].forEach((size, i) => {
        const flat = random.between(0.42, 0.55);
        const pebble = ball(([x, y, z]) => {
          // The shift of i * 9 reads a different part of the noise for each stone, so no two share
          // a shape.
          const bulge = 1 + 0.1 * layers3(x * 0.9 + i * 9, y * 0.9, z * 0.9, 2);
          return [x * size * bulge, y * size * flat * bulge, z * size * bulge * 0.86];
        });
        const [dark, light] = random.pick([['#4d4b4a', '#8f8a83'], ['#6b655e', '#a79f94'], ['#5a5f63', '#8a9297']]);
        // Half the stone's height leads to its centre. With size 0.13 and flat 0.5 the centre is
        // at -0.008 + 0.065 = 0.057.
        top += size * flat;
        scene.add(pebble, stone(dark, light, { size: 0.05 }), { at: [random.spread() * 0.006, top, 0], turn: random.next() * 6, up: [random.spread() * 0.04, 1, random.spread() * 0.04] });
        // Only 97% of the upper half is added, so the next stone overlaps slightly and no gap
        // shows. In the same example `top` becomes about 0.120.
        top += size * flat * 0.97;
      });
      scene.finish();
      return photograph(frame, {
        scene, sky: evenSky([[0, hex('#f0d2ba')], [0.3, hex('#b9c3d0')], [1, hex('#7f97b5')]], 1), sun, samples: 32, bounces: 3,
        camera: { from: [0, 0.3, 1.9], to: [0, 0.47, 0], angle: 30, lens: 0.02, focus: 1.8 },
      });
    },
  },
];
