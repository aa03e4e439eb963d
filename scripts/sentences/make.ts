/**
 * Generates the sentence library from `chosen.txt`. It looks up the author and source of each line in classical texts
 * and adds search terms. The texts come from the package "chinese-poetry", which nothing else needs:
 *
 *     npm install --prefix /tmp/books chinese-poetry
 *     node --import tsx scripts/sentences/make.ts /tmp/books/node_modules/chinese-poetry
 *
 * An asterisk in `chosen.txt` marks very well-known lines. The text after an arrow is the version before a correction,
 * so that users who saved that version keep their favourite. Lines that aren't found in any text are listed and left
 * out.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

import { Converter } from 'opencc-js/t2cn';

import { readBooks, type Text } from './books';
import { topicsOf } from './topics';

const simplify = Converter({ from: 't', to: 'cn' });

/** Variant characters in old editions, and their usual forms. */
// prettier-ignore
const forms: Record<string, string> = {
  沈: '沉', 澹: '淡', 馀: '余', 翦: '剪', 埽: '扫', 著: '着', 祗: '只', 衹: '只', 渌: '绿', 苹: '蘋', 萍: '蘋', 阑: '栏', 尊: '樽',
  劒: '剑', 牎: '窗', 窻: '窗', 堦: '阶', 簷: '檐', 疎: '疏', 踈: '疏', 鴈: '雁', 谿: '溪', 邨: '村', 隄: '堤', 盃: '杯', 凭: '憑',
  裴: '徘', 回: '徊', 廻: '徊', 迴: '徊', 然: '燃', 惟: '唯', 维: '唯', 嫋: '袅', 裊: '袅', 它: '他', 莫: '暮', 知: '智', 后: '後',
};
const known = new Map<string, string>();

const books = readBooks(process.argv[2]);
/** Many songs share a tune and are only distinguished by a number, which is left out. */
const tunes = new Set(books.filter(({ isSong }) => isSong).map(({ source }) => simplify(source)));

/** Normalises a text for comparison: only the characters, without punctuation and variants. */
function heard(text: string): string {
  let result = '';
  for (const character of text) {
    let plain = known.get(character);
    if (plain === undefined) {
      const simple = simplify(character);
      plain = /\p{Script=Han}/u.test(simple) ? (forms[simple] ?? simple) : '';
      known.set(character, plain);
    }
    result += plain;
  }
  return result;
}

const piecesOf = (text: string, size = 4) =>
  text.length <= size ? [text] : Array.from({ length: text.length - size + 1 }, (_, at) => text.slice(at, at + size));

interface Found {
  text: Text;
  /** The fraction of the line that was found in the text. */
  share: number;
}

/** Finds the text that contains most of each line. If several texts match equally, the best-known one wins. */
function findAll(lines: string[], texts: Text[]): (Found | undefined)[] {
  const linesWith = new Map<string, number[]>();
  const pieces = lines.map((line) => [...new Set(piecesOf(heard(line)))]);
  pieces.forEach((own, index) =>
    own.forEach((piece) => linesWith.set(piece, [...(linesWith.get(piece) ?? []), index])),
  );
  const found: (Found | undefined)[] = lines.map(() => undefined);
  for (const text of texts) {
    const counts = new Map<number, number>();
    const whole = heard(text.lines.join(''));
    const sizes = whole.length < 4 ? [] : piecesOf(whole);
    for (const piece of new Set(sizes))
      for (const index of linesWith.get(piece) ?? []) counts.set(index, (counts.get(index) ?? 0) + 1);
    for (const [index, count] of counts) {
      const share = count / pieces[index].length + (text.about.length > 0 ? 0.15 : 0);
      if (share > (found[index]?.share ?? 0.5)) found[index] = { text, share };
    }
  }
  return found;
}

// prettier-ignore
const people: Record<string, string> = {
  后主煜: '李煜', 嗣主璟: '李璟', 南唐嗣主李璟: '李璟', 后唐庄宗: '李存勖', 太宗皇帝: '李世民', 明皇帝: '李隆基', 则天皇后: '武则天',
  僧贯休: '贯休', 张佑: '张祜', 葛长庚: '白玉蟾', 李易安: '李清照', 释处默: '处默', 不详: '', 无名氏: '', 佚名: '',
};

