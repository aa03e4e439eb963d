/*
 * Makes pictures of open water, a sailing boat and a beach. In the water scenes long swells shape
 * the mesh itself, while short ripples are given to the water material, so the mesh need not be
 * fine enough to hold them. The beach works the other way round: a flat sheet whose sand, water
 * and foam are computed point by point in one material. Scenes are finished before `photograph`
 * receives them with matching sky, light and camera.
 */
import { airs, mist } from '../light/air';
import { hex } from '../light/colours';
import { type Material, plain, straighten } from '../light/materials';
import { Mesh } from '../light/mesh';
import { moon, stars } from '../light/night';
import { layers2, noise2 } from '../light/noise';
import { Scene } from '../light/scene';
import { daylight, type Daylight, evenSky } from '../light/sky';
import { mix, smooth, towards, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { clouds } from '../things/clouds';
import { groundMesh } from '../things/land';
import { ball, sheet } from '../things/vessels';
import { water, Waves } from '../things/waves';

/** The surface of a sea or lake up to the horizon. */
const surface = (height: (x: number, z: number) => number, from: Vector, far = 6000) =>
  groundMesh(height, { from, near: 1.5, far, angle: 62, columns: 600, rows: 1200 });

const openSea = (light: Daylight): Shot['take'] => (frame) => {
  const { sky, sun } = daylight(light);
  // The swell is 90 wide and moves the vertices; the ripples are 7 wide and reach the picture
  // through the material. The second seed keeps the two patterns from being related.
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

/** Wet sand, receding water and foam, seen from above. */
const beach: Material = (spot, surface) => {
  const { x, z } = spot;
  // A wavy coordinate across the shore, on which everything below depends: it is positive on the
  // sand and negative out at sea. The share of x makes the shore run slantwise.
  const line = z * 1.05 + x * 0.32 + 0.55 * layers2(x * 0.55 + 3, z * 0.25, 3);
  const depth = line + 0.2;
  // Reversed edges: sand is fully wet up to 0.1 and dry from 0.75. `sea` likewise grows from 0 at
  // 0.1 to 1 at -2.6.
  const wet = smooth(0.75, 0.1, line);
  const sea = smooth(0.1, -2.6, line);
  const dry = hex('#d9bf98');
  const deep = hex('#1f7f86');
  const shallow = hex('#8fc4b4');
  const grain = 1 + 0.12 * noise2(x * 190, z * 190) + 0.05 * layers2(x * 6, z * 6, 3);
  // Draws a net of foam. Noise is near 0 along winding lines, and `smooth` keeps a band of width
  // `thin` around them; bending u and v with more noise first makes the meshes irregular.
  const lace = (scale: number, thin: number) => {
    const u = x * scale + 0.6 * noise2(x * scale * 0.8, z * scale * 0.8 + 4);
    const v = z * scale * 0.8 + 0.6 * noise2(x * scale * 0.8 + 9, z * scale * 0.8);
    return smooth(thin, 0, Math.abs(noise2(u, v) * 0.8 + 0.3 * noise2(u * 2.1, v * 2.1)));
  };
  // The edge of the wave is a narrow ridge of foam, strongest at depth 0.16, which is line -0.04.
  // `behind` fills the water after it with lace that thins out to nothing at depth -2.3, and
  // `second` is another breaker near line -1.75.
  const front = Math.exp(-(((depth - 0.16) / 0.05) ** 2)) * 1.2;
  const behind = smooth(0.1, -0.05, depth) * smooth(-2.3, -0.1, depth);
  const second = Math.exp(-(((line + 1.75 + 0.2 * noise2(x * 2, 3)) / 0.13) ** 2)) * (0.7 + 0.6 * noise2(x * 5, z * 5));
  // The layers can add up to more than 1, and without the limit the mix below would overshoot the
  // foam's brightness.
  const foam = Math.min(1, front * (0.65 + 0.5 * noise2(x * 24, z * 24)) + behind * (lace(3.2, 0.16) * 0.75 + lace(7.5, 0.14) * 0.4) + second);
  for (const [c, key] of (['r', 'g', 'b'] as const).entries()) {
    const ground = dry[c] * grain * mix(1, 0.55, wet);
    // Sand shows through at the edge, then gives way to the shallow colour by line -0.7 and
    // finally to the deep one. Foam is laid on last so that it covers all three.
    const under = mix(mix(ground, shallow[c], smooth(0.12, -0.7, line)), deep[c], sea);
    surface[key] = mix(under, 0.88, foam);
  }
  surface.shine = 0.02 * wet;
  surface.roughness = 0.3;
  const rough = 0.05 + 0.25 * foam;
  // Foam is rougher than water, 0.3 against 0.05. The offset of 7 gives the two directions
  // separate noise; otherwise the normals would tilt along a single diagonal.
  spot.nx += rough * noise2(x * 16, z * 16);
  spot.nz += rough * noise2(x * 16 + 7, z * 16);
  straighten(spot);
};

export const sea: Shot[] = [
  {
    name: 'sea-dusk',
    title: '落日熔金',
    tags: '海边 心情 晚安 诗词',
    categories: '湖海',
    shows: '海 日落 云 浪',
    mood: '温暖',
    take: openSea({ sunHeight: 3.2, sunBearing: 5, dust: 0.8, sunRadius: 0.009 }),
  },
  {
    name: 'sea-noon',
    title: '海天一色',
    tags: '海边 旅行 早安',
    categories: '湖海 天空',
    shows: '海 蓝天 白云',
    mood: '明朗',
    take: openSea({ sunHeight: 42, sunBearing: 120, dust: 0.8 }),
  },
  {
    name: 'moon-sea',
    title: '海上生明月',
    tags: '海边 夜色 诗词 晚安',
    categories: '星空月夜 湖海',
    shows: '月亮 海 夜晚 云',
    mood: '思念',
    take: (frame) => {
      const dark = evenSky([[0, hex('#4a566c')], [0.25, hex('#2a364e')], [1, hex('#141c2c')]], 0.5);
      const direction = towards(9, 0);
      // Clouds, sea and disc use the same direction, so the glitter on the water lies under the
      // visible moon at bearing 0.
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
    name: 'sail',
    title: '孤帆远影',
    tags: '海边 旅行 风景 诗词',
    categories: '湖海',
    shows: '帆船 海 日落',
    mood: '自由',
    take: (frame) => {
      const { sky, sun } = daylight({ sunHeight: 2.5, sunBearing: -24, dust: 1.2, sunRadius: 0.01 });
      const swell = new Waves({ speed: 4, bearing: 200, width: 70, seed: 3 });
      const ripples = new Waves({ speed: 3, bearing: 170, width: 7, seed: 6 });
      const from: Vector = [0, 7, 0];
      const scene = new Scene().add(groundMesh((x, z) => swell.at(x, z), { from, near: 4, far: 9000, angle: 50, columns: 600, rows: 1100 }), water('#10303c', ripples, 0.45));
      // Corners go around the sail: lower left, lower right, upper right, upper left. Points are
      // blended between them, and the belly is deepest halfway across, about 0.9 at mid-height,
      // and 0 at both side edges.
      const sail = (points: [number, number][]) => new Mesh().cloth(10, 14, (u, v) => {
        const [a, b, c, d] = points;
        const low = [mix(a[0], b[0], u), mix(a[1], b[1], u)];
        const high = [mix(d[0], c[0], u), mix(d[1], c[1], u)];
        return [mix(low[0], high[0], v), mix(low[1], high[1], v), 0.9 * Math.sin(u * Math.PI) * Math.sin(v * 2.6 + 0.3)];
      }).finish();
      const cloth = plain('#4a2f24', { through: '#a86038' });
      // Sails and hull are modelled around a common origin and share this placement, so the boat
      // stays in one piece when it is moved or turned.
      const stand = { at: [13, 0, -150] as Vector, size: 1.15, turn: 0.3 };
      scene.add(sail([[-4.4, 2], [0, 1.7], [0.6, 11.5], [-3.4, 10]]), cloth, stand).add(sail([[0.7, 1.8], [4.6, 2.4], [3.5, 8.2], [0.9, 9.4]]), cloth, stand);
      // Stretches a ball into a hull 12.8 long. The upper half is pressed flat and rises by 0.25
      // towards the ends, the factor 1 - x ** 4 draws the ends to a point, and the keel lies at
      // -0.1, just under the level of y 0.
      const hull = ball(([x, y, z]) => [x * 6.4, (y < 0 ? y * 1 : 0.25 * x * x + y * 0.2) + 0.9, z * 1.4 * (1 - x ** 4)], 24);
      scene.add(hull, plain('#20160f'), stand).finish();
      return photograph(frame, {
        scene, sky, sun, samples: 32, bounces: 2,
        camera: { from, to: [0, 12.5, -100], angle: 30 },
        air: airs(mist({ thickness: 0.0001 }, sky, sun), clouds({ base: 3500, top: 3900, cover: 0.38, size: 2000, far: 70000, seed: 12 }, sky, sun)),
      });
    },
  },
  {
    name: 'beach',
    title: '潮生潮落',
    tags: '海边 旅行 早安 心情',
    categories: '湖海',
    shows: '沙滩 海浪 夏天',
    mood: '清爽',
    width: 1080,
    height: 1080,
    take: (frame) => {
      const { sky, sun } = daylight({ sunHeight: 38, sunBearing: 150, dust: 1 });
      const scene = new Scene().add(sheet([-6, 0, -6], [12, 0, 0], [0, 0, 12]), beach).finish();
      // The camera looks almost straight down. The 0.01 in z keeps the line of sight from being
      // exactly vertical, where an upward axis could not tell which way the picture is turned.
      return photograph(frame, { scene, sky, sun, samples: 16, bounces: 2, camera: { from: [0, 6, 0.01], to: [0, 0, 0], angle: 32 } }, 0.5);
    },
    print: { stops: 0.6 },
  },
];
