/**
 * Makes the sentence library of `chosen.txt`: each line gets its true author and source from the old books, and the
 * words under which people look for it. The books are the package "chinese-poetry", which nothing else needs:
 *
 *     npm install --prefix /tmp/books chinese-poetry
 *     node --import tsx scripts/sentences/make.ts /tmp/books/node_modules/chinese-poetry
 *
 * An asterisk in `chosen.txt` marks what everybody knows. Lines that no book has are named and left out.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

import { Converter } from 'opencc-js/t2cn';

import { readBooks, type Text } from './books';
import { topicsOf } from './topics';

const simplify = Converter({ from: 't', to: 'cn' });

/** Other forms of characters, which the old books have beside the usual ones. */
// prettier-ignore
const forms: Record<string, string> = {
  沈: '沉', 澹: '淡', 馀: '余', 翦: '剪', 埽: '扫', 著: '着', 祗: '只', 衹: '只', 渌: '绿', 苹: '蘋', 萍: '蘋', 阑: '栏', 尊: '樽',
  劒: '剑', 牎: '窗', 窻: '窗', 堦: '阶', 簷: '檐', 疎: '疏', 踈: '疏', 鴈: '雁', 谿: '溪', 邨: '村', 隄: '堤', 盃: '杯', 凭: '憑',
  裴: '徘', 回: '徊', 廻: '徊', 迴: '徊', 然: '燃', 惟: '唯', 维: '唯', 嫋: '袅', 裊: '袅', 它: '他', 莫: '暮', 知: '智', 后: '後',
};
const known = new Map<string, string>();

/** Only what is heard when the text is read, in one form. */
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
  /** How much of the line stands there. */
  share: number;
}

/** The text that has most of each line; of several that have the same, the one that readers speak of. */
function findAll(lines: string[], texts: Text[]): (Found | undefined)[] {
  const places = new Map<string, number[]>();
  const pieces = lines.map((line) => [...new Set(piecesOf(heard(line)))]);
  pieces.forEach((own, place) => own.forEach((piece) => places.set(piece, [...(places.get(piece) ?? []), place])));
  const found: (Found | undefined)[] = lines.map(() => undefined);
  for (const text of texts) {
    const counts = new Map<number, number>();
    const whole = heard(text.lines.join(''));
    const sizes = whole.length < 4 ? [] : piecesOf(whole);
    for (const piece of new Set(sizes))
      for (const place of places.get(piece) ?? []) counts.set(place, (counts.get(place) ?? 0) + 1);
    for (const [place, count] of counts) {
      const share = count / pieces[place].length + (text.about.length > 0 ? 0.15 : 0);
      if (share > (found[place]?.share ?? 0.5)) found[place] = { text, share };
    }
  }
  return found;
}

// prettier-ignore
const people: Record<string, string> = {
  后主煜: '李煜', 嗣主璟: '李璟', 南唐嗣主李璟: '李璟', 后唐庄宗: '李存勖', 太宗皇帝: '李世民', 明皇帝: '李隆基', 则天皇后: '武则天',
  僧贯休: '贯休', 张佑: '张祜', 葛长庚: '白玉蟾', 李易安: '李清照', 不详: '', 无名氏: '', 佚名: '',
};

// prettier-ignore
const usual: Record<string, string> = { 荅: '答', 浄: '净', 翦: '剪', 鬘: '蛮', 姪: '侄', 馀: '余', 鴈: '雁', 劒: '剑', 毬: '球', 襃: '褒', 𣲗: '湋', 徴: '徵' };

/** Songs have the name of their tune; of two names the second is the usual one, but for these. */
const firstNames = ['钗头凤', '青门引', '庆宫春', '庆春宫'];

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
};

/** Some titles tell a whole journey: these have a short name, the others go as far as their first stop, or say nothing. */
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
];

function shorten(title: string): string {
  const known = shortNames.find(([beginning]) => title.startsWith(beginning));
  if (known) return known[1];
  const stop =
    title.length > 14 ? title.replace(/^(.{4,12}?)[赠寄呈兼闻因怀作戏示见宴听雨题望送别].*?(·其.+)?$/, '$1$2') : title;
  return stop.length > 16 ? '' : stop;
}

/** "杂曲歌辞 出塞二首 一" as "出塞·其一". */
function nameOf(title: string): string {
  const name = simplify(title)
    .replace(/./gu, (character) => usual[character] ?? character)
    .replace(/^.{2,4}(歌辞|曲辞|谣辞) /, '')
    .replace(/[（(].*?[)）]|[“”]/g, '')
    .trim()
    .replace(/ ([一二三四五六七八九十]+)$/, '·其$1')
    .replace(/[一二三四五六七八九十百]+[首绝](?=·|\s|$)/g, '')
    .replace(/\s+/g, '·');
  const [tune, number = ''] = tuneOf(name).split(/(?=·其)/);
  return shorten((usualTitles[tune] ?? tune) + number);
}

interface Line {
  content: string;
  isFamous: boolean;
  /** Given where no book of the package has the line. */
  origin?: { author: string; source: string };
}

function readLine(written: string): Line {
  const [, star, content, author, source] = written.match(/^(\* )?(.*?)(?: ——(.*)《(.*)》)?$/)!;
  return { content, isFamous: star !== undefined, origin: source ? { author, source } : undefined };
}

/** Books of prose, where the package doesn't say so. */
const prose =
  /论语|道德经|周易|史记|荀子|诫子书|菜根谭|广录|热风|故乡|匆匆|呼兰河传|故都的秋|少年中国说|项脊轩志|爱莲说|湖心亭|承天寺|朱元思|警世|庄子|滕王阁序|陋室铭|桃花园序|朱自清/;

/** Books of how to live. */
const wisdom = /论语|孟子|大学|中庸|贤文|菜根谭|道德经|周易|荀子|庄子|诫子书|颜真卿|幽梦影/;

/** From 0: 2 is what everybody knows, 1 what is learnt at school. */
const renownOf = ({ isFamous }: Line, about: string[]) =>
  isFamous ? 2 : about.some((word) => /年级|小学|初中|高中|三百首|千家诗/.test(word)) ? 1 : 0;

const lines = readFileSync(join(__dirname, 'chosen.txt'), 'utf8').trim().split('\n').map(readLine);
const found = findAll(
  lines.map(({ content }) => content),
  readBooks(process.argv[2]),
);

const sentences = lines.flatMap((line, place) => {
  const { content, origin } = line;
  const { text, share = 0 } = found[place] ?? {};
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
  const about = origin ? [] : [text!.about].flat().map((word) => simplify(word));
  // What is said of a long poem needn't hold for each line.
  const isVerse = origin ? !prose.test(author + source) : text!.isVerse;
  const tags = topicsOf(content, text && text.lines.length <= 16 ? about : [], wisdom.test(author + source));
  return { content, author: people[author] ?? author, source, tags, renown: renownOf(line, about), isVerse };
});

const target = join(__dirname, '../../assets/service/sentences.json');
writeFileSync(target, `[\n${sentences.map((sentence) => JSON.stringify(sentence)).join(',\n')}\n]\n`);
console.log(`${sentences.length} sentences`);
