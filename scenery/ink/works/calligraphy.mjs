/*
 * Builds the written works of the gallery as records whose `paint` runs later, on a sheet it is
 * given. The builders derive the size of the signs from the sheet and the text, except on fans,
 * where it is an option. Long texts are first cut into columns that run from right to left. Signs
 * go down either through `columns`, which takes the colour itself, or one by one through `letter`,
 * `parch` and `set`, in that order. Signature and seals come after the text because their places
 * are reckoned from it or from the space it leaves.
 */
import { cinnabar, gilt, ink } from '../colours.mjs';
import { inscribe } from '../inscribe.mjs';
import { onFan } from '../mount.mjs';
import { columns, letter, long, parch, seal } from '../writing.mjs';
import { studio, work } from './record.mjs';

/** Splits a text into columns of equal length. */
const split = (text, rows) => text.match(new RegExp(`.{1,${rows}}`, 'gu'));

/**
 * A scroll filled with a text. The characters are as large as `rows` per column allow; the signature and the seals
 * follow.
 */
function scroll(id, name, { text, rows, poet, hand = 'running', signature = '句齋書', margin = [0.07, 0.09], gap = 1.3, step = 1.12, dry = 0.7, free = 0.5, strength = 1, signSize = 0.5, about, size, paper = 'xuan', colour = ink, head = '墨趣', lines = null, ...leaf }) {
  // Options not named in the parameter list pass through `leaf` into the record. They come after
  // `size` and `paper` and can replace them, while `about` comes first and cannot replace the
  // author, the size or the paper.
  return work(id, 'calligraphy', name, {
    ...about, author: `${poet} 文 · ${studio} 书`, size, paper, ...leaf,
    paint(sheet) {
      const { width, height } = sheet;
      // Ready-made `lines` replace the split, for columns of unequal length. Otherwise the text
      // needs at least one sign, since `match` gives null for an empty one. Only the last column
      // can be shorter than `rows`, unless the text holds line breaks.
      const written = lines ?? split(text, rows);
      // Signs are counted by code point, as `split` cuts them. The longest real column counts, not
      // `rows`, so a text shorter than one full column still fills the height.
      const most = Math.max(...written.map((line) => [...line].length));
      // Takes the smaller of the fit by height and the fit by width, where the signature counts as
      // `signSize` × 1.2 of a column. For 'quiet-night', 900 × 1800 with two columns of ten, the
      // height gives 1476 / 11.2 ≈ 131.8 and the width 774 / 3.38 ≈ 229, so the signs measure
      // 131.8.
      const big = Math.min((height * (1 - 2 * margin[1])) / (most * step), (width * (1 - 2 * margin[0])) / ((written.length + signSize * 1.2) * gap));
      const block = (written.length + signSize * 1.2) * big * gap;
      // Text and signature are centred together, and this is the middle of the first column, half
      // a column inside the right edge of the block. In 'quiet-night' the block is about 445 wide,
      // so the column stands at 672.7 − 85.7 ≈ 587.
      const right = (width + block) / 2 - (big * gap) / 2;
      const top = (height - most * big * step) / 2;
      columns(sheet, written, right, top, big, { hand, gap, step, dry, free, strength, colour, seed: sheet.seed, dip: 9 });
      const small = big * signSize;
      // Goes to the left edge of the last column, then three quarters of a small sign further. In
      // 'quiet-night' that is 587 − 1.5 × 171.3 − 49.4 ≈ 281.
      const signX = right - (written.length - 0.5) * big * gap - small * 0.75;
      const from = top + Math.max(0, most * big * step * 0.45);
      // Seal and clerical texts are signed in the running hand, the others in their own. The
      // signature has a seed of its own, next to that of the text.
      columns(sheet, [signature], signX, from, small, { hand: hand === 'seal' || hand === 'clerical' ? 'running' : hand, dry: 0.4, free, colour, seed: sheet.seed + 1 });
      // Leaves 1.1 small signs for each character of the signature and 0.4 as a gap, so a longer
      // signature pushes both seals down.
      const below = from + small * 1.1 * [...signature].length + small * 0.4;
      // Moved left by half its size of 1.1 small signs, which centres it under the signature. The
      // second seal follows 1.45 small signs lower, so that it clears the first.
      seal(sheet, '句齋之印', signX - small * 0.55, below, small * 1.1);
      seal(sheet, '得意', signX - small * 0.55, below + small * 1.45, small * 1.1, { raised: true, shape: 'tall' });
      // Passing null for `head` leaves this seal out, as the single column of 'rivers-snow' does.
      if (head) seal(sheet, head, right + big * 0.5, top - small * 0.2, small * 1.2, { raised: true, shape: 'tall' });
    },
  });
}

