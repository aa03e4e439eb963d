import type { ListItem } from './list/listRows';
import {
  accept,
  ask,
  fail,
  newList,
  type Page,
  type PagedList,
  type PageRequest,
  pagesFor,
  type Reason,
  remove,
  renew,
} from './pagedList';

/** So many pages in a row may have been there before: that much has come at the list's head meanwhile. */
const MOST_REPEATED = 5;

/** Servers leave out lists that are empty. */
export type FetchPage<Item> = (page: number) => Promise<Page<Item> | Item[] | undefined>;

/**
 * Loads a list page by page. A screen of the class kind keeps one and draws what it reports; a
 * function component uses `usePagedList`.
 *
 *     users = new PagedLoader(
 *       (page) => ask(API.fans, { page }).then(({ users }) => users),
 *       (list) => this.setState({ list }),
 *     );
 */
export class PagedLoader<Item extends ListItem> {
  list = newList<Item>();

  constructor(
    private fetchPage: FetchPage<Item>,
    private onChange: (list: PagedList<Item>) => void,
  ) {}

  /**
   * Asks for the first page, of a new question when one is given. The rows stay until it is there; when it
   * fails, they go with the question that they answered.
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
      // After a page that was there before, the list's end is where it was, so nobody would ask for the next one.
      if (this.list.page === page || this.list.repeated.length === 0) return;
    }
  };

  /** Rows may have come or gone anywhere in the list. Who has read on keeps the place. */
  readAgain = () => this.run('again');

  /** There is news at the head of a list that shows the newest first. Who has read on keeps the place. */
  async catchUp(): Promise<void> {
    if (this.list.page <= 1) return this.refresh();
    const page = await this.readPage(1).catch(() => undefined);
    if (page) this.set(renew(this.list, page.items));
  }

  /** Takes a row away for good, such as a deleted work's. */
  remove = (id: string | number) => this.set(remove(this.list, id));

  /** A row has gone for the service, but stays in sight, such as a person who isn't followed any more. */
  noteGone = () => this.set({ ...this.list, gone: this.list.gone + 1 });

  /** Back to the beginning, as when somebody signs out: the rows go, and an answer on its way is dropped. */
  forget = () => this.set(newList());

  /** Changes the rows by hand: kept ones are shown first, a comment was written. */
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
    const answer = await this.fetchPage(page).catch((failure) => {
      // A page behind the last one may be refused.
      if (!failure?.noMoreData) throw failure;
    });
    return Array.isArray(answer) ? { items: answer } : (answer ?? { items: [] });
  }

  private async run(reason: Reason, isNewQuestion = false): Promise<void> {
    const asked = ask(this.list, reason);
    const { request } = asked;
    if (asked === this.list || !request) return;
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

/** What `RefreshableView` takes of a paged list: `<RefreshableView {...listProps(list, loader)} renderItem={…} />` */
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
