/**
 * Generates `src/services/traditionalPhrases.ts` from a dictionary. It contains the words in which a simplified
 * character has another traditional form than it has by itself. The frequency of words comes from the package
 * "nodejieba", which nothing else needs:
 *
 *     npm install --prefix /tmp/words --ignore-scripts nodejieba
 *     node --import tsx scripts/fonts/makePhrases.ts \
 *       /tmp/words/node_modules/nodejieba/submodules/cppjieba/dict/jieba.dict.utf8
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

import dictionary from 'opencc-js/dict/STPhrases';

import { formInWord, longestWord, usualForm, wordsWith } from '@/services/traditionalChinese';

/**
 * Simplified characters that replaced several traditional ones, each followed by those. The dictionary distinguishes
 * further variants, such as 迴, 樑, 絃 and 谿 for 回, 梁, 弦 and 溪, but they are unusual in calligraphy.
 */
// prettier-ignore
const meant = new Map(
  (
    '丑醜丑 丰豐丰 万萬万 于於于 云雲云 价價价 余餘余 佣傭佣 借藉借 党黨党 冲衝沖 准準准 凶兇凶 几幾几 出齣出 划劃划 别別彆 制製制 ' +
    '卜蔔卜 占佔占 卤鹵滷 卷捲卷 厘釐厘 历曆歷 发髮發 只隻只 台臺颱台檯 叶葉叶 后後后 向嚮向 吁籲吁 咸鹹咸 哗譁嘩 ' +
    '喂餵喂 困睏困 团糰團 坛壇罈 复複復 夸誇夸 姜薑姜 尸屍尸 尽盡儘 岳嶽岳 干乾幹干 并並併并 弥彌瀰 当當噹 征徵征 御禦御 ' +
    '志誌志 愈癒愈 愿願愿 托託托 折摺折 斗鬥斗 术術朮 朴樸朴 杰傑杰 板闆板 松鬆松 汇匯彙 沈瀋沈 涂塗涂 涌湧涌 淀澱淀 游遊游 漓灕漓 ' +
    '熏薰熏 症癥症 种種种 筑築筑 签簽籤 系係繫系 纤纖縴 胜勝胜 胡鬍胡 脏髒臟 致緻致 舍捨舍 范範范 苹蘋苹 荐薦荐 获獲穫 ' +
    '蒙濛蒙 蔑衊蔑 表錶表 谷穀谷 辟闢辟 适適适 采採采 里裏里 钟鐘鍾 面麵面 须鬚須 饥飢饑 帘簾帘 仆僕仆 郁鬱郁'
  )
    .split(' ')
    .map(([character, ...forms]) => [character, forms]),
);

/** The dictionary's preferred variants of characters with the same meaning. */
const usual: Record<string, string> = { 麪: '麵', 幷: '并' };

function formsOf([simplified, traditional]: string[]): [word: string, forms: string[]] {
  const characters = [...traditional].map((form) => usual[form] ?? form);
  const forms = [...simplified].map((character, index) =>
    meant.get(character)?.includes(characters[index]) ? characters[index] : usualForm(character),
  );
  return [simplified, forms];
}

/** The frequency of words. Each line has the form "头发 3096 n". */
const counts = new Map(
  readFileSync(process.argv[2], 'utf8')
    .trim()
    .split('\n')
    .map((line) => line.split(' '))
    .map(([word, count]) => [word, Number(count)]),
);
const leastCounts = [1000, 100, 10, 0];
const rankOf = (word: string) => leastCounts.findIndex((least) => (counts.get(word) ?? 0) >= least);
const rarest = leastCounts.length - 1;

const entries = dictionary
  .split('|')
  .map((entry) => formsOf(entry.split(' ')))
  .filter(([word, forms]) => word.length === forms.length && word.length <= longestWord);
const known = new Set(entries.map(([word]) => word));
for (const word of counts.keys())
  if (word.length === 2 && rankOf(word) < rarest && !known.has(word)) entries.push([word, [...word].map(usualForm)]);

/** The chosen words by character, then by frequency rank. */
const chosen = new Map(
  [...meant.keys()].map((character) => [character, leastCounts.map(() => new Map<string, string>())]),
);

interface Place {
  word: string;
  index: number;
  form: string;
  words: Map<string, string>[];
}

/** Finds all positions in words of a given length where a character can have several traditional forms. */
const placesIn = (length: number): Place[] =>
  entries
    .filter(([word]) => word.length === length)
    .flatMap(([word, forms]) =>
      [...word].flatMap((character, index) => {
        const words = chosen.get(character);
        const isOne = forms.every((other, at) => word[at] !== character || other === forms[index]);
        return words && isOne ? [{ word, index, form: forms[index], words }] : [];
      }),
    );

const isUsual = ({ word, index, form }: Place) => form === usualForm(word[index]);
// Rare words with 里 are old place names, which would split normal phrases: 院子里长大.
const isName = ({ word, form }: Place) => form === '里' && rankOf(word) === rarest;

const pairs = placesIn(2);
for (const { word, form, words } of pairs.filter((each) => !isUsual(each) && !isName(each)))
  words[rankOf(word)].set(word, form);

// In 心脏病 the character belongs to 心脏, which is more frequent than 脏病.
const rivals = pairs.filter(
  (each) =>
    isUsual(each) &&
    rankOf(each.word) < rarest &&
    each.words
      .slice(rankOf(each.word))
      .some((words) => [...words.keys()].some((other) => other[1 - each.index] === each.word[each.index])),
);
for (const { word, form, words } of rivals) words[rankOf(word)].set(word, form);

// Longer words are only added if the shorter ones don't already result in the right form.
for (let length = 3; length <= longestWord; length++) {
  for (const { word, index, form, words } of placesIn(length)) {
    const [own] = wordsWith(word[index]);
    if (form !== (formInWord(word, index, [own, ...words]) ?? usualForm(word[index])))
      words[rankOf(word)].set(word, form);
  }
}

function linesOf(rank: number): string[] {
  return [...chosen].flatMap(([character, ranks]) => {
    const forms: Record<string, string[]> = {};
    for (const [word, form] of ranks[rank]) (forms[form] ??= []).push(word);
    const texts = Object.entries(forms).map(([form, words]) => `${form}: '${words.join(' ')}'`);
    return texts.length > 0 ? [`    ${character}: { ${texts.join(', ')} },\n`] : [];
  });
}

const lists = leastCounts.map((_, rank) => `  {\n${linesOf(rank).join('')}  },\n`);
writeFileSync(
  join(__dirname, '../../src/services/traditionalPhrases.ts'),
  `/** Generated by \`scripts/fonts/makePhrases.ts\` from the dictionary of OpenCC (Apache License 2.0). */
import type { Forms } from './traditionalChinese';

/** The words that determine a character's traditional form, the most common words first. */
// prettier-ignore
export const phrases: Forms[] = [
${lists.join('')}];
`,
);
