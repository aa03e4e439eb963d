import { coolInk, indigo, ink, leafGreen, ochre } from '../colours.mjs';
import { bird, swallow } from '../creatures.mjs';
import { boat, person } from '../dwellings.mjs';
import { bambooLeaves, bloom, fruit, lotus, plumBough, reeds, stem } from '../flowers.mjs';
import { inscribe } from '../inscribe.mjs';
import { rocks } from '../land.mjs';
import { through } from '../sheet.mjs';
import { bare, pine } from '../trees.mjs';
import { at, dusk } from './flowers.mjs';
import { work } from './record.mjs';

const sketch = (id, name, about) => work(id, 'sketches', name, { material: '纸本墨笔', ...about });

/** A vessel: a single outline filled with an even wash. */
const vessel = (sheet, points, colour, strength, line = 7) => {
  const corners = at(sheet, points);
  const outline = through([...corners, corners[0]], 8);
  sheet.fill([outline]).run(5).each((value, x) => value * (0.65 + 0.6 * Math.abs((x - outline[0][0]) / sheet.width - 0.06))).rim(12, 0.5).mottle(0.12, 0.5, 90).set(colour, strength);
  if (line) sheet.stroke([...outline, outline[0]].map(([x, y]) => [x, y, 0.5 + sheet.random()]), { width: line, ink: 0.85, dry: 0.45, rough: 0.4 }).set(ink);
};

