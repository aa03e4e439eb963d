/** Published pictures and videos. */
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
  /** Of a picture whose origin is recorded. */
  nftKey?: string;
  /** By which a check of provenance names it. */
  nft?: string;
}

/** A published picture or video. The works cache keeps exactly these fields. */
export interface WorksRecord {
  id: number;
  hash_id?: string;
  /** Set on the inserted items of a feed, which are no works. */
  type?: string;
  thumb?: string;
  mediumThumb?: string;
  image?: string;
  images?: WorksImage[];
  digg?: number;
  views?: number;
  /** Unix seconds. */
  create_at?: number;
  width?: number;
  height?: number;
  user?: UserRecord;
  /** 1: featured. */
  status?: number;
  comments?: { total: number; [field: string]: unknown };
  latestComments?: Remark[];
  tags?: string[];
  public?: boolean;
  description?: string;
  /** 1 picture and text are the author's own, 2 the picture, 3 the text, 4 a repost. */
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
  /** The work that this one passes on. */
  forwardWorks?: WorksRecord | 'deleted';
  music?: number | string;
  title?: string;
  isNFT?: boolean;
}

/** A new work. */
export interface WorksPublishRequest {
  /** Made by the app: what comes again under the same name takes the place of the first. */
  publicationId?: string;
  /** Addresses of uploads: the pictures, or with `hasVideo` the video alone. */
  imageFiles: string[];
  hasVideo?: boolean;
  /** How the video begins, for a server that wants it (`wantsVideoStills`). */
  videoStill?: string;
  imageDescriptions?: string[];
  title?: string;
  description?: string;
  mentions?: { id: number }[];
  /** Separated by commas. */
  tags?: string;
  categories?: [];
  isPublic?: boolean;
  originalOption?: number;
  allowShare?: 0 | 1;
  enableNFT?: boolean;
  templateId?: number | string;
  /** Who may use the templates: 0 nobody, 1 everybody, 2 the author. */
  templateOption?: number;
  templates?: { imageIdx: number; template: object }[] | null;
  /** Pictures that the templates name "image0", "image1" … */
  templateImages?: string[] | null;
  geolocation?: object | null;
  music?: { id: number } | null;
}

/** A photo with a sentence on it. The pictures are Base64. */
export interface ComposedWork {
  /** The photo; "photo-" and its id for one of the picture library. */
  original: string;
  final: string;
  /** The sentence's record, as JSON. */
  sentence: string;
}

/** What is on record of a picture, or of pictures like it. */
export interface ProvenanceFinding {
  isNFT?: boolean;
  hasSimilar?: boolean;
  works?: WorksRecord[];
  /** The pictures that were found, by their `nft`. */
  similars?: string[];
}

export const worksEndpoints = ({ host }: Bases) => ({
  saveWorks: at<ComposedWork, { url: string }>(`${host}works/save`),
  /** Without `works` when it is there no more, or not for this person. */
  worksDetail: at<OfWorks, { works?: WorksRecord }>(`${host}works/detail`),
  worksDigg: at<OfWorks & Toggle, { isDigg: boolean; digg: number }>(`${host}works/digg`),
  worksDiggList: at<OfWorks & Page, { userlists?: UserRecord[] }>(`${host}works/digg/list`),
  worksDelete: at<OfWorks, { message: string }>(`${host}works/delete`),
  works: {
    updateViews: at<OfWorks & { fullScreenMode?: boolean }, { views: number }>(`${host}works/update-views`),
    publish: at<WorksPublishRequest, { worksId: number; works: WorksRecord }>(`${host}works/publish`),
    templates: at<OfWorks & { imageIdx: number }, { template: object }>(`${host}works/templates`),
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
    /** A work has gone out to another app: "weixin-1" to a chat there, "weixin-2" to the user's circle, "qq", "weibo". */
    shareLog: at<OfWorks & { type: string }, { shares?: number }>(`${host}events/share-log`),
  },
});
