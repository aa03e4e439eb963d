/** Brush calligraphy and seals. The outlines of the characters come from free brush fonts. */
import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import * as hb from 'harfbuzzjs';
import { Converter } from 'opencc-js';
import { chance, clamp, layered } from './chance.mjs';
import { cinnabar, ink } from './colours.mjs';
import { grainAt } from './sheet.mjs';

const root = fileURLToPath(new URL('../..', import.meta.url));
const packaged = (name, file) => `${root}node_modules/@expo-google-fonts/${name}/${file}_400Regular.ttf`;
const installed = '/usr/share/fonts/truetype/';

/**
 * The fonts of the scripts, and the height of their characters relative to the font size. `draw.mjs` lists the fonts
 * that must be installed.
 */
const files = {
  regular: `${installed}kouzan-mouhitsu/kouzan-mouhitsu.ttf`,
  running: `${installed}kouzan-mouhitsu/kouzan-mouhitsu-gyosho.ttf`,
  grass: `${installed}kouzan-mouhitsu/KouzanBrushFontSousyo.ttf`,
  bold: `${installed}aoyagi-kouzan-t/AoyagiKouzanT.ttf`,
  playful: `${installed}aoyagi-soseki/aoyagi-soseki.ttf`,
  plump: packaged('ma-shan-zheng/400Regular', 'MaShanZheng'),
  wild: packaged('liu-jian-mao-cao', 'LiuJianMaoCao'),
  quick: packaged('zhi-mang-xing/400Regular', 'ZhiMangXing'),
  clerical: packaged('yuji-mai/400Regular', 'YujiMai'),
  stele: packaged('zcool-xiaowei/400Regular', 'ZCOOLXiaoWei'),
  printed: `${installed}arphic/ukai.ttc`,
  seal: `${root}assets/fonts/seal.otf`,
};

/** Cinnabar for indigo paper. */
const brightCinnabar = [6.3, 1.2, 0.6];

const opened = new Map();

function open(hand) {
  if (!opened.has(hand)) {
    const face = new hb.Face(new hb.Blob(readFileSync(files[hand])), 0);
    opened.set(hand, { font: new hb.Font(face), upem: face.upem, drawn: new Map() });
  }
  return opened.get(hand);
}

const forms = [['t', 'cn'], ['cn', 't'], ['t', 'tw'], ['t', 'jp']].map(([from, to]) => Converter({ from, to }));

/**
 * Returns the variant of a character that the font has: traditional, simplified or the identical Japanese one;
 * undefined if it has none.
 */
function written(face, sign) {
  const known = [sign, ...forms.map((form) => form(sign)), forms[3](forms[1](sign))].find((one) => {
    const glyph = face.font.nominalGlyph(one.codePointAt(0));
    // Some fonts list characters whose glyphs are empty.
    return glyph && face.font.glyphToJson(glyph).length > 0;
  });
  return known;
}

/** The outlines of a character, in a box from -0.5 to 0.5 in both directions. */
function outlines(hand, letter) {
  const face = open(hand);
  if (!face.drawn.has(letter)) {
    const form = written(face, letter);
    if (!form) {
      if (hand === 'plump') throw new Error(`Nobody can write ${letter}`);
      console.warn(`  ${letter} is borrowed: "${hand}" lacks it`);
      return outlines('plump', letter);
    }
    const glyph = face.font.nominalGlyph(form.codePointAt(0));
    const found = [];
    let line = [];
    let here = [0, 0];
    for (const { type, values } of face.font.glyphToJson(glyph)) {
      const end = values.slice(-2);
      if (type === 'M') found.push((line = [end]));
      else if (type === 'L') line.push(end);
      else if (type === 'Q' || type === 'C') {
        const points = [here, ...Array.from({ length: values.length / 2 }, (_, at) => values.slice(at * 2, at * 2 + 2))];
        for (let step = 1; step <= 6; step++) {
          let level = points;
          while (level.length > 1) level = level.slice(1).map((point, at) => point.map((value, axis) => level[at][axis] + ((value - level[at][axis]) * step) / 6));
          line.push(level[0]);
        }
      }
      if (type !== 'Z') here = end;
    }
    const all = found.flat();
    const xs = all.map(([x]) => x);
    const ys = all.map(([, y]) => y);
    const middle = [(Math.min(...xs) + Math.max(...xs)) / 2, (Math.min(...ys) + Math.max(...ys)) / 2];
    const big = Math.max(Math.max(...xs) - Math.min(...xs), Math.max(...ys) - Math.min(...ys));
    face.drawn.set(letter, {
      lines: found.map((outline) => outline.map(([x, y]) => [(x - middle[0]) / face.upem, -(y - middle[1]) / face.upem])),
      big: big / face.upem,
    });
  }
  return face.drawn.get(letter);
}

