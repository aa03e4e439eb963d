import { memo, type ReactElement } from 'react';

export type DrawRow<Row> = (row: Row, index: number) => ReactElement | null;

interface Props<Row> {
  row: Row;
  index: number;
  draw: DrawRow<Row>;
}

/**
 * Renders one row of a list. The row re-renders when its record, its index or the render function changes, but not when
 * other rows are added at the end of the list.
 */
export const Row = memo(({ row, index, draw }: Props<unknown>) => draw(row, index)) as <Row>(
  props: Props<Row>,
) => ReactElement | null;
