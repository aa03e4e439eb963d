/** Comments on works, with replies, pictures and mentions. */
import { type Call, type Feature, on, Refusal, type RequestData } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { keepFilesFor, releasesFiles } from '../../files';
import { page, text, whole } from '../../input';
import { openPicture } from '../../openPicture';
import { tellMentioned } from '../push/notices';
import { findWorks } from '../works/records';
import { type Attachment, findThread, listComments, readThreads, showComment } from './records';

/**
 * The two triggers keep works.comments equal to the number of rows, so no code here updates that
 * count. They also run for rows removed by a cascade or by another trigger. The primary key of
 * commentLikes allows one like per user and comment.
 */
const tables = `
  CREATE TABLE IF NOT EXISTS comments (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    content TEXT NOT NULL,
    -- The comment that is replied to, and the first comment of the thread; both 0 for a comment on the work itself.
    replyId INTEGER NOT NULL DEFAULT 0,
    rootId INTEGER NOT NULL DEFAULT 0,
    attachments TEXT NOT NULL DEFAULT '[]',
    createdAt INTEGER NOT NULL
  );
  CREATE INDEX IF NOT EXISTS commentsByWorks ON comments (worksId, rootId);
  CREATE INDEX IF NOT EXISTS commentsByThread ON comments (rootId);
  CREATE INDEX IF NOT EXISTS commentsByUser ON comments (userId, worksId);
  CREATE TABLE IF NOT EXISTS commentLikes (
    commentId INTEGER NOT NULL REFERENCES comments (id) ON DELETE CASCADE,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    PRIMARY KEY (commentId, userId)
  ) WITHOUT ROWID;
  CREATE TRIGGER IF NOT EXISTS commentAdded AFTER INSERT ON comments
    BEGIN UPDATE works SET comments = comments + 1 WHERE id = new.worksId; END;
  CREATE TRIGGER IF NOT EXISTS commentRemoved AFTER DELETE ON comments
    BEGIN UPDATE works SET comments = comments - 1 WHERE id = old.worksId; END;`;

/**
 * Records the pictures of comments that are already stored. json_each gives one row per
 * attachment, so a comment with two pictures adds two rows and one with '[]' adds none.
 */
const notedFiles = `
  INSERT OR IGNORE INTO fileUses
    SELECT value ->> 'path', 'comments', comments.id, 1 FROM comments, json_each(attachments);`;

/**
 * The index is partial, so comments without a sendId never conflict. The same sendId may occur
 * again for another user or another work.
 */
const sendIds = `
  ALTER TABLE comments ADD COLUMN sendId TEXT;
  CREATE UNIQUE INDEX commentsBySendId ON comments (userId, worksId, sendId) WHERE sendId IS NOT NULL;`;

/**
 * Returns SQL for a table of comments: when the first comment of a thread is deleted, the whole thread is deleted, also
 * if the comment disappears with its author's account.
 */
export const endOfThreads = (table: string) => `
  DELETE FROM ${table} WHERE rootId > 0 AND rootId NOT IN (SELECT id FROM ${table});
  CREATE TRIGGER ${table}Threads AFTER DELETE ON ${table} WHEN old.rootId = 0
    BEGIN DELETE FROM ${table} WHERE rootId = old.id; END;`;

/**
 * Counted in UTF-16 units, so many emoji count as two. The refusal in `addComment` spells out this
 * number and must change with it.
 */
export const longestComment = 600;
const mostPictures = 9;

interface Comment {
  id: number;
  worksId: number;
  userId: number;
  rootId: number;
}

/** Returns a comment. Throws a refusal if the sender may not see the work that it belongs to. */
function findComment(call: Call, id: unknown): Comment | undefined {
  const comment = sql<Comment>(call.service.db, 'SELECT * FROM comments WHERE id = ?').get(whole(id));
  // Called only for its refusal. A missing comment gives undefined instead, and each caller
  // decides what that means.
  if (comment) findWorks(call, comment.worksId);
  return comment;
}

/** Reads the attached pictures from their URLs. Files that the sender hasn't uploaded are ignored. */
export async function readPictures(call: Call, addresses: unknown): Promise<Attachment[]> {
  const userId = call.requireUser();
  const { files } = call.service;
  // Anything but an array counts as no pictures, and entries after the ninth are dropped without a
  // refusal.
  const list = Array.isArray(addresses) ? addresses.slice(0, mostPictures) : [];
  const paths = list.map((address) => files.ownPath(address, userId)).filter((path) => path !== undefined);
  // The sizes are stored with the comment, so showing it later doesn't require opening the files.
  // Promise.all keeps the order of the pictures, and one unreadable file rejects the whole call.
  return Promise.all(
    paths.map(async (path) => {
      const { width, height } = await openPicture(await files.read(path)).metadata();
      return { type: 'image' as const, path, width, height };
    }),
  );
}

/**
 * Runs without an await from the search for an earlier copy to the insert, so no other request
 * handled by this process can come between them. `pictures` is stored as given and should come
 * from `readPictures`.
 */