// prettier-ignore
const usual: Record<string, string> = {
  荅: '答', 浄: '净', 翦: '剪', 鬘: '蛮', 姪: '侄', 馀: '余', 鴈: '雁', 劒: '剑', 毬: '球', 襃: '褒', 𣲗: '湋', 徴: '徵',
  隠: '隐', 詶: '酬', 疎: '疏', 蘂: '蕊', 䜩: '宴', 鄥: '邬',
};

/** Songs are named after their tune. If a tune has two names, the second one is usual, except for these. */
const firstNames = ['钗头凤', '青门引', '庆宫春', '庆春宫', '芳草渡', '上林春'];

function tuneOf(names: string): string {
  const [first, second = first] = names.replace(/^(越调|双调|正[宫官]|仙吕|中吕|南吕)・/, '').split('・');
  return firstNames.includes(first) ? first : second;
}

const usualTitles: Record<string, string> = {
  琵琶引: '琵琶行',
  钱唐湖春行: '钱塘湖春行',
  常娥: '嫦娥',
  食荔支: '惠州一绝',
  天净沙秋思: '天净沙·秋思',
  江神子: '江城子',
  祝英台令: '祝英台近',
  菩萨蛮令: '菩萨蛮',
  菩萨蛮引: '菩萨蛮',
  前赤壁赋: '赤壁赋',
  春夜宴桃李园序: '春夜宴从弟桃花园序',
  望庐山瀑布水: '望庐山瀑布',
  江畔独步寻花七绝句: '江畔独步寻花',
  和张仆射塞下曲: '塞下曲',
  子夜四时歌: '子夜吴歌',
  晓出净慈送林子方: '晓出净慈寺送林子方',
  奉赠韦左丞二十二韵: '奉赠韦左丞丈二十二韵',
  淮上喜会梁川故人: '淮上喜会梁州故人',
  与高适薛据慈恩寺浮图: '与高适薛据登慈恩寺浮图',
  秋登宣城谢眺北楼: '秋登宣城谢朓北楼',
  在岳咏蝉: '在狱咏蝉',
  真玉堂作: '直玉堂作',
  立春日禊亭偶成: '立春偶成',
  江楼有感: '江楼感旧',
  人娇: '殢人娇',
  大: '大酺',
  一落萦: '一落索',
  红林擒近: '红林檎近',
  琐寒窗: '琐窗寒',
  秋典: '秋兴',
  河南王慰西斋: '河南王尉西斋',
  九日杨奉化会白水崔明府: '九日杨奉先会白水崔明府',
  宿骆氏亭寄怀崔雍衮: '宿骆氏亭寄怀崔雍崔衮',
  居洛初夏作: '客中初夏',
  失调名: '',
};

/**
 * Some titles describe a whole journey. These get a short title; the others are cut after the first stop or left out.
 */
const shortNames: [beginning: string, name: string][] = [
  ['予顷从穰下', '书河上亭壁'],
  ['正月二十日往岐亭', '正月二十日往岐亭'],
  ['奉和圣制从蓬莱', '雨中春望应制'],
  ['侍从宜春苑', '侍从宜春苑听新莺'],
  ['经乱离后', '忆旧游书怀'],
  ['泾溪南蓝山下', '泾溪南蓝山下'],
  ['自金陵溯流', '自金陵溯流玩月'],
  ['寻鲁城北范居士', '寻鲁城北范居士'],
  ['陪族叔刑部侍郎', '陪族叔游洞庭'],
  ['江楼晚眺', '江楼晚眺'],
  ['莫春浐水', '暮春浐水送别'],
  ['秋日鲁郡', '秋日鲁郡尧祠亭上宴别'],
  ['河阳秋夕', '河阳秋夕梦与永叔游嵩'],
  ['奉和观察郎中', '奉和观察郎中春暮忆花言怀'],
  ['吴子野', '吴子野绝粒不睡'],
];

function shorten(title: string): string {
  const known = shortNames.find(([beginning]) => title.startsWith(beginning));
  if (known) return known[1];
  const stop =
    title.length > 14 ? title.replace(/^(.{4,12}?)[赠寄呈兼闻因怀作戏示见宴听雨题望送别].*?(·其.+)?$/, '$1$2') : title;
  return stop.length > 16 ? '' : stop;
}

/** Converts "一三" to "十三". */
const tens = (_: string, ten: string, one: string) => `${ten.replace('一', '')}十${one.replace('○', '')}`;

