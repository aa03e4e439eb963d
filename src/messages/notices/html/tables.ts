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

const sections = ['thead', 'tbody', 'tfoot'];

const isCell = (node: MarkupNode) => typeof node !== 'string' && (node.tag === 'td' || node.tag === 'th');

/** The rows of a table, and not those of tables within it. Cells that stand in no row make one, as in browsers. */
function rowsIn(nodes: MarkupNode[]): MarkupElement[] {
  const rows: MarkupElement[] = [];
  let loose: MarkupNode[] | undefined;
  for (const node of nodes) {
    if (typeof node === 'string') continue;
    if (isCell(node)) {
      if (!loose) rows.push({ tag: 'tr', attributes: {}, children: (loose = []) });
      loose.push(node);
      continue;
    }
    loose = undefined;
    if (sections.includes(node.tag)) rows.push(...rowsIn(node.children));
    else if (node.tag === 'tr') rows.push(node);
  }
  return rows;
}

/** The caption, and what stands in no cell, such as words between two rows. Browsers show it above the table. */
export const contentAbove = (nodes: MarkupNode[]): MarkupNode[] =>
  nodes.flatMap((node) => {
    if (typeof node === 'string') return node.trim() ? [node] : [];
    if (node.tag === 'tr' || sections.includes(node.tag)) return contentAbove(node.children);
    return isCell(node) ? [] : [node];
  });

const cellsIn = ({ children }: MarkupElement) => children.filter((node) => typeof node !== 'string').filter(isCell);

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
