import type { WorksRecord } from '@/models/records';
import { WorksGridItem } from '@/works/card/WorksGridItem';

import { type FeedRow, isItem } from '../list/feedRows';

interface Props {
  row: FeedRow;
  showDetail: (works: WorksRecord) => void;
}

/** A row of a feed in two columns. */
export function FeedRowView({ row, showDetail }: Props) {
  if (!isItem(row)) return <WorksGridItem item={row} showDetail={showDetail} />;
  return null;
}
