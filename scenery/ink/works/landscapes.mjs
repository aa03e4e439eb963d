import { indigo, ochre, warmInk } from '../colours.mjs';
import { landscape } from './landscape.mjs';

export const landscapes = [
  landscape('travellers', '溪山行旅意', {
    about: { manner: '北宋', material: '绢本墨笔', tags: '山水 高远 瀑布 行旅 北宋', explain: '主峰当面而立，一线飞瀑落入云气；山脚行人只如豆粒，以见山之大。雨点皴与长披麻皴并用，顶上密林以浓墨点出。' },
    size: [1100, 1900], paper: 'silk',
    plan: {
      peaks: [{ x: 0.56, d: 0.72, height: 0.56, wide: 0.4, shape: 'pillar' }, { x: 0.16, d: 0.62, height: 0.33, wide: 0.25, shape: 'pillar' }, { x: 0.96, d: 0.82, height: 0.34, wide: 0.3 }, { x: 0.1, d: 0.22, height: 0.15, wide: 0.36, shape: 'dome' }, { x: 0.88, d: 0.17, height: 0.11, wide: 0.32, shape: 'dome' }, { x: 0.45, d: 0.02, height: 0.05, wide: 0.4, shape: 'dome' }],
      wash: { strength: 0.8 }, texture: [{ kind: 'hemp', count: 8000 }, { kind: 'rain', count: 12000, strength: 0.6 }], fall: [0.44, 0.36, 0.62, 0.013],
      trees: [{ kinds: ['pine', 'dots', 'level'], count: 13, size: 130, band: [0.76, 1] }, { kinds: ['grove', 'dots'], count: 16, size: 55, band: [0.5, 0.8] }],
      objects: [{ kind: 'person', size: 34, band: [0.84, 0.97], staff: true }, { kind: 'person', size: 31, band: [0.84, 0.97], hat: true }],
    },
    corner: ['江山', 0.04, 0.03],
  }),
  landscape('far-shore', '江亭远岫', {
    about: { manner: '元代', material: '纸本墨笔', tags: '山水 平远 江亭 留白 元代', explain: '近岸数株疏树、一座空亭，远山一抹隔江相望。中间大片不着一笔，水天都在其中。' },
    size: [1200, 1700], paper: 'old',
    plan: {
      depth: 3000, tilt: 0.32, peaks: [{ x: 0.25, d: 0.93, height: 0.08, wide: 0.4, shape: 'dome' }, { x: 0.78, d: 0.97, height: 0.12, wide: 0.4, shape: 'dome' }, { x: 0.3, d: 0.1, height: 0.07, wide: 0.42, shape: 'bank' }, { x: 0.62, d: 0.02, height: 0.04, wide: 0.3, shape: 'bank' }],
      mist: { low: 10, far: 0.5 }, wash: { strength: 0.4 }, texture: [{ kind: 'axe', count: 5000, strength: 0.4, width: 0.6, dry: 0.7 }],
      trees: [{ kinds: ['bare', 'dots', 'level', 'hanging'], count: 5, size: 330, band: [0.76, 0.96], across: [0.15, 0.65] }], objects: [{ kind: 'pavilion', size: 70, band: [0.75, 0.93], across: [0.1, 0.45] }], far: 20, dots: 60,
    },
    signed: [['江渚暮潮初落', '風林霜葉渾稀', '句齋擬元人意'], 0.9, 0.06, { size: 0.021 }],
  }),
  landscape('cloud-pillars', '云海奇峰', {
    about: { manner: '清初', material: '纸本墨笔', tags: '山水 云海 松 奇峰 清代', explain: '石柱拔出云面，峰顶老松横出。山脚全隐在云中，以斧劈短皴写石骨。' },
    size: [1200, 1800], paper: 'xuan',
    plan: {
      depth: 3000, ledges: 0.2, peaks: [{ x: 0.3, d: 0.42, height: 0.45, wide: 0.15, shape: 'pillar' }, { x: 0.62, d: 0.62, height: 0.5, wide: 0.15, shape: 'pillar' }, { x: 0.86, d: 0.3, height: 0.27, wide: 0.13, shape: 'pillar' }, { x: 0.08, d: 0.8, height: 0.34, wide: 0.13, shape: 'pillar' }, { x: 0.4, d: 0.95, height: 0.3, wide: 0.12, shape: 'pillar' }, { x: 0.25, d: 0.02, height: 0.16, wide: 0.34 }],
      mist: { low: 150, thick: 260, far: 0.3 }, texture: [{ kind: 'axe', count: 9000 }], trees: [{ kinds: ['pine'], count: 20, size: 95, band: [0.2, 1] }], birds: [0.62, 0.12, 5],
    },
    signed: [['雲海蕩吾心胸'], 0.93, 0.05, { size: 0.022 }],
  }),
  landscape('green-river', '春江千里', {
    about: { manner: '北宋青绿', material: '绢本设色', tags: '青绿 长卷 春 江山 北宋', explain: '长卷青绿：石青染峰，石绿铺坡，赭石收脚，金线勾其轮廓。江上舟帆往来，楼台藏在山坳。' },
    category: 'green', size: [2400, 760], paper: 'paleSilk',
    plan: {
      depth: 1900, tilt: 0.19, tint: 'green', mist: { low: 10, thick: 90, far: 0.85 },
      peaks: [{ x: 0.06, d: 0.5, height: 0.5, wide: 0.1 }, { x: 0.17, d: 0.8, height: 0.62, wide: 0.11 }, { x: 0.27, d: 0.45, height: 0.33, wide: 0.09 }, { x: 0.48, d: 0.92, height: 0.3, wide: 0.1 }, { x: 0.62, d: 0.6, height: 0.45, wide: 0.1 }, { x: 0.72, d: 0.85, height: 0.66, wide: 0.12 }, { x: 0.86, d: 0.5, height: 0.4, wide: 0.09 }, { x: 0.97, d: 0.7, height: 0.5, wide: 0.1 }, { x: 0.4, d: 0.1, height: 0.1, wide: 0.09, shape: 'dome' }, { x: 0.8, d: 0.1, height: 0.12, wide: 0.1, shape: 'dome' }],
      texture: [{ kind: 'hemp', count: 5000, strength: 0.35 }], trees: [{ kinds: ['pine', 'green', 'grove', 'red'], count: 60, size: 62, band: [0.35, 1] }],
      objects: [{ kind: 'tower', size: 60, band: [0.45, 0.9], across: [0.05, 0.3] }, { kind: 'boat', size: 34, sail: true, man: '' }, { kind: 'boat', size: 30, sail: true, man: '' }, { kind: 'boat', size: 30, man: 'pole' }, { kind: 'house', size: 44 }, { kind: 'house', size: 40, across: [0.55, 0.9] }, { kind: 'pagoda', size: 110, across: [0.55, 0.95], band: [0.3, 0.7] }], water: 60, dots: 40,
    },
    corner: ['千里江山', 0.965, 0.86],
  }),
  landscape('snow-fisher', '寒江独钓', {
    about: { manner: '南宋', material: '绢本墨笔', tags: '山水 雪景 渔舟 冬 南宋', explain: '天与水用淡墨烘出，雪山便是绢素本色。千山无鸟，一人守着一竿。' },
    size: [1100, 1700], paper: 'paleSilk',
    plan: {
      snow: true, sky: [0.62, 0, 1, [0.2, 0.23, 0.27], 0.55], peaks: [{ x: 0.78, d: 0.72, height: 0.4, wide: 0.4 }, { x: 0.2, d: 0.9, height: 0.24, wide: 0.36 }, { x: 0.08, d: 0.2, height: 0.12, wide: 0.36, shape: 'dome' }],
      texture: [{ kind: 'hemp', count: 2800, strength: 0.45 }], trees: [{ kinds: ['claws'], count: 7, size: 190, band: [0.7, 1] }], objects: [{ kind: 'boat', size: 64, at: [0.64, 0.82] }], far: 40, dots: 0,
    },
    signed: [['孤舟蓑笠翁', '獨釣寒江雪'], 0.93, 0.05, { size: 0.022 }],
  }),
  landscape('rain-hills', '潇湘雨意', {
    about: { manner: '米氏云山', material: '纸本墨笔', tags: '山水 雨 云山 米点 宋代', explain: '不勾轮廓，只以横点层层积成山体，湿笔叠湿笔，云从山腰横过。' },
    size: [1700, 1150], paper: 'old',
    plan: {
      tilt: 0.25, ledges: 0, rugged: 0.45, peaks: [{ x: 0.28, d: 0.72, height: 0.33, wide: 0.22, shape: 'dome' }, { x: 0.5, d: 0.85, height: 0.43, wide: 0.2, shape: 'cone' }, { x: 0.86, d: 0.9, height: 0.2, wide: 0.24, shape: 'dome' }, { x: 0.12, d: 0.1, height: 0.08, wide: 0.3, shape: 'bank' }],
      wash: { strength: 0.85, base: 0.3 }, mist: { low: 100, thick: 260, far: 0.7 }, texture: [{ kind: 'dots', count: 15000, strength: 0.6, dry: 0.08 }], contour: { strength: 0.15 },
      trees: [{ kinds: ['grove', 'level'], count: 16, size: 100, band: [0.72, 1] }], dots: 0, far: 0, objects: [{ kind: 'house', size: 52, band: [0.7, 0.95], across: [0.05, 0.4] }, { kind: 'boat', size: 46, band: [0.7, 0.9], across: [0.5, 0.9], man: 'pole' }],
    },
    signed: [['雨意'], 0.94, 0.07, { size: 0.024 }],
  }),
  landscape('autumn-hills', '秋山问道', {
    about: { manner: '五代', material: '绢本浅绛', tags: '山水 秋 红叶 浅绛 五代', explain: '浅绛设色：赭石染坡，花青染树。红叶之间一条小路，引人往深处去。' },
    size: [1150, 1750], paper: 'paleSilk',
    plan: {
      peaks: [{ x: 0.4, d: 0.78, height: 0.46, wide: 0.34 }, { x: 0.84, d: 0.6, height: 0.3, wide: 0.28, shape: 'dome' }, { x: 0.08, d: 0.46, height: 0.24, wide: 0.26, shape: 'dome' }, { x: 0.7, d: 0.16, height: 0.11, wide: 0.42, shape: 'dome' }],
      tint: [[ochre, 0.7], [indigo, 0.28, true]], wash: { strength: 0.4 }, texture: [{ kind: 'hemp', count: 10000, strength: 0.5 }], trees: [{ kinds: ['red', 'yellow', 'pine', 'red'], count: 22, size: 105, band: [0.55, 1] }],
      objects: [{ kind: 'house', size: 70, band: [0.65, 0.92], figure: true }, { kind: 'person', size: 40, band: [0.8, 0.97], staff: true }],
    },
    signed: [['停車坐愛楓林晚'], 0.92, 0.05, { size: 0.021 }],
  }),
  landscape('moon-gorge', '松壑月上', {
    about: { manner: '明代', material: '绢本墨笔', tags: '山水 月 夜 松 明代', explain: '月是留出来的：四周一层层罩染淡墨，中间绢素自明。' },
    size: [1300, 1300], paper: 'paleSilk',
    plan: {
      sky: [0.62, 0, 1.2, [0.2, 0.23, 0.3], 0.2], moon: [0.62, 0.22, 0.07], peaks: [{ x: 0.12, d: 0.5, height: 0.55, wide: 0.3, shape: 'pillar' }, { x: 0.92, d: 0.7, height: 0.36, wide: 0.26 }, { x: 0.7, d: 0.08, height: 0.1, wide: 0.4, shape: 'dome' }],
      wash: { strength: 0.9, base: 0.25 }, colour: warmInk, texture: [{ kind: 'axe', count: 7000 }], trees: [{ kinds: ['pine'], count: 9, size: 210, band: [0.5, 1] }], objects: [{ kind: 'pavilion', size: 80, band: [0.75, 0.95] }],
    },
    corner: ['明月', 0.93, 0.92],
  }),
];