/** A few large characters from right to left, as on a board above a door. */
function board(id, name, { words, hand = 'bold', size, paper, about, dry = 0.45, signature = '句齋', colour = ink, strength = 1 }) {
  return work(id, 'calligraphy', name, {
    ...about, size, paper,
    paint(sheet) {
      const { width, height, random } = sheet;
      const signs = [...words];
      // The signs may fill 74% of the height or share 80% of the width, whichever is smaller. Four
      // signs on 2100 × 760 get min(562.4, 420) = 420, while two on 1700 × 850 get min(629, 680) =
      // 629.
      const big = Math.min(height * 0.74, (width * 0.8) / signs.length);
      signs.forEach((sign, index) => {
        // Index 0 stands furthest right. Four signs of 420 run from 1092 + 642.6 ≈ 1735 down to
        // 449, and the centre at 52% instead of half leaves more room for the signature on the
        // left.
        letter(sheet, hand, sign, width * 0.52 + ((signs.length - 1) / 2 - index) * big * 1.02, height * 0.5 + random.about(0, height * 0.02), big * random.between(0.98, 1.12), { turn: random.about(0, 0.03) });
        // The seed moves on with the index, so neighbouring signs do not share one pattern of
        // dryness.
        parch(sheet, dry * 0.7 * random.between(0.5, 1), sheet.seed + index, big);
        // Coloured inside the loop, so a sign is finished before the next one is drawn and dried.
        sheet.mottle(0.06, 0.1, 60).set(colour, strength);
      });
      // The place and the size are shares of the sheet here, whereas `columns` takes pixels.
      inscribe(sheet, [signature], 0.055, 0.36, { size: 0.03, colour });
      const side = Math.min(width, height) * 0.09;
      seal(sheet, '清風', width * 0.955 - side, height * 0.1, side, { raised: true, shape: 'tall' });
    },
  });
}

/** A pair of narrow scrolls with matching lines. The first line hangs on the right. */
function couplet(id, name, { lines, hand = 'bold', size = [520, 2000], paper = 'xuan', about, dry = 0.5, colour = ink, poet, signature = '句齋書', silk = null }) {
  // The author is added only when there is a poet, because spreading an undefined value adds
  // nothing. The mount depends on `silk` in the same way.
  return work(id, 'calligraphy', name, {
    ...about, ...(poet && { author: `${poet} 文 · ${studio} 书` }),
    leaves: lines.map((line, index) => ({
      size, paper, ...(silk && { mount: [silk, [120, 34, 120, 34]] }),
      paint(sheet) {
        const { width, height } = sheet;
        const step = 1.12;
        // Worked out for each leaf by itself, so the two lines need equally many signs to match in
        // size. Seven signs on 520 × 2000 get min(343.2, 1720 / 7.84) ≈ 219.
        const big = Math.min(width * 0.66, (height * 0.86) / ([...line].length * step));
        columns(sheet, [line], width / 2, (height - long(line, big, step)) / 2, big, { hand, step, dry, free: 0.3, colour, seed: sheet.seed, dip: 6 });
        const small = big * 0.22;
        // The second line hangs on the left and ends the pair, so it carries the signature and the
        // name seal. The first gets the opening seal instead.
        if (index === 1) {
          columns(sheet, [signature], width * 0.13, height * 0.6, small, { colour, seed: sheet.seed });
          // The 3.8 small signs are a fixed allowance for a signature of three characters. A
          // longer one needs more, since nothing here measures it.
          seal(sheet, '句齋之印', width * 0.13 - small * 0.6, height * 0.6 + small * 3.8, small * 1.2);
        } else seal(sheet, '清風', width * 0.85, height * 0.06, small * 1.6, { raised: true, shape: 'tall' });
      },
    })),
  });
}

