/** Flowers and leaves in watercolour with ink outlines. */
import { around, at as onRing, petals } from '../elements/paths.mjs';
import { chance } from '../ink.mjs';
import { at, colour, cutOut, dot, ink, oval, patch, shape } from './hand.mjs';

/**
 * The ink colour isn't taken out here, because ink is already the name of the line-drawing
 * function; code that needs the colour itself writes colour.ink. The white here is the palette's
 * slightly warm one, not #fff.
 */
const { leaf, jade, red, coral, blush, sun, gold, white, cream, lilac, plum, brown, ochre, mint, blue } = colour;

/**
 * The leaf starts at the origin and points right, with its tip at (length, 0), so a turn pivots it
 * about its base. The curves' control points lie at plus and minus width, but such a curve reaches
 * only three quarters of that: width 7 gives a leaf 10.5 units across. The vein is left out for
 * narrow leaves such as bamboo.
 */
const blade = (length, width, fill = leaf, vein = true) =>
  shape(`M0 0C${length * 0.2} ${-width} ${length * 0.7} ${-width} ${length} 0C${length * 0.7} ${width} ${length * 0.2} ${width} 0 0Z`, fill, 1.6) +
  (vein ? ink(`M${length * 0.1} 0H${length * 0.78}`, 0.9) : '');
/**
 * Here x and y are the point where the leaf joins its stem. Turn 0 points right and positive
 * angles go clockwise, so 200 points left and slightly up, and -20 right and slightly up. The
 * length changes the path instead of scaling it, which keeps the outline equally thick on small
 * and large leaves.
 */
const leafAt = (x, y, turn, length = 22, width = 7, fill = leaf) => at(x, y, blade(length, width, fill), { turn });

/**
 * Unlike a blade, a petal points up from the origin, so turn 0 means upwards. With a tip, the two
 * sides end that far left and right of the axis and a notch is cut between them: length 16 and tip
 * 2.6 give corners at (-2.6, -16) and (2.6, -16) with the notch at (0, -13.4). With tip 0 the
 * sides meet in one point and the notch is left out.
 */
const petal = (length, width, fill, tip = 0) =>
  shape(`M0 0C${-width} ${-length * 0.3} ${-width} ${-length * 0.9} ${-tip} ${-length}${tip ? `L0 ${-length + tip}L${tip} ${-length}` : ''}C${width} ${-length * 0.9} ${width} ${-length * 0.3} 0 0Z`, fill, 1.6);

/** A ring of petals, each overlapping the previous one. */
const ring = (count, length, width, fill, { first = 0, tip = 0 } = {}) =>
  around(count, (turn) => at(0, 0, petal(length, width, fill, tip), { turn }), first).join('');
/**
 * These are drawn around the origin, like the rings, so they have to be added after the petals to
 * lie on top of them.
 */
const stamens = (count, reach, tone = gold) =>
  around(count, (angle) => {
    // The centre is given as the origin because the caller moves the finished flower into place
    // with at.
    const [x, y] = onRing(angle, reach, [0, 0]);
    // Only the path text is rounded. The dot gets the exact numbers, and the difference of at most
    // 0.05 units is not visible.
    return ink(`M0 0L${x.toFixed(1)} ${y.toFixed(1)}`, 0.9, tone) + dot(x, y, 1.2, tone);
  }).join('');

/**
 * The order is the paint order: petals, then stamens, then the centre dot that hides where the
 * threads meet. The flower reaches 15 units from its origin, before the caller's size is applied.
 */
const plumBlossom = (fill = coral) => ring(5, 15, 10, fill) + stamens(7, 7, brown) + dot(0, 0, 2, sun);
/**
 * The outline of 1.6 matches the petals; the default of oval is 2.
 */
const bud = (fill) => oval(0, 0, 4.4, 5, fill, { width: 1.6 });
/**
 * Wood is brown and soft stems are jade; apart from the default width, that is the whole
 * difference between the two helpers.
 */
const branch = (path, width = 4) => ink(path, width, brown);
const stem = (path, width = 2.6) => ink(path, width, jade);

