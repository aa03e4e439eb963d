import { carmine, cinnabar, coolInk, gilt, ink, leafGreen, rattan, white, wisteria } from '../colours.mjs';
import { bamboo, bloom, chrysanthemum, lobed, orchid, plumBough, stem } from '../flowers.mjs';
import { inscribe } from '../inscribe.mjs';
import { rocks } from '../land.mjs';
import { pine } from '../trees.mjs';
import { at, dusk } from './flowers.mjs';
import { work } from './record.mjs';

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
      }).run(3).mottle(0.08, 0.1, 300).set([0.25, 0.27, 0.3]);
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
  work('bamboo-rain', 'gentlemen', '风雨竹', {
    manner: '明代', material: '纸本墨笔', tags: '竹 墨竹 风雨 四君子', explain: '竿斜叶横，不画雨而雨声满纸。',
    size: [1700, 1000], paper: 'old',
    paint(sheet) {
      const { width, height } = sheet;
      bamboo(sheet, [width * 0.08, height * 1.03], [width * 0.6, height * 0.12], 20, { strength: 0.22, leafStrength: 0.26, leafSize: 170, density: 0.8, wind: -1 });
      bamboo(sheet, [width * 0.2, height * 1.03], [width * 0.78, height * 0.22], 26, { strength: 0.6, leafSize: 180, density: 0.75, wind: -1.05 });
      inscribe(sheet, ['衙齋臥聽蕭蕭竹', '疑是民間疾苦聲'], 0.95, 0.1, { size: 0.021 });
    },
  }),
  work('red-bamboo', 'gentlemen', '朱竹', {
    manner: '明清', material: '纸本朱砂', tags: '竹 朱竹 吉祥 四君子', explain: '世间本无朱竹，也本无墨竹。朱砂辟邪，新春可挂。',
    size: [900, 1750], paper: 'xuan',
    paint(sheet) {
      const { width, height } = sheet;
      bamboo(sheet, [width * 0.56, height * 1.02], [width * 0.44, -20], 30, { colour: cinnabar, strength: 0.75, leafStrength: 1.05, leafSize: 175, density: 0.6 });
      bamboo(sheet, [width * 0.8, height * 1.02], [width * 0.76, height * 0.4], 16, { colour: cinnabar, strength: 0.35, leafStrength: 0.45, leafSize: 120, density: 0.6 });
      inscribe(sheet, ['竹報平安'], 0.14, 0.08, { size: 0.024 });
    },
  }),
  work('bamboo-stone', 'gentlemen', '竹石图', {
    manner: '清代', material: '纸本墨笔', tags: '竹 石 四君子 郑燮 清代', explain: '瘦石居中，细竹数竿绕石而生。',
    size: [1050, 1600], paper: 'xuan',
    paint(sheet) {
      const { width, height } = sheet;
      for (const [x, top, strength] of [[0.7, 0.1, 0.25], [0.78, 0.2, 0.5]]) bamboo(sheet, [width * x, height], [width * (x + 0.06), height * top], 15, { strength, leafStrength: strength * 1.6, leafSize: 140, density: 0.6 });
      rocks(sheet, [{ x: 0.42, d: 0.14, height: 0.8, wide: 0.24, shape: 'cone' }, { x: 0.7, d: 0.05, height: 0.2, wide: 0.2, shape: 'dome' }], { count: 1800, strength: 0.75 });
      bamboo(sheet, [width * 0.2, height], [width * 0.14, height * 0.24], 17, { strength: 0.7, leafSize: 150, density: 0.6 });
      inscribe(sheet, ['任爾東西南北風'], 0.92, 0.42, { size: 0.022 });
    },
  }),
  work('cliff-orchid', 'gentlemen', '悬崖兰', {
    manner: '清代', material: '纸本墨笔', tags: '兰 悬崖 四君子 清代', explain: '兰从石缝倒垂，叶向下生而势向上挑。',
    size: [900, 1700], paper: 'old',
    paint(sheet) {
      const { width, height } = sheet;
      sheet.stroke(at(sheet, [[1.02, 0.06, 1], [0.66, 0.1, 0.8], [0.54, 0.2, 0.6], [0.78, 0.34, 0.8], [1.02, 0.42, 1]]), { width: 60, ink: 0.8, dry: 0.72, rough: 0.5, hairs: 1.6 });
      sheet.stroke(at(sheet, [[1.02, 0.2, 1.4], [0.86, 0.24, 1], [0.9, 0.32, 0.5]]), { width: 90, ink: 0.35, dry: 0.7 }).set(ink);
      orchid(sheet, width * 0.54, height * 0.2, 900, { hanging: true, leaves: 9, flowers: 3, lean: 0.25, spread: 1.1 });
      orchid(sheet, width * 0.76, height * 0.34, 480, { hanging: true, leaves: 6, flowers: 1, lean: 0.4, strength: 0.5 });
      inscribe(sheet, ['身在懸崖', '香在人間'], 0.24, 0.72, { size: 0.023 });
    },
  }),
  work('gold-plum', 'gentlemen', '金梅', {
    manner: '明代', material: '磁青纸泥金', tags: '梅 泥金 磁青 夜 四君子', explain: '磁青如夜，泥金为梅。适合写冬夜的句子。',
    size: [1150, 1500], paper: 'indigoPaper',
    paint(sheet) {
      sheet.covering = true;
      const seats = plumBough(sheet, at(sheet, [[-0.03, 0.2, 1], [0.2, 0.34, 0.85], [0.4, 0.36, 0.7], [0.62, 0.54, 0.5], [0.86, 0.6, 0.25]]), 40, { colour: gilt.map((value) => value * 0.62), twigs: 12, spread: 1.2, dry: 0.55 });
      bloom(sheet, seats, 66, { colour: gilt, share: 0.68, stamens: [2.4, 1.2, 0.5], centre: [3, 1.4, 0.6] });
      inscribe(sheet, ['暗香'], 0.88, 0.1, { size: 0.03, colour: gilt });
    },
  }),
  work('full-plum', 'gentlemen', '万玉图', {
    manner: '元末王冕一路', material: '绢本墨笔', tags: '梅 白梅 繁花 四君子 元代', explain: '千花万蕊，密处不透风，倒垂一枝破其势。',
    size: [900, 1850], paper: 'silk',
    paint(sheet) {
      const seats = [
        ...plumBough(sheet, at(sheet, [[1.03, 0.04, 1], [0.74, 0.16, 0.9], [0.5, 0.3, 0.75], [0.5, 0.52, 0.55], [0.3, 0.72, 0.35], [0.36, 0.92, 0.15]]), 44, { twigs: 18, up: 1.9, spread: 1, twigLong: 7 }),
        ...plumBough(sheet, at(sheet, [[0.64, 0.22, 0.8], [0.3, 0.26, 0.5], [0.12, 0.42, 0.2]]), 28, { twigs: 9, up: 2, spread: 1, twigLong: 8 }),
      ];
      bloom(sheet, seats, 54, { ring: true, share: 0.85, buds: 0.3 });
      inscribe(sheet, ['只留清氣滿乾坤'], 0.9, 0.62, { size: 0.021 });
    },
  }),
  work('three-friends', 'gentlemen', '岁寒三友', {
    manner: '南宋', material: '绢本设色', tags: '松 竹 梅 岁寒三友 冬', explain: '松、竹、梅同在一扇。',
    size: [1250, 1250], paper: 'silk', shape: 'round',
    paint(sheet) {
      const { width, height } = sheet;
      bamboo(sheet, [width * 0.86, height * 0.98], [width * 0.7, height * 0.1], 15, { colour: leafGreen, strength: 1, leafStrength: 1.1, leafSize: 120, density: 0.6 });
      pine(sheet, width * 0.14, height * 0.95, 1000, { lean: 0.16 });
      const seats = plumBough(sheet, at(sheet, [[0.04, 0.74, 1], [0.3, 0.76, 0.8], [0.56, 0.66, 0.6], [0.8, 0.72, 0.25]]), 28, { twigs: 11 });
      bloom(sheet, seats, 52, { ring: true, share: 0.75 });
    },
  }),
  work('snow-bamboo', 'gentlemen', '雪竹', {
    manner: '五代', material: '绢本墨笔', tags: '竹 雪 冬 四君子', explain: '以墨染天，留白为雪。竹被压低，却不断。',
    size: [1200, 1500], paper: 'paleSilk',
    paint(sheet) {
      const { width, height, random } = sheet;
      dusk(sheet, coolInk, 0.36);
      const sprays = [[0.3, 0.5, 26], [0.52, 0.84, 18]].flatMap(([x, tx, thick]) => bamboo(sheet, [width * x, height * 1.02], [width * tx, height * 0.08], thick, { strength: 0.75, leafSize: 170, density: 0.7, wind: -0.2 }));
      for (const [x, y] of sprays) {
        const wide = random.between(50, 95);
        sheet.stroke([[x - wide, y + 34, 0.15], [x - wide * 0.4, y + 4, 0.8], [x + 8, y - 4, 1], [x + wide * 0.5, y + 10, 0.7], [x + wide, y + 44, 0.1]], { width: random.between(24, 40), ink: 0.97, rough: 0.4 });
      }
      sheet.run(1.5).set(white.map((value) => value * 1.08), 0.96, { opaque: true });
      inscribe(sheet, ['雪壓枝頭低'], 0.1, 0.07, { size: 0.023 });
    },
  }),
];
