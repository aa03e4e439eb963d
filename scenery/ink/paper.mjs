/** Types of paper and silk, and their signs of age. */
import { chance, clamp, ease, layered, mix, noise } from './chance.mjs';
import { grainAt } from './sheet.mjs';

/**
 * `colour` is the base that `develop` multiplies by the tone of each pixel. The other values are
 * strengths or densities, and one that is left out counts as 0, which switches that effect off.
 */
const papers = {
  /** New paper made from sandalwood bark (宣纸). */
  xuan: { colour: [0.962, 0.945, 0.905], clouds: 0.018, fibres: 0.5 },
  /** Paper made from sandalwood bark (宣纸) after about a hundred years. */
  old: { colour: [0.905, 0.845, 0.735], clouds: 0.05, fibres: 0.6, rim: 0.1, spots: 0.4 },
  ancient: { colour: [0.80, 0.70, 0.54], clouds: 0.08, fibres: 0.5, rim: 0.16, spots: 0.8, folds: 0.05 },
  silk: { colour: [0.815, 0.715, 0.555], clouds: 0.07, weave: 0.05, rim: 0.12, spots: 0.3, folds: 0.035 },
  paleSilk: { colour: [0.9, 0.84, 0.72], clouds: 0.04, weave: 0.04, rim: 0.07 },
  darkSilk: { colour: [0.62, 0.5, 0.36], clouds: 0.09, weave: 0.06, rim: 0.16, spots: 0.5, folds: 0.05 },
  tea: { colour: [0.86, 0.775, 0.635], clouds: 0.04, fibres: 0.5, rim: 0.06 },
  rose: { colour: [0.93, 0.8, 0.75], clouds: 0.03, fibres: 0.5, flecks: 0.9 },
  sky: { colour: [0.8, 0.87, 0.86], clouds: 0.03, fibres: 0.5 },
  jade: { colour: [0.86, 0.875, 0.79], clouds: 0.03, fibres: 0.5, flecks: 0.3 },
  vermilion: { colour: [0.76, 0.16, 0.1], clouds: 0.05, fibres: 0.2, flecks: 1.5 },
  goldLeaf: { colour: [0.86, 0.71, 0.42], clouds: 0.06, fibres: 0.2, leaf: 0.06 },
  indigoPaper: { colour: [0.12, 0.17, 0.26], clouds: 0.08, fibres: 0.25 },
};

