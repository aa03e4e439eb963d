/** Endpoints for the photo library and for the gallery of historical paintings. */
import { at, type Bases, type Page } from './endpoint';
import type { ListedSentence, SentenceRecord } from './sentences';

/** A photo from the library, which users can make pictures from. */
export interface LibraryPhoto {
  id: string | number;
  image: string;
  imageMedium: string;
  imageThumb: string;
  /** The URL of the photo in full size, if `image` is smaller. */
  original?: string;
  width: number;
  height: number;
  /** The size of the original file, in bytes. */
  filesize?: number;
  isFavorite?: boolean;
}

export interface LibraryCategory {
  id: number;
  name: string;
  display_name: string;
}

/** A painting or a piece of calligraphy in a list, with its first picture. */
export interface ArtPhoto {
  id: string | number;
  name?: string;
  img_path: string;
  width: number;
  height: number;
  /** The size of the picture file in bytes. */
  size: number;
}

export interface ArtCategory {
  cid: string | number;
  cname: string;
  /** Banner URLs; the second one is for screens with a notch. */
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
  /** Whether the user has added the work to their collection. */
  collection: boolean;
}

export interface ArtPage {
  category?: ArtCategory;
  photo_count?: number;
  photo?: ArtPhoto[];
}

export const photosEndpoints = ({ host, msHost }: Bases) => ({
  /** Returns photos from the library. With `tag` "category" the response contains only the categories. */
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
      /** Other tags of the photo by name, each with the number of its photos and an example. */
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
    /** Searches the gallery. With `type` "tag", only works with exactly this tag are returned. */
    search: at<Page & { keywords?: string; type?: 'tag' | '' }, { data: ArtPage }>(`${msHost}photos/search`),
    category: at<object, { data?: { category: ArtCategory; photo?: ArtPhoto[] }[] }>(
      `${msHost}photos/get_category_photo`,
    ),
    byPid: at<Page & { category_id: string | number }, { data: ArtPage }>(`${msHost}photos/get_pid_photo`),
    /** Returns a work of the gallery. Its `tags` can be an array, or an object whose values are the tags. */
    info: at<{ id: string | number }, { data: Partial<ArtWork> }>(`${msHost}photos/get_photo_info`),
    tagCounts: at<{ id: string | number }, { data?: { tag: string; photo_count: number; photo?: ArtPicture }[] }>(
      `${msHost}photos/get_tags_photo_number`,
    ),
    /** Adds a work to the user's collection (`type` 1) or removes it (`type` 2). */
    collection: at<{ id: string | number; type: 1 | 2 }, { message?: string }>(`${msHost}photos/collection`),
    hotKeywords: at<object, { data?: { hot_words?: string[] } }>(`${msHost}photos/hot_keywords`),
  },
});