export function addComment(call: Call, data: RequestData, pictures: Attachment[] = []) {
  const userId = call.requireUser();
  const { db, now, notify } = call.service;
  const works = findWorks(call, data.works_id);
  const content = text(data.content);

  // An empty sendId becomes null. In SQL, `sendId = NULL` is never true, so such a comment is
  // never taken for a repeat.
  const sendId = text(data.sendId) || null;
  const known = sql<{ id: number }>(db, 'SELECT id FROM comments WHERE userId = ? AND worksId = ? AND sendId = ?');
  const earlier = known.get(userId, works.id, sendId);
  // A repeated request gets the comment that the first one stored. Returning before the insert and
  // the notices means that nobody is told twice.
  if (earlier) return { comment: showComment(call, earlier.id)! };
  if (!content && pictures.length === 0) throw new Refusal('请输入评论内容');
  if (content.length > longestComment) throw new Refusal('请不要超过600个字');
  const answered = findComment(call, data.reply_id);
  // A missing comment leaves `answered` undefined, which differs from every work id, so one test
  // covers both deleted comments and those on another work. Without a reply_id the test is
  // skipped.
  if (whole(data.reply_id) > 0 && answered?.worksId !== works.id) throw new Refusal('该评论已被删除');

  // Threads are one level deep. A reply to comment 7, which starts a thread, stores replyId 7 and
  // rootId 7; if that reply gets id 9, an answer to it stores replyId 9 but still rootId 7.
  const { lastInsertRowid } = sql(
    db,
    `INSERT INTO comments (worksId, userId, content, replyId, rootId, attachments, createdAt, sendId)
     VALUES (?, ?, ?, ?, ?, ?, ?, ?)`,
  ).run(
    works.id,
    userId,
    content,
    answered?.id ?? 0,
    answered ? answered.rootId || answered.id : 0,
    JSON.stringify(pictures),
    now(),
    sendId,
  );
  const id = Number(lastInsertRowid);
  const paths = pictures.map(({ path }) => path);
  // Has to follow the insert, because the files are registered under the new comment's id.
  keepFilesFor(db, { table: 'comments', id, userId }, paths);

  const message = { text: content || '[图片]', works: { id: works.id }, comment: { id } };
  // The set merges the work's author and the author of the answered comment, so someone who is
  // both gets one notice. 0 stands for no answered comment and is skipped below, as is the sender.
  const readers = new Set([works.userId, answered?.userId ?? 0]);
  for (const reader of readers) {
    if (reader === 0 || reader === userId) continue;
    notify(reader, { eventType: 'works-comment', message: { ...message, type: 'works-comment' }, from: userId });
  }
  if (works.isPublic)
    tellMentioned(call, { text: content, worksId: works.id, commentId: id, mentions: data.mentions, readers });
  return { comment: showComment(call, id)! };
}

/**
 * The order of `tables` matters: later entries alter, index or clean up the tables that the first
 * one creates.
 */
export const comments: Feature = {
  name: 'comments',
  tables: [
    tables,
    notedFiles + releasesFiles('comments'),
    sendIds,
    // Without this index, deleting an account scans the whole table for its likes.
    'CREATE INDEX commentLikesByUser ON commentLikes (userId)',
    endOfThreads('comments'),
    'CREATE INDEX commentsByAge ON comments (worksId, id, userId)',
  ],
  endpoints: [
    on(api.works.commentReplies, (data, call) => {
      const comment = findComment(call, data.comment_id);
      if (!comment) throw new Refusal('该评论已被删除');
      // `readThreads` returns an entry for each id it is given, even without replies, so the
      // lookup can't fail.
      return readThreads(call, [comment.id], whole(data.from)).get(comment.id)!;
    }),
    on(api.worksComment, (data, call) => {
      const { id } = findWorks(call, data.works_id);
      const comments = listComments(call, id, page(data));
      // `first` may be the id of a reply, since `findThread` returns its whole thread. On the
      // first page that thread moves to the top: with 12 asked for, 20, 12, 8 becomes 12, 20, 8. A
      // thread from a later page makes the first page one longer and appears again in its usual
      // place.
      const asked = whole(data.page) <= 1 ? findThread(call, id, whole(data.first)) : undefined;
      return { comments: asked ? [asked, ...comments.filter((comment) => comment.id !== asked.id)] : comments };
    }),
    on(api.worksCommentPost, async (data, call) => {
      // Reading pictures has to be awaited, so it is finished before the returned function does
      // the database work in one go.
      const pictures = await readPictures(call, data.imageFiles);
      return () => addComment(call, data, pictures);
    }),

    on(api.worksCommentDelete, (data, call) => {
      const userId = call.requireUser();
      const comment = findComment(call, data.comment_id);
      if (!comment) throw new Refusal('该评论已被删除');
      if (comment.userId !== userId) throw new Refusal('只能删除自己的评论');
      // Deleting the first comment of a thread also deletes its replies through the trigger from
      // `endOfThreads`. Likes go by cascade.
      sql(call.service.db, 'DELETE FROM comments WHERE id = ?').run(comment.id);
      return {};
    }),

    on(api.works.commentLikes, (data, call) => {
      const userId = call.requireUser();
      const { db } = call.service;
      const comment = findComment(call, data.comment_id);
      if (!comment) throw new Refusal('该评论已被删除');
      // Any type other than 'remove' counts as a like. Repeating either request changes nothing,
      // and both statements take the same parameters in the same order.
      const hasLiked = data.type !== 'remove';
      const change = hasLiked
        ? 'INSERT OR IGNORE INTO commentLikes (commentId, userId) VALUES (?, ?)'
        : 'DELETE FROM commentLikes WHERE commentId = ? AND userId = ?';
      sql(db, change).run(comment.id, userId);
      return { hasLiked, likes: showComment(call, comment.id)!.likes as number };
    }),
  ],
};