const branches = {
  plum: branch('M6 96C26 74 40 62 56 54C70 46 82 30 92 8M52 56C40 46 32 34 30 18', 4) + at(66, 46, plumBlossom(), { size: 1.15 }) + at(32, 28, plumBlossom(), { size: 0.95 }) + at(86, 22, bud(coral)) + at(28, 76, plumBlossom(blush), { size: 0.8 }) + at(46, 44, bud(coral)),
  cherry: branch('M2 20C30 24 60 20 98 6', 3.6) + stem('M34 22C32 36 28 42 26 50M50 20C52 36 56 46 58 60M74 14C76 26 82 32 86 40', 1.6) +
    at(26, 56, ring(5, 16, 10, blush, { tip: 2.6 }) + stamens(6, 6, coral)) + at(58, 66, ring(5, 17, 10.5, blush, { first: 20, tip: 2.6 }) + stamens(6, 6, coral)) + at(86, 44, ring(5, 14, 9, white, { tip: 2.4 }) + stamens(6, 5, coral)) + leafAt(14, 20, 60, 18, 5),
  magnolia: branch('M14 98C28 76 40 66 52 60M40 68C30 56 24 46 22 34', 3.8) + at(58, 56, at(0, 0, petal(38, 11, blush), { turn: -38 }) + at(0, 0, petal(38, 11, blush), { turn: 38 }) + at(0, 0, petal(40, 12, white), { turn: -14 }) + at(0, 0, petal(40, 12, white), { turn: 16 }) + at(0, 0, petal(30, 12, cream), { turn: 0 })) + at(21, 32, petal(22, 7, blush)) + leafAt(44, 66, 20, 22, 7),
  osmanthus: branch('M12 94C34 72 50 50 64 8', 3.2) + [[28, 76, 160], [44, 56, -10], [50, 46, 190], [60, 22, 10], [60, 20, 200]].map(([x, y, turn]) => leafAt(x, y, turn, 30, 8.5)).join('') +
    [[40, 66], [46, 62], [38, 60], [56, 36], [62, 38], [58, 30], [66, 16], [60, 12], [32, 80], [26, 72]].map(([x, y]) => at(x, y, patch(petals(4, 2.4, 2.1, { centre: [0, 0] }), gold) + dot(0, 0, 0.9, brown), { size: 1.25 })).join(''),
  bamboo: ink('M40 100V70M40 67V38M40 35V4', 6, leaf) + ink('M35 68.5H45M35 36.5H45', 2.2) + ink('M64 100V78M64 75V48M64 45V22', 4, mint) + [[42, 36, -30], [42, 36, 8], [42, 36, 40], [38, 68, 170], [38, 68, 205], [65, 46, -20], [65, 46, 24], [40, 10, 200], [42, 8, -10]].map(([x, y, turn]) => at(x, y, blade(28, 4.4, leaf, false), { turn })).join(''),
  maple: at(50, 60, ink('M0 0C2 16 -2 24 -8 36', 2.6, brown) + shape('M0 2C-8 8 -18 14 -26 14C-22 8 -20 4 -18 0C-28 0 -40 -6 -46 -14C-38 -16 -30 -18 -24 -20C-28 -28 -30 -36 -28 -44C-20 -40 -12 -34 -8 -28C-8 -40 -4 -52 0 -60C4 -52 8 -40 8 -28C12 -34 20 -40 28 -44C30 -36 28 -28 24 -20C30 -18 38 -16 46 -14C40 -6 28 0 18 0C20 4 22 8 26 14C18 14 8 8 0 2Z', coral) + ink('M0 0V-46M0 -2L-22 -34M0 -2L22 -34M0 0L-36 -12M0 0L36 -12M0 1L-18 10M0 1L18 10', 1.1)),
  ginkgo: at(38, 68, shape('M0 0C-14 -6 -30 -16 -36 -32C-26 -46 -10 -52 -2 -50C0 -44 0 -40 0 -34C2 -42 4 -48 8 -50C20 -50 32 -42 36 -28C28 -14 12 -4 0 0Z', sun) + ink('M0 0C0 12 -4 22 -12 28M0 -4L-22 -30M0 -4L-10 -40M0 -4L12 -40M0 -4L24 -28', 1.3)) + at(76, 88, shape('M0 0C-8 -4 -18 -10 -20 -20C-14 -28 -6 -30 0 -28C8 -30 16 -24 19 -18C14 -8 6 -2 0 0Z', gold) + ink('M0 0C2 6 6 8 10 8M0 -2L-9 -18M0 -2V-20M0 -2L10 -17', 1.1), { turn: 24 }),
};

