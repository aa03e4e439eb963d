/**
 * The state of a list that comes from the server page by page, as plain records. `PagedLoader` sends
 * the requests; here stands what they mean for the list:
 *
 * - One request is under way at a time. A refresh or a new search takes the place of a running one,
 *   whose answer then comes too late and is dropped.
 * - The page number moves when a page has come, not when it is asked for.
 * - Rows stay until their successors are there, and no record stands in the list twice.
 * - A row that was taken away doesn't come back with an answer that was on its way by then.
 * - Those behind it have moved up into pages that came before, and are fetched with the next one.
 */
import { identity, type Identity, type ListItem } from './list/listRows';

/** Why a request was sent: the first page of a new question, a refresh, the next page, or all that are there once more. */
export type Reason = 'load' | 'refresh' | 'more' | 'again';

export interface PageRequest {
  reason: Reason;
  page: number;
  /** How many rows have moved up from this page into earlier ones. */
  moved: number;
}

export interface PagedList<Item> {
  items: Item[];
  /** The last page that came; 0 before the first. */
  page: number;
  hasMore: boolean;
  request: PageRequest | null;
  /** What was taken away since the request was sent. */
  removed: readonly Identity[];
  /** How many rows have gone since the last page came. */
  gone: number;
  /** The last page, when all of it had been there before. */
  repeated: readonly Item[];
  /** Why the last request failed; gone with the next one. */
  failure?: unknown;
}

export interface Page<Item> {
  items: Item[];
  /** Whether further pages may come. An empty page is the last one when absent. */
  hasMore?: boolean;
}

export function newList<Item>(items: Item[] = []): PagedList<Item> {
  return { items, page: 0, hasMore: true, request: null, removed: [], gone: 0, repeated: [] };
}

/** The list with its next request, or the same list when there is nothing to ask now. */
export function ask<Item>(list: PagedList<Item>, reason: Reason): PagedList<Item> {
  if (reason === 'more') {
    if (list.request || !list.hasMore || list.page === 0) return list;
    return { ...list, request: { reason, page: list.page + 1, moved: list.gone }, removed: [], failure: undefined };
  }
  if (reason === 'again' && list.page > 1) {
    return { ...list, request: { reason, page: list.page, moved: Infinity }, removed: [], failure: undefined };
  }
  // Until a new question has its first page, there is no next one to ask for.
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
  // Once, that much may have come at the list's head meanwhile. A server that knows no pages goes on answering the same.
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
  some.length > 0 && some.length === others.length && some.every((item, place) => keyOf(item) === keyOf(others[place]));

/** Takes what is new in a list that shows the newest first; the further pages stay. */
export function renew<Item extends ListItem>(list: PagedList<Item>, firstPage: Item[]): PagedList<Item> {
  const fresh = firstPage.filter((item) => !list.removed.includes(identity(item)));
  return { ...list, items: withoutDoubles([...fresh, ...list.items]) };
}

export function remove<Item extends ListItem>(list: PagedList<Item>, gone: string | number): PagedList<Item> {
  const items = list.items.filter((item) => identity(item) !== gone);
  return { ...list, items, removed: [...list.removed, gone], gone: list.gone + list.items.length - items.length };
}

/** No list from which rows can go comes in smaller pages. */
const smallestPage = 10;

/** This page, after the earlier ones into which so many of its rows have moved up. */
export function pagesFor(page: number, moved: number): number[] {
  const first = Math.max(1, page - Math.ceil(moved / smallestPage));
  return Array.from({ length: page - first + 1 }, (_, place) => first + place);
}

export function fail<Item>(list: PagedList<Item>, request: PageRequest, failure: unknown): PagedList<Item> {
  return list.request === request ? { ...list, request: null, failure } : list;
}

/** A record that nothing identifies is known by all that it says. */
const keyOf = (item: ListItem) => identity(item) ?? JSON.stringify(item);

/** The first of each record stays. */
function withoutDoubles<Item extends ListItem>(items: Item[]): Item[] {
  const seen = new Set<Identity>();
  return items.filter((item) => {
    const key = keyOf(item);
    if (seen.has(key)) return false;
    seen.add(key);
    return true;
  });
}