/** Writes one character into the wet film, centred at (`x`, `y`). */
export function letter(sheet, hand, sign, x, y, size, { turn = 0, slant = 0, stretch = 1, strength = 1 } = {}) {
  const cos = Math.cos(turn);
  const sin = Math.sin(turn);
  const { lines } = outlines(hand, sign);
  sheet.fill(
    lines.map((outline) =>
      outline.map(([px, py]) => {
        const wide = (px - py * slant) * size;
        const tall = py * size * stretch;
        return [x + wide * cos - tall * sin, y + wide * sin + tall * cos];
      }),
    ),
    strength,
  );
}

/** Leaves white streaks along the stroke ("flying white", 飞白), as a dry brush does. */
export function parch(sheet, amount, seed, size = 150) {
  const { film, width, left: west, top, right, bottom } = sheet;
  const streak = layered(seed, 3);
  const ways = [[1, 0], [0, 1], [1, 1], [1, -1]];
  const wide = right - west;
  // A larger brush leaves broader streaks.
  const hair = clamp(size / 150, 0.8, 3);
  // The direction with the longest runs of ink is the direction of the stroke.
  const runs = ways.map(([dx, dy]) => {
    const found = new Uint16Array(wide * (bottom - top));
    const inked = (x, y) => x >= west && x < right && y >= top && y < bottom && film[y * width + x] > 0.4;
    for (let y = top; y < bottom; y++)
      for (let x = west; x < right; x++) {
        if (!inked(x, y) || inked(x - dx, y - dy)) continue;
        let long = 0;
        while (inked(x + dx * long, y + dy * long)) long++;
        for (let step = 0; step < long; step++) found[(y + dy * step - top) * wide + x + dx * step - west] = long;
      }
    return found;
  });
  sheet.each((value, x, y) => {
    const at = (y - top) * wide + x - west;
    let way = 0;
    for (let other = 1; other < 4; other++) if (runs[other][at] * (other > 1 ? 1.3 : 1) > runs[way][at] * (way > 1 ? 1.3 : 1)) way = other;
    const [dx, dy] = ways[way];
    const left = 0.5 + 0.62 * streak((x * dx + y * dy) / (60 * hair), (y * dx - x * dy) / (3.2 * hair)) + 0.4 * (grainAt(x, y) - 0.5);
    return value * clamp((left - amount) * 5 + 0.5);
  });
}

/**
 * Writes vertical lines, the first one on the right. `x` is its centre, `y` its top. The characters get paler and drier
 * until the brush is dipped again, and they aren't aligned to a grid.
 */