/**
 * Stems come first so that the flower hides their upper end, and wide rings come before narrow
 * ones, which would otherwise be covered. In the orchid, leaves turned past -90 get the opposite
 * bend, so that both sides droop outwards. Lavender rows climb by 5.6 and shrink by 0.06, so the
 * eighth sits at -85.2 with size 0.58, just below the stem's end at -88. Fallen petals fill a grid
 * four wide, and each takes five random values in a fixed order; an extra call would change what
 * the later ones get.
 */
const blooms = {
  lotus: stem('M50 58C52 74 48 86 50 100', 3) + at(50, 60, [-74, 74, -52, 52].map((turn) => at(0, 0, petal(38, 10, blush), { turn })).join('') + [-28, 28].map((turn) => at(0, 0, petal(44, 12, blush), { turn })).join('') + petal(46, 13, white) + [-44, 44].map((turn) => at(0, 2, petal(26, 8, white), { turn })).join('')),
  lotusLeaf: stem('M52 50C54 70 48 84 50 100', 3) + oval(50, 40, 44, 24, jade) + ink('M50 40L12 32M50 40L16 50M50 40L40 62M50 40L66 62M50 40L86 50M50 40L88 32M50 40L64 18M50 40L36 18', 1.2) + at(74, 22, dot(0, 0, 3, white, 0.9) + dot(7, 4, 1.8, white, 0.9)),
  chrysanthemum: stem('M50 54C48 74 52 86 50 100') + leafAt(50, 80, 200, 24, 8) + leafAt(51, 74, -20, 24, 8) + at(50, 40, ring(18, 36, 4.6, sun) + ring(14, 26, 4.4, gold, { first: 10 }) + ring(9, 15, 4, sun) + dot(0, 0, 3, ochre)),
  peony: leafAt(30, 74, 150, 30, 10) + leafAt(68, 76, 30, 30, 10) + at(50, 46, ring(8, 40, 17, blush, { tip: 4 }) + ring(7, 30, 14, coral, { first: 20, tip: 3.4 }) + ring(5, 19, 10, blush, { first: 8, tip: 2.6 }) + stamens(8, 6)),
  orchid: [[-150, 56], [-120, 60], [-98, 66], [-70, 62], [-42, 56]].map(([turn, length]) => at(46, 96, ink(`M0 0Q${length * 0.6} ${turn < -90 ? 8 : -8} ${length} ${turn < -90 ? -10 : 12}`, 3.4, jade), { turn })).join('') + stem('M46 96C50 76 58 60 66 48', 2) + at(68, 42, [-90, -30, 30, 90, 150].map((turn) => at(0, 0, petal(17, 4.6, lilac), { turn })).join('') + dot(0, 0, 2.6, plum)) + at(56, 66, [-60, 0, 60].map((turn) => at(0, 0, petal(12, 3.6, lilac), { turn })).join('') + dot(0, 0, 1.8, plum)),
  camellia: leafAt(28, 72, 160, 32, 11, jade) + leafAt(70, 72, 20, 32, 11, jade) + leafAt(50, 82, 90, 22, 8, jade) + at(50, 46, ring(7, 36, 17, red) + ring(5, 24, 13, coral, { first: 24 }) + stamens(11, 10, sun) + dot(0, 0, 3.4, gold)),
  sunflower: stem('M50 54C48 74 52 86 50 100', 3.4) + leafAt(49, 84, 200, 28, 10) + leafAt(51, 76, -24, 28, 10) + at(50, 38, ring(16, 34, 6.4, sun) + ring(16, 28, 6, gold, { first: 11 }) + oval(0, 0, 14, 14, brown) + around(9, (angle) => dot(...onRing(angle, 8, [0, 0]), 1.2, gold)).join('') + dot(0, 0, 1.4, gold)),
  tulip: stem('M50 50C52 70 48 84 50 100', 3) + leafAt(50, 98, -118, 44, 7) + leafAt(50, 98, -62, 40, 7) + at(50, 52, at(0, 0, petal(40, 12, red), { turn: -20 }) + at(0, 0, petal(40, 12, red), { turn: 20 }) + petal(42, 15, coral)),
  daisy: stem('M50 44C46 66 54 82 50 100M50 78C62 66 72 62 76 54', 2.4) + at(44, 34, ring(13, 28, 5, white) + oval(0, 0, 8, 8, sun)) + at(78, 48, ring(11, 17, 4, white) + oval(0, 0, 5, 5, sun)) + leafAt(50, 88, 200, 20, 5),
  lavender: [[34, -8], [50, 0], [66, 8]].map(([x, turn]) => at(x, 100, stem('M0 0V-88', 1.8) + Array.from({ length: 8 }, (_, row) => at(0, -46 - row * 5.6, oval(-4.4, 0, 4.6, 3, row % 2 ? lilac : plum, { turn: 30, width: 1.1 }) + oval(4.4, 0, 4.6, 3, row % 2 ? plum : lilac, { turn: -30, width: 1.1 }), { size: 1 - row * 0.06 })).join(''), { turn })).join(''),
  wheat: [[38, -14], [54, 2], [68, 18]].map(([x, turn]) => at(x, 100, ink('M0 0V-84', 1.8, ochre) + Array.from({ length: 6 }, (_, row) => at(0, -44 - row * 7, at(0, 0, blade(13, 4, sun, false), { turn: -55 }) + at(0, 0, blade(13, 4, gold, false), { turn: -125 }))).join('') + at(0, -84, blade(12, 4, sun, false), { turn: -90 }), { turn: turn * 0.7 })).join(''),
  dandelion: stem('M50 46C54 70 46 84 50 100', 2) + at(50, 36, around(22, (angle) => { const [x, y] = onRing(angle, 28, [0, 0]); return ink(`M0 0L${x.toFixed(1)} ${y.toFixed(1)}`, 0.8) + at(x, y, ink('M0 0L-3.6 -4M0 0V-5.4M0 0L3.6 -4', 0.9), { turn: angle }); }).join('') + around(11, (angle) => { const [x, y] = onRing(angle, 16, [0, 0]); return dot(x, y, 1, colour.ink); }, 8).join('') + dot(0, 0, 4, brown)) + at(88, 14, ink('M-4 8L0 0L-3.6 -4M0 0V-5.4M0 0L3.6 -4', 1)) + at(94, 34, ink('M-4 8L0 0L-3.6 -4M0 0V-5.4M0 0L3.6 -4', 1), { size: 0.8, turn: 20 }),
  bouquet: at(50, 62, [-50, -25, 0, 25, 50].map((turn) => at(0, 0, stem('M0 30V-18', 1.8), { turn: turn * 0.7 })).join('')) + leafAt(36, 40, 200, 26, 8) + leafAt(64, 40, -20, 26, 8) + at(28, 32, ring(6, 14, 7, blush) + dot(0, 0, 3, sun)) + at(72, 32, ring(6, 14, 7, white) + dot(0, 0, 3, sun)) + at(50, 20, ring(7, 17, 8, coral) + dot(0, 0, 3.6, sun)) + at(50, 42, ring(6, 14, 7.4, sun) + dot(0, 0, 3, ochre)) + shape('M28 56L72 56L58 100H42Z', cream) + ink('M36 58L46 98M64 58L54 98', 1.2) + ink('M38 78C50 84 50 84 62 78', 3.4, coral),
  wreath: around(20, (angle, index) => { const [x, y] = onRing(angle, 38); return at(x, y, blade(17, 5, index % 3 === 0 ? jade : leaf, false), { turn: angle + (index % 2 ? 38 : -14) }); }).join('') + [[200, coral], [232, white], [168, sun], [20, blush]].map(([angle, fill]) => at(...onRing(angle, 38), ring(5, 10, 6, fill) + dot(0, 0, 2.2, gold))).join(''),
  cactus: shape('M30 64H70L65 96H35Z', ochre) + shape('M38 64V34C38 16 62 16 62 34V64Z', leaf) + shape('M62 50C76 50 76 38 74 32C70 28 68 32 68 40H62Z', leaf, 1.8) + ink('M46 26V60M54 26V60', 1) + at(50, 20, ring(5, 9, 5.4, coral) + dot(0, 0, 1.8, sun)) + ink('M30 72H70', 1.6),
  petals: (() => { const random = chance(5); return Array.from({ length: 14 }, (_, index) => at(8 + (index % 4) * 27 + random() * 14, 8 + Math.floor(index / 4) * 27 + random() * 14, petal(11 + random() * 5, 6, random() < 0.5 ? blush : coral, 1.8), { turn: random() * 360 })).join(''); })(),
  morningGlory: ink('M6 92C30 96 30 70 48 72S70 46 62 34S84 16 94 6', 2.4, jade) + [[38, 74, 60], [66, 52, -10], [82, 18, 70]].map(([x, y, turn]) => at(x, y, shape('M0 0C-10 -4 -14 -14 -8 -20C-4 -22 -1 -20 0 -16C1 -20 4 -22 8 -20C14 -14 10 -4 0 0Z', leaf, 1.6), { turn })).join('') + at(34, 44, oval(0, 0, 22, 20, blue) + around(5, (angle) => { const [x, y] = onRing(angle, 19, [0, 0]); return ink(`M0 0L${x.toFixed(1)} ${y.toFixed(1)}`, 3, white); }).join('') + dot(0, 0, 4.6, sun)) + at(78, 68, oval(0, 0, 15, 14, lilac) + around(5, (angle) => { const [x, y] = onRing(angle, 12, [0, 0]); return ink(`M0 0L${x.toFixed(1)} ${y.toFixed(1)}`, 2.2, white); }, 20).join('') + dot(0, 0, 3, sun)),
};

