/** The photo library and the gallery of old paintings. */
import { at, type Bases, type Page } from './endpoint';
import type { ListedSentence, SentenceRecord } from './sentences';

/** A photo that people may make their pictures from. */
export interface LibraryPhoto {
  id: string | number;
  image: string;
  imageMedium: string;
  imageThumb: string;
  /** In full size, where `image` is smaller. */
  original?: string;
  width: number;
  height: number;
  /** Of the full picture, in bytes. */
  filesize?: number;
  isFavorite?: boolean;
}

export interface LibraryCategory {
  id: number;
  name: string;
  display_name: string;
}

/** A painting or a piece of calligraphy in a list, by its first picture. */
export interface ArtPhoto {
  id: string | number;
  name?: string;
  img_path: string;
  width: number;
  height: number;
  /** Bytes. */
  size: number;
}

export interface ArtCategory {
  cid: string | number;
  cname: string;
  /** Addresses of its banner; the second is for screens with a notch. */
  bann: string;
  banns: string;
}

export type ArtPicture = Omit<ArtPhoto, 'id' | 'name'>;

export interface ArtWork {
  img_path: ArtPicture[];
  name: string;
  author: string;
  years: string;
  material_quality: string;
  producing_area: string;
  source: string;
  explain: string;
  tags: string[];
  /** Whether the person who asks has kept it. */
  collection: boolean;
}

export interface ArtPage {
  category?: ArtCategory;
  photo_count?: number;
  photo?: ArtPhoto[];
}

export const photosEndpoints = ({ host, msHost }: Bases) => ({
  /** `tag` "category" asks for the categories alone. */
  getPhotoLibrary: at<
    Page & { sentence?: SentenceRecord | null; tag?: string; from?: string },
    {
      photos?: LibraryPhoto[];
      category?: LibraryCategory[];
      mainTags?: string[];
      subTags?: string[];
      hotTags?: string[];
    }
  >(`${host}photo-library`),
  updateUserAvailablePhotoCounts: `${host}photo-library/update-counts`,
  getPhotoDetail: at<
    { photo_id: string | number },
    {
      /** By name: how many photos have this tag too, and one of them. */
      tags?: Record<string, { totalRecords: number; image?: string }>;
      sentences?: ListedSentence[];
      isFavorite?: boolean;
    }
  >(`${host}photo-library/detail`),
  photos: {
    favorites: at<Page & { from?: string }, { photos?: LibraryPhoto[] }>(`${host}photo-library/favorites`),
    addFavorite: at<{ photo_id: string | number }, { message?: string }>(`${host}photo-library/favorites/add`),
    removeFavorite: at<{ photo_id: string | number }, { message?: string }>(`${host}photo-library/favorites/remove`),
  },
  artPhotos: {
    /** `type` "tag": works with just this tag. */
    search: at<Page & { keywords?: string; type?: 'tag' | '' }, { data: ArtPage }>(`${msHost}photos/search`),
    category: at<object, { data?: { category: ArtCategory; photo?: ArtPhoto[] }[] }>(
      `${msHost}photos/get_category_photo`,
    ),
    byPid: at<Page & { category_id: string | number }, { data: ArtPage }>(`${msHost}photos/get_pid_photo`),
    /** Its `tags` may be a record by their names, too. */
    info: at<{ id: string | number }, { data: Partial<ArtWork> }>(`${msHost}photos/get_photo_info`),
    tagCounts: at<{ id: string | number }, { data?: { tag: string; photo_count: number; photo?: ArtPicture }[] }>(
      `${msHost}photos/get_tags_photo_number`,
    ),
    /** `type` 1 keeps a work, 2 gives it up. */
    collection: at<{ id: string | number; type: 1 | 2 }, { message?: string }>(`${msHost}photos/collection`),
    hotKeywords: at<object, { data?: { hot_words?: string[] } }>(`${msHost}photos/hot_keywords`),
  },
});
