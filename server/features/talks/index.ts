/** 一图一句: each week has a picture. Users write a text about it, and comment on the texts of others. */
import type { PlainComment } from '@/api/comments';

import { type Call, type Feature, on, Refusal, type RequestData } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { text, whole } from '../../input';
import { longestComment } from '../comments';
import { markTalkRead } from '../notices/records';
import {
  findTalk,
  findText,
  listComments,
  listTalks,
  listTexts,
  showText,
  type TextRow,
  textsPerPage,
} from './records';
import { talkTables } from './tables';
import { keepTalksRunning } from './weeks';

interface Place {
  talkId: number;
  /** The text that is commented on, and the comment that is replied to. */
  root?: TextRow;
  answered?: TextRow;
}

/**
 * Stores a text or a comment and returns its record. If the app repeats the request because the response was lost,
 * returns the existing record.
 */
function write(call: Call, data: RequestData, { talkId, root, answered }: Place) {
  const userId = call.requireUser();
  const { db, now } = call.service;
  const sendId = text(data.sendId) || null;
  const earlier = sql<{ id: number }>(db, 'SELECT id FROM talkTexts WHERE userId = ? AND sendId = ?').get(
    userId,
    sendId,
  );
  if (earlier) return showText(call, earlier.id);
  const content = text(data.content);
  if (!content) throw new Refusal('请输入评论内容');
  if (content.length > longestComment) throw new Refusal(`请不要超过${longestComment}个字`);
  const { lastInsertRowid } = sql(
    db,
    `INSERT INTO talkTexts (talkId, userId, rootId, replyId, content, sendId, createdAt)
     VALUES (@talkId, @userId, @rootId, @replyId, @content, @sendId, @createdAt)`,
  ).run({ talkId, rootId: root?.id ?? 0, replyId: answered?.id ?? 0, userId, content, sendId, createdAt: now() });
  const written = showText(call, Number(lastInsertRowid));
  if (root) tellReaders(call, written, root, answered);
  return written;
}

/** Notifies the author of the text, and the user who is replied to. */
function tellReaders(
  { service, userId }: Call,
  { id, content }: PlainComment,
  { id: textId, userId: authorId }: TextRow,
  answered?: TextRow,
) {
  for (const reader of new Set([authorId, answered?.userId ?? userId])) {
    if (reader === userId) continue;
    const subject = reader === authorId ? undefined : '回复了你的评论';
    const message = { type: 'talk-comment', subject, text: content, talkComment: { id, textId } };
    service.notify(reader, { eventType: 'talk-comment', message, from: userId });
  }
}

/** Returns a comment. Throws a refusal if it doesn't belong to this text. */
function findComment(call: Call, root: TextRow, id: unknown): TextRow {
  const comment = findText(call, id);
  if (comment.rootId !== root.id) throw new Refusal('该评论已被删除');
  return comment;
}

function like(call: Call, { id }: TextRow, type: unknown) {
  const userId = call.requireUser();
  const change =
    whole(type) === 2
      ? 'DELETE FROM talkLikes WHERE textId = ? AND userId = ?'
      : 'INSERT OR IGNORE INTO talkLikes (textId, userId) VALUES (?, ?)';
  sql(call.service.db, change).run(id, userId);
  return { result: { likes: findText(call, id).likes } };
}

function remove(call: Call, id: unknown) {
  const userId = call.requireUser();
  const row = findText(call, id);
  if (row.userId !== userId) throw new Refusal('只能删除自己的内容');
  sql(call.service.db, 'DELETE FROM talkTexts WHERE id = ?').run(row.id);
  return {};
}

export const talks: Feature = {
  name: 'talks',
  tables: [talkTables],
  samples: [keepTalksRunning],
  endpoints: [
    on(api.vellumora.index, (data, call) => ({ result: listTalks(call, data) })),
    on(api.vellumora.info, (data, call) => ({ result: findTalk(call, data.id) })),
    on(api.vellumora.works, (data, call) => {
      const result = listTexts(call, findTalk(call, data.id).id, whole(data.type) === 2 ? 'latest' : 'hot', data);
      return { result, noMoreData: result.length < textsPerPage };
    }),
    on(api.vellumora.postWorks, (data, call) => ({
      result: write(call, data, { talkId: findTalk(call, data.id).id }),
    })),
    on(api.vellumora.worksLikes, (data, call) => like(call, findText(call, data.works_id), data.type)),
    on(api.vellumora.delWorks, (data, call) => remove(call, data.works_id)),

    on(api.vellumora.comments, (data, call) => {
      const { id } = findText(call, data.works_id);
      const { comment, isEnd } = listComments(call, id, data);
      markTalkRead(call.service, call.userId, id);
      return { result: { ...showText(call, id), comment }, noMoreData: isEnd };
    }),
    on(api.vellumora.postComment, (data, call) => {
      const root = findText(call, data.works_id);
      if (root.rootId > 0) throw new Refusal('该内容已被删除');
      const answered = whole(data.comment_id) > 0 ? findComment(call, root, data.comment_id) : undefined;
      return { result: write(call, data, { talkId: root.talkId, root, answered }) };
    }),
    on(api.vellumora.commentLikes, (data, call) =>
      like(call, findComment(call, findText(call, data.works_id), data.comment_id), data.type),
    ),
    on(api.vellumora.delComment, (data, call) => remove(call, data.comment_id)),
  ],
};
