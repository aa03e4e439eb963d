import { azurite, carmine, cinnabar, coolInk, indigo, ink, leafGreen, ochre, rattan, wisteria } from '../colours.mjs';
import { bee, butterfly, chick, cicada, crab, dragonfly, fish, fry, shrimp, tadpole } from '../creatures.mjs';
import { chrysanthemum, cluster, fruit, hangingTwigs, lobed, lotusLeaf, reeds, spray, stem, trumpet } from '../flowers.mjs';
import { inscribe } from '../inscribe.mjs';
import { rocks } from '../land.mjs';
import { at, dusk } from './flowers.mjs';
import { work } from './record.mjs';

/** A gourd with two bulges, in a single stroke. */
function gourd(sheet, x, y, size) {
  const half = (part) => size * Math.max(0.48 * Math.sqrt(Math.max(0, 1 - ((part - 1.08) / 0.5) ** 2)), 0.31 * Math.sqrt(Math.max(0, 1 - ((part - 0.38) / 0.36) ** 2)), part > 0.3 && part < 1 ? 0.2 : 0);
  const side = (sign) => Array.from({ length: 40 }, (_, index) => [x + sign * half((index / 39) * 1.56 + 0.02), y + size * ((index / 39) * 1.56 - 1.06)]);
  sheet.fill([[...side(1), ...side(-1).reverse()]]).run(size * 0.03).each((value, px, py) => value * (0.62 + 0.5 * Math.min(1, Math.hypot(px - x + size * 0.14, (py - y) * 0.5) / size * 1.6)));
  sheet.rim(size * 0.05, 0.5).mottle(0.1, 0.25, size * 0.3).set([0.94, 0.68, 0.2], 1.05);
}

const pondWork = (id, name, about) => work(id, 'pond', name, about);

/** Duckweed and water grass. */
function weed(sheet, x, y, size, count = 12) {
  const { random } = sheet;
  for (let number = 0; number < count; number++) {
    const px = x + random.about(0, size);
    const py = y + random.about(0, size * 0.6);
    sheet.stroke([[px, py], [px + 3, py + 1]], { width: random.between(12, 26), ink: random.between(0.5, 1), rough: 0.3 });
  }
  sheet.set(leafGreen, 0.9);
}

function grassUnderWater(sheet, x, y, size, lean) {
  const { random } = sheet;
  for (let blade = 0; blade < 9; blade++) {
    const top = size * random.between(0.5, 1);
    const line = [[x + random.about(0, 26), y, 1], [x + lean * top * 0.3, y - top * 0.5, 0.9], [x + lean * top + random.about(0, 40), y - top, 0.2]];
    sheet.stroke(line, { width: 9, ink: random.between(0.25, 0.7), dry: 0.2 });
  }
  sheet.run(1.5).set([0.3, 0.42, 0.36], 0.8);
}

