import { carmine, ink, leafGreen, rattan, wisteria } from '../colours.mjs';
import { bamboo, bloom, chrysanthemum, lobed, orchid, plumBough, stem } from '../flowers.mjs';
import { inscribe } from '../inscribe.mjs';
import { work } from './record.mjs';

const at = (sheet, points) => points.map(([x, y, p]) => [x * sheet.width, y * sheet.height, p]);

export const gentlemen = [
  work('ink-bamboo', 'gentlemen', '清风高节', {
    manner: '元代', material: '纸本墨笔', tags: '竹 墨竹 四君子 元代', explain: '两竿一浓一淡，浓者在前，淡者如影。叶作“个”“介”，顺风下垂。',
    size: [1000, 1800], paper: 'old',
    paint(sheet) {
      const { width, height } = sheet;
      bamboo(sheet, [width * 0.62, height * 1.02], [width * 0.5, height * 0.1], 24, { strength: 0.24, leafStrength: 0.3, leafSize: 170, density: 0.6, joints: 8 });
      bamboo(sheet, [width * 0.4, height * 1.02], [width * 0.33, height * 0.03], 36, { strength: 0.6, leafSize: 190, density: 0.55, joints: 8, wind: -0.2 });
      inscribe(sheet, ['咬定青山不放鬆', '立根原在破巖中', '句齋'], 0.92, 0.36, { size: 0.022 });
    },
  }),
  work('orchid-cliff', 'gentlemen', '空谷幽兰', {
    manner: '清代', material: '纸本墨笔', tags: '兰 墨兰 四君子 清代', explain: '一丛兰叶从左下撇出，长短交错成“凤眼”，花只三两朵。其余皆空，香在空处。',
    size: [1500, 1150], paper: 'xuan',
    paint(sheet) {
      const { width, height } = sheet;
      orchid(sheet, width * 0.3, height * 0.92, 850, { leaves: 13, flowers: 4, lean: 0.25 });
      orchid(sheet, width * 0.2, height * 0.95, 380, { leaves: 6, flowers: 1, lean: -0.2, strength: 0.5 });
      inscribe(sheet, ['蘭生幽谷', '不以無人而不芳'], 0.92, 0.1, { size: 0.026 });
    },
  }),
  work('red-plum', 'gentlemen', '红梅报春', {
    manner: '清代', material: '纸本设色', tags: '梅 红梅 四君子 春', explain: '老干以飞白写出，枯处见苍劲；新枝直上，胭脂点花，浓淡相间。',
    size: [1150, 1700], paper: 'xuan',
    paint(sheet) {
      const seats = [
        ...plumBough(sheet, at(sheet, [[1.02, 0.86, 1], [0.8, 0.74, 0.9], [0.66, 0.56, 0.75], [0.42, 0.46, 0.5], [0.2, 0.3, 0.25]]), 62, { twigs: 9 }),
        ...plumBough(sheet, at(sheet, [[0.72, 0.64, 0.8], [0.74, 0.44, 0.6], [0.66, 0.26, 0.35], [0.7, 0.1, 0.16]]), 34, { twigs: 6, dry: 0.5 }),
      ];
      bloom(sheet, seats, 66, { share: 0.62, colour: carmine });
      inscribe(sheet, ['疏影橫斜水清淺', '暗香浮動月黃昏'], 0.2, 0.56, { size: 0.023 });
    },
  }),
  work('white-plum-moon', 'gentlemen', '月下白梅', {
    manner: '元代', material: '绢本墨笔', tags: '梅 白梅 月 四君子', explain: '圈花点蕊，一枝横过满月。',
    size: [1300, 1300], paper: 'silk',
    paint(sheet) {
      const { width, height } = sheet;
      sheet.flood((x, y) => {
        const far = Math.hypot(x - width * 0.6, y - height * 0.4) / width;
        return far < 0.2 ? 0 : 0.5 * Math.exp(-(far - 0.2) * 3.2);
      }).run(3).mottle(0.1, 0.35, 180).set([0.25, 0.27, 0.3]);
      const seats = plumBough(sheet, at(sheet, [[-0.02, 0.8, 1], [0.2, 0.66, 0.8], [0.44, 0.6, 0.6], [0.66, 0.4, 0.42], [0.95, 0.3, 0.2]]), 46, { twigs: 11, spread: 0.9 });
      bloom(sheet, seats, 60, { ring: true, share: 0.6 });
      inscribe(sheet, ['月明林下美人來'], 0.93, 0.56, { size: 0.022 });
    },
  }),
  work('east-fence', 'gentlemen', '东篱秋色', {
    manner: '明代', material: '纸本设色', tags: '菊 四君子 秋 重阳', explain: '黄菊三朵，花瓣先染后勾；叶用湿墨，趁未干时勾筋。',
    size: [1150, 1600], paper: 'old',
    paint(sheet) {
      const heads = at(sheet, [[0.42, 0.3], [0.72, 0.46], [0.34, 0.56]]);
      const root = [sheet.width * 0.56, sheet.height * 0.98];
      for (const [x, y] of heads) stem(sheet, [[...root, 1], [(x + root[0]) / 2 + 40, (y + root[1]) / 2, 0.9], [x, y, 0.7]], 13, { prickles: false, strength: 0.8 });
      for (const [x, y] of heads)
        for (let leaf = 0; leaf < 6; leaf++) {
          const part = 0.15 + leaf * 0.12;
          const side = leaf % 2 ? -1 : 1;
          lobed(sheet, x + (root[0] - x) * part + side * 10, y + (root[1] - y) * part, 105 * sheet.random.between(0.8, 1.25), side > 0 ? 0.3 : 2.8, { strength: sheet.random.between(0.45, 0.95), lobes: 5 });
        }
      heads.forEach(([x, y], number) => chrysanthemum(sheet, x, y, [330, 290, 240][number], { colour: rattan, wild: 0.6 }));
      inscribe(sheet, ['採菊東籬下', '悠然見南山'], 0.92, 0.06, { size: 0.026 });
    },
  }),
  work('purple-orchid-fan', 'gentlemen', '兰香团扇', {
    manner: '南宋', material: '绢本设色', tags: '兰 团扇 设色 南宋', explain: '团扇小幅，春兰一丛，花用藤紫轻染。',
    size: [1250, 1250], paper: 'silk', shape: 'round',
    paint(sheet) {
      orchid(sheet, 560, 1010, 760, { leaves: 12, flowers: 5, colour: leafGreen, petals: wisteria, strength: 1 });
      orchid(sheet, 620, 1015, 420, { leaves: 5, flowers: 0, colour: ink, strength: 0.5 });
      inscribe(sheet, ['幽香'], 0.86, 0.42, { size: 0.03 });
    },
  }),
];
