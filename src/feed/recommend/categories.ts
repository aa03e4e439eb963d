/**
 * The categories of the home feed: those that the service sets first, and those that the user has chosen.
 * The user's choice is kept in the app alone.
 */
import { useSyncExternalStore } from 'react';

import type { Categories, Category } from '@/api/feed';
import { Works } from '@/models/Works';
import { jsonStore } from '@/services/jsonStore';

export const hot: Category = { id: 0, name: '热门', display_name: '热门' };

interface Shown {
  /** Always first, and not for the user to move. */
  preset: Category[];
  own: Category[];
  /** All that may be chosen; undefined until the service has answered. */
  choice?: Category[];
}

type Stored = Pick<Categories, 'presetCategories' | 'defaultCategories'>;

const key = 'custom-works-category';

export const withoutRepeats = (list: Category[]) =>
  list.filter(({ id }, place) => list.findIndex((other) => other.id === id) === place);

const listOr = (list: unknown, otherwise: Category[]): Category[] =>
  Array.isArray(list) && list.length > 0 ? list : otherwise;

export class FeedCategories {
  shown: Shown = { preset: [hot], own: [] };
  /** Whether a choice of the user is known, which the service's suggestion mustn't replace. */
  private isChosen = false;
  private listeners = new Set<() => void>();

  watch = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  async open(): Promise<void> {
    // Before the pictures of the feed, which would hold it up.
    const asked = this.ask();
    let mayStore = true;
    try {
      const stored = await jsonStore.get<Stored>(key);
      if (stored && !this.isChosen) {
        this.isChosen = true;
        const own = Array.isArray(stored.defaultCategories) ? stored.defaultCategories : [];
        this.set({ preset: listOr(stored.presetCategories, [hot]), own: withoutRepeats(own) });
      }
    } catch (failure) {
      // What can't be read may still be there, unless it is no record at all.
      mayStore = failure instanceof SyntaxError;
    }
    this.take(await asked, mayStore);
  }

  /** Asks again when there is hardly anything to see. */
  async reload(): Promise<void> {
    if (this.shown.preset.length + this.shown.own.length <= 1) this.take(await this.ask(), true);
  }

  /** The user's own list, in the user's order. */
  choose(own: Category[]): void {
    this.isChosen = true;
    this.set({ own: withoutRepeats(own) });
    this.store();
  }

  private ask = () => Works.getCategory().catch(() => undefined);

  private take(answer: Categories | undefined, mayStore: boolean) {
    if (!answer) return;
    const preset = listOr(answer.presetCategories, this.shown.preset);
    if (this.isChosen) {
      this.set({ preset, choice: answer.categories });
      return;
    }
    this.set({ preset, own: withoutRepeats(answer.defaultCategories ?? []), choice: answer.categories });
    if (mayStore) this.store();
  }

  private store() {
    const { preset, own } = this.shown;
    jsonStore.set(key, { presetCategories: preset, defaultCategories: own }).catch(() => undefined);
  }

  private set(change: Partial<Shown>) {
    this.shown = { ...this.shown, ...change };
    for (const tell of [...this.listeners]) tell();
  }
}

export const feedCategories = new FeedCategories();

export const useCategories = () => useSyncExternalStore(feedCategories.watch, () => feedCategories.shown);
