import { View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { LazyScreen } from '@/kit/LazyScreen';
import { ad, AdUnits } from '@/services/ads';
import { Screen } from '@/theme/Screen';
import { tileWidth } from '@/works/card/tileLayout';
import { WorksGridItem } from '@/works/card/WorksGridItem';

import { type FeedItem, type FeedRow, isItem } from '../list/feedRows';
import { leadsOn } from '../targets';
import { Banners } from './Banners';
import { EventFlowItem } from './EventFlowItem';
import { EventTags } from './EventTags';

interface Props {
  row: FeedRow;
  showDetail: (works: WorksRecord) => void;
}

/** A row of a feed with two columns: a work, or an entry that the service has inserted, such as a banner. */
export function FeedRowView({ row, showDetail }: Props) {
  if (isItem(row)) return <InsertedRow row={row} listType="grid" />;
  return <WorksGridItem item={row} showDetail={showDetail} />;
}

const loadEventCard = () => import('./EventCard');

/** An entry that the service has inserted between the works of a feed. */
export function InsertedRow({ row, listType }: { row: FeedItem; listType: 'grid' | 'card' }) {
  switch (row.type) {
    case 'banner':
      return row.banners ? <Banners banners={row.banners} /> : null;
    case 'event-tags':
      return row.eventTags ? <EventTags tags={row.eventTags} /> : null;
    case 'event':
      return <LazyScreen load={loadEventCard} screenProps={{ row }} />;
    case 'ad':
      return <FeedAdItem listType={listType} />;
    default:
      // The service may send types that this version of the app doesn't know.
      return leadsOn(row) ? <EventFlowItem row={row} listType={listType} /> : null;
  }
}

function FeedAdItem({ listType }: { listType: 'grid' | 'card' }) {
  const isTile = listType === 'grid';
  return (
    <View style={!isTile && { marginBottom: 10 }}>
      <ad.Feed codeid={AdUnits.android.feed} adWidth={isTile ? tileWidth() : Screen.width} />
    </View>
  );
}