/** Writing on a folding fan, whose columns converge at the rivet. */
function fanText(id, name, { text, rows, hand = 'running', size = 74, poet, about, paper = 'xuan', colour = ink, signature = '句齋' }) {
  return work(id, 'calligraphy', name, {
    ...about, author: `${poet} 文 · ${studio} 书`, size: [1900, 931], paper, shape: 'fan',
    paint(sheet) {
      const { width, random } = sheet;
      const lines = split(text, rows);
      // Up to eight columns stand 0.17 apart. More are squeezed into a total of 1.5, so the ten
      // columns of 'fan-mooring' stand 0.15 apart.
      const gap = Math.min(0.17, 1.5 / lines.length);
      // Writes one column from the outer edge towards the rivet. Heights on the fan are shares of
      // its depth, so the step in pixels is divided by 0.292 × width: at size 74 on 1900 that is
      // 82.9 / 554.8 ≈ 0.15, and three signs stand at 0.86, 0.71 and 0.56.
      const write = (line, along, from, big) => [...line].forEach((sign, row) => {
        const [x, y, turn] = onFan(width, along, from - row * ((big * 1.12) / (0.292 * width)));
        // The turn from `onFan` sets the sign upright on its rib. The random part only loosens it
        // a little.
        letter(sheet, hand, sign, x, y, big * random.between(0.92, 1.1), { turn: turn + random.about(0, 0.02) });
        parch(sheet, 0.35 * random(), sheet.seed + row, big);
        sheet.set(colour);
      });
      // Centres the columns, then shifts them 0.05 to the right to make room for the signature.
      // Ten columns 0.15 apart run from 0.725 to −0.625.
      const first = ((lines.length - 1) / 2) * gap + 0.05;
      lines.forEach((line, column) => write(line, first - column * gap, 0.86, size));
      // One column past the text, drawn back by 0.15 of a gap. With ten columns this is 0.725 −
      // 1.5 + 0.0225 ≈ −0.75.
      const last = first - lines.length * gap + gap * 0.15;
      write(signature, last, 0.6, size * 0.6);
      const [x, y] = onFan(width, last, 0.6 - [...signature].length * 0.1);
      seal(sheet, '句齋之印', x - 19, y - 14, 40);
    },
  });
}

/** Ruled lines for the columns of letter paper. */
function ruled(sheet, { right, top, bottom, gap, count, colour = cinnabar, strength = 0.6, frame = true }) {
  // The loop includes `count`, because that many columns need one line more to close the last.
  for (let line = 0; line <= count; line++) sheet.stroke([[right - line * gap, top], [right - line * gap, bottom]], { width: 2.2, ink: strength, rough: 0.05 });
  if (frame) {
    // A thin frame lies on the outer lines themselves and a heavier one 9 pixels outside them.
    for (const [off, width] of [[0, 2.2], [9, 5]]) {
      const box = [[right + off, top - off], [right + off, bottom + off], [right - count * gap - off, bottom + off], [right - count * gap - off, top - off]];
      // The remainder by 4 joins the last corner to the first and closes the box.
      box.forEach((corner, at) => sheet.stroke([corner, box[(at + 1) % 4]], { width, ink: strength, rough: 0.05 }));
    }
  }
  // Colours the lines before `page` writes on them, so the text can take a colour of its own.
  sheet.set(colour);
}

