/** Lists of works: the home feed, categories, search. */
import { at, type Bases, type Page } from './endpoint';
import type { UserRecord } from './people';
import type { LibraryPhoto } from './photos';
import type { GeoPoint } from './places';
import type { WorksRecord } from './works';

export interface FeedAsk extends Page {
  filter?: string;
  worksType?: string;
  /** Works that were shown already. */
  ignoreIds?: number[];
}

export interface Feed {
  works?: WorksRecord[];
  events?: unknown[];
  promotion?: any;
}

export interface WorksSearch extends FeedAsk {
  /** Words, or the name of a category or tag. */
  tags?: string;
  type?: string;
  systemTags?: string;
  geolocation?: GeoPoint;
  /** Of works with a tag; the newest come first when absent. */
  orderBy?: 'heat' | 'worksId';
  /** For cards, which show the latest comments; tiles don't. */
  withComments?: boolean;
}

/** A cover that stands among the works of the feed. */
export interface FlowEntry {
  id: number;
  /** The place in the list. */
  show_location: number;
  /** For a list of one column, and for one of two. */
  cover_image: string;
  cover_image_w: number;
  cover_image_h: number;
  cover_image_s: string;
  cover_image_s_w: number;
  cover_image_s_h: number;
  type: 'works' | 'templates' | 'works-features' | 'topics' | 'webview' | 'app-page' | 'photos';
  title: string;
  open_url?: string;
  /** 1: the opened web page keeps its navigation bar. */
  is_nav?: 0 | 1;
  parameter?: string;
  key_work?: string;
  describe?: string;
  /** Header pictures of the opened page, for plain screens and for those with a notch. */
  head_image?: string;
  head_images?: string;
  /** Ways on that are shown over the cover. */
  tags?: { tag_type: string; title: string; tags: string; parameter?: string }[];
}

export interface Category {
  id: number;
  name: string;
  display_name: string;
}

export interface Categories extends Record<'presetCategories' | 'defaultCategories' | 'categories', Category[]> {
  publishCategories: Category[];
  /** Topics that people are invited to. */
  eventTags: Omit<Category, 'name'>[];
}

export const feedEndpoints = ({ host, msHost }: Bases) => ({
  followWorks: at<FeedAsk, Feed>(`${host}works/follows`),
  search: {
    recommend: `${host}search/recommend`,
    recommendTags: at<object, { tags?: { id: number; display_name: string }[] }>(`${host}search/recommend/tags`),
  },
  /** Works, users and photos in one search. */
  searchAll: at<
    Page & { keywords: string; tags?: string; type?: string; worksOnly?: boolean },
    {
      /** Each with their newest work. */
      users?: (UserRecord & { works?: WorksRecord[] })[];
      photos?: LibraryPhoto[];
      works?: WorksRecord[];
    }
  >(`${host}search`),
  informationFlow: at<object, { data?: FlowEntry[] }>(`${msHost}events/information_flow/list`),
  works: {
    works: at<FeedAsk, Feed>(`${host}works`),
    search: at<WorksSearch, Feed>(`${host}works/search`),
    searchZhonghua: at<WorksSearch, Feed>(`${host}works/zhonghua/search`),
    category: at<object, Categories>(`${host}works/category`),
  },
});
