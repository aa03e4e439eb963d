/*
 * Tries quotations and near misses of one verse; '秋' fails because a quotation needs four
 * characters.
 */
import { isSameVerse } from './isSameVerse';

const verse = '落霞与孤鹜齐飞，秋水共长天一色。';

test.each([
  ['落霞与孤鹜齐飞\n秋水共长天一色', true],
  ['秋水共长天一色', true],
  ['渔舟唱晚，响穷彭蠡之滨。落霞与孤鹜齐飞，秋水共长天一色', true],
  ['落霞与孤鹜齐飞，今晚吃烤鸡', false],
  ['秋', false],
  ['今天的晚霞真好看', false],
  ['', false],
])('%j quotes the verse: %s', (words, isSame) => expect(isSameVerse(words, verse)).toBe(isSame));