/** Small writing in ruled columns with exactly aligned characters. */
function page(id, name, { text, rows, columns: count, hand = 'regular', size, paper, about, poet, colour = ink, lineColour = cinnabar, covering = false, margin = 0.09, signature = '句齋敬書' }) {
  return work(id, 'calligraphy', name, {
    ...about, author: `${poet} · ${studio} 书`, size, paper,
    paint(sheet) {
      // Has to be set before the lines are ruled. The work in gilt on indigo paper turns it on.
      sheet.covering = covering;
      const { width, height } = sheet;
      const gap = (width * (1 - 2 * margin)) / count;
      const [top, bottom] = [height * 0.1, height * 0.9];
      ruled(sheet, { right: width * (1 - margin), top, bottom, gap, count, colour: lineColour });
      // The text has to fit in `rows` × `columns`, as nothing cuts off what runs past the ruled
      // frame. In 'heart-sutra', 1500 × 1450, a row is (1160 − 20) / 12 = 95 high and a column
      // 1230 / 10 = 123 wide, so the signs measure min(105.8, 87.4) = 87.4.
      const row = (bottom - top - 20) / rows;
      const big = Math.min(gap * 0.86, row * 0.92);
      const lines = split(text, rows);
      // `columns` takes gap and step as multiples of the sign size. Dividing by `big` brings the
      // pitch back to exactly one ruled column and one row: 123 / 87.4 × 87.4 = 123.
      columns(sheet, lines, width * (1 - margin) - gap / 2, top + 12, big, { hand, gap: gap / big, step: row / big, free: 0.08, dry: 0.1, colour, seed: sheet.seed, dip: 16 });
      // Signs only if a column is left free. The 48 characters of 'thousand-characters' fill six
      // of its seven columns, and the signature goes down the middle of the seventh.
      if (lines.length < count) {
        const x = width * (1 - margin) - gap * (lines.length + 0.5);
        columns(sheet, [signature], x, bottom - row * 5.4, big * 0.72, { hand, colour, seed: 2 });
        seal(sheet, '句齋之印', x - big * 0.4, bottom - row * 1.5, big * 0.8);
      }
    },
  });
}

/**
 * The texts hold no punctuation or spaces, since `split` cuts by count and a mark would take the
 * place of a sign. `rows` can therefore follow the verse: 5 puts one line of
 * 'climbing-stork-tower' in each column, and 20 puts all of 'rivers-snow' in one.
 */