export const pond = [
  pondWork('shrimps', '群虾', {
    manner: '近代写意', material: '纸本墨笔', tags: '虾 写意 水墨 近代', explain: '不画水，水在虾须之间。虾身淡墨，头胸一点浓墨趁湿点入。',
    size: [950, 1700], paper: 'xuan',
    paint(sheet) {
      const { width, height } = sheet;
      for (const [x, y, size, turn, flip, strength] of [[0.4, 0.3, 330, 0.5, false, 0.5], [0.66, 0.43, 310, -0.6, true, 0.42], [0.36, 0.56, 340, -0.2, false, 0.55], [0.62, 0.7, 330, 0.7, true, 0.5], [0.34, 0.82, 300, 0.2, false, 0.4]]) shrimp(sheet, x * width, y * height, size, { turn, flip, strength });
      inscribe(sheet, ['水清見底', '句齋寫生'], 0.9, 0.05, { size: 0.025 });
    },
  }),
  pondWork('crabs-chrysanthemum', '持螯赏菊', {
    manner: '近代写意', material: '纸本设色', tags: '蟹 菊 秋 重阳', explain: '菊黄蟹肥时。',
    size: [1100, 1500], paper: 'old',
    paint(sheet) {
      const { width, height } = sheet;
      const heads = at(sheet, [[0.3, 0.2], [0.56, 0.14]]);
      for (const [x, y] of heads) stem(sheet, [[x, y, 0.8], [x - 20, y + 170, 1], [-20, height * 0.48, 1.1]], 12, { prickles: false, strength: 0.8 });
      for (const [x, y, way] of [[0.22, 0.32, 1], [0.36, 0.3, 0.5], [0.12, 0.4, 1.3], [0.5, 0.26, 1.2]]) lobed(sheet, x * width, y * height, 130, way, { strength: 0.75 });
      heads.forEach(([x, y]) => chrysanthemum(sheet, x, y, 260, { wild: 0.5 }));
      crab(sheet, width * 0.36, height * 0.64, 250, { turn: 0.3 });
      crab(sheet, width * 0.7, height * 0.76, 280, { turn: -0.5 });
      crab(sheet, width * 0.3, height * 0.88, 220, { turn: 1, strength: 0.5 });
      inscribe(sheet, ['菊黃蟹肥'], 0.9, 0.08, { size: 0.028 });
    },
  }),
  pondWork('koi', '九如图', {
    manner: '清代', material: '绢本设色', tags: '锦鲤 鱼 吉祥 年年有余', explain: '九尾锦鲤各自转身，取《诗经》“九如”之意。',
    size: [1150, 1700], paper: 'paleSilk',
    paint(sheet) {
      const { width, height, random } = sheet;
      dusk(sheet, [0.5, 0.66, 0.64], 0.4);
      grassUnderWater(sheet, width * 0.1, height * 0.99, 620, 0.3);
      grassUnderWater(sheet, width * 0.92, height * 0.6, 420, -0.3);
      const looks = [{ colour: cinnabar, patches: 1 }, { colour: ink, patches: 4 }, { colour: cinnabar }, { colour: [0.95, 0.6, 0.2] }, { colour: cinnabar, patches: 2.4 }, { colour: coolInk }, { colour: cinnabar, patches: 5 }, { colour: ink, patches: 2 }, { colour: [0.9, 0.4, 0.2] }];
      [[0.34, 0.16, 0.4], [0.68, 0.22, 2.6], [0.48, 0.36, -0.6], [0.24, 0.46, 1.9], [0.74, 0.46, -1.5], [0.46, 0.58, 0.2], [0.22, 0.7, -0.9], [0.66, 0.72, 2.2], [0.44, 0.86, 0.7]].forEach(([x, y, turn], number) => fish(sheet, x * width, y * height, random.between(230, 300), { turn, bend: random.about(0, 0.9), strength: 0.85, ...looks[number] }));
      weed(sheet, width * 0.84, height * 0.1, 110, 22);
      weed(sheet, width * 0.1, height * 0.3, 80, 14);
      inscribe(sheet, ['九如'], 0.92, 0.86, { size: 0.028 });
    },
  }),
  pondWork('goldfish-wisteria', '藤花金鱼', {
    manner: '近代海派', material: '纸本设色', tags: '金鱼 紫藤 春 海派', explain: '花影落水，金鱼以为是食。',
    size: [900, 1750], paper: 'xuan',
    paint(sheet) {
      const { width, height, random } = sheet;
      sheet.stroke(at(sheet, [[1.03, 0.02, 1], [0.7, 0.08, 0.8], [0.4, 0.04, 0.6], [0.16, 0.12, 0.3]]), { width: 20, ink: 0.9, dry: 0.5 }).set(ink);
      for (const [x, y] of [[0.5, 0.06], [0.8, 0.08], [0.26, 0.08]]) spray(sheet, [[x * width, y * height, 1], [x * width + 60, y * height + 120, 0.3]], 5, { count: 8, size: 86 });
      for (const [x, y, long] of [[0.3, 0.1, 420], [0.56, 0.08, 500], [0.82, 0.09, 360]]) cluster(sheet, x * width, y * height, long, { sway: random.about(0, 0.1) });
      for (const [x, y, turn, colour, bend] of [[0.36, 0.56, 0.5, cinnabar, 0.6], [0.66, 0.66, 2.5, ink, -0.7], [0.4, 0.78, -0.4, cinnabar, -0.5]]) fish(sheet, x * width, y * height, 240, { turn, colour, bend, fancy: true, fat: 0.4, strength: 0.8 });
      for (let number = 0; number < 6; number++) fry(sheet, width * random.between(0.2, 0.8), height * random.between(0.86, 0.95), 42, { turn: random.about(0.2, 0.5), strength: 0.5 });
      inscribe(sheet, ['知魚之樂'], 0.9, 0.44, { size: 0.022 });
    },
  }),
  pondWork('tadpoles', '蛙声十里', {
    manner: '近代写意', material: '纸本墨笔', tags: '蝌蚪 山泉 写意 查慎行', explain: '蛙声十里出山泉。不画蛙，只画一溪蝌蚪，远处自有蛙声。',
    size: [850, 1800], paper: 'xuan',
    paint(sheet) {
      const { width, height, random } = sheet;
      rocks(sheet, [{ x: 0, d: 0.5, height: 0.9, wide: 0.36 }, { x: 1.04, d: 0.4, height: 0.72, wide: 0.4 }, { x: 0.5, d: 0.85, height: 0.8, wide: 0.34 }], { tilt: 0.75, foot: height * 0.8, count: 2200, strength: 0.95 });
      for (let line = 0; line < 22; line++) {
        const x = width * random.between(0.3, 0.66);
        const y = height * random.between(0.62, 0.94);
        sheet.stroke([[x - 60, y - 50, 0.3], [x, y, 1], [x + 30, y + 60, 0.8], [x - 30, y + 130, 0.2]], { width: 4, ink: 0.45, dry: 0.3 });
      }
      sheet.set(ink);
      for (const [x, y, turn] of [[0.42, 0.72, -1.2], [0.54, 0.76, -1.7], [0.4, 0.81, -1.4], [0.56, 0.86, -1], [0.46, 0.91, -1.8], [0.6, 0.95, -1.3]]) tadpole(sheet, x * width, y * height, 64, { turn, bend: random.about(0, 0.7) });
      inscribe(sheet, ['蛙聲十里出山泉'], 0.12, 0.74, { size: 0.02 });
    },
  }),
  pondWork('dragonfly-reeds', '蜻蜓立苇', {
    manner: '宋代', material: '绢本设色', tags: '蜻蜓 芦苇 夏 草虫', explain: '一苇一虫，风从左来。',
    size: [1200, 1200], paper: 'silk', shape: 'leaf',
    paint(sheet) {
      reeds(sheet, 360, 1100, 780, { count: 9, colour: leafGreen, wind: 0.55, heads: false });
      reeds(sheet, 300, 1110, 520, { count: 6, colour: ochre, wind: 0.6 });
      dragonfly(sheet, 760, 420, 250, { turn: 0.7 });
      dragonfly(sheet, 480, 260, 150, { turn: 2.6, colour: indigo });
    },
  }),
  pondWork('cicada-willow', '高柳鸣蝉', {
    manner: '近代', material: '纸本设色', tags: '蝉 柳 夏 虞世南', explain: '居高声自远，非是藉秋风。',
    size: [1000, 1500], paper: 'xuan',
    paint(sheet) {
      const { width, height } = sheet;
      sheet.stroke(at(sheet, [[0.7, -0.02, 1], [0.62, 0.3, 0.9], [0.74, 0.6, 1], [0.66, 1.03, 1.2]]), { width: 92, ink: 0.26, dry: 0.5, side: 0.3, rough: 0.25, hairs: 2 }).set(ink);
      hangingTwigs(sheet, width * 0.36, -10, width * 0.7, height * 0.66, { count: 9, leafSize: 52, wind: -0.06 });
      cicada(sheet, width * 0.64, height * 0.42, 240, { turn: 1.75 });
      inscribe(sheet, ['居高聲自遠', '非是藉秋風'], 0.16, 0.62, { size: 0.025 });
    },
  }),
  pondWork('gourds', '福禄', {
    manner: '近代写意', material: '纸本设色', tags: '葫芦 吉祥 福禄 写意', explain: '“葫芦”谐“福禄”。藤黄大笔，藤蔓盘旋。',
    size: [900, 1700], paper: 'xuan',
    paint(sheet) {
      const { width, height, random } = sheet;
      sheet.stroke(at(sheet, [[0.9, -0.02, 1], [0.6, 0.1, 0.9], [0.76, 0.24, 0.8], [0.3, 0.3, 0.7], [0.2, 0.5, 0.4], [0.34, 0.68, 0.15]]), { width: 12, ink: 0.95, dry: 0.4 }).set(ink);
      for (const [x, y, way] of [[0.7, 0.08, 2.2], [0.4, 0.14, 1.2], [0.74, 0.26, 0.6], [0.26, 0.32, 2], [0.5, 0.3, 1.3], [0.2, 0.5, 1.6]]) lobed(sheet, x * width, y * height, random.between(200, 290), way, { strength: random.between(0.35, 0.9), lobes: 5, fat: 0.52 });
      for (const [x, y, size] of [[0.62, 0.5, 230], [0.36, 0.66, 260], [0.72, 0.74, 200]]) {
        sheet.stroke([[x * width, y * height - size * 1.2, 0.7], [x * width + 8, y * height - size * 0.75, 1]], { width: 11, ink: 0.9 }).set(ink);
        gourd(sheet, x * width, y * height, size);
      }
      for (let curl = 0; curl < 5; curl++) {
        const [x, y] = [width * random.between(0.2, 0.8), height * random.between(0.2, 0.5)];
        sheet.stroke(Array.from({ length: 26 }, (_, step) => [x + step * 5 + Math.cos(step * 0.8) * 24, y + step * 3 + Math.sin(step * 0.8) * 24, 1 - step / 30]), { width: 4.5, ink: 0.9 });
      }
      sheet.set(ink);
      inscribe(sheet, ['福祿'], 0.88, 0.88, { size: 0.028 });
    },
  }),
  pondWork('chicks', '雏鸡', {
    manner: '近代写意', material: '纸本设色', tags: '雏鸡 写意 童趣', explain: '两只争一条蚯蚓，其余看热闹。',
    size: [1100, 1100], paper: 'old',
    paint(sheet) {
      const { width, height } = sheet;
      for (const [x, y, size, flip, colour, turn] of [[0.3, 0.66, 170, false, ink, 0], [0.62, 0.68, 170, true, [0.78, 0.6, 0.26], 0], [0.78, 0.5, 150, true, ink, 0.1], [0.2, 0.46, 145, false, [0.78, 0.6, 0.26], 0.1], [0.5, 0.88, 180, false, ink, -0.2]]) chick(sheet, x * width, y * height, size, { flip, colour, turn });
      sheet.stroke(at(sheet, [[0.4, 0.64, 0.8], [0.44, 0.655, 1], [0.48, 0.64, 1], [0.52, 0.65, 0.7]]), { width: 9, ink: 1 }).set([0.6, 0.3, 0.24]);
      inscribe(sheet, ['他日相呼'], 0.91, 0.08, { size: 0.034 });
    },
  }),
  pondWork('butterflies', '蝶恋花', {
    manner: '清代', material: '绢本设色', tags: '蝴蝶 草虫 春 清代', explain: '群蝶绕丛，一只一样。',
    size: [1700, 900], paper: 'paleSilk',
    paint(sheet) {
      const { width, height, random } = sheet;
      for (const x of [0.1, 0.2, 0.86]) {
        const top = height * random.between(0.5, 0.66);
        stem(sheet, [[x * width, height * 1.02, 1], [x * width + 30, (height + top) / 2, 0.9], [x * width + 20, top, 0.7]], 9, { colour: leafGreen, strength: 1, prickles: false });
        for (let leafNumber = 0; leafNumber < 5; leafNumber++) lobed(sheet, x * width + 24, top + 70 + leafNumber * 50, 100, leafNumber % 2 ? 0.3 : 2.9, { colour: leafGreen, lobes: 3, fat: 0.34 });
        trumpet(sheet, x * width + 20, top, 150, { colour: x < 0.15 ? carmine : wisteria });
      }
      const dress = [[rattan, ink], [azurite, ink], [[0.95, 0.93, 0.88], coolInk], [cinnabar, ink], [[0.6, 0.75, 0.45], [0.2, 0.3, 0.2]], [wisteria, [0.25, 0.15, 0.35]], [[0.96, 0.8, 0.5], [0.5, 0.25, 0.12]]];
      [[0.3, 0.36, 0.4], [0.42, 0.66, 2.2], [0.5, 0.24, 1.1], [0.6, 0.54, 0.2], [0.7, 0.24, 2.7], [0.74, 0.72, 0.9], [0.36, 0.84, 1.7]].forEach(([x, y, turn], number) => butterfly(sheet, x * width, y * height, random.between(120, 180), { turn, colour: dress[number][0], second: dress[number][1], fold: random.between(0.45, 0.95) }));
      bee(sheet, width * 0.18, height * 0.4, 44, { turn: 0.4 });
    },
  }),
  pondWork('fish-lotus', '鱼戏莲叶间', {
    material: '纸本墨笔', tags: '鱼 莲叶 乐府 夏', explain: '鱼戏莲叶东，鱼戏莲叶西。自上俯看，叶如伞，鱼如梭。',
    size: [1300, 1300], paper: 'xuan',
    paint(sheet) {
      const { width, height, random } = sheet;
      for (const [x, y, size, tone] of [[0.22, 0.2, 480, 0.6], [0.82, 0.34, 420, 0.4], [0.2, 0.86, 520, 0.7], [0.7, 0.9, 300, 0.3]]) lotusLeaf(sheet, x * width, y * height, size, { fold: 0.05, strength: tone, turn: random() * 3 });
      for (let number = 0; number < 13; number++) fry(sheet, width * (0.36 + number * 0.025) + random.about(0, 40), height * (0.62 - number * 0.02) + random.about(0, 70), random.between(46, 66), { turn: 0.6 + random.about(0, 0.3), bend: random.about(0, 0.6), strength: random.between(0.5, 0.95), colour: number === 6 ? cinnabar : ink });
      inscribe(sheet, ['魚戲蓮葉間'], 0.93, 0.62, { size: 0.025 });
    },
  }),
  pondWork('cherries', '红了樱桃', {
    material: '纸本设色', tags: '樱桃 春 夏 蒋捷', explain: '流光容易把人抛，红了樱桃，绿了芭蕉。',
    size: [1250, 1000], paper: 'old',
    paint(sheet) {
      const { width, height, random } = sheet;
      // A shallow dish, tilted towards the viewer.
      const rim = Array.from({ length: 40 }, (_, number) => [width * 0.46 + Math.cos((number / 40) * 6.283) * 340, height * 0.6 + Math.sin((number / 40) * 6.283) * 120]);
      sheet.fill([at(sheet, [[0.19, 0.61], [0.24, 0.72], [0.34, 0.81], [0.38, 0.86], [0.54, 0.86], [0.58, 0.81], [0.68, 0.72], [0.73, 0.61]])]).run(6).mottle(0.1, 0.5, 120).set([0.42, 0.6, 0.56], 0.75);
      sheet.fill([rim]).set([0.98, 0.99, 0.96], 0.95, { opaque: true });
      sheet.stroke([...rim, rim[0]].map(([x, y]) => [x, y, random.between(0.6, 1.2)]), { width: 7, ink: 0.85, dry: 0.3 }).set(ink);
      for (let berry = 0; berry < 34; berry++) {
        const turn = random() * 6.28;
        const far = Math.sqrt(random()) * 0.74;
        const [x, y] = [width * 0.46 + Math.cos(turn) * far * 330, height * 0.57 + Math.sin(turn) * far * 96];
        if (berry % 4 === 0) sheet.stroke([[x, y - 20, 1], [x + random.about(0, 60), y - random.between(70, 120), 0.8]], { width: 4.5, ink: 0.85 }).set(leafGreen);
        fruit(sheet, x, y, random.between(56, 68), { colour: random.happens(0.3) ? carmine : cinnabar, crown: 'none' });
      }
      fruit(sheet, width * 0.86, height * 0.78, 64, { colour: cinnabar, crown: 'none' });
      spray(sheet, at(sheet, [[0.66, 0.52, 1], [0.78, 0.44, 0.7], [0.88, 0.48, 0.4]]), 7, { count: 4, size: 150, fat: 0.42 });
      inscribe(sheet, ['紅了櫻桃'], 0.93, 0.07, { size: 0.03 });
    },
  }),
  pondWork('lychees', '荔枝', {
    material: '纸本设色', tags: '荔枝 夏 果 苏轼', explain: '日啖荔枝三百颗，不辞长作岭南人。',
    size: [1000, 1300], paper: 'tea',
    paint(sheet) {
      const { width, height, random } = sheet;
      spray(sheet, at(sheet, [[0.98, 0.05, 1], [0.7, 0.16, 0.8], [0.46, 0.26, 0.5], [0.3, 0.2, 0.3]]), 17, { count: 11, size: 210, fat: 0.3, strength: 1.1 });
      for (const [x, y] of [[0.66, 0.38], [0.44, 0.42], [0.56, 0.5], [0.34, 0.54], [0.7, 0.56], [0.5, 0.62], [0.4, 0.68]]) {
        const [px, py] = [x * width, y * height];
        sheet.stroke([[px, py - 60, 1], [width * 0.56 + random.about(0, 40), height * 0.24, 0.7]], { width: 7, ink: 0.85, dry: 0.3 }).set([0.3, 0.2, 0.14]);
        fruit(sheet, px, py, 158, { colour: [0.78, 0.2, 0.2], crown: 'none' });
        for (let scale = 0; scale < 44; scale++) {
          const turn = random() * 6.28;
          const far = Math.sqrt(random()) * 70;
          sheet.stroke([[px + Math.cos(turn) * far, py + Math.sin(turn) * far], [px + Math.cos(turn) * far + 3, py + Math.sin(turn) * far + 2]], { width: random.between(5, 9), ink: 0.55 });
        }
        sheet.set([0.5, 0.08, 0.12]);
      }
      inscribe(sheet, ['不辭長作嶺南人'], 0.1, 0.08, { size: 0.026 });
    },
  }),
];
