/** Lettering for pictures, written with a brush: wishes for holidays, and moods in a few characters. */
import { circle, curl, petals } from '../elements/paths.mjs';
import { at, byHand, dot, hands, ink, letters, patch } from './hand.mjs';

const white = '#fff';
/**
 * Characters get a finer but weaker unevenness than the other drawings: points move by at most
 * half a unit, so that thin strokes stay readable.
 */
const look = { reach: 1, size: 0.06 };

/** Vertical text, with the first column on the right. */
export const columns = (lines, size, font = hands.brush, { gap = 1.15, step = 1, drop = 0.5 } = {}) =>
  lines
    .map((line, column) => [...line].map((one, row) => letters(one, 100 - column * size * gap, (row + 0.9) * size * step + column * drop * size, size, { font })).join(''))
    .join('');

/**
 * One horizontal line of text centred on x 50, the middle of the drawing.
 */
const row = (words, size, font = hands.brush, { y = 50, spacing = 0 } = {}) => letters(words, 50, y, size, { font, spacing });

/** Characters of different sizes at individual positions. */
const scattered = (places, font = hands.brush) => places.map(([one, x, y, size, turn = 0]) => at(x, y, letters(one, 0, size * 0.36, size, { font }), { turn })).join('');

/**
 * The x can be changed for text under a single column, because columns starts at x 100 and not in
 * the middle.
 */
const latin = (words, y, size = 13, x = 50) => letters(words, x, y, size, { font: hands.latin });
/**
 * The star measures 12 units from point to point, so size 1.3 makes it 15.6.
 */
const star = (x, y, size) => at(x, y, patch('M0 -6C0.8 -1.4 1.4 -0.8 6 0C1.4 0.8 0.8 1.4 0 6C-0.8 1.4 -1.4 0.8 -6 0C-1.4 -0.8 -0.8 -1.4 0 -6Z', white), { size });
/**
 * The spacing grows with the size, 2.625 units for the default of 7.5, so small captions look
 * equally wide at any size.
 */
const small = (words, y, size = 7.5) => letters(words, 50, y, size, { font: hands.song, spacing: size * 0.35 });

/**
 * A missing flip arrives as undefined, for which at uses its default of false.
 */
const cloud = (x, y, size, flip) =>
  at(x, y, ink('M-16 5H12M-9 5C-16 5 -15 -4 -8 -3C-6 -10 6 -9 6 -1', 1.6, white) + ink(curl([1, -1], 4.4, { from: 90, turns: 1.1 }), 1.4, white), { size, flip });
/**
 * The small circle is in the same even-odd path as the petals, so it needs no colour of its own.
 */
const blossom = (x, y, size) => at(x, y, patch(petals(5, 5.4, 4.4, { centre: [0, 0] }) + circle(1.5, [0, 0]), white), { size });
/**
 * The dots stand 4 units beyond the ends of the line, by default at 18 and 82.
 */
const rule = (y, from = 22, to = 78) => ink(`M${from} ${y}H${to}`, 1, white) + dot(from - 4, y, 1, white) + dot(to + 4, y, 1, white);
/**
 * The circle is left open like a brush stroke: it starts at (50, 4), runs round by the left and
 * ends at (62, 5). Characters go on top of it.
 */
const ring = ink('M50 4C22 3 3 22 4 50C5 78 24 97 51 96C79 95 97 76 96 49C95 26 80 9 62 5', 2.4, white);
/**
 * The filter is applied to the whole drawing at once, so characters and ornaments share the same
 * unevenness.
 */
const stage = (drawn) => byHand(drawn, look);

/**
 * The items are name, title, drawing and words. In the first one, columns puts 新年 at x 100 with
 * rows at 32.4 and 68.4, and 快乐 at x 58.6, lowered by 27 to 59.4 and 95.4. The blossom at (58, 16)
 * fills the space above the lowered column, so a change of size or drop means moving the ornament
 * too. The wedding sign is drawn as its left half around x 0 and flipped for the right half.
 */
