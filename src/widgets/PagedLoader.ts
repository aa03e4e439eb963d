import type { ListItem } from './list/listRows';
import {
  accept,
  ask,
  fail,
  newList,
  noteGone,
  type Page,
  type PagedList,
  type PageRequest,
  pagesFor,
  type Reason,
  remove,
  renew,
} from './pagedList';

/**
 * The maximum number of pages in a row that `loadMore` skips because the list already contains all their rows. This
 * happens when new rows were added at the start of the list.
 */
const MOST_REPEATED = 5;

/**
 * Loads one page. `last` is the last row of the list so far, for endpoints that return the rows after a given one. The
 * result can be undefined, because servers omit lists that are empty.
 */
export type FetchPage<Item> = (page: number, last?: Item) => Promise<Page<Item> | Item[] | undefined>;

/**
 * Loads a list page by page. Class components create a loader and store the lists that it reports in their state.
 * Function components use `usePagedList`.
 *
 *     users = new PagedLoader(
 *       (page) => ask(API.fans, { page }).then(({ users }) => users),
 *       (list) => this.setState({ list }),
 *     );
 */
export class PagedLoader<Item extends ListItem> {
  list = newList<Item>();
  /** Increases whenever all rows are requested again or removed. */
  private beginnings = 0;

  constructor(
    private fetchPage: FetchPage<Item>,
    private onChange: (list: PagedList<Item>) => void,
  ) {}

  /**
   * Loads the first page, with a new `fetchPage` if one is given, for example for another search. The previous rows
   * stay visible until the response arrives. If a request with a new `fetchPage` fails, they are removed, because they
   * belong to the previous search.
   */
  load = (fetchPage?: FetchPage<Item>) => {
    this.fetchPage = fetchPage ?? this.fetchPage;
    return this.run('load', fetchPage !== undefined);
  };

  refresh = () => this.run('refresh');

  loadMore = async () => {
    for (let tried = 0; tried < MOST_REPEATED; tried++) {
      const { page } = this.list;
      await this.run('more');
      // A page without new rows doesn't make the list longer, so scrolling wouldn't trigger the next request. Load the
      // next page immediately.
      if (this.list.page === page || this.list.repeated.length === 0) return;
    }
  };

  /**
   * Reloads all pages that have been loaded, because rows may have been added or removed anywhere in the list. The
   * scroll position doesn't change.
   */
  readAgain = () => this.run('again');

  /**
   * Adds the latest rows at the start of a list that shows the newest first. If the user has loaded further pages, they
   * stay, and so does the scroll position.
   */
  async catchUp(): Promise<void> {
    if (this.list.page <= 1) return this.refresh();
    const { beginnings } = this;
    const page = await this.readPage(1).catch(() => undefined);
    // If the list has been refreshed meanwhile, or belongs to another user, the response is outdated.
    if (page && beginnings === this.beginnings) this.set(renew(this.list, page.items));
  }

  /** Removes a row permanently, such as the row of a deleted work. */
  remove = (id: string | number) => this.set(remove(this.list, id));

  /**
   * Call this if a row no longer belongs to the list on the server but stays visible, such as a person whom the user
   * has just unfollowed. Later rows have moved up on the server, and the next request takes that into account.
   */
  noteGone = () => this.set(noteGone(this.list));

  /**
   * Resets the list, for example when the user signs out. All rows are removed, and the response to a pending request
   * is ignored.
   */
  forget = () => {
    this.beginnings++;
    this.set(newList());
  };

  /** Changes the rows directly, for example to show cached rows first or to add a new comment. */
  edit(change: (items: Item[]) => Item[]) {
    this.set({ ...this.list, items: change(this.list.items) });
  }

  private set(list: PagedList<Item>) {
    if (list === this.list) return;
    this.list = list;
    this.onChange(list);
  }

  private async fetch({ page, moved }: PageRequest): Promise<Page<Item>> {
    const pages = await Promise.all(pagesFor(page, moved).map((each) => this.readPage(each)));
    const { items, hasMore = items.length > 0 } = pages.at(-1)!;
    return { items: pages.flatMap((each) => each.items), hasMore };
  }

  private async readPage(page: number): Promise<Page<Item>> {
    const answer = await this.fetchPage(page, this.list.items.at(-1)).catch((failure) => {
      // Some servers return an error for a page after the last one.
      if (!failure?.noMoreData) throw failure;
    });
    return Array.isArray(answer) ? { items: answer } : (answer ?? { items: [] });
  }

  private async run(reason: Reason, isNewQuestion = false): Promise<void> {
    const asked = ask(this.list, reason);
    const { request } = asked;
    if (asked === this.list || !request) return;
    if (reason !== 'more') this.beginnings++;
    this.set(asked);
    try {
      const page = await this.fetch(request);
      this.set(accept(this.list, request, page));
    } catch (failure) {
      const failed = fail(this.list, request, failure);
      this.set(isNewQuestion && failed !== this.list ? { ...failed, items: [] } : failed);
    }
  }
}

/**
 * Returns the props with which `RefreshableView` shows a paged list: `<RefreshableView {...listProps(list, loader)}
 * renderItem={…} />`
 */
export function listProps<Item extends ListItem>(
  list: PagedList<Item>,
  loader: Pick<PagedLoader<Item>, 'load' | 'refresh' | 'loadMore'>,
) {
  const { request, page, hasMore, failure } = list;
  return {
    data: list.items,
    isRefreshing: request?.reason === 'refresh',
    isInfiniting: request !== null && request.reason !== 'refresh',
    allowInfinite: hasMore,
    onRefresh: loader.refresh,
    onInfinite: loader.loadMore,
    onRetry: hasMore && failure !== undefined ? () => void (page === 0 ? loader.load() : loader.loadMore()) : undefined,
  };
}