export const sketches = [
  sketch('six-persimmons', '六柿', {
    manner: '南宋禅画', tags: '柿 禅 水墨 静物 南宋', explain: '六枚柿子，浓淡方圆各不相同，排在空无里。',
    size: [1300, 1150], paper: 'ancient',
    paint(sheet) {
      const { width, height } = sheet;
      [[0.2, 0.56, 0.16, 0.8], [0.33, 0.57, 0.5, 0.92], [0.46, 0.56, 1.15, 0.86], [0.6, 0.56, 0.75, 0.9], [0.75, 0.55, 0.2, 0.82], [0.42, 0.68, 0.42, 0.78]].forEach(([x, y, strength, tall]) => fruit(sheet, x * width, y * height, 158, { colour: ink, strength, tall, shine: false }));
    },
  }),
  sketch('zen-circle', '圆相', {
    manner: '禅画', tags: '禅 圆相 一笔 留白', explain: '一笔，不回头。',
    size: [1300, 1300], paper: 'xuan',
    paint(sheet) {
      const { width, height } = sheet;
      const round = Array.from({ length: 26 }, (_, step) => {
        const way = 1.9 + (step / 25) * 5.95;
        const far = width * (0.3 + 0.008 * Math.sin(step));
        return [width / 2 + Math.cos(way) * far, height * 0.48 + Math.sin(way) * far * 0.97, 0.75 + 0.35 * Math.sin(step / 7)];
      });
      sheet.stroke(round, { width: 104, ink: 1, dry: 0.78, fade: 0.85, rough: 0.08, hairs: 2.4 }).set(ink);
      inscribe(sheet, ['無一物'], 0.9, 0.68, { size: 0.027 });
    },
  }),
  sketch('lone-fisher', '一舸', {
    manner: '南宋马远一路', tags: '渔舟 江 留白 孤 南宋', explain: '一叶舟，几道水纹。四面是纸，也是江。',
    size: [1500, 900], paper: 'silk', material: '绢本墨笔',
    paint(sheet) {
      boat(sheet, sheet.width * 0.46, sheet.height * 0.58, 200, { roof: false });
      for (let wave = 0; wave < 8; wave++) {
        const [x, y, long] = [sheet.width * sheet.random.between(0.24, 0.7), sheet.height * sheet.random.between(0.62, 0.76), sheet.random.between(60, 150)];
        sheet.stroke([[x - long, y, 0.2], [x, y - 5, 1], [x + long, y, 0.2]], { width: 2.6, ink: 0.4 });
      }
      sheet.set(ink);
    },
  }),
  sketch('teapot-plum', '寒夜客来', {
    manner: '近代文人画', tags: '茶 梅 冬 友 杜耒', explain: '寒夜客来茶当酒。一壶两盏，案头梅影。', material: '纸本设色',
    size: [1150, 1350], paper: 'xuan',
    paint(sheet) {
      const seats = plumBough(sheet, at(sheet, [[1.03, 0.08, 1], [0.8, 0.16, 0.8], [0.56, 0.14, 0.6], [0.3, 0.3, 0.25]]), 30, { twigs: 9, up: 1.2, spread: 1 });
      bloom(sheet, seats, 56, { share: 0.5 });
      const { width, height } = sheet;
      sheet.stroke(at(sheet, [[0.55, 0.72, 0.5], [0.66, 0.66, 1], [0.7, 0.6, 0.5]]), { width: 34, ink: 0.8 }).set([0.4, 0.24, 0.17]);
      sheet.stroke(at(sheet, [[0.3, 0.64, 0.9], [0.2, 0.66, 1], [0.21, 0.77, 1], [0.31, 0.79, 0.7]]), { width: 22, ink: 0.85 }).set([0.4, 0.24, 0.17]);
      vessel(sheet, [[0.36, 0.6], [0.3, 0.66], [0.28, 0.74], [0.33, 0.82], [0.53, 0.82], [0.58, 0.74], [0.56, 0.66], [0.5, 0.6]], [0.45, 0.27, 0.18], 1, 0);
      sheet.stroke([[width * 0.43, height * 0.582], [width * 0.43 + 1, height * 0.582]], { width: 34, ink: 1 }).set([0.36, 0.2, 0.14]);
      sheet.stroke(at(sheet, [[0.355, 0.607, 0.7], [0.43, 0.602, 1], [0.505, 0.607, 0.7]]), { width: 17, ink: 1 }).set([0.3, 0.17, 0.12]);
      for (const x of [0.72, 0.86]) vessel(sheet, [[x - 0.05, 0.79], [x - 0.04, 0.835], [x - 0.02, 0.85], [x + 0.02, 0.85], [x + 0.04, 0.835], [x + 0.05, 0.79]], [0.62, 0.76, 0.74], 0.7, 5);
      inscribe(sheet, ['寒夜客來茶當酒'], 0.1, 0.1, { size: 0.024 });
    },
  }),
  sketch('walker-in-snow', '雪夜归人', {
    tags: '雪 归人 夜 刘长卿 冬', explain: '柴门闻犬吠，风雪夜归人。只有背影和一盏灯。', material: '纸本设色',
    size: [1000, 1600], paper: 'sky',
    paint(sheet) {
      const { width, height, random } = sheet;
      dusk(sheet, [0.16, 0.2, 0.28], 0.62, (x, y) => Math.max(0.12, 1 - (y / height) * 1.05));
      for (const [x, y, size, lean] of [[0.14, 0.72, 620, 0.1], [0.86, 0.7, 760, -0.12], [0.7, 0.62, 330, 0]]) bare(sheet, x * width, y * height, size, { lean, forks: 4, claws: true, strength: 0.8 });
      for (const [x, y, wide] of [[0.14, 0.725, 330], [0.86, 0.705, 360], [0.66, 0.63, 240]]) sheet.stroke([[x * width - wide, y * height + 26, 0.1], [x * width, y * height, 1], [x * width + wide, y * height + 30, 0.1]], { width: 64, rough: 0.2, soft: 5 });
      sheet.run(5).set([1.16, 1.08, 1.09], 0.95, { opaque: true });
      person(sheet, width * 0.44, height * 0.84, 190, { hat: true, staff: true, tint: indigo });
      sheet.stroke([[width * 0.52, height * 0.79], [width * 0.52 + 1, height * 0.79]], { width: 30, ink: 1 }).run(3).set([1.15, 0.72, 0.28], 1, { opaque: true });
      for (let print = 0; print < 13; print++) sheet.stroke([[width * (0.44 + print * 0.014) + (print % 2) * 20, height * (0.855 + print * 0.011)], [width * (0.44 + print * 0.014) + (print % 2) * 20 + 9, height * (0.855 + print * 0.011)]], { width: 12 + print, ink: 0.35 });
      sheet.set(coolInk);
      for (let flake = 0; flake < 330; flake++) { const [x, y] = [random() * width, random() * height]; sheet.stroke([[x, y], [x - 3, y + 2]], { width: random.between(3, 10), ink: random.between(0.4, 1) }); }
      sheet.run(1).set([1.2, 1.12, 1.13], 0.95, { opaque: true });
      inscribe(sheet, ['風雪夜歸人'], 0.5, 0.06, { size: 0.025, colour: ink });
    },
  }),
  sketch('lotus-pod', '秋莲蓬', {
    tags: '莲蓬 秋 写意 留白', explain: '花落莲成。', manner: '近代写意',
    size: [850, 1600], paper: 'old',
    paint(sheet) {
      const { width, height } = sheet;
      for (const [x, y, size, load] of [[0.46, 0.36, 200, 0.95], [0.68, 0.54, 150, 0.55]]) {
        stem(sheet, [[x * width, y * height + size * 0.3, 0.9], [x * width - 30, height * 0.74, 1], [x * width - 10, height * 1.02, 1.1]], 13);
        const pod = [[-0.52, -0.1], [-0.3, 0.28], [-0.1, 0.5], [0.1, 0.5], [0.3, 0.28], [0.52, -0.1], [0.3, -0.24], [-0.3, -0.24]].map(([u, v]) => [x * width + u * size, y * height + v * size]);
        sheet.fill([pod]).run(5, 6, 40).rim(12, 0.6).mottle(0.15, 0.6, 50).set(load > 0.6 ? [0.3, 0.34, 0.24] : ink, load);
        for (const [u, v] of [[-0.3, -0.1], [-0.1, -0.15], [0.12, -0.14], [0.32, -0.09], [-0.18, -0.03], [0.03, -0.03], [0.22, -0.02]]) {
          sheet.stroke([[x * width + u * size, y * height + v * size], [x * width + u * size + 3, y * height + v * size]], { width: size * 0.115, ink: 1 }).set([0.85, 0.86, 0.68], 0.95, { opaque: true });
          sheet.stroke([[x * width + u * size, y * height + v * size], [x * width + u * size + 1, y * height + v * size]], { width: size * 0.04, ink: 1 }).set(ink);
        }
      }
      reeds(sheet, width * 0.2, height * 1.01, 420, { count: 5, heads: false, strength: 0.4 });
      inscribe(sheet, ['蓮子清如水'], 0.88, 0.08, { size: 0.024 });
    },
  }),
  sketch('egret', '一行白鹭', {
    tags: '白鹭 青天 杜甫 夏', explain: '一行白鹭上青天。越飞越小，越飞越淡。', material: '纸本设色',
    size: [1700, 950], paper: 'sky',
    paint(sheet) {
      const { width, height } = sheet;
      dusk(sheet, [0.42, 0.62, 0.7], 0.9, (x, y) => Math.max(0, 1 - (y / height) * 1.15));
      for (let number = 0; number < 9; number++) {
        const size = 120 - number * 9;
        const [x, y] = [width * (0.16 + number * 0.085), height * (0.66 - number * 0.055 + 0.02 * Math.sin(number * 2))];
        const beat = number % 2 ? 0.75 : 0.35;
        sheet.stroke([[x - size * 0.62, y + size * 0.08, 0.3], [x - size * 0.1, y + 3, 1.2], [x + size * 0.24, y - size * 0.05, 1], [x + size * 0.36, y - size * 0.12, 0.7], [x + size * 0.62, y - size * 0.1, 0.1]], { width: size * 0.13, ink: 1 });
        for (const lift of [1, 0.7]) sheet.stroke([[x + size * 0.1, y, 0.6], [x - size * 0.04, y - size * beat * 0.6 * lift, 1], [x - size * 0.4 * lift, y - size * beat * lift, 0.1]], { width: size * 0.22, ink: 1 });
        sheet.set([1.25, 1.15, 1.16], 0.98, { opaque: true });
        sheet.stroke([[x - size * 0.5, y + size * 0.07], [x - size * 0.85, y + size * 0.13]], { width: size * 0.025, ink: 0.8 }).set(ink);
      }
      reeds(sheet, width * 0.07, height * 1.01, 380, { count: 12, colour: leafGreen, wind: 0.5 });
      reeds(sheet, width * 0.9, height * 1.02, 260, { count: 9, colour: leafGreen, wind: 0.5, strength: 0.5 });
      inscribe(sheet, ['一行白鷺上青天'], 0.95, 0.44, { size: 0.021 });
    },
  }),
  sketch('wind-reed-bird', '芦塘一禽', {
    manner: '清初', tags: '鸟 芦 孤 写意 秋', explain: '芦秆欲折，鸟却安稳。',
    size: [850, 1650], paper: 'old',
    paint(sheet) {
      const { width, height } = sheet;
      reeds(sheet, width * 0.3, height * 1.02, 900, { count: 8, wind: 0.5 });
      sheet.stroke(at(sheet, [[0.3, 1.02, 1], [0.4, 0.7, 0.9], [0.62, 0.5, 0.7], [0.9, 0.47, 0.3]]), { width: 10, ink: 0.85, dry: 0.3 }).set(ink);
      bird(sheet, width * 0.66, height * 0.498, 180, 'bulbul', { flip: true, turn: 0.4, back: true });
      inscribe(sheet, ['秋聲'], 0.86, 0.1, { size: 0.03 });
    },
  }),
  sketch('lantern-night', '灯下', {
    tags: '灯笼 元宵 夜 元夕', explain: '蓦然回首，那人却在，灯火阑珊处。画到灯为止。', material: '纸本设色',
    size: [1000, 1500], paper: 'indigoPaper',
    paint(sheet) {
      const { width, height } = sheet;
      const glow = (cx, cy, r) => sheet.flood((x, y) => Math.exp(-Math.hypot(x - cx, y - cy) / r) * 0.55).set([5.5, 2.3, 0.8], 0.8, { opaque: true });
      const lamps = [[0.34, 0.3, 230], [0.68, 0.42, 180], [0.5, 0.62, 120]].map(([x, y, size]) => [x * width, y * height, size]);
      for (const [x, y, size] of lamps) glow(x, y, size * 0.7);
      for (const [x, y, size] of lamps) {
        sheet.stroke([[x, 0], [x, y - size * 0.5]], { width: 4, ink: 0.9 }).set([1.6, 0.9, 0.5], 1, { opaque: true });
        sheet.stroke([[x - size * 0.16, y], [x + size * 0.16, y]], { width: size * 0.86, ink: 1, soft: 3 }).each((value, px, py) => value * (1 - 0.35 * Math.min(1, Math.hypot(px - x, py - y) / size / 0.6))).set([7.4, 1.7, 0.42], 1, { opaque: true });
        for (let rib = -3; rib <= 3; rib++) sheet.stroke([[x + rib * size * 0.05, y - size * 0.43, 0.7], [x + rib * size * 0.165, y, 1], [x + rib * size * 0.05, y + size * 0.43, 0.7]], { width: 3.4, ink: 0.6 });
        sheet.set([3.2, 0.5, 0.2], 1, { opaque: true });
        for (const end of [-1, 1]) sheet.stroke([[x - size * 0.2, y + end * size * 0.45], [x + size * 0.2, y + end * size * 0.45]], { width: size * 0.09, ink: 1 });
        for (let thread = -3; thread <= 3; thread++) sheet.stroke([[x + thread * 3, y + size * 0.48], [x + thread * 6, y + size * 0.92, 0.4]], { width: 3.4, ink: 0.95 });
        sheet.set([7, 3.7, 1.1], 1, { opaque: true });
      }
      sheet.covering = true;
      inscribe(sheet, ['燈火闌珊處'], 0.9, 0.66, { size: 0.026, colour: [7.2, 4.1, 1.45] });
    },
  }),
  sketch('pine-wind', '听松', {
    tags: '松 风 高士 琴 留白', explain: '松下一人不语。听的是风，也是自己。', manner: '明代',
    size: [1150, 1600], paper: 'old',
    paint(sheet) {
      const { width, height } = sheet;
      rocks(sheet, [{ x: 0.2, d: 0.02, height: 0.2, wide: 0.5, shape: 'dome' }], { count: 900, strength: 0.6 });
      pine(sheet, width * 0.16, height * 0.93, 1250, { lean: 0.3, reach: 1.3 });
      person(sheet, width * 0.54, height * 0.93, 240, { seated: true, tint: ochre });
      inscribe(sheet, ['松風吹解帶'], 0.12, 0.07, { size: 0.024 });
    },
  }),
  sketch('spring-returns', '燕归', {
    tags: '燕 竹 春 留白 早安', explain: '几片新竹，一只燕子。上半张纸留给要写的话。', material: '纸本设色',
    size: [1080, 1440], paper: 'xuan',
    paint(sheet) {
      const { width, height } = sheet;
      sheet.stroke(at(sheet, [[-0.02, 0.86, 1], [0.2, 0.8, 0.8], [0.46, 0.82, 0.4]]), { width: 7, ink: 0.85 }).set(ink);
      for (const [x, y] of [[0.1, 0.83], [0.24, 0.8], [0.38, 0.81], [0.46, 0.82]]) bambooLeaves(sheet, x * width, y * height, 190, { count: 4, colour: leafGreen, strength: 1.3 });
      swallow(sheet, width * 0.7, height * 0.66, 190, { turn: 0.4, flip: true });
    },
  }),
  sketch('first-lotus', '一莲', {
    tags: '荷 莲 留白 夏 静', explain: '一朵、一叶、一大片空。可配长句。', material: '纸本设色',
    size: [1080, 1440], paper: 'xuan',
    paint(sheet) {
      const { width, height } = sheet;
      stem(sheet, at(sheet, [[0.66, 0.72, 0.8], [0.62, 0.88, 1], [0.66, 1.02, 1]]), 10, { colour: leafGreen, strength: 1 });
      lotus(sheet, width * 0.66, height * 0.73, 260, {});
      sheet.stroke(at(sheet, [[0.1, 0.93, 0.2], [0.3, 0.9, 1], [0.52, 0.94, 0.2]]), { width: 74, ink: 0.8, dry: 0.3 }).run(3).mottle(0.15, 0.6, 80).set(leafGreen, 0.9);
      for (let ring = 0; ring < 4; ring++) sheet.stroke([[width * (0.56 - ring * 0.03), height * (0.965 + ring * 0.008), 0.2], [width * 0.66, height * (0.972 + ring * 0.01), 1], [width * (0.76 + ring * 0.03), height * (0.965 + ring * 0.008), 0.2]], { width: 2.4, ink: 0.4 });
      sheet.set(ink);
    },
  }),
];
