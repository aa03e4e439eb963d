/** The wide header pictures of the gallery's home and of each category, with its name written on them. */
import { carmine, gilt, ink, leafGreen, malachite } from '../colours.mjs';
import { crab, fish, shrimp } from '../creatures.mjs';
import { bamboo, bloom, fruit, lotus, lotusLeaf, orchid, plumBough, stem } from '../flowers.mjs';
import { columns, letter, parch, seal } from '../writing.mjs';
import { at } from './flowers.mjs';
import { paintScene } from './landscape.mjs';

/**
 * The size of a banner in pixels: 390 × 188 points at three pixels each. Phones without a notch show the lower 164
 * points.
 */
export const bannerSize = [1170, 564];
/**
 * At three pixels a point, 164 points give 492, so such a phone loses the top 564 − 492 = 72
 * pixels. Whatever must be seen has to stay below that strip.
 */
export const withoutNotch = 492;

/**
 * The banner's own plan is spread last and wins over these defaults. The merge is shallow, so a
 * nested entry such as `mist` has to be given whole.
 */
const land = (plan) => (sheet) => paintScene(sheet, { plan: { depth: 1500, tilt: 0.14, far: 40, dots: 40, ...plan } });

function banner(name, words, paper, paint, { x = 0.86, size = 74, colour = ink } = {}) {
  // The seed comes from the length of the name, so 'landscape' and 'gentlemen' share 9 × 37 = 333,
  // and a new name of another length changes the seed.
  return {
    name, paper,
    seed: name.length * 37,
    paint(sheet) {
      // Here `paint` is the picture function handed to `banner`, not this method, so nothing
      // recurses. It runs first because the name and the seal must lie on top of the picture.
      paint(sheet);
      const { width, height } = sheet;
      const step = 1.1;
      // Centres the column at 60% of the height: two signs of 74 take 2 × 74 × 1.1 = 162.8, so on
      // 564 pixels they start at 338.4 − 81.4 = 257. The length counts UTF-16 units, so a name
      // needs signs of one unit each.
      const top = height * 0.6 - (words.length * size * step) / 2;
      columns(sheet, [words], x * width, top, size, { hand: 'plump', step, dry: 0.3, free: 0.2, colour, seed: 4 });
      seal(sheet, '句齋之印', x * width - size * 1.2, top + words.length * size * step - 40, 40);
    },
  };
}

