/**
 * Splits text into characters as users see them (grapheme clusters): accents, skin tones and the members of a joined
 * emoji belong to the character before them, and two flag letters make one flag. The JavaScript engine on phones has no
 * `Intl.Segmenter`.
 */
const joiner = 0x200d;

const isFlagLetter = (code: number) => code >= 0x1f1e6 && code <= 0x1f1ff;

const belongsToTheOneBefore = (code: number) =>
  code === joiner ||
  (code >= 0x300 && code <= 0x36f) ||
  (code >= 0xfe00 && code <= 0xfe0f) ||
  code === 0x20e3 ||
  (code >= 0x1f3fb && code <= 0x1f3ff) ||
  (code >= 0xe0020 && code <= 0xe007f);

export function charactersOf(text: string): string[] {
  const characters: string[] = [];
  let before = 0;
  for (const point of text) {
    const code = point.codePointAt(0)!;
    const isSecondFlagLetter = isFlagLetter(code) && isFlagLetter(before);
    if (characters.length > 0 && (isSecondFlagLetter || before === joiner || belongsToTheOneBefore(code))) {
      characters[characters.length - 1] += point;
    } else {
      characters.push(point);
    }
    before = isSecondFlagLetter ? 0 : code;
  }
  return characters;
}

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
