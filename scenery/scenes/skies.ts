/*
 * Builds pictures in which the sky takes most of the frame, over hills, dunes, a starlit plain or
 * bare twigs. A take sets up the light, turns a height function into a ground mesh or grows a
 * tree, finishes the scene and passes it to photograph together with sky, camera and air. The two
 * desert pictures share one factory, which combines the dune heights with the sand material and
 * differs by light and position. For stars and moon, a view wrapped around the sky is passed
 * beside the sky itself.
 */
import { airs, mist } from '../light/air';
import { hex } from '../light/colours';
import { type Material, plain, straighten } from '../light/materials';
import { Mesh } from '../light/mesh';
import { moon, stars } from '../light/night';
import { layers2, noise2 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, type Daylight, evenSky } from '../light/sky';
import { smooth, towards, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { clouds } from '../things/clouds';
import { groundMesh } from '../things/land';
import { grow } from '../things/plants';

/** A sand dune: gentle on the windward side, steep on the other, with a sharp crest. */
function dune(x: number, z: number): number {
  const bend = 60 * layers2(x / 260 + 2, z / 260, 3);
  // Counts dunes along a slanting direction, one per 210 units, with noise bending the rows. The
  // whole part tells which dune this is, the fraction how far across it the point lies.
  const place = (z * 0.9 + x * 0.55 + bend * 2.4) / 210;
  const share = place - Math.floor(place);
  // Windward climbs slowly from 0 and lee falls to 0 at share 1; they cross near share 0.7, which
  // puts the crest off centre.
  const [windward, lee] = [smooth(0, 0.9, share) * 1.16, (1 - share) / 0.3];
  // The minimum of both slopes, rounded where they meet.
  const round = Math.max(0.09 - Math.abs(windward - lee), 0) / 0.09;
  // Takes off up to a quarter of the 0.09 blending width, so two equal slopes of 1 give 0.9775 and
  // the crest has no hard crease.
  const slope = Math.min(windward, lee) - round * round * 0.0225;
  // Each dune gets its own height factor, from 0.4 to 1.2. It jumps between neighbours without
  // leaving a step, because slope is 0 at both ends of a dune.
  const height = 0.4 + 0.8 * smooth(-0.4, 0.6, layers2(x / 400 + Math.floor(place) * 7.1, z / 900, 2));
  return 34 * slope * height + 8 * layers2(x / 180, z / 180, 2);
}

const sand: Material = (spot, surface) => {
  plain('#c99a66')(spot, surface);
  const { x, z } = spot;
  // Wind ripples about 0.3 apart, since the phase grows by roughly 21 per unit across them. They
  // tilt the normal along that same direction and leave the mesh flat.
  const phase = (z * 0.75 - x * 0.6 + 1.1 * layers2(x / 3, z / 3, 2)) * 22;
  // Full strength within 30, gone at 220, where ripples this fine would turn into flicker.
  const near = smooth(220, 30, spot.distance) * 0.22;
  spot.nx -= Math.cos(phase) * near * 0.6;
  spot.nz += Math.cos(phase) * near * 0.75;
  const grain = noise2(x * 300, z * 300) * 0.06;
  surface.r *= 1 + grain;
  surface.g *= 1 + grain;
  surface.b *= 1 + grain;
  // Comes after both tilts, because they change the normal's length.
  straighten(spot);
};

/**
 * Returns a take function, so the light and x are fixed when the list is built and the work waits
 * until the picture is taken. A different x shows another part of the same dune field.
 */
const dunes = (light: Daylight, x: number): Shot['take'] => (frame) => {
  const { sky, sun } = daylight(light);
  // Measured from the sand at the camera's own place, so it stays 26 above ground whichever x is
  // given.
  const from: Vector = [x, dune(x, 0) + 26, 0];
  const scene = new Scene().add(groundMesh(dune, { from, near: 6, far: 3500, angle: 64, columns: 800, rows: 1200 }), sand).finish();
  return photograph(frame, {
    scene, sky, sun, samples: 32, bounces: 3,
    camera: { from, to: [x, from[1] + 4, -100], angle: 36 },
    air: mist({ thickness: 0.00018, blue: 0.2 }, sky, sun),
  });
};

export const skies: Shot[] = [
  {
    name: 'clouds-evening',
    title: '晚云',
    tags: '风景 心情 晚安',
    categories: '天空',
    shows: '云 晚霞 傍晚',
    mood: '温暖',
    take: (frame) => {
      const { sky, sun } = daylight({ sunHeight: 2.2, sunBearing: -10, dust: 0.9 });
      const from: Vector = [0, 150, 0];
      const hills = (x: number, z: number) => 60 + 130 * smooth(-2500, -6000, z) + 90 * layers2(x / 900, z / 900, 5);
      const scene = new Scene().add(groundMesh(hills, { from, near: 200, far: 7000, angle: 60, columns: 500, rows: 300 }), plain('#2a2d26')).finish();
      // The target is 800 higher and 2600 away, so the camera looks about 17 degrees upwards and
      // the hills stay low in the frame.
      return photograph(frame, {
        scene, sky, sun, samples: 12, bounces: 1,
        camera: { from, to: [0, 950, -2600], angle: 46 },
        air: airs(mist({ thickness: 0.0001, blue: 0.5 }, sky, sun), clouds({ base: 1700, top: 3600, cover: 0.5, size: 1300, far: 60000 }, sky, sun)),
      });
    },
  },
  {
    name: 'white-clouds',
    title: '坐看云起时',
    tags: '风景 心情 旅行 早安',
    categories: '天空',
    shows: '白云 蓝天 草原',
    mood: '明朗',
    width: 1440,
    height: 1080,
    take: (frame) => {
      const { sky, sun } = daylight({ sunHeight: 38, sunBearing: 110, dust: 0.8 });
      const from: Vector = [0, 20, 0];
      const land = (x: number, z: number) => 12 * layers2(x / 300, z / 300, 5) + 90 * smooth(-1500, -4000, z) * (1 + layers2(x / 800, z / 800, 4));
      const scene = new Scene().add(groundMesh(land, { from, near: 20, far: 6000, angle: 60, columns: 500, rows: 500 }), plain('#59683a')).finish();
      return photograph(frame, {
        scene, sky, sun, samples: 12, bounces: 1,
        camera: { from, to: [0, 330, -1000], angle: 34 },
        air: airs(mist({ thickness: 0.00012, blue: 0.8 }, sky), clouds({ base: 1100, top: 2700, cover: 0.48, size: 1000, far: 40000, seed: 5 }, sky, sun)),
      });
    },
  },
  {
    name: 'dunes',
    title: '沙海',
    tags: '旅行 风景 诗词',
    categories: '山水 极简',
    shows: '沙漠 沙丘 光影',
    mood: '空旷',
    take: dunes({ sunHeight: 11, sunBearing: -72, dust: 1.6 }, 0),
  },
  {
    name: 'dunes-dusk',
    title: '大漠孤烟',
    tags: '旅行 风景 诗词 心情',
    categories: '山水',
    shows: '沙漠 沙丘 黄昏',
    mood: '苍茫',
    take: dunes({ sunHeight: 3, sunBearing: 60, dust: 1.2 }, 700),
  },
  {
    name: 'milky-way',
    title: '星垂平野阔',
    tags: '夜色 晚安 旅行 风景',
    categories: '星空月夜',
    shows: '星星 银河 夜晚 树',
    mood: '浪漫',
    take: (frame) => {
      const random = new Random(2);
      const dark = evenSky([[0, hex('#5d6f7c')], [0.12, hex('#2c3f58')], [0.5, hex('#141f38')], [1, hex('#0c1428')]], 0.55);
      const from: Vector = [0, 2, 0];
      const land = (x: number, z: number) => 0.6 * layers2(x / 20, z / 20, 3) + smooth(-30, -900, z) * 95 * (0.75 + 0.9 * layers2(x / 260 + 4, z / 300, 6));
      const scene = new Scene().add(groundMesh(land, { from, near: 3, far: 1100, angle: 64, columns: 700, rows: 500 }), plain('#20241f'));
      const tree = new Mesh();
      grow(tree, { from: [0, -0.2, 0], along: [0.05, 1, 0], length: 2.4, thickness: 0.14, orders: 5, shoots: 4, crooked: 0.2, rise: 0.4, spread: 0.75, shorter: 0.72 }, random);
      // Asking land for the height at the tree's own x and z keeps it rooted if the terrain
      // changes; the extra 0.1 buries the foot.
      scene.add(tree.finish(), plain('#15140f'), { at: [2.2, land(2.2, -9) - 0.1, -9], size: 1.25 }).finish();
      return photograph(frame, {
        scene, sky: dark, samples: 24, bounces: 1,
        view: stars(dark, { strength: 0.7, share: 0.03, river: [0.82, 0.5, 0.25] }),
        camera: { from, to: [0, 7.2, -10], angle: 62 },
      }, 0);
    },
    print: { stops: -1.7, balance: 0.1, glow: 0.08, colour: 0.8 },
  },
  {
    name: 'crescent',
    title: '月如钩',
    tags: '夜色 心情 城市 诗词',
    categories: '星空月夜 极简',
    shows: '月亮 弯月 枯枝 黄昏',
    mood: '静谧',
    take: (frame) => {
      const random = new Random(19);
      const { sky } = daylight({ sunHeight: -4.5, sunBearing: 10, dust: 1 });
      const tree = new Mesh();
      grow(tree, { from: [1.2, -1.5, 0], along: [-0.45, 1, 0], length: 1.7, thickness: 0.035, orders: 3, shoots: 5, crooked: 0.3, rise: 0.2, spread: 0.7, shorter: 0.6, flat: 0.5 }, random);
      const scene = new Scene().add(tree.finish(), plain('#0c0b10')).finish();
      const direction = towards(17, -5);
      // The twigs grow around z 0 and the camera is at z 7, so focus 7 keeps them sharp. Moving
      // either means changing the focus too.
      return photograph(frame, {
        scene, sky, samples: 32, bounces: 1,
        view: moon(sky, { direction, radius: 0.014, colour: [0.9, 0.85, 0.72], lit: [0.75, -0.45, -0.42] }),
        camera: { from: [0, 0, 7], to: [0, 1.5, 0], angle: 27, lens: 0.02, focus: 7 },
      });
    },
  },
];
