/** The letters in which apps write the ids on name cards. Printed cards need them as they are. */
import type { CardLetters } from '@/models/nameCardId';

export const cardLetters: CardLetters = { digits: 'kRwQzTmXeH', fillers: 'abcdfghijlnopqrsABCDEFGJKLMNPUVW' };

/** The user id; 0 when the text is no name card's. */
export function readNameCardId(text: string): number {
  const letters = [...text].filter((letter) => !cardLetters.fillers.includes(letter));
  const digits = letters.map((letter) => cardLetters.digits.indexOf(letter));
  return digits.length > 0 && !digits.includes(-1) ? Number(digits.join('')) : 0;
}
