/*
 * Makes six garden and waterside pictures out of grown, bent and scattered plants. Two functions,
 * cherry and meadow, take a light and return a take function, so one planting can be photographed
 * under different skies; the other two pictures carry their own take. Small builders produce a few
 * finished meshes first, and the scenes then place those many times with their own position, size
 * and turn. Random is created inside the take, so photographing a shot again starts from the same
 * seed and repeats the same draws.
 */
import { mist } from '../light/air';
import { hex } from '../light/colours';
import { bumpy, plain } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { layers2 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { type Daylight, daylight, evenSky } from '../light/sky';
import { add, scale, smooth, unit, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { bloom } from '../things/blossoms';
import { groundMesh } from '../things/land';
import { blade, grass, grow, lawn, turf } from '../things/plants';
import { Waves, water } from '../things/waves';

/** Stems of bamboo with their joints, from the ground up. */
function culm(random: Random): Mesh {
  const mesh = new Mesh();
  const lean = random.spread() * 0.3;
  let height = 0;
  // The test comes before a joint is added, so the stem ends somewhere from 11 to just under 11.4.
  // Thickness falls with height to about half at the top and cannot reach zero, since that would
  // take a height of 22.
  while (height < 11) {
    const joint = random.between(0.26, 0.4);
    // The shift grows with the square of the height, so the stem leaves the ground upright and
    // reaches three times lean at height 11. A joint ends at the point where the next one begins,
    // which keeps the stem unbroken.
    const at = (y: number): Vector => [lean * (y / 11) ** 2 * 3, y, 0];
    const thick = 0.045 * (1 - height / 22);
    // The points crowd at both ends of a joint because the radius changes there: 1.1 times at the
    // very ends, 1.0 beside them and 0.97 along the middle. Evenly spaced points would smear the
    // narrow ring over the stem.
    tube(mesh, [0, 0.03, 0.06, 0.5, 0.94, 0.97, 1].map((share) => at(height + share * joint)), (share) =>
      thick * (share < 0.01 || share > 0.99 ? 1.1 : share < 0.2 || share > 0.8 ? 1.0 : 0.97), 12);
    height += joint;
  }
  return mesh.finish();
}

/** A twig with leaves that hang from it. */
function spray(random: Random, length: number, leaves: number): Mesh {
  const twig = new Mesh();
  // The twig first climbs and then droops, as the squared term overtakes the linear one. With a
  // length of 0.6 it is 0.056 up at i = 2 and back to -0.01 at i = 5.
  const path: Vector[] = Array.from({ length: 6 }, (_, i) => [i * length * 0.18, i * length * 0.08 - (i * i * length) / 60, 0]);
  tube(twig, path, (share) => 0.003 * (1.2 - share), 4);
  for (let i = 0; i < leaves; i++) {
    const one = blade({ length: random.between(0.1, 0.17), width: random.between(0.012, 0.02), bend: random.between(0.2, 0.8), belly: 0.25, rows: 5 });
    const way = unit([random.between(0.2, 1), random.between(-0.9, 0.25), random.spread() * 0.8]);
    const side = unit([way[2], 0.1, -way[0]]);
    // The cross product of way and side gives the third axis of the leaf. The blade's y then runs
    // along way, its x along side and its z along this one, which turns a blade modelled upright
    // into the drawn direction.
    const other: Vector = [way[1] * side[2] - way[2] * side[1], way[2] * side[0] - way[0] * side[2], way[0] * side[1] - way[1] * side[0]];
    // The index runs from 1 to 5, so no leaf grows from the twig's starting point, where it joins
    // the stem.
    const from = path[1 + Math.floor(random.next() * 5)];
    const start = twig.points.length / 3;
    for (let k = 0; k < one.points.length; k += 3) {
      const [x, y, z] = one.points.slice(k, k + 3);
      twig.corner(add(from, add(scale(side, x), add(scale(way, y), scale(other, z)))), one.places[(k / 3) * 2], 0.5 + one.places[(k / 3) * 2 + 1] / 2);
    }
    for (const corner of one.triangles) twig.triangles.push(corner + start);
  }
  return twig.finish();
}

const leafGreen = plain('#5f7f34', { through: '#7f9f36', variety: 0.3, shine: 0.035, roughness: 0.35 });

const cherry = (light: Daylight, seed: number): Shot['take'] => (frame) => {
  const random = new Random(seed);
  const { sky, sun } = daylight(light);
  const scene = new Scene();
  const wood = new Mesh();
  // Settings shared by the three boughs. A bough can override them because its own values come
  // after the spread, as the third does with six shoots.
  const twigs = { orders: 2, shoots: 5, shorter: 0.45 };
  // The boughs enter from the right at depths 0, -0.5 and -1.5 and share one wood mesh. The camera
  // focuses 3.15 away from z = 3.2, so the first is sharp and the ones behind soften.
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

const meadow = (light: Daylight): Shot['take'] => (frame) => {
  // The seed is fixed here while cherry takes one, so both meadow pictures have the same grass and
  // differ in light alone.
  const random = new Random(4);
  const { sky, sun } = daylight(light);
  // Level at the camera, which stands at z = 1, then uneven from z = 0 onwards and 1.6 higher by z
  // = -30. The ground and the lawn both use it, so the grass follows the rise.
  const land = (x: number, z: number) => 0.5 * layers2(x / 9, z / 9, 2) * smooth(0, -8, z) + smooth(-6, -30, z) * 1.6;
  const scene = new Scene().add(groundMesh(land, { from: [0, 0.5, 1], near: 0.3, far: 60, columns: 100, rows: 200 }), plain('#3a3d1c'));
  const kinds = [1, 2, 3].map(() => turf(620, 0.6, [0.15, 0.5], 0.009, random));
  lawn(scene, kinds, grass('#4a6320', '#b3b458'), 0.5, { near: 0.2, far: 26, wide: 0.6 }, random, land);
  scene.finish();
  return photograph(frame, {
    scene, sky, sun, samples: 32, bounces: 3,
    camera: { from: [0, 0.55, 1], to: [0, 0.8, -1], angle: 38, lens: 0.014, focus: 2 },
  });
};

export const gardens: Shot[] = [
  {
    name: 'cherry',
    title: '一树花开',
    tags: '花草 早安 心情 节气',
    take: cherry({ sunHeight: 35, sunBearing: 150, dust: 2 }, 8),
  },
  {
    name: 'cherry-dusk',
    title: '花市灯如昼',
    take: cherry({ sunHeight: 2, sunBearing: -25, dust: 1.5 }, 19),
  },
  {
    name: 'meadow',
    title: '离离原上草',
    tags: '花草 风景 诗词 早安',
    take: meadow({ sunHeight: 8, sunBearing: 12, dust: 1.5, sunRadius: 0.01 }),
  },
  {
    name: 'meadow-noon',
    title: '青青河畔草',
    take: meadow({ sunHeight: 40, sunBearing: 130, dust: 1 }),
  },
  {
    name: 'bamboo',
    title: '独坐幽篁里',
    tags: '国风 风景 心情 书法',
    take: (frame) => {
      const random = new Random(15);
      const sky = evenSky([[0, hex('#e8efd8')], [0.5, hex('#dbe7c8')], [1, hex('#f2f5e4')]], 1.3);
      const scene = new Scene();
      const stems = [1, 2, 3, 4].map(() => culm(random));
      const sprays = [1, 2, 3, 4, 5].map(() => spray(random, 0.6, 16));
      const skin = bumpy(plain('#66803f', { shine: 0.04, roughness: 0.4, variety: 0.3 }), 0.1, 0.05);
      for (let i = 0; i < 130; i++) {
        // The power favours the near part of the grove: a draw of 0.5 gives z of about -9.6, in a
        // range from -0.5 to -24.5. The width on the next line grows with distance from the camera
        // at z = 4.
        const z = -0.5 - 24 * random.next() ** 1.4;
        const x = random.between(-0.42, 0.42) * (4 - z) * 1.1;
        // Keeps a gap open in front of the camera, from x = -0.85 to 0.65 down to z = -4. A
        // skipped stem is not drawn again, so 130 is an upper limit, and its sprays are left out
        // with it.
        if (z > -4 && Math.abs(x + 0.1) < 0.75) continue;
        scene.add(random.pick(stems), skin, { at: [x, 0, z], size: random.between(0.8, 1.3), turn: random.next() * 6, up: [random.spread() * 0.04, 1, random.spread() * 0.04] });
        for (let k = 0; k < 16; k++) {
          const y = random.between(1.8, 9);
          scene.add(random.pick(sprays), leafGreen, { at: [x, y, z], size: random.between(1, 2), turn: random.next() * 6.28 });
        }
      }
      scene.add(new Mesh().cloth(1, 1, (u, v) => [(u - 0.5) * 80, 0, 6 - v * 80]).finish(), plain('#55613a')).finish();
      return photograph(frame, {
        scene, sky, samples: 32, bounces: 3,
        camera: { from: [0, 1.5, 4], to: [0, 2.5, 0], angle: 44, lens: 0.01, focus: 5.5 },
        air: mist({ thickness: 0.05, far: 60, colour: [1.15, 1.25, 0.95] }, sky),
      });
    },
  },
  {
    name: 'reeds',
    title: '蒹葭苍苍',
    tags: '国风 节气 诗词 风景',
    take: (frame) => {
      const random = new Random(22);
      const { sky, sun } = daylight({ sunHeight: 4, sunBearing: -14, dust: 1.6, sunRadius: 0.012 });
      const ripples = new Waves({ speed: 2, bearing: 80, width: 6 });
      const from: Vector = [0, 1.25, 3.4];
      const scene = new Scene().add(groundMesh(() => 0, { from, near: 0.5, far: 2500, angle: 70, columns: 20, rows: 40 }), water('#1a2420', ripples, 0.1));
      // Nearer than z = -500 the land lies at -8, hidden under the water plane at 0. Past z = -900
      // it stands 32 above the water where the noise is 0.
      const hills = (x: number, z: number) => -8 + 50 * smooth(-500, -900, z) * (0.8 + 0.8 * layers2(x / 300 + 1, z / 300, 5));
      scene.add(groundMesh(hills, { from, near: 400, far: 1500, angle: 70, columns: 500, rows: 100 }), plain('#3b3f3a'));
      const stems = Array.from({ length: 8 }, () => {
        const mesh = new Mesh();
        const bend = random.between(0.1, 0.35);
        const at = (y: number): Vector => [bend * y * y * 0.35, y, 0];
        // The stalk must go into the mesh before the leaves, and with these five points and five
        // sides, because the plume's position is later read from fixed indices in points.
        tube(mesh, [0, 0.5, 1, 1.4, 1.8].map(at), (share) => 0.005 * (1.2 - share), 5);
        for (let i = 0; i < 5; i++) {
          const y = random.between(0.2, 1.2);
          const leaf = blade({ length: random.between(0.4, 0.8), width: 0.018, bend: random.between(0.7, 1.8), belly: 0.2 });
          const start = mesh.points.length / 3;
          const [c, s] = [Math.cos(i * 2.1), Math.sin(i * 2.1)];
          for (let k = 0; k < leaf.points.length; k += 3) {
            // Turns the leaf about the vertical by 2.1 radians per step, so five leaves spread
            // round the stalk. The constant place gives the whole leaf one shade of the grass
            // material.
            mesh.corner(add(at(y), [leaf.points[k] * c + leaf.points[k + 2] * s, leaf.points[k + 1], leaf.points[k + 2] * c - leaf.points[k] * s]), 0.4, 0.5);
          }
          for (const corner of leaf.triangles) mesh.triangles.push(corner + start);
        }
        return mesh.finish();
      });
      const plumes = Array.from({ length: 5 }, () => {
        const mesh = new Mesh();
        for (let i = 0; i < 260; i++) {
          const y = random.next() * 0.34;
          // Hairs shorten towards the top of the plume, from about 0.096 at its foot to 0.036 at y
          // = 0.34. The extra x in way leans them all to one side, as if in a breeze.
          const long = 0.07 * (1.15 - y / 0.4) + 0.015;
          const round = random.next() * 6.283;
          const way: Vector = [Math.cos(round) * long * 0.7 + 0.05 + y * 0.1, long * 0.7, Math.sin(round) * long * 0.7];
          const foot: Vector = [y * y * 0.7, y, 0];
          tube(mesh, [foot, add(foot, scale(way, 0.5)), add(foot, add(way, [0.012, -0.02, 0]))], (share) => 0.0014 * (1.3 - share), 3);
        }
        return mesh.finish();
      });
      const straw = grass('#5a5a2c', '#a3925a');
      const down = plain('#cdb79a', { through: '#e6cfae' });
      for (let i = 0; i < 190; i++) {
        const z = 1.2 - 5 * random.next();
        // About two thirds of the reeds go to the right and the rest to the left. The least
        // distance of 0.28, scaled up with depth, keeps the middle open: at z = 1.2 reeds stand
        // from 0.35 to 1.39 from the centre.
        const x = (random.next() < 0.68 ? 1 : -1) * random.between(0.28, 1.1) * (0.6 + (3.4 - z) * 0.3);
        const kind = Math.floor(random.next() * 8);
        const size = random.between(0.75, 1.15);
        const stand = { at: [x, -0.1, z] as Vector, size, turn: random.spread() * 0.5, up: [random.spread() * 0.08, 1, random.spread() * 0.08] as Vector };
        scene.add(stems[kind], straw, stand);
        // Skips four rings of six corners with three numbers each, 72 in all, to read the first
        // corner of the last ring. That is the stalk's tip, which is scaled by size before the
        // plume is set on it.
        const tip = stems[kind].points.slice(4 * 6 * 3, 4 * 6 * 3 + 3);
        scene.add(random.pick(plumes), down, { ...stand, at: add(stand.at, scale(tip as unknown as Vector, size)) });
      }
      scene.finish();
      return photograph(frame, {
        scene, sky, sun, samples: 40, bounces: 3,
        camera: { from, to: [0, 1.45, 0], angle: 36, lens: 0.012, focus: 3 },
        air: mist({ thickness: 0.0008, far: 2500 }, sky, sun),
      });
    },
  },
];
