/**
 * The alphabet in which name cards encode user ids. Name cards have been printed, so this alphabet must never change.
 */
import type { CardLetters } from '@/models/nameCardId';

export const cardLetters: CardLetters = { digits: 'kRwQzTmXeH', fillers: 'abcdfghijlnopqrsABCDEFGJKLMNPUVW' };

/** Decodes the user id on a name card. Returns 0 if the string isn't such a code. */
export function readNameCardId(text: string): number {
  const letters = [...text].filter((letter) => !cardLetters.fillers.includes(letter));
  const digits = letters.map((letter) => cardLetters.digits.indexOf(letter));
  return digits.length > 0 && !digits.includes(-1) ? Number(digits.join('')) : 0;
}
