import type { FlowEntry } from '@/api/feed';
import { wait } from '@/platform/promises';
import { newList } from '@/widgets/pagedList';
import { PagedLoader } from '@/widgets/PagedLoader';

import { type FeedRow, isItem, type SentRow, takeRows } from './feedRows';
import { insertFlow } from './informationFlow';
import { type FirstPage, keepPage, readPage, takePage } from './keptPages';
import type { Promotion } from './promotion';

export interface FeedPage {
  works: SentRow[];
  promotion?: Promotion;
}

export interface FeedSource {
  /** Identifies the feed. Its first page is stored under this name for the next start. */
  name: string;
  /** `seen`: the ids of works that were already shown, which the service can leave out of the page. */
  askPage(page: number, seen: number[]): Promise<FeedPage>;
  /** Requests the banners and covers that are inserted between the works of the first page. */
  askFlow?(): Promise<FlowEntry[]>;
  onPromotion?(promotion: Promotion): void;
  /** A refresh loads the newest works, including those that were already shown. */
  isNewestFirst?: boolean;
  /** The rows are works by followed users. */
  isFollows?: boolean;
}

/**
 * Milliseconds that the first page waits for the entries that are inserted between its works. Inserted later, they
 * would move the works on the screen.
 */
const PATIENCE = 500;
/** A refresh skips works that were already shown, until this many have been shown. Then it starts over. */
const MANY_SEEN = 200;

/**
 * The data of a feed without its views: its rows in pages, the first page stored for the next start, and new works that
 * wait until the user is back at the top.
 */
export class FeedList {
  list = newList<FeedRow>();
  /** New works that were announced by a push event and aren't among the rows yet, the newest first. */
  waiting: FeedRow[] = [];
  private seen = new Set<number>();
  /** Whether all unseen works are in the list, which then continues with the seen ones that it doesn't contain yet. */
  private isRepeating = false;
  private flow: FlowEntry[] = [];
  private loader: PagedLoader<FeedRow>;

  constructor(
    private source: FeedSource,
    private onChange: (list: FeedList['list']) => void,
  ) {
    this.loader = new PagedLoader((page) => this.fetchPage(page), this.take);
  }

  /** Shows the stored first page immediately, and requests the current one in the background. */
  async open(): Promise<void> {
    const atHand = takePage(this.source.name);
    if (atHand) this.show(atHand);
    const loaded = this.load();
    if (!atHand) await this.showKept();
    await loaded;
  }

  /** Loads the first page again, as if the feed had just been opened. */
  load(): Promise<void> {
    this.seen.clear();
    return this.loader.load();
  }

  refresh = (): Promise<void> => {
    this.waiting = [];
    if (this.source.isNewestFirst || this.seen.size > MANY_SEEN) this.seen.clear();
    return this.loader.refresh();
  };

  loadMore = () => this.loader.loadMore();

  /**
   * Removes a work that was deleted or whose author was blocked. The service may send the work again after its author
   * was unblocked. Returns true if it was the last waiting work.
   */
  remove = (id: number): boolean => {
    this.seen.delete(id);
    const waited = this.waiting.length;
    this.waiting = this.waiting.filter((row) => row.id !== id);
    this.loader.remove(id);
    return waited > 0 && this.waiting.length === 0;
  };

  announce(row: FeedRow): void {
    this.waiting = [row, ...this.waiting.filter(({ id }) => id !== row.id)];
  }

  /** Inserts the waiting works above the others. Returns false if there are none. */
  showWaiting(): boolean {
    const { waiting } = this;
    if (waiting.length === 0) return false;
    this.waiting = [];
    const isNew = (row: FeedRow) => !waiting.some(({ id }) => id === row.id);
    this.loader.edit((rows) => [...waiting, ...rows.filter(isNew)]);
    return true;
  }

  /** Empties the feed when another user signs in. Pending responses belong to the previous user and are ignored. */
  forget = (): void => {
    this.waiting = [];
    this.seen.clear();
    this.loader.forget();
  };

  private take = (list: FeedList['list']) => {
    // Rows from the stored page count as seen only when the service has sent them again.
    if (list.page > 0 && list.items !== this.list.items) {
      for (const row of list.items) if (!isItem(row)) this.seen.add(row.id);
    }
    this.list = list;
    this.onChange(list);
  };

  private async fetchPage(page: number) {
    const { source } = this;
    const { request } = this.loader.list;
    const isFurther = request?.reason === 'more';
    const flow = isFurther ? undefined : this.askFlow();
    if (!isFurther) this.isRepeating = false;
    const { works, promotion } = await (isFurther ? this.askFurther(page) : source.askPage(page, [...this.seen]));
    await flow;
    // A later request or another user's sign-in has replaced this request.
    if (this.loader.list.request !== request) return [];
    const rows = takeRows(works, source.isFollows);
    if (isFurther) return rows;

    if (promotion) source.onPromotion?.(promotion);
    // If a refresh returns no new works, the previous rows stay.
    if (rows.length === 0) return { items: this.list.items, hasMore: this.listed().length < this.seen.size };
    keepPage(source.name, { works, flow: this.flow });
    return insertFlow(rows, this.flow);
  }

  private async askFurther(page: number): Promise<FeedPage> {
    const { source, seen } = this;
    const { request } = this.loader.list;
    const listed = this.listed();
    if (!this.isRepeating) {
      const answer = await source.askPage(page, [...seen]);
      const isEnd = answer.works.length === 0 && this.loader.list.request === request;
      if (!isEnd || listed.length === seen.size) return answer;
      this.isRepeating = true;
    }
    return source.askPage(page, listed);
  }

  /** Returns the ids of the works in the list. */
  private listed = () => this.list.items.flatMap((row) => (isItem(row) ? [] : row.id));

  private async askFlow() {
    const answer = this.source.askFlow?.().then((entries) => (this.flow = entries));
    if (answer) await Promise.race([answer, wait(PATIENCE)]);
  }

  private async showKept() {
    const { request } = this.list;
    const kept = await readPage(this.source.name);
    const { page, items, failure } = this.list;
    const isWaiting = page === 0 && items.length === 0 && (this.list.request === request || failure !== undefined);
    if (isWaiting && kept) this.show(kept);
  }

  private show({ works, flow = [] }: FirstPage) {
    this.loader.edit(() => insertFlow(takeRows(works), flow));
  }
}
