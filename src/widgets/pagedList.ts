/**
 * The state of a list that is loaded from the server page by page, as plain records. `PagedLoader` sends the requests;
 * the functions in this file compute how they change the list:
 *
 * - Only one request is pending at a time. A refresh or a new search replaces a pending request, whose response is then
 *   ignored.
 * - The page number changes when a page has arrived, not when it is requested.
 * - The previous rows stay until new ones have arrived, and the list never contains the same record twice.
 * - A removed row isn't added again by the response to an earlier request.
 * - When a row is removed, all later rows move up on the server, some of them to pages that were already loaded. These
 *   pages are loaded again together with the next one.
 */
import { identity, type Identity, type ListItem } from './list/listRows';

/**
 * Why a request was sent: for the first page of a new search ("load"), a refresh, the next page ("more"), or to load
 * all previous pages again ("again").
 */
export type Reason = 'load' | 'refresh' | 'more' | 'again';

export interface PageRequest {
  reason: Reason;
  page: number;
  /** How many rows have moved up from this page to earlier ones, because rows were removed. */
  moved: number;
}

export interface PagedList<Item> {
  items: Item[];
  /** The number of the last page that has arrived, or 0 before the first. */
  page: number;
  hasMore: boolean;
  request: PageRequest | null;
  /** The rows that were removed after the request was sent. Null for a row that stays visible (see `noteGone`). */
  removed: readonly (Identity | null)[];
  /** How many rows have been removed since the last page arrived. */
  gone: number;
  /** The rows of the last page, if the list already contained all of them. Otherwise empty. */
  repeated: readonly Item[];
  /** The error of the last request. Undefined again when the next request is sent. */
  failure?: unknown;
}

export interface Page<Item> {
  items: Item[];
  /** Whether there may be further pages. By default, only an empty page is the last one. */
  hasMore?: boolean;
}

export function newList<Item>(items: Item[] = []): PagedList<Item> {
  return { items, page: 0, hasMore: true, request: null, removed: [], gone: 0, repeated: [] };
}

/** Returns the list with its next request, or the unchanged list if no request is needed now. */
export function ask<Item>(list: PagedList<Item>, reason: Reason): PagedList<Item> {
  if (reason === 'more') {
    if (list.request || !list.hasMore || list.page === 0) return list;
    return { ...list, request: { reason, page: list.page + 1, moved: list.gone }, removed: [], failure: undefined };
  }
  if (reason === 'again' && list.page > 1) {
    return { ...list, request: { reason, page: list.page, moved: Infinity }, removed: [], failure: undefined };
  }
  // Until the first page of a new search has arrived, the next page can't be requested.
  const page = reason === 'load' ? 0 : list.page;
  return { ...list, page, request: { reason, page: 1, moved: 0 }, removed: [], failure: undefined };
}

export function accept<Item extends ListItem>(
  list: PagedList<Item>,
  request: PageRequest,
  page: Page<Item>,
): PagedList<Item> {
  if (list.request !== request) return list;
  const { items, hasMore = items.length > 0 } = page;
  const kept = request.reason === 'more' ? list.items : [];
  const fresh = items.filter((item) => !list.removed.includes(identity(item)));
  const all = withoutDoubles([...kept, ...fresh]);
  // A page that only contains known rows can occur when new rows were added at the start of the list. If the next page
  // contains the same rows again, the server ignores page numbers, and the list has ended.
  const repeated = all.length === kept.length ? items : [];
  return {
    items: all,
    page: request.page,
    hasMore: hasMore && !isSame(repeated, list.repeated),
    request: null,
    removed: [],
    gone: list.removed.length,
    repeated,
  };
}

const isSame = <Item extends ListItem>(some: readonly Item[], others: readonly Item[]) =>
  some.length > 0 && some.length === others.length && some.every((item, index) => keyOf(item) === keyOf(others[index]));

/** Adds the new rows from the first page of a list that shows the newest first. All other rows stay. */
export function renew<Item extends ListItem>(list: PagedList<Item>, firstPage: Item[]): PagedList<Item> {
  const fresh = firstPage.filter((item) => !list.removed.includes(identity(item)));
  return { ...list, items: withoutDoubles([...fresh, ...list.items]) };
}

export function remove<Item extends ListItem>(list: PagedList<Item>, gone: string | number): PagedList<Item> {
  const items = list.items.filter((item) => identity(item) !== gone);
  return { ...list, items, removed: [...list.removed, gone], gone: list.gone + list.items.length - items.length };
}

/** Counts a row that the server has removed from the list, but that stays visible. */
export const noteGone = <Item>(list: PagedList<Item>): PagedList<Item> => ({
  ...list,
  removed: [...list.removed, null],
  gone: list.gone + 1,
});

/** The smallest page size among the lists from which rows can be removed. */
const smallestPage = 10;

/**
 * Returns the page numbers to load: this page, preceded by the earlier pages to which `moved` of its rows may have
 * moved up.
 */
export function pagesFor(page: number, moved: number): number[] {
  const first = Math.max(1, page - Math.ceil(moved / smallestPage));
  return Array.from({ length: page - first + 1 }, (_, index) => first + index);
}

export function fail<Item>(list: PagedList<Item>, request: PageRequest, failure: unknown): PagedList<Item> {
  return list.request === request ? { ...list, request: null, failure } : list;
}

/** Identifies a record. Records without a key and an id are compared by their whole content. */
const keyOf = (item: ListItem) => identity(item) ?? JSON.stringify(item);

/** Removes duplicates and keeps the first record of each. */
function withoutDoubles<Item extends ListItem>(items: Item[]): Item[] {
  const seen = new Set<Identity>();
  return items.filter((item) => {
    const key = keyOf(item);
    if (seen.has(key)) return false;
    seen.add(key);
    return true;
  });
}
