/*
 * Checks how text is split, cut and cleaned, with samples in which one visible character spans
 * several code points.
 */
import { beginningOf, charactersOf, visibleText, withoutUnseen } from './characters';

it.each([
  ['花a🌸', ['花', 'a', '🌸']],
  ['👩‍👩‍👧好', ['👩‍👩‍👧', '好']],
  ['👍🏽❤️1️⃣', ['👍🏽', '❤️', '1️⃣']],
  ['🇨🇳🇫🇷', ['🇨🇳', '🇫🇷']],
  ['か\u3099हिที่', ['か\u3099', 'हि', 'ที่']],
  ['', []],
])('splits %s into the characters that users see', (text, characters) => {
  expect(charactersOf(text)).toEqual(characters);
});

// The numbers are the UTF-16 offsets at which characters end: the thumb with its skin tone takes 4
// units, the heart 2 and the keycap 3, which gives 4, 6 and 9.
it.each([
  ['花a🌸', [1, 2, 4]],
  ['👍🏽❤️1️⃣', [4, 6, 9]],
  ['👩‍👩‍👧🇨🇳🇫🇷', [8, 12, 16]],
])('cuts %s only between characters', (text, ends) => {
  // If not even the first character fits, no end qualifies and the 0 makes the expected text
  // empty.
  for (let room = 0; room <= text.length + 3; room++)
    expect(beginningOf(text, room)).toBe(text.slice(0, Math.max(0, ...ends.filter((end) => end <= room))));
});

it('cuts long texts without splitting them completely', () => {
  const text = '花'.repeat(1_000_000);
  const start = performance.now();
  // Each call splits only the first 102 units, whatever the length of the text.
  for (let time = 0; time < 100; time++) beginningOf(text, 100);
  expect(performance.now() - start).toBeLessThan(10_000);
});

it('removes characters that take up no room, but neither parts of emojis nor Hangul fillers', () => {
  expect(withoutUnseen('\ufeff春\u200b江\u200d潮\u00ad水\u2060')).toBe('春江潮水');
  const seen = '👩‍👩‍👧❤️‍🔥🏴󠁧󠁢󠁥󠁮󠁧󠁿春\u3164हि';
  expect(withoutUnseen(seen)).toBe(seen);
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
