/*
 * Builds two exported lists of ink paintings as data for landscape and album. Each entry gives a
 * key, a title and options, in which a plan holds numbers for the scene and optional before and
 * after hooks draw straight on the sheet. The small helpers above the lists either return such a
 * hook with its settings fixed, or are called inside one. Most of them follow one path: lay down a
 * shape, let it run or mottle, then call set with a colour. The exception changes the sheet's
 * light values in place, so it depends on what is already painted.
 */
import { ease, layered } from '../chance.mjs';
import { azurite, carmine, cinnabar, coolInk, gilt, ink, malachite, ochre } from '../colours.mjs';
import { hangingTwigs, reeds } from '../flowers.mjs';
import { pine, willow } from '../trees.mjs';
import { album, landscape } from './landscape.mjs';

/** The sun or the moon as a plain disc with a glow. */
const disc = (x, y, r, colour, strength = 0.85) => (sheet) => {
  // The radius is a share of the width alone, so the disc keeps its size when only the height
  // changes. On a sheet of 1800 by 1100, the values 0.68, 0.4 and 0.045 give a centre at 1224, 440
  // and a radius of 81.
  const [cx, cy, far] = [x * sheet.width, y * sheet.height, r * sheet.width];
  // The stroke is only half a pixel long but as wide as the full diameter, so nearly all of its
  // extent comes from the brush width. Running and mottling come before set, because they work on
  // the shape and not on the finished colour.
  sheet.stroke([[cx, cy], [cx + 0.5, cy]], { width: far * 2, rough: 0.01 }).run(1.5).mottle(0.1, 0.2, far).set(colour, strength);
};

/** A wash over the whole sky, strongest at a given height. */
const glow = (colour, strength, at, spread) => (sheet) => {
  // The offset 61 differs from the 62 and 65 used further down, so that the clouds, the ripples
  // and the poured patches of one sheet don't ask for the same pattern.
  const cloud = layered(sheet.seed + 61, 3);
  // The strength follows a bell curve over the height: full at the given height and about 0.37 of
  // that one spread away. With a height of 0.5 and a spread of 0.22, that is at 0.28 and 0.72 of
  // the sheet. The noise is stretched to 600 across against 140 down, so the unevenness forms
  // flat, level bands. The parentheses around the power are required, since JavaScript rejects a
  // bare minus in front of the base of a power.
  sheet.flood((x, y) => strength * Math.exp(-(((y / sheet.height - at) / spread) ** 2)) * (0.9 + 0.5 * cloud(x / 600, y / 140))).run(4).set(colour);
};

/**
 * Joins several steps into one hook and runs them in the order given, on the same sheet. The order
 * matters: the uses below put the glow first and the disc second, so that the disc is painted over
 * the glow. The second argument is passed on for steps that want it; glow and disc ignore it.
 */
const all = (...steps) => (sheet, land) => steps.forEach((step) => step(sheet, land));

/** Adds the paler, wavy reflection in still water. */
function reflect(sheet, level, strength = 0.4) {
  // No set call follows and nothing is returned, so the result exists only through the writes into
  // this light array. It holds three channels per pixel, row by row.
  const { width, height, light } = sheet;
  // Rounded because the line becomes a row number in array indexes; a fractional row would miss
  // the elements. A level of 0.665 on a height of 1150 gives 764.75, hence row 765.
  const line = Math.round(level * height);
  const wave = layered(sheet.seed + 62, 2);
  // Only rows from the line downwards are changed. Their sources lie above the line, except where
  // the ripple pushes one across it, so one array can serve as both source and target. Whatever
  // should be mirrored has to be painted before this runs.
  for (let y = line; y < height; y++)
    for (let x = 0; x < width; x++) {
      // The noise changes quickly from row to row and slowly along a row. Neighbouring pixels
      // therefore shift sideways together while the next row shifts differently, which breaks the
      // reflection into level streaks.
      const sx = Math.round(x + 10 * wave(x / 240, y / 7));
      // Mirrors the row at the line, then disturbs it a little. With the line at 765, row 800
      // reads from about row 730. Rounding is needed here too, because the result is used as an
      // index.
      const sy = Math.round(2 * line - y - 4 * wave(x / 90, y / 9));
      // Without the check on the columns, a source just past the left or right edge would take a
      // pixel from the end of a neighbouring row. Rows further below the line than the line is
      // from the top have nothing to mirror and stay as they are.
      if (sx < 0 || sx >= width || sy < 0) continue;
      // The reflection is strongest at the line and weakens downwards. The fade ends at 1.15 times
      // the height, beyond the lower edge, so it hasn't quite died out on the last row.
      const part = strength * ease(height * 1.15, line, y);
      // Multiplies the water by a weakened copy of the source. A source value of 0.2 with a part
      // of 0.5 gives the factor 1 - 0.5 * 0.8 = 0.6, while a source of 1 leaves the water
      // unchanged. The cap at 1 keeps brighter sources from raising the factor above 1, so a
      // reflection can darken the water but not lighten it.
      for (let axis = 0; axis < 3; axis++) light[(y * width + x) * 3 + axis] *= 1 - part * (1 - Math.min(1, light[(sy * width + sx) * 3 + axis]));
    }
}

