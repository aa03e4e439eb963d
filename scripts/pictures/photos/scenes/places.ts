/*
 * Makes six pictures of built places: gates, walls, a bridge, lanterns over water, a wet window
 * and a road. Buildings are surfaces computed from formulas, where neighbouring pieces must share
 * the same radius, height and depth to meet without gaps. Materials are functions that read a spot
 * and write to a surface, so they can be wrapped or chosen point by point. A take gathers
 * everything in a Scene, finishes it and photographs it with a sky, and with a sun, lamps or mist
 * where the picture calls for them.
 */
import { mist } from '../light/air';
import { spots, type Spotlight } from '../light/bokeh';
import { hex } from '../light/colours';
import { bumpy, clear, type Material, plain } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { layers2 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, evenSky } from '../light/sky';
import { smooth, towards, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { bloom } from '../things/blossoms';
import { lantern, limewash, paving, tiles } from '../things/houses';
import { groundMesh } from '../things/land';
import { grow } from '../things/plants';
import { ball, sheet } from '../things/vessels';
import { Waves, water } from '../things/waves';

/** A wall along x with a round doorway in its middle. */
function moonGate(scene: Scene, radius: number, centre: number, height: number, wide: number) {
  const depth = 0.34;
  const face = (z: number) => new Mesh().cloth(240, 6, (u, v) => {
    const round = u * 2 * Math.PI;
    const [c, s] = [Math.cos(round), Math.sin(round)];
    // Distance from the centre to the wall's outer rectangle in this direction, whichever edge is
    // met first. For the moon-gate shot it is 5 sideways, 1.78 straight up and 1.22 straight down.
    // The small 1e-6 prevents division by zero along the axes.
    const out = Math.min(wide / Math.max(Math.abs(c), 1e-6), s > 0 ? (height - centre) / Math.max(s, 1e-6) : centre / Math.max(-s, 1e-6));
    // At v = 0 the point lies on the round opening and at v = 1 on the outer edge. The larger of
    // out and radius is used so that the sheet cannot fold back into the doorway.
    const reach = radius + (Math.max(out, radius) - radius) * v;
    return [c * reach, centre + s * reach, z];
  }).finish({ smooth: false });
  const wall = limewash(height);
  scene.add(face(0), wall).add(face(-depth), wall);
  const rim = new Mesh().cloth(240, 6, (u, v) => {
    // This table and the one for z trace the stone frame in seven steps: out from the front face,
    // inwards to the opening, through the wall and round the back. Both need one entry per row of
    // the cloth, and rounding turns v * 6 into a whole index.
    const out = radius + [0.11, 0.11, 0, 0, 0.11, 0.11, 0.11][Math.round(v * 6)];
    const z = [-0.001, 0.025, 0.025, -depth - 0.025, -depth - 0.025, -depth, -depth][Math.round(v * 6)];
    return [Math.cos(u * 6.28318) * out, centre + Math.sin(u * 6.28318) * out, z];
  }).finish({ smooth: false });
  scene.add(rim, bumpy(plain('#5d6062'), 0.03, 0.06));
  tiles(scene, [-wide, height + 0.2, -depth / 2], wide * 2);
}

/** The same pattern on a wall along x as on the ground. */
const upright = (material: Material): Material => (spot, surface) => {
  // The ground pattern reads x and z, while a wall along x varies in x and y, so height takes the
  // place of z. The spot itself is changed and not put back, so code that uses it afterwards sees
  // the new value.
  spot.ownZ = spot.ownY;
  material(spot, surface);
};

export const places: Shot[] = [
  {
    name: 'moon-gate',
    title: '曲径通幽处',
    tags: '国风 花草 旅行 诗词',
    take: (frame) => {
      const random = new Random(21);
      const { sky, sun } = daylight({ sunHeight: 34, sunBearing: 55, dust: 3 });
      const scene = new Scene();
      // The opening's lowest point is 1.22 - 1.15 = 0.07 above the ground, while the frame's outer
      // edge reaches -0.04 and so runs into the paving.
      moonGate(scene, 1.15, 1.22, 3, 5);
      scene.add(sheet([-6, 0, -14], [12, 0, 0], [0, 0, 20]), paving(0.34));
      const wood = new Mesh();
      const buds = grow(wood, { from: [0.75, 0, -2.6], along: [-0.25, 1, 0], length: 1.5, thickness: 0.06, orders: 3, shoots: 5, crooked: 0.35, rise: 0.2, spread: 0.85, shorter: 0.62 }, random);
      scene.add(wood.finish(), bumpy(plain('#3b2c26'), 0.02, 0.3));
      bloom(scene, buds, { size: 0.05, share: 0.9, tip: '#ffe3ea', heart: '#ee92aa', notch: 0.15 }, random);
      // Closes the view behind the tree. From the camera the opening shows about 2.4 to either
      // side at this depth, well within the 6 that the wall covers.
      scene.add(sheet([-6, 0, -7], [12, 0, 0], [0, 3.2, 0]), limewash(3.2));
      tiles(scene, [-6, 3.4, -7.1], 12);
      scene.finish();
      return photograph(frame, {
        scene, sky, sun, samples: 36, bounces: 4,
        camera: { from: [0, 1.5, 5.6], to: [0, 1.5, 0], angle: 42, shift: 0.07 },
        air: mist({ thickness: 0.012, far: 40 }, sky),
      });
    },
  },
  {
    name: 'white-wall',
    title: '一枝红杏出墙来',
    tags: '花草 城市 国风 节气',
    take: (frame) => {
      const random = new Random(33);
      const { sky, sun } = daylight({ sunHeight: 40, sunBearing: 140, dust: 1.5 });
      const scene = new Scene();
      scene.add(sheet([-5, 0, 0], [10, 0, 0], [0, 2.9, 0]), limewash(2.9));
      tiles(scene, [-5, 3.08, -0.1], 10);
      const wood = new Mesh();
      const twigs = { orders: 2, shoots: 6, crooked: 0.3, spread: 0.8, shorter: 0.5, flat: 0.3 };
      // Both boughs start behind the wall, which stands at z = 0, and above its top at 2.9. Their
      // forward lean carries them over it: 1.9 along the first direction gains about 0.62 in z,
      // from -0.5 to roughly 0.12.
      const buds = [
        ...grow(wood, { ...twigs, from: [1.5, 3.25, -0.5], along: [-1, 0.1, 0.35], length: 1.9, thickness: 0.03, rise: -0.15 }, random),
        ...grow(wood, { ...twigs, from: [1.5, 3.3, -0.4], along: [-0.9, 0.45, 0.3], length: 1.7, thickness: 0.028, rise: 0 }, random),
      ];
      scene.add(wood.finish(), bumpy(plain('#3b2c26'), 0.02, 0.3));
      bloom(scene, buds, { size: 0.042, share: 0.95, tip: '#fbd0d8', heart: '#d9476a', notch: 0.05, width: 1.05 }, random);
      scene.finish();
      return photograph(frame, {
        scene, sky, sun, samples: 36, bounces: 3,
        camera: { from: [0, 1.9, 6], to: [0, 2.4, 0], angle: 29, shift: 0.08, lens: 0.01, focus: 5.7 },
      });
    },
  },
  {
    name: 'lanterns',
    title: '灯火阑珊处',
    tags: '夜色 城市 国风 晚安',
    take: (frame) => {
      const random = new Random(13);
      const { sky } = daylight({ sunHeight: -5.5, sunBearing: 20, dust: 1.5 });
      // Wraps the sky and multiplies the result already written to out by 2.6, so the evening is
      // brighter than daylight gives it, with the balance of its colours unchanged.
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
        // The lantern is modelled in the scene, while its light is handed to photograph as a
        // separate list. The lamp's centre is 0.24 below the hanging point, so moving a lantern
        // means moving both.
        lamps.push({ at: [at[0], at[1] - 0.24, at[2]] as Vector, radius: 0.26, colour: [0.5, 0.1, 0.03] as Vector });
      }
      const rope = new Mesh();
      // The rope follows its own curve, not the lanterns' positions. At z = 0.6 it passes x of
      // about 1.05, where the first lantern hangs 0.05 below it.
      tube(rope, Array.from({ length: 30 }, (_, i): Vector => [1.25 - i * 0.06 + 0.0013 * i * i, 3.2, 2.2 - i * 0.45]), () => 0.006, 5);
      scene.add(rope.finish(), plain('#0a0a0a'));
      // The far bank starts at -2, under the water, and climbs to 9.7 by z = -120 where the noise
      // is 0, so its near edge stays out of sight.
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
    name: 'bridge',
    title: '二十四桥明月夜',
    tags: '国风 旅行 城市 诗词',
    width: 1440,
    height: 1080,
    take: (frame) => {
      const random = new Random(2);
      const { sky, sun } = daylight({ sunHeight: 7, sunBearing: -85, dust: 1.6 });
      const ripples = new Waves({ speed: 2, bearing: 80, width: 7 });
      const from: Vector = [-1, 2.2, 25];
      const scene = new Scene().add(groundMesh(() => 0, { from, near: 1, far: 1500, angle: 70, columns: 20, rows: 40 }), water('#12201c', ripples, 0.06));
      const radius = 3.1;
      const top = (x: number) => 4.3 * Math.exp(-((x / 6.6) ** 2)) + 0.25;
      // Underside of the bridge at x: 3.2 high in the middle, and -1 outside the opening, which
      // carries the side walls down below the water level at 0.
      const arch = (x: number) => (Math.abs(x) < radius ? Math.sqrt(radius ** 2 - x * x) + 0.1 : -1);
      const stones = bumpy(upright(paving(0.34, { colour: '#a09c90' })), 0.15, 0.05);
      const side = (z: number, rail: number) => new Mesh().cloth(400, 8, (u, v) => {
        const x = (u - 0.5) * 26;
        // Stretches the wall from the arch up to rail above the deck. At x = 0 it runs from 3.2 to
        // 4.55 + 0.6 = 5.15, so the part above the deck forms the parapet.
        return [x, arch(x) + (top(x) + rail - arch(x)) * v, z];
      }).finish({ smooth: false });
      for (const z of [1.4, -1.4]) scene.add(side(z, 0.6), stones);
      const deck = new Mesh().cloth(200, 1, (u, v) => [(u - 0.5) * 26, top((u - 0.5) * 26), 1.4 - v * 2.8]).finish();
      // Repeats the arch's radius and its 0.1 lift, and spans the same depths as the side walls,
      // 1.4 to -1.4, so that it closes the underside between them.
      const vault = new Mesh().cloth(80, 1, (u, v) => [-Math.cos(u * Math.PI) * radius, Math.sin(u * Math.PI) * radius + 0.1, 1.4 - v * 2.8]).finish();
      scene.add(deck, stones).add(vault, stones);
      // The bed lies at -2. Banks rise by 3 past 13 to either side, where the bridge ends, and
      // distant hills by 12 or more with z, while two finer layers of noise roughen the result.
      const shore = (x: number, z: number) => -2 + 3 * smooth(8, 13, Math.abs(x)) * smooth(9, 4, z) + 12 * smooth(-50, -110, z) * (1 + 0.8 * layers2(x / 45, z / 50, 3)) + 0.6 * layers2(x / 2.5, z / 2.5, 2) * smooth(-40, -60, z) + 0.2 * layers2(x, z, 2);
      const tree = new Mesh();
      const buds = grow(tree, { from: [5.9, 0.2, 4], along: [-0.35, 1, 0.1], length: 2.6, thickness: 0.17, orders: 3, shoots: 6, crooked: 0.3, rise: 0.2, spread: 0.9, shorter: 0.66 }, random);
      scene.add(tree.finish(), bumpy(plain('#35281f'), 0.05, 0.3));
      // Listing the buds three times lets bloom go over the same places three times, which fills
      // the crown more thickly without growing more wood.
      bloom(scene, [...buds, ...buds, ...buds], { size: 0.1, share: 0.95, tip: '#ffe6ec', heart: '#f0a0b4' }, random);
      scene.add(groundMesh(shore, { from, near: 12, far: 260, angle: 74, columns: 600, rows: 300 }), plain('#3a4630')).finish();
      return photograph(frame, {
        scene, sky, sun, samples: 40, bounces: 4,
        camera: { from, to: [0.5, 3.4, 0], angle: 26 },
        air: mist({ thickness: 0.0035, torn: 0.3, size: 30, far: 500 }, sky, sun),
      });
    },
  },
  {
    name: 'rain-window',
    title: '听雨',
    tags: '心情 城市 晚安 夜色',
    take: (frame) => {
      const random = new Random(44);
      const colours = ['#ff9a3c', '#ffbd6b', '#ff7a3a', '#ffd9a0', '#ffe9c4', '#e8402c', '#6fa8e0'].map(hex);
      const lights: Spotlight[] = Array.from({ length: 110 }, () => {
        // The power keeps most lights low: a draw of 0.5 gives about -2.6, in a range from -8 to
        // 12.
        const height = -8 + 20 * random.next() ** 1.9;
        const colour = random.pick(colours);
        const strength = random.between(0.05, 0.5);
        return { direction: towards(height, random.between(-30, 30)), radius: random.between(0.012, 0.024), colour: [colour[0] * strength, colour[1] * strength, colour[2] * strength] };
      });
      const evening = evenSky([[0, hex('#33404f')], [0.3, hex('#26364c')], [1, hex('#131c2c')]], 0.35);
      const scene = new Scene();
      const drops = Array.from({ length: 14 }, () => {
        const [a, b] = [random.between(0.9, 1.5), random.next() * 9];
        return ball(([x, y, z]) => {
          const wobble = 1 + 0.12 * layers2(x * 1.2 + b, y * 1.2, 2);
          // A drop is slightly longer above its middle than below, and its height varies with a.
          // Depth is halved and the back cut off at -0.05, so it lies against the pane as a
          // flat-backed bead.
          return [x * wobble, y * a * wobble * (y > 0 ? 1.15 : 0.95), Math.max(z, -0.05) * 0.5];
        }, 24);
      });
      const taken: [number, number, number][] = [];
      for (let i = 0; i < 9000 && taken.length < 1500; i++) {
        // The first 260 tries are for large drops, while there is still room for them. Small ones
        // then fill the gaps, until 1500 are placed or 9000 tries are used up.
        const size = i < 260 ? random.between(0.0026, 0.0058) : random.between(0.0004, 0.0018);
        const [x, y] = [random.between(-0.13, 0.13), random.between(-0.17, 0.17)];
        // Drops keep 15% more than their joined radii apart. The 0.8 asks for a wider gap up and
        // down, as drops are often taller than wide: two of size 0.004 need 0.0092 sideways but
        // 0.0115 vertically.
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
    name: 'fog-road',
    title: '人生如逆旅',
    tags: '旅行 心情 读书 城市',
    take: (frame) => {
      const random = new Random(17);
      const sky = evenSky([[0, hex('#cfd3d2')], [0.5, hex('#bcc4c6')], [1, hex('#a3afb4')]], 1);
      const from: Vector = [0.4, 1.7, 6];
      const land = (x: number, z: number) => 0.25 * smooth(2.6, 4.5, Math.abs(x)) * (1 + layers2(x * 0.8, z * 0.8, 3));
      const road = paving(400, { wet: 0.75, colour: '#5a5d60' });
      const scene = new Scene().add(groundMesh(land, { from, near: 0.8, far: 260, angle: 74, columns: 400, rows: 600 }), (spot, surface) => {
        if (Math.abs(spot.x) > 2.7 + 0.15 * layers2(spot.x, spot.z, 3)) return plain('#5b5a3a')(spot, surface);
        // The remainder keeps the sign of z, which is negative along most of the road, so 6 is
        // added and the remainder taken again. At z = -4 this gives 2, inside the painted half; at
        // z = -1 it gives 5, outside it.
        const stripe = Math.abs(spot.x) < 0.06 && ((spot.z % 6) + 6) % 6 < 3;
        road(spot, surface);
        // Must follow the road material, which would otherwise paint over the stripe. Just the
        // colour is replaced, so whatever else the road has set on the surface stays.
        if (stripe) surface.r = surface.g = surface.b = 0.4;
      });
      const trees = [4, 8, 12].map((seed) => {
        const mesh = new Mesh();
        // Each tree grows from its own seed, so its shape does not depend on the scene's random
        // source and takes no draws from it.
        grow(mesh, { from: [0, -0.1, 0], along: [0, 1, 0], length: 3.4, thickness: 0.15, orders: 5, shoots: 4, crooked: 0.14, rise: 0.5, spread: 0.6, shorter: 0.68 }, new Random(seed));
        return mesh.finish();
      });
      const bark = bumpy(plain('#2b2723'), 0.03, 0.2);
      // Plants 17 pairs, from z = -1 to z = -105, before each is shifted a little. The trunks
      // begin 0.1 below their origin, which sinks their feet into the raised verge.
      for (let z = -1; z > -110; z -= 6.5) {
        for (const x of [-4.6, 4.6]) scene.add(random.pick(trees), bark, { at: [x + random.spread() * 0.3, 0.2, z + random.spread()], size: random.between(0.9, 1.2), turn: random.next() * 6 });
      }
      scene.finish();
      return photograph(frame, {
        scene, sky, samples: 40, bounces: 3,
        camera: { from, to: [0, 3, -6], angle: 42 },
        air: mist({ thickness: 0.032, far: 400 }, sky),
      });
    },
    print: { stops: 0.5 },
  },
];
