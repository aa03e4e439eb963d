/**
 * The categories of the home feed: first those that the service prescribes, then those that the user has chosen. The
 * user's choice is stored on the device only.
 */
import { useSyncExternalStore } from 'react';

import type { Categories, Category } from '@/api/feed';
import { Works } from '@/models/Works';
import { jsonStore } from '@/services/jsonStore';

export const hot: Category = { id: 0, name: '热门', display_name: '热门' };

interface Shown {
  /** Categories that always come first and that the user can't move. */
  preset: Category[];
  own: Category[];
  /** All categories that the user can choose from. Undefined until the service has responded. */
  choice?: Category[];
}

type Stored = Pick<Categories, 'presetCategories' | 'defaultCategories'>;

const key = 'custom-works-category';

export const withoutRepeats = (list: Category[]) =>
  list.filter(({ id }, index) => list.findIndex((other) => other.id === id) === index);

const listOr = (list: unknown, otherwise: Category[]): Category[] =>
  Array.isArray(list) && list.length > 0 ? list : otherwise;

export class FeedCategories {
  shown: Shown = { preset: [hot], own: [] };
  /** Whether the user's own choice is known. The service's suggestion must not replace it. */
  private isChosen = false;
  private listeners = new Set<() => void>();

  watch = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  async open(): Promise<void> {
    // Send the request before the feed requests its pictures, which would delay it.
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
      // After a failed read the user's choice may still be stored, so don't overwrite it, unless the stored value isn't
      // valid JSON.
      mayStore = failure instanceof SyntaxError;
    }
    this.take(await asked, mayStore);
  }

  /** Requests the categories again if the bar shows only one or none. */
  async reload(): Promise<void> {
    if (this.shown.preset.length + this.shown.own.length <= 1) this.take(await this.ask(), true);
  }

  /** Replaces the user's categories with this list, in this order. */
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
