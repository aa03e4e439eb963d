/** Cover pictures that the media service inserts between the works of the feed, each at a given position. */
import type { FlowEntry } from '@/api/feed';
import { ask } from '@/models/ask';
import { Constants } from '@/services/Constants';
import { API } from '@/services/endpoints';
import { Screen } from '@/theme/Screen';
import { GAP, tileWidth } from '@/works/card/tileLayout';

import { leadsOn } from '../targets';
import type { AdRow, FeedRow, FlowRow } from './feedRows';

/** The ids of entries and of works both start at 1. This offset keeps them apart in the same list. */
const firstId = 10_000_000_000;
const tallest = 400;

/** Resolves with an empty list if the request fails. */
export const askFlow = (): Promise<FlowEntry[]> =>
  ask(API.informationFlow).then(
    ({ data }) => data ?? [],
    () => [],
  );

function rowOf(entry: FlowEntry): FlowRow {
  const { cover_image_s: small, cover_image_s_w: width, cover_image_s_h: height } = entry;
  return {
    id: firstId + entry.id,
    type: entry.type,
    images: {
      row: { source: entry.cover_image, width: entry.cover_image_w, height: entry.cover_image_h },
      grid: { source: small, width, height },
    },
    height: small && width && height ? Math.min((height / width) * tileWidth(), tallest) + GAP : 0,
    url: entry.open_url,
    showNavBar: entry.is_nav === 1,
    parameter: entry.parameter,
    tags: entry.key_work,
    tagsGroup: entry.tags,
    title: entry.title,
    describe: entry.describe,
    headImage: entry.head_image,
    headImageNotch: entry.head_images,
  };
}

const adRow = (): AdRow => ({ id: 'event-flow-ad-1', type: 'ad', height: Screen.width / 0.56 });

/** Inserts the entries one after the other, because the position of each counts the entries before it. */
export function insertFlow(rows: FeedRow[], entries: FlowEntry[]): FeedRow[] {
  const all = [...rows];
  for (const entry of entries) {
    const row = rowOf(entry);
    if (leadsOn(row)) all.splice(entry.show_location, 0, row);
  }
  if (Constants.adEnabled) all.splice(5, 0, adRow());
  return all;
}