/** Poured ink that runs freely, with mineral colours floating on it. */
function pour(sheet, shape, { colour = ink, strength = 1, scale = 260, opaque = false, edge = 0.12 }) {
  // The scale is also part of the seed, so pours with different scales get different outlines. Two
  // pours on one sheet with the same rounded scale would share theirs. The options have no default
  // as a whole, so a caller has to pass at least an empty object.
  const form = layered(sheet.seed + Math.round(scale), 5);
  // This seed doesn't depend on the scale: every pour on a sheet has its dense and thin patches in
  // the same places, whatever its outline.
  const inner = layered(sheet.seed + 65, 5);
  sheet.flood((x, y) => {
    // The shape is given in fractions of the sheet and is positive inside the pool. The noise is
    // measured in pixels, so its grain keeps its size on a larger sheet while the shape grows.
    // Adding the noise before the threshold moves the outline itself and not just the density
    // within it.
    const value = shape(x / sheet.width, y / sheet.height) + 0.55 * form(x / scale, y / scale);
    // Three parts set the density. The first cuts the pool out, rising from nothing at 0 to full
    // at the edge value. The second varies the inside between 0.45 and 1. The third adds up to
    // 0.25 near the outline and ends at 1.6 times the edge: with 0.12 the outline is full at 0.12
    // and the extra ink is gone at 0.192.
    return ease(0, edge, value) * (0.45 + 0.55 * ease(-0.5, 0.6, inner(x / 170, y / 170)) + 0.25 * ease(edge * 1.6, 0, value));
  });
  // Running, rim and mottling shape the pool before set gives it a colour, so each pour is
  // finished before the next one starts. The callers switch opaque on for the mineral colours,
  // which go over the ink, and leave it off for the ink itself.
  sheet.run(2.5).rim(14, 0.7).mottle(0.14, 0.3, 120).set(colour, strength, { opaque });
}

/**
 * The explanation is left out here and added where this object is spread into the album's own
 * description.
 */
const xiaoxiang = { manner: '宋代', material: '绢本墨笔', tags: '山水 潇湘八景 册页 云水 宋代' };
/**
 * Defaults shared by the leaves of both albums. The leaf's own plan is spread last and wins, so
 * the snow leaves can set dots to 0 in place of 30. The merge is shallow: a nested value such as
 * mist is taken whole from the leaf.
 */
const leafPlan = (plan) => ({ depth: 2600, tilt: 0.2, dots: 30, far: 40, ...plan });

/**
 * The calls run when the module is loaded, but the hooks are only handed over at that point and
 * draw once they are called with a sheet. Hooks mix shares of the sheet with plain numbers, so a
 * changed size moves things without resizing all of them.
 */
