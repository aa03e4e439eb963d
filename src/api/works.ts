/** Endpoints for published pictures and videos. */
import type { Remark } from './comments';
import { at, type Bases, type Page, type Toggle } from './endpoint';
import type { Feed, FeedAsk } from './feed';
import type { UserRecord } from './people';

export interface OfWorks {
  works_id: number | string;
}

export interface WorksImage {
  image: string;
  width: number;
  height: number;
  mediumThumb?: string;
  video?: string;
  /** The key of the picture's provenance record. */
  nftKey?: string;
  /** The id under which a provenance check finds the picture. */
  nft?: string;
}

/** A published picture or video. The cache of works stores exactly these fields. */
export interface WorksRecord {
  id: number;
  hash_id?: string;
  /** The type of other content that is inserted into a feed, such as a banner. Undefined for works. */
  type?: string;
  thumb?: string;
  mediumThumb?: string;
  image?: string;
  images?: WorksImage[];
  digg?: number;
  views?: number;
  /** The time of publication in Unix seconds. */
  create_at?: number;
  width?: number;
  height?: number;
  user?: UserRecord;
  /** 1 if the work is featured. */
  status?: number;
  comments?: { total: number; [field: string]: unknown };
  latestComments?: Remark[];
  tags?: string[];
  public?: boolean;
  description?: string;
  /** What the author created: 1 picture and text, 2 the picture, 3 the text. 4 is a repost. */
  original?: number;
  allowShare?: boolean;
  shares?: number;
  favorites?: number;
  templates?: number[] | number;
  allowTip?: boolean;
  isFavorite?: boolean;
  address?: string;
  city?: string;
  district?: string;
  longitude?: number;
  latitude?: number;
  isDigg?: boolean;
  isCommented?: boolean;
  hasFollowed?: boolean;
  shareInfo?: { shareTitle?: string; shareDescription?: string; shareLink?: string };
  /** The original work, if this one is a repost. */
  forwardWorks?: WorksRecord | 'deleted';
  music?: number | string;
  title?: string;
  isNFT?: boolean;
}

/** The request that publishes a work. */
export interface WorksPublishRequest {
  /**
   * The id of this publication, created by the app. If a work with the same id arrives again, it replaces the first
   * one.
   */
  publicationId?: string;
  /** Whether the response to an earlier attempt was lost, so that the work may already be published. */
  isUnanswered?: boolean;
  /** The URLs of the uploaded pictures, or only that of the video if `hasVideo` is set. */
  imageFiles: string[];
  hasVideo?: boolean;
  /** The first frame of the video, for servers that request one (`wantsVideoStills`). */
  videoStill?: string;
  imageDescriptions?: string[];
  title?: string;
  description?: string;
  mentions?: { id: number }[];
  /** The tags of the work, separated by commas. */
  tags?: string;
  categories?: [];
  isPublic?: boolean;
  originalOption?: number;
  allowShare?: 0 | 1;
  enableNFT?: boolean;
  templateId?: number | string;
  /** Who can use the templates: 0 nobody, 1 everybody, 2 only the author. */
  templateOption?: number;
  templates?: { imageIdx: number; template: object }[] | null;
  /** The URLs of the pictures that the templates refer to as "image0", "image1" and so on. */
  templateImages?: string[] | null;
  geolocation?: object | null;
  music?: { id: number } | null;
}

/** A photo with a sentence on it. The pictures are in Base64. */
export interface ComposedWork {
  /** The photo, or "photo-" and the id of a photo from the library. */
  original: string;
  final: string;
  /** The record of the sentence, as JSON. */
  sentence: string;
}

/** The result of a provenance check for a picture: its record, or those of similar pictures. */
export interface ProvenanceFinding {
  isNFT?: boolean;
  hasSimilar?: boolean;
  works?: WorksRecord[];
  /** The `nft` ids of the similar pictures that were found. */
  similars?: string[];
}

export const worksEndpoints = ({ host }: Bases) => ({
  saveWorks: at<ComposedWork, { url: string }>(`${host}works/save`),
  /** Returns a work. `works` is undefined in the response if the work was deleted, or if the user can't see it. */
  worksDetail: at<OfWorks, { works?: WorksRecord }>(`${host}works/detail`),
  worksDigg: at<OfWorks & Toggle, { isDigg: boolean; digg: number }>(`${host}works/digg`),
  worksDiggList: at<OfWorks & Page, { userlists?: UserRecord[] }>(`${host}works/digg/list`),
  worksDelete: at<OfWorks, { message: string }>(`${host}works/delete`),
  works: {
    updateViews: at<OfWorks & { fullScreenMode?: boolean }, { views: number }>(`${host}works/update-views`),
    publish: at<WorksPublishRequest, { worksId: number; works: WorksRecord }>(`${host}works/publish`),
    /**
     * Returns the template of one picture of a work. `ownPictures` in the response are the URLs of those pictures in
     * the template that the signed-in user has uploaded.
     */
    templates: at<OfWorks & { imageIdx: number }, { template: object; ownPictures?: string[] }>(
      `${host}works/templates`,
    ),
    favorites: at<FeedAsk, Feed>(`${host}works/favorites`),
    addFavorite: at<OfWorks, { message: string }>(`${host}works/favorites/add`),
    removeFavorite: at<OfWorks, { message: string }>(`${host}works/favorites/remove`),
    forward: at<
      OfWorks & { content?: string; comment: boolean; mentions: { id: number }[]; sendId: string },
      { worksId?: number }
    >(`${host}works/forward`),
    setPublic: at<OfWorks & { public: boolean | 0 | 1 }, object>(`${host}works/set-public`),
    nftCheck: at<{ base64: string }, ProvenanceFinding>(`${host}works/nft/check`),
  },
  events: {
    /**
     * Records that a work was shared with another app: "weixin-1" is a WeChat chat, "weixin-2" 朋友圈,
     * "qq", "weibo".
     */
    shareLog: at<OfWorks & { type: string }, { shares?: number }>(`${host}events/share-log`),
  },
});
