/** Talks about a picture: each week has one, and people answer it with a line. */
import type { PlainComment, Written } from './comments';
import { at, type Bases, type Page } from './endpoint';
import type { UserRecord } from './people';

/** One week's talk. */
export interface TalkPeriod {
  id: number;
  number_periods: number;
  title: string;
  explain: string;
  /** The day on which it began, as people read it. */
  add_date: string;
  /** How many texts it has. */
  participation_number: number;
  /** The picture, as wide and low as a list shows it. */
  images_url: string;
  inside_images_url: string;
  images_name: string;
  /** The story of the picture; without one nothing leads there. */
  images_introduce: string;
  image_user?: UserRecord;
  /** Where the picture comes from. */
  topic_maker?: string;
  /** Stands in the empty field. */
  placeholder?: string;
}

/** What somebody wrote to the picture. */
export interface TalkWorks extends PlainComment {
  likes?: number;
  /** How many comments it has. */
  comments?: number;
}

interface Like {
  works_id: number;
  /** 1 adds it, 2 takes it back. */
  type: 1 | 2;
}

interface Likes {
  result: { likes: number };
}

export const talksEndpoints = ({ eventsHost }: Bases) => ({
  vellumora: {
    index: at<Page, { result: TalkPeriod[] | undefined }>(`${eventsHost}poetry_challenge/history_list`),
    info: at<{ id: number }, { result: TalkPeriod }>(`${eventsHost}poetry_challenge/info`),
    /** `type`: 1 the most liked first, 2 the latest. */
    works: at<{ id: number; type: 1 | 2 } & Page, { result: TalkWorks[] | undefined; noMoreData?: boolean }>(
      `${eventsHost}poetry_challenge/works_list`,
    ),
    /** `sendId` is made by the app (`sendOnce`): a text that comes again with the same one is there already. */
    postWorks: at<{ id: number; content: string; sendId: string }, Written>(`${eventsHost}poetry_challenge/add_works`),
    worksLikes: at<Like & { comment_id?: null }, Likes>(`${eventsHost}poetry_challenge/works_likes`),
    /** The text with a page of its comments, oldest first. */
    comments: at<
      { works_id: number } & Page,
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