export const waters = [
  landscape('poets-fall', '观瀑', {
    about: { manner: '南宋', material: '纸本墨笔', tags: '山水 瀑布 松 高士 南宋', explain: '飞瀑占去大半，两壁以浓墨夹出一道白。崖上一人负手而立。' },
    size: [1000, 1850], paper: 'old',
    plan: {
      depth: 2000, tilt: 0.26, peaks: [{ x: 0.1, d: 0.5, height: 0.72, wide: 0.42, shape: 'pillar' }, { x: 0.92, d: 0.55, height: 0.78, wide: 0.46, shape: 'pillar' }, { x: 0.5, d: 0.85, height: 0.58, wide: 0.4, shape: 'pillar' }, { x: 0.14, d: 0.06, height: 0.12, wide: 0.46, shape: 'dome' }],
      fall: [0.5, 0.17, 0.74, 0.05], wash: { strength: 0.95, base: 0.2 }, mist: { low: 80, thick: 200, far: 0.9 }, texture: [{ kind: 'axe', count: 12000, strength: 0.7 }], trees: [{ kinds: ['pine'], count: 5, size: 260, band: [0.72, 1], across: [0, 0.5] }, { kinds: ['pine', 'dots'], count: 9, size: 80, band: [0.2, 0.7] }],
      objects: [{ kind: 'person', size: 62, at: [0.35, 0.9], staff: true }],
    },
    corner: ['飛瀑', 0.06, 0.03],
  }),
  landscape('one-corner', '山径春行', {
    about: { manner: '南宋院体', material: '绢本设色', tags: '山水 柳 春 边角 南宋', explain: '景只取一角：柳丝从左垂下，人行其下，右边全空给了春风。' },
    size: [1600, 1100], paper: 'paleSilk',
    plan: { tilt: 0.22, peaks: [{ x: 0.78, d: 0.97, height: 0.1, wide: 0.32, shape: 'dome' }, { x: 0.2, d: 0.03, height: 0.1, wide: 0.46, shape: 'bank' }], mist: { far: 0.35 }, wash: { strength: 0.5 }, texture: [{ kind: 'axe', count: 4000 }], objects: [{ kind: 'person', size: 120, at: [0.52, 0.93], staff: true, tint: ochre }], birds: [0.62, 0.3, 3, 14], dots: 30, far: 10 },
    // The foot of the tree follows the sheet, at 224, 1023 on 1600 by 1100, but the 820 is a fixed
    // number and needs adjusting by hand if the size changes.
    after: (sheet) => willow(sheet, sheet.width * 0.14, sheet.height * 0.93, 820, { lean: 0.12, wind: 0.3 }),
    signed: [['觸袖野花多自舞'], 0.94, 0.08, { size: 0.021 }],
  }),
  landscape('rich-spring', '春山长卷', {
    about: { manner: '元代', material: '纸本墨笔', tags: '山水 长卷 披麻皴 元代', explain: '冈峦连绵，长披麻皴一路写去；坡脚村舍、江上钓舟，都在行走之间看见。' },
    size: [2400, 640], paper: 'ancient',
    plan: {
      depth: 1900, tilt: 0.16, ledges: 0.2, peaks: [{ x: 0.03, d: 0.4, height: 0.42, wide: 0.1, shape: 'dome' }, { x: 0.15, d: 0.6, height: 0.56, wide: 0.13 }, { x: 0.29, d: 0.9, height: 0.3, wide: 0.12, shape: 'dome' }, { x: 0.34, d: 0.2, height: 0.16, wide: 0.1, shape: 'bank' }, { x: 0.56, d: 0.95, height: 0.2, wide: 0.14, shape: 'dome' }, { x: 0.7, d: 0.5, height: 0.34, wide: 0.11, shape: 'dome' }, { x: 0.82, d: 0.7, height: 0.6, wide: 0.13 }, { x: 0.96, d: 0.3, height: 0.36, wide: 0.1, shape: 'dome' }, { x: 0.86, d: 0.06, height: 0.12, wide: 0.09, shape: 'bank' }],
      mist: { low: 8, thick: 70, far: 0.75 }, texture: [{ kind: 'hemp', count: 15000, strength: 0.55 }], trees: [{ kinds: ['level', 'dots', 'grove', 'pine'], count: 55, size: 62, band: [0.4, 1] }], objects: [{ kind: 'house', size: 40 }, { kind: 'house', size: 36, across: [0.5, 0.95] }, { kind: 'boat', size: 32, across: [0.4, 0.6] }, { kind: 'boat', size: 26, man: 'pole', across: [0.35, 0.7] }, { kind: 'pavilion', size: 34, across: [0.1, 0.45] }], water: 24,
    },
    corner: ['墨緣', 0.975, 0.06],
  }),
  landscape('three-gorges', '轻舟已过', {
    about: { manner: '明代', material: '绢本设色', tags: '山水 三峡 舟 李白 明代', explain: '两岸高峡夹一线江水，轻舟顺流而下，猿声在看不见的地方。' },
    size: [1000, 1800], paper: 'silk',
    plan: {
      depth: 2600, tilt: 0.36, peaks: [{ x: -0.04, d: 0.3, height: 0.4, wide: 0.27, shape: 'pillar' }, { x: 1.06, d: 0.26, height: 0.34, wide: 0.27, shape: 'pillar' }, { x: 0.06, d: 0.7, height: 0.36, wide: 0.22, shape: 'pillar' }, { x: 0.95, d: 0.8, height: 0.4, wide: 0.22, shape: 'pillar' }, { x: 0.5, d: 1, height: 0.24, wide: 0.3 }],
      mist: { low: 0, thick: 40, far: 0.45 }, tint: [[ochre, 0.55], [azurite, 0.3, true]], texture: [{ kind: 'axe', count: 9000, strength: 0.5 }], trees: [{ kinds: ['pine', 'red', 'dots'], count: 20, size: 75, band: [0.2, 1] }], objects: [{ kind: 'boat', size: 60, man: 'scholar', band: [0.65, 0.95], across: [0.3, 0.7] }, { kind: 'boat', size: 26, man: 'pole', band: [0.4, 0.65], across: [0.3, 0.7] }], water: 26, birds: [0.42, 0.16, 4],
    },
    signed: [['輕舟已過萬重山'], 0.53, 0.03, { size: 0.02 }],
  }),
  landscape('dense-summer', '夏山深秀', {
    about: { manner: '元末', material: '纸本墨笔', tags: '山水 夏 满构图 元代', explain: '山从画底一直堆到画顶，几乎不留天。解索皴里藏着密林与书斋。' },
    size: [950, 1850], paper: 'ancient',
    plan: {
      depth: 3600, tilt: 0.38, spurs: 1.6, peaks: [{ x: 0.55, d: 0.93, height: 0.2, wide: 0.44 }, { x: 0.2, d: 0.75, height: 0.24, wide: 0.42 }, { x: 0.85, d: 0.62, height: 0.22, wide: 0.4 }, { x: 0.4, d: 0.45, height: 0.2, wide: 0.42 }, { x: 0.9, d: 0.28, height: 0.16, wide: 0.42 }, { x: 0.1, d: 0.2, height: 0.17, wide: 0.44 }, { x: 0.6, d: 0.04, height: 0.06, wide: 0.5, shape: 'dome' }],
      mist: { low: -40, thick: 60, far: 0.95 }, wash: { strength: 0.7 }, texture: [{ kind: 'hemp', count: 19000, strength: 0.6, width: 0.8 }, { kind: 'rain', count: 6000 }], trees: [{ kinds: ['pine', 'dots', 'level', 'hanging'], count: 60, size: 85, band: [0.2, 1] }], objects: [{ kind: 'house', size: 62, band: [0.55, 0.9], figure: true }, { kind: 'house', size: 44, band: [0.35, 0.6] }], dots: 220,
    },
    corner: ['深秀', 0.93, 0.02],
  }),
  landscape('desert-smoke', '大漠孤烟', {
    about: { material: '纸本设色', tags: '山水 大漠 落日 王维 边塞', explain: '沙丘一层淡似一层，孤烟直上，落日正圆。取王维边塞诗意。' },
    size: [1800, 1100], paper: 'tea',
    before: all(glow([0.85, 0.5, 0.32], 0.55, 0.5, 0.22), disc(0.68, 0.4, 0.045, cinnabar, 0.8)),
    plan: { colour: [0.3, 0.2, 0.14], tilt: 0.24, ledges: 0, rugged: 0.12, spurs: 0.9, fine: 0, peaks: [{ x: 0.25, d: 0.9, height: 0.12, wide: 0.4, shape: 'dome' }, { x: 0.85, d: 0.8, height: 0.14, wide: 0.42, shape: 'dome' }, { x: 0.55, d: 0.45, height: 0.13, wide: 0.4 }, { x: 0.05, d: 0.3, height: 0.16, wide: 0.4 }, { x: 0.9, d: 0.1, height: 0.15, wide: 0.45 }], mist: { low: -30, thick: 90, far: 0.5 }, wash: { strength: 0.75, base: 0.25 }, texture: [{ kind: 'hemp', count: 2500, strength: 0.18 }], contour: { width: 2, strength: 0.5 }, far: 0, dots: 0 },
    after(sheet) {
      const { width, height } = sheet;
      // The points go from the ground upwards, and their third number grows from 0.25 to 2, so the
      // column starts thin and spreads as it rises. The horizontal positions differ by about 0.01
      // of the width at most, enough to keep it from looking ruled. It is blurred by running
      // before the ink is set.
      sheet.stroke([[width * 0.3, height * 0.62, 0.25], [width * 0.302, height * 0.4, 0.7], [width * 0.298, height * 0.2, 1.3], [width * 0.31, height * 0.05, 2]], { width: 22, ink: 0.55, fade: 0.25, rough: 0.5, soft: 8 }).run(5, 6, 50).set(ink);
    },
    signed: [['大漠孤煙直', '長河落日圓'], 0.94, 0.07, { size: 0.022 }],
  }),
  landscape('li-river', '漓江倒影', {
    about: { material: '纸本设色', tags: '山水 漓江 倒影 渔筏 夏', explain: '峰如碧簪，江如青罗。倒影以淡墨再写一遍，一叶竹筏从中间划开。' },
    size: [1700, 1150], paper: 'xuan',
    plan: { foot: 760, depth: 1500, tilt: 0.1, ledges: 0, rugged: 0.7, peaks: [{ x: 0.1, d: 0.3, height: 0.4, wide: 0.12, shape: 'dome', kin: 1 }, { x: 0.26, d: 0.6, height: 0.28, wide: 0.1, shape: 'dome', kin: 1 }, { x: 0.4, d: 0.9, height: 0.2, wide: 0.11, shape: 'dome', kin: 2 }, { x: 0.66, d: 0.8, height: 0.3, wide: 0.1, shape: 'pillar', kin: 1 }, { x: 0.82, d: 0.4, height: 0.46, wide: 0.12, shape: 'dome', kin: 1 }, { x: 0.98, d: 0.6, height: 0.34, wide: 0.12, shape: 'dome' }], tint: [[malachite, 0.3], [azurite, 0.32, true]], wash: { strength: 0.8, base: 0.3 }, mist: { low: 0, thick: 60, far: 0.3 }, texture: [{ kind: 'hemp', count: 2600, strength: 0.3 }], contour: { strength: 0.35 }, dots: 30, far: 40 },
    // On a height of 1150 the mirror line falls on row 765, close to the plan's foot of 760. The
    // peaks must already be on the sheet, since the reflection is computed from their light
    // values.
    after: (sheet) => reflect(sheet, 0.665, 0.5),
    signed: [['江作青羅帶', '山如碧玉簪'], 0.55, 0.07, { size: 0.022 }],
  }),
  landscape('sunrise-sea-of-cloud', '红日出云', {
    about: { material: '纸本设色', tags: '山水 日出 云海 设色', explain: '朱砂点日，群峰只露一线青黛。适合题一句早安。' },
    size: [1200, 1700], paper: 'xuan',
    before: all(glow([0.93, 0.56, 0.45], 0.45, 0.42, 0.16), disc(0.6, 0.3, 0.085, cinnabar, 0.95)),
    plan: { tilt: 0.3, colour: coolInk, peaks: [{ x: 0.2, d: 0.9, height: 0.14, wide: 0.24 }, { x: 0.66, d: 0.95, height: 0.1, wide: 0.3 }, { x: 0.9, d: 0.6, height: 0.2, wide: 0.2 }, { x: 0.3, d: 0.45, height: 0.2, wide: 0.24 }, { x: 0.75, d: 0.12, height: 0.16, wide: 0.3 }], mist: { low: 70, thick: 170, far: 0.5 }, wash: { strength: 1, base: 0.4 }, texture: [{ kind: 'hemp', count: 3500, strength: 0.3 }], trees: [{ kinds: ['pine'], count: 8, size: 90, band: [0.6, 1] }], birds: [0.3, 0.2, 6] },
    corner: ['朝暉', 0.06, 0.94],
  }),
  landscape('poured-blue', '泼彩云山', {
    about: { material: '纸本泼墨泼彩', tags: '山水 泼墨 泼彩 现代 抽象', explain: '先泼墨，再倾石青石绿，任其相撞；只在山脚勾几笔屋舍，混沌便成了人间。' },
    size: [1700, 1200], paper: 'xuan',
    // Three pours share one ridge, each with its own offset and scale, so the colours follow the
    // ink without matching its outline. Ink comes first because the two opaque minerals are meant
    // to lie on top of it.
    before(sheet) {
      // A wavy band, highest along its middle and falling off by 2.4 per sheet height above and
      // below. At x = 0.5 the middle is near y = 0.40 and the value there is 0.62, so the band
      // reaches about 0.26 of the height to either side before noise is added. The last term makes
      // it narrower towards the left and right edges.
      const ridge = (x, y) => 0.62 - Math.abs(y - 0.5 + 0.16 * Math.sin(x * 5)) * 2.4 - 0.5 * Math.abs(x - 0.5);
      // The widest of the three pools, as it uses the ridge without an offset. It keeps the
      // default edge of 0.12, which is crisper than those of the colours.
      pour(sheet, ridge, { strength: 1.1, scale: 330 });
      // The offset shrinks the pool and tilts it to the right: it is -0.34 at the left edge, -0.22
      // at x = 0.4 and -0.04 at the right edge. The wider edge of 0.3 lets the blue fade out
      // gradually over the ink.
      pour(sheet, (x, y) => ridge(x, y) - 0.22 + 0.3 * (x - 0.4), { colour: azurite, strength: 0.9, scale: 210, opaque: true, edge: 0.3 });
      // Tilted the other way, from -0.22 at the left edge to -0.62 at the right. Green therefore
      // reaches further than blue only in about the leftmost sixth; towards the right edge the
      // shape is negative and only noise can bring it out.
      pour(sheet, (x, y) => ridge(x, y) - 0.42 - 0.4 * (x - 0.5), { colour: malachite, strength: 0.85, scale: 180, opaque: true, edge: 0.35 });
    },
    plan: { tilt: 0.14, depth: 1500, peaks: [{ x: 0.18, d: 0.05, height: 0.1, wide: 0.3, shape: 'dome' }, { x: 0.75, d: 0.02, height: 0.06, wide: 0.3, shape: 'dome' }], texture: [{ kind: 'hemp', count: 1500 }], trees: [{ kinds: ['pine', 'dots'], count: 8, size: 90, band: [0.7, 1] }], objects: [{ kind: 'house', size: 56, band: [0.75, 0.97], tiled: true }], far: 0 },
    signed: [['雲山'], 0.95, 0.76, { size: 0.022 }],
  }),
  landscape('guest-pine', '迎客松', {
    about: { material: '纸本设色', tags: '松 云海 山水 黄山', explain: '一松占尽前景，枝向远客平伸；群峰退入云中作衬。' },
    size: [1700, 1200], paper: 'xuan',
    plan: { peaks: [{ x: 0.62, d: 0.8, height: 0.28, wide: 0.1, shape: 'pillar' }, { x: 0.84, d: 0.9, height: 0.36, wide: 0.12, shape: 'pillar' }, { x: 0.08, d: 0.02, height: 0.26, wide: 0.3, shape: 'pillar' }], mist: { low: 120, thick: 200, far: 0.3 }, texture: [{ kind: 'axe', count: 6000 }], far: 20, dots: 40 },
    // As with the willow above, the position scales with the sheet and the 860 doesn't.
    after: (sheet) => pine(sheet, sheet.width * 0.2, sheet.height * 0.86, 860, { lean: 0.5, reach: 1.9 }),
    corner: ['長青', 0.94, 0.9],
  }),
  landscape('bamboo-stream', '小桥流水人家', {
    about: { manner: '明代吴门', material: '纸本浅绛', tags: '山水 小桥 人家 水乡 明代', explain: '小桥、流水、人家，枯藤换作了垂柳。' },
    size: [1300, 1300], paper: 'old',
    plan: { tilt: 0.34, peaks: [{ x: 0.2, d: 0.55, height: 0.1, wide: 0.36, shape: 'bank' }, { x: 0.88, d: 0.62, height: 0.12, wide: 0.3, shape: 'bank' }, { x: 0.6, d: 0.97, height: 0.17, wide: 0.34, shape: 'dome' }, { x: 0.9, d: 0.08, height: 0.08, wide: 0.34, shape: 'bank' }], mist: { low: 0, thick: 40, far: 0.45 }, tint: [[ochre, 0.45]], texture: [{ kind: 'hemp', count: 6000, strength: 0.45 }], trees: [{ kinds: ['willow', 'dots', 'green'], count: 13, size: 190, band: [0.45, 1] }], objects: [{ kind: 'bridge', size: 150, at: [0.55, 0.74], arched: true }, { kind: 'house', size: 120, band: [0.5, 0.75], across: [0.05, 0.4], tiled: true }, { kind: 'house', size: 95, band: [0.5, 0.8], across: [0.7, 0.95], tiled: true }, { kind: 'boat', size: 62, at: [0.45, 0.88], man: 'pole' }], water: 18 },
    signed: [['小橋流水人家'], 0.07, 0.05, { size: 0.022 }],
  }),
  album('eight-views', '潇湘八景册', {
    about: { ...xiaoxiang, explain: '八开：山市晴岚、远浦归帆、平沙落雁、潇湘夜雨、烟寺晚钟、渔村夕照、江天暮雪、洞庭秋月。每开只说一件事。' },
    size: [1100, 900], paper: 'paleSilk',
    leaves: [
      { plan: leafPlan({ peaks: [{ x: 0.3, d: 0.6, height: 0.42, wide: 0.3 }, { x: 0.75, d: 0.85, height: 0.3, wide: 0.3 }, { x: 0.6, d: 0.08, height: 0.12, wide: 0.5, shape: 'dome' }], objects: [{ kind: 'house', size: 76, band: [0.65, 0.95], across: [0.3, 0.6] }, { kind: 'house', size: 66, band: [0.65, 0.95], across: [0.55, 0.9] }], trees: [{ kinds: ['dots', 'grove'], count: 12, size: 110, band: [0.6, 1] }] }), signed: [['山市晴嵐'], 0.95, 0.06, { size: 0.027 }] },
      { plan: leafPlan({ peaks: [{ x: 0.15, d: 0.95, height: 0.14, wide: 0.36, shape: 'dome' }, { x: 0.95, d: 0.1, height: 0.16, wide: 0.28, shape: 'dome' }], mist: { far: 0.4 }, objects: [[0.3, 0.6, 62], [0.46, 0.53, 44], [0.58, 0.49, 32]].map(([x, y, size]) => ({ kind: 'boat', size, at: [x, y], sail: true, man: '' })), trees: [{ kinds: ['willow', 'dots'], count: 4, size: 220, band: [0.6, 1] }], water: 10 }), signed: [['遠浦歸帆'], 0.06, 0.06, { size: 0.027 }] },
      { plan: leafPlan({ peaks: [{ x: 0.8, d: 0.97, height: 0.14, wide: 0.4, shape: 'dome' }, { x: 0.14, d: 0.42, height: 0.035, wide: 0.34, deep: 0.14, shape: 'bank' }, { x: 0.66, d: 0.2, height: 0.03, wide: 0.36, deep: 0.12, shape: 'bank' }], mist: { low: -60, thick: 40, far: 0.6 }, rugged: 0.2, ledges: 0, texture: [{ kind: 'hemp', count: 2500, strength: 0.4 }], contour: { strength: 0.7, least: 6 }, birds: [0.36, 0.3, 13, 20], far: 10 }), after: (sheet) => { reeds(sheet, 150, 890, 330, { count: 12, wind: 0.6 }); reeds(sheet, 300, 900, 200, { count: 7, wind: 0.7, strength: 0.5 }); }, signed: [['平沙落雁'], 0.06, 0.06, { size: 0.027 }] },
      { before: glow(coolInk, 0.5, 0.2, 0.5), plan: leafPlan({ peaks: [{ x: 0.3, d: 0.8, height: 0.3, wide: 0.3, shape: 'dome' }, { x: 0.75, d: 0.9, height: 0.24, wide: 0.3, shape: 'dome' }, { x: 0.15, d: 0.05, height: 0.12, wide: 0.4, shape: 'bank' }], ledges: 0, rugged: 0.4, texture: [{ kind: 'dots', count: 6000, strength: 0.45 }], contour: { strength: 0.1 }, objects: [{ kind: 'boat', size: 80, at: [0.66, 0.8], man: '' }], trees: [{ kinds: ['level', 'hanging'], count: 5, size: 200, band: [0.6, 1], across: [0, 0.5] }] }), after(sheet) {
        // Each drop starts at a random point and falls 44 down and 9 to the left, which gives all
        // the rain one slant. Drops that start near the left or lower edge run past it. The
        // strokes only collect here; none is coloured inside the loop.
        for (let drop = 0; drop < 420; drop++) { const [x, y] = [sheet.random() * sheet.width, sheet.random() * sheet.height]; sheet.stroke([[x, y, 0.3], [x - 9, y + 44, 1]], { width: 1.5, ink: 0.28 }); }
        // One call colours all 420 strokes together as a single layer. Without it they would stay
        // uncoloured by this hook.
        sheet.set(ink);
      }, signed: [['瀟湘夜雨'], 0.95, 0.06, { size: 0.027 }] },
      { plan: leafPlan({ peaks: [{ x: 0.6, d: 0.6, height: 0.34, wide: 0.3 }, { x: 0.2, d: 0.9, height: 0.2, wide: 0.3 }], mist: { low: 130, thick: 260, far: 0.6 }, wash: { strength: 0.9, base: 0.3 }, objects: [{ kind: 'pagoda', size: 210, band: [0.35, 0.62], strength: 0.75 }, { kind: 'tower', size: 84, band: [0.45, 0.7], strength: 0.75 }], trees: [{ kinds: ['pine', 'grove'], count: 14, size: 90, band: [0.45, 0.9] }] }), signed: [['煙寺晚鐘'], 0.95, 0.06, { size: 0.027 }] },
      { before: all(glow([0.9, 0.55, 0.36], 0.5, 0.4, 0.2), disc(0.72, 0.36, 0.05, cinnabar, 0.7)), plan: leafPlan({ peaks: [{ x: 0.25, d: 0.9, height: 0.2, wide: 0.36, shape: 'dome' }, { x: 0.2, d: 0.1, height: 0.08, wide: 0.46, shape: 'bank' }], tint: [[ochre, 0.5]], objects: [{ kind: 'house', size: 90, band: [0.65, 0.95], across: [0.05, 0.3] }, { kind: 'house', size: 76, band: [0.65, 0.95], across: [0.3, 0.5] }, { kind: 'boat', size: 52, at: [0.74, 0.72] }, { kind: 'boat', size: 60, at: [0.8, 0.86], man: 'pole' }], trees: [{ kinds: ['bare', 'yellow'], count: 6, size: 190, band: [0.6, 1], across: [0, 0.5] }] }), signed: [['漁村夕照'], 0.95, 0.06, { size: 0.027 }] },
      { plan: leafPlan({ snow: true, sky: [0.6, 0, 1, [0.2, 0.23, 0.27], 0.55], peaks: [{ x: 0.35, d: 0.8, height: 0.36, wide: 0.34 }, { x: 0.85, d: 0.9, height: 0.24, wide: 0.3 }, { x: 0.9, d: 0.08, height: 0.12, wide: 0.36, shape: 'dome' }], texture: [{ kind: 'hemp', count: 2000, strength: 0.4 }], trees: [{ kinds: ['claws'], count: 5, size: 200, band: [0.6, 1] }], objects: [{ kind: 'boat', size: 58, at: [0.38, 0.86] }], dots: 0 }), signed: [['江天暮雪'], 0.06, 0.06, { size: 0.027 }] },
      { plan: leafPlan({ sky: [0.55, 0, 1, [0.2, 0.25, 0.33], 0.35], moon: [0.5, 0.26, 0.065], peaks: [{ x: 0.08, d: 0.97, height: 0.1, wide: 0.3, shape: 'dome' }, { x: 0.94, d: 0.98, height: 0.08, wide: 0.3, shape: 'dome' }], objects: [{ kind: 'boat', size: 56, at: [0.56, 0.8], man: 'scholar' }], water: 26 }), signed: [['洞庭秋月'], 0.95, 0.06, { size: 0.027 }] },
    ],
  }),
  album('four-seasons', '四时山水册', {
    about: { manner: '清初', material: '纸本设色', tags: '山水 四季 册页 设色 清代', explain: '春桃、夏树、秋林、冬雪，四开一年。' },
    size: [1100, 1100], paper: 'old',
    leaves: [
      { plan: leafPlan({ peaks: [{ x: 0.84, d: 0.75, height: 0.34, wide: 0.24, shape: 'dome' }, { x: 0.56, d: 0.95, height: 0.2, wide: 0.26, shape: 'dome' }, { x: 0.14, d: 0.28, height: 0.14, wide: 0.34, shape: 'dome' }], tint: [[ochre, 0.35], [malachite, 0.45, true]], trees: [{ kinds: ['blossom'], count: 16, size: 130, band: [0.45, 1] }, { kinds: ['willow'], count: 2, size: 200, band: [0.6, 1] }], objects: [{ kind: 'boat', size: 60, band: [0.7, 0.95] }] }), signed: [['春水桃花'], 0.06, 0.05, { size: 0.024 }] },
      { plan: leafPlan({ peaks: [{ x: 0.2, d: 0.6, height: 0.5, wide: 0.24, shape: 'pillar' }, { x: 0.52, d: 0.8, height: 0.4, wide: 0.22, shape: 'pillar' }, { x: 0.95, d: 0.4, height: 0.2, wide: 0.3, shape: 'dome' }], tint: [[malachite, 0.5], [azurite, 0.3, true]], fall: [0.37, 0.34, 0.72, 0.02], trees: [{ kinds: ['dots', 'green', 'pine'], count: 26, size: 120, band: [0.5, 1] }], objects: [{ kind: 'pavilion', size: 90, band: [0.6, 0.9] }] }), signed: [['夏木垂陰'], 0.95, 0.05, { size: 0.024 }] },
      { plan: leafPlan({ peaks: [{ x: 0.75, d: 0.95, height: 0.18, wide: 0.4, shape: 'dome' }, { x: 0.25, d: 0.97, height: 0.1, wide: 0.3, shape: 'dome' }, { x: 0.1, d: 0.2, height: 0.16, wide: 0.4, shape: 'dome' }, { x: 0.9, d: 0.1, height: 0.1, wide: 0.34, shape: 'dome' }], tint: [[ochre, 0.75]], trees: [{ kinds: ['red', 'yellow', 'red', 'bare'], count: 18, size: 150, band: [0.5, 1] }], objects: [{ kind: 'house', size: 95, band: [0.6, 0.9], figure: true }], birds: [0.5, 0.16, 8] }), signed: [['秋林讀書'], 0.95, 0.05, { size: 0.024 }] },
      { plan: leafPlan({ snow: true, sky: [0.55, 0, 1, [0.22, 0.25, 0.3], 0.5], peaks: [{ x: 0.22, d: 0.7, height: 0.44, wide: 0.22, shape: 'pillar' }, { x: 0.5, d: 0.95, height: 0.3, wide: 0.26 }, { x: 0.92, d: 0.5, height: 0.2, wide: 0.3, shape: 'dome' }, { x: 0.3, d: 0.05, height: 0.09, wide: 0.5, shape: 'dome' }], texture: [{ kind: 'hemp', count: 2600, strength: 0.4 }], trees: [{ kinds: ['claws', 'bare'], count: 9, size: 160, band: [0.6, 1] }], objects: [{ kind: 'house', size: 100, band: [0.65, 0.92] }, { kind: 'person', size: 56, band: [0.8, 0.97], staff: true, hat: true }], dots: 0 }), signed: [['寒山積雪'], 0.06, 0.05, { size: 0.024 }] },
    ],
  }),
];