export const calligraphy = [
  scroll('autumn-dusk', '山居秋暝', {
    text: '空山新雨後天氣晚來秋明月松間照清泉石上流竹喧歸浣女蓮動下漁舟隨意春芳歇王孫自可留', rows: 14, poet: '〔唐〕王维', hand: 'running', size: [900, 1900], paper: 'old',
    about: { material: '纸本墨书', tags: '书法 行书 唐诗 王维', explain: '行书立轴。王维《山居秋暝》全诗，墨由浓渐枯，蘸墨处自成节奏。' },
  }),
  scroll('quiet-night', '静夜思', {
    text: '牀前明月光疑是地上霜舉頭望明月低頭思故鄉', rows: 10, poet: '〔唐〕李白', hand: 'grass', size: [900, 1800], paper: 'xuan', dry: 0.9, free: 0.9,
    about: { material: '纸本墨书', tags: '书法 草书 唐诗 李白 月', explain: '草书两行，字形大小随意，枯笔处见速度。' },
  }),
  board('rest-in-quiet', '静观', { words: '靜觀', hand: 'running', size: [1700, 850], paper: 'old', about: { material: '纸本墨书', tags: '书法 榜书 横幅', explain: '横幅榜书二字，取“万物静观皆自得”之意。' } }),
  scroll('red-cliff', '赤壁怀古', {
    text: '大江東去浪淘盡千古風流人物故壘西邊人道是三國周郎赤壁亂石穿空驚濤拍岸捲起千堆雪江山如畫一時多少豪傑', rows: 7, poet: '〔宋〕苏轼', hand: 'running', size: [1700, 1150], paper: 'tea', dry: 0.8, free: 0.8, gap: 1.18, step: 1.02,
    about: { material: '纸本墨书', tags: '书法 行书 宋词 苏轼 横幅', explain: '横幅，《念奴娇·赤壁怀古》上阕。字有大小，行有疏密，如江流起伏。' },
  }),
  scroll('orchid-pavilion', '兰亭集序（节录）', {
    text: '暮春之初會于會稽山陰之蘭亭修禊事也羣賢畢至少長咸集此地有崇山峻嶺茂林修竹又有清流激湍映帶左右引以爲流觴曲水列坐其次', rows: 9, poet: '〔晋〕王羲之', hand: 'running', size: [1350, 850], paper: 'old', dry: 0.3, free: 0.55, gap: 1.42, margin: [0.05, 0.1],
    about: { manner: '晋人行书', material: '纸本墨书', tags: '书法 行书 手卷 王羲之', explain: '节录《兰亭集序》。以今日的行书字体写成，并非原帖。' },
  }),
  scroll('thatched-hut', '陋室铭', {
    text: '山不在高有仙則名水不在深有龍則靈斯是陋室惟吾德馨苔痕上階綠草色入簾青談笑有鴻儒往來無白丁可以調素琴閱金經', rows: 10, poet: '〔唐〕刘禹锡', hand: 'clerical', size: [1150, 1700], paper: 'jade', dry: 0.25, free: 0.15, gap: 1.35, step: 1.1,
    about: { material: '笺纸墨书', tags: '书法 隶意 唐文 刘禹锡', explain: '略带隶意，字距疏朗，写在淡绿笺纸上。' },
  }),
  board('zen', '禅', { words: '禪', hand: 'grass', size: [1200, 1200], paper: 'xuan', dry: 0.7, about: { material: '纸本墨书', tags: '书法 禅 一字 草书', explain: '一字。笔走到干处不再蘸墨。' } }),
  board('tea-and-zen', '茶禅一味', { words: '茶禪一味', hand: 'running', size: [2100, 760], paper: 'tea', dry: 0.6, about: { material: '纸本墨书', tags: '书法 茶 禅 横幅', explain: '茶席上方的一条横幅。' } }),
  board('clear-wind', '清风徐来', { words: '清風徐來', hand: 'bold', size: [2100, 760], paper: 'sky', dry: 0.55, about: { material: '笺纸墨书', tags: '书法 横幅 苏轼 赤壁赋', explain: '出自《赤壁赋》：清风徐来，水波不兴。' } }),
  board('dream', '梦', { words: '夢', hand: 'wild', size: [1100, 1300], paper: 'old', dry: 0.6, about: { material: '纸本墨书', tags: '书法 一字 草书 梦', explain: '草书一字，首尾相连。' } }),
  board('good-as-water', '上善若水', { words: '上善若水', hand: 'clerical', size: [2100, 760], paper: 'old', dry: 0.3, about: { material: '纸本墨书', tags: '书法 老子 横幅 隶意', explain: '《老子》第八章。略带隶意，笔画平正如水。' } }),
  work('fortune', 'calligraphy', '福', {
    material: '洒金朱笺墨书', tags: '福 春节 新年 斗方 吉祥', explain: '洒金红斗方，岁末贴在门上。', size: [1200, 1200], paper: 'vermilion',
    paint(sheet) {
      const { width, height } = sheet;
      letter(sheet, 'plump', '福', width / 2, height * 0.5, width * 0.82, { turn: -0.02 });
      parch(sheet, 0.28, 12, 600);
      // Finishes the character before the frame is drawn, so that the frame can have another
      // colour.
      sheet.set([0.05, 0.04, 0.04], 1, { opaque: true });
      // Two nested frames 16 pixels apart, the outer one heavy and the inner one fine.
      for (const inset of [40, 56]) {
        const box = [[inset, inset], [width - inset, inset], [width - inset, height - inset], [inset, height - inset]];
        box.forEach((corner, at) => sheet.stroke([corner, box[(at + 1) % 4]], { width: inset === 40 ? 7 : 2.5, ink: 0.9, rough: 0.08 }));
      }
      sheet.set([1.2, 4.2, 3], 0.85, { opaque: true });
    },
  }),
  couplet('spring-couplet', '春联', { lines: ['天增岁月人增寿', '春满乾坤福满门'], hand: 'plump', paper: 'vermilion', colour: [0.05, 0.04, 0.04], about: { material: '洒金朱笺墨书', tags: '春联 新年 春节 对联 吉祥', explain: '传统春联，两开。上联在右。' } }),
  couplet('books-and-roads', '行万里路', { lines: ['讀萬卷書', '行萬里路'], hand: 'running', size: [480, 1500], paper: 'old', silk: 'blue', dry: 0.7, about: { material: '纸本墨书', tags: '对联 读书 励志 行书', explain: '四言短联，蓝绫装裱。' } }),
  couplet('sea-of-tolerance', '海纳百川', { lines: ['海納百川有容乃大', '壁立千仞無欲則剛'], hand: 'regular', paper: 'xuan', silk: 'sand', poet: '〔清〕林则徐', about: { material: '纸本墨书', tags: '对联 励志 林则徐', explain: '八言联，两开。' } }),
  couplet('plum-and-snow', '梅雪争春', { lines: ['梅須遜雪三分白', '雪却輸梅一段香'], hand: 'quick', paper: 'rose', silk: 'plum', poet: '〔宋〕卢梅坡', about: { material: '洒金笺墨书', tags: '对联 梅 雪 冬 宋诗', explain: '《雪梅》后二句，写在洒金粉笺上。' } }),
  scroll('drink-up', '将进酒（节录）', { text: '君不見黃河之水天上來奔流到海不復回君不見高堂明鏡悲白髮朝如青絲暮成雪人生得意須盡歡莫使金樽空對月', rows: 12, poet: '〔唐〕李白', hand: 'wild', size: [1150, 1900], paper: 'xuan', dry: 0.95, free: 1, gap: 1.12, step: 0.98, about: { material: '纸本墨书', tags: '书法 狂草 唐诗 李白 酒', explain: '狂草，行气如奔流，枯笔多在得意处。' } }),
  scroll('water-melody', '水调歌头（上阕）', { text: '明月幾時有把酒問青天不知天上宮闕今夕是何年我欲乘風歸去又恐瓊樓玉宇高處不勝寒起舞弄清影何似在人間', rows: 10, poet: '〔宋〕苏轼', hand: 'plump', size: [1200, 1700], paper: 'sky', dry: 0.5, free: 0.5, about: { material: '笺纸墨书', tags: '书法 楷书 宋词 苏轼 中秋 月', explain: '中秋词之冠。字形丰腴，写在月白笺上。' } }),
  scroll('bamboo-retreat', '竹里馆', { text: '獨坐幽篁裏彈琴復長嘯深林人不知明月來相照', rows: 5, poet: '〔唐〕王维', hand: 'quick', size: [1250, 1250], paper: 'jade', dry: 0.7, free: 0.6, about: { material: '笺纸墨书', tags: '书法 行草 唐诗 王维 竹 月', explain: '斗方小幅，四行二十字。' } }),
  scroll('climbing-stork-tower', '登鹳雀楼', { text: '白日依山盡黃河入海流欲窮千里目更上一層樓', rows: 5, poet: '〔唐〕王之涣', hand: 'regular', size: [1250, 1250], paper: 'tea', dry: 0.6, free: 0.4, about: { material: '纸本墨书', tags: '书法 行楷 唐诗 励志', explain: '斗方，一行一句。' } }),
  scroll('seal-verse', '关雎', { text: '關關雎鳩在河之洲窈窕淑女君子好逑', rows: 4, poet: '《诗经》', hand: 'seal', size: [1100, 1500], paper: 'ancient', dry: 0.15, free: 0.04, gap: 1.3, step: 1.28, about: { material: '纸本墨书', tags: '书法 篆意 诗经 爱情', explain: '线条匀圆，取印章文字的意味。' } }),
  scroll('plum-song', '卜算子·咏梅', { text: '驛外斷橋邊寂寞開無主已是黃昏獨自愁更著風和雨無意苦爭春一任羣芳妒零落成泥碾作塵只有香如故', rows: 11, poet: '〔宋〕陆游', hand: 'running', size: [1000, 1750], paper: 'rose', dry: 0.6, about: { material: '洒金笺墨书', tags: '书法 行书 宋词 陆游 梅', explain: '全词一气写成。' } }),
  scroll('rivers-snow', '江雪', { text: '千山鳥飛絶萬徑人蹤滅孤舟蓑笠翁獨釣寒江雪', rows: 20, poet: '〔唐〕柳宗元', hand: 'grass', size: [560, 2100], paper: 'old', dry: 0.8, free: 0.7, signSize: 0.4, head: null, margin: [0.12, 0.05], about: { material: '纸本墨书', tags: '书法 草书 条幅 唐诗 冬 雪', explain: '一行到底，如一竿垂钓。' } }),
  scroll('southern-mountain', '饮酒·其五', { text: '結廬在人境而無車馬喧問君何能爾心遠地自偏採菊東籬下悠然見南山山氣日夕佳飛鳥相與還此中有眞意欲辨已忘言', rows: 6, poet: '〔晋〕陶渊明', hand: 'running', size: [1550, 800], paper: 'jade', dry: 0.5, gap: 1.4, margin: [0.05, 0.1], about: { material: '笺纸墨书', tags: '书法 行书 手卷 陶渊明 菊', explain: '手卷横写，行距疏朗。' } }),
  fanText('fan-mooring', '枫桥夜泊', { text: '月落烏啼霜滿天江楓漁火對愁眠姑蘇城外寒山寺夜半鐘聲到客船', rows: 3, poet: '〔唐〕张继', about: { material: '泥金扇面墨书', tags: '书法 扇面 唐诗 夜 钟声', explain: '折扇面，字随扇骨展开。' }, paper: 'goldLeaf' }),
  fanText('fan-spring-dawn', '春晓', { text: '春眠不覺曉處處聞啼鳥夜來風雨聲花落知多少', rows: 2, size: 96, hand: 'regular', poet: '〔唐〕孟浩然', about: { material: '扇面墨书', tags: '书法 扇面 唐诗 春', explain: '两字一行，绕扇一周。' } }),
  page('heart-sutra', '般若波罗蜜多心经', {
    text: '觀自在菩薩行深般若波羅蜜多時照見五蘊皆空度一切苦厄舍利子色不異空空不異色色即是空空即是色受想行識亦復如是舍利子是諸法空相不生不滅不垢不淨不增不減是故空中無色無受想行識無眼耳鼻舌身意無色聲香味觸法無眼界乃至無意識界', rows: 12, columns: 10, hand: 'regular', size: [1500, 1450], paper: 'indigoPaper', covering: true, colour: gilt, lineColour: gilt, poet: '〔唐〕玄奘 译',
    about: { material: '磁青纸泥金', tags: '书法 小楷 心经 泥金 佛', explain: '磁青纸泥金小楷，节录《心经》前半。' },
  }),
  page('letter-home', '诫子书', {
    text: '夫君子之行靜以修身儉以養德非淡泊無以明志非寧靜無以致遠夫學須靜也才須學也非學無以廣才非志無以成學', rows: 10, columns: 7, hand: 'running', size: [1150, 1500], paper: 'old', poet: '〔三国〕诸葛亮 文',
    about: { material: '朱丝栏笺纸墨书', tags: '书法 行书 信笺 家训 励志', explain: '朱丝栏八行笺，节录《诫子书》。' },
  }),
  page('thousand-characters', '千字文（起首）', {
    text: '天地玄黃宇宙洪荒日月盈昃辰宿列張寒來暑往秋收冬藏閏餘成歲律呂調陽雲騰致雨露結爲霜金生麗水玉出崑岡', rows: 8, columns: 7, hand: 'plump', size: [1200, 1400], paper: 'tea', lineColour: [0.3, 0.28, 0.26], poet: '〔南朝〕周兴嗣 文',
    about: { material: '乌丝栏纸本墨书', tags: '书法 楷书 千字文 习字', explain: '乌丝栏楷书，习字之始。' },
  }),
];
