import { ink } from '../colours.mjs';
import { inscribe } from '../inscribe.mjs';
import { columns, letter, parch, seal } from '../writing.mjs';
import { studio, work } from './record.mjs';

/** Lines of equal length out of one text, as a scroll is written. */
const split = (text, rows) => text.match(new RegExp(`.{1,${rows}}`, 'gu'));

/**
 * A scroll filled with a text: the letters as large as `rows` to a column lets them be, then the signature and seals.
 */
function scroll(id, name, { text, rows, poet, hand = 'running', signature = '句齋書', margin = [0.07, 0.09], gap = 1.3, step = 1.12, dry = 0.7, free = 0.5, strength = 1, signSize = 0.5, about, size, paper = 'xuan', colour = ink, head = '墨趣', lines = null, ...leaf }) {
  return work(id, 'calligraphy', name, {
    ...about, author: `${poet} 文 · ${studio} 书`, size, paper, ...leaf,
    paint(sheet) {
      const { width, height } = sheet;
      const written = lines ?? split(text, rows);
      const most = Math.max(...written.map((line) => [...line].length));
      const big = Math.min((height * (1 - 2 * margin[1])) / (most * step), (width * (1 - 2 * margin[0])) / ((written.length + signSize * 1.2) * gap));
      const block = (written.length + signSize * 1.2) * big * gap;
      const right = (width + block) / 2 - (big * gap) / 2;
      const top = (height - most * big * step) / 2;
      columns(sheet, written, right, top, big, { hand, gap, step, dry, free, strength, colour, seed: sheet.seed, dip: 9 });
      const small = big * signSize;
      const signX = right - (written.length - 0.5) * big * gap - small * 0.75;
      const from = top + Math.max(0, most * big * step * 0.45);
      columns(sheet, [signature], signX, from, small, { hand: hand === 'seal' || hand === 'clerical' ? 'running' : hand, dry: 0.4, free, colour, seed: sheet.seed + 1 });
      const below = from + small * 1.1 * [...signature].length + small * 0.4;
      seal(sheet, '句', signX - small * 0.55, below, small * 1.1);
      seal(sheet, '得意', signX - small * 0.55, below + small * 1.45, small * 1.1, { raised: true, shape: 'tall' });
      if (head) seal(sheet, head, right + big * 0.5, top - small * 0.2, small * 1.2, { raised: true, shape: 'tall' });
    },
  });
}

/** A few large letters from right to left, as on a board over a door. */
function board(id, name, { words, hand = 'bold', size, paper, about, dry = 0.45, signature = '句齋', colour = ink, strength = 1 }) {
  return work(id, 'calligraphy', name, {
    ...about, size, paper,
    paint(sheet) {
      const { width, height, random } = sheet;
      const signs = [...words];
      const big = Math.min(height * 0.74, (width * 0.8) / signs.length);
      signs.forEach((sign, place) => {
        letter(sheet, hand, sign, width * 0.52 + ((signs.length - 1) / 2 - place) * big * 1.02, height * 0.5 + random.about(0, height * 0.02), big * random.between(0.98, 1.12), { turn: random.about(0, 0.03) });
        parch(sheet, dry * random.between(0.5, 1), sheet.seed + place);
        sheet.mottle(0.06, 0.1, 60).set(colour, strength);
      });
      inscribe(sheet, [signature], 0.055, 0.36, { size: 0.03, colour });
      seal(sheet, '清風', width * 0.945, height * 0.12, height * 0.1, { raised: true, shape: 'tall' });
    },
  });
}

export const calligraphy = [
  scroll('autumn-dusk', '山居秋暝', {
    text: '空山新雨後天氣晚來秋明月松間照清泉石上流竹喧歸浣女蓮動下漁舟隨意春芳歇王孫自可留', rows: 14, poet: '〔唐〕王维', hand: 'running', size: [900, 1900], paper: 'old',
    about: { material: '纸本墨书', tags: '书法 行书 唐诗 王维', explain: '行书立轴。王维《山居秋暝》全诗，墨由浓渐枯，蘸墨处自成节奏。' },
  }),
  scroll('quiet-night', '静夜思', {
    text: '牀前明月光疑是地上霜舉頭望明月低頭思故鄉', rows: 10, poet: '〔唐〕李白', hand: 'grass', size: [900, 1800], paper: 'xuan', dry: 0.9, free: 0.9,
    about: { material: '纸本墨书', tags: '书法 草书 唐诗 李白 月', explain: '草书两行，字形大小随意，枯笔处见速度。' },
  }),
  board('rest-in-quiet', '静观', { words: '靜觀', size: [1700, 850], paper: 'old', about: { material: '纸本墨书', tags: '书法 榜书 横幅', explain: '横幅榜书二字，取“万物静观皆自得”之意。' } }),
  scroll('red-cliff', '赤壁怀古', {
    text: '大江東去浪淘盡千古風流人物故壘西邊人道是三國周郎赤壁亂石穿空驚濤拍岸捲起千堆雪江山如畫一時多少豪傑', rows: 7, poet: '〔宋〕苏轼', hand: 'bold', size: [1700, 1150], paper: 'tea', dry: 0.8, free: 0.8, gap: 1.18, step: 1.02,
    about: { material: '纸本墨书', tags: '书法 行书 宋词 苏轼 横幅', explain: '横幅，《念奴娇·赤壁怀古》上阕。字有大小，行有疏密，如江流起伏。' },
  }),
  scroll('orchid-pavilion', '兰亭集序（节录）', {
    text: '永和九年歲在癸丑暮春之初會于會稽山陰之蘭亭修禊事也羣賢畢至少長咸集此地有崇山峻嶺茂林修竹又有清流激湍映帶左右引以爲流觴曲水列坐其次', rows: 9, poet: '〔晋〕王羲之', hand: 'running', size: [1900, 900], paper: 'old', dry: 0.3, free: 0.55, gap: 1.42, margin: [0.05, 0.1],
    about: { manner: '晋人行书', material: '纸本墨书', tags: '书法 行书 手卷 王羲之', explain: '节录《兰亭集序》开篇。以今日的行书字体写成，并非原帖。' },
  }),
  scroll('thatched-hut', '陋室铭', {
    text: '山不在高有仙則名水不在深有龍則靈斯是陋室惟吾德馨苔痕上階綠草色入簾青談笑有鴻儒往來無白丁可以調素琴閱金經', rows: 10, poet: '〔唐〕刘禹锡', hand: 'clerical', size: [1150, 1700], paper: 'jade', dry: 0.25, free: 0.15, gap: 1.35, step: 1.1,
    about: { material: '笺纸墨书', tags: '书法 隶意 唐文 刘禹锡', explain: '略带隶意，字距疏朗，写在淡绿笺纸上。' },
  }),
];
