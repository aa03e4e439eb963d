/** Covers that the media service wants to have among the works, each at a place of its own. */
import type { FlowEntry } from '@/api/feed';
import { ask } from '@/models/ask';
import { Constants } from '@/services/Constants';
import { API } from '@/services/endpoints';
import { Screen } from '@/theme/Screen';
import { GAP, tileWidth } from '@/works/card/tileLayout';

import { leadsOn } from '../targets';
import type { AdRow, FeedRow, FlowRow } from './feedRows';

/** Entries count from 1, as works do. */
const firstId = 10_000_000_000;
const tallest = 400;

/** Answers nothing when the service doesn't. */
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

/** One after the other, so that each place counts the entries before it. */
export function insertFlow(rows: FeedRow[], entries: FlowEntry[]): FeedRow[] {
  const all = [...rows];
  for (const entry of entries) {
    const row = rowOf(entry);
    if (leadsOn(row)) all.splice(entry.show_location, 0, row);
  }
  if (Constants.adEnabled) all.splice(5, 0, adRow());
  return all;
}
