/*
 * Builds the painted fans as records whose `paint` runs later. Folding fans are painted first and
 * then signed. Their places are given as a position along the arc and a height above the rivet
 * side, which `onFan` turns into pixels and an angle. Round fans use plain shares of width and
 * height and get no writing from their builder. Where flowers sit on a branch, the branch is
 * painted first and returns the points they are set on.
 */
import { carmine, cinnabar, indigo, ink, leafGreen, malachite, rouge } from '../colours.mjs';
import { bird, butterfly, fish } from '../creatures.mjs';
import { bamboo, bloom, blossom, orchid, peony, plumBough, spray } from '../flowers.mjs';
import { onFan } from '../mount.mjs';
import { letter, seal } from '../writing.mjs';
import { paintScene } from './landscape.mjs';
import { work } from './record.mjs';

/**
 * Matches the size that `fanText` in calligraphy.mjs writes out for itself, so a change here has
 * to be made there too.
 */
const fanSize = [1900, 931];

/** Writes characters along the right edge of a fan, upright relative to the rivet. */
function signFan(sheet, words, along = 0.86) {
  // Steps 0.1 towards the rivet for each sign and turns it with its rib. A negative `along` puts
  // the column on the left, away from a picture that needs the right side.
  [...words].forEach((sign, row) => {
    const [x, y, turn] = onFan(sheet.width, along, 0.88 - row * 0.1);
    letter(sheet, 'running', sign, x, y, 46, { turn });
  });
  sheet.set(ink);
  // Continues below the last sign: three characters give 0.88 − 0.3 − 0.02 = 0.56.
  const [x, y] = onFan(sheet.width, along, 0.88 - words.length * 0.1 - 0.02);
  seal(sheet, '句齋之印', x - 22, y - 14, 42);
}

function fan(id, name, { about, paper = 'xuan', words, along, paint }) {
  // The inner `paint` is the picture passed to `fan`, and it goes first so that the writing lies
  // on top. An `along` left out arrives as undefined, which lets the default of `signFan` apply.
  return work(id, 'fans', name, { ...about, size: fanSize, paper, shape: 'fan', paint(sheet) { paint(sheet); signFan(sheet, words, along); } });
}

/** Round fans and album pages. */
const round = (id, name, about) => work(id, 'fans', name, { size: [1200, 1200], paper: 'silk', shape: 'round', ...about });

/**
 * The fan's own plan wins over these defaults, but only entry by entry: a nested object replaces
 * the default whole.
 */
const sceneFan = (plan) => (sheet) => paintScene(sheet, { plan: { foot: 800, depth: 2000, tilt: 0.2, ...plan } });

