import { beginningOf, charactersOf, visibleText } from './characters';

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
  ['花a🌸', [1, 2, 4]],
  ['👍🏽❤️1️⃣', [4, 6, 9]],
  ['👩‍👩‍👧🇨🇳🇫🇷', [8, 12, 16]],
])('cuts %s only between characters', (text, ends) => {
  for (let room = 0; room <= text.length + 3; room++)
    expect(beginningOf(text, room)).toBe(text.slice(0, Math.max(0, ...ends.filter((end) => end <= room))));
});

it('cuts long texts without splitting them completely', () => {
  const text = '花'.repeat(1_000_000);
  const start = performance.now();
  for (let time = 0; time < 100; time++) beginningOf(text, 100);
  expect(performance.now() - start).toBeLessThan(10_000);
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
