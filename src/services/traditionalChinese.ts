/** Simplified characters as traditional ones, each by itself, so that a text keeps its length. */
import characters from 'opencc-js/dict/STCharacters';

let table: Map<string, string> | undefined;

function readTable() {
  return new Map(characters.split('|').map((pair) => pair.split(' ') as [string, string]));
}

/** Characters that were several before they were simplified, and where verses mean those that the table doesn't have. */
const otherwise: Record<string, Record<string, RegExp>> = {
  里: { 里: /(?<=[一二三四五六七八九十百千万两几数半公邻乡故])里/y },
  发: { 髮: /(?<=[白华黑青头鬓毛须])发/y },
  斗: { 斗: /(?<=[北南星])斗|斗(?=[酒牛转柄笠])/y },
  后: { 后: /(?<=[皇太王])后|后(?=[妃土羿])/y },
  干: {
    干: /(?<=[阑栏天若])干|干(?=[戈支])/y,
    乾: /(?<=[泪始未不尽吹风晒晾烘擦墨露海饼])干|干(?=[杯净枯燥涸裂])/y,
  },
};

export function toTraditional(text: string): string {
  table ??= readTable();
  const known = table;
  return text.replace(/./gsu, (character, at: number) => {
    const other = Object.entries(otherwise[character] ?? {}).find(([, where]) => {
      where.lastIndex = at;
      return where.test(text);
    });
    return other?.[0] ?? known.get(character) ?? character;
  });
}