/**
 * Every key of branches and blooms needs an entry here, since the export reads its two items
 * without a check and would throw while the module loads. The first item is the title, and the
 * second is appended to the words all flowers share: plum becomes '花卉 植物 花 冬天 红梅'.
 */
const titles = {
  plum: ['梅花', '冬天 红梅'], cherry: ['樱花', '春天 粉色'], magnolia: ['玉兰', '春天'], osmanthus: ['桂花', '秋天 中秋'], bamboo: ['竹子', '竹叶'], maple: ['枫叶', '秋天 红叶'], ginkgo: ['银杏', '秋天 落叶'],
  lotus: ['荷花', '夏天 莲花'], lotusLeaf: ['荷叶', '夏天'], chrysanthemum: ['菊花', '秋天 重阳'], peony: ['牡丹', '富贵'], orchid: ['兰花', '兰草'], camellia: ['山茶', '红色'], sunflower: ['向日葵', '夏天 阳光'],
  tulip: ['郁金香', '春天'], daisy: ['雏菊', '小花 白色'], lavender: ['薰衣草', '紫色'], wheat: ['麦穗', '丰收 秋天'], dandelion: ['蒲公英', '春天'], bouquet: ['花束', '礼物 情人节 母亲节'], wreath: ['花环', '边框'], cactus: ['仙人掌', '植物 盆栽'], petals: ['花瓣', '飘落'], morningGlory: ['牵牛花', '夏天 藤'],
};

/**
 * Both groups are merged into one object, so a name used in both would keep only the drawing from
 * blooms. The paper edge and the uneven lines are added here, once around the whole drawing;
 * adding them to single parts would put a paper edge between petals.
 */
export const stickers = Object.entries({ ...branches, ...blooms }).map(([name, drawn]) => ({
  name, title: titles[name][0], words: `花卉 植物 花 ${titles[name][1]}`, drawing: cutOut(drawn),
}));
