import { clamp, ease, layered } from '../chance.mjs';
import { ink } from '../colours.mjs';
import { bamboo, orchid } from '../flowers.mjs';
import { grainAt } from '../sheet.mjs';
import { columns, letter, seal } from '../writing.mjs';
import { studio, work } from './record.mjs';

/**
 * A rubbing: paper on a carved stone, inked with a pad. Carved areas, cracks and worn areas stay white. `carve` paints
 * them on the film; `inside(x, y)` returns the distance from the edge of the stone, in pixels.
 */
function rub(sheet, carve, { inside, wear = 0.5, cracks = 5, strength = 0.97 } = {}) {
  const { width, height, random } = sheet;
  carve();
  for (let crack = 0; crack < cracks; crack++) {
    let [x, y] = [random() * width, random() * height];
    let way = random() * 6.28;
    const line = [[x, y, 0.4]];
    for (let step = 0; step < 14; step++) {
      way += random.about(0, 0.5);
      x += Math.cos(way) * 42;
      y += Math.sin(way) * 42;
      line.push([x, y, random.between(0.2, 1.3)]);
    }
    sheet.stroke(line, { width: random.between(3, 11), ink: 0.85, rough: 0.7 });
  }
  const cut = sheet.lift();
  const damage = layered(sheet.seed + 81, 5);
  const edge = layered(sheet.seed + 82, 4);
  const frame = inside ?? ((x, y) => Math.min(x - width * 0.07, width * 0.93 - x, y - height * 0.05, height * 0.95 - y));
  sheet.flood((x, y) => {
    const within = frame(x, y) + 22 * edge(x / 70, y / 70);
    if (within < -2) return 0;
    const hurt = ease(0.34, 0.5, damage(x / 130, y / 130) * wear * 1.7 + 0.1 * (grainAt(x, y) - 0.5) + 0.25 * ease(26, 0, within));
    const pad = 0.86 + 0.2 * edge(x / 190 + 7, y / 190) + 0.22 * (grainAt(x, y) - 0.55);
    return clamp(within) * (1 - cut[y * width + x]) * (1 - 0.92 * hurt) * clamp(pad, 0.2, 1.1);
  });
  sheet.set(ink, strength);
}

/** Turns a painting into an engraving: whatever `draw` paints on the sheet is recorded as grooves instead. */
function engrave(sheet, draw) {
  const { width, height } = sheet;
  const grooves = new Float32Array(width * height);
  sheet.set = () => {
    sheet.each((value, x, y) => {
      grooves[y * width + x] = Math.max(grooves[y * width + x], value > 0.2 ? Math.min(1, value * 1.5) : value);
      return 0;
    });
    sheet.dry();
    return sheet;
  };
  draw();
  delete sheet.set;
  return () => {
    sheet.film.set(grooves);
    sheet.wet(0, 0, width, height);
  };
}

const rubbing = (id, name, about) => work(id, 'rubbings', name, about);
const stele = { material: '墨拓纸本', producing_area: studio };

function steleText(id, name, { text, rows, hand, size, paper = 'old', poet, tags, explain, grid = false, wear, big = 1 }) {
  return rubbing(id, name, {
    ...stele, author: `${poet} 文 · ${studio} 制`, tags, explain, size, paper,
    paint(sheet) {
      const { width, height } = sheet;
      const lines = text.match(new RegExp(`.{1,${rows}}`, 'gu'));
      const gap = (width * 0.8) / lines.length;
      const row = (height * 0.84) / rows;
      const letterSize = Math.min(gap, row) * 0.88 * big;
      rub(sheet, () => {
        if (grid) {
          for (let line = 0; line <= lines.length; line++) sheet.stroke([[width * 0.9 - line * gap, height * 0.08], [width * 0.9 - line * gap, height * 0.92]], { width: 2.5, ink: 0.6 });
          for (let line = 0; line <= rows; line++) sheet.stroke([[width * 0.1, height * 0.08 + line * row], [width * 0.9, height * 0.08 + line * row]], { width: 2.5, ink: 0.6 });
        }
        lines.forEach((line, column) => [...line].forEach((sign, index) => letter(sheet, hand, sign, width * 0.9 - gap * (column + 0.5), height * 0.08 + row * (index + 0.5), letterSize)));
      }, { wear });
      seal(sheet, '墨緣', width * 0.012, height * 0.9, width * 0.05, { raised: true, shape: 'tall' });
    },
  });
}

