/** Letters in which a name card's id is written: ten for the digits, and others to fill up. The server reads them back. */
export interface CardLetters {
  digits: string;
  fillers: string;
}

const length = 10;

/** The id on a name card's QR code: a user id written in letters, filled up so that short ids don't show. */
export function makeNameCardId(userId: number, { digits, fillers }: CardLetters): string {
  const letters = [...String(userId)].map((digit) => digits[Number(digit)]);
  while (letters.length < length) letters.push(fillers[Math.floor(Math.random() * fillers.length)]);
  return letters.join('');
}
