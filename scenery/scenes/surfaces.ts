/** Backgrounds to write on: silk, marble, watercolour, raked sand. */
import { type Colour, hex } from '../light/colours';
import { type Material, plain, straighten } from '../light/materials';
import { Mesh } from '../light/mesh';
import { Negative } from '../light/negative';
import { layers2, layers3, noise2, ridges } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { mix, smooth, towards, type Vector } from '../light/vectors';
import { type Frame, photograph, type Shot } from '../shot';
import { grow } from '../things/plants';
import { skylight } from '../things/rooms';
import { paper, stone } from '../things/stuff';
import { ball, sheet } from '../things/vessels';

/**
 * Shared by the scenes seen from above; some of them copy it with another direction, which leaves
 * this object unchanged.
 */
const sun = { direction: towards(32, -55), colour: [3.6, 3.2, 2.6] as Vector, radius: 0.02 };
/**
 * Looks down from height 1. The 0.001 keeps the view from being exactly parallel to the y axis,
 * where a camera has no clear upward direction.
 */
const camera = { from: [0, 1, 0.001] as Vector, to: [0, 0, 0] as Vector, angle: 44 };

/**
 * A picture that is painted instead of ray-traced: `colour` returns the light at a position, with x from -1 to 1 and y
 * from 0 downwards.
 */
function painted({ width, height }: Frame, colour: (x: number, y: number) => Colour): Negative {
  const negative = new Negative(width, height);
  // Here at counts numbers, not pixels: it grows by three for each pixel and carries on from row
  // to row.
  for (let j = 0, at = 0; j < height; j++) {
    // Both coordinates are divided by the width, so shapes keep their proportions in any format. A
    // square picture ends at y = 2, one of 1440 by 1080 at 1.5.
    for (let i = 0; i < width; i++, at += 3) negative.light.set(colour((i / width - 0.5) * 2, (j / width) * 2), at);
  }
  return negative;
}

/** Watercolour: `amount` of each paint, which is darker at dried edges and in the paper's grain. */
const washes = (ground: string, paints: readonly { colour: string; amount: (x: number, y: number) => number }[]) => {
  const sheetColour = hex(ground);
  // The colours are converted once here, because the function returned below runs for each pixel.
  const tones = paints.map(({ colour, amount }) => ({ tone: hex(colour), amount }));
  return (x: number, y: number): Colour => {
    // One grain serves the sheet and all paints, so they settle in the same spots of the paper.
    const grain = layers2(x * 75, y * 75, 3);
    const out = sheetColour.map((value) => value * (1 + 0.035 * grain));
    for (const { tone, amount } of tones) {
      // Shifting the position a little makes edges waver. The offset of 5 gives y a different
      // shift from x.
      const wet = amount(x + 0.02 * noise2(x * 9, y * 9), y + 0.02 * noise2(x * 9 + 5, y * 9));
      // Turns wetness into paint. The bell curve around 0.03 makes the dried edge: a wetness of
      // 0.035 yields about 0.39, but 0.1 further inside only 0.30. The last factor varies this
      // with the grain and with broad blotches.
      const much = Math.max(smooth(0, 0.035, wet) * 0.2 + wet + 0.16 * Math.exp(-(((wet - 0.03) / 0.022) ** 2)), 0) * (1 + 0.28 * grain + 0.25 * layers2(x * 3, y * 3, 4));
      // Raises the tone to the power of much: 0 leaves the sheet as it is, 1 multiplies by the
      // full tone, and a tone of 0.25 at 0.5 gives 0.5. The floor of 0.004 avoids the logarithm of
      // zero. As the paints multiply, their order does not matter.
      for (let c = 0; c < 3; c++) out[c] *= Math.exp(Math.log(Math.max(tone[c], 0.004)) * Math.min(much, 1.6));
    }
    return out as unknown as Colour;
  };
};

/**
 * Entries take one of two routes: some build a Scene and call photograph, the others compute each
 * pixel through painted. Both yield light that the print settings are tuned to, so a change in
 * brightness usually calls for new stops.
 */