/** Returns the finished picture on its paper: red, green and blue of each pixel, from 0 to 1. */
export function develop(sheet, name, seed = sheet.seed) {
  const { width, height, light } = sheet;
  // A paper can also be given directly as an object with the same fields. An unknown name throws
  // on the next line.
  const paper = typeof name === 'string' ? papers[name] : name;
  const { colour, clouds = 0, fibres = 0, weave = 0, rim = 0, spots = 0, folds = 0, flecks = 0, leaf = 0 } = paper;
  const cloud = layered(seed + 71, 4);
  const fine = noise(seed + 72);
  // Fibres, creases, stains and flakes draw from this one generator in that order, so an
  // additional draw changes everything that comes after it.
  const random = chance(seed + 73);
  const ground = new Float32Array(width * height).fill(1);
  const big = Math.max(width, height);

  // Adds long light and dark fibres to the paper.
  const count = (fibres * width * height) / 5200;
  // For 2000 × 1000 pixels and `fibres` of 0.5, `count` is 192.3, which makes 193 fibres.
  for (let number = 0; number < count; number++) {
    let x = random() * width;
    let y = random() * height;
    let turn = random() * 6.3;
    const strength = random.about(0, 0.025);
    // Each fibre is a walk in steps of one pixel whose direction drifts slightly, which bends it.
    // Points off the sheet are skipped, but the walk goes on and may come back.
    for (let step = random.between(8, 42); step > 0; step--) {
      turn += random.about(0, 0.16);
      x += Math.cos(turn);
      y += Math.sin(turn);
      if (x >= 0 && y >= 0 && x < width && y < height) ground[(y | 0) * width + (x | 0)] += strength;
    }
  }
  // Old scrolls have pale horizontal creases from being rolled.
  const creases = folds ? Array.from({ length: 12 }, () => [random() * big, random.about(0, 0.01), random.between(0.4, 1)]) : [];
  // Position, radius and strength. With `spots` at 0.4 there are 10 stains. On a sheet 2000 pixels
  // long their radii run from about 2 to 28 pixels, and they scale with the longer side.
  const stains = Array.from({ length: Math.round(spots * 26) }, () => [random() * width, random() * height, random.between(2, 16) ** 1.2 * (big / 2000), random.between(0.02, 0.07)]);

  const pixels = new Float32Array(width * height * 3);
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      const at = y * width + x;
      let tone = ground[at] + (grainAt(x, y) - 0.5) * 0.012;
      let warm = 0;
      const drift = cloud(x / (big * 0.22), y / (big * 0.22));
      tone += clouds * drift;
      warm += clouds * 0.5 * cloud(x / (big * 0.13) + 40, y / (big * 0.13));
      // The alternating pixels give the fine grid of threads. The two noises are stretched along
      // one axis each, which makes uneven threads down and across.
      if (weave) tone += weave * 0.5 * (((x & 1) - 0.5) * 0.35 + ((y & 1) - 0.5) * 0.35 + 0.9 * fine(x / 2.1, y / 90) + 0.9 * fine(x / 90 + 7, y / 2.1));
      if (rim) {
        // Reaches 1 at a fifth of the shorter side, so on a sheet 1000 pixels wide the darker rim
        // ends about 200 pixels in. The clouds shift this limit, so that it isn't a straight
        // frame.
        const border = Math.min(x, y, width - x, height - y) / (Math.min(width, height) * 0.2);
        tone -= rim * (1 - ease(0, 1, border + 0.25 * drift));
      }
      for (const [place, slope, strength] of creases) {
        // Creases run across the longer side: horizontally on a tall sheet, vertically on a wide
        // one. They fade to nothing within two pixels, and the noise interrupts them.
        const off = Math.abs((height >= width ? y : x) - place - slope * (height >= width ? x : y));
        if (off < 2) tone += folds * strength * (1 - off / 2) * clamp(0.5 + 2 * fine(x / 30, y / 30));
      }
      if (leaf) {
        // Squares with a side of a seventh of the longer side. The seams are about three pixels
        // wide and bend with the clouds; inside, each square has one tone of its own.
        const cell = Math.abs(((x + 6 * drift) % (big / 7)) - 1.5) < 1.6 || Math.abs(((y + 6 * drift) % (big / 7)) - 1.5) < 1.6;
        tone += cell ? leaf * 0.9 : leaf * fine(Math.floor(x / (big / 7)) * 7.3, Math.floor(y / (big / 7)) * 3.1);
      }
      // A positive `warm` takes most from blue and adds a little red: 0.05 gives factors of 1.01,
      // 0.985 and 0.94.
      for (let axis = 0; axis < 3; axis++) pixels[at * 3 + axis] = colour[axis] * tone * (1 - warm * (axis === 2 ? 1.2 : axis === 1 ? 0.3 : -0.2));
    }
  }
  for (const [sx, sy, radius, strength] of stains) {
    for (let y = Math.max(0, sy - radius) | 0; y < Math.min(height, sy + radius); y++)
      for (let x = Math.max(0, sx - radius) | 0; x < Math.min(width, sx + radius); x++) {
        const off = Math.hypot(x - sx, y - sy) / radius + 0.5 * fine(x / radius, y / radius);
        // Besides ending the stain at its ragged edge, this keeps the root below from getting a
        // negative number, which would give NaN.
        if (off >= 1) continue;
        const at = (y * width + x) * 3;
        const part = strength * (1 - off) ** 0.5;
        // Darkens red least and blue most, with factors of 0.5, 1.1 and 1.7, so stains turn brown
        // instead of grey.
        for (const axis of [0, 1, 2]) pixels[at + axis] *= 1 - part * (0.5 + axis * 0.6);
      }
  }
  // Flakes of gold, as on paper for spring couplets.
  for (let number = (flecks * width * height) / 4200; number > 0; number--) {
    const [fx, fy, reach] = [random() * width, random() * height, (random.between(0.5, 2.6) * big) / 1600];
    const shine = random.between(0.75, 1.05);
    for (let y = Math.max(0, fy - reach) | 0; y < Math.min(height, fy + reach); y++)
      for (let x = Math.max(0, fx - reach) | 0; x < Math.min(width, fx + reach); x++) {
        // The flake is a diamond, a little flatter than wide, with edges made uneven by the noise.
        if (Math.abs(x - fx) + Math.abs(y - fy) * 1.2 + fine(x / 2, y / 2) > reach) continue;
        const at = (y * width + x) * 3;
        [0.88, 0.7, 0.36].forEach((value, axis) => (pixels[at + axis] = mix(pixels[at + axis], value * shine, 0.75)));
      }
  }
  // Comes last, so that the ink lies over the fibres, stains and gold. `light` needs three values
  // per pixel in the same order as `pixels`; a 1 leaves the paper as it is.
  for (let index = 0; index < pixels.length; index++) pixels[index] *= light[index];
  return pixels;
}
