import type { ElementRecord } from '@/api/catalogue';
import type { ElementCategory } from '@/api/elements';
import { API } from '@/services/endpoints';
import { Settings } from '@/services/Settings';

import { ask } from './ask';
import { Model } from './Model';

/** Elements that users can add to a picture: stickers, seals, frames. */
export class Element extends Model {
  /** The categories from the latest response of the server; null before the first one. */
  static componentsList: { category: ElementCategory[] } | null = null;

  /**
   * Requests the categories and stores them. The setting "elements" also contains the editors' elements by name, so
   * each writer must change only its own part.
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

  /** The categories that are stored on the device, without a request. */
  static async knownCategories(): Promise<ElementCategory[]> {
    if (Element.componentsList) return Element.componentsList.category;
    const stored = await Settings.getAnswer<{ category?: ElementCategory[] }>('elements').catch(() => null);
    return stored?.category ?? [];
  }

  /** Requests elements by their ids, or one page of a category. */
  static async getElements(
    data: { elementIds: number[] } | { tag: string; page: number },
  ): Promise<{ elements: ElementRecord[] }> {
    const url = 'elementIds' in data ? API.elements.queryByIds : API.elements.listByTag;
    const { elements } = await ask(url, data);
    return { elements: Object.values(elements ?? {}) };
  }
}
