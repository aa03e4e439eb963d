/*
 * Builds and renders six views of lanes, walls, a bridge, a road and a tower, where each take
 * function turns a frame into a finished photograph. A take sets up the light, fills a Scene with
 * pairs of mesh and material, calls finish on it and only then hands it to photograph with a
 * camera. In these scenes y points up and the cameras look towards negative z. No state passes
 * from one shot to another. Where a shot uses chance, its seeded Random goes from call to call, so
 * reordering those calls or adding a draw changes the picture.
 */
import { airs, mist } from '../light/air';
import { hex } from '../light/colours';
import { bumpy, type Material, plain } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { layers2 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, evenSky } from '../light/sky';
import { smooth, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { bloom } from '../things/blossoms';
import { limewash, paving, tiles } from '../things/houses';
import { groundMesh } from '../things/land';
import { grow } from '../things/plants';
import { sheet, turned } from '../things/vessels';
import { water, Waves } from '../things/waves';

/** A wall along x with a round doorway in its middle. */
function moonGate(scene: Scene, radius: number, centre: number, height: number, wide: number) {
  const depth = 0.34;
  // Here u runs round the opening and v runs from its edge at 0 to the outline of the wall at 1,
  // so the hole needs no cutting.
  const face = (z: number) => new Mesh().cloth(240, 6, (u, v) => {
    const round = u * 2 * Math.PI;
    const [c, s] = [Math.cos(round), Math.sin(round)];
    // Distance from the centre along this ray to the nearest of the wall's sides, top or ground.
    // With centre 1.22 and height 3, straight up gives 1.78 and straight down 1.22. The 1e-6
    // floors prevent a division by zero when the ray is level or upright.
    const out = Math.min(wide / Math.max(Math.abs(c), 1e-6), s > 0 ? (height - centre) / Math.max(s, 1e-6) : centre / Math.max(-s, 1e-6));
    // Taking at least the radius stops the surface from folding back into the opening where an
    // edge of the wall is nearer than that.
    const reach = radius + (Math.max(out, radius) - radius) * v;
    return [c * reach, centre + s * reach, z];
  }).finish({ smooth: false });
  const wall = limewash(height);
  scene.add(face(0), wall).add(face(-depth), wall);
  const rim = new Mesh().cloth(240, 6, (u, v) => {
    // The rim's cross-section is a table with one entry for each of the seven values of v.
    // Rounding v * 6 recovers the index, so a different row count needs tables of matching length.
    // The profile stands 0.025 proud of both faces and runs through the wall at the radius itself,
    // which closes the gap between the two faces.
    const out = radius + [0.11, 0.11, 0, 0, 0.11, 0.11, 0.11][Math.round(v * 6)];
    const z = [-0.001, 0.025, 0.025, -depth - 0.025, -depth - 0.025, -depth, -depth][Math.round(v * 6)];
    return [Math.cos(u * 6.28318) * out, centre + Math.sin(u * 6.28318) * out, z];
  }).finish({ smooth: false });
  scene.add(rim, bumpy(plain('#5d6062'), 0.03, 0.06));
  tiles(scene, [-wide, height + 0.2, -depth / 2], wide * 2);
}

/** Applies a material for the ground to a wall along x. */
const upright = (material: Material): Material => (spot, surface) => {
  // The height replaces ownZ before the material runs, so a pattern laid out over x and z climbs
  // the wall. The spot stays changed afterwards, also for a material wrapped around this one.
  spot.ownZ = spot.ownY;
  material(spot, surface);
};

/** An octagonal tower with a curved roof over each floor. */
function pagoda(floors: number): { walls: Mesh; roofs: Mesh } {
  const [walls, roofs] = [new Mesh(), new Mesh()];
  const corner = (u: number) => {
    // The corners lie at whole values of side, and edge goes from 0 in the middle of a side to 1
    // at a corner.
    const side = u * 8;
    const edge = Math.abs((side % 1) - 0.5) * 2;
    // Polar form of an octagon whose corners are at distance 1: out is 1 at a corner and
    // cos(22.5°), about 0.92, in the middle of a side. The column counts 64 and 128 are multiples
    // of 8, which puts a column on each corner.
    return { round: u * 2 * Math.PI, out: Math.cos(Math.PI / 8) / Math.cos((((side % 1) - 0.5) * Math.PI) / 4), edge };
  };
  let foot = 0;
  for (let floor = 0; floor < floors; floor++) {
    // Width shrinks faster than height: from 2.5 by 1.75 on the ground floor to about 1.2 by 1.2
    // on the seventh.
    const wide = 2.5 * 0.885 ** floor;
    const tall = 1.75 * 0.94 ** floor;
    walls.cloth(64, 1, (u, v) => {
      const { round, out } = corner(u);
      return [Math.cos(round) * wide * out, foot + v * tall, Math.sin(round) * wide * out];
    });
    roofs.cloth(128, 8, (u, v) => {
      const { round, out, edge } = corner(u);
      // The roof starts at 0.8 of this floor's width, inside the next wall at 0.885, and reaches
      // out to 1.52. It passes the next wall about 0.44 above this one's top, which hides that
      // wall's foot at 0.24.
      const reach = wide * (0.8 + 0.72 * v) * out;
      // The fifth power keeps the upturn close to the corners: at the eaves it is 0.5 at a corner
      // but only about 0.016 halfway to the middle of the side.
      const lift = 0.5 * edge ** 5 * v ** 2;
      return [Math.cos(round) * reach, foot + tall + 0.62 * (1 - v) ** 1.7 - 0.06 + lift, Math.sin(round) * reach];
    });
    // Both surfaces above read foot while they are built, so it may move up only after them. After
    // seven floors it is about 11.9.
    foot += tall + 0.24;
  }
  // Pairs of radius and height, starting 0.1 below foot. Merging the spire into the roofs gives it
  // their material and position, and has to happen before finish.
  const spire = turned([[0.5, foot - 0.1], [0.16, foot + 0.4], [0.2, foot + 0.7], [0.09, foot + 0.9], [0.13, foot + 1.2], [0.05, foot + 1.5], [0.03, foot + 2.6]], { sides: 24 });
  roofs.include(spire, (point) => point);
  return { walls: walls.finish({ smooth: false }), roofs: roofs.finish({ smooth: false }) };
}

export const streets: Shot[] = [
  {
    name: 'moon-gate',
    title: '曲径通幽处',
    tags: '国风 花草 旅行 诗词',
    categories: '街巷 花木',
    shows: '月亮门 园林 樱花 苏州',
    mood: '雅致',
    take: (frame) => {
      const random = new Random(21);
      const { sky, sun } = daylight({ sunHeight: 34, sunBearing: 55, dust: 3 });
      const scene = new Scene();
      // The opening spans heights 0.07 to 2.37, so a low sill of wall remains under it.
      moonGate(scene, 1.15, 1.22, 3, 5);
      scene.add(sheet([-6, 0, -14], [12, 0, 0], [0, 0, 20]), paving(0.34));
      const wood = new Mesh();
      // The tree stands behind the gate, whose back face is at z = -0.34. Growing fills wood and
      // returns the places for flowers, hence finish on wood comes later.
      const buds = grow(wood, { from: [0.75, 0, -2.6], along: [-0.25, 1, 0], length: 1.5, thickness: 0.06, orders: 3, shoots: 5, crooked: 0.35, rise: 0.2, spread: 0.85, shorter: 0.62 }, random);
      scene.add(wood.finish(), bumpy(plain('#3b2c26'), 0.02, 0.3));
      bloom(scene, buds, { size: 0.05, share: 0.9, tip: '#ffe3ea', heart: '#ee92aa', notch: 0.15 }, random);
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
    categories: '街巷 花木',
    shows: '白墙 黛瓦 梅花 江南',
    mood: '雅致',
    take: (frame) => {
      const random = new Random(33);
      const { sky, sun } = daylight({ sunHeight: 40, sunBearing: 140, dust: 1.5 });
      const scene = new Scene();
      scene.add(sheet([-5, 0, 0], [10, 0, 0], [0, 2.9, 0]), limewash(2.9));
      tiles(scene, [-5, 3.08, -0.1], 10);
      const wood = new Mesh();
      const twigs = { orders: 2, shoots: 6, crooked: 0.3, spread: 0.8, shorter: 0.5, flat: 0.3 };
      // Both branches start behind the wall at z = 0 and above its tiles, and head towards
      // positive z, which brings them over the top to the viewer's side. They share one mesh and
      // one random sequence, so the second depends on the first.
      const buds = [
        ...grow(wood, { ...twigs, from: [1.5, 3.25, -0.5], along: [-1, 0.1, 0.35], length: 1.9, thickness: 0.03, rise: -0.15 }, random),
        ...grow(wood, { ...twigs, from: [1.5, 3.3, -0.4], along: [-0.9, 0.45, 0.3], length: 1.7, thickness: 0.028, rise: 0 }, random),
      ];
      scene.add(wood.finish(), bumpy(plain('#3b2c26'), 0.02, 0.3));
      bloom(scene, buds, { size: 0.042, share: 0.95, tip: '#fbd0d8', heart: '#d9476a', notch: 0.05, width: 1.05 }, random);
      scene.finish();
      // From z = 6 a focus of 5.7 falls near z = 0.3, slightly in front of the wall, where the
      // blossoms hang.
      return photograph(frame, {
        scene, sky, sun, samples: 36, bounces: 3,
        camera: { from: [0, 1.9, 6], to: [0, 2.4, 0], angle: 29, shift: 0.08, lens: 0.01, focus: 5.7 },
      });
    },
  },
  {
    name: 'bridge',
    title: '二十四桥明月夜',
    tags: '国风 旅行 城市 诗词',
    categories: '街巷 湖海',
    shows: '石桥 江南 水 雾',
    mood: '悠远',
    width: 1440,
    height: 1080,
    take: (frame) => {
      const random = new Random(2);
      const { sky, sun } = daylight({ sunHeight: 7, sunBearing: -85, dust: 1.6 });
      const ripples = new Waves({ speed: 2, bearing: 80, width: 7 });
      const from: Vector = [-1, 2.2, 25];
      // The water is a flat, coarse mesh, because its waves come from the material and not from
      // the geometry.
      const scene = new Scene().add(groundMesh(() => 0, { from, near: 1, far: 1500, angle: 70, columns: 20, rows: 40 }), water('#12201c', ripples, 0.06));
      const radius = 3.1;
      // The walkway is 4.55 high in the middle and about 0.34 at x = 13, where the bridge ends.
      const top = (x: number) => 4.3 * Math.exp(-((x / 6.6) ** 2)) + 0.25;
      // Lower edge of the side walls: a half circle within the radius, and -1 beyond it, which is
      // below the water at height 0. At x = 0 it is 3.2, leaving 1.35 of stone under the walkway.
      const arch = (x: number) => (Math.abs(x) < radius ? Math.sqrt(radius ** 2 - x * x) + 0.1 : -1);
      const stones = bumpy(upright(paving(0.34, { colour: '#a09c90' })), 0.15, 0.05);
      // Each column stretches from the arch up to the walkway plus rail, so the 0.6 passed in
      // becomes a parapet above the deck.
      const side = (z: number, rail: number) => new Mesh().cloth(400, 8, (u, v) => {
        const x = (u - 0.5) * 26;
        return [x, arch(x) + (top(x) + rail - arch(x)) * v, z];
      }).finish({ smooth: false });
      for (const z of [1.4, -1.4]) scene.add(side(z, 0.6), stones);
      const deck = new Mesh().cloth(200, 1, (u, v) => [(u - 0.5) * 26, top((u - 0.5) * 26), 1.4 - v * 2.8]).finish();
      // Uses the same radius and the same 0.1 offset as arch, so that the vault meets the lower
      // edges of both sides. Change them together.
      const vault = new Mesh().cloth(80, 1, (u, v) => [-Math.cos(u * Math.PI) * radius, Math.sin(u * Math.PI) * radius + 0.1, 1.4 - v * 2.8]).finish();
      scene.add(deck, stones).add(vault, stones);
      // Land shows only where this exceeds the water at 0. The base of -2 plus 3 gives banks about
      // 1 high beyond |x| = 13 for z below 4, and the term of 12 raises hills between z = -50 and
      // -110. Around the arch it stays near -2.
      const shore = (x: number, z: number) => -2 + 3 * smooth(8, 13, Math.abs(x)) * smooth(9, 4, z) + 12 * smooth(-50, -110, z) * (1 + 0.8 * layers2(x / 45, z / 50, 3)) + 0.6 * layers2(x / 2.5, z / 2.5, 2) * smooth(-40, -60, z) + 0.2 * layers2(x, z, 2);
      const tree = new Mesh();
      const buds = grow(tree, { from: [5.9, 0.2, 4], along: [-0.35, 1, 0.1], length: 2.6, thickness: 0.17, orders: 3, shoots: 6, crooked: 0.3, rise: 0.2, spread: 0.9, shorter: 0.66 }, random);
      scene.add(tree.finish(), bumpy(plain('#35281f'), 0.05, 0.3));
      // Listing the buds three times offers bloom each place three times, for denser flowers on
      // the same twigs.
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
    name: 'umbrella',
    title: '雨巷',
    tags: '城市 心情 国风 老物件',
    categories: '雨天 街巷',
    shows: '油纸伞 雨 小巷 江南',
    mood: '忧伤',
    take: (frame) => {
      const sky = evenSky([[0, hex('#c9ced0')], [0.5, hex('#b9c1c6')], [1, hex('#9aa6ae')]], 1);
      const scene = new Scene();
      scene.add(sheet([-3, 0, -30], [6, 0, 0], [0, 0, 36]), paving(0.26, { wet: 1, colour: '#6f716f' }));
      for (const [x, high] of [[-1.5, 2.5], [1.5, 2.3]] as const) {
        scene.add(sheet([0, 0, 0], [0, 0, -34], [0, high, 0]), limewash(high, '#d9d7d1'), { at: [x, 0, 5] });
        // The row of tiles runs along x by itself, so a quarter turn lays it along the alley for
        // the same 34 as the wall.
        tiles(scene, [x, high + 0.18, 5], 34, { turn: -Math.PI / 2 });
      }
      const ribs = 28;
      const canopy = new Mesh().cloth(ribs * 6, 14, (u, v) => {
        const round = u * 2 * Math.PI;
        // The cloth hangs lowest midway between two ribs, by 0.004 at the rim, and not at all on a
        // rib, where the sine is zero. Six columns for each gap are enough to show the curve.
        const sag = Math.abs(Math.sin((round * ribs) / 2)) * 0.004 * v;
        const reach = v * 0.46 * (1 - sag * 0.6);
        return [Math.cos(round) * reach, 0.2 * (1 - v ** 1.25) - sag, Math.sin(round) * reach];
      }).finish();
      const red = hex('#d23a20');
      // Canopy and stick are modelled around the same origin and placed with this one stand, so
      // they tilt together.
      const stand = { at: [0.34, 0.36, 0.3] as Vector, up: [-0.78, 0.5, 0.42] as Vector };
      scene.add(canopy, (spot, surface) => {
        // This sine has the same zeros as the sag, which keeps the dark lines on the ribs of the
        // geometry.
        const rib = smooth(0.1, 0, Math.abs(Math.sin(spot.u * Math.PI * ribs)));
        const ring = smooth(0.006, 0.003, Math.abs(spot.v - 0.78)) + smooth(0.006, 0.003, Math.abs(spot.v - 0.93));
        // A rib takes 0.35 and a ring 0.3, so light is still 0.35 where they cross.
        const light = 1 - 0.35 * rib - 0.3 * ring;
        surface.r = red[0] * light;
        surface.g = red[1] * light;
        surface.b = red[2] * light;
        // Light coming through is dimmed by the same ribs and rings, and loses more green and blue
        // than red, which makes the glow warmer than the surface.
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
  {
    name: 'fog-road',
    title: '人生如逆旅',
    tags: '旅行 心情 读书 城市',
    categories: '云雾 街巷',
    shows: '路 树 雾 公路',
    mood: '迷茫',
    take: (frame) => {
      const random = new Random(17);
      const sky = evenSky([[0, hex('#cfd3d2')], [0.5, hex('#bcc4c6')], [1, hex('#a3afb4')]], 1);
      const from: Vector = [0.4, 1.7, 6];
      const land = (x: number, z: number) => 0.25 * smooth(2.6, 4.5, Math.abs(x)) * (1 + layers2(x * 0.8, z * 0.8, 3));
      // A size of 400 is more than the 260 the ground extends, so the road is not split into small
      // slabs.
      const road = paving(400, { wet: 0.75, colour: '#5a5d60' });
      const scene = new Scene().add(groundMesh(land, { from, near: 0.8, far: 260, angle: 74, columns: 400, rows: 600 }), (spot, surface) => {
        if (Math.abs(spot.x) > 2.7 + 0.15 * layers2(spot.x, spot.z, 3)) return plain('#5b5a3a')(spot, surface);
        // The remainder takes the sign of z, which is negative along most of the road, so 6 is
        // added to bring it into 0 to 6. For z = -4 that gives 2, painted; for z = -1 it gives 5,
        // bare.
        const stripe = Math.abs(spot.x) < 0.06 && ((spot.z % 6) + 6) % 6 < 3;
        road(spot, surface);
        // Has to follow road, which sets the colour; the other properties of the wet surface stay.
        if (stripe) surface.r = surface.g = surface.b = 0.4;
      });
      // Three trees are grown once and placed many times. Each has a Random of its own, so their
      // shapes do not depend on the draws for the layout.
      const trees = [4, 8, 12].map((seed) => {
        const mesh = new Mesh();
        grow(mesh, { from: [0, -0.1, 0], along: [0, 1, 0], length: 3.4, thickness: 0.15, orders: 5, shoots: 4, crooked: 0.14, rise: 0.5, spread: 0.6, shorter: 0.68 }, new Random(seed));
        return mesh.finish();
      });
      const bark = bumpy(plain('#2b2723'), 0.03, 0.2);
      for (let z = -1; z > -110; z -= 6.5) {
        // Size and turn hide the repetition. The height of 0.2 and the trunk's start at -0.1 put
        // its foot near 0.1, below the verge's average of 0.25.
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
  {
    name: 'pagoda',
    title: '夕阳无限好',
    tags: '城市 国风 风景 诗词',
    categories: '山水 街巷',
    shows: '塔 夕阳 古塔 山',
    mood: '苍茫',
    take: (frame) => {
      const { sky, sun } = daylight({ sunHeight: 4, sunBearing: -13, dust: 1.8, sunRadius: 0.008 });
      const from: Vector = [0, 26, 150];
      // A hill 21 high around x = 19, z = -4 carries the tower, and mountains rise behind it from
      // z = -150 to -900.
      const land = (x: number, z: number) => 21 * Math.exp(-(((x - 19) / 42) ** 2) - ((z + 4) / 40) ** 2) + 1.8 * layers2(x / 5, z / 5, 3) + smooth(-150, -900, z) * 70 * (0.8 + layers2(x / 260, z / 300, 5));
      const scene = new Scene().add(groundMesh(land, { from, near: 50, far: 2600, angle: 60, columns: 800, rows: 600 }), plain('#2f3324'));
      const { walls, roofs } = pagoda(7);
      // The height is read from land, so the tower follows the hill if that changes. Sinking it by
      // 1 keeps its wide foot from showing a gap on uneven ground.
      const stand = { at: [17, land(17, 0) - 1, 0] as Vector, size: 1.35 };
      scene.add(walls, plain('#6a3a28'), stand).add(roofs, plain('#2c2b2b'), stand).finish();
      return photograph(frame, {
        scene, sky, sun, samples: 32, bounces: 2,
        camera: { from, to: [0, 37, 0], angle: 27 },
        air: airs(mist({ thickness: 0.0005 }, sky, sun), mist({ thickness: 0.003, level: 4, depth: 14, torn: 0.5, size: 90 }, sky, sun)),
      });
    },
  },
];
