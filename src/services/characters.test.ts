import { charactersOf, visibleText } from './characters';

it.each([
  ['花a🌸', ['花', 'a', '🌸']],
  ['👩‍👩‍👧好', ['👩‍👩‍👧', '好']],
  ['👍🏽❤️1️⃣', ['👍🏽', '❤️', '1️⃣']],
  ['🇨🇳🇫🇷', ['🇨🇳', '🇫🇷']],
  ['', []],
])('splits %s where people do', (text, characters) => {
  expect(charactersOf(text)).toEqual(characters);
});

it.each([
  [' 好 ', '好'],
  ['👩‍👧', '👩‍👧'],
  ['❤️', '❤️'],
  // A vowel sign by itself, and Persian words with a joiner.
  ['ी', 'ी'],
  ['می‌خواهم', 'می‌خواهم'],
  [' \n\u200b\u200d\ufe0f\u00ad\u3164\u2800\u{e0020}', ''],
])('takes %j for %j', (text, visible) => {
  expect(visibleText(text)).toBe(visible);
});
