/** Describes how comments on a subject, such as a work or a mood, are loaded and sent. */
import type { CommentRecord, PlainComment, Written } from '@/api/comments';
import type { UserRecord } from '@/api/people';
import type { MentionRecord } from '@/models/mentionMarkup';
import type { PictureReference } from '@/models/pickedPictures';

export interface NewComment {
  content: string;
  /** The id of the comment to which this one replies, or 0. */
  reply_id: number;
  mentions?: MentionRecord[];
  /** The pictures that the user chose, with the URLs of the uploaded files. */
  pictures?: PictureReference[];
  /** If the service has already stored a comment with this id, it doesn't store the comment again. */
  sendId: string;
}

/**
 * The subject of a list of comments, such as a work, and the requests for its comments. Requests that fail show their
 * error to the user before they reject, except where noted.
 */
export interface CommentSource {
  /** Identifies the subject, for example "works 7". Unsent text is stored under this key. */
  subject: string;
  /** The id of the user who owns the subject. Owners may delete all comments on it. Undefined if they may not. */
  ownerId?: number;
  /** Whether comments can mention users. */
  hasMentions?: boolean;
  /** How pictures in comments are uploaded. If this is undefined, comments can't have pictures. */
  pictures?: { scene: string; oss: boolean };

  /**
   * Loads a page of comments, newest first, each with its first replies. If the request fails, the list shows the
   * error.
   */
  fetch(page: number): Promise<CommentRecord[] | undefined>;
  /** Loads further replies to a comment whose `next_reply` is set. */
  fetchReplies?(comment: CommentRecord): Promise<Pick<CommentRecord, 'replyList' | 'next_reply'>>;
  /** Sends a comment. Returns its stored record, if the response of the server contains it. */
  send(comment: NewComment): Promise<CommentRecord | undefined>;
  remove(comment: CommentRecord): Promise<unknown>;
  /**
   * The question that the user confirms before a comment is deleted. The default question asks about a 评论 (comment).
   */
  question?: string;
  /** The text for an empty list. The default text says that there are no comments. */
  emptyText?: string;
  /**
   * Opens the page of a comment, which shows its replies. If this is undefined, comments have no pages of their own.
   */
  open?(comment: CommentRecord): void;
  /** Likes a comment or removes the like. If the request fails, the user sees no error, and the like is reverted. */
  like(comment: CommentRecord, hasLiked: boolean): Promise<{ hasLiked: boolean; likes: number }>;
  /** Called when the user has added or deleted a comment, so that other views can update the number of comments. */
  onChange?(): void;
}

export function commentOf({
  user_id,
  user_name,
  avatar,
  is_like,
  comment_user,
  reply,
  replies,
  replyList = replies,
  ...plain
}: PlainComment): CommentRecord {
  const answered: UserRecord | undefined = comment_user && {
    user_id: comment_user.user_id,
    username: comment_user.user_name,
    avatar: '',
  };
  const hasOnlyPictures = plain.content === 'attachments' && Boolean(plain.attachments?.length);
  return {
    ...plain,
    content: hasOnlyPictures ? '' : plain.content?.trim(),
    user: { user_id, username: user_name, avatar },
    hasLiked: is_like,
    // Users who continue their own thread aren't shown as replying to themselves.
    reply: answered && answered.user_id !== user_id ? { user: answered } : reply,
    replyList: replyList?.map(commentOf),
  };
}

export const writtenOf = (result: Written['result'], read = commentOf): CommentRecord | undefined =>
  typeof result === 'string' ? undefined : read(result);
