import type { GeoPoint } from '@/api/places';
import type { WorksRecord } from '@/api/works';
import { picturedWork } from '@/models/originals';
import { Works } from '@/models/Works';
import { API } from '@/services/endpoints';
import type { Page } from '@/widgets/pagedList';

/** The list of works that a viewer continues with after the tapped work. */
export interface ListParams {
  /** The type of list: "userHome", "keywords", "nearby", or a type of the works search. */
  type?: string;
  filter?: string;
  tags?: string;
  systemTags?: string;
  /** The user whose works are listed. Only used for the type "userHome". */
  userId?: number;
  listType?: number;
  currentLocation?: GeoPoint;
  /** Whether the viewer shows only the tapped work, without a list. */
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

/** Returns the works of a response. The other entries that a feed inserts between works have a `type`. */
const onlyWorks = ({ works = [] }: { works?: WorksRecord[] }) => works.filter(({ id, type }) => id && !type);

/** Returns the first work of a list. */
export async function findFirst(params: ListParams): Promise<WorksRecord | undefined> {
  return onlyWorks(await fetchWorks(params, 1))[0];
}

const isVideo = (works: WorksRecord) => Boolean(picturedWork(works).images?.[0]?.video);

/** The service accepts at most this many ids of works to leave out. */
const MOST_IGNORED = 1000;

/**
 * Loads the works of a viewer page by page: first the tapped work, then the works of its list. The viewer of pictures
 * skips videos and reposts of videos, which some lists contain whatever kind was requested.
 */
export class WorksSource {
  /** The ids of the works in the list, and of skipped ones. */
  private listed = new Set<number>();
  /** How many of the server's pages contained nothing but skipped works. The list has no pages for them. */
  private skippedPages = 0;
  /** Whether all unseen works are in the list, which then continues with the seen ones that it doesn't contain yet. */
  private isRepeating = false;

  constructor(
    private first: WorksRecord,
    private params: ListParams,
    private kind: WorksKind,
    /** The ids of works that the service should leave out. All loaded works are added. */
    private shown = new Set([first.id]),
  ) {}

  /** Always reports that there is another page, because new works can be published at any time. */
  fetchPage = async (page: number): Promise<Page<{ id: number }>> => {
    const { first, params, kind, shown } = this;
    const head = page === 1 ? [{ id: first.id }] : [];
    if (params.singleMode) return { items: head, hasMore: false };
    if (page === 1) {
      this.listed = new Set([first.id]);
      this.isRepeating = false;
      this.skippedPages = 0;
      shown.add(first.id);
    }
    const { listed } = this;
    const fetchOthers = async (ignored: Set<number>) =>
      onlyWorks(await fetchWorks(params, page + this.skippedPages, kind, [...ignored].slice(-MOST_IGNORED)));
    for (;;) {
      let works = await fetchOthers(this.isRepeating ? listed : shown);
      if (works.length === 0 && !this.isRepeating && listed.size < shown.size) {
        this.isRepeating = true;
        works = await fetchOthers(listed);
      }
      const hasNew = works.some(({ id }) => !listed.has(id));
      for (const record of works) {
        Works.setWorksList(record);
        shown.add(record.id);
        listed.add(record.id);
      }
      const items = works.filter((record) => kind === 'video' || !isVideo(record)).map(({ id }) => ({ id }));
      // The viewer requests the next page when the user swipes, which isn't possible if this page adds nothing.
      if (!hasNew || items.some(({ id }) => id !== first.id)) return { items: [...head, ...items], hasMore: true };
      this.skippedPages++;
    }
  };
}
