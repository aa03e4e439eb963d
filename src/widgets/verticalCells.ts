/** Calculates the position and rotation of each character in vertical text. */
import { charactersOf, withoutUnseen } from '@/services/characters';

type Move = { rotate: string } | { translateX: number } | { translateY: number };

export interface VerticalCell {
  text: string;
  transform: Move[];
}

export interface Look {
  fontSize: number;
  /** Whether the columns are arranged from right to left. */
  fromRight: boolean;
  /** Whether punctuation marks stay in the centre of their cells. */
  keepsMarks: boolean;
}

const brackets = '「」《》()（）';
const lowMarks = '，,、。';
const highMarks = '?？!！…';

/** Returns the cells of the characters, for each line of the text. */
export function verticalCells(text: string, look: Look): VerticalCell[][] {
  const lines = withoutUnseen(text).replace(' - ', '-').split('\n');
  return lines.map((line) => charactersOf(line).map((character) => cellOf(character, look)));
}

/**
 * Text whose columns run from right to left is rendered mirrored, so rotations and horizontal shifts must be inverted.
 */
function cellOf(text: string, { fontSize, fromRight, keepsMarks }: Look): VerticalCell {
  const side = fromRight ? -1 : 1;
  const onItsSide = { rotate: `${90 * side}deg` };
  const transform: Move[] = [];
  if (text === '-') return { text: '|', transform };

  if (brackets.includes(text)) {
    transform.push(onItsSide);
    if ('《》'.includes(text)) transform.push({ translateY: 0.12 * fontSize }, { translateX: -0.15 * side * fontSize });
  } else if (lowMarks.includes(text) || highMarks.includes(text)) {
    if (!keepsMarks) {
      transform.push({ translateX: 0.2 * side * fontSize });
      if (lowMarks.includes(text)) transform.push({ translateY: -0.5 * fontSize });
    }
    if (text === '…') transform.push(onItsSide);
  }
  return { text, transform };
}

/**
 * Splits a line into columns of at most `most` cells. A comma or full stop never begins a column: it is added below a
 * full one.
 */
export function columnsOf(cells: VerticalCell[], most: number): VerticalCell[][] {
  const columns: VerticalCell[][] = [[]];
  for (const cell of cells) {
    const { length } = columns.at(-1)!;
    const hasRoom = length < most || (length === most && lowMarks.includes(cell.text));
    if (hasRoom) columns.at(-1)!.push(cell);
    else columns.push([cell]);
  }
  return columns;
}
