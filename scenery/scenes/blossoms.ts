/** Trees and flowers through the year. */
import { mist } from '../light/air';
import { hex } from '../light/colours';
import { bumpy, type Material, plain } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { layers2, noise2 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, evenSky } from '../light/sky';
import { add, mix, scale, smooth, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { bloom, petal } from '../things/blossoms';
import { groundMesh } from '../things/land';
import { lotus, lotusGreen, lotusLeaf, spray } from '../things/leaves';
import { blade, disc, grass, grow, petals, stamens, turf } from '../things/plants';
import { paper } from '../things/stuff';
import { ball, sheet } from '../things/vessels';
import { water, Waves } from '../things/waves';

/** A fan-shaped leaf with a notch on a long stalk. */
const ginkgoLeaf = (random: Random) => {
  // Shifts the ripple of the surface below, so that leaves made one after the other are not
  // copies.
  const bend = random.next() * 6;
  return disc((round) => {
    // The angle away from direction 0, on either side. Going through `atan2` brings `round` into
    // the range from -π to π first: 6 becomes -0.28, and so 0.28 here.
    const off = Math.abs(Math.atan2(Math.sin(round), Math.cos(round)));
    // The distance of the rim in this direction. The fan covers 1.15 radians to either side, with
    // a narrow notch in the middle, where the distance is 1 - 0.35 = 0.65. Beyond the fan it
    // shrinks smoothly and stays at 0.05 from 1.42 on. `smooth` gets its limits in falling order
    // here, which makes it run from 1 down to 0.
    return off < 1.15 ? 1 - 0.35 * Math.exp(-((off / 0.06) ** 2)) + 0.03 * Math.sin(round * 23) : 0.05 + 0.95 * smooth(1.42, 1.15, off);
  }, (share, round) => 0.16 * share * share * Math.sin(round * 3 + bend), 110, 6).finish();
};

const gold: Material = (spot, surface) => {
  // The sine turns the number of the thing into a brightness that looks random but is the same at
  // each spot of a leaf. For thing 1 it is 0.8 + 0.4 * 0.41 = 0.96. The last term draws thin veins
  // that are darker by up to 0.12, one wherever `u` has advanced by π / 170.
  const light = 0.8 + 0.4 * Math.abs(Math.sin(spot.thing * 12.9898)) - 0.12 * smooth(0.3, 0, Math.abs(Math.sin(spot.u * 170)));
  surface.r = 0.62 * light;
  surface.g = 0.37 * light;
  surface.b = 0.03 * light;
  surface.throughR = 0.66 * light;
  surface.throughG = 0.4 * light;
  surface.throughB = 0.02;
  surface.shine = 0.03;
};

/** The background for a single flower: soft, as with a telephoto lens. */
const portrait = (colours: readonly [low: string, middle: string, high: string], strength = 1) =>
  evenSky([[-1, hex(colours[0])], [-0.05, hex(colours[1])], [0.35, hex(colours[2])], [1, hex('#ffffff')]], strength);

/**
 * The sun for scenes under an even sky, which brings none of its own, unlike `daylight`. Scenes
 * that need another angle spread this object and replace `direction`. With a negative z the light
 * comes from behind the plants, towards the camera, and shines through the petals.
 */
const soft = { direction: [-0.5, 0.75, 0.43] as Vector, colour: [3.4, 3.1, 2.6] as Vector, radius: 0.05 };

/**
 * Each `take` starts from its own fixed seed and draws its numbers in a fixed order. An
 * additional, missing or moved draw therefore changes whatever is placed after it in that picture.
 * The scenes also share an order of work: meshes are filled before their `finish`, and the scene
 * is finished after the last `add` and before `photograph`. A `name` is at once the file name, the
 * argument of `make.ts` and the key that `lists.ts` searches for.
 */
export const blossoms: Shot[] = [
  {
    name: 'magnolia',
    title: '玉兰初放',
    tags: '花草 早安 节气 心情',
    categories: '花木 四季',
    shows: '玉兰 白花 春天 蓝天',
    mood: '高洁',
    take: (frame) => {
      const random = new Random(35);
      const { sky, sun } = daylight({ sunHeight: 30, sunBearing: -120, dust: 1.4 });
      const scene = new Scene();
      const wood = new Mesh();
      // `grow` does two things: it adds the branches to `wood` and returns the places where they
      // can carry something. That is why `wood` is finished only afterwards.
      const buds = grow(wood, { from: [0.75, -1.1, 0], along: [-0.4, 1, 0], length: 1.5, thickness: 0.032, orders: 2, shoots: 5, crooked: 0.28, rise: 0.35, spread: 0.8, shorter: 0.55, flat: 0.6 }, random);
      scene.add(wood.finish(), bumpy(plain('#5a4c44'), 0.02, 0.3));
      const white = petal('#fffdf8', '#e7b7c4');
      // Three stages of opening, each with an outer ring of six petals and an inner ring of three.
      // The inner one is opened 0.45 times as far, for example 0.27 inside 0.6. The rings are
      // built once and reused by the flowers.
      const kinds = [0.42, 0.6, 0.25].map((open) => [petals({ petals: 6, size: 0.16, open, notch: -0.08, width: 0.62 }, random), petals({ petals: 3, size: 0.14, open: open * 0.45, notch: -0.08, width: 0.66 }, random)]);
      // Takes every seventh bud, at 6, 13, 20 and so on, so 40 buds would give 5 flowers. More
      // would hide the branches and the sky.
      for (const { at, along } of buds.filter((_, i) => i % 7 === 6)) {
        // The flower follows its twig for a part and otherwise strives upwards, with a slight lean
        // towards the camera at positive z.
        const stand = { at, up: add(scale(along, 0.6), [random.spread() * 0.2, 0.8, 0.15]), turn: random.next() * 6, size: random.between(0.8, 1.1) };
        // The two rings share place, tilt and size. The `turn` after the spread replaces the
        // shared one, so that the inner petals do not line up with the outer ones.
        for (const ring of random.pick(kinds)) scene.add(ring, white, { ...stand, turn: random.next() * 6 });
      }
      scene.finish();
      // The camera stands below its target and looks up into the sky. The focus of 4 is about the
      // distance to the target, so flowers near z = 0 are sharp and those in front or behind blur.
      return photograph(frame, { scene, sky, sun, samples: 28, bounces: 4, camera: { from: [0, -0.3, 4], to: [0, 0.25, 0], angle: 29, lens: 0.03, focus: 4 } });
    },
  },
  {
    name: 'ginkgo',
    title: '满城尽带黄金甲',
    tags: '节气 风景 花草 诗词',
    categories: '四季 花木',
    shows: '银杏 黄叶 秋天 蓝天',
    mood: '明朗',
    take: (frame) => {
      const random = new Random(18);
      const { sky, sun } = daylight({ sunHeight: 38, sunBearing: 40, dust: 1 });
      const scene = new Scene();
      const leaves = [1, 2, 3, 4].map(() => ginkgoLeaf(random));
      const wood = new Mesh();
      // Four boughs enter from the right, at x = 1.5, all in one mesh. Each is 0.33 lower, 0.5
      // further back and 0.25 shorter than the one before: the last starts at y = 0.01 and z =
      // -1.5 and is 1.15 long.
      const buds = [0, 1, 2, 3].flatMap((k) => grow(wood, { from: [1.5, 1 - k * 0.33, -k * 0.5], along: [-1, -0.05, 0], length: 1.9 - k * 0.25, thickness: 0.018, orders: 2, shoots: 6, crooked: 0.22, rise: -0.05, spread: 0.7, shorter: 0.45, flat: 0.4 }, random));
      for (const { at } of buds) {
        // Three leaves for each bud, mostly a little below it. The 1 in `up` makes their faces
        // look roughly at the camera. The turn varies around a quarter turn instead of a full
        // circle, so that the fans hang in a similar direction.
        for (let k = 0; k < 3; k++) scene.add(random.pick(leaves), gold, { at: add(at, [random.spread() * 0.05, random.between(-0.07, 0.01), random.spread() * 0.05]), size: random.between(0.04, 0.066), up: [random.spread() * 0.6, random.spread() * 0.5 + 0.2, 1], turn: -1.57 + random.spread() });
      }
      scene.add(wood.finish(), bumpy(plain('#3a3028'), 0.01, 0.3)).finish();
      return photograph(frame, { scene, sky, sun, samples: 28, bounces: 3, camera: { from: [0, -0.5, 3.3], to: [-0.05, 0.15, 0], angle: 32, lens: 0.04, focus: 3.3 } });
    },
  },
  {
    name: 'ginkgo-fallen',
    title: '一地秋声',
    tags: '节气 手账 心情 诗词',
    categories: '四季 纹理',
    shows: '银杏 落叶 秋天 石板',
    mood: '怀旧',
    width: 1080,
    height: 1080,
    take: (frame) => {
      const random = new Random(52);
      const leaves = [1, 2, 3, 4, 5].map(() => ginkgoLeaf(random));
      // The stone has real relief, with heights on the scale of 0.006, because light that falls at
      // a slant then shades it. The fine grain comes from `bumpy`.
      const scene = new Scene().add(sheet([-1, 0, -1], [2, 0, 0], [0, 0, 2], 300, 300, (u, v) => 0.006 * layers2(u * 22, v * 22, 4)), bumpy(plain('#4a4c4e', { shine: 0.035, roughness: 0.35 }), 0.01, 0.4));
      for (let i = 0; i < 620; i++) {
        const [x, z] = [random.between(-0.6, 0.6), random.between(-0.6, 0.6)];
        // How thickly the leaves lie here: 0 towards the corner with positive x and negative z, 1
        // towards the opposite one. The noise makes the border between them irregular.
        const share = smooth(-0.25, 0.55, -0.7 * x + 0.8 * z + 0.25 * noise2(x * 4, z * 4));
        // Of the 620 attempts, this keeps few on the bare side and nearly all in the full corner.
        // In the centre, with the noise at 0, `share` is 0.23 and the chance 0.03 + 0.23² = 0.08.
        // The 0.03 scatters single leaves over the bare stone.
        if (random.next() > 0.03 + share * share) continue;
        // The height starts at the scale of the relief and varies, so that leaves lying on each
        // other are not in the same plane.
        scene.add(random.pick(leaves), gold, { at: [x, 0.006 + random.next() * 0.012, z], size: random.between(0.036, 0.056), up: [random.spread() * 0.25, 1, random.spread() * 0.25], turn: random.next() * 6.28 });
      }
      scene.finish();
      // The view goes almost straight down. The 0.001 keeps it from being exactly parallel to the
      // vertical axis and makes it point very slightly towards -z.
      return photograph(frame, { scene, sky: evenSky([[0, hex('#c4ccd4')], [1, hex('#e8edf2')]], 0.9), sun: soft, samples: 28, bounces: 2, camera: { from: [0, 1.1, 0.001], to: [0, 0, 0], angle: 44 } });
    },
  },
  {
    name: 'lotus-bud',
    title: '小荷才露尖尖角',
    tags: '花草 节气 国风 诗词',
    categories: '花木 极简',
    shows: '荷花 花苞 雾 夏天 池塘',
    mood: '清雅',
    take: (frame) => {
      const random = new Random(16);
      const sky = evenSky([[-1, hex('#9fb3a6')], [0, hex('#d7ded6')], [0.4, hex('#cbd5d2')], [1, hex('#b4c3c6')]], 1);
      // The water runs from z = 6, behind the camera, to z = -54 and is 60 wide, so that its edges
      // stay out of the foreground and the far one fades in the mist.
      const scene = new Scene().add(new Mesh().cloth(1, 1, (u, v) => [(u - 0.5) * 60, 0, 6 - v * 60]).finish(), water('#2c3f36', new Waves({ speed: 2, bearing: 80, width: 5 }), 0.03));
      const leaf = [1, 2, 3].map(() => lotusLeaf(random));
      // Each row holds x, z, height and size, with z before the height. The last leaf, at a height
      // of 0.008, floats on the water: it lies flat and gets no stalk, while the raised ones tilt
      // towards the camera.
      for (const [x, z, high, size] of [[-0.42, 0.3, 0.3, 0.3], [0.62, -0.6, 0.24, 0.34], [-1.1, -1.8, 0.4, 0.36], [1.4, -3.2, 0.5, 0.4], [-0.1, -4.4, 0.4, 0.4], [0.25, 0.75, 0.008, 0.2]]) {
        scene.add(random.pick(leaf), lotusGreen, { at: [x, high, z], size, turn: random.next() * 6, up: high > 0.1 ? [random.spread() * 0.2, 1, 0.35] : [0, 1, 0] });
        if (high < 0.1) continue;
        const stalk = new Mesh();
        // The stalk begins at -0.3, below the surface, so that its lower end does not show.
        tube(stalk, [[x, -0.3, z], [x + 0.02, high / 2, z], [x, high, z]], () => 0.006, 6);
        scene.add(stalk.finish(), plain('#55722f'));
      }
      lotus(scene, [0.1, 0.72, 0.4], 0.15, 0.16, random);
      scene.finish();
      // The focus belongs to the bud: the camera is at z = 2.8 and the bud at 0.4, about 2.4
      // apart. If either moves, `focus` has to follow.
      return photograph(frame, {
        scene, sky, samples: 28, bounces: 3,
        camera: { from: [0, 0.75, 2.8], to: [0, 0.72, 0], angle: 31, lens: 0.03, focus: 2.42, shift: 0.04 },
        air: mist({ thickness: 0.16, far: 60 }, sky),
      });
    },
    print: { stops: 0.5 },
  },
  {
    name: 'lotus-leaves',
    title: '接天莲叶无穷碧',
    tags: '花草 节气 诗词 风景',
    categories: '花木 四季',
    shows: '荷叶 荷花 俯瞰 夏天 绿色',
    mood: '清凉',
    width: 1080,
    height: 1080,
    take: (frame) => {
      const random = new Random(47);
      const scene = new Scene().add(sheet([-8, 0, -8], [16, 0, 0], [0, 0, 16]), water('#04120f', new Waves({ speed: 2, bearing: 80, width: 5 }), 0.03));
      const leaf = [1, 2, 3, 4, 5].map(() => lotusLeaf(random));
      // The leaves placed so far. A `Vector` serves as a plain triple here: x, z and radius, not a
      // point in space.
      const taken: Vector[] = [];
      // Tries random places until 110 leaves have found one. The limit of 3000 ends the search if
      // the water is too full for that many.
      for (let i = 0; i < 3000 && taken.length < 110; i++) {
        const [x, z, size] = [random.between(-1.9, 1.9), random.between(-1.9, 1.9), random.between(0.16, 0.4)];
        // Keeps a wedge of dark water open at the back right, by refusing 96 % of the leaves
        // there. For x = 1 and z = -1, 1 + 0.9 is above 0.35, so the place belongs to it. The
        // random number comes last in the condition and is drawn just for places inside the wedge.
        if (x > -0.1 && z < 0.2 && x - z * 0.9 > 0.35 && random.next() < 0.96) continue;
        // Neighbours may overlap a little: two leaves with a radius of 0.3 need a distance of 0.48
        // instead of 0.6. The different heights below help to keep overlapping leaves apart.
        if (taken.some(([a, b, r]) => Math.hypot(a - x, b - z) < (r + size) * 0.8)) continue;
        taken.push([x, z, size]);
        scene.add(random.pick(leaf), lotusGreen, { at: [x, random.between(0.01, 0.14), z], size, turn: random.next() * 6, up: [random.spread() * 0.1, 1, random.spread() * 0.1] });
      }
      // The flowers are not compared with `taken`. Their heights of 0.34 and 0.3 put them above
      // the leaves, which end at 0.14.
      lotus(scene, [-0.42, 0.34, 0.5], 0.2, 1, random);
      lotus(scene, [-1.15, 0.3, -0.75], 0.16, 0.7, random);
      scene.finish();
      return photograph(frame, { scene, sky: evenSky([[0, hex('#8fa3a8')], [1, hex('#d2dde2')]], 0.8), sun: soft, samples: 28, bounces: 3, camera: { from: [0, 4, 0.5], to: [0, 0, 0.02], angle: 42 } });
    },
    print: { stops: -0.7, warmth: 0.15 },
  },
  {
    name: 'withered-lotus',
    title: '留得枯荷听雨声',
    tags: '诗词 国风 节气 书法',
    categories: '四季 极简 花木',
    shows: '残荷 枯荷 冬天 倒影 水墨',
    mood: '萧瑟',
    take: (frame) => {
      const random = new Random(71);
      const sky = evenSky([[0, hex('#e4e4de')], [0.4, hex('#dadcd8')], [1, hex('#c3c9ca')]], 1);
      const scene = new Scene().add(new Mesh().cloth(1, 1, (u, v) => [(u - 0.5) * 90, 0, 8 - v * 90]).finish(), water('#6e746f', new Waves({ speed: 2, bearing: 80, width: 5 }), 0.02));
      const dark = plain('#2b2723');
      // Withered leaves that have collapsed around their centre. Depending on the direction, the
      // rim sinks by 0.11 to 1.1 times the radius, before the small ripple is added. `k` shifts
      // the waves, which gives four different shapes.
      const folded = [1, 2, 3, 4].map((k) => disc((round) => 1 + 0.12 * Math.sin(round * 5 + k), (share, round) => -1.1 * share ** 1.4 * (0.55 + 0.45 * Math.sin(round * 2 + k)) + 0.12 * Math.sin(round * 9), 60, 7).finish());
      for (let i = 0; i < 26; i++) {
        // The exponent gathers the stalks in front: a draw of 0.5 gives z = -2.7, where an even
        // spread would give -3.5.
        const z = 1 - 9 * random.next() ** 1.3;
        // The strip widens with the distance from the camera at z = 5, as its view does: 1.4 to
        // either side at z = 1, but 4.7 at z = -8.
        const x = random.between(-0.4, 0.4) * (5 - z) * 0.9;
        // Leaves the water at the front left empty. These stalks are not replaced, so there are
        // fewer than 26 if any fall there.
        if (x < -0.1 && z > -1.5) continue;
        const tall = random.between(0.35, 1.15);
        const lean = random.spread() * 0.4;
        const knee: Vector = [x + lean * 0.4, tall, z];
        const stalk = new Mesh();
        const broken = random.next() < 0.45;
        // A broken stalk bends at the knee and ends lower, at 0.2 to 0.6 of its height. An
        // unbroken one ends at the knee itself, so `head` is the place for the leaf or the seed
        // pod in both cases.
        const head: Vector = broken ? [knee[0] + lean + 0.25, tall * random.between(0.2, 0.6), z] : knee;
        tube(stalk, broken ? [[x, -0.3, z], [x + lean * 0.15, tall * 0.6, z], knee, head] : [[x, -0.3, z], [x + lean * 0.2, tall * 0.6, z], knee], () => 0.0065, 6);
        scene.add(stalk.finish(), dark);
        // Seven in ten carry a leaf, which hangs upside down on a broken stalk because its `up`
        // points downwards. The others get a seed pod: a ball whose upper half is pressed flat, as
        // `b` above 0 becomes 0.
        if (random.next() < 0.7) scene.add(random.pick(folded), dark, { at: head, size: random.between(0.12, 0.2), turn: random.next() * 6, up: broken ? [0.4, -0.6, 0.2] : [random.spread() * 0.4, 1, 0.3] });
        else scene.add(ball(([a, b, c]) => [a * 0.05, (b > 0 ? 0 : b) * 0.06, c * 0.05], 12), dark, { at: head, up: [random.spread(), 1, 0.3] });
      }
      scene.finish();
      return photograph(frame, { scene, sky, samples: 24, bounces: 3, camera: { from: [0, 1.3, 5], to: [0, 0.62, 0], angle: 32 }, air: mist({ thickness: 0.045, far: 60 }, sky) });
    },
    print: { stops: 1.3, contrast: 1.1, colour: 0.6 },
  },
  {
    name: 'wisteria',
    title: '紫藤挂云木',
    tags: '花草 节气 诗词 心情',
    categories: '花木 四季',
    shows: '紫藤 紫色 春天 花串',
    mood: '浪漫',
    take: (frame) => {
      const random = new Random(64);
      const sky = evenSky([[-1, hex('#51663e')], [0, hex('#a9bd8a')], [0.4, hex('#e0e6cf')], [1, hex('#ffffff')]], 1);
      const scene = new Scene();
      // Two stages of a blossom, open and half closed. The second is used for the lowest part of a
      // cluster, where `share` exceeds 0.72.
      const one = [0.9, 0.5].map((open) => petals({ petals: 4, size: 0.026, open, notch: 0.05, width: 1.1 }, random));
      const tones = [petal('#b9a2e0', '#8465bd'), petal('#cdb9ea', '#9a7dcb'), petal('#e4d8f4', '#b79fdd')];
      const stem = new Mesh();
      for (let i = 0; i < 46; i++) {
        const z = random.between(-2.4, 0.6);
        // Clusters further back spread wider to fill the view: up to 0.81 from the middle at z =
        // 0.6 and 1.52 at z = -2.4.
        const x = random.between(-0.95, 0.95) * (1 - z * 0.25);
        const long = random.between(0.34, 0.66);
        // The clusters hang from an arch that is highest at x = -0.4. It falls five times as
        // steeply to the right: before the random part, `top` is 1.0 at x = 0.6 and still 1.27 at
        // x = -0.9.
        const top = 1.3 - 0.3 * Math.abs(x + 0.4) * (x < -0.2 ? 0.2 : 1) + random.spread() * 0.12;
        tube(stem, [[x, top + 0.25, z], [x, top, z], [x + 0.02, top - long, z]], () => 0.003, 4);
        for (let k = 0; k < 90; k++) {
          const share = random.next();
          const round = random.next() * 6.28;
          // The cluster tapers downwards. Its radius is 0.076 at the top, 0.05 halfway and 0.008
          // at the tip.
          const out = 0.068 * (1 - share) ** 0.7 + 0.008;
          // The tones are ordered from dark to pale, and the top of a cluster gets the palest. At
          // `share` 0.5 the sum lies between 1 and 2.2, so the middle and the pale tone mix. At
          // the top it can reach 3, which `Math.min` brings back to the last index.
          scene.add(one[share > 0.72 ? 1 : 0], tones[Math.min(2, Math.floor((1 - share) * 2 + random.next() * 1.2))], {
            at: [x + Math.cos(round) * out, top - share * long, z + Math.sin(round) * out], up: [Math.cos(round), -0.35, Math.sin(round)], turn: random.next() * 6, size: 1.1 - 0.55 * share,
          });
        }
      }
      const leaf = blade({ length: 0.09, width: 0.03, bend: 0.5 }).finish();
      for (let i = 0; i < 260; i++) scene.add(leaf, plain('#6d8f3c', { through: '#9dbb4a', variety: 0.3 }), { at: [random.between(-1.2, 1.2), random.between(0.95, 1.35), random.between(-2, 0.8)], up: [random.spread(), random.spread() - 0.4, random.spread()], turn: random.next() * 6 });
      scene.add(stem.finish(), plain('#6f7f45')).finish();
      return photograph(frame, { scene, sky, sun: { ...soft, direction: [0.3, 0.7, -0.6] }, samples: 24, bounces: 3, camera: { from: [0, 0.05, 3.3], to: [0, 0.28, 0], angle: 31, lens: 0.045, focus: 3.1 } });
    },
  },
  {
    name: 'lavender',
    title: '紫色原野',
    tags: '花草 旅行 风景 心情',
    categories: '田野 花木',
    shows: '薰衣草 紫色 花田 夏天 夕阳',
    mood: '浪漫',
    width: 1440,
    height: 1080,
    take: (frame) => {
      const random = new Random(22);
      const { sky, sun } = daylight({ sunHeight: 5, sunBearing: 18, dust: 1.6, sunRadius: 0.01 });
      const from: Vector = [0, 1.9, 3];
      // The field is flat up to z = -80. Behind it hills rise, which reach their full height of
      // about 34, varied by noise, at z = -480.
      const land = (x: number, z: number) => smooth(-80, -480, z) * 34 * (1 + layers2(x / 130, z / 150, 4));
      const scene = new Scene().add(groundMesh(land, { from, near: 0.6, far: 900, angle: 76, columns: 300, rows: 300 }), plain('#5a4a34'));
      const bush = [1, 2, 3].map(() => {
        const mesh = new Mesh();
        for (let i = 0; i < 110; i++) {
          const [round, lean] = [random.next() * 6.28, random.between(0, 0.9)];
          // A direction of length 1 that leans away from the vertical by at most 0.9 radians, so
          // the stems form a dome.
          const way: Vector = [Math.cos(round) * Math.sin(lean), Math.cos(lean), Math.sin(round) * Math.sin(lean)];
          const long = random.between(0.42, 0.62);
          // `places` holds two numbers for each point. Its length before a tube is added marks
          // where the tube's points start, and the loop below overwrites the second number of
          // each. So 0 marks the stem and 1 the flower, and one mesh can carry two materials.
          const first = mesh.places.length;
          tube(mesh, [[0, 0, 0], scale(way, long * 0.45), scale(way, long * 0.72)], () => 0.003, 3);
          for (let k = first; k < mesh.places.length; k += 2) mesh.places[k + 1] = 0;
          const next = mesh.places.length;
          // The flower spike starts at 0.7 of the length, slightly before the stem ends at 0.72,
          // which leaves no gap. Its radius swells from 0.006 to 0.013 and narrows to 0.003 at the
          // tip.
          tube(mesh, [scale(way, long * 0.7), scale(way, long * 0.78), scale(way, long * 0.92), scale(way, long)], (share) => 0.013 * Math.sin(0.5 + share * 2.4), 5);
          for (let k = next; k < mesh.places.length; k += 2) mesh.places[k + 1] = 1;
        }
        return mesh.finish();
      });
      const [green, violet] = [plain('#6f7d4a'), plain('#6a4a9c', { through: '#8a66b8', variety: 0.2 })];
      for (let row = -16; row <= 16; row++) {
        // The bushes of a row stand closer together in front. From z = -14 on, where gaps are hard
        // to see, the larger step saves a great many of them.
        for (let z = 1; z > -70; z -= z > -14 ? 0.42 : 0.8) {
          const x = row * 1.5 + 0.5;
          // Skips bushes far outside the view. At z = 1 the limit is 4.24, which leaves six of the
          // 33 rows. At the far end it is about 48, and all rows pass.
          if (Math.abs(x) > 3 + (3 - z) * 0.62) continue;
          // `spot.v` is the mark written into `places` above, so it separates flower from stem.
          scene.add(random.pick(bush), (spot, surface) => (spot.v > 0.5 ? violet : green)(spot, surface), { at: [x + random.spread() * 0.06, 0, z], size: random.between(0.95, 1.25), turn: random.next() * 6 });
        }
      }
      scene.finish();
      return photograph(frame, { scene, sky, sun, samples: 24, bounces: 3, camera: { from, to: [0.5, 1.55, -6], angle: 38 }, air: mist({ thickness: 0.0016, far: 1500 }, sky, sun) });
    },
  },
  {
    name: 'sunflowers',
    title: '向阳而生',
    tags: '花草 早安 心情 旅行',
    categories: '田野 花木',
    shows: '向日葵 夏天 黄色 蓝天',
    mood: '热烈',
    take: (frame) => {
      const random = new Random(29);
      const { sky, sun } = daylight({ sunHeight: 32, sunBearing: -150, dust: 1.3 });
      const scene = new Scene().add(sheet([-60, 0, -120], [120, 0, 0], [0, 0, 124]), plain('#3c4420'));
      // Three variants of two rings. With 22 and 19 petals the rings cannot line up, so the gaps
      // of one are partly covered by the other.
      const rays = [0, 1, 2].map(() => [petals({ petals: 22, size: 0.15, open: 1.25, notch: -0.15, width: 0.34 }, random), petals({ petals: 19, size: 0.14, open: 1.15, notch: -0.15, width: 0.34 }, random)]);
      const seeds = ball(([x, y, z]) => [x * 0.084, Math.max(y, -0.2) * 0.02 + 0.035, z * 0.084], 30);
      const yellow = petal('#ffc61e', '#e88a06');
      const heart: Material = (spot, surface) => {
        // The distance from the centre, from 0 to 1 at the edge. The 0.084 is the radius of
        // `seeds` and has to change with it. The lighter brown begins at 0.62, which is 0.052 from
        // the centre.
        const ring = Math.hypot(spot.ownX, spot.ownZ) / 0.084;
        plain(ring > 0.62 ? '#6b4216' : '#3a2a14')(spot, surface);
        spot.nx += 0.5 * noise2(spot.ownX * 700, spot.ownZ * 700);
      };
      const leaf = blade({ length: 0.26, width: 0.17, bend: 1.1, belly: 0.35 }).finish();
      const green = plain('#5a7a2c', { through: '#86a535', variety: 0.25 });
      for (let i = 0; i < 520; i++) {
        // Most flowers stand in front: a draw of 0.5 gives z = -7.1, not -12.1. The width on the
        // next line grows with the distance from the camera.
        const z = 0.9 - 26 * random.next() ** 1.7;
        const x = random.between(-0.5, 0.5) * (3.2 - z) * 0.95;
        const tall = random.between(1.25, 1.6);
        const at: Vector = [x, tall, z];
        // Mostly along z, so that the heads face the camera instead of the sky.
        const up: Vector = [0.25 + random.spread() * 0.25, 0.45 + random.spread() * 0.15, 1];
        const stand = { at, up, turn: random.next() * 6, size: random.between(0.85, 1.2) };
        const stalk = new Mesh();
        // The stalk runs behind the head and ends just below and behind it, so that it does not
        // pierce the disc of seeds.
        tube(stalk, [[x, 0, z - 0.05], [x, tall * 0.6, z - 0.06], [x, tall - 0.02, z - 0.02]], () => 0.012, 6);
        scene.add(stalk.finish(), green).add(seeds, heart, stand);
        for (const ring of random.pick(rays)) scene.add(ring, yellow, { ...stand, turn: random.next() * 6 });
        // Five leaves, from 0.4 to 0.84 of the height. Each is turned by 2.4 radians, about 137°,
        // from the one below, so none sits straight above another. Adding `i` turns the whole
        // pattern differently for each plant.
        for (let k = 0; k < 5; k++) scene.add(leaf, green, { at: [x, tall * (0.4 + 0.11 * k), z - 0.05], up: [Math.cos(k * 2.4 + i), 0.5, Math.sin(k * 2.4 + i)], turn: random.next() });
      }
      scene.finish();
      return photograph(frame, { scene, sky, sun, samples: 24, bounces: 3, camera: { from: [0, 1.55, 3.2], to: [0, 1.85, 0], angle: 36, lens: 0.022, focus: 2.7 } });
    },
  },
  {
    name: 'poppy',
    title: '虞美人',
    tags: '花草 心情 诗词',
    categories: '花木 极简',
    shows: '虞美人 红花 春天',
    mood: '娇艳',
    take: (frame) => {
      const random = new Random(55);
      const scene = new Scene();
      const red = petal('#f0401e', '#8c1410');
      // Each row holds x, y, z, size and opening. The first flower, at z = 0, is the one in focus,
      // and the others blur with their distance.
      for (const [x, y, z, size, open] of [[0.12, 0.12, 0, 1, 0.8], [-0.42, -0.16, -0.5, 0.95, 0.55], [0.55, -0.3, -1, 1, 0.9], [-0.7, 0.2, -2.2, 1, 0.8], [0.75, 0.3, -2.8, 1, 0.7]]) {
        const at: Vector = [x, y, z];
        const up: Vector = [random.spread() * 0.3, 1, 0.55];
        scene.add(petals({ petals: 4, size: 0.19, open, notch: 0.03, width: 1.75 }, random), red, { at, up, size, turn: random.next() * 6 });
        // A second, smaller ring inside the first, opened 0.8 times as far: 0.64 within 0.8. Both
        // are built anew for each flower, because the opening differs.
        scene.add(petals({ petals: 4, size: 0.17, open: open * 0.8, notch: 0.03, width: 1.75 }, random), red, { at, up, size, turn: random.next() * 6 });
        scene.add(stamens(0.11, 70, random), plain('#1c1418'), { at, up, size }).add(ball(([a, b, c]) => [a * 0.018, 0.025 + b * 0.022, c * 0.018], 16), plain('#7d8a4a'), { at, up, size });
        const stalk = new Mesh();
        tube(stalk, [[x - 0.09, y - 1.6, z], [x + 0.04, y - 0.6, z - 0.02], [x + 0.01, y - 0.12, z - 0.03], at], () => 0.006, 7);
        scene.add(stalk.finish(), plain('#6f8a45'));
      }
      const kinds = [1, 2].map(() => turf(200, 1, [0.5, 1.1], 0.014, random));
      // Sixteen strips of grass, one behind the other from z = -1.2 to -5.7. They begin behind the
      // main flower and dissolve into a soft background.
      for (let i = 0; i < 16; i++) scene.add(random.pick(kinds), grass('#4b6a32', '#a4b868'), { at: [random.between(-2, 2), -1.5, -1.2 - i * 0.3] });
      scene.finish();
      return photograph(frame, { scene, sky: portrait(['#5c7044', '#b9c698', '#e9ead8']), sun: { ...soft, direction: [0.4, 0.7, -0.55] }, samples: 28, bounces: 3, camera: { from: [0, 0.1, 2.6], to: [0, 0.1, 0], angle: 30, lens: 0.05, focus: 2.55 } });
    },
  },
  {
    name: 'orchid-leaves',
    title: '空谷幽兰',
    tags: '国风 书法 花草 诗词',
    categories: '花木 极简',
    shows: '兰花 兰草 墨 白墙',
    mood: '幽雅',
    take: (frame) => {
      const random = new Random(92);
      const scene = new Scene().add(sheet([-3, -2, -0.5], [6, 0, 0], [0, 5, 0]), paper('#e8e2d2', 0.7));
      const leaf = plain('#3d5a30', { through: '#5d7a35', shine: 0.035, roughness: 0.35, variety: 0.3 });
      for (let i = 0; i < 21; i++) {
        // Every third blade bends to the left, so 7 go there and 14 to the right. `side` then sets
        // the sign of the twist, the turn and the lean together.
        const side = i % 3 === 0 ? -1 : 1;
        scene.add(blade({ length: random.between(0.9, 1.6), width: 0.034, bend: random.between(0.5, 2.1), belly: 0.3, rows: 24, twist: side * 1.3 }).finish(), leaf, { at: [-0.36 + random.spread() * 0.05, -1.02, random.spread() * 0.04], turn: side * random.between(0.9, 1.9), up: [side * random.between(0, 0.35), 1, random.spread() * 0.1] });
      }
      const tone = petal('#dfe3a8', '#b6bf6a');
      // These places follow the upper points of `stalk` below, and the flowers sit 0.02 in front
      // of it. Moving a flower means moving the matching point too.
      for (const [x, y] of [[0.05, 0.17], [0.12, 0.34], [0.0, 0.46]]) {
        const at: Vector = [x, y, 0.05];
        scene.add(petals({ petals: 5, size: 0.085, open: 1.0, notch: -0.15, width: 0.42 }, random), tone, { at, up: [random.spread() * 0.4, 0.2, 1], turn: random.next() * 6 });
        scene.add(petals({ petals: 2, size: 0.04, open: 0.6, width: 0.9 }, random), petal('#f3e9d8', '#a33a4a'), { at, up: [0, 0.2, 1] });
      }
      const stalk = new Mesh();
      tube(stalk, [[-0.34, -1.02, 0.02], [-0.12, -0.2, 0.03], [0.05, 0.17, 0.03], [0.1, 0.34, 0.03], [0, 0.48, 0.03]], () => 0.005, 7);
      scene.add(stalk.finish(), plain('#8a8f55')).finish();
      // The sun stands at the front left, so the leaves cast their shadows on the wall behind
      // them, shifted to the right. Its radius of 0.05 gives the shadows soft edges.
      return photograph(frame, { scene, sky: evenSky([[0, hex('#c9c4ba')], [1, hex('#dfe5ec')]], 0.8), sun: { direction: [-0.55, 0.45, 0.7], colour: [3.2, 2.8, 2.3], radius: 0.05 }, samples: 28, bounces: 3, camera: { from: [0, 0, 3], to: [0, 0, 0], angle: 34 } });
    },
    print: { stops: 0.7 },
  },
  {
    name: 'bamboo-wall',
    title: '竹影扫阶',
    tags: '国风 书法 诗词 心情',
    categories: '花木 街巷 极简',
    shows: '竹子 白墙 影子 绿色',
    mood: '清雅',
    take: (frame) => {
      const random = new Random(83);
      const scene = new Scene().add(sheet([-4, -2, -0.45], [8, 0, 0], [0, 6, 0]), bumpy(plain('#e9e6df'), 0.3, 0.03));
      const sprays = [1, 2, 3, 4, 5].map(() => spray(random, 0.42, 14));
      const green = plain('#5f7f34', { through: '#8aa63a', variety: 0.3, shine: 0.035, roughness: 0.35 });
      const stems = new Mesh();
      for (const [x, lean] of [[-0.95, 0.12], [-0.78, 0.2], [-0.55, 0.1], [0.98, -0.1]]) {
        // Forty points, 0.09 apart in height. The lean grows with the square of the height, so the
        // stem starts upright and curves more and more.
        const path = Array.from({ length: 40 }, (_, i): Vector => [x + lean * (i / 20) ** 2 * 0.4, -1.5 + i * 0.09, 0]);
        // `share * 39` counts the points of the path from 0 to 39, and a stretch at every fourth
        // is 1.2 times as thick. These are the joints of the bamboo, 0.36 apart. The 39 depends on
        // the number of points in `path`.
        tube(stems, path, (share) => 0.016 * ((share * 39) % 4 < 0.5 ? 1.2 : 1), 9);
        for (let k = 0; k < 30; k++) {
          // Picks one of the points 12 to 38, so the stem stays bare below y = -0.42.
          const at = path[12 + Math.floor(random.next() * 27)];
          // The stem on the right is turned by half a circle, so that its sprays reach into the
          // picture like those from the left.
          scene.add(random.pick(sprays), green, { at, size: random.between(0.8, 1.4), turn: random.between(-0.9, 0.9) + (x > 0 ? Math.PI : 0) });
        }
      }
      scene.add(stems.finish(), plain('#6f8a45', { shine: 0.04 })).finish();
      // The radius of the sun is a fifth of the one in `soft`, which keeps the shadows on the wall
      // crisp.
      return photograph(frame, { scene, sky: evenSky([[0, hex('#c4cbd0')], [1, hex('#dfe8f2')]], 0.7), sun: { direction: [-0.5, 0.62, 0.6], colour: [4.6, 4, 3.2], radius: 0.01 }, samples: 28, bounces: 3, camera: { from: [0, 0.3, 3.8], to: [0, 0.3, 0], angle: 32 } });
    },
    print: { stops: 0.5 },
  },
  {
    name: 'dew-grass',
    title: '白露未晞',
    tags: '节气 早安 花草 诗词',
    categories: '花木 四季',
    shows: '草 露珠 清晨 绿色 微距',
    mood: '清新',
    width: 1440,
    height: 1080,
    take: (frame) => {
      const random = new Random(13);
      const sky = evenSky([[-1, hex('#2f4a1e')], [0, hex('#8fae55')], [0.3, hex('#e6e9b8')], [1, hex('#fffbe6')]], 1);
      const scene = new Scene();
      const drop = ball(undefined, 14);
      const clear: Material = (_spot, surface) => {
        surface.r = surface.g = surface.b = 0;
        surface.bend = 1.33;
      };
      const leaf = grass('#3f6a1e', '#a9c95a', 0.8);
      for (let i = 0; i < 85; i++) {
        // The first 13 blades stand close to z = 0, which is 0.55 from the camera and thus in
        // focus. The rest are scattered in depth and blur.
        const z = i < 13 ? random.spread() * 0.012 : random.between(-0.9, 0.12);
        const x = random.between(-0.22, 0.22) * (1 - z * 2);
        const long = random.between(0.16, 0.3);
        const lean = random.spread() * 0.4;
        const mesh = new Mesh();
        // The blade is made straight and then bent sideways by `lean * b * b * 3`, which is 0 at
        // the root and grows towards the tip.
        mesh.include(blade({ length: long, width: 0.0075, bend: 0, rows: 12, belly: 0.2 }), ([a, b, c]) => [a + lean * b * b * 3, b, c], () => [0.5, 0.9]);
        scene.add(mesh.finish(), leaf, { at: [x, -0.16, z] });
        // Drops go on the first 27 blades, nine on each. That includes the sharp ones in front.
        if (i > 26) continue;
        for (let k = 0; k < 9; k++) {
          const y = long * random.between(0.35, 0.95);
          const size = random.between(0.0009, 0.0034);
          // Repeats the curve of the blade for the height `y`, so both formulas must stay the
          // same. With a lean of 0.4 and y = 0.2 the shift is 0.048. The drops then alternate
          // between the left and right edge, and larger ones sit further out. The -0.16 is the
          // height at which the blade is placed.
          scene.add(drop, clear, { at: [x + lean * y * y * 3 + (k % 2 ? 1 : -1) * (0.003 + size * 0.8), y - 0.16, z], size });
        }
      }
      scene.finish();
      return photograph(frame, { scene, sky, sun: { direction: [0.25, 0.5, -0.83], colour: [7, 6.2, 4.6], radius: 0.03 }, samples: 36, bounces: 6, brightest: 8, camera: { from: [0, 0.015, 0.55], to: [0, 0.012, 0], angle: 22, lens: 0.013, focus: 0.55 } });
    },
  },
  {
    name: 'peach-bank',
    title: '桃花流水',
    tags: '花草 诗词 风景 节气',
    categories: '花木 山水 四季',
    shows: '桃花 溪水 春天 落花',
    mood: '烂漫',
    take: (frame) => {
      const random = new Random(88);
      const { sky, sun } = daylight({ sunHeight: 26, sunBearing: 70, dust: 3 });
      const from: Vector = [0, 1.8, 8];
      const scene = new Scene().add(groundMesh(() => 0, { from, near: 0.6, far: 800, angle: 80, columns: 20, rows: 50 }), water('#22362f', new Waves({ speed: 2, bearing: 10, width: 4 }), 0.06));
      // The ground lies at about -0.8 on the left, under the water at 0, and rises to about 0.7 on
      // the right, so the shoreline appears where it crosses 0. Noise makes the shore wind, and `z
      // * 0.08` moves it to the left with the distance. From z = -30 on hills are added.
      const bank = (x: number, z: number) => -0.8 + 1.5 * smooth(1, 3.4, x + 0.5 * layers2(z / 3, 1, 3) - z * 0.08) + 9 * smooth(-30, -90, z) * (1 + 0.6 * layers2(x / 16, z / 20, 3)) + 0.1 * layers2(x * 1.5, z * 1.5, 3);
      scene.add(groundMesh(bank, { from, near: 2, far: 160, angle: 80, columns: 500, rows: 500 }), plain('#5c7038'));
      const tree = new Mesh();
      // The trunk starts inside the bank: at x = 3 and z = 0 the ground is 0.59 high if the noise
      // is 0, and the trunk begins at 0.3.
      const buds = grow(tree, { from: [3, 0.3, 0], along: [-1.02, 1, 0.1], length: 1.9, thickness: 0.1, orders: 3, shoots: 6, crooked: 0.32, rise: 0.1, spread: 0.85, shorter: 0.62 }, random);
      scene.add(tree.finish(), bumpy(plain('#35281f'), 0.05, 0.3));
      // Listing the buds twice offers `bloom` each place two times, for denser blossom.
      bloom(scene, [...buds, ...buds], { size: 0.055, share: 0.8, tip: '#ffc4d4', heart: '#e4668c' }, random);
      const one = petals({ petals: 1, size: 0.045, open: 1.2, notch: 0.1 }, random);
      for (let i = 0; i < 420; i++) {
        const z = 5.5 - 16 * random.next() ** 1.6;
        // The drifting petals follow a winding line, as if carried by the stream. The band around
        // it widens from 0.54 at z = 5.5 to 1.82 at z = -10.5.
        const x = 0.3 + Math.sin(z * 0.7) * 0.6 + random.spread() * (0.5 + (6 - z) * 0.08);
        scene.add(one, petal('#ffd0dc', '#ee8aa6'), { at: [x, 0.008, z], turn: random.next() * 6 });
      }
      scene.finish();
      return photograph(frame, { scene, sky, sun, samples: 24, bounces: 3, camera: { from, to: [0.3, 1.7, 0], angle: 40, lens: 0.012, focus: 8 }, air: mist({ thickness: 0.007, far: 300 }, sky, sun) });
    },
  },
  {
    name: 'clover',
    title: '绿意',
    tags: '花草 手账 心情 早安',
    categories: '纹理 花木',
    shows: '三叶草 绿色 叶子 草地',
    mood: '生机',
    take: (frame) => {
      const random = new Random(66);
      const scene = new Scene().add(sheet([-1, 0, -1], [2, 0, 0], [0, 0, 2]), plain('#101a0a'));
      // One leaflet, with a shallow notch at angle 0, where the radius is 0.84. The height is 0
      // along the x axis and grows to both sides of it, which folds the leaflet along its middle.
      const leaf = disc((round) => 1 - 0.16 * Math.exp(-((Math.atan2(Math.sin(round), Math.cos(round)) / 0.3) ** 2)), (share, round) => 0.14 * Math.abs(Math.sin(round)) * share, 30, 5);
      const trio = [1, 2, 3].map(() => {
        const mesh = new Mesh();
        for (let k = 0; k < 3; k++) {
          const a = k * 2.094 + random.spread() * 0.1;
          // Moves the leaflet outwards before turning it. Its edge at x = -1 comes to -0.05, so
          // the three meet at the centre with a small overlap, and the notches point outwards.
          // 2.094 is a third of a full turn.
          mesh.include(leaf, ([x, y, z]) => [(x + 0.95) * Math.cos(a) - z * Math.sin(a), y, (x + 0.95) * Math.sin(a) + z * Math.cos(a)]);
        }
        return mesh.finish();
      });
      const green: Material = (spot, surface) => {
        const chance = Math.abs(Math.sin(spot.thing * 12.9898));
        // The pale mark across the leaflets: strongest, at 0.5, where `v` is 0.58, and gone 0.13
        // away from it. At its middle it adds 0.07 to the green.
        const pale = smooth(0.13, 0, Math.abs(spot.v - 0.58)) * 0.5;
        surface.r = mix(0.05, 0.13, chance) + 0.1 * pale;
        surface.g = mix(0.17, 0.3, chance) + 0.14 * pale;
        surface.b = 0.035 + 0.06 * pale;
        surface.throughG = 0.12;
        surface.throughR = 0.05;
        surface.shine = 0.03;
        surface.roughness = 0.5;
      };
      // The leaves lie at different heights, between 0.02 and 0.085, so that upper ones shade
      // lower ones. The nearly black ground shows through the gaps as depth.
      for (let i = 0; i < 3400; i++) {
        scene.add(random.pick(trio), green, { at: [random.between(-0.42, 0.42), random.between(0.02, 0.085), random.between(-0.55, 0.55)], size: random.between(0.007, 0.0165), turn: random.next() * 6, up: [random.spread() * 0.3, 1, random.spread() * 0.3] });
      }
      scene.finish();
      // The camera is 1 above the ground and focuses at 0.93, so the sharp plane is 0.07 high,
      // among the upper leaves. Lower ones are slightly soft.
      return photograph(frame, { scene, sky: evenSky([[0, hex('#b4c0c4')], [1, hex('#eef3f6')]], 0.9), sun: soft, samples: 24, bounces: 3, camera: { from: [0, 1, 0.001], to: [0, 0, 0], angle: 42, lens: 0.012, focus: 0.93 } });
    },
    print: { stops: -0.5 },
  },
];
