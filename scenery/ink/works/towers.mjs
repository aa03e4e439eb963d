import { azurite, cinnabar, indigo, ink, malachite, ochre } from '../colours.mjs';
import { flyingCrane } from '../creatures.mjs';
import { dusk } from './flowers.mjs';
import { landscape } from './landscape.mjs';

const tower = (id, name, record) => landscape(id, name, { category: 'towers', ...record });

export const towers = [
  tower('prince-teng', '滕王高阁', {
    about: { manner: '元代界画', material: '绢本墨笔', tags: '楼阁 界画 江 王勃 元代', explain: '高阁临江，界尺画栋，落霞与孤鹜都在阁外。' },
    size: [1200, 1600], paper: 'silk',
    plan: { tilt: 0.3, peaks: [{ x: 0.3, d: 0.28, height: 0.1, wide: 0.5, shape: 'bank' }, { x: 0.8, d: 0.95, height: 0.12, wide: 0.4, shape: 'dome' }, { x: 0.2, d: 0.98, height: 0.1, wide: 0.36, shape: 'dome' }], mist: { low: 0, thick: 50, far: 0.4 }, texture: [{ kind: 'axe', count: 4500 }], trees: [{ kinds: ['pine', 'dots', 'willow'], count: 8, size: 170, band: [0.62, 1] }], objects: [{ kind: 'tower', size: 430, storeys: 3, at: [0.38, 0.77] }, { kind: 'boat', size: 52, sail: true, man: '', at: [0.84, 0.77] }, { kind: 'boat', size: 40, sail: true, man: '', at: [0.9, 0.7] }], water: 22, birds: [0.62, 0.24, 4, 13] },
    signed: [['落霞與孤鶩齊飛'], 0.93, 0.05, { size: 0.021 }],
  }),
  tower('yellow-crane', '黄鹤楼', {
    about: { manner: '明代', material: '绢本设色', tags: '楼阁 黄鹤楼 白云 崔颢 明代', explain: '昔人已乘黄鹤去，此地空余黄鹤楼。白云千载，绕楼不散。' },
    size: [1150, 1700], paper: 'paleSilk',
    plan: { tint: 'green', tilt: 0.24, peaks: [{ x: 0.55, d: 0.3, height: 0.26, wide: 0.5, shape: 'dome' }, { x: 0.1, d: 0.9, height: 0.2, wide: 0.4 }], mist: { low: 60, thick: 120, far: 0.6 }, texture: [{ kind: 'hemp', count: 5000, strength: 0.35 }], trees: [{ kinds: ['pine', 'green'], count: 16, size: 120, band: [0.5, 1] }], objects: [{ kind: 'tower', size: 300, storeys: 5, at: [0.56, 0.685], tint: cinnabar }] },
    after(sheet) {
      flyingCrane(sheet, sheet.width * 0.24, sheet.height * 0.2, 170, { turn: 0.3 });
      for (const [x, y] of [[0.12, 0.6], [0.88, 0.62]]) sheet.stroke([[(x - 0.2) * sheet.width, y * sheet.height, 0.2], [x * sheet.width, (y - 0.012) * sheet.height, 1], [(x + 0.22) * sheet.width, y * sheet.height, 0.2]], { width: 90, ink: 0.7, soft: 20, rough: 0.5 });
      sheet.run(16, 14, 70).set([1, 1, 1], 0.95, { opaque: true });
    },
    signed: [['白雲千載空悠悠'], 0.93, 0.05, { size: 0.021 }],
  }),
  tower('red-cliff-night', '赤壁夜游', {
    about: { manner: '金代', material: '纸本墨笔', tags: '舟 赤壁 苏轼 月 夜', explain: '山高月小，水落石出。一舟三客，绝壁压顶。' },
    size: [1800, 850], paper: 'old',
    plan: { tilt: 0.18, sky: [0.34, 0, 1, [0.22, 0.25, 0.3], 0.5], moon: [0.66, 0.2, 0.022], peaks: [{ x: 0.12, d: 0.5, height: 0.78, wide: 0.24, shape: 'pillar' }, { x: 0.98, d: 0.98, height: 0.2, wide: 0.22, shape: 'dome' }], mist: { low: -30, thick: 50, far: 0.7 }, texture: [{ kind: 'axe', count: 9000, strength: 0.7 }], trees: [{ kinds: ['pine', 'bare'], count: 9, size: 110, band: [0.15, 0.9] }], objects: [{ kind: 'boat', size: 105, at: [0.55, 0.76], man: 'scholar' }], water: 50 },
    signed: [['山高月小', '水落石出'], 0.95, 0.1, { size: 0.018 }],
  }),
  tower('spring-outing', '龙舟竞渡', {
    about: { material: '绢本设色', tags: '端午 龙舟 舟 节日 楼阁', explain: '水殿在中，群舟四出。端午可用。' },
    size: [1500, 1150], paper: 'silk',
    plan: { tilt: 0.3, peaks: [{ x: 0.85, d: 0.9, height: 0.1, wide: 0.36, shape: 'bank' }, { x: -0.04, d: 0.75, height: 0.07, wide: 0.22, shape: 'bank' }], mist: { low: -20, thick: 40, far: 0.7 }, tint: [[malachite, 0.4]], texture: [{ kind: 'hemp', count: 2500, strength: 0.35 }], trees: [{ kinds: ['willow'], count: 9, size: 190, band: [0.25, 1] }], objects: [{ kind: 'tower', size: 190, storeys: 2, at: [0.74, 0.4], tint: cinnabar }, { kind: 'pavilion', size: 110, band: [0.3, 0.6], across: [0, 0.3] }], water: 60 },
    after: (sheet) => [[0.3, 0.62, 1], [0.62, 0.74, 1.15], [0.36, 0.9, 1.25]].forEach(([x, y, scale], number) => dragonBoat(sheet, x * sheet.width, y * sheet.height, 230 * scale, [cinnabar, azurite, malachite][number])),
    corner: ['端陽', 0.94, 0.05],
  }),
  tower('snow-temple', '雪寺晚钟', {
    about: { manner: '宋代', material: '绢本墨笔', tags: '雪 寺 塔 冬 晚钟', explain: '雪压群山，塔尖独黑，钟声可想。' },
    size: [1050, 1700], paper: 'paleSilk',
    plan: { snow: true, sky: [0.6, 0, 1, [0.22, 0.25, 0.3], 0.5], tilt: 0.3, peaks: [{ x: 0.4, d: 0.85, height: 0.32, wide: 0.4 }, { x: 0.95, d: 0.6, height: 0.22, wide: 0.34 }, { x: 0.4, d: 0.25, height: 0.16, wide: 0.44, shape: 'dome' }], texture: [{ kind: 'hemp', count: 3000, strength: 0.4 }], trees: [{ kinds: ['claws', 'pine'], count: 14, size: 130, band: [0.55, 1] }], objects: [{ kind: 'pagoda', size: 330, at: [0.54, 0.79] }, { kind: 'tower', size: 120, at: [0.36, 0.8] }, { kind: 'person', size: 46, band: [0.8, 0.95], hat: true, staff: true }], dots: 0 },
    corner: ['晚鐘', 0.06, 0.03],
  }),
  tower('sails', '孤帆远影', {
    about: { material: '纸本设色', tags: '舟 帆 送别 李白 江', explain: '孤帆远影碧空尽，唯见长江天际流。帆越画越小，江越留越宽。' },
    size: [950, 1750], paper: 'xuan',
    before: (sheet) => dusk(sheet, [0.55, 0.7, 0.74], 0.7, (x, y) => Math.max(0, 0.75 - Math.abs(y / sheet.height - 0.34) * 2.6)),
    plan: { tilt: 0.34, peaks: [{ x: 0.12, d: 0.02, height: 0.08, wide: 0.5, shape: 'dome' }, { x: 0.8, d: 0.98, height: 0.05, wide: 0.5, shape: 'dome' }], mist: { far: 0.3 }, texture: [{ kind: 'hemp', count: 2500 }], trees: [{ kinds: ['willow'], count: 1, size: 480, band: [0.84, 1], across: [0.34, 0.5] }], objects: [{ kind: 'boat', size: 84, sail: true, man: '', at: [0.6, 0.56] }, { kind: 'boat', size: 26, sail: true, man: '', at: [0.44, 0.42] }, { kind: 'person', size: 70, at: [0.2, 0.93], staff: true, tint: indigo }], water: 16 },
    signed: [['唯見長江天際流'], 0.9, 0.05, { size: 0.021 }],
  }),
];

