/** Endpoints for the elements that users add to pictures. */
import type { ElementRecord } from './catalogue';
import { at, type Bases, type Page } from './endpoint';

/** A category in the photo editor. Its elements are found by searching for `name`. */
export interface ElementTab {
  id: number;
  name: string;
  displayName: string;
}

export interface ElementCategory {
  name: string;
  display_name: string;
  total?: number;
  elements?: ElementRecord[];
}

export const elementsEndpoints = ({ host }: Bases) => ({
  elements: {
    list: at<object, { category?: ElementCategory[] }>(`${host}elements`),
    listByTag: at<Page & { tag: string; pageSize?: number }, { elements?: ElementRecord[] }>(`${host}elements/tag`),
    detail: `${host}elements/detail`,
    queryByIds: at<{ elementIds: number[] }, { elements?: ElementRecord[] }>(`${host}elements/query/ids`),
    categories: at<object, { categories?: ElementTab[] }>(`${host}elements/categories`),
    /** Searches elements by the name of their category, or by any words. */
    search: at<{ tag: string; pageSize?: number }, { elements?: ElementRecord[] }>(`${host}elements/search`),
  },
});