export const banners = [
  banner('index-header', '丹青', 'paleSilk', land({ tint: 'green', peaks: [{ x: 0.08, d: 0.4, height: 0.5, wide: 0.13 }, { x: 0.24, d: 0.8, height: 0.4, wide: 0.13 }, { x: 0.52, d: 0.9, height: 0.34, wide: 0.13 }, { x: 0.68, d: 0.5, height: 0.42, wide: 0.12 }, { x: 1, d: 0.4, height: 0.36, wide: 0.1 }], mist: { low: 0, thick: 60, far: 0.85 }, texture: [{ kind: 'hemp', count: 2600, strength: 0.3 }], trees: [{ kinds: ['pine', 'red', 'green'], count: 22, size: 75, band: [0.4, 1] }], objects: [{ kind: 'boat', size: 48, at: [0.44, 0.82], sail: true, man: '' }, { kind: 'tower', size: 60, band: [0.45, 0.85] }], water: 30 })),
  banner('landscape', '山水', 'old', land({ peaks: [{ x: 0.16, d: 0.4, height: 0.52, wide: 0.18, shape: 'pillar' }, { x: 0.4, d: 0.8, height: 0.4, wide: 0.16 }, { x: 0.66, d: 0.95, height: 0.28, wide: 0.18 }], mist: { low: 30, thick: 130, far: 0.5 }, trees: [{ kinds: ['pine', 'dots'], count: 14, size: 90, band: [0.3, 1] }], objects: [{ kind: 'boat', size: 56, at: [0.58, 0.84] }], water: 8 })),
  banner('green', '青绿', 'goldLeaf', land({ tint: 'green', peaks: [{ x: 0.1, d: 0.3, height: 0.5, wide: 0.16 }, { x: 0.36, d: 0.7, height: 0.5, wide: 0.17 }, { x: 0.58, d: 0.6, height: 0.36, wide: 0.13, shape: 'pillar' }], mist: { low: 0, thick: 70, far: 0.9 }, texture: [{ kind: 'hemp', count: 2000, strength: 0.3 }], trees: [{ kinds: ['pine', 'red'], count: 16, size: 80, band: [0.3, 1] }], water: 20 })),
  banner('flowers', '花鸟', 'paleSilk', (sheet) => {
    stem(sheet, at(sheet, [[0.42, 0.52, 0.8], [0.46, 0.8, 1], [0.44, 1.05, 1]]), 10, { colour: leafGreen, strength: 1 });
    lotusLeaf(sheet, 190, 400, 430, { fold: 0.6, colour: leafGreen, strength: 1 });
    lotusLeaf(sheet, 760, 560, 330, { fold: 0.8, colour: malachite, strength: 0.6 });
    // The flower sits where the stem begins: 0.42 × 1170 ≈ 491 and 0.52 × 564 ≈ 293. Move one and
    // the other has to follow.
    lotus(sheet, 492, 300, 250, {});
  }),
  banner('gentlemen', '四君子', 'xuan', (sheet) => {
    bamboo(sheet, [60, 590], [120, -20], 20, { leafSize: 120, density: 0.8 });
    orchid(sheet, 330, 550, 420, { leaves: 11, flowers: 3 });
    // The bough is painted while the argument is worked out, before `bloom` sets flowers on the
    // points it returns.
    bloom(sheet, plumBough(sheet, at(sheet, [[0.42, 0.2, 1], [0.56, 0.42, 0.8], [0.7, 0.42, 0.5], [0.8, 0.6, 0.2]]), 22, { twigs: 9 }), 46, { colour: carmine, share: 0.65 });
  }, { x: 0.92, size: 62 }),
  banner('calligraphy', '书法', 'tea', (sheet) => {
    letter(sheet, 'grass', '龍', 340, 320, 460);
    parch(sheet, 0.3, 5, 460);
    sheet.set(ink, 0.9);
  }),
  banner('pond', '虫鱼', 'sky', (sheet) => {
    fish(sheet, 260, 330, 260, { colour: [0.84, 0.24, 0.14], patches: 1, turn: 0.3, bend: 0.5 });
    fish(sheet, 560, 220, 220, { turn: -0.3, bend: -0.5 });
    shrimp(sheet, 640, 440, 260, { turn: 0.4 });
    crab(sheet, 110, 480, 150, { turn: 0.4, strength: 0.5 });
  }),
  banner('sketches', '写意', 'xuan', (sheet) => {
    for (const [x, y, size, strength] of [[180, 380, 190, 0.9], [370, 400, 170, 0.55], [550, 370, 185, 1]]) fruit(sheet, x, y, size, { colour: [0.9, 0.34, 0.13], tall: 0.86, strength });
  }),
  banner('towers', '楼台', 'silk', land({ peaks: [{ x: 0.3, d: 0.25, height: 0.14, wide: 0.4, shape: 'bank' }, { x: 0.56, d: 0.95, height: 0.24, wide: 0.24, shape: 'dome' }], mist: { low: 0, thick: 50, far: 0.4 }, trees: [{ kinds: ['pine', 'willow'], count: 6, size: 130, band: [0.6, 1] }], objects: [{ kind: 'tower', size: 330, at: [0.34, 0.84] }, { kind: 'boat', size: 52, at: [0.66, 0.82], sail: true, man: '' }], water: 14 })),
  banner('fans', '扇面', 'rose', (sheet) => {
    orchid(sheet, 420, 560, 470, { leaves: 13, flowers: 4, lean: -0.1, colour: leafGreen, strength: 1.1 });
  }),
  banner('rubbings', '碑拓', 'indigoPaper', (sheet) => {
    // Set before the first letter is drawn. Nothing here resets it, so the gilt name that `banner`
    // writes afterwards is drawn under the same setting.
    sheet.covering = true;
    // The signs run from left to right at 150, 320, 490 and 660, which leaves 20 pixels between
    // sizes of 150. The one `set` after the loop colours all four.
    [...'長樂未央'].forEach((sign, index) => letter(sheet, 'seal', sign, 150 + index * 170, 330, 150));
    sheet.set([5.6, 4.1, 2.9], 0.9);
  }, { colour: gilt }),
];
