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
  /** Tells the feed from others: its first page is kept under this name for the next start. */
  name: string;
  /** `seen`: the works that were shown, which a page needn't bring again. */
  askPage(page: number, seen: number[]): Promise<FeedPage>;
  /** What stands among the works of the first page. */
  askFlow?(): Promise<FlowEntry[]>;
  onPromotion?(promotion: Promotion): void;
  /** A refresh brings the newest works, whether they were seen or not. */
  isNewestFirst?: boolean;
  /** The rows are works of followed people. */
  isFollows?: boolean;
}

/** So long the first page waits for what stands among its works; later it would push them about. */
const PATIENCE = 500;
/** A refresh brings what wasn't seen yet, until this many works were. */
const MANY_SEEN = 200;

/**
 * A feed without its views: its rows page by page, the first page kept for the next start, and new works
 * that wait until the user is back at the top.
 */
export class FeedList {
  list = newList<FeedRow>();
  /** Works that have come by news and aren't among the rows yet, the newest first. */
  waiting: FeedRow[] = [];
  private seen = new Set<number>();
  private flow: FlowEntry[] = [];
  private loader: PagedLoader<FeedRow>;

  constructor(
    private source: FeedSource,
    private onChange: (list: FeedList['list']) => void,
  ) {
    this.loader = new PagedLoader((page) => this.fetchPage(page), this.take);
  }

  /** Shows the page of last time at once, and asks for the first one behind it. */
  async open(): Promise<void> {
    const atHand = takePage(this.source.name);
    if (atHand) this.show(atHand);
    const loaded = this.load();
    if (!atHand) await this.showKept();
    await loaded;
  }

  /** The first page anew, as for somebody who opens the feed. */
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

  /** Takes a deleted work away, or one whose author is blocked: it may come back. True: it was the last of those that wait. */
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

  /** Puts the waiting works above the others; false when there are none. */
  showWaiting(): boolean {
    const { waiting } = this;
    if (waiting.length === 0) return false;
    this.waiting = [];
    const isNew = (row: FeedRow) => !waiting.some(({ id }) => id === row.id);
    this.loader.edit((rows) => [...waiting, ...rows.filter(isNew)]);
    return true;
  }

  /** For the next person: rows and answers on their way were the last one's. */
  forget = (): void => {
    this.waiting = [];
    this.seen.clear();
    this.loader.forget();
  };

  private take = (list: FeedList['list']) => {
    // The rows of last time count as seen only when the service has sent them again.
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
    const { works, promotion } = await source.askPage(page, [...this.seen]);
    await flow;
    // Taken over by a later request, or by somebody else's sign-in.
    if (this.loader.list.request !== request) return [];
    const rows = takeRows(works, source.isFollows);
    if (isFurther) return rows;

    if (promotion) source.onPromotion?.(promotion);
    // Nothing new is no reason to take away what is there.
    if (rows.length === 0) return { items: this.list.items, hasMore: false };
    keepPage(source.name, { works, flow: this.flow });
    return insertFlow(rows, this.flow);
  }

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
