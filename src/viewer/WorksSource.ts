import type { GeoPoint } from '@/api/places';
import type { WorksRecord } from '@/api/works';
import { Works } from '@/models/Works';
import { API } from '@/services/endpoints';
import type { Page } from '@/widgets/pagedList';

/** The list that a viewer goes on with after the work that was tapped. */
export interface ListParams {
  /** "userHome", "keywords", "nearby", or a type of the works search. */
  type?: string;
  filter?: string;
  tags?: string;
  systemTags?: string;
  /** Of the type "userHome". */
  userId?: number;
  listType?: number;
  currentLocation?: GeoPoint;
  /** The work alone, without a list. */
  singleMode?: boolean;
}

export type WorksKind = 'image' | 'video';

async function fetchWorks(params: ListParams, page: number, worksType?: WorksKind, ignoreIds: number[] = []) {
  const { type = 'system', filter, systemTags, userId, listType, currentLocation } = params;
  const tags = (params.tags ?? '').replaceAll('#', '');
  if (type === 'nearby') return Works.search({ page, type, tags, systemTags, geolocation: currentLocation });
  if (filter === 'follows' || filter === 'favorite') return Works.getWorksList({ page, filter, worksType });
  if (type === 'userHome') {
    return User.home({ page, user_id: userId ?? User.user_id, listType, worksType });
  }
  if (type === 'keywords' && worksType !== 'video') {
    return post({ url: API.searchAll, data: { page, keywords: tags, type, worksOnly: true } });
  }
  return Works.search({ page, type, tags: tags || '热门', systemTags, ignoreIds, worksType });
}

/** What a feed inserts between its works has a type. */
const onlyWorks = ({ works = [] }: { works?: WorksRecord[] }) => works.filter(({ id, type }) => id && !type);

/** The work that a list begins with. */
export async function findFirst(params: ListParams): Promise<WorksRecord | undefined> {
  return onlyWorks(await fetchWorks(params, 1))[0];
}

/** The service takes no longer list of works that were shown. */
const MOST_IGNORED = 1000;

/** Gives a viewer its works, page by page: first the one that was tapped, then its list. */
export class WorksSource {
  constructor(
    private first: WorksRecord,
    private params: ListParams,
    private kind: WorksKind,
    /** What the service is to leave out. All that comes is noted here. */
    private shown = new Set([first.id]),
  ) {}

  /** New works may come at any time, so there is always a further page. */
  fetchPage = async (page: number): Promise<Page<{ id: number }>> => {
    const { first, params, kind, shown } = this;
    const head = page === 1 ? [{ id: first.id }] : [];
    if (params.singleMode) return { items: head, hasMore: false };
    const fetchUnseen = async () => {
      const ignoreIds = [...shown].slice(-MOST_IGNORED);
      return onlyWorks(await fetchWorks(params, page, kind, ignoreIds));
    };
    let works = await fetchUnseen();
    if (page === 1 && works.length === 0 && shown.size > 1) {
      // All were watched before: they come again.
      shown.clear();
      shown.add(first.id);
      works = await fetchUnseen();
    }
    for (const record of works) {
      Works.setWorksList(record);
      shown.add(record.id);
    }
    return { items: [...head, ...works.map(({ id }) => ({ id }))], hasMore: true };
  };
}
