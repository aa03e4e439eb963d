/** Endpoints for talks (一图一句): each week has a picture, which users answer with a line of text. */
import type { PlainComment, Written } from './comments';
import { at, type Bases, type Page } from './endpoint';
import type { UserRecord } from './people';

/** The talk of one week. */
export interface TalkPeriod {
  id: number;
  number_periods: number;
  title: string;
  explain: string;
  /** The first day of the talk, in the format in which it is displayed. */
  add_date: string;
  /** The number of texts that users have written. */
  participation_number: number;
  /** The picture in the wide format of lists. */
  images_url: string;
  inside_images_url: string;
  images_name: string;
  /** The story of the talk's picture. If it is empty, there is no link to the screen with the story. */
  images_introduce: string;
  image_user?: UserRecord;
  /** The source of the picture. */
  topic_maker?: string;
  /** The placeholder of the text field. */
  placeholder?: string;
}

/** A text that a user has written about the picture. */
export interface TalkWorks extends PlainComment {
  likes?: number;
  /** The number of comments on the text. */
  comments?: number;
}

interface Like {
  works_id: number;
  /** 1 adds a like to the text, 2 removes it. */
  type: 1 | 2;
}

interface Likes {
  result: { likes: number };
}

export const talksEndpoints = ({ eventsHost }: Bases) => ({
  vellumora: {
    index: at<Page, { result: TalkPeriod[] | undefined }>(`${eventsHost}poetry_challenge/history_list`),
    info: at<{ id: number }, { result: TalkPeriod }>(`${eventsHost}poetry_challenge/info`),
    /** Returns the texts of a talk. `type` 1 sorts them by likes, 2 by time. */
    works: at<{ id: number; type: 1 | 2 } & Page, { result: TalkWorks[] | undefined; noMoreData?: boolean }>(
      `${eventsHost}poetry_challenge/works_list`,
    ),
    /**
     * Adds the user's text to a talk. `sendId` is created by `sendOnce`: if a text with the same id arrives again, the
     * service doesn't add another one.
     */
    postWorks: at<{ id: number; content: string; sendId: string }, Written>(`${eventsHost}poetry_challenge/add_works`),
    worksLikes: at<Like & { comment_id?: null }, Likes>(`${eventsHost}poetry_challenge/works_likes`),
    /** Returns a text with one page of its comments, oldest first, but starting with the comment whose id is `first`. */
    comments: at<
      { works_id: number; first?: number } & Page,
      { result: TalkWorks & { comment?: PlainComment[] }; noMoreData?: boolean }
    >(`${eventsHost}poetry_challenge/works_info`),
    postComment: at<{ works_id: number; comment_id: number | null; content: string; sendId: string }, Written>(
      `${eventsHost}poetry_challenge/works_comment`,
    ),
    commentLikes: at<Like & { comment_id: number }, Likes>(`${eventsHost}poetry_challenge/works_comment_likes`),
    delWorks: at<{ works_id: number }, object>(`${eventsHost}poetry_challenge/del_works`),
    delComment: at<{ comment_id: number }, object>(`${eventsHost}poetry_challenge/del_works_comment`),
  },
});