/** A long boat with a raised head and tail and a row of paddlers. */
function dragonBoat(sheet, x, y, size, colour) {
  const line = (points, width, load = 1) => sheet.stroke(points.map(([u, v, p = 1]) => [x + u * size, y - v * size, p]), { width: width * size, ink: load, rough: 0.15 });
  line([[-0.95, 0.3, 0.5], [-0.86, 0.14, 0.8], [-0.6, 0.02], [0, -0.02, 1.1], [0.6, 0.02], [0.84, 0.14, 0.8], [0.9, 0.3, 0.7]], 0.085);
  sheet.set(colour, 1, { opaque: true });
  line([[0.86, 0.3, 0.8], [0.98, 0.36, 1.2], [1.1, 0.3, 0.5]], 0.085);
  for (const tail of [0.1, 0.18]) line([[-0.93, 0.28, 1], [-1 - tail, 0.42 + tail, 0.2]], 0.04);
  for (const horn of [0, 0.06]) line([[0.95, 0.38, 1], [0.84 - horn, 0.48 + horn, 0.3]], 0.02);
  sheet.set([0.85, 0.62, 0.2], 1, { opaque: true });
  for (let number = 0; number < 9; number++) {
    const u = -0.55 + number * 0.135;
    line([[u, 0.06, 1.2], [u + 0.03, 0.16, 0.8]], 0.07);
    sheet.set(number % 2 ? [0.95, 0.92, 0.85] : ochre, 1, { opaque: true });
    line([[u + 0.04, 0.205], [u + 0.042, 0.205]], 0.05);
    line([[u + 0.05, 0.16, 0.7], [u + 0.1, 0, 0.7], [u + 0.09, -0.13, 1.4]], 0.016);
    sheet.set(ink);
  }
  line([[0.05, 0.1], [0.05, 0.62]], 0.014);
  sheet.set(ink);
  line([[0.06, 0.58, 1], [0.28, 0.5, 0.2]], 0.13);
  sheet.set(cinnabar, 1, { opaque: true });
  for (const [v, wide] of [[-0.09, 1], [-0.15, 0.7]]) line([[-wide, v, 0.3], [0, v - 0.02, 1], [wide, v, 0.3]], 0.01, 0.5);
  sheet.set(ink);
}
