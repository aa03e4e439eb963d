import { memo, type ReactElement } from 'react';

export type DrawRow<Row> = (row: Row, index: number) => ReactElement | null;

interface Props<Row> {
  row: Row;
  index: number;
  draw: DrawRow<Row>;
}

/** A row draws when it comes near and when its list gets a new way to draw, not while others come and go. */
export const Row = memo(({ row, index, draw }: Props<unknown>) => draw(row, index)) as <Row>(
  props: Props<Row>,
) => ReactElement | null;
