/**
 * Makes `src/services/traditionalPhrases.ts` of a dictionary: in which words a simplified character has another
 * traditional form than by itself.
 *
 *     node --import tsx scripts/fonts/makePhrases.ts
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';

import dictionary from 'opencc-js/dict/STPhrases';

import { formInWord, type Forms, longestWord, usualForm, wordsWith } from '@/services/traditionalChinese';

/**
 * Characters that were several before they were simplified, each with these. The dictionary tells more forms apart, such
 * as 迴, 樑, 絃 or 谿: that is how some write 回, 梁, 弦 and 溪, but nobody who writes verses with a brush.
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

/** The dictionary's own choice among forms that are the same character. */
const usual: Record<string, string> = { 麪: '麵', 幷: '并' };

function formsOf([simplified, traditional]: string[]): [word: string, forms: string[]] {
  const characters = [...traditional].map((form) => usual[form] ?? form);
  const forms = [...simplified].map((character, place) =>
    meant.get(character)?.includes(characters[place]) ? characters[place] : usualForm(character),
  );
  return [simplified, forms];
}

const entries = dictionary
  .split('|')
  .map((entry) => formsOf(entry.split(' ')))
  .filter(([word, forms]) => word.length === forms.length && word.length <= longestWord)
  .sort(([word], [other]) => word.length - other.length);

const chosen = new Map([...meant.keys()].map((character) => [character, new Map<string, string>()]));

// The short words come first, and say most of what the long ones do.
for (const [word, forms] of entries) {
  for (const [place, character] of [...word].entries()) {
    const words = chosen.get(character);
    const form = words && (formInWord(word, place, [...wordsWith(character), words]) ?? usualForm(character));
    const isOne = forms.every((other, at) => word[at] !== character || other === forms[place]);
    if (form !== forms[place] && isOne) words?.set(word, forms[place]);
  }
}

// In 中心系统 the character belongs to 系统, not to 心系.
for (const [word, [form]] of entries) {
  const words = chosen.get(word[0]);
  const isAtEnd = ([other, its]: [string, string]) => other.endsWith(word[0]) && its !== form;
  if (word.length === 2 && words && !words.has(word) && [...words].some(isAtEnd)) words.set(word, form);
}

const phrases: Forms = {};
for (const [character, words] of chosen) {
  for (const [word, form] of words) {
    const forms = (phrases[character] ??= {});
    forms[form] = forms[form] ? `${forms[form]} ${word}` : word;
  }
}

const lines = Object.entries(phrases).map(([character, forms]) => `  ${character}: ${JSON.stringify(forms)},\n`);
writeFileSync(
  join(__dirname, '../../src/services/traditionalPhrases.ts'),
  `/** Made by \`scripts/fonts/makePhrases.ts\` of the dictionary of OpenCC (Apache License 2.0). */
import type { Forms } from './traditionalChinese';

// prettier-ignore
export const phrases: Forms = {
${lines.join('')}};
`,
);
