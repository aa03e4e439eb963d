/*
 * Composes two close views of a pond, one with fallen maple leaves and one with lotus. Both lay a
 * single flat sheet of water and leave its movement to the material, then scatter leaves by
 * drawing random places and rejecting those that would crowd the subject. A single seeded
 * generator runs through each picture, so the order of draws fixes the result. The scene is
 * finished once everything has been added, and then photographed.
 */
import { mist } from '../light/air';
import { hex } from '../light/colours';
import { type Material, plain, straighten } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, evenSky } from '../light/sky';
import { smooth, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { autumn, lotus, lotusGreen, lotusLeaf, mapleLeaf } from '../things/leaves';
import { grow } from '../things/plants';
import { water, Waves } from '../things/waves';

export const ponds: Shot[] = [
  {
    name: 'maple-water',
    title: '一叶知秋',
    tags: '节气 花草 心情 诗词',
    categories: '四季 花木',
    shows: '枫叶 秋天 水 涟漪',
    mood: '静谧',
    take: (frame) => {
      const random = new Random(11);
      const still = water('#05090b');
      /** Rings on the water around a leaf that has just fallen. */
      const rings: Material = (spot, surface) => {
        // The plain water fills in the surface first; the rings afterwards change nothing but the
        // normal.
        still(spot, surface);
        // This centre must match the first entry of `places`, the leaf that the rings surround.
        const [x, z] = [spot.x - 0.06, spot.z - 0.1];
        const away = Math.hypot(x, z);
        // Rings lie about 0.1 apart (6.283 / 62) and fade outwards: at 0.5 the slope is at most
        // 0.014. Within 0.05 of the centre the water stays flat.
        const slope = 0.05 * Math.sin(away * 62) * Math.exp(-away * 2.6) * smooth(0.05, 0.12, away);
        spot.nx += (slope * x) / away;
        spot.nz += (slope * z) / away;
        // The added slope changes the length of the normal, so it is put right before the spot is
        // used further.
        straighten(spot);
      };
      const sky = evenSky([[0, hex('#39434a')], [0.5, hex('#5c6b74')], [1, hex('#aebbc2')]], 1);
      const scene = new Scene().add(new Mesh().cloth(1, 1, (u, v) => [(u - 0.5) * 12, 0, 3 - v * 12]).finish(), rings);
      const leaves = [1, 2, 3, 4, 5].map(() => mapleLeaf(random));
      const colours = [autumn('#b3341c', '#d8431c'), autumn('#c4661e', '#e0862a'), autumn('#8f2018', '#b92c18'), autumn('#c99032', '#e3b04a')];
      // The central leaf is entered by hand, so it escapes the test that keeps the middle empty.
      // The loop makes 60 attempts, not 60 leaves.
      const places: Vector[] = [[0.06, 0.004, 0.1]];
      for (let i = 0; i < 60; i++) {
        const z = random.between(-2.2, 1);
        const x = random.between(-1.1, 1.1);
        // The middle stays empty, and most leaves are at the sides.
        if (Math.hypot(x - 0.05, (z + 0.1) * 0.8) < 0.36 + 0.12 * random.next()) continue;
        places.push([x, 0.004, z]);
      }
      for (const at of places) {
        scene.add(random.pick(leaves), random.pick(colours), { at, size: random.between(0.055, 0.1), turn: random.next() * 6, up: [random.spread() * 0.1, 1, random.spread() * 0.1] });
      }
      const boughs = new Mesh();
      // The boughs start at height 3.4 while the camera looks down from 0.75, so they enter the
      // picture as dark reflections.
      grow(boughs, { from: [-2, 3.4, -3], along: [1, 0.2, 0.2], length: 4, thickness: 0.08, orders: 3, shoots: 5, crooked: 0.3, rise: 0, spread: 0.8, shorter: 0.6 }, random);
      scene.add(boughs.finish(), plain('#0b0a09')).finish();
      return photograph(frame, {
        scene, sky, samples: 40, bounces: 3,
        camera: { from: [0, 0.75, 1.35], to: [0, 0, 0], angle: 34, lens: 0.012, focus: 1.48 },
      });
    },
    print: { stops: -0.5 },
  },
  {
    name: 'lotus',
    title: '映日荷花',
    tags: '花草 风景 早安 国风',
    categories: '花木 四季',
    shows: '荷花 荷叶 夏天 池塘',
    mood: '清雅',
    take: (frame) => {
      const random = new Random(5);
      const { sky, sun } = daylight({ sunHeight: 24, sunBearing: 120, dust: 3 });
      const ripples = new Waves({ speed: 2, bearing: 80, width: 5 });
      const scene = new Scene().add(new Mesh().cloth(1, 1, (u, v) => [(u - 0.5) * 60, 0, 6 - v * 60]).finish(), water('#0c1a12', ripples, 0.07));
      const leaves = [1, 2, 3, 4].map(() => lotusLeaf(random));
      for (let i = 0; i < 120; i++) {
        // The exponent crowds the leaves towards the viewer: a draw of 0.5 gives z -4.7, not the
        // midpoint -6.6. The next line spreads x with distance, from about 1.3 either way at z 1
        // to 4.2 at z -6.
        const z = 1.4 - 16 * random.next() ** 1.4;
        const x = random.between(-0.42, 0.42) * (4 - z);
        // Behind z 0 about 65 percent of the leaves stand above the water; the others float at
        // 0.01 and get neither tilt nor stalk.
        const high = z < 0 && random.next() < 0.65 ? random.between(0.15, 0.55) : 0.01;
        // Leaves a gap of radius 0.5 around the nearest flower, so its x and z must match the
        // first `lotus` call.
        if (Math.hypot(x - 0.12, z - 0.5) < 0.5) continue;
        const at: Vector = [x, high, z];
        scene.add(random.pick(leaves), lotusGreen, { at, size: random.between(0.22, 0.42), turn: random.next() * 6, up: high > 0.1 ? [random.spread() * 0.3, 1, random.spread() * 0.3 + 0.2] : [0, 1, 0] });
        if (high < 0.1) continue;
        const stalk = new Mesh();
        // The stalk starts below the water and ends exactly at the leaf's own position.
        tube(stalk, [[x, -0.3, z], [x + 0.02, high / 2, z], at], () => 0.007, 6);
        scene.add(stalk.finish(), plain('#55722f'));
      }
      lotus(scene, [0.12, 0.56, 0.5], 0.17, 0.78, random);
      lotus(scene, [-0.5, 0.66, -1.6], 0.15, 0.35, random);
      lotus(scene, [0.9, 0.6, -3], 0.16, 0.7, random);
      scene.finish();
      // The focus of 2.12 is the distance from the camera to the nearest flower; moving either one
      // means working it out again.
      return photograph(frame, {
        scene, sky, sun, samples: 40, bounces: 3,
        camera: { from: [0, 0.86, 2.6], to: [0, 0.8, 0], angle: 33, lens: 0.025, focus: 2.12 },
        air: mist({ thickness: 0.03, far: 60 }, sky),
      });
    },
  },
];