export const surfaces: Shot[] = [
  {
    name: 'silk-red',
    title: '红绸',
    tags: '节气 国风 手账 心情',
    categories: '纹理',
    shows: '丝绸 红色 绸缎 喜庆',
    mood: '喜庆',
    take: (frame) => {
      const folds = (u: number, v: number) => {
        // The same bend goes into both sine waves below, so that large and small folds curve
        // together instead of crossing like a grid.
        const bend = 0.8 * noise2(u * 1.6, v * 1.4) + 0.3 * noise2(u * 3.4 + 4, v * 2.8);
        return 0.03 * Math.sin((u * 1.5 + v * 0.7 + bend) * 17) * (0.55 + 0.5 * noise2(u * 2 + 8, v * 2)) + 0.012 * Math.sin((u * 2 - v * 0.4 + bend * 1.3) * 31) + 0.04 * noise2(u * 2.4, v * 2);
      };
      const silk: Material = (spot, surface) => {
        // One thread is about 0.0013 wide and changes the red by 3 percent only.
        const thread = 1 + 0.03 * Math.sin(spot.ownX * 5000);
        surface.r = 0.42 * thread;
        surface.g = 0.018;
        surface.b = 0.022;
        surface.shine = 0.05;
        surface.roughness = 0.62;
      };
      // With 700 cells a side, even the narrower folds, about a tenth of the width, get some 70
      // cells and stay smooth.
      const scene = new Scene().add(sheet([-0.7, 0, -0.7], [1.4, 0, 0], [0, 0, 1.4], 700, 700, folds), silk).finish();
      return photograph(frame, { scene, sky: skylight, sun, samples: 22, bounces: 3, camera });
    },
    print: { stops: -0.7, balance: 0.1 },
  },
  {
    name: 'marble',
    title: '云石',
    tags: '手账 书法 老物件',
    categories: '纹理 极简',
    shows: '大理石 白色 灰色 纹路',
    mood: '素雅',
    take: (frame) => painted(frame, (x, y) => {
      // Distorting the position first makes the veins wander. The cloud uses the distorted
      // position too, so it follows their flow.
      const [a, b] = [x + 0.5 * layers2(x * 1.2, y * 1.2, 4), y + 0.5 * layers2(x * 1.2 + 9, y * 1.2, 4)];
      // Noise crosses zero along thin winding lines, and keeping only values within 0.055 of zero
      // draws them. The second factor lets a vein fade out in places.
      const vein = smooth(0.055, 0, Math.abs(noise2(a * 0.9 + 2, b * 0.6))) * smooth(-0.75, 0.3, noise2(x * 1.5, y * 1.5 + 3));
      const fine = smooth(0.03, 0, Math.abs(noise2(a * 3.1, b * 2.2 + 7))) * 0.5 * smooth(-0.6, 0.5, noise2(x * 2 + 4, y * 2));
      const cloud = 0.1 * layers2(a * 1.1, b * 1.1, 5);
      // The powers below need dark to be no less than zero: a full vein and a full fine line take
      // 0.62 and 0.2, which leaves 0.18 for the cloud.
      const dark = 1 - 0.62 * vein - 0.4 * fine - Math.max(cloud, 0) * 1.6;
      // Exponents below 1 darken green and blue less than red, so the veins turn a cool grey.
      return [0.84 * dark, 0.84 * dark ** 0.97, 0.83 * dark ** 0.92];
    }),
    print: { stops: 1.35, balance: 0 },
  },
  {
    name: 'wash-dawn',
    title: '朝霞笺',
    tags: '手账 早安 心情 书法',
    categories: '纹理',
    shows: '水彩 粉色 橙色 渐变',
    mood: '温柔',
    // Two bands centred near y = 0.7 and 1.25 fade out at about 0.68 and 0.53 from their middle,
    // so they overlap and mix. The third paint deepens from y = 1.5 to 2.7, towards the bottom of
    // a tall picture.
    take: (frame) => painted(frame, washes('#f3ede1', [
      { colour: '#f2a07c', amount: (x, y) => 0.75 * smooth(1.15, 0.1, Math.abs(y - 0.7 + 0.3 * layers2(x * 1.1, y * 0.8, 4)) * 1.7) },
      { colour: '#e58aa6', amount: (x, y) => 0.75 * smooth(1, 0.1, Math.abs(y - 1.25 + 0.35 * layers2(x + 5, y, 4)) * 1.9) },
      { colour: '#8f9cc9', amount: (x, y) => 0.8 * smooth(1.5, 2.7, y + 0.4 * layers2(x * 1.2 + 9, y, 4)) },
    ])),
    print: { stops: 1.25, balance: 0 },
  },
  {
    name: 'wash-hills',
    title: '淡墨远山',
    tags: '国风 书法 诗词 风景',
    categories: '纹理 山水',
    shows: '水墨 远山 青绿 渐变',
    mood: '悠远',
    // Five ridges from pale and far to dark and near; k sets the colour, the height and the part
    // of the noise used.
    take: (frame) => painted(frame, washes('#efe9dc', [0, 1, 2, 3, 4].map((k) => ({
      colour: ['#9db4b4', '#86a3a6', '#64888e', '#476d76', '#2f525e'][k],
      amount: (x: number, y: number) => {
        // As y grows downwards, subtracting the ridges lifts the peaks. Each range sits 0.27 lower
        // than the one behind it.
        const crest = 1.15 + k * 0.27 - 0.42 * ridges(x * 0.7 + k * 3.7, 0.5 + k, 4) + 0.03 * layers2(x * 6, k, 3);
        // Paint starts abruptly at the crest with 0.62 and thins below it, to about 0.25 after
        // 0.27. That pale foot sets off the next range.
        return y < crest ? 0 : 0.62 * Math.exp(-(y - crest) * 3.4);
      },
    })))),
    print: { stops: 1.2, balance: 0 },
  },
  {
    name: 'wash-night',
    title: '星夜笺',
    tags: '夜色 晚安 手账 书法',
    categories: '纹理 星空月夜',
    shows: '水彩 深蓝 星点 夜空',
    mood: '静谧',
    width: 1080,
    height: 1080,
    take: (frame) => {
      const random = new Random(9);
      // Position and radius of each star. The sixth power favours small ones: a draw of 0.5 adds
      // only 0.0001 to the radius of 0.0012. The range of 0 to 2 for y fits the square format.
      const dots = Array.from({ length: 260 }, () => [random.between(-1, 1), random.between(0, 2), 0.0012 + 0.0065 * random.next() ** 6]);
      const wash = washes('#e9edf0', [
        { colour: '#27407a', amount: (x, y) => 0.95 + 0.35 * layers2(x, y, 4) },
        { colour: '#3a2a66', amount: (x, y) => 0.6 * smooth(-0.15, 0.6, layers2(x * 0.9 + 4, y * 0.9, 4)) },
        { colour: '#1c5a72', amount: (x, y) => 0.7 * smooth(-0.05, 0.6, layers2(x * 1.1 + 14, y * 0.8, 4)) },
      ]);
      return painted(frame, (x, y) => {
        // The cheap test on x comes first, as this runs through the stars for each pixel. A star
        // replaces the wash altogether.
        for (const [a, b, size] of dots) if (Math.abs(a - x) < size && Math.hypot(a - x, b - y) < size) return [0.9, 0.88, 0.8];
        return wash(x, y);
      });
    },
    print: { stops: -0.6, balance: 0 },
  },
  {
    name: 'raked-sand',
    title: '枯山水',
    tags: '心情 书法 老物件 国风',
    categories: '极简 纹理',
    shows: '枯山水 白沙 石头 禅',
    mood: '禅意',
    take: (frame) => {
      const random = new Random(4);
      const rocks = [[0.2, 0.3, 0.075], [0.31, 0.38, 0.04]];
      const rake = (u: number, v: number) => {
        // Turns u and v into the sheet's own x and z, so the furrows line up with the rocks; the
        // factors must match the sheet's 1.4 by 1.6.
        const [x, z] = [(u - 0.5) * 1.4, (v - 0.5) * 1.6];
        // Distance to the edge of the nearest rock, which lets the rings of two close rocks merge
        // into one outline.
        const away = Math.min(...rocks.map(([a, b, size]) => Math.hypot(x - a, z - b) - size));
        const ring = smooth(0.2, 0.185, away);
        // Straight furrows give way to rings between 0.2 and 0.185 from a rock. As 0.96² + 0.28²
        // is 1, the straight ones are exactly 0.03 apart, like the rings.
        const line = mix(Math.sin(((x * 0.96 + z * 0.28) / 0.03) * 6.283), Math.sin((away / 0.03) * 6.283), ring);
        return 0.0042 * line + 0.0006 * noise2(x * 400, z * 400);
      };
      const scene = new Scene().add(sheet([-0.7, 0, -0.8], [1.4, 0, 0], [0, 0, 1.6], 1100, 1250, rake), stone('#b9b2a4', '#e6e1d6', { size: 0.004, shine: 0 }));
      // Adding x * 30 to the noise position gives each rock a shape of its own. The centre lies
      // just 0.01 above the sand, so the lower half is buried.
      for (const [x, z, size] of rocks) scene.add(ball(([a, b, c]) => { const lump = 1 + 0.35 * layers3(a * 1.2 + x * 30, b, c * 1.2, 4); return [a * size * lump, b * size * 0.8 * lump, c * size * lump]; }), stone('#2b2d2e', '#5a5c5a'), { at: [x, 0.01, z], turn: random.next() * 6 });
      scene.finish();
      return photograph(frame, { scene, sky: skylight, sun: { ...sun, direction: towards(20, -60) }, samples: 22, bounces: 2, camera });
    },
    print: { stops: 0.7 },
  },
  {
    name: 'pool',
    title: '水光潋滟',
    tags: '海边 心情 诗词 旅行',
    categories: '纹理 湖海',
    shows: '水波 蓝绿 波光 泳池 夏天',
    mood: '清凉',
    take: (frame) => painted(frame, (x, y) => {
      const [a, b] = [x + 0.14 * noise2(x * 2.2, y * 2.2), y + 0.14 * noise2(x * 2.2 + 7, y * 2.2)];
      // Draws caustics: bright lines where the waves focus the light.
      const web = (scale: number, seed: number) => 1 - Math.min(Math.abs(noise2(a * scale + seed, b * scale) + 0.4 * noise2(a * scale * 2.1, b * scale * 2.1 + seed)) * 2.4, 1);
      // Each web is 1 on a line and falls to 0 beside it, and the high powers narrow it: 0.5 to
      // the seventh is below 0.01. Two scales overlay coarse and fine nets on a base of 0.55.
      const light = 0.55 + 1.5 * web(2.6, 3) ** 7 + 0.8 * web(4.3, 11) ** 6 + 0.18 * layers2(x, y, 3);
      // Red grows faster than green and blue, so bright lines turn whiter while the depths stay
      // blue-green.
      return [0.1 * light ** 1.5, 0.42 * light, 0.46 * light ** 0.92];
    }),
    print: { stops: 0.4, balance: 0 },
  },
  {
    name: 'old-wall',
    title: '斑驳',
    tags: '老物件 手账 城市',
    categories: '纹理 街巷',
    shows: '老墙 斑驳 裂纹 青苔',
    mood: '怀旧',
    width: 1080,
    height: 1080,
    take: (frame) => {
      // Is 1 where the plaster is gone and 0 where it holds; more of it is missing as z grows.
      const peeled = (x: number, z: number) => smooth(0.06, 0.1, layers2(x * 3 + 2, z * 3, 6, 0.55) + 0.16 * z);
      // The factor 1.2 and the offset 0.6 convert u and v to the sheet's coordinates, so the
      // hollows of 0.006 lie exactly where the material below shows brick.
      const scene = new Scene().add(sheet([-0.6, 0, -0.6], [1.2, 0, 0], [0, 0, 1.2], 900, 900, (u, v) => -0.006 * peeled(u * 1.2 - 0.6, v * 1.2 - 0.6) + 0.0015 * layers2(u * 40, v * 40, 3)), (spot, surface) => {
        const { ownX: x, ownZ: z } = spot;
        const under = peeled(x, z);
        // Cracks are confined to the remaining plaster by the last factor.
        const crack = smooth(0.012, 0, Math.abs(noise2(x * 3.3 + 0.25 * noise2(x * 15, z * 15), z * 3.3))) * (1 - under);
        const lime = hex('#c8c3b2');
        const brick = hex('#7d7266');
        const light = (1 + 0.13 * layers2(x * 7, z * 7, 5)) * (1 - 0.6 * crack);
        const damp = smooth(-0.1, 0.7, layers2(x * 2.2 + 8, z * 2, 4) + z * 0.5) * 0.5;
        surface.r = mix(lime[0], brick[0], under) * light * (1 - damp * 0.6);
        // Damp takes less from green than from red and blue, 0.825 against 0.7 at its strongest,
        // which leaves a mossy tint.
        surface.g = mix(lime[1], brick[1], under) * light * (1 - damp * 0.35);
        surface.b = mix(lime[2], brick[2], under) * light * (1 - damp * 0.6);
        spot.nx += 0.1 * noise2(x * 160, z * 160);
        // Needed after nx alone was changed, since that alters the length of the normal as well as
        // its direction.
        straighten(spot);
      }).finish();
      return photograph(frame, { scene, sky: skylight, sun: { ...sun, direction: towards(24, -60) }, samples: 20, bounces: 2, camera });
    },
    print: { stops: 0.1 },
  },
  {
    name: 'one-branch',
    title: '一枝独秀',
    tags: '书法 国风 心情 诗词',
    categories: '极简 花木',
    shows: '枯枝 红日 留白 宣纸',
    mood: '孤高',
    take: (frame) => {
      const random = new Random(39);
      const scene = new Scene().add(sheet([-3, -3, -0.6], [6, 0, 0], [0, 6, 0]), (spot, surface) => {
        // The sheet stands upright, so its height is handed to the paper as ownZ. The disc is
        // blended in afterwards, because paper sets the colour first.
        spot.ownZ = spot.ownY;
        paper('#ece4d2', 1)(spot, surface);
        const away = Math.hypot(spot.ownX - 0.28, spot.ownY - 0.52);
        // The disc has a radius of about 0.257, and the noise frays its edge like ink on paper.
        const red = smooth(0.262, 0.252, away + 0.004 * noise2(spot.ownX * 60, spot.ownY * 60));
        surface.r = mix(surface.r, 0.55, red);
        surface.g = mix(surface.g, 0.06, red);
        surface.b = mix(surface.b, 0.035, red);
      });
      const wood = new Mesh();
      // The places for flowers that grow returns are dropped, as the branch stays bare. It begins
      // 0.3 in front of the paper.
      grow(wood, { from: [-1.05, -0.3, -0.3], along: [1, 0.4, 0], length: 1.5, thickness: 0.022, orders: 2, shoots: 4, crooked: 0.4, rise: 0.15, spread: 0.8, shorter: 0.5, flat: 0.85 }, random);
      scene.add(wood.finish(), plain('#1c1815')).finish();
      // This scene faces an upright sheet, so it has its own camera and a sun from the upper left
      // front, which throws the branch's shadow down to the right.
      return photograph(frame, { scene, sky: skylight, sun: { direction: [-0.4, 0.5, 0.76], colour: [2.6, 2.3, 1.9], radius: 0.05 }, samples: 22, bounces: 2, camera: { from: [0, 0, 3], to: [0, 0, 0], angle: 36 } });
    },
    print: { stops: 0.9, balance: 0.15 },
  },
];
