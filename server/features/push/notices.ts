/** Notices that are sent by more than one feature. */
import { showMentions } from '@/models/mentionMarkup';

import type { Call, Service } from '../../contracts';
import { sql } from '../../database';
import { ids } from '../../input';

/**
 * Notifies a user's followers that a public work was published or removed. Followers who have blocked the author of the
 * original aren't told of a repost, because the app shows new works immediately.
 */
export function tellFollowers(
  { db, notify }: Service,
  userId: number,
  type: 'new-works-v2' | 'works-delete',
  worksId: number,
): void {
  const followers = sql<{ userId: number }>(
    db,
    `SELECT userId FROM follows WHERE followId = @userId AND (@type = 'works-delete' OR userId NOT IN (
       SELECT b.userId FROM works AS w CROSS JOIN works AS original ON original.id = w.forwardId
       CROSS JOIN blacklists AS b ON b.blackUserId = original.userId WHERE w.id = @worksId))`,
  ).all({ userId, type, worksId });
  const message = { type, works: { id: worksId } };
  for (const follower of followers) notify(follower.userId, { eventType: type, message, from: userId });
}

/** Deletes the notice about a like or a follow that was withdrawn. */
export function takeBackNotice({ db }: Service, userId: number, from: number, worksId?: number): void {
  const [type, relateType] = worksId ? ['works-like', ''] : ['system', 'followed'];
  sql(db, 'DELETE FROM notices WHERE userId = ? AND type = ? AND relateType = ? AND fromId = ? AND worksId IS ?').run(
    userId,
    type,
    relateType,
    from,
    worksId ?? null,
  );
  sql(
    db,
    "DELETE FROM unreadNotices WHERE userId = ? AND type = ? AND fromId = ? AND message ->> '$.works.id' = ?",
  ).run(userId, type, from, worksId ?? null);
}

interface MentioningText {
  text: string;
  worksId: number;
  /** The id of the comment that contains the text; undefined if the text belongs to the work itself. */
  commentId?: number;
  /** The mentioned users according to the request, not validated yet. */
  mentions: unknown;
  /** Users who aren't notified of the mention, because they get another notice about the same text. */
  readers?: Set<number>;
}

/** Notifies the users who are mentioned in a text. Ids in the request that don't appear in the text are ignored. */
export function tellMentioned(call: Call, { text, worksId, commentId, mentions, readers }: MentioningText): void {
  const from = call.requireUser();
  const named = ids(Array.isArray(mentions) ? mentions.map((mention) => mention?.id) : []);
  const message = {
    type: 'mention',
    subject: '有人@你',
    text: showMentions(text),
    works: { id: worksId },
    comment: commentId ? { id: commentId } : undefined,
  };
  for (const mentioned of named) {
    if (!text.includes(`](id:${mentioned})`) || mentioned === from || readers?.has(mentioned)) continue;
    // The mentioned user may have closed the account.
    if (!call.service.person(mentioned)) continue;
    call.service.notify(mentioned, { eventType: 'mention', message, from });
  }
}