const wishes = [
  ['new-year', '新年快乐', columns(['新年', '快乐'], 36, hands.brush, { drop: 0.75 }) + blossom(58, 16, 1.1), '春节 元旦'],
  ['spring-festival', '新春大吉', scattered([['新', 24, 24, 46, -4], ['春', 70, 28, 54, 3], ['大', 26, 70, 42, 3], ['吉', 70, 76, 44, -3]]) + cloud(50, 104, 1), '春节 新年'],
  ['fortune', '恭喜发财', row('恭喜发财', 32) + rule(62) + small('GONG XI FA CAI', 74), '春节 新年 红包'],
  ['fu', '福', ring + letters('福', 50, 74, 68, { font: hands.brush }), '春节 新年'],
  ['lanterns', '元宵快乐', columns(['元宵', '快乐'], 34, hands.running, { drop: 0.95 }) + at(60, 14, ink('M0 -9V-5M-7 -4H7M-7 10H7M0 11V17M-3 11V15M3 11V15', 1.6, white) + patch('M-6 -3H6C13 1 13 6 6 9H-6C-13 6 -13 1 -6 -3Z', white)), '灯节 汤圆'],
  ['qingming', '清明', columns(['清明'], 44, hands.running) + [...'梨花风起正清明'].map((one, index) => letters(one, 66, 16 + index * 11.5, 9, { font: hands.song })).join(''), '踏青 节气'],
  ['dragon-boat', '端午安康', columns(['端午', '安康'], 35, hands.brush, { drop: 0.8 }) + at(60, 14, ink('M0 -10L13 8C4 11.5 -4 11.5 -13 8ZM-8 2L9 4M-4 9.5L4 -4', 1.8, white)), '粽子 龙舟'],
  ['qixi', '七夕', columns(['七夕'], 46, hands.grass) + star(64, 18, 1.3) + star(58, 38, 0.7) + star(66, 92, 1), '情人节 爱情'],
  ['mid-autumn', '中秋团圆', ring + scattered([['中', 35, 33, 32], ['秋', 66, 33, 32], ['团', 35, 67, 32], ['圆', 66, 67, 32]]), '中秋节 月饼 月亮'],
  ['reunion', '人月两圆', columns(['人月', '两圆'], 36, hands.running, { drop: 0.5 }), '中秋节 月亮'],
  ['double-ninth', '重阳登高', columns(['重阳', '登高'], 35, hands.brush, { drop: 0.45 }), '重阳节 九月九'],
  ['national-day', '国庆快乐', row('国庆快乐', 32) + rule(62) + small('十月一日', 75), '国庆节 十一'],
  ['laba', '腊八', columns(['腊八'], 44, hands.brush), '腊八节 粥'],
  ['winter-solstice', '冬至安康', columns(['冬至', '安康'], 35, hands.running, { drop: 0.4 }), '冬至 饺子 节气'],
  ['birthday', '生日快乐', row('生日快乐', 33, hands.running) + latin('Happy Birthday', 70, 17), '祝福 蛋糕'],
  ['wedding', '囍', at(50, 50, ink('M-43 -40H-3M-23 -46V-28M-38 -28H-8M-37 -19H-9V-9H-37ZM-32 -3L-30 2M-14 -3L-16 2M-45 6H-1M-37 16H-9V36H-37Z', 5, white) + at(0, 0, ink('M-43 -40H-3M-23 -46V-28M-38 -28H-8M-37 -19H-9V-9H-37ZM-32 -3L-30 2M-14 -3L-16 2M-45 6H-1M-37 16H-9V36H-37Z', 5, white), { flip: true })), '结婚 婚礼 喜事'],
  ['hundred-years', '百年好合', columns(['百年', '好合'], 35, hands.brush), '结婚 婚礼'],
  ['as-you-wish', '万事胜意', columns(['万事', '胜意'], 36, hands.grass, { drop: 0.4 }), '祝福'],
  ['peace-every-year', '岁岁平安', scattered([['岁', 27, 24, 44, -3], ['岁', 66, 30, 36, 4], ['平', 30, 70, 38, 2], ['安', 72, 74, 46, -2]], hands.brush), '祝福 新年'],
  ['bright-future', '前程似锦', row('前程似锦', 32) + rule(62) + latin('bright future', 80, 15), '祝福 毕业'],
  ['good-morning', '早安', columns(['早安'], 42, hands.brush) + at(64, 20, dot(0, 0, 5, white) + ink('M0 -12V-8M0 8V12M-12 0H-8M8 0H12M-8 -8l2.6 2.6M5.4 5.4L8 8M8 -8L5.4 -5.4M-5.4 5.4L-8 8', 1.6, white)), '早上好 问候'],
  ['good-night', '晚安', columns(['晚安'], 42, hands.running) + at(64, 14, patch('M2 -10A11 11 0 1 0 11 5A9 9 0 0 1 2 -10Z', white)), '夜晚 月亮 问候'],
  ['thanks', '谢谢你', columns(['谢谢你'], 36, hands.running), '感谢'],
  ['cheer-up', '加油', scattered([['加', 28, 40, 56, -6], ['油', 76, 56, 50, 4]]) + ink('M8 82C34 74 66 74 98 84', 3, white), '努力 考试'],
];

