/** React Native has no table layout, so this file calculates column widths from the text in the cells. */
import { type MarkupElement, type MarkupNode, textOf } from '@/templates/markup/tree';

interface Place {
  element: MarkupElement;
  column: number;
  /** The number of columns that the cell spans. */
  span: number;
  /** Whether the cell has started in a row above. Only its background and borders are rendered here. */
  isRest: boolean;
  /** The number of rows below that the cell still spans. */
  rowsLeft: number;
}

export interface Cell extends Place {
  /** The cell's width relative to the other cells of the row. */
  width: number;
}

const sections = ['thead', 'tbody', 'tfoot'];

const isCell = (node: MarkupNode) => typeof node !== 'string' && (node.tag === 'td' || node.tag === 'th');

/**
 * Returns the rows of a table, without those of nested tables. Cells outside of a row form a row of their own, as in
 * browsers.
 */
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

/**
 * Returns the caption and all content outside of cells, such as text between two rows. Browsers show it above the
 * table.
 */
export const contentAbove = (nodes: MarkupNode[]): MarkupNode[] =>
  nodes.flatMap((node) => {
    if (typeof node === 'string') return node.trim() ? [node] : [];
    if (node.tag === 'tr' || sections.includes(node.tag)) return contentAbove(node.children);
    return isCell(node) ? [] : [node];
  });

const cellsIn = ({ children }: MarkupElement) => children.filter((node) => typeof node !== 'string').filter(isCell);

/** Limits the values of `colspan` and `rowspan`, because the HTML can contain any number. */
const countOf = (text?: string) => Math.min(Math.max(Math.trunc(Number(text)) || 1, 1), 20);

/** Returns the width that a cell needs, in characters. Long text wraps, and a picture needs some space. */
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
