/** What the editors put on pictures, and their fonts. */
import type { ElementRecord } from '@/templates/records';

import { at, type Bases, type Page } from './endpoint';

/** A font as the server's list and the built-in table give it. */
export interface FontRecord {
  /** A number, or the family's name for built-in fonts in documents. */
  id: number | string;
  name: string;
  fontName?: string;
  family?: string;
  file?: string;
  url?: string;
  md5?: string;
  /** As shown to the user: "9M". */
  filesize?: string;
  type?: 'ttf' | 'otf';
  locale?: string;
  lineHeightScale?: number;
  fontWeight?: string;
  preview?: string;
  previewV2?: string;
  requireVersion?: string;
  isLocal?: boolean;
  weight?: number;
  traditionalChinese?: boolean;
}

/** A category as the photo editor lists it: its elements are searched for by `name`. */
export interface ElementTab {
  id: number;
  name: string;
  displayName: string;
}

export interface ElementCategory {
  name: string;
  display_name: string;
  total: number;
  elements: ElementRecord[];
}

export const elementsEndpoints = ({ host }: Bases) => ({
  fonts: at<object, { fonts: FontRecord[] }>(`${host}fonts`),
  elements: {
    list: at<object, { category: ElementCategory[] }>(`${host}elements`),
    listByTag: at<Page & { tag: string; pageSize?: number }, { elements: ElementRecord[] }>(`${host}elements/tag`),
    detail: `${host}elements/detail`,
    queryByIds: at<{ elementIds: number[] }, { elements: ElementRecord[] }>(`${host}elements/query/ids`),
    categories: at<object, { categories: ElementTab[] }>(`${host}elements/categories`),
    /** By a category's name or any words. */
    search: at<{ tag: string; pageSize?: number }, { elements: ElementRecord[] }>(`${host}elements/search`),
  },
});