/**
 * Same items as the wishes. Three characters in one column at size 36 have their last row at
 * 104.4, so the line below them is at 122. In tea-time the columns have four and three characters;
 * drop 1 lowers the shorter one by a whole row, and both end at 93.6.
 */
const moods = [
  ['listen-to-wind', '且听风吟', columns(['且听', '风吟'], 35, hands.running, { drop: 0.8 }), '风'],
  ['worth-it', '人间值得', columns(['人间', '值得'], 35, hands.brush, { drop: 0.4 }), '生活'],
  ['slowly', '慢慢来', columns(['慢慢来'], 36, hands.grass) + latin('take your time', 122, 11, 90), '生活'],
  ['quiet-years', '岁月静好', row('岁月静好', 32, hands.running) + rule(62) + latin('quiet days', 80, 15), '生活'],
  ['lucky-one', '小确幸', columns(['小确幸'], 36, hands.brush), '开心 日常'],
  ['toward-sun', '向阳而生', columns(['向阳', '而生'], 35, hands.brush), '阳光 努力'],
  ['like-a-song', '平淡如歌', columns(['平淡', '如歌'], 35, hands.grass, { drop: 0.6 }), '生活'],
  ['go-see-sea', '去看海', columns(['去看海'], 37, hands.running) + ink('M76 118q5 -5 10 0t10 0t10 0t10 0M84 126q5 -5 10 0t10 0t10 0', 1.8, white), '大海 旅行 夏天'],
  ['weekend', '周末愉快', row('周末愉快', 32, hands.brush) + latin('Happy weekend', 70, 16), '休息 星期六'],
  ['today-sunny', '今日晴', columns(['今日晴'], 36, hands.brush), '天气 太阳'],
  ['missing-you', '见字如面', columns(['见字', '如面'], 35, hands.running, { drop: 0.4 }), '想念 信'],
  ['long-time', '好久不见', columns(['好久', '不见'], 35, hands.grass, { drop: 0.4 }), '朋友 想念'],
  ['love-life', '热爱生活', row('热爱生活', 32, hands.brush) + latin('love life', 72, 18), '生活 日常'],
  ['tea-time', '偷得浮生半日闲', columns(['偷得浮生', '半日闲'], 24, hands.running, { drop: 1 }), '休息 茶 诗'],
  ['home', '回家', columns(['回家'], 42, hands.brush), '家 亲情'],
  ['flowers-bloom', '陌上花开', columns(['陌上', '花开'], 35, hands.running, { drop: 0.9 }) + blossom(60, 16, 1.1), '春天 花'],
  ['moon', '月', ring + letters('月', 50, 72, 60, { font: hands.running }), '月亮 夜晚'],
  ['mountain', '山', letters('山', 50, 66, 70, { font: hands.brush }) + small('MOUNTAIN', 82, 7), '风景 爬山'],
  ['sea', '海', letters('海', 50, 66, 70, { font: hands.running }) + small('SEA', 82, 7), '风景 大海'],
  ['wander', '漫游', columns(['漫游'], 42, hands.grass) + latin('wander', 102, 17, 100), '旅行'],
  ['photo-diary', '光影手记', columns(['光影', '手记'], 34, hands.brush, { drop: 0.5 }), '摄影 日记'],
  ['fine', '一切都好', row('一切都好', 32, hands.grass) + rule(60), '心情 平安'],
  ['eat-well', '好好吃饭', columns(['好好', '吃饭'], 35, hands.brush, { drop: 0.3 }), '美食 日常'],
  ['poetry', '诗和远方', columns(['诗和', '远方'], 35, hands.running, { drop: 0.7 }), '旅行 诗'],
];

/**
 * The height is 130 because long columns and the lines below them go past 100; the waves of
 * go-see-sea start as low as 126. The kind comes first in the words, so new-year gets '祝福 节日 文字 春节
 * 元旦'. The drawings are plain white and can all be tinted.
 */
const asStickers = (list, kind) =>
  list.map(([name, title, drawn, words]) => ({ name, title, words: `${kind} 文字 ${words}`, tint: true, height: 130, drawing: stage(drawn) }));

/**
 * The lists are exported separately, since each has its own leading words.
 */
export const wishStickers = asStickers(wishes, '祝福 节日');
export const moodStickers = asStickers(moods, '心情 短句');
