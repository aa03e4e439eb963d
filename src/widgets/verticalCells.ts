/** How each character of a text stands in a vertical column. */
import { charactersOf } from '@/services/characters';

type Move = { rotate: string } | { translateX: number } | { translateY: number };

export interface VerticalCell {
  text: string;
  transform: Move[];
}

export interface Look {
  fontSize: number;
  /** Columns follow one another from the right to the left. */
  fromRight: boolean;
  /** Sentence marks stay in the middle of their cells. */
  keepsMarks: boolean;
}

const brackets = '「」《》()（）';
const lowMarks = '，,。';
const highMarks = '?？!！…';

/** The cells of each line of the text. */
export function verticalCells(text: string, look: Look): VerticalCell[][] {
  const lines = text.replace(' - ', '-').split('\n');
  return lines.map((line) => charactersOf(line).map((character) => cellOf(character, look)));
}

/**
 * Texts that run from the right are laid out mirrored, so that a turn to the left is seen as one to the
 * right, and a shift likewise.
 */
function cellOf(text: string, { fontSize, fromRight, keepsMarks }: Look): VerticalCell {
  const transform: Move[] = [];
  if (text === '-') return { text: '|', transform };

  if (brackets.includes(text)) {
    if (fromRight) transform.push({ rotate: '-90deg' });
    if ('《》'.includes(text)) transform.push({ translateY: 0.12 * fontSize }, { translateX: 0.15 * fontSize });
  } else if (lowMarks.includes(text) || highMarks.includes(text)) {
    if (!keepsMarks) {
      transform.push({ translateX: (fromRight ? -0.2 : 0.2) * fontSize });
      if (lowMarks.includes(text)) transform.push({ translateY: -0.5 * fontSize });
    }
    if (text === '…') transform.push({ rotate: fromRight ? '-90deg' : '90deg' });
  }
  return { text, transform };
}