/**
 * Unlike the entries above, each of these sets a category. It groups the works and doesn't fix
 * their palette: one is tinted with cinnabar and carmine, and another is drawn in gilt with no
 * tint at all.
 */
export const greens = [
  landscape('peach-spring', '桃花源', {
    category: 'green', about: { manner: '明代青绿', material: '绢本设色', tags: '青绿 桃花 春 桃源 明代', explain: '溪行忘路之远近，忽逢桃花林。洞口小，洞里宽。' },
    size: [1150, 1700], paper: 'paleSilk',
    plan: { tint: 'green', tilt: 0.36, mist: { low: 20, thick: 110, far: 0.8 }, peaks: [{ x: 0.25, d: 0.8, height: 0.36, wide: 0.3 }, { x: 0.8, d: 0.66, height: 0.32, wide: 0.28 }, { x: 0.1, d: 0.4, height: 0.16, wide: 0.3, shape: 'dome' }, { x: 0.9, d: 0.15, height: 0.12, wide: 0.34, shape: 'dome' }], texture: [{ kind: 'hemp', count: 4000, strength: 0.3 }], trees: [{ kinds: ['blossom', 'blossom', 'green'], count: 34, size: 110, band: [0.4, 1] }], objects: [{ kind: 'boat', size: 66, band: [0.7, 0.95], man: 'pole', roof: false }, { kind: 'house', size: 64, band: [0.45, 0.7] }], water: 16, dots: 40 },
    signed: [['落英繽紛'], 0.93, 0.04, { size: 0.021 }],
  }),
  landscape('immortals-hall', '仙山楼阁', {
    category: 'green', about: { manner: '唐代金碧', material: '金笺设色', tags: '青绿 金碧 楼阁 仙山 唐代', explain: '金地上以石青石绿叠山，云气环绕楼台，鹤群绕顶。' },
    size: [1100, 1800], paper: 'goldLeaf',
    plan: { tint: 'green', mist: { low: 90, thick: 180, far: 0.9 }, peaks: [{ x: 0.5, d: 0.75, height: 0.5, wide: 0.24, shape: 'pillar' }, { x: 0.14, d: 0.6, height: 0.34, wide: 0.2, shape: 'pillar' }, { x: 0.88, d: 0.5, height: 0.3, wide: 0.2, shape: 'pillar' }, { x: 0.3, d: 0.1, height: 0.12, wide: 0.4, shape: 'dome' }], texture: [{ kind: 'hemp', count: 4000, strength: 0.35 }], trees: [{ kinds: ['pine', 'red'], count: 24, size: 90, band: [0.3, 1] }], objects: [{ kind: 'tower', size: 120, storeys: 3, band: [0.5, 0.75], tint: cinnabar }, { kind: 'tower', size: 95, band: [0.7, 0.95], tint: cinnabar }, { kind: 'pavilion', size: 60, band: [0.3, 0.6] }], birds: [0.3, 0.12, 7, 15] },
    corner: ['蓬萊', 0.05, 0.03],
  }),
  landscape('gold-on-indigo', '泥金山水', {
    category: 'green', about: { manner: '明代', material: '磁青纸泥金', tags: '泥金 磁青 山水 夜 明代', explain: '磁青纸上不用墨，只用泥金。山石草木像被月光勾了一遍。' },
    size: [1150, 1650], paper: 'indigoPaper',
    // The flag belongs to the sheet and not to the plan, so a hook has to set it, and it must be
    // set before anything that reads it. One reader is the seal function, which swaps plain
    // cinnabar for a much brighter one on such a sheet.
    before: (sheet) => (sheet.covering = true),
    plan: { colour: gilt, peaks: [{ x: 0.6, d: 0.75, height: 0.44, wide: 0.34 }, { x: 0.15, d: 0.5, height: 0.28, wide: 0.26, shape: 'pillar' }, { x: 0.85, d: 0.12, height: 0.12, wide: 0.4, shape: 'dome' }], wash: { strength: 0.25 }, texture: [{ kind: 'hemp', count: 9000, strength: 0.75 }], contour: { strength: 1, width: 2.6 }, fall: [0.42, 0.4, 0.66, 0.014], trees: [{ kinds: ['pine', 'dots', 'level'], count: 16, size: 130, band: [0.6, 1] }], objects: [{ kind: 'pavilion', size: 80, band: [0.65, 0.95] }, { kind: 'boat', size: 56, band: [0.7, 0.95] }], water: 16, birds: [0.3, 0.14, 6] },
  }),
  landscape('blue-sea', '碧海青天', {
    category: 'green', about: { manner: '北宋青绿', material: '绢本设色', tags: '青绿 海 岛 日出 北宋', explain: '群岛如螺，浮在一片空白里。红日贴着海面。' },
    size: [1900, 950], paper: 'silk',
    before: disc(0.5, 0.3, 0.035, cinnabar, 0.9),
    plan: { tint: 'green', tilt: 0.2, mist: { low: 0, thick: 50, far: 0.85 }, peaks: [{ x: 0.12, d: 0.4, height: 0.44, wide: 0.14, shape: 'pillar' }, { x: 0.3, d: 0.85, height: 0.24, wide: 0.1 }, { x: 0.66, d: 0.92, height: 0.2, wide: 0.1 }, { x: 0.84, d: 0.55, height: 0.5, wide: 0.14 }, { x: 0.98, d: 0.2, height: 0.22, wide: 0.1 }], texture: [{ kind: 'hemp', count: 3500, strength: 0.3 }], trees: [{ kinds: ['pine'], count: 20, size: 70, band: [0.3, 1] }], objects: [{ kind: 'boat', size: 50, sail: true, man: '', at: [0.45, 0.72] }, { kind: 'boat', size: 36, sail: true, man: '', at: [0.58, 0.6] }], water: 90, dots: 30 },
    corner: ['滄海', 0.03, 0.06],
  }),
  landscape('red-autumn', '万山红遍', {
    category: 'green', about: { material: '纸本朱砂', tags: '红叶 秋 朱砂 山水 现代', explain: '以朱砂积染满山红叶，墨骨隐约其间，白屋数间醒目。' },
    size: [1100, 1700], paper: 'xuan',
    plan: { tilt: 0.36, depth: 3000, tint: [[cinnabar, 1.1], [carmine, 0.35, true]], peaks: [{ x: 0.5, d: 0.88, height: 0.32, wide: 0.4 }, { x: 0.12, d: 0.6, height: 0.26, wide: 0.34 }, { x: 0.9, d: 0.5, height: 0.24, wide: 0.34 }, { x: 0.45, d: 0.2, height: 0.14, wide: 0.44, shape: 'dome' }], mist: { low: 10, thick: 100, far: 0.9 }, wash: { strength: 0.8 }, texture: [{ kind: 'rain', count: 9000, strength: 0.7 }, { kind: 'hemp', count: 4000 }], trees: [{ kinds: ['red', 'red', 'pine'], count: 50, size: 100, band: [0.3, 1] }], objects: [{ kind: 'house', size: 70, band: [0.6, 0.9], tiled: true }, { kind: 'house', size: 56, band: [0.5, 0.8], tiled: true }], fall: [0.6, 0.36, 0.7, 0.012] },
    signed: [['層林盡染'], 0.08, 0.04, { size: 0.022 }],
  }),
  landscape('spring-lake', '西湖春色', {
    category: 'green', about: { material: '绢本设色', tags: '西湖 春 柳 塔 苏轼', explain: '淡妆浓抹总相宜：远山淡抹，近柳浓妆。' },
    size: [1700, 1150], paper: 'paleSilk',
    plan: { tilt: 0.24, tint: [[malachite, 0.45], [azurite, 0.3, true]], ledges: 0, rugged: 0.4, mist: { low: 0, thick: 60, far: 0.45 }, peaks: [{ x: 0.2, d: 0.95, height: 0.14, wide: 0.3, shape: 'dome' }, { x: 0.62, d: 0.97, height: 0.18, wide: 0.3, shape: 'dome' }, { x: 0.84, d: 0.6, height: 0.08, wide: 0.2, shape: 'dome' }], texture: [{ kind: 'hemp', count: 2000, strength: 0.25 }], contour: { strength: 0.4, width: 2 }, objects: [{ kind: 'pagoda', size: 230, at: [0.84, 0.52] }, { kind: 'boat', size: 80, at: [0.46, 0.72], man: 'scholar' }], water: 24 },
    // Starting at -10 places the origin above the top edge, so the twigs enter the picture from
    // outside and no cut ends show.
    after: (sheet) => hangingTwigs(sheet, sheet.width * 0.14, -10, sheet.width * 0.3, sheet.height * 0.62, { count: 12, tender: true, leafSize: 40 }),
    signed: [['淡妝濃抹總相宜'], 0.95, 0.06, { size: 0.021 }],
  }),
];
