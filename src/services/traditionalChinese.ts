/** Simplified characters as traditional ones, each by itself, so that a text keeps its length. */
import characters from 'opencc-js/dict/STCharacters';

let table: Map<string, string> | undefined;

function readTable() {
  return new Map(characters.split('|').map((pair) => pair.split(' ') as [string, string]));
}

/** Characters that were two before they were simplified, and where verses mean the one that the table doesn't have. */
const otherwise: Record<string, { as: string; where: RegExp }> = {
  里: { as: '里', where: /(?<=[一二三四五六七八九十百千万两几数半公邻乡故])里/y },
  发: { as: '髮', where: /(?<=[白华黑青头鬓毛须])发/y },
  斗: { as: '斗', where: /(?<=[北南星])斗|斗(?=[酒牛转柄笠])/y },
  后: { as: '后', where: /(?<=[皇太王])后|后(?=[妃土羿])/y },
  干: { as: '干', where: /(?<=[阑栏天若])干|干(?=[戈支])/y },
};

export function toTraditional(text: string): string {
  table ??= readTable();
  const known = table;
  return text.replace(/./gsu, (character, at: number) => {
    const other = otherwise[character];
    if (other) other.where.lastIndex = at;
    return other?.where.test(text) ? other.as : (known.get(character) ?? character);
  });
}
