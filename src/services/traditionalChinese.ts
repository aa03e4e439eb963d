/** Simplified characters as traditional ones, each by itself, so that a text keeps its length. */
import characters from 'opencc-js/dict/STCharacters';

let table: Map<string, string> | undefined;

function readTable() {
  return new Map(characters.split('|').map((pair) => pair.split(' ') as [string, string]));
}

export function toTraditional(text: string): string {
  table ??= readTable();
  const known = table;
  return Array.from(text, (character) => known.get(character) ?? character).join('');
}
