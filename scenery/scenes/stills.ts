/** Small things on tables and at windows. */
import { hex } from '../light/colours';
import { blend, bumpy, type Material, plain, straighten } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { layers2, layers3, noise2 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { evenSky } from '../light/sky';
import { add, mix, scale, smooth, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { bloom, petal } from '../things/blossoms';
import { culm, leafGreen, spray } from '../things/leaves';
import { blade, disc, grow, petals } from '../things/plants';
import { afternoon, black, clay, corner, room, skylight, sunlight } from '../things/rooms';
import { steam } from '../things/steam';
import { glaze, linen, paper, plaster, stone, wood } from '../things/stuff';
import { ball, block, sheet, turned, walled } from '../things/vessels';
import { windowWall } from '../things/windows';

/**
 * The disc that uses this is the tea itself; the caller passes only a colour, so the filled cups
 * differ in hue but not in gloss.
 */
const tea = (colour: string): Material => plain(colour, { shine: 0.03, roughness: 0.03 });
/**
 * Profiles are lists of [radius, height] pairs in metres, from foot to rim, and the second
 * argument of `walled` is the wall thickness. Liquid discs elsewhere are sized to the inside of
 * these walls, so a change here means resizing them too. At size 1.25 this bowl is 0.075 in radius
 * and 0.08 high.
 */
const bowl = turned(walled([[0.022, 0], [0.024, 0.007], [0.042, 0.022], [0.055, 0.045], [0.06, 0.064]], 0.0026));
const cup = turned(walled([[0.015, 0], [0.016, 0.005], [0.026, 0.014], [0.031, 0.026], [0.034, 0.036]], 0.0018));

/** A camera one metre above the middle of a table, which looks straight down. */
const above = { from: [0, 1, 0.001] as Vector, to: [0, 0, 0] as Vector };

/** Adds leaves outside of the picture, whose shadows fall on `on`. */
function shade(scene: Scene, on: Vector, sun: Vector, size: number, random: Random) {
  const twigs = new Mesh();
  // The twig starts one step from `on` along the sun direction, so its shadow lands near `on`. The
  // start is also offset sideways by about 1.12 times `size`, and the heading runs back against
  // that offset for 1.7 times `size`, which carries the twig across the line to the sun and out
  // the other side.
  const buds = grow(twigs, { from: add(add(on, scale(sun, 1)), [size, 0, size * 0.5]), along: [-1, 0.1, -0.6], length: size * 1.7, thickness: 0.006, orders: 2, shoots: 4, shorter: 0.55, rise: 0 }, random);
  const leaf = blade({ length: 0.1, width: 0.028, bend: 0.5 }).finish();
  // One leaf mesh serves all buds. Each leaf follows the direction of its bud, and the three
  // random draws keep the leaves from lying parallel.
  for (const { at, along } of buds) scene.add(leaf, black, { at, up: add(along, [random.spread(), random.spread() * 0.5, random.spread()]) });
  scene.add(twigs.finish(), black);
}

/**
 * Each `take` builds its own scene, finishes it after the last object is added and then hands it
 * to `photograph`. Where `Random` is used it is created inside `take` with a fixed seed and shared
 * by all helpers, so draws are consumed in source order: inserting, removing or reordering one
 * changes everything placed after it in that picture.
 */
export const stills: Shot[] = [
  {
    name: 'tea-above',
    title: '且将新火试新茶',
    tags: '美食 诗词 心情 老物件',
    categories: '茶席',
    shows: '茶 茶杯 茶壶 俯拍 亚麻',
    mood: '闲适',
    take: (frame) => {
      const random = new Random(12);
      // The last argument lifts the cloth in soft waves of a few millimetres, which is why this
      // sheet gets a 200 by 200 grid while the flat table tops pass none.
      const scene = new Scene().add(sheet([-1, 0, -1], [2, 0, 0], [0, 0, 2], 200, 200, (u, v) => 0.006 * layers2(u * 6, v * 5, 2)), linen('#8f9a92', 0.002));
      // The board starts at 0.003 and is 0.014 thick, so its top is at 0.017. The cups, the tea
      // and the pot all stand at that height and must move with it.
      scene.add(block(0.3, 0.014, 0.44, 0.006), wood('#2c1c12', '#5c3f29', { plank: 3 }), { at: [0.12, 0.003, 0.1], turn: 0.12 });
      for (const [x, z, colour] of [[0.06, -0.04, '#b3631a'], [0.19, 0.02, '#a85a16'], [0.08, 0.11, '#b96a20']] as const) {
        // The tea takes the same place and size as its cup, so both scale together. At height
        // 0.027 the outer wall has a radius of about 0.0313; less the wall of 0.0018 that leaves
        // 0.0295, exactly the radius of the disc, so no ring of empty cup shows around it.
        scene.add(cup, glaze('#e3e4da'), { at: [x, 0.017, z], size: 1.25 }).add(turned([[0, 0.027], [0.0295, 0.027]]), tea(colour), { at: [x, 0.017, z], size: 1.25 });
      }
      const pot: Vector = [0.14, 0.017, 0.25];
      // This profile runs back to radius 0 at the lid knob, so the shape is closed at the top and
      // needs no `walled`.
      scene.add(turned([[0.03, 0], [0.05, 0.01], [0.06, 0.035], [0.05, 0.06], [0.03, 0.07], [0.028, 0.076], [0.012, 0.084], [0.009, 0.092], [0.012, 0.1], [0, 0.104]]), clay, { at: pot });
      // Spout and handle are drawn in the pot's own coordinates, the spout towards negative x and
      // the handle opposite, and share one mesh so that a single turn moves both. The spout thins
      // from 0.011 to 0.006 along its length; the first points of both tubes lie within the body,
      // which hides the joins.
      const spout = new Mesh();
      tube(spout, [[-0.045, 0.03, 0], [-0.07, 0.042, 0], [-0.088, 0.062, 0]], (share) => 0.011 - 0.005 * share, 18);
      tube(spout, [[0.045, 0.052, 0], [0.082, 0.055, 0], [0.088, 0.03, 0], [0.05, 0.02, 0]], () => 0.005, 14);
      scene.add(spout.finish(), clay, { at: pot, turn: 0.9 });
      const twig = new Mesh();
      const buds = grow(twig, { from: [-0.3, 0.01, 0.36], along: [0.5, 0, -1], length: 0.3, thickness: 0.0025, orders: 1, shoots: 5, crooked: 0.2, rise: 0, flat: 0 }, random);
      scene.add(twig.finish(), plain('#4a382c'));
      // Needs the buds returned by `grow`, so the twig has to be grown first.
      bloom(scene, buds, { size: 0.014, share: 0.75, tip: '#fbeeee', heart: '#e4a3ae', notch: 0.05 }, random);
      // Comes last among the draws, so retuning the shadow leaves the twig and its blossoms as
      // they were.
      shade(scene, [-0.05, 0, -0.15], afternoon.direction, 0.5, random);
      scene.finish();
      return photograph(frame, { scene, brightest: 6, sky: skylight, sun: afternoon, samples: 28, bounces: 3, camera: { ...above, angle: 46 } });
    },
  },
  {
    name: 'matcha',
    title: '一碗春色',
    tags: '美食 心情 老物件',
    categories: '茶席 极简',
    shows: '抹茶 茶碗 绿色 黑色',
    mood: '静心',
    width: 1080,
    height: 1080,
    take: (frame) => {
      const scene = new Scene();
      corner(scene, wood('#15100d', '#33261d', { plank: 0.35 }), plaster('#2f2d2a'), 1.1);
      scene.add(bowl, bumpy(plain('#25221f', { shine: 0.04, roughness: 0.35 }), 0.01, 0.15), { at: [0, 0, 0], size: 1.25 });
      // The tea rises by a millimetre towards the middle. Its edge at 0.0535 just fits the bowl,
      // whose inner radius at height 0.05 is about 0.0537, and it must keep the bowl's place and
      // size.
      scene.add(turned([[0, 0.051], [0.0535, 0.05]], { sides: 60 }), (spot, surface) => {
        const froth = layers2(spot.ownX * 90, spot.ownZ * 90, 4);
        // One brightness factor multiplies all three channels, so the froth varies from dark to
        // light without shifting the hue.
        const light = 0.85 + 0.35 * froth;
        surface.r = 0.17 * light;
        surface.g = 0.27 * light;
        surface.b = 0.05 * light;
        surface.shine = 0.03;
        surface.roughness = 0.4;
        // Fine noise tilts the normal, not the shape, to suggest tiny bubbles. The changed normal
        // no longer has its old length, so `straighten` has to follow it.
        spot.nx += 0.25 * noise2(spot.ownX * 900, spot.ownZ * 900);
        straighten(spot);
      }, { at: [0, 0, 0], size: 1.25 });
      scene.finish();
      // The aim point is about 0.61 from the camera. The focus of 0.58 falls slightly in front of
      // it, so sharpness favours the near side of the bowl while the lens blurs the wall behind.
      return photograph(frame, {
        scene, brightest: 6, sky: room('#6d6a66', 0.3), sun: sunlight(34, -110, 3.4), samples: 32, bounces: 3,
        camera: { from: [0, 0.3, 0.55], to: [0, 0.055, -0.01], angle: 30, lens: 0.008, focus: 0.58 }, air: steam([0, 0.07, 0], 0.16, 0.028, [0.7, 0.68, 0.62], 5),
      });
    },
    print: { stops: -1 },
  },
  {
    name: 'latte',
    title: '午后咖啡',
    tags: '美食 心情 早安 手账',
    categories: '茶席 书桌',
    shows: '咖啡 拿铁 拉花 俯拍 木桌',
    mood: '慵懒',
    take: (frame) => {
      const random = new Random(31);
      const scene = new Scene().add(sheet([-1, 0, -1], [2, 0, 0], [0, 0, 2]), wood('#6b4a30', '#a87e56', { plank: 0.17 }));
      // Saucer, cup, handle and coffee are all measured from this one point, so the whole set
      // moves by changing it.
      const at: Vector = [0.07, 0, 0.13];
      const white = glaze('#e9e4d9', 0.12);
      scene.add(turned(walled([[0.03, 0], [0.05, 0.004], [0.085, 0.012], [0.098, 0.02]], 0.003)), white, { at });
      // The cup's profile begins at height 0.008 rather than 0 because it is measured from the
      // foot of the saucer and has to stand on it.
      scene.add(turned(walled([[0.026, 0.008], [0.038, 0.014], [0.052, 0.034], [0.058, 0.066]], 0.003)), white, { at });
      const handle = new Mesh();
      // Both ends reach into the cup wall so that no gap shows. The upper end does come through on
      // the inside, but its top is at 0.055 + 0.0055 = 0.0605, just under the coffee surface at
      // 0.061, which covers it.
      tube(handle, [[0.05, 0.055, 0], [0.075, 0.058, 0], [0.086, 0.043, 0], [0.07, 0.028, 0], [0.045, 0.026, 0]], () => 0.0055, 16);
      scene.add(handle.finish(), white, { at, turn: 0.6 });
      scene.add(turned([[0, 0.061], [0.0548, 0.061]], { sides: 64 }), (spot, surface) => {
        // Turns the pattern by about 37 degrees; 0.8 and 0.6 are a cosine and sine pair, so
        // lengths are kept. Dividing by the radius of the disc makes x and z run from -1 to 1
        // across the coffee, and 0.0548 must match the profile above.
        const [x, z] = [(spot.ownX * 0.8 - spot.ownZ * 0.6) / 0.0548, (spot.ownX * 0.6 + spot.ownZ * 0.8) / 0.0548];
        // Half-width of the leaf at this z: an ellipse centred on -0.05 and 0.78 long to either
        // side, made broader towards negative z. At the centre it is 0.62 * 0.8175, about 0.51.
        // Beyond the ends `Math.max` keeps the root from becoming NaN, and the width of 0 leaves
        // plain coffee there.
        const leaf = 0.62 * Math.sqrt(Math.max(0, 1 - ((z + 0.05) / 0.78) ** 2)) * (0.8 - 0.35 * z);
        // Lines of equal value bend with the distance from the midrib, which turns stripes into
        // nested chevrons. Along the midrib a stripe repeats every 6.283 / (1.15 * 21), about
        // 0.26, so some six fit in the leaf.
        const wave = Math.sin((z * 1.15 - 0.75 * Math.abs(x) ** 0.85) * 21);
        // The first factor softens the edges of the stripes. The second keeps a thin line of
        // coffee down the middle: no milk up to 0.025 from the axis, the full amount from 0.05.
        const milk = Math.abs(x) < leaf ? smooth(-0.25, 0.3, wave) * smooth(0.025, 0.05, Math.abs(x)) : 0;
        const one = hex('#8a5226');
        const other = hex('#f0e2c8');
        const light = 0.95 + 0.06 * noise2(spot.ownX * 1500, spot.ownZ * 1500);
        surface.r = mix(one[0], other[0], milk) * light;
        surface.g = mix(one[1], other[1], milk) * light;
        surface.b = mix(one[2], other[2], milk) * light;
        surface.shine = 0.025;
        surface.roughness = 0.15;
      }, { at });
      shade(scene, [-0.1, 0, -0.2], afternoon.direction, 0.45, random);
      scene.finish();
      return photograph(frame, { scene, brightest: 6, sky: skylight, sun: afternoon, samples: 28, bounces: 3, camera: { ...above, angle: 36 } });
    },
  },
  {
    name: 'tangerines',
    title: '橙黄橘绿时',
    tags: '美食 节气 诗词 老物件',
    categories: '茶席 四季',
    shows: '橘子 水果 秋天 蓝布',
    mood: '明快',
    width: 1440,
    height: 1080,
    take: (frame) => {
      const random = new Random(44);
      const scene = new Scene();
      corner(scene, linen('#4f6a7c', 0.0016), plaster('#8fa0a8'), 0.8);
      // Maps a unit sphere to a flattened fruit, 0.036 in radius and 0.029 in half-height, with a
      // dimple at both poles. `Math.sign` makes each dimple point inwards, so the poles end up at
      // 0.029 - 0.005 = 0.024. At the equator the exponential is practically 0, so the change of
      // sign there leaves no step.
      const fruit = ball(([x, y, z]) => [x * 0.036, y * 0.029 - 0.005 * Math.exp(-((Math.hypot(x, z) / 0.25) ** 2)) * Math.sign(y), z * 0.036]);
      const skin = bumpy(plain('#d9700c', { shine: 0.04, roughness: 0.35, variety: 0.12 }), 0.0022, 0.12, 1);
      const leaf = blade({ length: 0.075, width: 0.032, bend: 0.6, belly: 0.45 }).finish();
      const green = plain('#3f6422', { shine: 0.04, roughness: 0.3, through: '#6d8a2c' });
      // Takes the centre of the fruit, not its underside. Leafy fruits use extra random draws, so
      // switching one on or off also changes the fruits after it.
      const put = (at: Vector, leafy = false) => {
        const up: Vector = [random.spread() * 0.5, 1, random.spread() * 0.5];
        scene.add(fruit, skin, { at, up, turn: random.next() * 6 });
        // `up` is not of unit length, so it is divided by its length to put the stem exactly 0.025
        // from the centre, just above the bottom of the dimple at 0.024.
        const tip = add(at, scale(up, 0.025 / Math.hypot(...up)));
        scene.add(ball(undefined, 8), green, { at: tip, size: 0.004 });
        if (leafy) for (const side of [-1, 1]) scene.add(leaf, green, { at: tip, up: [side, 0.5, random.spread() * 0.5], turn: random.next() });
      };
      scene.add(turned(walled([[0.04, 0], [0.044, 0.008], [0.08, 0.022], [0.105, 0.05]], 0.0035)), glaze('#c4d0c8', 0.15), { at: [0.11, 0, -0.06] });
      // The last number marks fruits with leaves; it stays a number so that the rows are plain
      // number arrays. Three fruits lie in the bowl, one rests on them at 0.1, and the two on the
      // cloth have their centres at 0.029, the half-height of a fruit.
      for (const [x, y, z, has] of [[0.07, 0.052, -0.06, 0], [0.145, 0.052, -0.035, 1], [0.125, 0.053, -0.11, 0], [0.112, 0.1, -0.065, 1], [-0.06, 0.029, 0.06, 1], [-0.16, 0.029, 0.0, 0]]) put([x, y, z], has === 1);
      scene.finish();
      return photograph(frame, { scene, brightest: 6, sky: room('#8a95a0', 0.5), sun: sunlight(32, -115, 3.4), samples: 32, bounces: 3, camera: { from: [0, 0.22, 0.8], to: [-0.02, 0.075, 0], angle: 25, lens: 0.009, focus: 0.8 } });
    },
  },
  {
    name: 'grapes',
    title: '葡萄美酒',
    tags: '美食 节气 诗词',
    categories: '茶席',
    shows: '葡萄 水果 紫色 夏天',
    mood: '丰盈',
    take: (frame) => {
      const random = new Random(6);
      const scene = new Scene();
      corner(scene, wood('#2a1c14', '#5c4330', { plank: 0.24 }), plaster('#5e5650'), 0.8);
      // Left at about unit size, since each berry is scaled to its own radius when placed. The
      // noise in the skin relies on this: it reads the unscaled own coordinates.
      const berry = ball(([x, y, z]) => [x, y * 1.12, z], 26);
      // The second, greyer material gets a weight of at most 0.5, so the dark skin shows through
      // everywhere. `thing` shifts the noise, so that berries sharing this mesh and material do
      // not all carry the same patches.
      const skin = blend(plain('#2a0f2c', { through: '#5c1c34', shine: 0.04, roughness: 0.22 }), plain('#77748c', { shine: 0.03, roughness: 0.6 }), ({ ownX, ownY, ownZ, thing }) => 0.5 * smooth(-0.1, 0.5, layers3(ownX * 1.4 + thing * 3.3, ownY * 1.4, ownZ * 1.4, 3)));
      const placed: Vector[] = [];
      // Places berries by trial: a candidate too close to an earlier one is dropped. The cap of
      // 4000 tries ends the loop even when 95 do not fit, in which case the bunch has fewer.
      for (let i = 0; i < 4000 && placed.length < 95; i++) {
        const share = random.next();
        // Radius of the bunch at this point of its length: 0.072 at the thick end, where `share`
        // is 0, narrowing to 0.01 at the tip.
        const wide = 0.062 * Math.sqrt(Math.max(0, 1 - share ** 2.2)) + 0.01;
        const round = random.next() * 6.28;
        // The bunch runs from x 0.1 down to -0.1. The absolute sine folds the lower half upwards,
        // so no centre goes below 0.014 and the bunch appears to lie on the table.
        const at: Vector = [0.1 - share * 0.2, 0.014 + Math.abs(Math.sin(round)) * wide * random.between(0.3, 1), Math.cos(round) * wide];
        // The limit is less than two berry radii, which come to at least 0.023, so neighbours may
        // press into each other and the bunch looks dense.
        if (placed.some((other) => Math.hypot(other[0] - at[0], other[1] - at[1], other[2] - at[2]) < 0.0205)) continue;
        placed.push(at);
        // All berries are shifted by the same amount after the test, so the distances in `placed`
        // still hold although it stores the unshifted points.
        scene.add(berry, skin, { at: [at[0] + 0.02, at[1], at[2] - 0.02], size: random.between(0.0115, 0.0135), up: [random.spread(), random.spread(), random.spread()] });
      }
      const stalk = new Mesh();
      tube(stalk, [[0.1, 0.03, -0.02], [0.14, 0.05, -0.03], [0.175, 0.055, -0.02], [0.2, 0.075, 0]], () => 0.0024, 8);
      scene.add(stalk.finish(), plain('#6f6a35'));
      // The outline has five lobes, since the absolute cosine of 2.5 times the angle peaks every
      // 72 degrees, with 31 small teeth on top. Both terms return to their start after a full
      // round, so the edge closes. The height grows with the square of `share`, which leaves the
      // middle flat and ruffles the rim.
      const leaf = disc((round) => 0.72 + 0.28 * Math.abs(Math.cos(round * 2.5)) ** 0.7 + 0.03 * Math.sin(round * 31), (share, round) => 0.16 * share * share * Math.sin(round * 3 + 1), 140, 7).finish();
      scene.add(leaf, plain('#55702c', { through: '#8a9d35', shine: 0.03 }), { at: [0.15, 0.05, -0.09], size: 0.07, up: [0.2, 0.75, 0.6], turn: 1 }).finish();
      return photograph(frame, { scene, brightest: 6, sky: room('#7d7068', 0.45), sun: sunlight(30, -105, 3.6), samples: 36, bounces: 4, camera: { from: [0, 0.24, 0.62], to: [0.02, 0.11, 0], angle: 33, lens: 0.009, focus: 0.64 } });
    },
    print: { stops: -0.4 },
  },
  {
    name: 'notebook',
    title: '提笔忘言',
    tags: '手账 读书 早安 心情',
    categories: '书桌 极简',
    shows: '笔记本 钢笔 白纸 俯拍',
    mood: '专注',
    take: (frame) => {
      const random = new Random(81);
      const scene = new Scene().add(sheet([-1, 0, -1], [2, 0, 0], [0, 0, 2]), plaster('#c9c0b2', 0.6));
      // One page, with u running from the spine to the outer edge on the given side. The
      // exponential makes it climb steeply out of the fold, then it sinks slowly. With a lift of
      // 0.011 it starts at 0.004, reaches about 0.0134 a quarter of the way out and ends at
      // 0.0106.
      const leaf = (side: number, lift: number) => new Mesh().cloth(40, 20, (u, v) => [side * u * 0.2, 0.004 + lift * (1 - Math.exp(-u * 12)) * (1 - 0.4 * u), (v - 0.5) * 0.4]).finish();
      const stand = { at: [0.02, 0, 0.08] as Vector, turn: -0.14 };
      scene.add(block(0.415, 0.005, 0.415, 0.002), plain('#3a2a20', { shine: 0.03 }), stand);
      // Every page starts at the same height in the fold, and only the lift differs, from 0.003 to
      // 0.011, so the sheets fan apart without crossing.
      for (const side of [-1, 1]) for (let i = 0; i < 6; i++) scene.add(leaf(side, 0.003 + i * 0.0016), paper('#f1ebde', 0.4), stand);
      const pen = new Mesh();
      // Nine positions along the pen pair with nine radii. `share` runs from 0 to 1, so rounding
      // `share * 8` gives an index from 0 to 8. Adding a point means adding a radius and raising
      // the 8.
      tube(pen, [0, 0.008, 0.02, 0.024, 0.05, 0.09, 0.094, 0.13, 0.138].map((x): Vector => [x, 0, 0]), (share) => [0.0004, 0.0022, 0.0036, 0.0052, 0.006, 0.0062, 0.0066, 0.0062, 0.002][Math.round(share * 8)], 28);
      // The weight is either 0 or 1, which gives hard borders: metal for the nib below 0.021 and
      // for a ring from 0.089 to 0.095, where the radii above are largest.
      const body = blend(plain('#10161f', { shine: 0.05, roughness: 0.12 }), plain('#c9a35c', { metal: true, roughness: 0.25 }), ({ ownX }) => (ownX < 0.021 || Math.abs(ownX - 0.092) < 0.003 ? 1 : 0));
      // The height is roughly the highest part of the pages, 0.0134, plus the barrel's radius of
      // about 0.006, so the pen lies on the paper.
      scene.add(pen.finish(), body, { at: [0.06, 0.0195, 0.02], turn: 0.75 });
      shade(scene, [0.1, 0, -0.1], afternoon.direction, 0.5, random);
      scene.finish();
      return photograph(frame, { scene, brightest: 6, sky: skylight, sun: afternoon, samples: 28, bounces: 3, camera: { ...above, angle: 38 } });
    },
    print: { stops: 0.6 },
  },
  {
    name: 'old-books',
    title: '旧书不厌百回读',
    tags: '读书 老物件 诗词 晚安',
    categories: '书桌',
    shows: '旧书 线装书 书堆 灯光',
    mood: '沉静',
    take: (frame) => {
      const random = new Random(28);
      const scene = new Scene();
      corner(scene, wood('#2b1a10', '#65452c', { plank: 0.26 }), plaster('#7c7264'), 0.8);
      const blue = bumpy(plain('#33485c', { shine: 0.02 }), 0.004, 0.15);
      // Height at which the next book starts; it grows with each book.
      let top = 0;
      for (let i = 0; i < 7; i++) {
        const thick = random.between(0.012, 0.026);
        // Only the top book gets the extra turn of 0.4, so it lies visibly askew on the pile.
        const turn = random.spread() * 0.12 + (i === 6 ? 0.4 : 0);
        const at: Vector = [0.06 + random.spread() * 0.008, top, -0.04 + random.spread() * 0.006];
        scene.add(block(0.182, thick, 0.262, 0.0015), ({ ownY, ownX, ownZ }, surface) => {
          // The noise changes very fast with height and slowly along the sides, which draws thin
          // level lines like the edges of stacked pages.
          const leafs = 0.8 + 0.25 * noise2(ownY * 2600, (ownX + ownZ) * 6);
          // An empty object stands in for the spot, so this holds only while `plain` needs nothing
          // from it. An option that depends on the place would need the real spot.
          plain([0.55 * leafs, 0.46 * leafs, 0.32 * leafs])({} as never, surface);
        }, { at, turn });
        // Covers reach 0.002 past the pages on each side. The upper one ends at thick - 0.0005 +
        // 0.0016 = thick + 0.0011. The next book starts at thick + 0.0016 and its lower cover
        // 0.0005 beneath that, so the two covers just touch. These numbers and the step added to
        // `top` belong together.
        for (const y of [0, thick]) scene.add(block(0.186, 0.0016, 0.266, 0.0007), blue, { at: [at[0], at[1] + y - 0.0005, at[2]], turn });
        const thread = new Mesh();
        // Each stitch climbs the spine at x -0.0935, barely outside the cover's edge at -0.093,
        // and folds over onto the top, where the long thread below joins the four ends.
        for (const z of [-0.1, -0.05, 0.05, 0.1]) tube(thread, [[-0.0935, 0, z], [-0.0935, thick + 0.002, z], [-0.08, thick + 0.0022, z]], () => 0.0007, 5);
        tube(thread, [[-0.08, thick + 0.0022, -0.13], [-0.08, thick + 0.0022, 0.13]], () => 0.0007, 5);
        scene.add(thread.finish(), plain('#e9e2d0'), { at, turn });
        // The title slip is added to the top book only, slightly above its cover so that the two
        // surfaces do not coincide.
        if (i === 6) scene.add(sheet([0.045, thick + 0.0018, -0.12], [0.036, 0, 0], [0, 0, 0.15]), paper('#e6dcc2', 1), { at, turn });
        top += thick + 0.0016;
      }
      const lens = new Mesh();
      // 33 points for 32 steps: the last repeats the first and closes the ring. The rings are
      // 0.0245 in radius around x of -0.03 and 0.03, so their inner edges lie at 0.0055 from the
      // middle, where the bridge meets them, and their outer edges at 0.0545, where the arms
      // begin.
      for (const x of [-0.03, 0.03]) tube(lens, Array.from({ length: 33 }, (_, i): Vector => [x + 0.0245 * Math.cos((i / 32) * 6.2832), 0.0245 * Math.sin((i / 32) * 6.2832) + 0.024, 0]), () => 0.0011, 8);
      tube(lens, [[-0.006, 0.026, 0], [0, 0.031, 0], [0.006, 0.026, 0]], () => 0.0011, 8);
      for (const x of [-1, 1]) tube(lens, [[x * 0.0545, 0.03, 0], [x * 0.056, 0.028, -0.05], [x * 0.054, 0.005, -0.115]], () => 0.0011, 8);
      scene.add(lens.finish(), plain('#8a6a3a', { metal: true, roughness: 0.3 }), { at: [-0.12, 0.001, 0.11], turn: 0.5 });
      // A black wall with window openings stands towards the sun, so light reaches the books in
      // panes. Its direction uses the same two angles as the sun passed to `photograph`; change
      // both together or the light will miss the aim point.
      scene.add(windowWall({ on: [0, 0.12, -0.1], sun: sunlight(26, -80).direction, distance: 1.6, columns: 3, rows: 3, pane: [0.16, 0.18], bar: 0.025 }), black).finish();
      return photograph(frame, { scene, brightest: 6, sky: room('#7d7064', 0.45), sun: sunlight(26, -80, 5), samples: 32, bounces: 3, camera: { from: [0, 0.34, 0.8], to: [0, 0.15, 0], angle: 36, lens: 0.008, focus: 0.82 } });
    },
    print: { stops: -0.5 },
  },
  {
    name: 'seal-paste',
    title: '一方印信',
    tags: '书法 国风 老物件 手账',
    categories: '书桌 极简',
    shows: '印章 印泥 宣纸 红色 篆刻',
    mood: '郑重',
    width: 1080,
    height: 1080,
    take: (frame) => {
      const scene = new Scene().add(sheet([-1, 0, -1], [2, 0, 0], [0, 0, 2]), paper('#e9e1cd', 1.1));
      const jade = stone('#8a6a42', '#d8b98a', { size: 0.02, shine: 0.04, roughness: 0.2 });
      scene.add(block(0.03, 0.075, 0.03, 0.003), jade, { at: [0.045, 0, 0.02], turn: 0.4 });
      // Noise swells or shrinks each point of the ball along its own direction, giving an uneven
      // carved knob. The centre is at 0.081 and the half-height about 0.011, so the underside
      // sinks into the block, which ends at 0.075.
      scene.add(ball(([x, y, z]) => { const lump = 1 + 0.25 * layers3(x * 1.6, y * 1.6, z * 1.6, 3); return [x * 0.0135 * lump, y * 0.011 * lump, z * 0.0135 * lump]; }), jade, { at: [0.045, 0.081, 0.02] });
      const box: Vector = [-0.07, 0, -0.05];
      const blueWhite: Material = (spot, surface) => {
        // Values near zero form thin winding lines where the noise changes sign, and these become
        // the blue vines. Angle and height serve as coordinates so that the pattern wraps around
        // the box; the test on `ownY` keeps the foot white.
        const vine = Math.abs(noise2(Math.atan2(spot.ownZ, spot.ownX) * 5, spot.ownY * 160));
        plain(vine < 0.09 && spot.ownY > 0.006 ? '#2a4a8a' : '#e6ebec', { shine: 0.045, roughness: 0.08 })(spot, surface);
      };
      scene.add(turned(walled([[0.03, 0], [0.043, 0.004], [0.046, 0.016], [0.044, 0.026]], 0.003)), blueWhite, { at: box });
      scene.add(turned([[0, 0.0225], [0.02, 0.023], [0.041, 0.0205]]), bumpy(plain('#b01c10', { shine: 0.035, roughness: 0.35 }), 0.006, 0.5), { at: box });
      // Two red seal impressions with illegible characters.
      const mark: Material = (spot, surface) => {
        // Paper comes first, with the same settings as the table sheet, so that every early return
        // below leaves bare paper and the small sheet does not stand out.
        paper('#e9e1cd', 1.1)(spot, surface);
        // The sheet reaches 0.02 from its middle, so u and v run to about 1.33. The seal fills -1
        // to 1, which leaves a margin of paper for its ragged edge.
        const [u, v] = [spot.ownX / 0.015, spot.ownZ / 0.015];
        const rough = 0.12 * noise2(spot.ownX * 900, spot.ownZ * 900);
        const edge = Math.max(Math.abs(u), Math.abs(v)) + rough;
        // Distance to the nearest line of an uneven grid, with rows shifted by 0.4 between
        // columns. The offsets 10.25 and 9.6 keep the values positive, because the remainder of a
        // negative number would be negative in JavaScript.
        const strokes = Math.min(Math.abs(((u * 2.5 + 10.25) % 1) - 0.5), Math.abs(((v * 3.1 + 9.6 + 0.4 * Math.round(u)) % 1) - 0.5));
        // Leaves paper outside the square and between the strokes; the band from 0.86 to 1 is
        // always inked as a frame. Without roughness, u = v = 0 gives min(0.25, 0.1) = 0.1 and is
        // red, while u = 0.2, v = 0.1 gives min(0.25, 0.41) = 0.25 and stays paper.
        if (edge > 1 || (edge < 0.86 && strokes + rough > 0.17)) return;
        surface.r = 0.46;
        surface.g = 0.03;
        surface.b = 0.02;
      };
      // Raised by 0.0004 so that it does not coincide with the table sheet.
      scene.add(sheet([-0.02, 0.0004, -0.02], [0.04, 0, 0], [0, 0, 0.04]), mark, { at: [-0.015, 0, 0.075], turn: 0.06 }).finish();
      return photograph(frame, { scene, brightest: 6, sky: skylight, sun: { ...afternoon, colour: [3, 2.6, 2.1] }, samples: 32, bounces: 3, camera: { from: [0, 0.32, 0.36], to: [-0.005, 0.015, 0], angle: 34, lens: 0.006, focus: 0.47 } });
    },
    print: { stops: 0.4 },
  },
  {
    name: 'paper-window',
    title: '疏影横窗',
    tags: '国风 诗词 心情 书法',
    categories: '窗边 极简',
    shows: '纸窗 木格 花枝 影子',
    mood: '禅意',
    take: (frame) => {
      const random = new Random(43);
      const scene = new Scene();
      const rice = plain('#d8d0bd', { through: '#cfc2a4' });
      scene.add(sheet([-1.4, -1.6, 0], [2.8, 0, 0], [0, 3.4, 0]), (spot, surface) => {
        // Has to run first, as it sets the transmitted colour that the lines below multiply. Only
        // that colour changes, so the fibres appear where light comes through the paper.
        rice(spot, surface);
        const fibre = 1 + 0.09 * noise2(spot.ownX * 90, spot.ownY * 14) + 0.06 * layers2(spot.ownX * 20, spot.ownY * 20, 3);
        surface.throughR *= fibre;
        surface.throughG *= fibre;
        surface.throughB *= fibre;
      });
      const oak = wood('#2c1a10', '#5a3a24', { plank: 3 });
      for (let i = -3; i <= 3; i++) scene.add(block(0.022, 3.6, 0.03, 0.002), oak, { at: [i * 0.3, -1.8, 0.02] });
      for (let i = -4; i <= 4; i++) scene.add(block(2.9, 0.022, 0.03, 0.002), oak, { at: [0, i * 0.36 + 0.05, 0.022] });
      const twigs = new Mesh();
      // The branch grows at z -0.22, behind the paper, while the lattice is in front at about 0.02
      // and the camera at 3. The sun shines from behind, so the blossoms are seen as shadows on
      // the paper.
      const buds = grow(twigs, { from: [1.1, -0.9, -0.22], along: [-0.75, 1, 0], length: 1.7, thickness: 0.022, orders: 2, shoots: 5, crooked: 0.4, rise: 0.2, spread: 0.9, shorter: 0.55, flat: 0.9 }, random);
      scene.add(twigs.finish(), black);
      bloom(scene, buds, { size: 0.042, share: 0.6, tip: '#3a2020', heart: '#301818', notch: 0 }, random);
      scene.finish();
      // The sky is split by direction: 0.75 behind the window and only 0.07 on the room side, so
      // the paper is lit mainly from the back and the lattice stays dark.
      return photograph(frame, {
        scene, brightest: 6, sky: (_dx, _dy, dz, out) => { const light = dz < 0 ? 0.75 : 0.07; out[0] = light; out[1] = light * 0.93; out[2] = light * 0.84; },
        sun: { direction: [-0.25, 0.35, -0.9], colour: [6.5, 5.4, 3.9], radius: 0.035 }, samples: 32, bounces: 2, camera: { from: [0, 0, 3], to: [0, 0.05, 0], angle: 36 },
      });
    },
  },
  {
    name: 'round-window',
    title: '一窗竹色',
    tags: '国风 风景 诗词 读书',
    categories: '窗边 花木',
    shows: '圆窗 竹子 园林 苏州',
    mood: '雅致',
    width: 1080,
    height: 1080,
    take: (frame) => {
      const random = new Random(62);
      const scene = new Scene();
      // A wall with a round hole: v runs from the circle of radius 0.84 to a square outline. `out`
      // is 2.09 divided by the larger of cosine and sine, so it is 2.09 straight to the side and
      // about 2.96 at 45 degrees, where the corner lies.
      const hole = new Mesh().cloth(200, 3, (u, v) => {
        const round = u * 6.28318;
        const out = 0.95 / Math.max(Math.abs(Math.cos(round)), Math.abs(Math.sin(round)), 0.001) * 2.2;
        const reach = mix(0.84, out, v);
        return [Math.cos(round) * reach, 1.5 + Math.sin(round) * reach, 0];
      }).finish({ smooth: false });
      scene.add(hole, plaster('#57534d'));
      const rim = new Mesh();
      // The tube covers radii from 0.815 to 0.885 and so hides the edge of the hole at 0.84.
      tube(rim, Array.from({ length: 129 }, (_, i): Vector => [0.85 * Math.cos((i / 128) * 6.28318), 1.5 + 0.85 * Math.sin((i / 128) * 6.28318), 0]), () => 0.035, 10);
      scene.add(rim.finish(), wood('#1c110a', '#3e2818', { plank: 3 }));
      // Three stems and four sprays are built once and reused with random sizes and turns, which
      // gives 17 stems and 204 sprays without a mesh for each.
      const stems = [1, 2, 3].map(() => culm(random));
      const twigs = [1, 2, 3, 4].map(() => spray(random, 0.5, 16));
      for (let i = 0; i < 17; i++) {
        const [x, z] = [random.between(-2, 2), random.between(-3.6, -1)];
        scene.add(random.pick(stems), plain('#6f8f45', { shine: 0.04, variety: 0.2 }), { at: [x, -0.6, z], size: random.between(0.5, 0.8), turn: random.next() * 6 });
        // Sprays share the x and z of their stem and vary only in height, so they stay attached to
        // it.
        for (let k = 0; k < 12; k++) scene.add(random.pick(twigs), leafGreen, { at: [x, random.between(0.5, 3), z], size: random.between(0.8, 1.3), turn: random.next() * 6 });
      }
      // The pale wall at z -5 closes the view behind the bamboo, which stands between -3.6 and -1.
      // The ground is at -0.6, the foot of the stems.
      scene.add(sheet([-8, -3, -5], [16, 0, 0], [0, 9, 0]), plaster('#e6e4dc')).add(sheet([-8, -0.6, -5], [16, 0, 0], [0, 0, 4.9]), plain('#5a6a40')).finish();
      const outside = evenSky([[0, hex('#dfe6dc')], [1, hex('#f2f6f2')]], 1);
      // `outside` must fill `out` before it is scaled. Directions towards the room keep only 7
      // percent, so the wall around the window stays dim. The focus of 4.8 from z 3.4 falls at
      // about -1.4, among the nearer stems.
      return photograph(frame, {
        scene, brightest: 6, sky: (dx, dy, dz, out) => { outside(dx, dy, dz, out); if (dz > 0.02) for (let c = 0; c < 3; c++) out[c] *= 0.07; },
        sun: { direction: [-0.42, 0.8, -0.2], colour: [5.2, 4.6, 3.5], radius: 0.02 }, samples: 28, bounces: 3, camera: { from: [0, 1.5, 3.4], to: [0, 1.5, 0], angle: 38, lens: 0.012, focus: 4.8 },
      });
    },
    print: { stops: -0.7 },
  },
  {
    name: 'curtain',
    title: '风过帘栊',
    tags: '早安 心情 手账',
    categories: '窗边 极简',
    shows: '窗帘 白纱 阳光 清晨',
    mood: '温柔',
    take: (frame) => {
      // Depth of the cloth at a point: narrow pleats about 0.3 apart, bent by noise, then broad
      // slow swells, then a sway of up to 0.2. The limits of `smooth` are given in reverse, so the
      // sway is 0 above y 0.4 and grows to its full size at -1.3, as if the hem were blown.
      const folds = (x: number, y: number) => 0.045 * Math.sin(x * 21 + 2.2 * noise2(x * 2, y * 0.4) + 0.4 * Math.sin(y * 1.3)) + 0.11 * noise2(x * 2.1 + y * 0.25, y * 0.5) + 0.2 * smooth(0.4, -1.3, y) * Math.sin(x * 2 + 0.8);
      const scene = new Scene().add(new Mesh().cloth(900, 160, (u, v) => {
        const [x, y] = [(u - 0.5) * 2.6 - 0.25, 1.5 - v * 3];
        // The hem also drifts sideways by up to 0.12, but `folds` gets the x from before the
        // drift, so the pleats lean along with the cloth. The curtain ends at -1.5, below the
        // floor at -1.25, so no gap shows.
        return [x + 0.12 * smooth(0.2, -1.3, y), y, folds(x, y)];
      }).finish(), (spot, surface) => {
        // The weave is drawn in u and v, not in space, so it follows the folds. The same factor
        // goes into the reflected and the transmitted colour.
        const thread = 1 + 0.05 * Math.sin(spot.u * 9000) * Math.sin(spot.v * 9000);
        plain([0.5 * thread, 0.49 * thread, 0.47 * thread], { through: [0.42 * thread, 0.4 * thread, 0.37 * thread] })(spot, surface);
      });
      scene.add(sheet([-3, -1.25, -1], [6, 0, 0], [0, 0, 4]), wood('#7b5b3f', '#b08b66', { plank: 0.14 }));
      // The bars of the window behind the curtain.
      for (const x of [-0.75, 0.05, 0.85]) scene.add(block(0.05, 4, 0.05, 0.004), plain('#8a8782'), { at: [x, -1.6, -0.5] });
      for (const y of [-0.3, 0.7]) scene.add(block(4, 0.05, 0.05, 0.004), plain('#8a8782'), { at: [0, y, -0.5] });
      scene.finish();
      // Light from behind the window is 0.9 against 0.22 from the room, and the sun is also
      // behind, so the cloth glows mostly from light passing through it.
      return photograph(frame, {
        scene, brightest: 6, sky: (_dx, dy, dz, out) => { const light = dz < 0 ? 0.9 : 0.22; out[0] = light; out[1] = light * (0.97 + 0.02 * dy); out[2] = light * 0.96; },
        sun: { direction: [0.45, 0.42, -0.79], colour: [5, 4.3, 3.2], radius: 0.02 }, samples: 28, bounces: 4, camera: { from: [0, 0, 2.9], to: [0, 0, 0], angle: 38 },
      });
    },
    print: { stops: 1 },
  },
  {
    name: 'succulent',
    title: '窗台小景',
    tags: '花草 手账 早安 心情',
    categories: '窗边 花木',
    shows: '多肉 盆栽 窗台 绿植',
    mood: '治愈',
    width: 1080,
    height: 1080,
    take: (frame) => {
      const random = new Random(90);
      const scene = new Scene();
      scene.add(sheet([-2, 0, -0.5], [4, 0, 0], [0, 0, 1.6]), plain('#dcd7cd', { shine: 0.03, roughness: 0.4 }));
      const pot = turned(walled([[0.033, 0], [0.036, 0.004], [0.046, 0.05], [0.05, 0.072]], 0.004));
      // A unit ball pressed into a leaf: thin in z, and wider towards the tip, where the factor is
      // 1.35 against 0.65 at the base. It reaches from -1 to 1 along y, which the tip colour and
      // the placing below depend on.
      const leaf = ball(([x, y, z]) => [x * 0.36 * (1 + 0.35 * y), y, z * 0.16], 20);
      const green: Material = (spot, surface) => {
        // Only the outer part of the leaf reddens, from 0.55 of the way out. Own coordinates are
        // not scaled, so this works for leaves of any size.
        const tip = smooth(0.55, 1, spot.ownY);
        plain([mix(0.2, 0.55, tip), mix(0.32, 0.2, tip), mix(0.2, 0.16, tip)], { shine: 0.03, roughness: 0.5, through: [0.04, 0.08, 0.03] })(spot, surface);
      };
      for (const [x, z, tone, size] of [[0.045, 0, '#b9785a', 1], [-0.075, -0.05, '#7c8f94', 0.85], [0.15, -0.09, '#d9d2c4', 0.9]] as const) {
        scene.add(pot, bumpy(plain(tone, { shine: 0.02 }), 0.01, 0.06), { at: [x, 0, z], size }).add(turned([[0, 0.062], [0.044, 0.062]]), plain('#3a2c22'), { at: [x, 0, z], size });
        // Builds the rosette from the outside in. Leaf 0 leans about 81 degrees from upright and
        // has a half-length of 0.036; the last leans about 12 degrees with some 0.0125.
        for (let i = 0; i < 46; i++) {
          const lean = 0.16 + 1.25 * (1 - i / 46) ** 0.8;
          // The golden angle in radians, about 137.5 degrees, which spreads successive leaves
          // evenly so that they do not form rows.
          const round = i * 2.39996;
          const long = 0.012 + 0.024 * (1 - i / 46);
          const way: Vector = [Math.sin(lean) * Math.cos(round), Math.cos(lean), Math.sin(lean) * Math.sin(round)];
          // `way` has unit length, so the centre of the leaf sits 0.95 of its half-length from the
          // middle of the plant and the bases overlap there slightly. Everything is multiplied by
          // `size` so that the plant fits its pot.
          scene.add(leaf, green, { at: add([x, 0.071 * size, z], scale(way, long * 0.95 * size)), up: way, size: long * size, turn: Math.PI / 2 - round + random.spread() * 0.1 });
        }
      }
      scene.finish();
      const garden = evenSky([[-1, hex('#7d8f6a')], [0, hex('#b4c4a0')], [0.25, hex('#dfe6d8')], [1, hex('#ffffff')]], 0.9);
      return photograph(frame, { scene, brightest: 6, sky: garden, sun: { direction: [-0.6, 0.5, -0.45], colour: [4.4, 3.7, 2.7], radius: 0.02 }, samples: 32, bounces: 3, camera: { from: [0, 0.17, 0.62], to: [0.03, 0.085, 0], angle: 27, lens: 0.013, focus: 0.62 } });
    },
    print: { stops: 0.2 },
  },
  {
    name: 'rose-glass',
    title: '赠君一枝春',
    tags: '花草 心情 手账',
    categories: '窗边 花木 极简',
    shows: '玫瑰 花瓶 粉色 情人节',
    mood: '爱慕',
    take: (frame) => {
      const random = new Random(73);
      const scene = new Scene();
      corner(scene, plain('#e3cfc4', { shine: 0.02 }), plaster('#dcc0b4', 0.5), 0.5);
      scene.add(turned(walled([[0.026, 0], [0.03, 0.004], [0.034, 0.05], [0.02, 0.11], [0.014, 0.14], [0.018, 0.152]], 0.0022)), glaze('#f0ebe4', 0.12), { at: [0.05, 0, 0] });
      const at: Vector = [0.03, 0.3, 0.015];
      const stalk = new Mesh();
      // The stalk starts inside the vase, passes through the neck and ends at `at`, the point from
      // which the petals are placed.
      tube(stalk, [[0.05, 0.05, 0], [0.052, 0.15, 0], [0.045, 0.22, 0.008], at], () => 0.0026, 10);
      scene.add(stalk.finish(), plain('#55702f'));
      const pink = petal('#f4b4bc', '#d9667c');
      // Rings go from the closed heart to the open outside. The power of 1.4 holds the inner ones
      // shut for longer: ring 3 opens to about 0.26, where an even step would give 0.35.
      for (let ring = 0; ring < 8; ring++) {
        const share = ring / 7;
        // Petals in a ring are about 1.257 radians apart, so a turn of 2.1 shifts each ring by
        // roughly two thirds of a gap and covers the openings of the one before.
        scene.add(petals({ petals: 5, size: mix(0.03, 0.045, share), open: mix(0.05, 0.74, share ** 1.4), notch: 0.03, width: mix(1.3, 1.35, share) }, random), pink, { at: add(at, [0, -0.004 * share, 0]), turn: ring * 2.1, up: [-0.15, 1, 0.35] });
      }
      const leaf = blade({ length: 0.055, width: 0.034, bend: 0.6, belly: 0.45 }).finish();
      // The pairs hold the height first and then the sideways lean, whose sign chooses the side of
      // the stalk.
      for (const [y, x] of [[0.2, 1], [0.235, -1], [0.19, -0.6]]) scene.add(leaf, plain('#4a6a2c', { through: '#7d9635', shine: 0.03 }), { at: [0.048, y, 0.004], up: [x, 0.4, 0.3], turn: 0.4 });
      scene.finish();
      return photograph(frame, { scene, brightest: 6, sky: room('#c9b4aa', 0.6), sun: sunlight(34, -120, 2.6), samples: 32, bounces: 4, camera: { from: [0, 0.24, 0.95], to: [0, 0.22, 0], angle: 27, lens: 0.008, focus: 0.95 } });
    },
    print: { stops: 0.5 },
  },
];
