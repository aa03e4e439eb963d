/** Skies by day, and what flies in them. */
import { airs, mist } from '../light/air';
import { hex } from '../light/colours';
import { bumpy, glowing, plain } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { layers2, noise2 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, evenSky, type Sky } from '../light/sky';
import { add, dot, mix, scale, smooth, towards, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { birds } from '../things/birds';
import { clouds } from '../things/clouds';
import { groundMesh, type Ground } from '../things/land';
import { grass, turf } from '../things/plants';
import { fir, leafy, plant } from '../things/trees';
import { ball, block, turned } from '../things/vessels';

/** Thin high clouds, drawn directly on the sky. */
const veils = (sky: Sky, light: Vector, { size = 1, torn = 0.5, strength = 1, seed = 0 } = {}): Sky => (dx, dy, dz, out) => {
  // The underlying sky fills out first; the veil is then mixed over those values in place.
  sky(dx, dy, dz, out);
  // Directions near or below the horizon keep the plain sky. This also keeps dy away from zero for
  // the divisions that follow.
  if (dy < 0.02) return;
  // Extends the view direction to a flat layer at height 1, so the pattern crowds together towards
  // the horizon as real cloud does. With size 1, dx = 0.5 lands at x = 1 for dy = 0.5 but at 10
  // for dy = 0.05.
  const [x, z] = [(dx / dy) * size + seed, (dz / dy) * size];
  const bend = layers2(x * 0.35, z * 0.35, 3);
  // The slow noise in bend shifts the lookup so that streaks curl. z is scaled almost three times
  // as much as x, which draws the streaks out along x.
  const fleece = layers2(x * 1.1 + bend * 1.3, z * 3.1 + bend * 2, 5, 0.58);
  const ripples = 0.5 + 0.5 * noise2(x * 5 + bend * 5, z * 9 + bend * 8);
  // With torn at 0 the ripples have no effect, and at 1 they apply in full. The last factor grows
  // from 0 at dy = 0.02, the same height as the early return above, so the veil fades out without
  // a visible edge.
  const share = strength * smooth(-0.12, 0.55, fleece + 0.35 * bend) * mix(1, ripples, torn) * smooth(0.02, 0.16, dy);
  for (let c = 0; c < 3; c++) out[c] = mix(out[c], light[c], Math.min(share, 0.95));
};

/** A rainbow opposite the sun, with its fainter secondary bow. */
const rainbow = (sky: Sky, sun: Vector, strength: number): Sky => (dx, dy, dz, out) => {
  sky(dx, dy, dz, out);
  // The angle in degrees from the point opposite the sun; both directions must have unit length.
  // Rounding can push the dot product just past 1, and without the clamp Math.acos would then give
  // NaN.
  const angle = (Math.acos(Math.min(1, Math.max(-1, -dot([dx, dy, dz], sun)))) * 180) / Math.PI;
  // place runs from 0 at the blue edge to 1 at the red edge. The second bow lists its larger angle
  // first, which reverses its colours: red peaks at about 42.4 degrees in the main bow, on the
  // outside, and at about 50.5 in the other, on the inside.
  for (const [first, last, share] of [[40.2, 42.6, 1], [53.6, 50.2, 0.3]]) {
    const place = (angle - first) / (last - first);
    // Past these limits the colour bands have faded to a few hundredths or less, so the work is
    // skipped. It has to be continue, as the other bow may still apply.
    if (place < -0.4 || place > 1.4) continue;
    const band = (middle: number) => Math.exp(-(((place - middle) / 0.24) ** 2)) * strength * share;
    // The small second band adds a little red at the blue edge, which turns it violet.
    out[0] += band(0.9) + 0.25 * band(0.05);
    out[1] += 0.85 * band(0.52);
    out[2] += band(0.12);
  }
  // The sky inside the main bow is brightened, by nothing at the centre and by up to 12% near 40
  // degrees.
  if (angle < 40) for (let c = 0; c < 3; c++) out[c] *= 1 + 0.12 * smooth(0, 40, angle);
};

/**
 * In each take, scene.finish() follows the last addition and comes before photograph. Where trees
 * or the cabin stand on uneven ground, their height is asked of the same function that shaped the
 * mesh.
 */
export const heavens: Shot[] = [
  {
    name: 'pink-clouds',
    title: '云想衣裳',
    tags: '心情 晚安 风景 诗词',
    categories: '天空',
    shows: '粉色 云 晚霞 天空',
    mood: '浪漫',
    take: (frame) => {
      const { sky } = daylight({ sunHeight: -2, sunBearing: 20, dust: 1.4 });
      const glow: Vector = [0.62, 0.3, 0.3];
      const probe = new Float64Array(3);
      // Samples the sky low in front of the camera. Its brightest channel sets the strength of the
      // clouds below, so they keep pace with the sky if the sun's settings change: a brightness of
      // 1 gives them a red of 0.62 * 4 = 2.48.
      sky(0, 0.3, -0.95, probe);
      const bright = Math.max(...probe);
      const scene = new Scene().add(groundMesh((x, z) => -20 + 200 * smooth(-2500, -5000, z) * (0.5 + 0.8 * layers2(x / 900, z / 900, 5)), { from: [0, 0, 0], near: 60, far: 6000, angle: 60, columns: 400, rows: 80 }), plain('#1a1520')).finish();
      return photograph(frame, { scene, sky: veils(sky, scale(glow, bright * 4), { size: 1.3, torn: 0.75, seed: 4 }), samples: 16, bounces: 1, camera: { from: [0, 0, 0], to: [0, 0.55, -1], angle: 62 } });
    },
    print: { balance: 0.3 },
  },
  {
    name: 'storm',
    title: '山雨欲来',
    tags: '诗词 心情 旅行 风景',
    categories: '天空 雨天 田野',
    shows: '乌云 暴雨 草原 麦田',
    mood: '激荡',
    width: 1440,
    height: 1080,
    take: (frame) => {
      // Only the sun is taken from daylight; the sky itself is the overcast one on the next line.
      const { sun } = daylight({ sunHeight: 9, sunBearing: 165, dust: 1.6 });
      const dark = evenSky([[0, hex('#8f989c')], [0.15, hex('#5d6a74')], [1, hex('#3d4854')]], 0.9);
      const from: Vector = [0, 3, 0];
      const land: Ground = (x, z) => 3 * layers2(x / 90, z / 90, 2) + smooth(-300, -1800, z) * 40 * (1 + layers2(x / 400, z / 500, 3));
      const scene = new Scene().add(groundMesh(land, { from, near: 2, far: 4000, angle: 76, columns: 400, rows: 600 }), ({ x, z }, surface) => {
        // One factor multiplies all three channels, so gusts change how bright the field is but
        // not its hue. The slow noise is stretched along z, and the fine noise adds grain.
        const wind = 1 + 0.3 * layers2(x / 9, z / 22, 3) + 0.3 * noise2(x * 3, z * 3);
        surface.r = 0.4 * wind;
        surface.g = 0.31 * wind;
        surface.b = 0.1 * wind;
      });
      // The tree is sunk 0.3 into the ground so that no gap shows under the trunk on a slope.
      scene.add(leafy(new Random(21), { leaves: 9, size: 0.06, spread: 0.7 }), plain('#4a5a24', { through: '#5a6a24' }), { at: [20, land(20, -85) - 0.3, -85], size: 13 }).finish();
      // The sun is dimmed to 0.55 for the land and to 0.06 for the clouds. Spreading it into new
      // objects keeps the two strengths independent and the original unchanged.
      return photograph(frame, {
        scene, sky: dark, sun: { ...sun, colour: scale(sun.colour, 0.55) }, samples: 16, bounces: 2,
        camera: { from, to: [0, 13, -50], angle: 38 },
        air: airs(mist({ thickness: 0.0002, far: 5000 }, dark), clouds({ base: 700, top: 1400, cover: 0.85, size: 900, far: 14000, seed: 23, thickness: 0.006 }, dark, { ...sun, colour: scale(sun.colour, 0.06) })),
      });
    },
    print: { stops: -0.3, contrast: 1.1 },
  },
  {
    name: 'rainbow',
    title: '雨霁虹桥',
    tags: '心情 早安 旅行 风景',
    categories: '天空 雨天 田野',
    shows: '彩虹 雨后 草地 绿色',
    mood: '希望',
    take: (frame) => {
      const random = new Random(5);
      const { sun } = daylight({ sunHeight: 14, sunBearing: 172, dust: 1.2 });
      const grey = evenSky([[0, hex('#a9b5bd')], [0.2, hex('#7d8d9a')], [1, hex('#5a6d80')]], 0.9);
      const from: Vector = [0, 5, 0];
      const land: Ground = (x, z) => 5 * layers2(x / 110 + 1, z / 110, 3) + smooth(-200, -1400, z) * 60 * (0.8 + layers2(x / 300, z / 400, 4));
      const scene = new Scene().add(groundMesh(land, { from, near: 2, far: 2600, angle: 76, columns: 400, rows: 600 }), ({ x, z }, surface) => {
        const tuft = 1 + 0.25 * noise2(x * 2.6, z * 2.6) + 0.3 * layers2(x / 40, z / 60, 3);
        surface.r = 0.14 * tuft;
        surface.g = 0.23 * tuft;
        surface.b = 0.04 * tuft;
      });
      plant(scene, [leafy(random), leafy(random, { size: 0.07 })], plain('#35501f', { through: '#5a7a26', variety: 0.3 }), land, { from, near: 90, far: 700, angle: 70, count: 130, size: [7, 14] }, random);
      scene.finish();
      // The 14 and 172 here repeat the height and bearing given to daylight and must change with
      // them, or the bow would no longer stand opposite the light. With the sun 14 degrees up, the
      // centre of the bow lies 14 below the horizon and its red crest about 28 above. The bow is
      // in view alone, while sky stays plain grey.
      return photograph(frame, { scene, sky: grey, view: rainbow(grey, towards(14, 172), 0.3), sun: { ...sun, colour: scale(sun.colour, 0.5) }, samples: 20, bounces: 2, camera: { from, to: [4, 16.5, -40], angle: 50 }, air: mist({ thickness: 0.0004, far: 3000 }, grey) });
    },
    print: { contrast: 1.05 },
  },
  {
    name: 'wires',
    title: '五线谱',
    tags: '心情 城市 晚安 手账',
    categories: '天空 极简',
    shows: '电线 麻雀 鸟 黄昏 剪影',
    mood: '诗意',
    take: (frame) => {
      const random = new Random(20);
      const { sky, sun } = daylight({ sunHeight: -1.5, sunBearing: 35, dust: 2.4 });
      const ink = plain('#0d0d12');
      const wires = new Mesh();
      // Gives the point at x on wire k. Wires are 0.42 apart, and each is a shallow parabola
      // tilted by 0.11 * x, which moves its lowest point to about x = -3.6. The birds use the same
      // function, so they stay on their wires if the curve changes.
      const at = (k: number, x: number): Vector => [x, 5.4 + k * 0.42 + 0.012 * (x - 1) ** 2 + x * 0.11, 0];
      for (let k = 0; k < 5; k++) tube(wires, Array.from({ length: 40 }, (_, i) => at(k, -5 + i * 0.26)), () => 0.009, 5);
      const scene = new Scene().add(wires.finish(), ink);
      const body = ball(([x, y, z]) => [x * 0.07 + 0.02 * y, y * 0.1 * (1 + 0.1 * x), z * 0.07], 16);
      // Beyond x = 0.8 the front of the ball is pulled out into a beak: at x = 1 the reach grows
      // from 0.048 to 0.078.
      const head = ball(([x, y, z]) => [x * 0.048 + (x > 0.8 ? 0.03 * (x - 0.8) * 5 : 0), y * 0.045, z * 0.045], 16);
      // Each pair is a wire number, counted from the bottom, and a position along it.
      for (const [k, x] of [[1, -1.3], [3, -0.5], [2, 0.15], [2, 0.38], [4, 1.1], [0, 1.5], [3, 1.75]]) {
        const foot = at(k, x);
        const way = random.next() < 0.5 ? 0 : Math.PI;
        // turn rotates each part about its own origin but does not move that origin. The offset of
        // the head, and of the tail below, must therefore change sign by hand when the bird faces
        // the other way.
        scene.add(body, ink, { at: add(foot, [0, 0.1, 0]), turn: way }).add(head, ink, { at: add(foot, [way ? -0.035 : 0.035, 0.215, 0]), turn: way });
        scene.add(block(0.022, 0.14, 0.03, 0.004), ink, { at: add(foot, [way ? 0.04 : -0.04, 0.05, 0]), up: [way ? -0.35 : 0.35, -1, 0] });
      }
      scene.finish();
      return photograph(frame, { scene, sky: veils(sky, [0.05, 0.02, 0.018], { size: 0.8, torn: 0.3, strength: 0.3 }), sun, samples: 24, bounces: 1, camera: { from: [0, 1.5, 9], to: [0, 5, 0], angle: 34 } });
    },
  },
  {
    name: 'balloons',
    title: '乘风而上',
    tags: '旅行 早安 心情 风景',
    categories: '天空 山水',
    shows: '热气球 日出 山谷 旅行',
    mood: '自由',
    take: (frame) => {
      const random = new Random(51);
      const { sky, sun } = daylight({ sunHeight: 5, sunBearing: -35, dust: 2 });
      const from: Vector = [0, 130, 300];
      const land: Ground = (x, z) => 55 * (0.5 + layers2(x / 190 + 5, z / 190, 5)) + 90 * smooth(-500, -2500, z) * (1 + layers2(x / 600, z / 700, 4));
      const scene = new Scene().add(groundMesh(land, { from, near: 80, far: 5000, angle: 60, columns: 600, rows: 700 }), bumpy(plain('#a3815a'), 16, 0.3));
      // Pairs of radius and height, from the open mouth at 0 up to a closed crown at 1.8. At size
      // 13 the widest ring has a radius of 10.4 and the balloon stands 23.4 high.
      const shape = turned([[0.16, 0], [0.22, 0.08], [0.62, 0.62], [0.8, 1.02], [0.74, 1.4], [0.45, 1.7], [0, 1.8]], { sides: 72, rows: 40 });
      const sets = [['#c23a2a', '#f0c25a'], ['#e9e2d0', '#3a6a8a'], ['#d9822a', '#f3e3c0'], ['#5a7f5a', '#e9d9a0'], ['#8a3a5a', '#f0b8a0']];
      // The fourth number picks the colour pair in sets, so it must stay within 0 to 4.
      for (const [x, y, z, k] of [[34, 150, 90, 0], [-46, 190, -40, 1], [70, 214, -190, 2], [-120, 158, -330, 3], [26, 168, -420, 4], [-30, 250, -520, 0], [150, 165, -620, 1], [-200, 215, -700, 2], [90, 262, -760, 3]]) {
        const [one, other] = sets[k].map((tone) => plain(tone, { through: tone }));
        // Cuts the envelope into 16 upright stripes by u, so u = 0.1 falls in stripe 1 and takes
        // the first colour. The number must be even, or two stripes of one colour would meet at
        // the seam.
        scene.add(shape, (spot, surface) => (Math.floor(spot.u * 16) % 2 ? one : other)(spot, surface), { at: [x, y, z], size: 13, turn: random.next() * 6 });
        scene.add(block(2, 1.7, 2, 0.2), plain('#5a4028'), { at: [x, y - 5, z] });
        const ropes = new Mesh();
        // The ropes are drawn at full scale, unlike the envelope. Their tops stand at 1.5 on both
        // axes, 2.12 from the centre, which matches the mouth's radius of 0.16 * 13 = 2.08. A
        // change of balloon size needs new numbers here.
        for (const [a, b] of [[-1, -1], [1, -1], [1, 1], [-1, 1]]) tube(ropes, [[a * 0.95, -3.4, b * 0.95], [a * 1.3, -1, b * 1.3], [a * 1.5, 0.3, b * 1.5]], () => 0.07, 4);
        scene.add(ropes.finish(), plain('#2a2420'), { at: [x, y, z] });
      }
      scene.finish();
      return photograph(frame, { scene, sky, sun, samples: 22, bounces: 3, camera: { from, to: [0, 163, 0], angle: 38 }, air: airs(mist({ thickness: 0.00035, blue: 0.4 }, sky, sun), mist({ thickness: 0.0028, level: 40, depth: 22, torn: 0.8, size: 200 }, sky, sun)) });
    },
  },
  {
    name: 'geese',
    title: '雁字回时',
    tags: '诗词 节气 心情 国风',
    categories: '天空 四季 极简',
    shows: '大雁 秋天 夕阳 迁徙',
    mood: '牵挂',
    take: (frame) => {
      const random = new Random(7);
      const { sky, sun } = daylight({ sunHeight: 2, sunBearing: -8, dust: 3, sunRadius: 0.016 });
      const from: Vector = [0, 2, 0];
      const scene = new Scene();
      for (let i = 0; i < 15; i++) {
        // The first bird leads; after it odd numbers take one arm and even numbers the other, with
        // k as the rank, giving seven on each side.
        const arm = i === 0 ? 0 : i % 2 ? 1 : -1;
        const k = Math.ceil(i / 2);
        // Each rank falls back 1.5 towards the camera and drifts 1.1 to the right, which skews the
        // V. In rank 2, bird 3 is at x = 1.6, y = 51 and bird 4 at x = -9.2, y = 53.4.
        birds(scene, [-6 + arm * k * 2.7 + k * 1.1, 55 - k * 1.4 - arm * k * 0.6, -130 + k * 1.5], [0.2, 0.2, 0.2], 1, 2.5, random);
      }
      const reeds = turf(170, 1.2, [0.7, 1.5], 0.02, random);
      // The reeds stand 6 to 11 in front of the camera, while the focus is at 60, so they blur
      // into a soft foreground.
      for (let i = 0; i < 60; i++) scene.add(reeds, grass('#4a3a1c', '#a08548'), { at: [random.between(-4, 4), 0.9, -6 - random.next() * 5] });
      const hills: Ground = (x, z) => -4 + 70 * smooth(-500, -1200, z) * (0.6 + 0.8 * layers2(x / 300 + 2, z / 400, 5));
      scene.add(groundMesh(hills, { from, near: 30, far: 1800, angle: 70, columns: 400, rows: 200 }), plain('#4a4030')).finish();
      return photograph(frame, { scene, sky, sun, samples: 22, bounces: 2, camera: { from, to: [0, 17, -50], angle: 42, lens: 0.01, focus: 60 }, air: mist({ thickness: 0.0012, far: 3000 }, sky, sun) });
    },
  },
  {
    name: 'cabin',
    title: '柴门闻犬吠',
    tags: '雪山 晚安 节气 诗词',
    categories: '雪景 灯火',
    shows: '木屋 雪 夜晚 窗灯 森林',
    mood: '温暖',
    take: (frame) => {
      const random = new Random(46);
      const { sky } = daylight({ sunHeight: -6, sunBearing: 60, dust: 1.4 });
      const from: Vector = [0, 3.2, 22];
      const land: Ground = (x, z) => 0.7 * layers2(x / 9, z / 9, 3) + 3 * smooth(-6, -30, z) + 120 * smooth(-40, -420, z) * (0.7 + 0.8 * layers2(x / 150, z / 170, 4));
      const white = bumpy(plain('#eef1f6'), 0.4, 0.08);
      const scene = new Scene().add(groundMesh(land, { from, near: 1, far: 700, angle: 76, columns: 400, rows: 500 }), white);
      // Snow lies on spots with v above 0 that are level enough, whichever face is up; the rest
      // stays dark green. The parameter types are read from white, so they follow the material's
      // own signature.
      const snowy = (spot: Parameters<typeof white>[0], surface: Parameters<typeof white>[1]) => (spot.v > 0 && Math.abs(spot.ny) > 0.45 ? white : plain('#2b3a2c'))(spot, surface);
      // The circle of radius 8 keeps trees clear of the cabin, which stands at nearly the same
      // centre.
      plant(scene, [0.15, 0.18, 0.2].map((wide) => fir(random, { wide })), snowy, land, { from, near: 34, far: 300, angle: 76, count: 900, size: [8, 17], where: (x, z) => Math.hypot(x - 2.5, z - 2) > 8 }, random);
      const logs = (spot: Parameters<typeof white>[0], surface: Parameters<typeof white>[1]) => {
        // The position within one log, from 0 to 1, where each log is 0.3 high. At ownY = 0.375
        // this is 0.25.
        const row = spot.ownY / 0.3 - Math.floor(spot.ownY / 0.3);
        plain('#5a3a24')(spot, surface);
        // Tips the normal down in the lower half of a log and up in the upper half, by up to 0.8,
        // so that flat walls catch light like rounded timber. For the 0.25 above the shift is
        // -0.4.
        spot.ny += (row - 0.5) * 1.6;
      };
      const at: Vector = [2.6, land(2.6, 2) - 0.1, 2];
      scene.add(block(5, 2.6, 4, 0.04), logs, { at });
      const roof = new Mesh();
      // Both slopes start at v = 0 with the same height and z = 0, so they meet along the ridge.
      // They end at z = 2.75, past the walls at 2, and at 6 wide they also overhang the 5 of the
      // cabin.
      for (const side of [1, -1]) roof.cloth(20, 14, (u, v) => [(u - 0.5) * 6, 4.3 - 2.1 * v + 0.1 * Math.sin(v * 3) + 0.06 * noise2(u * 9, v * 4), side * v * 2.75]);
      scene.add(roof.finish(), white, { at });
      // Fills the triangle between wall and roof. Two columns are needed because the peak lies at
      // u = 0.5; one column would have only the two ends, both at 2.55. The peak of 4.2 stays just
      // under the ridge at 4.3.
      for (const x of [2.45, -2.45]) scene.add(new Mesh().cloth(2, 1, (u, v) => [x, 2.55 + v * 1.65 * (1 - Math.abs(u * 2 - 1)), (u - 0.5) * 4]).finish({ smooth: false }), logs, { at });
      const lamps = [];
      for (const x of [-1.2, 1.1]) {
        scene.add(block(0.95, 1, 0.06, 0.01), glowing('#ffb45a', 0.16), { at: add(at, [x, 0.95, 2]) });
        for (const bar of [-0.48, 0, 0.48]) scene.add(block(0.05, 1.05, 0.1, 0.005), plain('#3a2418'), { at: add(at, [x + bar, 0.92, 2.02]) });
        // A lamp half a unit in front of each lit pane throws warm light outside, on the side the
        // camera sees.
        lamps.push({ at: add(at, [x, 1.4, 2.5]), radius: 0.3, colour: [0.6, 0.32, 0.12] as Vector });
      }
      scene.finish();
      return photograph(frame, { scene, sky, lamps, samples: 28, bounces: 2, camera: { from, to: [0, 5.6, 0], angle: 38 }, air: mist({ thickness: 0.002, far: 900 }, sky) });
    },
    print: { balance: 0.6, glow: 0.14, stops: -0.2, colour: 0.9 },
  },
  {
    name: 'lone-tree',
    title: '独木成林',
    tags: '风景 心情 早安 旅行',
    categories: '田野 极简 天空',
    shows: '孤树 绿色 山坡 蓝天',
    mood: '坚定',
    width: 1440,
    height: 1080,
    take: (frame) => {
      const random = new Random(21);
      const { sky, sun } = daylight({ sunHeight: 28, sunBearing: -80, dust: 1 });
      const from: Vector = [0, 1.6, 0];
      // A single rounded rise, highest near x = 26 and fully grown by z = -110, so the tree at
      // (25, -108) stands almost on its crest.
      const hill: Ground = (x, z) => 15 * Math.exp(-(((x - 26) / 70) ** 2)) * smooth(-20, -110, z) + 0.5 * layers2(x / 12, z / 12, 3);
      const scene = new Scene().add(groundMesh(hill, { from, near: 1, far: 400, angle: 80, columns: 400, rows: 600 }), ({ x, z, distance }, surface) => {
        // The fine noise is at full strength within 10 of the camera and gone beyond 90, where
        // detail smaller than a pixel would turn into speckle. The broader variation stays at
        // every distance.
        const tuft = 1 + 0.35 * noise2(x * 4, z * 4) * smooth(90, 10, distance) + 0.15 * layers2(x / 6, z / 6, 3);
        surface.r = 0.16 * tuft;
        surface.g = 0.26 * tuft;
        surface.b = 0.045 * tuft;
      });
      scene.add(leafy(random, { leaves: 12, size: 0.055, spread: 0.72 }), plain('#42602a', { through: '#6f8f32', variety: 0.1 }), { at: [25, hill(25, -108) - 0.3, -108], size: 15 }).finish();
      return photograph(frame, { scene, sky, sun, samples: 20, bounces: 2, camera: { from, to: [0, 18, -80], angle: 30 }, air: airs(mist({ thickness: 0.0003, blue: 0.6 }, sky), clouds({ base: 2200, top: 2700, cover: 0.3, size: 1300, far: 50000, seed: 6 }, sky, sun)) });
    },
  },
];
