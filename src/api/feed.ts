/** Endpoints for lists of works: the home feed, categories, search. */
import { at, type Bases, type Page } from './endpoint';
import type { UserRecord } from './people';
import type { LibraryPhoto } from './photos';
import type { GeoPoint } from './places';
import type { WorksRecord } from './works';

export interface FeedAsk extends Page {
  filter?: string;
  worksType?: string;
  /** The ids of works that the user has already seen. */
  ignoreIds?: number[];
}

export interface Feed {
  works?: WorksRecord[];
  events?: unknown[];
  promotion?: any;
}

export interface WorksSearch extends FeedAsk {
  /** Search words, or the name of a category or tag. */
  tags?: string;
  type?: string;
  systemTags?: string;
  geolocation?: GeoPoint;
  /** The order of works with a tag. By default the newest come first. */
  orderBy?: 'heat' | 'worksId';
  /** Whether the response includes the latest comments on each work, which cards show and tiles don't. */
  withComments?: boolean;
}

/** A cover that is inserted between the works of the feed. */
export interface FlowEntry {
  id: number;
  /** The index in the feed at which the cover is inserted. */
  show_location: number;
  /** The picture for lists with one column, and the one for lists with two. */
  cover_image: string;
  cover_image_w: number;
  cover_image_h: number;
  cover_image_s: string;
  cover_image_s_w: number;
  cover_image_s_h: number;
  type: 'works' | 'templates' | 'works-features' | 'topics' | 'webview' | 'app-page' | 'photos';
  title: string;
  open_url?: string;
  /** 1 if the web page that the cover opens keeps the app's navigation bar. */
  is_nav?: 0 | 1;
  parameter?: string;
  key_work?: string;
  describe?: string;
  /** Header pictures of the opened screen, the second one for screens with a notch. */
  head_image?: string;
  head_images?: string;
  /** Links that are shown on the cover. */
  tags?: { tag_type: string; title: string; tags: string; parameter?: string }[];
}

export interface Category {
  id: number;
  name: string;
  display_name: string;
}

export interface Categories extends Record<'presetCategories' | 'defaultCategories' | 'categories', Category[]> {
  publishCategories: Category[];
  /** The topics of current events. */
  eventTags: Omit<Category, 'name'>[];
}

export const feedEndpoints = ({ host, msHost }: Bases) => ({
  followWorks: at<FeedAsk, Feed>(`${host}works/follows`),
  search: {
    recommend: `${host}search/recommend`,
    recommendTags: at<object, { tags?: { id: number; display_name: string }[] }>(`${host}search/recommend/tags`),
  },
  /** Searches works, users and photos at once. */
  searchAll: at<
    Page & { keywords: string; tags?: string; type?: string; worksOnly?: boolean },
    {
      /** Users, each with their newest work. */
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
