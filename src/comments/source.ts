/** Comments on anything: where they come from and go to. */
import type { CommentRecord, PlainComment, Written } from '@/api/comments';
import type { UserRecord } from '@/api/people';
import type { MentionRecord } from '@/models/mentionMarkup';
import type { PictureReference } from '@/models/pickedPictures';

export interface NewComment {
  content: string;
  /** The comment that this one answers, or 0. */
  reply_id: number;
  mentions?: MentionRecord[];
  /** As the user chose them, with the addresses that the service gave them. */
  pictures?: PictureReference[];
  /** A comment that comes again with the same one is there already. */
  sendId: string;
}

/**
 * What is talked about, and the requests for its comments. Those that are rejected have told the user why,
 * unless it says otherwise.
 */
export interface CommentSource {
  /** Such as "works 7". What was typed and not sent is kept under it. */
  subject: string;
  /** Whose it is, where they may delete whatever is said about it. */
  ownerId?: number;
  /** People can be mentioned. */
  hasMentions?: boolean;
  /** Comments can have pictures, which are uploaded like this. */
  pictures?: { scene: string; oss: boolean };

  /** The newest first, each with the beginning of its thread. A failure shows in the list. */
  fetch(page: number): Promise<CommentRecord[] | undefined>;
  /** More of a thread that has a `next_reply`. */
  fetchReplies?(comment: CommentRecord): Promise<Pick<CommentRecord, 'replyList' | 'next_reply'>>;
  /** Answers the comment as it stands there now, where the server tells it. */
  send(comment: NewComment): Promise<CommentRecord | undefined>;
  remove(comment: CommentRecord): Promise<unknown>;
  /** Asked before one is deleted; it speaks of a comment when absent. */
  question?: string;
  /** Stands where nobody has said anything yet; it speaks of comments when absent. */
  emptyText?: string;
  /** What is said to a comment stands on a page of its own, which a tap opens. */
  open?(comment: CommentRecord): void;
  /** A failure is not told: the heart goes back. */
  like(comment: CommentRecord, hasLiked: boolean): Promise<{ hasLiked: boolean; likes: number }>;
  /** The user has added or deleted one: counts elsewhere are out of date. */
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
    // Who goes on in their own thread answers nobody.
    reply: answered && answered.user_id !== user_id ? { user: answered } : reply,
    replyList: replyList?.map(commentOf),
  };
}

export const writtenOf = (result: Written['result'], read = commentOf): CommentRecord | undefined =>
  typeof result === 'string' ? undefined : read(result);
