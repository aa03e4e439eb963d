/**
 * Prints the characters that users are likely to write on pictures, in their simplified and traditional forms.
 * `assets/service/fonts/make-fonts.py` includes them in the fonts. They come from the sentence library, the templates
 * and everyday phrases.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import type { FontRecord } from '@/api/fonts';
import { bringPhrases, toTraditional, wordsWith } from '@/services/traditionalChinese';

const root = join(__dirname, '../..');
const read = (path: string) => readFileSync(join(root, path), 'utf8');

/** The characters of GB 2312, level 1. */
function commonCharacters(): string {
  const standard = new TextDecoder('gb2312');
  const rows = Array.from({ length: 0xd7 - 0xb0 + 1 }, (_, row) => 0xb0 + row);
  const cells = Array.from({ length: 0xfe - 0xa1 + 1 }, (_, cell) => 0xa1 + cell);
  return standard.decode(Uint8Array.from(rows.flatMap((row) => cells.flatMap((cell) => [row, cell]))));
}

/** Returns all strings in a record, at any depth. */
function textsOf(value: unknown): string[] {
  if (typeof value === 'string') return [value];
  return value && typeof value === 'object' ? Object.values(value).flatMap(textsOf) : [];
}

export const writtenTexts = (): Record<string, string[]> => ({
  library: textsOf(JSON.parse(read('assets/service/sentences.json'))),
  templates: ['templates', 'markup'].flatMap((name) =>
    textsOf(JSON.parse(read(`assets/samples/templates/${name}.json`))),
  ),
  phrases: read('scripts/fonts/phrases.txt').trim().split('\n'),
  standard: [...commonCharacters()],
});

/** Returns the texts that templates have in one of the service's fonts. */
export function textsInFont(id: FontRecord['id']): string[] {
  const found: string[] = [];
  JSON.parse(read('assets/samples/templates/templates.json'), (_key, value) => {
    if (value?.font?.id === id && typeof value.text === 'string') found.push(value.text);
    return value;
  });
  return found;
}

/** The traditional forms that characters only have within certain words. */
export const formsInWords = (): string[] =>
  [...commonCharacters()].flatMap((character) => wordsWith(character).flatMap((words) => [...words.values()]));

export const chineseCharacters = (texts: string[]): string[] => [...new Set(texts.join('').match(/\p{Script=Han}/gu))];

if (require.main === module) {
  void bringPhrases().then(() => {
    const texts = Object.values(writtenTexts()).flat();
    const characters = [texts, [...texts.map(toTraditional), ...formsInWords()]].map((each) =>
      chineseCharacters(each).join(''),
    );
    process.stdout.write(JSON.stringify(characters));
  });
}
