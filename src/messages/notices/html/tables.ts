/** Phones lay out no tables: here columns get their widths, by the words that stand in them. */
import { type MarkupElement, type MarkupNode, textOf } from '@/templates/markup/tree';

interface Place {
  element: MarkupElement;
  column: number;
  /** Columns that it takes. */
  span: number;
  /** It began in a row above, and only its ground and edges are drawn here. */
  isRest: boolean;
  /** Rows below that it still takes. */
  rowsLeft: number;
}

export interface Cell extends Place {
  /** Its share of the row. */
  width: number;
}

/** The rows of a table, and not those of tables within it. */
const rowsIn = (nodes: MarkupNode[]): MarkupElement[] =>
  nodes
    .filter((node) => typeof node !== 'string')
    .flatMap((node) => (['thead', 'tbody', 'tfoot'].includes(node.tag) ? rowsIn(node.children) : [node]))
    .filter(({ tag }) => tag === 'tr');

const cellsIn = ({ children }: MarkupElement) =>
  children.filter((node) => typeof node !== 'string').filter(({ tag }) => tag === 'td' || tag === 'th');

/** Somebody may write any number. */
const countOf = (text?: string) => Math.min(Math.max(Math.trunc(Number(text)) || 1, 1), 20);

/** In letters. Long texts break into lines, and a picture wants some room. */
const widthOf = ({ children }: MarkupElement) => Math.min(Math.max(textOf(children).trim().length || 4, 2), 12);

export function readRows(table: MarkupNode[]): { element: MarkupElement; cells: Cell[] }[] {
  const columns: number[] = [];
  let above: Place[] = [];
  const rows = rowsIn(table).map((element) => {
    const lasting = above.filter(({ rowsLeft }) => rowsLeft > 0);
    const places: Place[] = [];
    let column = 0;
    const place = (next: Place) => {
      places.push(next);
      column = next.column + next.span;
    };
    const placeLasting = () => {
      for (const cell of lasting) {
        if (cell.column === column) place({ ...cell, isRest: true, rowsLeft: cell.rowsLeft - 1 });
      }
    };
    for (const cell of cellsIn(element)) {
      placeLasting();
      const { colspan, rowspan } = cell.attributes;
      const span = countOf(colspan);
      if (span === 1) columns[column] = Math.max(columns[column] ?? 0, widthOf(cell));
      place({ element: cell, column, span, isRest: false, rowsLeft: countOf(rowspan) - 1 });
    }
    placeLasting();
    above = places;
    return { element, places };
  });
  const shareOf = ({ column, span }: Place) =>
    Array.from({ length: span }, (_, next) => columns[column + next] ?? 2).reduce((sum, width) => sum + width);
  return rows.map(({ element, places }) => ({
    element,
    cells: places.map((each) => ({ ...each, width: shareOf(each) })),
  }));
}
