/** Endpoints for the background music of works. */
import { at, type Bases, type Page } from './endpoint';

/** A piece of music that plays with a work. */
export interface Media {
  id: number;
  title: string;
  /** The URL of the audio file. */
  file_path: string;
  /** The URL of the cover picture. */
  icon?: string;
  tags?: string;
  /** The length of the music in seconds. */
  duration?: number;
  is_favorite?: boolean;
}

export const musicEndpoints = ({ msHost }: Bases) => ({
  medias: {
    search: at<Page & { type?: string; tags?: string; keywords?: string }, { data?: Media[] }>(`${msHost}medias/list`),
    myFavorite: at<Page, { data?: Media[] }>(`${msHost}medias/my_collection_list`),
    favorite: at<{ medias_id: number; type: number }, object>(`${msHost}medias/collection`),
    categories: at<
      { type?: string },
      {
        data?: { id: number; category_name: string; category_icon: string; category_tags: string }[];
      }
    >(`${msHost}medias/get_medias_category_list`),
    detail: at<{ medias_id: number }, { data: Media }>(`${msHost}medias/info`),
  },
});
