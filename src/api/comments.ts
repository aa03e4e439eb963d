/** What people say of works. */
import { at, type Bases, type Page, type Toggle } from './endpoint';
import type { UserRecord } from './people';
import type { OfWorks } from './works';

export interface CommentPicture {
  type: 'image';
  uri: string;
  /** The full size. */
  uri_large?: string;
  width: number;
  height: number;
}

export interface CommentRecord {
  id: number;
  /** Comments of pictures alone have none. */
  content?: string;
  /** Unix seconds. */
  create_at: number;
  /** Absent of somebody who has closed the account, as wherever people are named. */
  user?: UserRecord;
  reply_id?: number;
  /** What a reply answers. */
  reply?: { user?: UserRecord };
  /** The comment that began the thread of a reply. */
  root_id?: number;
  /** The thread of such a comment, oldest first. */
  replyList?: CommentRecord[];
  /** A long thread goes on with this reply, which is still to be fetched. */
  next_reply?: number;
  hasLiked?: boolean;
  likes?: number;
  /** How much has been said to it, where that stands on a page of its own. */
  comments?: number;
  attachments?: CommentPicture[];
  [field: string]: unknown;
}

/** A comment as the card of a work shows it. */
export interface Remark {
  id: number;
  content?: string;
  user?: { username: string };
  /** Whom it answers. */
  reply?: { user?: { username: string } };
}

/** A comment as the endpoints of talks and moods send it. */
export interface PlainComment {
  id: number;
  user_id: number;
  user_name: string;
  avatar: string;
  /** "attachments" for pictures alone. */
  content?: string;
  /** Unix seconds. */
  create_at: number;
  likes?: number;
  is_like?: boolean;
  attachments?: CommentPicture[];
  /** Whom it answers. */
  comment_user?: { user_id: number; user_name: string };
  reply?: { user?: UserRecord };
  /** The one that it stands below; absent or 0 for one that began a thread. */
  root_id?: number;
  /** What stands below it, of moods and of talks. */
  replies?: PlainComment[];
  replyList?: PlainComment[];
}

/** What moods and talks answer to a new comment: how it stands there now, or "success" and no more. */
export interface Written {
  result: PlainComment | string;
}

export interface NewComment extends OfWorks {
  content: string;
  /** The comment that this one answers. */
  reply_id: number;
  imageFiles?: string[];
  mentions?: { id: number }[];
  /** Made by the app (`sendOnce`): a comment that comes again with the same one is there already. */
  sendId: string;
}

export const commentsEndpoints = ({ host }: Bases) => ({
  /** `first`: the comment whose thread the list begins with. */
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
