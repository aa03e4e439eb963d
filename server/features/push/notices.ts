/** Notices that several features send. */
import { showMentions } from '@/models/mentionMarkup';

import type { Call, Service } from '../../contracts';
import { sql } from '../../database';
import { ids } from '../../input';

/** Tells the followers of a person that one of the person's public works has come or gone. */
export function tellFollowers(
  { db, notify }: Service,
  userId: number,
  type: 'new-works-v2' | 'works-delete',
  worksId: number,
): void {
  const followers = sql<{ userId: number }>(db, 'SELECT userId FROM follows WHERE followId = ?').all(userId);
  const message = { type, works: { id: worksId } };
  for (const follower of followers) notify(follower.userId, { eventType: type, message, from: userId });
}

/** A like or a follow was taken back: nobody need hear of it any more. */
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
  /** The text is this comment's, not the work's own. */
  commentId?: number;
  /** The people whom the app says it mentions. */
  mentions: unknown;
  /** They hear of the text anyway. */
  readers?: Set<number>;
}

/** Tells people that a text mentions them. Only names that stand in the text count. */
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
    // They may have closed their account meanwhile.
    if (!call.service.person(mentioned)) continue;
    call.service.notify(mentioned, { eventType: 'mention', message, from });
  }
}
