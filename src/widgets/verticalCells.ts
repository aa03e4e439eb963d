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
const lowMarks = '，,、。';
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

/** Columns of so many cells. A comma or full stop hangs below a full column: it never begins the next. */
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
