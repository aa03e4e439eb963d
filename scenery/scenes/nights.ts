/** The sky at night: moons, star trails, northern lights, fireworks. */
import { hex } from '../light/colours';
import { bumpy, glowing, plain } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { moon, stars } from '../light/night';
import { cell, layers2, noise2, noise3 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, evenSky, type Sky } from '../light/sky';
import { clamp, mix, smooth, towards, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { birds } from '../things/birds';
import { bloom } from '../things/blossoms';
import { clouds } from '../things/clouds';
import { groundMesh, type Ground } from '../things/land';
import { spray } from '../things/leaves';
import { grow } from '../things/plants';
import { fir, leafy, plant } from '../things/trees';
import { turned } from '../things/vessels';
import { water, Waves } from '../things/waves';

/**
 * Only the horizon colour and the strength vary; the two upper stops are fixed. The result is a
 * smooth gradient without stars, which callers wrap or use directly as light.
 */
const night = (strength = 0.5, horizon = '#4a5f74') => evenSky([[0, hex(horizon)], [0.3, hex('#24344e')], [1, hex('#121b30')]], strength);

/** Star trails around a celestial pole, as in a long exposure. `long` is their length in radians. */
const trails = (sky: Sky, pole: Vector, long: number): Sky => {
  // The pole must have length 1, because the dot product below is read as a cosine. It must not
  // point straight up either: both arguments of `atan2` would then be 0 and the angle around the
  // pole would be lost.
  const [px, py, pz] = pole;
  return (dx, dy, dz, out) => {
    // The base sky writes `out` first and the trails are added to it, so this call has to stay
    // ahead of the loop.
    sky(dx, dy, dz, out);
    // Rounding can push the product of two unit vectors slightly past 1, where `acos` would return
    // NaN.
    const along = clamp(dx * px + dy * py + dz * pz, -1, 1);
    const away = Math.acos(along);
    // Cuts the sky into circles around the pole, 380 to the radian. A ray 0.5 radians away falls
    // at 190, and the whole part becomes the number that seeds the trail.
    const ring = away * 380;
    const side = Math.atan2(dx * pz - dz * px, dy - along * py) + Math.PI;
    // Two trails can share a circle. Ring numbers end near 1194 (380 times pi), so adding 9000
    // gives the second trail random values that no other ring uses.
    for (const lane of [Math.floor(ring), Math.floor(ring) + 9000]) {
      const start = cell(lane, 1) * 6.283;
      // The remainder operator keeps the sign in JavaScript, so two full turns are added first.
      // With side 1 and start 5, -4 becomes 8.566 and then 2.283, the distance travelled since the
      // trail began.
      const turn = (side - start + 12.566) % 6.283;
      const length = long * (0.8 + 0.4 * cell(lane, 2));
      if (turn > length) continue;
      const off = ring - Math.floor(ring) - 0.25 - 0.5 * cell(lane, 3);
      // Cubing the random value makes most trails faint: 0.5 leaves an eighth of the full
      // brightness. The two `smooth` factors fade the ends over 0.02 radians, and the last term
      // adds a weak glow that does not depend on the random brightness.
      const light = 0.5 * cell(lane, 4) ** 3 * Math.exp(-off * off * 26) * smooth(0, 0.02, turn) * smooth(length, length - 0.02, turn) + 0.03 * Math.exp(-off * off * 30);
      const warm = cell(lane, 5);
      out[0] += light * (0.7 + 0.6 * warm);
      out[1] += light * 0.95;
      out[2] += light * (1.35 - 0.6 * warm);
    }
  };
};

/** Northern lights. */
const aurora = (sky: Sky): Sky => (dx, dy, dz, out) => {
  sky(dx, dy, dz, out);
  // Low rays keep the plain sky, which also keeps the divisions by `dy` below from growing without
  // limit. The light starts from zero at this same 0.03, so no edge shows.
  if (dy < 0.03) return;
  // Each ray samples different heights, which prevents visible steps.
  const chance = cell(dx * 1e7, dy * 1e7, dz * 1e7);
  for (let i = 0; i < 10; i++) {
    // One random offset shifts all ten samples together. They still cover 0 to 14 in equal steps
    // of 1.4, which puts the heights between 1 and 2.96.
    const k = (i + chance) * 1.4;
    const height = 1 + k * 0.14;
    // Where the ray crosses a level plane at this height: for dx 0.5 and dy 0.5, a height of 2
    // gives x 2. The pattern reads x and z but not the height, so it stands upright like a
    // curtain.
    const [x, z] = [(dx / dy) * height, (dz / dy) * height];
    const fold = noise2(x * 0.5 + 3, z * 0.5) * 1.6 + 0.35 * noise2(x * 1.7, z * 1.7 + 8);
    // Light gathers along the lines where `fold` is near 0, with a weaker second curtain near 0.7.
    // Smaller divisors make thinner curtains.
    const band = Math.exp(-((fold / 0.085) ** 2)) + 0.6 * Math.exp(-(((fold - 0.7) / 0.07) ** 2));
    const ray = 0.55 + 0.6 * noise3(x * 5, z * 5, 1);
    const light = band * Math.max(ray, 0.1) * Math.exp(-k * 0.19) * 0.11 * smooth(0.03, 0.2, dy);
    const upper = k / 14;
    // Colour changes with height: at the foot green leads with 1.25 against 0.12 red, and at the
    // top red and blue lead with 1.1 and 1.2 against 0.3 green.
    out[0] += light * mix(0.12, 1.1, upper);
    out[1] += light * mix(1.25, 0.3, upper);
    out[2] += light * mix(0.55, 1.2, upper);
  }
};

/**
 * Both angles in `at` are degrees, bearing first, whereas `size` is in radians. A thread starts in
 * `colour` and ends in `tip`.
 */
interface Burst {
  at: readonly [bearing: number, height: number];
  /** The radius of the firework in radians. */
  size: number;
  colour: string;
  tip: string;
}

/** Fireworks with curved traces, as in a long exposure. */
const fireworks = (sky: Sky, bursts: readonly Burst[]): Sky => {
  // Work that does not depend on the ray is done once here, including the parsing of colours.
  // `towards` takes height before bearing, so the pair is swapped. The index `k` seeds the
  // threads, which gives each burst its own pattern.
  const all = bursts.map(({ at, size, colour, tip }, k) => ({ middle: towards(at[1], at[0]), bearing: (at[0] * Math.PI) / 180, size, one: hex(colour), other: hex(tip), k }));
  return (dx, dy, dz, out) => {
    sky(dx, dy, dz, out);
    for (const { middle, bearing, size, one, other, k } of all) {
      // Offset to the right of the burst's bearing, in units of its radius, so the rest of the
      // loop works on a circle of radius 1.
      const x = (dx * Math.cos(bearing) + dz * Math.sin(bearing)) / size;
      let y = (dy - middle[1]) / size;
      // Makes the threads droop. The pattern is looked up higher than the ray by 0.24 times the
      // squared distance, so a ray level with the middle at x 1 reads y 0.24, and a straight
      // thread appears bent downwards.
      y += 0.24 * (x * x + y * y);
      const away = Math.hypot(x, y);
      // The longest possible thread reaches 1.02, so this early exit cuts nothing off.
      if (away > 1.1) continue;
      // Three shells lie inside one another, given as number of threads, reach and brightness; the
      // inner ones are shorter and dimmer.
      for (const [count, far, dim] of [[84, 1, 1], [61, 0.78, 0.7], [40, 0.5, 0.5]]) {
        // Turns the angle into a position among the threads: straight up is three quarters of the
        // range, about 63 of 84. The whole part names the thread and the rest tells where the ray
        // lies within its slot.
        const place = ((Math.atan2(y, x) / 6.2832 + 0.5) * count) % count;
        const thread = Math.floor(place);
        const reach = far * (0.62 + 0.4 * cell(thread, k, count));
        if (away > reach) continue;
        // Sideways distance from the thread. The share of a full turn is multiplied by 6.283 and
        // by `away` to give an arc length, so a thread keeps its width as the slots widen
        // outwards. The random part moves it up to 0.35 of a slot.
        const off = ((place - thread - 0.5 - 0.7 * (cell(thread, k, 7) - 0.5)) / count) * 6.283 * away;
        const share = away / reach;
        // Brightness along the thread rises from 0.12 to 6.72 at the very end, where the line also
        // widens from 0.0028 to 0.0088. The broad second term is a faint halo, and the last factor
        // keeps the centre of the burst dark.
        const light = dim * (Math.exp(-((off / (0.0028 + 0.006 * smooth(0.93, 1, share))) ** 2)) * (0.12 + 1.6 * share ** 3 + 5 * smooth(0.95, 0.99, share)) + 0.012 * Math.exp(-((off / 0.03) ** 2))) * smooth(0.02, 0.4, share);
        for (let c = 0; c < 3; c++) out[c] += light * mix(one[c], other[c], share) * 1.5;
      }
    }
  };
};

export const nights: Shot[] = [
  {
    name: 'star-trails',
    title: '斗转星移',
    tags: '夜色 晚安 旅行 心情',
    categories: '星空月夜',
    shows: '星轨 夜晚 山 长曝光',
    mood: '永恒',
    take: (frame) => {
      // Trees and planting draw from this one generator in turn, so an added or moved draw changes
      // everything that follows.
      const random = new Random(9);
      const dark = night(0.45);
      const from: Vector = [0, 3, 0];
      // Nearly level ground up to z -60, then mountains that reach full height at z -620. The
      // planting below gets the same function, so the trees stand on this ground.
      const land: Ground = (x, z) => layers2(x / 30, z / 30, 3) + 78 * smooth(-60, -620, z) * (0.8 + 0.9 * layers2(x / 210 + 2, z / 260, 4));
      const scene = new Scene().add(groundMesh(land, { from, near: 4, far: 900, angle: 76, columns: 500, rows: 300 }), plain('#1b2224'));
      plant(scene, [fir(random), fir(random, { wide: 0.2 })], plain('#0e1312'), land, { from, near: 40, far: 380, angle: 70, count: 420, size: [7, 15] }, random);
      scene.finish();
      // `sky` stays the smooth gradient and the trails are handed over separately as `view`. The
      // camera looks up about 25 degrees, so the pole at 33 degrees sits above the centre.
      return photograph(frame, {
        scene, sky: dark, samples: 16, bounces: 1,
        view: trails(dark, towards(33, 4), 1.1),
        camera: { from, to: [0, 12.5, -20], angle: 66 },
      }, 0);
    },
    print: { stops: -1.1, balance: 0.1, colour: 0.8 },
  },
  {
    name: 'aurora',
    title: '极光之约',
    tags: '夜色 旅行 雪山 心情',
    categories: '星空月夜 雪景',
    shows: '极光 雪 夜晚 绿色 星星',
    mood: '奇幻',
    take: (frame) => {
      const random = new Random(17);
      const dark = evenSky([[0, hex('#3a6a66')], [0.4, hex('#25564e')], [1, hex('#16283a')]], 0.4);
      const from: Vector = [0, 3.4, 0];
      const land: Ground = (x, z) => 1.2 * layers2(x / 18, z / 18, 3) + 46 * smooth(-70, -520, z) * (0.8 + 0.9 * layers2(x / 160 + 6, z / 200, 4));
      const scene = new Scene().add(groundMesh(land, { from, near: 2, far: 900, angle: 76, columns: 400, rows: 500 }), bumpy(plain('#e4ecf2'), 0.6, 0.1));
      // `where` keeps a lane free of trees around x 3. As z is negative ahead, the lane widens
      // with distance: half its width is 15 at z -100 and 31 at z -300.
      plant(scene, [fir(random), fir(random, { wide: 0.13 })], plain('#1d2a2a'), land, { from, near: 30, far: 320, angle: 70, count: 330, size: [6, 14], where: (x, z) => Math.abs(x - 3) > 7 - z * 0.08 }, random);
      scene.finish();
      return photograph(frame, {
        scene, sky: dark, samples: 20, bounces: 2,
        view: aurora(stars(dark, { strength: 0.35, share: 0.014 })),
        camera: { from, to: [0, 10, -20], angle: 62 },
      }, 0);
    },
    print: { stops: -1.1, balance: 0.05, glow: 0.1, colour: 0.9 },
  },
  {
    name: 'fireworks',
    title: '东风夜放花千树',
    tags: '夜色 节气 城市 诗词',
    categories: '灯火 星空月夜',
    shows: '烟花 夜晚 新年 元宵 水',
    mood: '欢庆',
    take: (frame) => {
      const dark = night(0.12, '#5a4a50');
      const view = fireworks(dark, [
        { at: [-6, 27], size: 0.23, colour: '#ffb040', tip: '#ffe3a0' },
        { at: [10, 17], size: 0.15, colour: '#ff4a3a', tip: '#ffb0c0' },
        { at: [-14, 13], size: 0.1, colour: '#ffd27a', tip: '#fff0d0' },
        { at: [11, 33], size: 0.1, colour: '#ff8a5a', tip: '#ffd9b0' },
      ]);
      const from: Vector = [0, 3, 0];
      // The hills begin at about -6, under the water plane at 0, and come out of it as they rise
      // between z -250 and -420. This forms the far shore without a separate edge.
      const hills: Ground = (x, z) => -6 + 28 * smooth(-250, -420, z) * (0.7 + 0.7 * layers2(x / 90, z / 100, 4));
      const scene = new Scene()
        .add(groundMesh(() => 0, { from, near: 0.6, far: 3000, angle: 80, columns: 20, rows: 50 }), water('#04070c', new Waves({ speed: 2.3, bearing: 75, width: 9 }), 0.1))
        .add(groundMesh(hills, { from, near: 200, far: 600, angle: 70, columns: 400, rows: 100 }), plain('#08090c'));
      const lamp = turned([[0, -0.5], [0.5, 0], [0, 0.5]], { sides: 6, rows: 4 });
      const random = new Random(2);
      for (let i = 0; i < 46; i++) scene.add(lamp, glowing(random.pick(['#ffb867', '#ffd9a0', '#ff9a4a']), 1.4), { at: [random.between(-130, 130), 2.5 + 3 * random.next(), -262 - random.next() * 20], size: random.between(0.7, 1.3) });
      scene.finish();
      // A ray reflected by a wave can point below the horizon. Mirroring the height lets it find
      // the fireworks there too. Since this function is passed as `sky`, the bursts take part in
      // the lighting and not just in the background.
      const glare: Sky = (dx, dy, dz, out) => view(dx, Math.abs(dy), dz, out);
      return photograph(frame, { scene, sky: glare, samples: 44, bounces: 2, brightest: 6, camera: { from, to: [0, 7, -20], angle: 56 } }, 0.5);
    },
    print: { stops: -1.6, balance: 0.05, glow: 0.14 },
  },
  {
    name: 'moon-plum',
    title: '暗香浮动月黄昏',
    tags: '夜色 花草 诗词 国风',
    categories: '星空月夜 花木',
    shows: '月亮 梅花 满月 夜晚',
    mood: '清雅',
    take: (frame) => {
      const random = new Random(61);
      const { sky } = daylight({ sunHeight: -6, sunBearing: 160, dust: 1.6 });
      const direction = towards(20, 3);
      // The light comes from bearing 150, behind the camera, while the visible moon stands at
      // bearing 3. Light from the moon's own place would leave the near side of the blossoms dark.
      const lit = { direction: towards(30, 150), colour: [0.012, 0.011, 0.01] as Vector, radius: 0.02 };
      const scene = new Scene();
      const wood = new Mesh();
      // `grow` fills `wood` and returns the places for blossoms, so it has to run before
      // `wood.finish()` and before `bloom`.
      const buds = grow(wood, { from: [-1.25, 0.55, 0], along: [1, 0.5, 0], length: 1.8, thickness: 0.032, orders: 2, shoots: 6, crooked: 0.42, rise: 0.15, spread: 0.9, shorter: 0.5, flat: 0.7 }, random);
      scene.add(wood.finish(), bumpy(plain('#2a2222'), 0.02, 0.4));
      bloom(scene, buds, { size: 0.045, share: 0.55, tip: '#f7e6e4', heart: '#e0a8b0', notch: 0, width: 1 }, random);
      scene.finish();
      return photograph(frame, {
        scene, sky, sun: lit, samples: 28, bounces: 2,
        view: moon(sky, { direction, radius: 0.095, colour: [0.0024, 0.0021, 0.0015] }),
        camera: { from: [0, 0, 4.6], to: [0, 1.42, 0], angle: 30, lens: 0.012, focus: 4.7 },
      });
    },
    print: { balance: 0.3, glow: 0.14, stops: 0.1 },
  },
  {
    name: 'moon-bamboo',
    title: '明月来相照',
    tags: '夜色 国风 诗词 晚安',
    categories: '星空月夜 花木',
    shows: '月亮 竹叶 剪影 夜晚',
    mood: '清幽',
    width: 1080,
    height: 1080,
    take: (frame) => {
      const random = new Random(33);
      const dark = evenSky([[0, hex('#39505c')], [0.5, hex('#2a4252')], [1, hex('#1a2c3c')]], 0.5);
      const direction = towards(18, -3);
      const scene = new Scene();
      const twigs = [1, 2, 3, 4].map(() => spray(random, 0.55, 18));
      const black = plain('#0b1210', { through: '#14231c' });
      for (let i = 0; i < 60; i++) {
        const x = random.between(-1.5, 1.5);
        // Thins out the leaves in front of the moon: about 70 percent of those within 0.25 of the
        // middle are dropped. The second draw happens just for these, so changing the limit shifts
        // the later random values.
        if (Math.abs(x) < 0.25 && random.next() < 0.7) continue;
        // Sprays hang higher towards the sides and lower on the left: before the random part, x 1
        // gives 1.8 and x -1 gives 1.3.
        scene.add(random.pick(twigs), black, { at: [x, 1.1 + 0.9 * Math.abs(x) + random.spread() * 0.5 - (x > 0 ? 0.2 : 0.7), random.between(-1.4, 0.6)], size: random.between(0.9, 1.7), turn: random.next() * 6.28 });
      }
      const stem = new Mesh();
      tube(stem, [[0.9, -1, 0], [0.86, 1, 0], [0.7, 3.4, 0]], () => 0.02, 8);
      scene.add(stem.finish(), black).finish();
      // The moon lights the clouds through their own argument, but no `sun` is passed for the
      // scene, so the leaves stay silhouettes.
      return photograph(frame, {
        scene, sky: dark, samples: 28, bounces: 1,
        view: moon(dark, { direction, radius: 0.082, colour: [0.075, 0.068, 0.053] }),
        camera: { from: [0, 0, 4.4], to: [0, 1.35, 0], angle: 28, lens: 0.03, focus: 4.4 },
        air: clouds({ base: 900, top: 1050, cover: 0.5, size: 420, far: 20000, seed: 3 }, dark, { direction, colour: [0.06, 0.055, 0.045], radius: 0.02 }),
      });
    },
    print: { stops: -0.4, balance: 0.15, glow: 0.16, colour: 0.8 },
  },
  {
    name: 'moon-hill',
    title: '举头望明月',
    tags: '夜色 晚安 诗词 心情',
    categories: '星空月夜 极简',
    shows: '月亮 满月 山坡 树 剪影',
    mood: '思乡',
    take: (frame) => {
      const random = new Random(25);
      const { sky } = daylight({ sunHeight: -4, sunBearing: 170, dust: 2 });
      const from: Vector = [0, 0, 0];
      const hill: Ground = (x, z) => -60 + (70 + 21 * Math.exp(-(((x - 22) / 60) ** 2))) * smooth(-40, -190, z) + layers2(x / 20, z / 20, 2);
      const scene = new Scene().add(groundMesh(hill, { from, near: 30, far: 260, angle: 40, columns: 400, rows: 80 }), plain('#121318'));
      // The foot sinks 0.3 into the hill so that no gap shows. Seen from the origin the tree
      // stands at bearing 3.9 degrees, close to the moon's 3.6, which puts the crown in front of
      // the disc; move both together.
      scene.add(leafy(random, { leaves: 6, size: 0.07, spread: 0.62 }), plain('#0d0e12'), { at: [13, hill(13, -190) - 0.3, -190], size: 13 });
      scene.finish();
      return photograph(frame, {
        scene, sky, samples: 20, bounces: 1,
        view: moon(sky, { direction: towards(13.8, 3.6), radius: 0.05, colour: [0.0085, 0.0068, 0.0042] }),
        camera: { from, to: [0, 47, -200], angle: 19 },
      });
    },
    print: { balance: 0.3, glow: 0.12 },
  },
  {
    name: 'moon-clouds',
    title: '云破月来',
    tags: '夜色 诗词 晚安 心情',
    categories: '星空月夜 天空',
    shows: '月亮 云 夜晚 蓝色',
    mood: '思念',
    width: 1440,
    height: 1080,
    take: (frame) => {
      const dark = night(0.4, '#3c4c62');
      const direction = towards(21, 4);
      // One direction serves the visible moon, the light on the scene and the light in the clouds,
      // so the bright cloud edges agree with the disc.
      const light = { direction, colour: [0.5, 0.47, 0.4] as Vector, radius: 0.02 };
      const from: Vector = [0, 0, 0];
      const scene = new Scene().add(groundMesh((x, z) => -30 + 250 * smooth(-2000, -4000, z) * (0.5 + 0.8 * layers2(x / 900, z / 900, 5)), { from, near: 1500, far: 5000, angle: 70, columns: 500, rows: 80 }), plain('#0a0d12'));
      birds(scene, [-24, 32, -90], [9, 2, 5], 6, 2, new Random(12));
      scene.finish();
      return photograph(frame, {
        scene, sky: dark, sun: light, samples: 16, bounces: 1,
        view: moon(stars(dark, { strength: 0.2 }), { direction, radius: 0.034, colour: [0.35, 0.32, 0.27] }),
        camera: { from, to: [0, 33, -100], angle: 36 },
        air: clouds({ base: 1400, top: 2400, cover: 0.5, size: 1100, far: 40000, seed: 14 }, dark, light),
      });
    },
    print: { stops: -0.7, balance: 0.2, glow: 0.14, colour: 0.85 },
  },
  {
    name: 'star-lake',
    title: '天上星河水中影',
    tags: '夜色 旅行 晚安 风景',
    categories: '星空月夜 湖海',
    shows: '星星 湖 倒影 帐篷 夜晚',
    mood: '浪漫',
    take: (frame) => {
      const dark = evenSky([[0, hex('#7a7f7c')], [0.15, hex('#3a5068')], [0.5, hex('#182848')], [1, hex('#0e1730')]], 0.5);
      const from: Vector = [0, 2.2, 10];
      const far: Ground = (x, z) => -20 + 130 * smooth(-350, -900, z) * (0.6 + 0.9 * layers2(x / 240 + 8, z / 300, 5));
      // The bank runs from -0.6 to 0.9 before the fine bumps, so the waterline falls where
      // `smooth` reaches 0.4. Using x - 0.25 * z makes the shore run slantwise into the picture.
      const shore: Ground = (x, z) => -0.6 + 1.5 * smooth(0.5, 4.2, x - 0.25 * z + layers2(x / 2, z / 2, 3)) + 0.08 * layers2(x * 2, z * 2, 3);
      const scene = new Scene()
        .add(groundMesh(() => 0, { from, near: 0.6, far: 2000, angle: 80, columns: 20, rows: 50 }), water('#04080e', new Waves({ speed: 2, bearing: 75, width: 9 }), 0.022))
        .add(groundMesh(shore, { from, near: 3, far: 26, angle: 76, columns: 300, rows: 200 }), plain('#23251f'))
        .add(groundMesh(far, { from, near: 300, far: 1300, angle: 72, columns: 600, rows: 100 }), plain('#1a2026'));
      // The ridge lies at v 0.5, where the height is 1.5 in the middle and about 1.31 at the ends;
      // v 0 and v 1 touch the ground.
      const tent = new Mesh().cloth(20, 12, (u, v) => [(u - 0.5) * 2.6 * (1 - 0.12 * v), 1.5 * (1 - Math.abs(v * 2 - 1) ** 1.25) * (1 - 0.25 * Math.abs(u - 0.5)), (v - 0.5) * 1.9]).finish({ smooth: false });
      scene.add(tent, ({ ownY }, surface) => {
        // The glow peaks at 0.76 at height 0.45 and falls to about 0.27 at 1.25. The inner
        // material receives an empty spot, so this works as long as `glowing` reads nothing from
        // it.
        glowing('#ff9c3e', 0.26 + 0.5 * Math.exp(-(((ownY - 0.45) / 0.4) ** 2)))({} as never, surface);
      }, { at: [3.4, 0.75, -2], turn: 0.5 });
      scene.finish();
      // The stars belong to `sky` itself here, so reflected rays find them in the lake. The lamp
      // hangs at 1.2, which is the tent's base of 0.75 plus the 0.45 where its cloth glows most.
      return photograph(frame, {
        scene, sky: stars(dark, { strength: 0.6, share: 0.02, river: [0.75, 0.55, 0.35] }), samples: 24, bounces: 2,
        lamps: [{ at: [3.4, 1.2, -2], radius: 0.5, colour: [0.5, 0.26, 0.09] }],
        camera: { from, to: [0, 5.6, -10], angle: 62 },
      }, 0);
    },
    print: { stops: -1.4, balance: 0.1, glow: 0.1, colour: 0.85 },
  },
];
