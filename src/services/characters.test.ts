import { charactersOf } from './characters';

it.each([
  ['花a🌸', ['花', 'a', '🌸']],
  ['👩‍👩‍👧好', ['👩‍👩‍👧', '好']],
  ['👍🏽❤️1️⃣', ['👍🏽', '❤️', '1️⃣']],
  ['🇨🇳🇫🇷', ['🇨🇳', '🇫🇷']],
  ['', []],
])('splits %s where people do', (text, characters) => {
  expect(charactersOf(text)).toEqual(characters);
});
