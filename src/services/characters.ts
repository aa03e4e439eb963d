/**
 * Splits text into characters as users see them (grapheme clusters): accents, skin tones and the members of a joined
 * emoji belong to the character before them, and two flag letters make one flag. The JavaScript engine on phones has no
 * `Intl.Segmenter`.
 */
const joiner = 0x200d;

const isFlagLetter = (code: number) => code >= 0x1f1e6 && code <= 0x1f1ff;

/** Accents and vowel signs of all scripts, variation selectors, joiners, skin tones, and the letters of regional flags. */
const belongsToTheOneBefore = /[\p{M}\u200d\u{1f3fb}-\u{1f3ff}\u{e0020}-\u{e007f}]/u;

export function charactersOf(text: string): string[] {
  const characters: string[] = [];
  let before = 0;
  for (const point of text) {
    const code = point.codePointAt(0)!;
    const isSecondFlagLetter = isFlagLetter(code) && isFlagLetter(before);
    if (characters.length > 0 && (isSecondFlagLetter || before === joiner || belongsToTheOneBefore.test(point))) {
      characters[characters.length - 1] += point;
    } else {
      characters.push(point);
    }
    before = isSecondFlagLetter ? 0 : code;
  }
  return characters;
}

/**
 * Matches characters that show nothing and take up no room, such as U+200B in text copied from web pages. Not those
 * that are part of an emoji or a letter, nor the four Hangul fillers, which are as wide as a letter.
 */
const unseen =
  /\u200d(?!\p{Extended_Pictographic})|(?![\p{M}\u115f\u1160\u200d\u3164\uffa0\u{e0020}-\u{e007f}])\p{Default_Ignorable_Code_Point}/gu;

/** Removes unseen characters from text in which each character has a place of its own, where they would leave gaps. */
export const withoutUnseen = (text: string): string => text.replace(unseen, '');

/**
 * Matches a visible character: neither white space nor characters that show nothing by themselves, such as joiners and
 * U+200B.
 */
const visible = /[^\s\p{Cc}\p{Default_Ignorable_Code_Point}\u2800]/u;

/** Returns the text without surrounding white space, or an empty string if no character of the text is visible. */
export const visibleText = (text: string): string => (visible.test(text) ? text.trim() : '');

/** Returns as many whole characters from the beginning of the text as fit into `room` UTF-16 units. */
export function beginningOf(text: string, room: number): string {
  let beginning = '';
  // Splitting the whole text could take seconds. Two more units show whether the last character that fits is complete.
  for (const character of charactersOf(text.slice(0, room + 2))) {
    if (beginning.length + character.length > room) break;
    beginning += character;
  }
  return beginning;
}

/**
 * Returns how many UTF-16 units two strings have in common at their beginnings, or at their ends if `fromEnd` is true.
 * Never splits a surrogate pair.
 */
export function sharedLength(one: string, other: string, most: number, fromEnd = false): number {
  const at = (text: string, index: number) => text[fromEnd ? text.length - 1 - index : index];
  let shared = 0;
  while (shared < most && at(one, shared) === at(other, shared)) shared++;
  const isHalf = fromEnd ? /[\udc00-\udfff]/ : /[\ud800-\udbff]/;
  return shared > 0 && isHalf.test(at(one, shared - 1)) ? shared - 1 : shared;
}