export const fans = [
  fan('fan-blue-hills', '江山小扇', {
    about: { manner: '明代', material: '金笺设色', tags: '扇面 青绿 山水 明代', explain: '金地青绿，尺幅千里。' }, paper: 'goldLeaf', words: '江山', along: -0.9,
    paint: sceneFan({ tint: 'green', peaks: [{ x: 0.16, d: 0.3, height: 0.3, wide: 0.13 }, { x: 0.34, d: 0.8, height: 0.3, wide: 0.13 }, { x: 0.62, d: 0.7, height: 0.34, wide: 0.13, shape: 'pillar' }, { x: 0.85, d: 0.3, height: 0.28, wide: 0.13 }], texture: [{ kind: 'hemp', count: 3000, strength: 0.3 }], trees: [{ kinds: ['pine', 'red'], count: 26, size: 70, band: [0.2, 0.9] }], objects: [{ kind: 'tower', size: 60, band: [0.3, 0.6] }, { kind: 'boat', size: 40, at: [0.48, 0.47], sail: true, man: '' }], water: 20, mist: { low: 10, thick: 80, far: 0.9 } }),
  }),
  fan('fan-mist', '烟江叠嶂', {
    about: { manner: '元代', material: '纸本墨笔', tags: '扇面 山水 云烟 元代', explain: '扇形天然如穹，山在两翼，烟江居中。' }, paper: 'old', words: '煙江',
    paint: sceneFan({ peaks: [{ x: 0.2, d: 0.5, height: 0.3, wide: 0.17, shape: 'dome' }, { x: 0.44, d: 0.95, height: 0.2, wide: 0.14 }, { x: 0.78, d: 0.6, height: 0.3, wide: 0.15 }], mist: { low: 40, thick: 130, far: 0.5 }, texture: [{ kind: 'hemp', count: 6000 }], trees: [{ kinds: ['dots', 'pine', 'grove'], count: 18, size: 90, band: [0.3, 0.9] }], objects: [{ kind: 'boat', size: 44, at: [0.54, 0.45] }], birds: [0.5, 0.12, 6] }),
  }),
  fan('fan-plum', '一枝春', {
    about: { material: '纸本设色', tags: '扇面 梅 春 折枝', explain: '江南无所有，聊赠一枝春。' }, words: '一枝春',
    paint(sheet) {
      const { width } = sheet;
      // Converts each point to pixels and puts its own third number where `onFan` returns the
      // angle. The bough thus follows the curve of the fan from far left to right.
      const line = [[-0.98, 0.42, 1], [-0.6, 0.6, 0.85], [-0.2, 0.42, 0.65], [0.2, 0.66, 0.45], [0.6, 0.5, 0.2]].map(([along, up, p]) => [...onFan(width, along, up).slice(0, 2), p]);
      bloom(sheet, plumBough(sheet, line, 26, { twigs: 16, spread: 1, twigLong: 5 }), 46, { share: 0.7, colour: carmine });
    },
  }),
  fan('fan-bamboo', '清风在握', {
    about: { material: '纸本墨笔', tags: '扇面 竹 夏 清风', explain: '摇扇即是清风，画竹正好。' }, paper: 'old', words: '清風', along: -0.88,
    paint(sheet) {
      const { width } = sheet;
      // The stems run from 0.02 to 1.04 and so cross the whole face. Leaves are half as strong
      // again as their stem: 0.6 gives 0.9, and 0.35 gives 0.525.
      for (const [from, to, thick, strength] of [[[0.3, 0.02], [0.62, 1.04], 11, 0.6], [[0.1, 0.02], [0.16, 1.04], 9, 0.35], [[-0.36, 0.02], [-0.2, 1.04], 12, 0.65]]) bamboo(sheet, onFan(width, ...from).slice(0, 2), onFan(width, ...to).slice(0, 2), thick, { strength, leafStrength: strength * 1.5, leafSize: 105, density: 1, start: 0.2, joints: 6 });
    },
  }),
  fan('fan-orchid-butterfly', '兰蝶', {
    about: { material: '金笺设色', tags: '扇面 兰 蝴蝶 春', explain: '兰叶顺着扇骨散开，蝶逐香来。' }, paper: 'goldLeaf', words: '國香',
    paint(sheet) {
      const { width } = sheet;
      // `slice` drops the angle. Otherwise it would be spread in as the next argument and push the
      // size 470 out of its place.
      orchid(sheet, ...onFan(width, -0.16, 0.03).slice(0, 2), 470, { leaves: 15, flowers: 5, colour: leafGreen, petals: [0.35, 0.5, 0.3], strength: 1.1, spread: 1.5 });
      butterfly(sheet, ...onFan(width, 0.42, 0.62).slice(0, 2), 120, { turn: 2.4, colour: [0.95, 0.95, 0.9], second: indigo });
    },
  }),
  fan('fan-fish', '鱼乐', {
    about: { material: '纸本设色', tags: '扇面 鱼 夏 庄子', explain: '子非鱼，安知鱼之乐。' }, paper: 'sky', words: '魚樂',
    paint(sheet) {
      const { width } = sheet;
      // The entries are place along the arc, height, turn, colour and patches. The turn is
      // reversed and shifted, so 0.5 becomes −0.7, and 0 patches are passed on as null.
      [[-0.7, 0.55, 0.5, cinnabar, 1], [-0.42, 0.4, 0.2, ink, 0], [-0.12, 0.66, -0.1, cinnabar, 3], [0.2, 0.45, -0.3, [0.92, 0.55, 0.2], 0], [0.5, 0.64, -0.7, ink, 2]].forEach(([along, up, turn, colour, patches]) => fish(sheet, ...onFan(width, along, up).slice(0, 2), 190, { turn: -turn - 0.2, colour, patches: patches || null, bend: sheet.random.about(0, 0.8), strength: 0.85 }));
    },
  }),
  round('round-fan-oriole', '枝头春意', {
    manner: '南宋院体', material: '绢本设色', tags: '团扇 黄鹂 桃花 春 南宋', explain: '桃花初放，黄鹂回头。',
    paint(sheet) {
      const { width, height } = sheet;
      const seats = plumBough(sheet, [[0.02, 0.6, 1], [0.3, 0.64, 0.8], [0.6, 0.54, 0.5], [0.9, 0.6, 0.2]].map(([x, y, p]) => [x * width, y * height, p]), 26, { twigs: 12, spread: 1.1, colour: [0.3, 0.2, 0.14] });
      bloom(sheet, seats, 58, { colour: [0.97, 0.62, 0.66], share: 0.6, stamens: carmine });
      // The bird sits on the bough: between the points (0.3, 0.64) and (0.6, 0.54) a straight line
      // passes x = 0.56 at about 0.553. Changing the bough means moving the bird.
      bird(sheet, width * 0.56, height * 0.548, 210, 'oriole', { turn: 0.4, back: true });
    },
  }),
  round('round-fan-lakeside', '柳塘泛月', {
    manner: '南宋', material: '绢本墨笔', tags: '团扇 柳 舟 月 南宋', explain: '圆扇如月，月在圆中。',
    paint: (sheet) => paintScene(sheet, { plan: { tilt: 0.2, sky: [0.4, 0, 1, [0.22, 0.26, 0.3], 0.4], moon: [0.6, 0.3, 0.055], peaks: [{ x: 0.12, d: 0.1, height: 0.14, wide: 0.4, shape: 'dome' }, { x: 0.8, d: 0.97, height: 0.08, wide: 0.4, shape: 'dome' }], texture: [{ kind: 'hemp', count: 2500 }], trees: [{ kinds: ['willow'], count: 3, size: 520, band: [0.7, 0.9], across: [0.1, 0.36] }], objects: [{ kind: 'boat', size: 95, at: [0.62, 0.72], man: 'scholar' }], water: 20 } }),
  }),
  round('round-fan-begonia', '海棠蛱蝶', {
    manner: '宋代', material: '绢本设色', tags: '团扇 海棠 蝴蝶 春 宋代', explain: '风吹花叶向右，蝶偏向左飞。',
    paint(sheet) {
      const { width, height } = sheet;
      const joints = spray(sheet, [[0.1, 0.84, 1], [0.34, 0.62, 0.8], [0.6, 0.5, 0.6], [0.84, 0.42, 0.3]].map(([x, y, p]) => [x * width, y * height, p]), 15, { count: 15, size: 120, fat: 0.42, wood: [0.34, 0.24, 0.18] });
      // Every second joint gets a blossom, so leaves stay visible between them. It is raised 34
      // pixels and moved sideways at random, which keeps the row from looking regular.
      joints.filter((_, index) => index % 2).forEach(([x, y]) => blossom(sheet, x + sheet.random.about(0, 30), y - 34, 105, { colour: rouge, strength: 0.75, stamens: carmine }));
      butterfly(sheet, width * 0.34, height * 0.3, 160, { turn: 2.5, colour: [0.95, 0.62, 0.3] });
    },
  }),
  round('round-fan-peony', '一捻红', {
    manner: '宋代', material: '绢本设色', tags: '团扇 牡丹 富贵 宋代', explain: '一花满扇。',
    paint(sheet) {
      const { width, height } = sheet;
      for (let number = 0; number < 11; number++) {
        // 6.28 is nearly a full turn, and the last spray stops one step of about 0.57 short of it,
        // so it does not fall on the first. With eleven sprays the alternating greens meet once,
        // at 10 and 0, both malachite.
        const way = (number / 11) * 6.28;
        spray(sheet, [[width / 2, height * 0.52, 1], [width / 2 + Math.cos(way) * 390, height * 0.52 + Math.sin(way) * 370, 0.3]], 8, { count: 4, size: 170, fat: 0.42, spread: 0.6, colour: number % 2 ? leafGreen : malachite });
      }
      // Painted last, because the sprays all start near the middle and the flower has to cover the
      // point where they meet.
      peony(sheet, width / 2, height * 0.5, 600, { colour: carmine });
    },
  }),
];
