/*
 * Builds water landscapes as a list of shots, whose take functions each set up sky, ground, water
 * and mist and hand them to photograph. Land is a height function of x and z, while water is a
 * flat mesh at height 0, so a shoreline appears wherever the land crosses 0. The viewpoint goes
 * both to the ground meshes and to the camera, and the two have to move together. Everything must
 * be added to a scene before finish is called, and photograph comes after that.
 */
import { airs, mist } from '../light/air';
import { hex } from '../light/colours';
import { plain } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { layers2 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, type Daylight, evenSky } from '../light/sky';
import { add, scale, smooth, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { boat } from '../things/boats';
import { groundMesh, upland } from '../things/land';
import { blade, grass } from '../things/plants';
import { water, Waves } from '../things/waves';

/** Steep karst hills. */
function towers(x: number, z: number): number {
  let highest = 0;
  const size = 420;
  const [i, j] = [Math.floor(x / size), Math.floor(z / size)];
  // Looks at the point's own cell and its eight neighbours, since a hill can spread over a cell
  // border. A centre two cells off is at least 1.2 * 420 = 504 away, where even the widest and
  // tallest hill adds less than half a unit before the noise. Wider hills would need a larger
  // search.
  for (let a = -1; a <= 1; a++) {
    for (let b = -1; b <= 1; b++) {
      // Hashes the cell and k to a number from 0 up to 1, so a hill keeps its place and shape
      // whichever point asks for it. Each k stands for one property, and about 28% of cells get no
      // hill.
      const chance = (k: number) => Math.abs(Math.sin((i + a) * 127.1 + (j + b) * 311.7 + k * 74.7) * 43758.5453) % 1;
      if (chance(1) > 0.72) continue;
      const cx = (i + a + 0.2 + 0.6 * chance(2)) * size;
      const cz = (j + b + 0.2 + 0.6 * chance(3)) * size;
      const wide = 95 + 105 * chance(4);
      const away = Math.hypot((x - cx) * (0.8 + 0.5 * chance(6)), z - cz) / wide + 0.16 * layers2(x / 80, z / 80, 3);
      // Clamps away at 0 because the noise may push it below, and a negative number to the power
      // 2.6 is NaN, which Math.max would pass on. Taking the highest hill, not the sum, keeps
      // neighbours separate and steep.
      highest = Math.max(highest, (150 + 210 * chance(5)) * Math.exp(-(Math.max(away, 0) ** 2.6) * 1.1));
    }
  }
  return highest;
}

const lake = (light: Daylight): Shot['take'] => (frame) => {
  const { sky, sun } = daylight(light);
  const land = upland({ seed: 5, width: 6000, height: 560, lift: (_x, z) => smooth(0.5, 0.3, z) });
  // Sinks the land by 25, so ground lower than about 23 in upland (25 / 1.1) ends up under the
  // water. The fine noise frays the shoreline.
  const shore = (x: number, z: number) => land(x, z) * 1.1 - 25 + 9 * layers2(x / 14, z / 14, 3);
  const ripples = new Waves({ speed: 2.2, bearing: 60, width: 9 });
  const from: Vector = [0, 5, 2100];
  const scene = new Scene()
    .add(groundMesh(shore, { from, near: 300, far: 5000, angle: 66 }), plain('#3d4a2c'))
    .add(groundMesh(() => 0, { from, near: 1, far: 6000, angle: 70, columns: 20, rows: 40 }), water('#0b2320', ripples, 0.1))
    .finish();
  return photograph(frame, {
    scene, sky, sun, samples: 24, bounces: 3,
    camera: { from, to: [0, 150, 0], angle: 34 },
    air: airs(mist({ thickness: 0.00016, blue: 0.8 }, sky, sun), mist({ thickness: 0.0012, level: 4, depth: 22, torn: 0.8, size: 250 }, sky, sun)),
  });
};

/**
 * Calling lake here only stores the light; its scene is built when take runs.
 */
export const lakes: Shot[] = [
  {
    name: 'lake-morning',
    title: '湖光如镜',
    tags: '风景 早安 旅行 诗词',
    categories: '湖海 山水',
    shows: '湖 山 清晨 倒影',
    mood: '宁静',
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
    categories: '山水 云雾',
    shows: '江 山 船 桂林 雾',
    mood: '悠远',
    take: (frame) => {
      const { sky, sun } = daylight({ sunHeight: 14, sunBearing: 40, dust: 3 });
      // The river winds around x = 0 and passes the camera at z = 900 exactly there. Within 70 of
      // its middle dry is 0 and the bed lies at -6; beyond 150 the bank is in full. Hills and
      // noise are multiplied by dry, so neither can rise in the channel. At the boat's z of 850
      // the middle is at x = 17, which leaves the boat at -3 well inside.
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
    categories: '湖海 极简 云雾',
    shows: '船 湖 雾',
    mood: '孤独',
    take: (frame) => {
      const sky = evenSky([[0, hex('#dfe3e2')], [0.35, hex('#c6cfd2')], [1, hex('#a9b6bd')]], 1);
      const ripples = new Waves({ speed: 2, bearing: 80, width: 8 });
      const from: Vector = [0, 3.2, 20];
      const scene = new Scene().add(groundMesh(() => 0, { from, near: 1, far: 3000, angle: 70, columns: 20, rows: 40 }), water('#26332f', ripples, 0.09));
      boat(scene, { at: [1.6, 0, -4], turn: 0.5 });
      // The far bank stays under water until z = -260 and climbs to about 12 by -420, before
      // noise. Its mesh starts 200 from the camera, so the fine grid is spent where land can show.
      const far = (x: number, z: number) => -12 + 34 * smooth(-260, -420, z) * (0.7 + 0.7 * layers2(x / 130 + 3, z / 200, 5)) + 3 * layers2(x / 6, z / 6, 2);
      scene.add(groundMesh(far, { from, near: 200, far: 700, angle: 66, columns: 600, rows: 200 }), plain('#2c3830')).finish();
      return photograph(frame, {
        scene, sky, samples: 32, bounces: 3,
        camera: { from, to: [0, 4.4, 0], angle: 34 },
        air: mist({ thickness: 0.0045, torn: 0.4, size: 60, far: 900 }, sky),
      });
    },
    print: { stops: 0.5 },
  },
  {
    name: 'reeds',
    title: '蒹葭苍苍',
    tags: '国风 节气 诗词 风景',
    categories: '湖海 花木 四季',
    shows: '芦苇 湖 秋天 夕阳',
    mood: '秋意',
    take: (frame) => {
      // All draws come from this one seeded source in order, so an extra draw anywhere changes
      // every reed after it.
      const random = new Random(22);
      const { sky, sun } = daylight({ sunHeight: 4, sunBearing: -14, dust: 1.6, sunRadius: 0.012 });
      const ripples = new Waves({ speed: 2, bearing: 80, width: 6 });
      const from: Vector = [0, 1.25, 3.4];
      const scene = new Scene().add(groundMesh(() => 0, { from, near: 0.5, far: 2500, angle: 70, columns: 20, rows: 40 }), water('#1a2420', ripples, 0.1));
      const hills = (x: number, z: number) => -8 + 50 * smooth(-500, -900, z) * (0.8 + 0.8 * layers2(x / 300 + 1, z / 300, 5));
      scene.add(groundMesh(hills, { from, near: 400, far: 1500, angle: 70, columns: 500, rows: 100 }), plain('#3b3f3a'));
      const stems = Array.from({ length: 8 }, () => {
        const mesh = new Mesh();
        const bend = random.between(0.1, 0.35);
        const at = (y: number): Vector => [bend * y * y * 0.35, y, 0];
        tube(mesh, [0, 0.5, 1, 1.4, 1.8].map(at), (share) => 0.005 * (1.2 - share), 5);
        for (let i = 0; i < 5; i++) {
          const y = random.between(0.2, 1.2);
          const leaf = blade({ length: random.between(0.4, 0.8), width: 0.018, bend: random.between(0.7, 1.8), belly: 0.2 });
          const [c, s] = [Math.cos(i * 2.1), Math.sin(i * 2.1)];
          // Turns the leaf about the upright axis and moves it onto the bent stalk at height y.
          // Steps of 2.1 radians are about 120 degrees, so the fourth leaf points almost the same
          // way as the first.
          mesh.include(leaf, ([px, py, pz]) => add(at(y), [px * c + pz * s, py, pz * c - px * s]), () => [0.4, 0.5]);
        }
        return mesh.finish();
      });
      const plumes = Array.from({ length: 5 }, () => {
        const mesh = new Mesh();
        for (let i = 0; i < 260; i++) {
          const y = random.next() * 0.34;
          // Hairs get shorter towards the top of the plume, from 0.0955 at y = 0 to 0.036 at y =
          // 0.34.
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
        // Puts about two thirds of the reeds on the right and leaves the middle open. The gap
        // widens away from the camera at z = 3.4: the nearest x is 0.35 at z = 1.2 and 0.77 at z =
        // -3.8.
        const x = (random.next() < 0.68 ? 1 : -1) * random.between(0.28, 1.1) * (0.6 + (3.4 - z) * 0.3);
        const kind = Math.floor(random.next() * 8);
        const size = random.between(0.75, 1.15);
        const stand = { at: [x, -0.1, z] as Vector, size, turn: random.spread() * 0.5, up: [random.spread() * 0.08, 1, random.spread() * 0.08] as Vector };
        scene.add(stems[kind], straw, stand);
        // Reads one point of the stalk's last ring: ring 4, with 6 points a ring and 3 numbers a
        // point. This holds only while the stalk goes into the mesh before the leaves and keeps
        // its five path points and five sides.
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
