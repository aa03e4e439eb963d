/** Endpoints for comments on works. */
import { at, type Bases, type Page, type Toggle } from './endpoint';
import type { UserRecord } from './people';
import type { OfWorks } from './works';

export interface CommentPicture {
  type: 'image';
  uri: string;
  /** The URL of the picture in full size. */
  uri_large?: string;
  width: number;
  height: number;
}

export interface CommentRecord {
  id: number;
  /** The text of the comment. Undefined if the comment consists only of pictures. */
  content?: string;
  /** The time of the comment in Unix seconds. */
  create_at: number;
  /** The author of the comment. Undefined if the author has closed the account, as in all records with a user. */
  user?: UserRecord;
  reply_id?: number;
  /** The comment that this one replies to. */
  reply?: { user?: UserRecord };
  /** The id of the first comment in the thread. */
  root_id?: number;
  /** The replies in the thread, oldest first. Only set on its first comment. */
  replyList?: CommentRecord[];
  /** The id of the next reply in a long thread, from which the rest can be requested. */
  next_reply?: number;
  hasLiked?: boolean;
  likes?: number;
  /** The number of replies to a comment whose replies are on a screen of their own. */
  comments?: number;
  attachments?: CommentPicture[];
  [field: string]: unknown;
}

/** A comment in the short form that the cards of works show. */
export interface Remark {
  id: number;
  content?: string;
  user?: { username: string };
  /** The user whom the comment replies to. */
  reply?: { user?: { username: string } };
}

/** A comment in the format of the endpoints for talks and moods. */
export interface PlainComment {
  id: number;
  user_id: number;
  user_name: string;
  avatar: string;
  /** The text of the comment, or "attachments" if the comment consists only of pictures. */
  content?: string;
  /** The time of the comment in Unix seconds. */
  create_at: number;
  likes?: number;
  is_like?: boolean;
  attachments?: CommentPicture[];
  /** The user whom the comment replies to. */
  comment_user?: { user_id: number; user_name: string };
  reply?: { user?: UserRecord };
  /** The id of the first comment in the thread; undefined or 0 for that comment itself. */
  root_id?: number;
  /** The replies: moods have `replies`, talks `replyList`. */
  replies?: PlainComment[];
  replyList?: PlainComment[];
}

/** The response to a new comment on a mood or a talk: the stored comment, or just "success". */
export interface Written {
  result: PlainComment | string;
}

export interface NewComment extends OfWorks {
  content: string;
  /** The id of the comment that this one replies to. */
  reply_id: number;
  imageFiles?: string[];
  mentions?: { id: number }[];
  /** Created by `sendOnce`. If a comment with the same id arrives again, the service doesn't add another one. */
  sendId: string;
}

export const commentsEndpoints = ({ host }: Bases) => ({
  /** Returns the comments on a work. `first` is the id of the comment whose thread comes first in the list. */
  worksComment: at<OfWorks & Page & { first?: number }, { comments?: CommentRecord[] }>(`${host}works/comment`),
  worksCommentPost: at<NewComment, { comment?: CommentRecord }>(`${host}works/comment/post`),
  worksCommentDelete: at<OfWorks & { comment_id: number }, object>(`${host}works/comment/delete`),
  works: {
    commentReplies: at<{ comment_id: number; from: number }, { replyList: CommentRecord[]; next_reply?: number }>(
      `${host}works/comment/replies`,
    ),
    commentLikes: at<{ comment_id: number } & Toggle, { hasLiked: boolean; likes: number }>(
      `${host}works/comment/likes`,
    ),
  },
});