/** Converts "杂曲歌辞 出塞二首 一" to "出塞·其一". */
function nameOf(title: string): string {
  const name = simplify(title)
    .replace(/./gu, (character) => usual[character] ?? character)
    .replace(/^.{2,4}(歌辞|曲辞|谣辞) /, '')
    .replace(/[（(][^（()）]*[)）]|[“”]/g, '')
    .trim()
    .replace(/ ([一二三四五六七八九十]+)$/, '·其$1')
    .replace(/(?<![一二三四五六七八九十百])[一二三四五六七八九十百]+[首绝](?=·|\s|$)/g, '')
    .replace(/\s+/g, '·')
    .replace(/^(辋川集|皇甫岳云溪杂题|金陵五题|游城南|阳关词)·/, '')
    .replace(/(?<=·其)([一二三四五六七八九])([○一二三四五六七八九])$/, tens);
  const [tune, number = ''] = tuneOf(name).split(/(?=·其)/);
  return shorten((usualTitles[tune] ?? tune) + (tunes.has(tune) ? '' : number));
}

interface Line {
  content: string;
  isFamous: boolean;
  /**
   * The author and source of the line. Only set if the line isn't in the package, or if the package names the wrong
   * author.
   */
  origin?: { author: string; source: string };
  earlier?: string;
}

function readLine(written: string): Line {
  const [, star, content, author, source, earlier] = written.match(
    /^(\* )?(.*?)(?: ——([^《]*)《(.*)》)?(?: ← (.*))?$/,
  )!;
  return {
    content,
    isFamous: star !== undefined,
    origin: source === undefined ? undefined : { author, source },
    earlier,
  };
}

/** Matches the authors and sources of prose that the package doesn't mark as such. */
const prose =
  /论语|道德经|周易|史记|荀子|诫子书|菜根谭|广录|热风|故乡|匆匆|呼兰河传|故都的秋|少年中国说|项脊轩志|爱莲说|湖心亭|承天寺|朱元思|警世|庄子|滕王阁序|陋室铭|桃花园序|朱自清/;

/** Matches the titles of philosophical texts. */
const wisdom = /论语|孟子|大学|中庸|贤文|菜根谭|道德经|周易|荀子|庄子|诫子书|颜真卿|幽梦影/;

/** How well-known a line is: 2 for everybody, 1 if it is taught at school, otherwise 0. */
const renownOf = ({ isFamous }: Line, about: string[]) =>
  isFamous ? 2 : about.some((word) => /年级|小学|初中|高中|三百首|千家诗/.test(word)) ? 1 : 0;

const lines = readFileSync(join(__dirname, 'chosen.txt'), 'utf8').trim().split('\n').map(readLine);
const found = findAll(
  lines.map(({ content }) => content),
  books,
);

const sentences = lines.flatMap((line, index) => {
  const { content, origin, earlier } = line;
  const { text, share = 0 } = found[index] ?? {};
  if (!text && !origin) {
    console.log(`Not found: ${content}`);
    return [];
  }
  const { author, source } = origin ?? {
    author: simplify(text!.author)
      .trim()
      .replace(/./gu, (character) => usual[character] ?? character),
    source: nameOf(text!.source),
  };
  if (!origin && share < 0.85) console.log(`Reads otherwise in ${source}: ${content}`);
  const about = origin && share < 1 ? [] : [text!.about].flat().map((word) => simplify(word));
  // The keywords of a long poem may not apply to each of its lines.
  const isVerse = origin ? !prose.test(author + source) : text!.isVerse;
  const tags = topicsOf(content, text && text.lines.length <= 16 ? about : [], wisdom.test(author + source));
  return { content, author: people[author] ?? author, source, tags, renown: renownOf(line, about), isVerse, earlier };
});

const target = join(__dirname, '../../assets/service/sentences.json');
const staying = new Set(sentences.flatMap(({ content, earlier }) => [content, earlier]));
for (const { content } of JSON.parse(readFileSync(target, 'utf8')) as Line[])
  if (!staying.has(content)) console.log(`No longer in the library: ${content}`);
writeFileSync(target, `[\n${sentences.map((sentence) => JSON.stringify(sentence)).join(',\n')}\n]\n`);
console.log(`${sentences.length} sentences`);
