/** Music that works are shown with. */
import { at, type Bases, type Page } from './endpoint';

/** A piece of music that works are shown with. */
export interface Media {
  id: number;
  title: string;
  /** Address of the sound. */
  file_path: string;
  /** Address of the cover. */
  icon?: string;
  tags?: string;
  /** Seconds. */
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
