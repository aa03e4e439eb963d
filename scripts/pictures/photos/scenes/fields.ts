/*
 * Builds five outdoor pictures, each as a take function that receives a frame and returns a
 * photograph. A take works in a fixed order: make the sky, fill a Scene with meshes and their
 * materials, finish the scene, then photograph it. Plants are modelled in a few variants and then
 * scattered many times, through lawn or through scene.add with a place and a tilt. Where chance is
 * used, one seeded Random serves the whole picture, so adding, removing or moving a draw changes
 * whatever is drawn after it.
 */
import { mist } from '../light/air';
import { hex } from '../light/colours';
import { bumpy, plain } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { layers2 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, evenSky } from '../light/sky';
import { add, scale, smooth, unit, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { petal } from '../things/blossoms';
import { groundMesh } from '../things/land';
import { blade, grass, grow, lawn, petals, turf } from '../things/plants';
import { ball, sheet } from '../things/vessels';
import { limewash, paving, tiles } from '../things/houses';

/** Joins one mesh into another, moved and scaled. */
function merge(into: Mesh, part: Mesh, at: Vector, size = 1, place?: (u: number, v: number) => [number, number]) {
  // Counts the corners already in the target, three numbers to a corner, so it must be read before
  // any are added. With 12 numbers present start is 4, and the part's corner 0 becomes corner 4 in
  // the triangles below.
  const start = into.points.length / 3;
  for (let k = 0; k < part.points.length; k += 3) {
    const [u, v] = [part.places[(k / 3) * 2], part.places[(k / 3) * 2 + 1]];
    const [a, b] = place ? place(u, v) : [u, v];
    // Size is applied about the part's own origin before the move, so a part modelled with its
    // foot at zero keeps that foot exactly on the given spot. Just points, places and triangles
    // are carried over, and callers run finish on the target after the last merge.
    into.corner([part.points[k] * size + at[0], part.points[k + 1] * size + at[1], part.points[k + 2] * size + at[2]], a, b);
  }
  for (const corner of part.triangles) into.triangles.push(corner + start);
}

/** An ear of wheat on its stalk, with long beards. */
function ear(random: Random): Mesh {
  const mesh = new Mesh();
  const bend = random.between(0.1, 0.5);
  // Height grows evenly with t but the bend grows with its fourth power, so the stalk is almost
  // straight low down and nods near the top. Half way up, the sideways shift is a sixteenth of its
  // final value.
  const spine = (t: number): Vector => [0, t * 0.8, bend * t ** 4 * 0.35];
  tube(mesh, Array.from({ length: 8 }, (_, i) => spine(i / 7)), () => 0.0018, 5);
  for (let i = 0; i < 26; i++) {
    // Grains fill the last 12% of the stalk: i = 0 sits at t = 0.88 and i = 25 at about 0.995.
    // Turning 2.6 radians from one grain to the next spreads them round the stalk instead of
    // stacking them in columns.
    const t = 0.88 + (i / 26) * 0.12;
    const foot = spine(t);
    const round = i * 2.6;
    const way = unit([Math.cos(round) * 0.45, 1, Math.sin(round) * 0.45 + bend]);
    // The sine gives the grain a spindle shape, with a radius of about 0.0012 at the foot, 0.0032
    // near the middle and 0.0008 at the tip. The beard on the next line starts at 0.01, inside a
    // grain 0.012 long, so the two overlap.
    tube(mesh, [foot, add(foot, scale(way, 0.005)), add(foot, scale(way, 0.012))], (share) => 0.0032 * Math.sin(0.4 + share * 2.5), 5);
    tube(mesh, [add(foot, scale(way, 0.01)), add(foot, scale(way, 0.05)), add(foot, add(scale(way, 0.1), [0, -0.004, 0]))], (share) => 0.0005 * (1.2 - share), 3);
  }
  return mesh.finish();
}

export const fields: Shot[] = [
  {
    name: 'wheat',
    title: '稻花香里说丰年',
    tags: '节气 风景 美食 早安',
    take: (frame) => {
      const random = new Random(14);
      const { sky, sun } = daylight({ sunHeight: 7, sunBearing: -16, dust: 2, sunRadius: 0.012 });
      const scene = new Scene().add(new Mesh().cloth(1, 1, (u, v) => [(u - 0.5) * 80, 0, 3 - v * 80]).finish(), plain('#5b4a20'));
      const patch = Array.from({ length: 3 }, () => {
        const mesh = new Mesh();
        // A stalk is 0.8 tall before scaling, so the crop reaches between 0.72 and 0.92. The
        // camera at height 0.8 therefore looks out from among the ears, not down on them.
        for (let i = 0; i < 55; i++) merge(mesh, ear(random), [random.between(-0.28, 0.28), 0, random.between(-0.28, 0.28)], random.between(0.9, 1.15));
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
    width: 1440,
    height: 1080,
    take: (frame) => {
      const random = new Random(18);
      const { sky, sun } = daylight({ sunHeight: 32, sunBearing: 130, dust: 2 });
      const from: Vector = [0, 1.75, 2];
      // The first term adds rolling ground that fades in between z = 0 and z = -20, which leaves
      // level ground at height 0 under the camera. The second raises hills of up to 70 times the
      // noise factor between z = -60 and z = -420.
      const land = (x: number, z: number) => 1.5 * layers2(x / 30, z / 30, 2) * smooth(0, -20, z) + smooth(-60, -420, z) * 70 * (0.7 + layers2(x / 120 + 2, z / 130, 5));
      const scene = new Scene().add(groundMesh(land, { from, near: 0.5, far: 600, angle: 70, columns: 400, rows: 500 }), (spot, surface) => {
        // Plants are set out to a distance of 40, so beyond them the ground itself carries the
        // flower colour. The ramp crosses 0.5 at z = -110, where yellow gives way to green, and
        // the noise shifts that edge so it does not run straight.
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
          // This is an index into places, which holds two numbers per corner, not a corner count
          // as in merge. It marks where the leaves begin, so that the fill after the loop resets
          // their places to 0 and leaves the stalk's alone.
          const start = mesh.places.length;
          for (let k = 0; k < 5; k++) merge(mesh, blade({ length: 0.16, width: 0.03, bend: 1.2, rows: 4 }), add(foot, [0, tall * (0.2 + k * 0.1), 0]), 1);
          mesh.places.fill(0, start);
          // Flower corners all get the place (1, 1), which serves as a mark and not as a pattern
          // position. The lawn material below paints yellow where both values exceed 0.99, and the
          // zeroed leaves cannot match that test.
          for (let k = 0; k < 15; k++) merge(mesh, flower, add(foot, [random.spread() * 0.035, tall + random.between(-0.09, 0.05), random.spread() * 0.035 + 0.02]), random.between(0.8, 1.2), () => [1, 1]);
        }
        return mesh.finish();
      });
      const colour = (a: string, b: string) => [plain(a, { through: a }), plain(b, { through: b })];
      const [leaf, yellow] = colour('#5f7f2c', '#e3bd0c');
      // The same land function shapes the ground and is handed to lawn, so the two must be changed
      // together or the plants will no longer follow the slopes.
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
    take: (frame) => {
      const random = new Random(23);
      const { sky, sun } = daylight({ sunHeight: 22, sunBearing: 30, dust: 3, sunRadius: 0.012 });
      const scene = new Scene().add(new Mesh().cloth(1, 1, (u, v) => [(u - 0.5) * 40, 0, 2 - v * 40]).finish(), plain('#26331a'));
      const kinds = [1, 2, 3].map(() => turf(500, 0.45, [0.06, 0.17], 0.006, random));
      lawn(scene, kinds, grass('#38591f', '#86a343'), 0.4, { near: -0.4, far: 12, wide: 0.7 }, random);
      const flower = [0, 1, 2].map(() => petals({ petals: 17, size: 0.021, open: 1.08, notch: 0.02, width: 0.32 }, random));
      // Clamping y at 0 flattens the lower half, which leaves a low dome from 0.002 to 0.006 above
      // the flower's centre. Being round, it needs no turn when it is placed, unlike the petals.
      const heart = ball(([x, y, z]) => [x * 0.0062, 0.002 + Math.max(y, 0) * 0.004, z * 0.0062], 16);
      const white = petal('#ffffff', '#fffaf0');
      for (let i = 0; i < 420; i++) {
        // The power crowds flowers towards the camera: a draw of 0.5 gives z of about -1.6,
        // although the range runs from 0.55 to almost -6.45. The next line widens the strip with
        // distance, from about 0.34 either side at the front to 3.5 at the back, to suit the
        // widening view.
        const z = 0.55 - 7 * random.next() ** 1.7;
        const x = random.between(-0.45, 0.45) * (1.3 - z);
        const tall = random.between(0.13, 0.23);
        // The 0.35 added to z tips the heads towards the camera, which stands on the positive z
        // side. Flower and heart share this direction and the stalk's end point, so the three
        // parts meet.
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
  {
    name: 'pine-mist',
    title: '明月松间照',
    tags: '国风 风景 书法 心情',
    take: (frame) => {
      const random = new Random(35);
      const sky = evenSky([[-1, hex('#b9c0bf')], [0, hex('#d4d8d4')], [0.5, hex('#c3cbcb')], [1, hex('#aab6ba')]], 1);
      const scene = new Scene();
      const tuft = [1, 2, 3].map(() => {
        const mesh = new Mesh();
        for (let i = 0; i < 130; i++) {
          // The upward part is at least 0.05 before scaling, so needles fan out over the upper
          // half and none starts downwards.
          const way = unit([random.spread(), random.between(0.05, 1.2), random.spread()]);
          const long = random.between(0.07, 0.11);
          tube(mesh, [[0, 0, 0], scale(way, long * 0.5), add(scale(way, long), [0, -0.004, 0])], (share) => 0.0009 * (1.15 - share), 3);
        }
        return mesh.finish({ smooth: false });
      });
      const wood = new Mesh();
      const boughs = { orders: 3, shoots: 5, crooked: 0.45, spread: 0.75, shorter: 0.55 };
      const buds = [
        ...grow(wood, { ...boughs, from: [1.5, 0.55, 0], along: [-1, 0.05, 0], length: 1.6, thickness: 0.05, rise: 0, flat: 0.2 }, random),
        ...grow(wood, { ...boughs, from: [1.7, -0.55, -1.2], along: [-1, 0.12, 0], length: 1.7, thickness: 0.05, rise: 0, flat: 0.2 }, random),
      ];
      scene.add(wood.finish(), bumpy(plain('#3a2e27'), 0.02, 0.5));
      const needle = plain('#5c7a52', { through: '#5f7f48', variety: 0.3 });
      for (const { at, order } of buds) {
        // Tufts go on buds of order 2 and up, which keeps the thicker wood of the lower orders
        // bare. Their up direction is close to vertical whichever way the twig runs.
        if (order < 2) continue;
        scene.add(random.pick(tuft), needle, { at, up: [random.spread() * 0.3, 1, random.spread() * 0.3], size: random.between(0.9, 1.3), turn: random.next() * 6 });
      }
      const from: Vector = [0, 0, 3.6];
      // Ground nearer than z = -300 lies at -180, far below the camera at height 0. Past z = -900
      // a noise of 0 gives -42.5 and a noise of 0.5 gives 70, so just the higher parts of the
      // ridge rise above eye level.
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
    name: 'umbrella',
    title: '雨巷',
    tags: '城市 心情 国风 老物件',
    take: (frame) => {
      const sky = evenSky([[0, hex('#c9ced0')], [0.5, hex('#b9c1c6')], [1, hex('#9aa6ae')]], 1);
      const scene = new Scene();
      scene.add(sheet([-3, 0, -30], [6, 0, 0], [0, 0, 36]), paving(0.26, { wet: 1, colour: '#6f716f' }));
      for (const [x, high] of [[-1.5, 2.5], [1.5, 2.3]] as const) {
        scene.add(sheet([0, 0, 0], [0, 0, -34], [0, high, 0]), limewash(high, '#d9d7d1'), { at: [x, 0, 5] });
        // Tiles run along x unless turned, so the quarter turn lays them along the alley, on top
        // of a wall that runs from z = 5 to z = -29.
        tiles(scene, [x, high + 0.18, 5], 34, { turn: -Math.PI / 2 });
      }
      const ribs = 28;
      const canopy = new Mesh().cloth(ribs * 6, 14, (u, v) => {
        const round = u * 2 * Math.PI;
        // The sine is zero at 28 even steps round the circle, and there the cloth is held up by a
        // rib. Between ribs it sinks by up to 0.004 at the rim. Six columns per rib put a column
        // exactly on each one.
        const sag = Math.abs(Math.sin((round * ribs) / 2)) * 0.004 * v;
        const reach = v * 0.46 * (1 - sag * 0.6);
        return [Math.cos(round) * reach, 0.2 * (1 - v ** 1.25) - sag, Math.sin(round) * reach];
      }).finish();
      const red = hex('#d23a20');
      // Canopy and stick are modelled in one frame, with the stick along y and the canopy's top at
      // 0.2. Both must get this same stand, or the stick would leave the middle of the canopy.
      const stand = { at: [0.34, 0.36, 0.3] as Vector, up: [-0.78, 0.5, 0.42] as Vector };
      scene.add(canopy, (spot, surface) => {
        // Uses the same sine as the canopy's shape, so the dark lines fall on the ribs and fade
        // out where its value passes 0.1. Changing the number of ribs moves both together.
        const rib = smooth(0.1, 0, Math.abs(Math.sin(spot.u * Math.PI * ribs)));
        const ring = smooth(0.006, 0.003, Math.abs(spot.v - 0.78)) + smooth(0.006, 0.003, Math.abs(spot.v - 0.93));
        // Where a rib crosses a ring the two shades add up, leaving 1 - 0.35 - 0.3 = 0.35 of the
        // red. The rings lie 0.15 apart and are at most 0.006 wide to either side, so they never
        // overlap and ring stays within 1.
        const light = 1 - 0.35 * rib - 0.3 * ring;
        surface.r = red[0] * light;
        surface.g = red[1] * light;
        surface.b = red[2] * light;
        surface.throughR = red[0] * 0.9 * light;
        surface.throughG = red[1] * 0.8 * light;
        surface.throughB = red[2] * 0.5 * light;
        surface.shine = 0.035;
        surface.roughness = 0.3;
      }, stand);
      const stick = new Mesh();
      tube(stick, [[0, 0.25, 0], [0, 0, 0], [0, -0.35, 0], [0, -0.5, 0]], () => 0.008, 10);
      scene.add(stick.finish(), plain('#8a6238'), stand).finish();
      return photograph(frame, {
        scene, sky, samples: 36, bounces: 4,
        camera: { from: [0, 1.35, 4.6], to: [0, 1.3, 0], angle: 42, shift: 0.05 },
        air: mist({ thickness: 0.014, far: 200 }, sky),
      });
    },
    print: { stops: 0.3, contrast: 1.1 },
  },
];