export function columns(sheet, lines, x, y, size, look = {}) {
  const { hand = 'running', gap = 1.45, step = 1.08, colour = ink, strength = 1, free = 0.3, dry = 0, seed = 1, dip = 7, slant = 0 } = look;
  const random = chance(seed);
  let load = 1;
  lines.forEach((line, column) => {
    let down = y;
    let sway = 0;
    [...line].forEach((sign) => {
      if (sign === ' ') {
        down += size * step * 0.6;
        return;
      }
      const big = size * (1 + free * random.about(0, 0.22));
      const tall = big * step;
      sway = sway * 0.6 + random.about(0, 0.05) * free * size;
      load -= 1 / dip;
      if (load < 0.12 || random.happens(0.04)) load = 1;
      letter(sheet, hand, sign, x - column * size * gap + sway, down + tall / 2, big, { turn: random.about(0, 0.035) * free, slant });
      if (dry > 0) parch(sheet, dry * (1 - load) * 0.75, seed * 31 + Math.floor(random() * 999), big);
      sheet.mottle(0.08, 0.12, 18).set(colour, strength * (0.72 + 0.28 * load));
      down += tall;
    });
  });
}

/** The length of a column of characters. */
export const long = (text, size, step = 1.08) => [...text].reduce((sum, sign) => sum + size * step * (sign === ' ' ? 0.6 : 1), 0);

/**
 * A seal with one to four characters, read from the right column: white characters on red, or red characters in a
 * frame. The print is uneven, with worn edges.
 */
export function seal(sheet, letters, x, y, size, { raised = false, hand = 'seal', shape = 'square', colour = cinnabar, strength = 0.92 } = {}) {
  const signs = [...letters];
  const rows = signs.length === 1 ? 1 : shape === 'tall' ? signs.length : Math.ceil(signs.length / Math.ceil(signs.length / 2));
  const files = Math.ceil(signs.length / rows);
  const cell = (size * 0.86) / rows;
  const wide = shape === 'tall' ? cell + size * 0.14 : files === rows ? size : cell * files + size * 0.14;
  const seed = letters.codePointAt(0) + Math.round(x);
  const chips = layered(seed, 3);
  const frame = (inset) => {
    const points = [];
    const round = size * (shape === 'oval' ? 0.5 : 0.09);
    for (const [cx, cy, from] of [[x + wide - round, y + round, -90], [x + wide - round, y + size - round, 0], [x + round, y + size - round, 90], [x + round, y + round, 180]])
      for (let angle = from; angle <= from + 90; angle += 15) {
        const turn = (angle * Math.PI) / 180;
        points.push([cx + Math.cos(turn) * round, cy + Math.sin(turn) * round]);
      }
    const middle = [x + wide / 2, y + size / 2];
    return points.map(([px, py]) => [px - Math.sign(px - middle[0]) * inset, py - Math.sign(py - middle[1]) * inset]);
  };
  const written = signs.flatMap((sign, index) => {
    const column = files - 1 - Math.floor(index / rows);
    const cx = x + (wide - cell * files) / 2 + cell * (column + 0.5);
    const cy = y + size * 0.07 + cell * ((index % rows) + 0.5);
    const { lines, big } = outlines(hand, sign);
    const grow = (cell * 0.86) / big;
    return lines.map((outline) => outline.map(([px, py]) => [cx + px * grow, cy + py * grow]));
  });
  const reverse = (outline) => [...outline].reverse();
  // Outlines in the opposite direction are holes.
  const turning = (outline) => outline.reduce((sum, [px, py], at) => {
    const [qx, qy] = outline[(at + 1) % outline.length];
    return sum + px * qy - qx * py;
  }, 0);
  const main = written.reduce((most, outline) => (Math.abs(turning(outline)) > Math.abs(turning(most)) ? outline : most), written[0]);
  const ground = frame(0);
  const opposite = Math.sign(turning(main)) === Math.sign(turning(ground));
  if (raised) sheet.fill([ground, reverse(frame(size * 0.055)), ...written]);
  else sheet.fill([opposite ? reverse(ground) : ground, ...written]);
  sheet.each((value, px, py) => {
    const worn = chips(px / (size * 0.13), py / (size * 0.13)) + 0.25 * (grainAt(px, py) - 0.5);
    return value * clamp((worn + 0.47) * 9) * (0.86 + 0.3 * chips(px / size + 9, py / size));
  });
  sheet.set(sheet.covering && colour === cinnabar ? brightCinnabar : colour, strength, { opaque: true });
  return wide;
}
