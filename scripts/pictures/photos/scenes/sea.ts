/*
 * Renders wide water: open sea in two lights and under the moon, a lake at two times of day, a
 * river among steep hills and a lone boat. openSea and lake take only a light and return a
 * finished take, so their variants share geometry and camera. On the sea, long swell shapes the
 * mesh and short ripples belong to the water material; elsewhere the water is a flat sheet at
 * height 0, and a shore appears where a land mesh rises through it. Sky and sun are made first
 * because the air is built from them.
 */
import { airs, mist } from '../light/air';
import { hex } from '../light/colours';
import { plain } from '../light/materials';
import { layers2 } from '../light/noise';
import { moon, stars } from '../light/night';
import { Scene } from '../light/scene';
import { type Daylight, daylight, evenSky } from '../light/sky';
import { smooth, towards, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { boat } from '../things/boats';
import { clouds } from '../things/clouds';
import { groundMesh, upland } from '../things/land';
import { Waves, water } from '../things/waves';

/** The surface of a sea or lake as far as one sees. */
const surface = (height: (x: number, z: number) => number, from: Vector, far = 6000) =>
  groundMesh(height, { from, near: 1.5, far, angle: 62, columns: 600, rows: 1200 });

/** Tower-like hills, as rain leaves them where the rock is chalk. */
function towers(x: number, z: number): number {
  // The ground is divided into cells of 420 with at most one tower each, and the highest value
  // among the nine cells around the point wins. Taking the maximum instead of a sum keeps
  // overlapping towers from piling up; with no tower near, the result is 0.
  let highest = 0;
  const size = 420;
  const [i, j] = [Math.floor(x / size), Math.floor(z / size)];
  for (let a = -1; a <= 1; a++) {
    for (let b = -1; b <= 1; b++) {
      // A fixed scramble of cell and k into 0 to 1. Points that look at the same cell from
      // different sides must get the same tower, so a random generator wouldn't do here. Each k
      // stands for one property.
      const chance = (k: number) => Math.abs(Math.sin((i + a) * 127.1 + (j + b) * 311.7 + k * 74.7) * 43758.5453) % 1;
      // Leaves roughly 28 percent of the cells empty.
      if (chance(1) > 0.72) continue;
      // The centre stays between 0.2 and 0.8 of its cell. A tower two cells off is thus at least
      // 504 away, where even the widest and tallest adds only about 0.4 before the noise; larger
      // widths or smaller cells would need more neighbours, or cliffs would be cut off.
      const cx = (i + a + 0.2 + 0.6 * chance(2)) * size;
      const cz = (j + b + 0.2 + 0.6 * chance(3)) * size;
      const wide = 95 + 105 * chance(4);
      const away = Math.hypot((x - cx) * (0.8 + 0.5 * chance(6)), z - cz) / wide + 0.16 * layers2(x / 80, z / 80, 3);
      // The noise can push away below zero, and a negative number to the power 2.6 is NaN, hence
      // the inner maximum. The curve gives a broad top and steep sides: 83 percent of the height
      // at 0.5, 33 at 1 and 4 at 1.5.
      highest = Math.max(highest, (150 + 210 * chance(5)) * Math.exp(-(Math.max(away, 0) ** 2.6) * 1.1));
    }
  }
  return highest;
}

const openSea = (light: Daylight): Shot['take'] => (frame) => {
  const { sky, sun } = daylight(light);
  const swell = new Waves({ speed: 5, bearing: 200, width: 90 });
  const ripples = new Waves({ speed: 3, bearing: 170, width: 7, seed: 4 });
  const from: Vector = [0, 5, 0];
  const scene = new Scene().add(surface((x, z) => swell.at(x, z), from), water('#0a2a33', ripples, 0.6)).finish();
  return photograph(frame, {
    scene, sky, sun, samples: 32, bounces: 2,
    camera: { from, to: [0, 5.3, -10], angle: 34 },
    air: clouds({ base: 3000, top: 3500, cover: 0.42, size: 1500, far: 60000, seed: 3 }, sky, sun),
  });
};

const lake = (light: Daylight): Shot['take'] => (frame) => {
  const { sky, sun } = daylight(light);
  const land = upland({ seed: 5, width: 6000, height: 560, lift: (_x, z) => smooth(0.5, 0.3, z) });
  // Sinking the land by 25 makes the lake: before the noise, land must be higher than about 23 to
  // stand above the water at 0. The fine noise makes the shoreline ragged.
  const shore = (x: number, z: number) => land(x, z) * 1.1 - 25 + 9 * layers2(x / 14, z / 14, 3);
  const ripples = new Waves({ speed: 2.2, bearing: 60, width: 9 });
  const from: Vector = [0, 5, 2100];
  const scene = new Scene()
    .add(groundMesh(shore, { from, near: 300, far: 5000, angle: 66 }), plain('#3d4a2c'))
    .add(groundMesh(() => 0, { from, near: 1, far: 6000, angle: 70, columns: 20, rows: 40 }), water('#0b2320', ripples, 0.1))
    .finish();
  // Two mists are combined: a thin one for the distance, and a thicker, torn one given a level of
  // 4, near the water.
  return photograph(frame, {
    scene, sky, sun, samples: 24, bounces: 3,
    camera: { from, to: [0, 150, 0], angle: 34 },
    air: airs(mist({ thickness: 0.00016, blue: 0.8 }, sky, sun), mist({ thickness: 0.0012, level: 4, depth: 22, torn: 0.8, size: 250 }, sky, sun)),
  });
};

export const sea: Shot[] = [
  {
    name: 'sea-dusk',
    title: '落日熔金',
    tags: '海边 心情 晚安 诗词',
    take: openSea({ sunHeight: 3.2, sunBearing: 5, dust: 0.8, sunRadius: 0.009 }),
  },
  {
    name: 'sea-noon',
    title: '海天一色',
    take: openSea({ sunHeight: 42, sunBearing: 120, dust: 0.8 }),
  },
  {
    name: 'moon-sea',
    title: '海上生明月',
    tags: '海边 夜色 诗词 晚安',
    take: (frame) => {
      const dark = evenSky([[0, hex('#4a566c')], [0.25, hex('#2a364e')], [1, hex('#141c2c')]], 0.5);
      // The moon's disc and the light both use this direction, so the glitter on the water lies
      // under the moon. The disc and stars go only into view; the light itself comes from sun.
      const direction = towards(9, 0);
      const sun = { direction, colour: [0.16, 0.15, 0.125] as Vector, radius: 0.022 };
      const swell = new Waves({ speed: 4.5, bearing: 190, width: 90, seed: 7 });
      const ripples = new Waves({ speed: 3, bearing: 170, width: 7, seed: 5 });
      const from: Vector = [0, 6, 0];
      const scene = new Scene().add(surface((x, z) => swell.at(x, z), from), water('#06131f', ripples, 0.35)).finish();
      return photograph(frame, {
        scene, sky: dark, sun, samples: 32, bounces: 2,
        view: moon(stars(dark, { strength: 0.12 }), { direction, radius: 0.028, colour: [0.9, 0.82, 0.68] }),
        camera: { from, to: [0, 6.8, -10], angle: 36 },
        air: clouds({ base: 3000, top: 3350, cover: 0.36, size: 1600, far: 50000, seed: 8 }, dark, sun),
      });
    },
    print: { stops: -0.6, balance: 0.2, colour: 0.8 },
  },
  {
    name: 'lake-morning',
    title: '湖光如镜',
    tags: '风景 早安 旅行 诗词',
    take: lake({ sunHeight: 12, sunBearing: 75, dust: 0.8 }),
  },
  {
    name: 'lake-dusk',
    title: '暮色四合',
    take: lake({ sunHeight: -2.5, sunBearing: 15, dust: 1 }),
  },
  {
    name: 'river-hills',
    title: '江作青罗带',
    tags: '风景 旅行 国风 诗词',
    take: (frame) => {
      const { sky, sun } = daylight({ sunHeight: 14, sunBearing: 40, dust: 3 });
      // The river's middle swings 110 to either side. Up to 70 from it the bed is at -6, and from
      // 150 on the ground is at about 3 plus towers and noise, so towers can't rise in the stream.
      const bank = (x: number, z: number) => {
        const river = 110 * Math.sin((900 - z) / 330);
        const dry = smooth(70, 150, Math.abs(x - river));
        return -6 + dry * (9 + towers(x, z) + 7 * layers2(x / 15, z / 15, 3));
      };
      const ripples = new Waves({ speed: 2.2, bearing: 20, width: 8 });
      const from: Vector = [0, 7, 900];
      const scene = new Scene()
        .add(groundMesh(bank, { from, near: 20, far: 5000, angle: 66 }), plain('#34452c'))
        .add(groundMesh(() => 0, { from, near: 1, far: 6000, angle: 70, columns: 20, rows: 40 }), water('#10302a', ripples, 0.13));
      // At z = 850 the river's middle is near x = 17, so the boat at -3 floats well inside the 70.
      // A new place needs the same check.
      boat(scene, { at: [-3, 0, 850], turn: 0.4 }, { boatman: true });
      scene.finish();
      return photograph(frame, {
        scene, sky, sun, samples: 24, bounces: 3,
        camera: { from, to: [12, 62, 500], angle: 42 },
        air: airs(mist({ thickness: 0.0007, blue: 0.6 }, sky, sun), mist({ thickness: 0.0011, level: 20, depth: 50, torn: 0.7, size: 300 }, sky, sun)),
      });
    },
  },
  {
    name: 'lone-boat',
    title: '野渡无人舟自横',
    tags: '风景 诗词 心情 国风',
    take: (frame) => {
      const sky = evenSky([[0, hex('#dfe3e2')], [0.35, hex('#c6cfd2')], [1, hex('#a9b6bd')]], 1);
      const ripples = new Waves({ speed: 2, bearing: 80, width: 8 });
      const from: Vector = [0, 3.2, 20];
      const scene = new Scene().add(groundMesh(() => 0, { from, near: 1, far: 3000, angle: 70, columns: 20, rows: 40 }), water('#26332f', ripples, 0.09));
      boat(scene, { at: [1.6, 0, -4], turn: 0.5 });
      // The far shore stays near -12, hidden under the water, up to z = -260 and reaches about 12
      // by z = -420 where the noise is zero.
      const far = (x: number, z: number) => -12 + 34 * smooth(-260, -420, z) * (0.7 + 0.7 * layers2(x / 130 + 3, z / 200, 5)) + 3 * layers2(x / 6, z / 6, 2);
      scene.add(groundMesh(far, { from, near: 200, far: 700, angle: 66, columns: 600, rows: 200 }), plain('#2c3830')).finish();
      // No sun is passed here: the light comes from the grey sky alone, and the mist is likewise
      // built from the sky only.
      return photograph(frame, {
        scene, sky, samples: 32, bounces: 3,
        camera: { from, to: [0, 4.4, 0], angle: 34 },
        air: mist({ thickness: 0.0045, torn: 0.4, size: 60, far: 900 }, sky),
      });
    },
    print: { stops: 0.5 },
  },
];
