/**
 * The id on a name card's QR code: a user id written in letters, filled up so that short ids don't
 * show. The server reads it back with the same letters.
 */
const digitLetters = 'kRwQzTmXeH';
const fillers = 'abcdfghijlnopqrsABCDEFGJKLMNPUVW';
const length = 10;

export function makeNameCardId(userId: number): string {
  const letters = [...String(userId)].map((digit) => digitLetters[Number(digit)]);
  while (letters.length < length) letters.push(fillers[Math.floor(Math.random() * fillers.length)]);
  return letters.join('');
}

/** The user id; 0 when the text is no name card's. */
export function readNameCardId(text: string): number {
  const letters = [...text].filter((letter) => !fillers.includes(letter));
  const digits = letters.map((letter) => digitLetters.indexOf(letter));
  return digits.length > 0 && !digits.includes(-1) ? Number(digits.join('')) : 0;
}
