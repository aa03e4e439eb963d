/**
 * The letters with which the id in a name card is written: ten for the digits, and others for padding. The server
 * decodes the id.
 */
export interface CardLetters {
  digits: string;
  fillers: string;
}

const length = 10;

/** The id in a name card's QR code: the user id written in letters and padded, so that its length doesn't show. */
export function makeNameCardId(userId: number, { digits, fillers }: CardLetters): string {
  const letters = [...String(userId)].map((digit) => digits[Number(digit)]);
  while (letters.length < length) letters.push(fillers[Math.floor(Math.random() * fillers.length)]);
  return letters.join('');
}
