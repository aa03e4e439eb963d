/** Terraces, stone pillars, coloured hills and rivers from above. */
import { airs, mist } from '../light/air';
import { hex } from '../light/colours';
import { blend, bumpy, plain } from '../light/materials';
import { layers2, layers3, noise2, ridges } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, evenSky } from '../light/sky';
import { clamp, mix, smooth, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { clouds } from '../things/clouds';
import { groundMesh, type Ground, upland } from '../things/land';
import { fir, leafy, plant } from '../things/trees';
import { water, Waves } from '../things/waves';

/** Eroded stone pillars with flat tops. */
function pillars(x: number, z: number): number {
  // The result starts at 0, so ground that no pillar reaches stays flat, and taking the maximum
  // makes overlapping pillars merge into the taller one instead of adding up.
  let highest = 0;
  const size = 150;
  const [i, j] = [Math.floor(x / size), Math.floor(z / size)];
  // Each 150-wide cell holds at most one pillar, but a pillar can lean over its cell's edge, so
  // the eight neighbours are searched too. One ring is enough: before noise the widest reach is 58
  // × 1.22 / 0.7, about 101, while a centre two cells away is at least 180 off.
  for (let a = -1; a <= 1; a++) {
    for (let b = -1; b <= 1; b++) {
      // A repeatable draw from 0 to 1, hashed from the absolute cell number and k. Because it
      // keeps no state, a pillar's centre, girth and height come out the same whichever
      // neighbouring cell asks, and the mesh and the planting can query the same ground in any
      // order.
      const chance = (k: number) => Math.abs(Math.sin((i + a) * 91.7 + (j + b) * 217.3 + k * 53.1) * 24634.63) % 1;
      // Leaves roughly a quarter of the cells empty, which opens gaps between the pillars.
      if (chance(1) > 0.74) continue;
      // The centre keeps to the middle 60% of its cell: in cell 0 it falls between 30 and 120, and
      // a draw of 0.5 puts it at 75.
      const [cx, cz] = [(i + a + 0.2 + 0.6 * chance(2)) * size, (j + b + 0.2 + 0.6 * chance(3)) * size];
      // Distance is measured in pillar radii of 24 to 58. Scaling x alone makes the outline oval,
      // and the noise frays it.
      const away = Math.hypot((x - cx) * (0.7 + 0.6 * chance(6)), z - cz) / (24 + 34 * chance(4)) + 0.28 * layers2(x / 26 + a, z / 26, 4);
      // The narrow band from 1.22 down to 0.86 makes a flat top with a steep side. With a radius
      // of 40 and no stretch or noise, the top is level out to 34.4 and the ground is reached at
      // 48.8.
      highest = Math.max(highest, (150 + 190 * chance(5)) * smooth(1.22, 0.86, away) * (1 + 0.05 * layers2(x / 12, z / 12, 2)));
    }
  }
  return highest;
}

/**
 * Every take builds its own scene from fixed seeds, adds all its meshes, calls finish and only
 * then photographs. Where a Random is used, trees and planting draw from the same sequence, so an
 * added or reordered draw changes everything drawn after it.
 */
export const highlands: Shot[] = [
  {
    name: 'tea-hills',
    title: '茶山春早',
    tags: '节气 风景 旅行 美食',
    categories: '田野 茶席 四季',
    shows: '茶园 茶山 春天 绿色 雾',
    mood: '生机',
    width: 1440,
    height: 1080,
    take: (frame) => {
      const random = new Random(6);
      const { sky, sun } = daylight({ sunHeight: 17, sunBearing: 65, dust: 3 });
      // The hill climbs away from the camera, which looks towards falling z: without noise it
      // stands at -19.2 at z = 60 and at 88.8 at z = -240.
      const slope: Ground = (x, z) => 24 - 0.36 * (z + 60) + 26 * layers2(x / 120 + 8, z / 130, 3, 0.3);
      const from: Vector = [0, slope(0, 60) + 17, 60];
      /** Hedges follow the contour lines: 0 between them, 1 on top of them. */
      const hedge = (x: number, z: number) => {
        // One hedge for every 0.95 of height, so steep ground packs the rows closer together.
        // Whole numbers are the gaps: row 12 gives 0, 12.1 gives about 0.56 and 12.5 gives 1. The
        // square root keeps the tops broad and the gaps narrow, and the noise stops the rows from
        // running perfectly even.
        const row = slope(x, z) / 0.95 + 0.1 * noise2(x / 3, z / 3);
        return Math.sqrt(Math.abs(Math.sin(row * Math.PI)));
      };
      // The modelled hedges are full height up to 90 ahead of the camera and gone by 260. The bare
      // slope stays a separate function because the hedges, the camera height and the trees are
      // all measured from it.
      const land: Ground = (x, z) => slope(x, z) + 0.95 * hedge(x, z) * smooth(260, 90, from[2] - z);
      const scene = new Scene().add(groundMesh(land, { from, near: 18, far: 700, angle: 58, columns: 1100, rows: 2200 }), ({ x, z, distance }, surface) => {
        // The painted rows outlast the modelled ones, then settle at an even 0.6 by 330, where
        // stripes this fine would flicker between pixels.
        const back = mix(0.6, hedge(x, z), smooth(330, 120, distance));
        // Cubing darkens the gaps sharply: 0.16 at the bottom, 1 on top, and about 0.34 for the
        // distant 0.6. The fine leaf noise also fades with distance.
        const tuft = (0.16 + 0.84 * back ** 3) * (1 + 0.5 * noise2(x / 0.16, z / 0.16) * smooth(120, 30, distance) + 0.16 * layers2(x / 12, z / 12, 3));
        surface.r = 0.13 * tuft;
        surface.g = 0.23 * tuft;
        surface.b = 0.035 * tuft;
        surface.throughG = 0.02;
      });
      plant(scene, [1, 2, 3].map(() => leafy(random, { leaves: 8, size: 0.06 })), plain('#33481f', { through: '#4a6020', variety: 0.3 }), slope, { from, near: 90, far: 500, angle: 56, count: 46, size: [6, 11] }, random);
      scene.finish();
      return photograph(frame, {
        scene, sky, sun, samples: 22, bounces: 2,
        camera: { from, to: [0, from[1] - 2, 0], angle: 34 },
        air: mist({ thickness: 0.0032, torn: 0.5, size: 140, far: 3000 }, sky, sun),
      });
    },
  },
  {
    name: 'pillars',
    title: '奇峰入云',
    tags: '风景 旅行 国风 诗词',
    categories: '山水 云雾',
    shows: '奇峰 石柱 张家界 云 雾',
    mood: '奇绝',
    take: (frame) => {
      const random = new Random(3);
      const { sky, sun } = daylight({ sunHeight: 12, sunBearing: -60, dust: 2 });
      const from: Vector = [150, 300, 420];
      // Pillars in a wedge before the camera are cut to 60, since at up to about 340 they could
      // block the view from a height of 300. The wedge is 134 wide to either side at the camera's
      // z of 420 and widens as z falls to 40.
      const stones: Ground = (x, z) => (z > 40 && Math.abs(x - 150) < 260 - z * 0.3 ? Math.min(pillars(x, z), 60) : pillars(x, z));
      // Level ground has ny near 1 and stays green; a share of rock takes over as ny drops through
      // 0.6 to 0.3. The noise is squeezed in y, so the patches lie in ledges.
      const scene = new Scene().add(groundMesh(stones, { from, near: 60, far: 2000, angle: 56, columns: 900, rows: 1300 }), blend(plain('#3c4a2a'), bumpy(plain('#7c6a55'), 14, 0.5), ({ x, y, z, ny }) =>
        smooth(0.6, 0.3, ny + 0.25 * layers3(x / 9, y / 4, z / 9, 3))));
      // The height test keeps firs off the valley floor, and also out of the cut wedge, which
      // never rises above 60.
      plant(scene, [0.2, 0.26].map((wide) => fir(random, { wide, tiers: 16 })), plain('#2a3a20', { variety: 0.3 }), stones, { from, near: 90, far: 1100, angle: 50, count: 12000, size: [5, 11], where: (x, z) => stones(x, z) > 120 }, random);
      scene.finish();
      return photograph(frame, {
        scene, sky, sun, samples: 18, bounces: 2,
        camera: { from, to: [150, 252, 0], angle: 38 },
        air: airs(mist({ thickness: 0.00055, blue: 0.5 }, sky, sun), mist({ thickness: 0.009, level: 110, depth: 34, torn: 0.85, size: 190 }, sky, sun)),
      });
    },
  },
  {
    name: 'painted-hills',
    title: '丹霞似锦',
    tags: '旅行 风景 心情',
    categories: '山水',
    shows: '丹霞 彩色 山丘 张掖 红色',
    mood: '绚烂',
    width: 1440,
    height: 1080,
    take: (frame) => {
      const { sky, sun } = daylight({ sunHeight: 24, sunBearing: -50, dust: 2 });
      const land = upland({ seed: 61, width: 3600, height: 420, soft: 0.03, steep: 0.62 });
      const bands = ['#a2563c', '#b3714c', '#c08e62', '#98503a', '#ae6a48', '#a5886a', '#bb8a5c', '#8f4636'].map(hex);
      const from: Vector = [0, land(0, 1300) + 190, 1300];
      // The small roughness is added only to the mesh; the camera height comes from the smooth
      // land.
      const scene = new Scene().add(groundMesh((x, z) => land(x, z) + 2.5 * layers2(x / 14, z / 14, 3), { from, near: 60, far: 3000, angle: 60 }), ({ x, y, z }, surface) => {
        // Layers are 7 thick, tilted by 0.12 along x and bent by slow noise. At y = 100, x = 50
        // without noise, 106 / 7 is 15.14: layer 15, which takes colour 7 and blends towards
        // colour 0.
        const place = (y + 0.12 * x + 14 * layers3(x / 260, y / 260, z / 260, 2)) / 7;
        const at = Math.floor(place);
        // A layer holds its colour for 60% of its thickness and reaches the next one exactly at
        // the boundary, so no hard seam shows.
        const share = smooth(0.6, 1, place - at);
        // The remainder of a negative number is negative in JavaScript, so 8 is added and the
        // remainder taken again: layer -3 becomes 5. Without that, ground below zero would index
        // outside the list. Both 8s must match the number of colours.
        const [one, other] = [bands[((at % 8) + 8) % 8], bands[(((at + 1) % 8) + 8) % 8]];
        const light = 0.9 + 0.22 * layers3(x / 5, y / 2, z / 5, 3);
        surface.r = mix(one[0], other[0], share) * light;
        surface.g = mix(one[1], other[1], share) * light;
        surface.b = mix(one[2], other[2], share) * light;
      }).finish();
      return photograph(frame, {
        scene, sky, sun, samples: 18, bounces: 2,
        camera: { from, to: [0, from[1] - 110, 500], angle: 36 },
        air: airs(mist({ thickness: 0.00009, blue: 0.6 }, sky, sun), clouds({ base: 2500, top: 3000, cover: 0.34, size: 1400, far: 50000, seed: 4 }, sky, sun)),
      });
    },
  },
  {
    name: 'lone-peak',
    title: '一峰独秀',
    tags: '雪山 旅行 早安 风景',
    categories: '山水 湖海',
    shows: '雪山 火山 湖 倒影 日出',
    mood: '圣洁',
    take: (frame) => {
      const random = new Random(2);
      const { sky, sun } = daylight({ sunHeight: 1.5, sunBearing: 100, dust: 1.2 });
      const cone: Ground = (x, z) => {
        // Distance from the peak at (300, -9000), where 1 means 4200 units.
        const away = Math.hypot(x - 300, z + 9000) / 4200;
        const round = Math.atan2(z + 9000, x - 300);
        // The exponential flank is capped near 0.86 to cut off the summit, giving about 2037 at
        // the middle, and the 0.045 brings it down to 0 some 5000 units out. Gullies follow the
        // bearing round the peak; they fade in from 0.02 to 0.2 because bearings crowd together at
        // the centre.
        return 2500 * Math.max(Math.min(Math.exp(-2.6 * away), 0.86 + 0.02 * Math.sin(round * 3)) - 0.045, 0) - 130 * (0.5 - ridges(round * 5, away * 2.2, 4)) * smooth(0.02, 0.2, away) * Math.exp(-2 * away);
      };
      // The far shore lies at -12, under the lake, until about z = -900 and climbs to about 28 by
      // -1500. The inner noise varies only with x, so it shifts the waterline back and forth.
      const near: Ground = (x, z) => -12 + 40 * smooth(-900, -1500, z + 60 * layers2(x / 220, 3, 3)) * (1 + 0.8 * layers2(x / 240, z / 300, 4));
      const from: Vector = [0, 5, 0];
      // The mountain is sunk by 20 so that its level foot lies beneath the water at height 0. The
      // lake needs only a coarse mesh, as its waves come from the material.
      const scene = new Scene()
        .add(groundMesh((x, z) => cone(x, z) - 20, { from, near: 2200, far: 15000, angle: 60, columns: 900, rows: 700 }), blend(plain('#3b3f48'), plain('#f0f2f6'), ({ x, y, z }) =>
          smooth(1050, 1500, y + 420 * layers2(x / 500, z / 500, 4) + 260 * ridges(Math.atan2(z + 9000, x - 300) * 9, 0.3, 3))))
        .add(groundMesh(() => 0, { from, near: 1, far: 2400, angle: 70, columns: 20, rows: 40 }), water('#0c2026', new Waves({ speed: 2.2, bearing: 70, width: 9 }), 0.05))
        .add(groundMesh(near, { from, near: 700, far: 2200, angle: 64, columns: 500, rows: 200 }), plain('#20281f'));
      // Only ground above 1 is planted, which keeps the firs out of the water.
      plant(scene, [fir(random)], plain('#1b2418'), near, { from, near: 850, far: 1700, angle: 40, count: 2600, size: [12, 24], where: (x, z) => near(x, z) > 1 }, random);
      scene.finish();
      return photograph(frame, {
        scene, sky, sun, samples: 18, bounces: 3,
        camera: { from, to: [0, 90, -900], angle: 32 },
        air: airs(mist({ thickness: 0.00004, blue: 1 }, sky), mist({ thickness: 0.0016, level: 3, depth: 18, torn: 0.7, size: 260 }, sky, sun)),
      });
    },
  },
  {
    name: 'river-bends',
    title: '九曲回肠',
    tags: '风景 旅行 诗词 心情',
    categories: '山水 湖海',
    shows: '河 草原 弯曲 夕阳 俯瞰',
    mood: '悠远',
    take: (frame) => {
      const { sky, sun } = daylight({ sunHeight: 3.5, sunBearing: -8, dust: 1.5, sunRadius: 0.01 });
      // The river's middle as an x for each z. The stronger sine fades in between z = 120 and
      // -200, so the wide bends begin beyond the foreground.
      const bed = (z: number) => 190 * Math.sin(z / 115) * smooth(120, -200, z) + 90 * Math.sin(z / 260 + 1);
      const away = (x: number, z: number) => {
        let least = Infinity;
        // The shortest of 29 distances to points on the river, 7 apart in z and up to 98 either
        // way. Using only the sideways distance at the same z would pinch the channel wherever the
        // river runs across the view.
        for (let k = -14; k <= 14; k++) least = Math.min(least, Math.hypot(x - bed(z + k * 7), k * 7));
        return least;
      };
      // The channel floor is at -1.5 and the banks climb between 17 and 27 from the middle, to
      // meadows 1.5 to 8.5 high. The water sheet at 0 lies under everything and shows only where
      // the land dips below it.
      const land: Ground = (x, z) => -1.5 + smooth(17, 27, away(x, z) + 5 * layers2(x / 30, z / 30, 2)) * (3 + 7 * clamp(0.3 + layers2(x / 150, z / 150, 4))) + 420 * smooth(-1800, -4200, z) * (0.6 + layers2(x / 900, z / 900, 4));
      const from: Vector = [0, 190, 420];
      const scene = new Scene()
        .add(groundMesh(land, { from, near: 90, far: 7000, angle: 60, columns: 700, rows: 1000 }), blend(plain('#4d5326'), plain('#7d7136'), ({ x, z }) => smooth(-0.3, 0.4, layers2(x / 60, z / 60, 4))))
        .add(groundMesh(() => 0, { from, near: 60, far: 4500, angle: 64, columns: 20, rows: 40 }), water('#12201f', new Waves({ speed: 2.4, bearing: 60, width: 12 }), 0.05))
        .finish();
      return photograph(frame, {
        scene, sky, sun, samples: 18, bounces: 2,
        camera: { from, to: [0, 118, 130], angle: 46 },
        air: airs(mist({ thickness: 0.00018, blue: 0.4 }, sky, sun), clouds({ base: 2600, top: 3200, cover: 0.36, size: 1500, far: 60000, seed: 9 }, sky, sun)),
      });
    },
  },
  {
    name: 'grass-hills',
    title: '风吹草低',
    tags: '旅行 风景 诗词 早安',
    categories: '田野 天空',
    shows: '草原 山坡 白云 绿色 内蒙古',
    mood: '辽阔',
    take: (frame) => {
      const { sky, sun } = daylight({ sunHeight: 33, sunBearing: -75, dust: 0.9 });
      const land: Ground = (x, z) => 46 * layers2(x / 420 + 2, z / 360, 3, 0.34) + 30 * smooth(-400, -1800, z);
      const from: Vector = [0, land(0, 0) + 26, 0];
      const scene = new Scene().add(groundMesh(land, { from, near: 12, far: 6000, angle: 60, columns: 500, rows: 900 }), ({ x, z, distance }, surface) => {
        // Tuft detail fades out between 40 and 400 from the camera, leaving the broad patches to
        // colour the distance.
        const tuft = 1 + 0.3 * layers2(x / 1.2, z / 1.2, 3) * smooth(400, 40, distance) + 0.22 * layers2(x / 60, z / 60, 4);
        surface.r = 0.135 * tuft;
        surface.g = 0.21 * tuft;
        surface.b = 0.035 * tuft;
      });
      scene.finish();
      return photograph(frame, {
        scene, sky, sun, samples: 18, bounces: 2,
        camera: { from, to: [0, from[1] + 6, -100], angle: 40 },
        air: airs(mist({ thickness: 0.00013, blue: 0.8 }, sky), clouds({ base: 1000, top: 2100, cover: 0.44, size: 900, far: 40000, seed: 11 }, sky, sun)),
      });
    },
  },
  {
    name: 'rain-valley',
    title: '空山新雨后',
    tags: '诗词 国风 风景 书法',
    categories: '云雾 雨天 山水',
    shows: '山 雨 云雾 绿色 山谷',
    mood: '清新',
    width: 1080,
    height: 1080,
    take: (frame) => {
      const random = new Random(19);
      const sky = evenSky([[0, hex('#dde2e0')], [0.5, hex('#c7d0d2')], [1, hex('#a9b5ba')]], 1);
      const land = upland({ seed: 27, width: 2600, height: 620, soft: 0.012, steep: 0.8 });
      const from: Vector = [0, land(0, 1000) + 120, 1000];
      const scene = new Scene().add(groundMesh(land, { from, near: 30, far: 2400, angle: 66, columns: 600, rows: 700 }), plain('#2f4526'));
      plant(scene, [1, 2, 3].map(() => leafy(random, { leaves: 2, size: 0.14 })), plain('#3a5529', { variety: 0.35 }), land, { from, near: 90, far: 1500, angle: 50, count: 14000, size: [12, 24] }, random);
      scene.finish();
      // No sun is passed, so the light comes from the sky alone, and both mists are given only
      // that sky.
      return photograph(frame, {
        scene, sky, samples: 18, bounces: 2,
        camera: { from, to: [0, from[1] - 60, 600], angle: 34 },
        air: airs(mist({ thickness: 0.0006 }, sky), mist({ thickness: 0.0075, level: 120, depth: 65, torn: 1, size: 230 }, sky)),
      });
    },
    print: { stops: 0.2, contrast: 1.3, colour: 1.3 },
  },
];
