/** Seals with texts that suit many pictures: leisure, luck and the seasons. */
import { sealStones } from '../elements/seals.mjs';
import { at, hands, letters } from './hand.mjs';

/**
 * Character colour for the stones on which the light tone is not used.
 */
const red = '#c53127';
/**
 * Seals refer to stones by their position in sealStones, so reordering that list changes which
 * stone a seal gets, and an index beyond its end throws.
 */
const stoneOf = (index) => sealStones[index].drawing;

/** Stretches a character to fill its area, as in carved seals. */
const character = (one, x, y, width, height, tone, font = hands.seal) =>
  at(x, y, letters(one, 0, 38, 100, { font, colour: tone }), { size: 0.01 }).replace('scale(0.01 0.01)', `scale(${width / 100} ${height / 100})`);

/**
 * Divides the height into equal slots and stretches each character to fill its slot. Two
 * characters between 12 and 88 get slots of 38 with centres at 31 and 69. Fewer characters become
 * taller, and an empty text draws nothing.
 */
export const column = (words, { x = 50, width = 38, top = 12, bottom = 88 }, tone) =>
  [...words].map((one, row) => character(one, x, top + ((bottom - top) * (row + 0.5)) / words.length, width, (bottom - top) / words.length, tone)).join('');

export const square = (words, tone, inset = 12) => {
  // The right column takes the extra character when the count is odd. Two characters give one row,
  // so they stand side by side.
  const rows = Math.ceil(words.length / 2);
  const half = (100 - 2 * inset) / 2;
  // A single character fills the whole area inside the inset: 76 wide with inset 12, 50 with inset
  // 25.
  if (words.length === 1) return character(words, 50, 50, 2 * half, 2 * half, tone);
  // Seals are read from the top down, starting with the right column, so 大吉大利 splits into 大吉 on
  // the right and 大利 on the left.
  const [right, left] = [words.slice(0, rows), words.slice(rows)];
  const place = { width: half, top: inset, bottom: 100 - inset };
  // With inset 12, each column is 38 wide and the centres lie at 69 and 31.
  return column(right, { ...place, x: 50 + half / 2 }, tone) + column(left, { ...place, x: 50 - half / 2 }, tone);
};

/** The seals: id, text, stone, layout and search terms. */
const seals = [
  ['good-luck', '大吉', 0, square, '好运 新年'],
  ['great-profit', '大吉大利', 4, square, '好运 新年'],
  ['as-wished', '万事如意', 9, square, '好运 祝福'],
  ['peace-joy', '平安喜乐', 0, square, '祝福'],
  ['blessing', '福', 4, square, '新年 春节'],
  ['longevity', '寿', 2, (words, tone) => square(words, tone, 20), '生日 祝寿'],
  ['joy', '喜', 10, (words, tone) => square(words, tone, 25), '婚礼 结婚'],
  ['leisure', '闲', 2, (words, tone) => square(words, tone, 20), '生活'],
  ['idle-clouds', '闲云野鹤', 9, square, '生活'],
  ['content', '知足', 1, column, '生活 心情'],
  ['carefree', '逍遥', 11, column, '心情'],
  ['clear-joy', '清欢', 12, column, '心情 茶'],
  ['no-worry', '无忧', 3, column, '心情'],
  ['long-joy', '长乐未央', 14, column, '汉代 祝福'],
  ['spring', '春', 5, (words, tone) => character('春', 50, 71, 46, 46, tone) + character('立', 50, 25, 32, 32, tone), '立春 季节'],
  ['summer', '夏', 10, (words, tone) => square(words, tone, 25), '季节'],
  ['autumn', '秋', 2, (words, tone) => square(words, tone, 20), '季节'],
  ['winter', '冬', 4, square, '季节'],
  ['landscape', '山水', 7, column, '风景 旅行'],
  ['wind-moon', '风月', 15, (words, tone) => column(words, { x: 48, width: 36, top: 14, bottom: 86 }, tone), '风景 月亮'],
  ['tea', '吃茶去', 13, column, '茶 喝茶'],
  ['been-here', '到此一游', 9, square, '旅行 打卡'],
  ['today', '今日份开心', 8, (words, tone) => [...words].map((one, index) => character(one, 15 + index * 17.5, 50, 16.5, 42, tone)).join(''), '心情 日常'],
  ['original', '原创', 6, (words, tone) => column(words, { x: 50, width: 38, top: 24, bottom: 92 }, tone), '作品 摄影'],
];

const place = { x: 50, width: 38, top: 13, bottom: 87 };

export const stickers = seals.map(([name, title, stone, layOut, words]) => {
  // Stones 7, 8 and 9 get red characters, the others a light cream.
  const tone = [7, 8, 9].includes(stone) ? red : '#fffaf0';
  // column is recognised by identity because it expects a place as its second argument, while the
  // other layouts take the tone there. A function that wraps column goes the second way and
  // supplies its own place.
  const drawn = layOut === column ? column(title, place, tone) : layOut(title, tone);
  // The stone comes first so that the characters are painted on top.
  return { name, title, words: `印章 ${words}`, drawing: stoneOf(stone) + drawn };
});
