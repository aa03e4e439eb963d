import type { ElementRecord } from '@/api/catalogue';
import type { ElementCategory } from '@/api/elements';
import { API } from '@/services/endpoints';
import { Settings } from '@/services/Settings';

import { ask } from './ask';
import { Model } from './Model';

/** What the editors can put on a picture: stickers, seals, frames. */
export class Element extends Model {
  /** The categories as the server gave them last; null until it was asked. */
  static componentsList: { category: ElementCategory[] } | null = null;

  /**
   * Refreshes the categories. The setting "elements" also holds the editors' elements by name, so each
   * writer changes its own part of it.
   */
  static async update() {
    const reply = await ask(API.elements.list);
    const { category = [] } = reply;
    if (category.length > 0) {
      Element.componentsList = { category };
      await Settings.updateItem<object>('elements', (stored) => ({ ...stored, category })).catch(() => undefined);
    }
    return reply;
  }

  /** What is known of them without asking the server. */
  static async knownCategories(): Promise<ElementCategory[]> {
    if (Element.componentsList) return Element.componentsList.category;
    const stored = await Settings.getAnswer<{ category?: ElementCategory[] }>('elements').catch(() => null);
    return stored?.category ?? [];
  }

  /** Elements by their ids, or a page of a category. */
  static async getElements(
    data: { elementIds: number[] } | { tag: string; page: number },
  ): Promise<{ elements: ElementRecord[] }> {
    const url = 'elementIds' in data ? API.elements.queryByIds : API.elements.listByTag;
    const { elements } = await ask(url, data);
    return { elements: Object.values(elements ?? {}) };
  }
}
