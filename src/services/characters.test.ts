import { charactersOf, visibleText } from './characters';

it.each([
  ['花a🌸', ['花', 'a', '🌸']],
  ['👩‍👩‍👧好', ['👩‍👩‍👧', '好']],
  ['👍🏽❤️1️⃣', ['👍🏽', '❤️', '1️⃣']],
  ['🇨🇳🇫🇷', ['🇨🇳', '🇫🇷']],
  ['', []],
])('splits %s into the characters that users see', (text, characters) => {
  expect(charactersOf(text)).toEqual(characters);
});

it.each([
  [' 好 ', '好'],
  ['👩‍👧', '👩‍👧'],
  ['❤️', '❤️'],
  // A vowel sign on its own and a Persian word with a zero-width non-joiner are visible.
  ['ी', 'ी'],
  ['می‌خواهم', 'می‌خواهم'],
  [' \n\u200b\u200d\ufe0f\u00ad\u3164\u2800\u{e0020}', ''],
])('reduces %j to its visible text %j', (text, visible) => {
  expect(visibleText(text)).toBe(visible);
});