/** The round end of a roof tile with four characters, one in each quarter. */
function tileEnd(id, name, { signs, tags, explain, sunk = false, paper = 'xuan' }) {
  return rubbing(id, name, {
    ...stele, manner: '汉代瓦当', tags, explain, size: [1200, 1400], paper,
    paint(sheet) {
      const { width, height } = sheet;
      const [cx, cy, r] = [width / 2, height * 0.44, width * 0.4];
      const ring = (far, thick) => sheet.stroke(Array.from({ length: 61 }, (_, at) => [cx + Math.cos((at / 60) * 6.2832) * far, cy + Math.sin((at / 60) * 6.2832) * far]), { width: thick, ink: 1, rough: 0.12 });
      ring(r * 0.94, r * 0.12);
      ring(r * 0.8, r * 0.022);
      ring(r * 0.24, r * 0.03);
      sheet.stroke([[cx, cy], [cx + 1, cy]], { width: r * 0.3, rough: 0.05 });
      for (const [dx, dy] of [[0, -1], [1, 0], [0, 1], [-1, 0]]) for (const off of [-0.025, 0.025]) sheet.stroke([[cx + dx * r * 0.27 + dy * off * r, cy + dy * r * 0.27 + dx * off * r], [cx + dx * r * 0.79 + dy * off * r, cy + dy * r * 0.79 + dx * off * r]], { width: r * 0.02, ink: 1 });
      [...signs].forEach((sign, index) => {
        const [dx, dy] = [[1, -1], [1, 1], [-1, -1], [-1, 1]][index];
        letter(sheet, 'seal', sign, cx + dx * r * 0.37, cy + dy * r * 0.37, r * 0.42);
      });
      const raised = sheet.lift();
      rub(sheet, () => {
        // Raised areas of the tile take the ink. On a tile with sunken characters, the areas are inverted.
        for (let at = 0; at < raised.length; at++) sheet.film[at] = sunk ? raised[at] : 1 - raised[at];
        sheet.wet(0, 0, width, height);
      }, { inside: (x, y) => r - Math.hypot(x - cx, y - cy), wear: 0.35, cracks: 3, strength: 0.95 });
      columns(sheet, [`${signs}瓦意`], width * 0.9, height * 0.1, 40, { seed: 5 });
      seal(sheet, '句齋之印', width * 0.9 - 22, height * 0.1 + 300, 46);
    },
  });
}

export const rubbings = [
  steleText('cliff-letters', '山高水长', { text: '山高水長', rows: 2, hand: 'clerical', size: [1250, 1400], poet: '〔宋〕范仲淹', tags: '拓片 摩崖 大字 范仲淹', explain: '仿摩崖大字，石花斑驳。字为今日新刻之意，非古碑拓本。', wear: 0.75 }),
  steleText('stele-regular', '桃李不言', { text: '桃李不言下自成蹊', rows: 4, hand: 'regular', size: [900, 1700], poet: '《史记》', tags: '拓片 碑刻 楷书 励志', explain: '仿唐楷碑刻样式，墨拓黑地白字。', wear: 0.45 }),
  steleText('grid-stele', '归去来兮辞（节录）', { text: '歸去來兮田園將蕪胡不歸旣自以心爲形役奚惆悵而獨悲悟已往之不諫知來者之可追', rows: 6, hand: 'printed', size: [1300, 1350], poet: '〔晋〕陶渊明', tags: '拓片 碑刻 魏碑 方格 陶渊明', explain: '仿魏碑方格，字在格中，疏密停匀。', grid: true, wear: 0.5 }),
  tileEnd('tile-joy', '长乐未央', { signs: '長樂未央', tags: '瓦当 拓片 吉语 汉代', explain: '仿汉瓦当四字布局，新制。' }),
  tileEnd('tile-ages', '千秋万岁', { signs: '千秋萬歲', tags: '瓦当 拓片 吉语 寿 汉代', explain: '仿汉瓦当四字布局，阴刻，新制。', sunk: true, paper: 'ancient' }),
  rubbing('stone-bamboo', '石刻墨竹', {
    ...stele, tags: '拓片 竹 石刻 黑白', explain: '把画好的竹反成黑地白竹，如石上刻出。', size: [900, 1700], paper: 'xuan',
    paint(sheet) {
      const { width, height } = sheet;
      const carved = engrave(sheet, () => {
        bamboo(sheet, [width * 0.3, height * 0.93], [width * 0.42, height * 0.1], 32, { leafSize: 160, density: 0.55, strength: 0.8 });
        bamboo(sheet, [width * 0.66, height * 0.93], [width * 0.58, height * 0.34], 20, { leafSize: 130, density: 0.6, strength: 0.8 });
        columns(sheet, ['高風亮節'], width * 0.84, height * 0.1, 54, { seed: 3 });
      });
      rub(sheet, carved, { wear: 0.4, cracks: 3 });
    },
  }),
  rubbing('stone-orchid', '石刻兰', {
    ...stele, tags: '拓片 兰 石刻 黑白', explain: '兰叶一笔到尾，刻石后更显筋骨。', size: [1300, 1050], paper: 'old',
    paint(sheet) {
      const { width, height } = sheet;
      const carved = engrave(sheet, () => {
        orchid(sheet, width * 0.36, height * 0.86, 680, { leaves: 12, flowers: 4, lean: 0.2 });
        columns(sheet, ['空谷'], width * 0.86, height * 0.14, 64, { seed: 3 });
      });
      rub(sheet, carved, { wear: 0.4, cracks: 4 });
    },
  }),
];
