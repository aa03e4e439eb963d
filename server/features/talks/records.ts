/** Prepares the weekly pictures of 一图一句 and the texts about them for the app. */
import type { PlainComment } from '@/api/comments';
import type { TalkPeriod, TalkWorks } from '@/api/talks';

import { Refusal, type Viewer } from '../../contracts';
import { smallerCopy } from '../../copies';
import { sql } from '../../database';
import { page, whole } from '../../input';
import { hasBlocked, listPeople, notBlocked } from '../users/records';
import { keepTalksRunning } from './weeks';

interface TalkRow {
  id: number;
  title: string;
  explain: string;
  photo: string;
  photographerId: number | null;
  story: string;
  placeholder: string;
  startsAt: number;
  texts: number;
}

export interface TextRow {
  id: number;
  talkId: number;
  userId: number;
  rootId: number;
  replyId: number;
  content: string;
  likes: number;
  comments: number;
  createdAt: number;
}

const dayOf = (time: number) => {
  const date = new Date(time * 1000);
  return `${date.getFullYear()}年${date.getMonth() + 1}月${date.getDate()}日`;
};

/** Returns the number of texts by users whom the viewer has blocked. */
const countUnseenTexts = (viewer: Viewer, talkId: number) =>
  sql<{ count: number }>(
    viewer.service.db,
    `SELECT COUNT(*) AS count FROM blacklists AS b CROSS JOIN talkTexts AS t ON t.userId = b.blackUserId
     WHERE b.userId = ? AND t.talkId = ? AND t.rootId = 0`,
  ).get(viewer.userId, talkId)!.count;

function showTalk(talk: TalkRow, viewer: Viewer): TalkPeriod {
  const photo = viewer.address(`/samples/wide/${talk.photo}`);
  const [photographer] = talk.photographerId ? listPeople(viewer, [talk.photographerId]) : [];
  return {
    id: talk.id,
    number_periods: talk.id,
    title: talk.title,
    explain: talk.explain,
    add_date: dayOf(talk.startsAt),
    participation_number: talk.texts - countUnseenTexts(viewer, talk.id),
    images_url: smallerCopy(photo, 900),
    inside_images_url: photo,
    images_name: talk.title,
    images_introduce: talk.story,
    ...(photographer && { image_user: photographer }),
    placeholder: talk.placeholder,
  };
}

export function listTalks(viewer: Viewer, data: { page?: unknown }): TalkPeriod[] {
  keepTalksRunning(viewer.service);
  const rows = sql<TalkRow>(viewer.service.db, 'SELECT * FROM talks ORDER BY id DESC LIMIT @limit OFFSET @offset').all(
    page(data),
  );
  return rows.map((talk) => showTalk(talk, viewer));
}

/** Returns this week's picture of 一图一句. */
export const currentTalk = (viewer: Viewer): TalkPeriod => listTalks(viewer, { page: 1 })[0];

export function findTalk(viewer: Viewer, id: unknown): TalkPeriod {
  const talk = sql<TalkRow>(viewer.service.db, 'SELECT * FROM talks WHERE id = ?').get(whole(id));
  if (!talk) throw new Refusal('没有找到该内容');
  return showTalk(talk, viewer);
}

/** Returns a text or a comment by its id. Throws a refusal if it doesn't exist. */
export function findText(viewer: Viewer, id: unknown): TextRow {
  const row = sql<TextRow>(viewer.service.db, 'SELECT * FROM talkTexts WHERE id = ?').get(whole(id));
  if (!row) throw new Refusal('该内容已被删除');
  return row;
}

/** SQL that counts the comments on the text `t` by users whom the viewer has blocked. */
const unseen = `
  (SELECT COUNT(*) FROM talkTexts AS c WHERE c.rootId = t.id AND c.rootId > 0 AND NOT ${notBlocked('c.userId')})`;

/** Returns the texts that match the SQL condition `which`. */
function select(viewer: Viewer, which: string, values: object): TalkWorks[] {
  const rows = sql<
    TextRow & {
      username: string;
      avatar: string;
      isLiked: number;
      unseenComments: number;
      answeredId: number | null;
      answeredName: string;
    }
  >(
    viewer.service.db,
    `SELECT t.*, users.username, users.avatar, answered.userId AS answeredId, other.username AS answeredName,
       EXISTS (SELECT 1 FROM talkLikes WHERE textId = t.id AND userId = @viewer) AS isLiked,
       ${hasBlocked(viewer) ? unseen : '0'} AS unseenComments
     FROM talkTexts AS t CROSS JOIN users ON users.id = t.userId
       LEFT JOIN talkTexts AS answered ON answered.id = t.replyId LEFT JOIN users AS other ON other.id = answered.userId
     WHERE ${which}`,
  ).all({ ...values, viewer: viewer.userId });
  return rows.map((row) => ({
    id: row.id,
    user_id: row.userId,
    user_name: row.username,
    avatar: row.avatar && viewer.address(row.avatar),
    content: row.content,
    create_at: row.createdAt,
    likes: row.likes,
    is_like: row.isLiked === 1,
    comments: row.comments - row.unseenComments,
    ...(row.rootId > 0 && { root_id: row.rootId }),
    ...(row.answeredId && { comment_user: { user_id: row.answeredId, user_name: row.answeredName } }),
  }));
}

export const showText = (viewer: Viewer, id: number): TalkWorks => select(viewer, 't.id = @id', { id })[0];

const orders = { hot: 't.likes DESC, t.id DESC', latest: 't.id DESC' };

export const textsPerPage = 10;

export function listTexts(
  viewer: Viewer,
  talkId: number,
  order: keyof typeof orders,
  data: { page?: unknown },
): TalkWorks[] {
  // The inner query selects the ids of the page first, so that the joins only run for these texts.
  const chosen = `SELECT t.id FROM talkTexts AS t WHERE t.talkId = @talkId AND t.rootId = 0 AND ${notBlocked('t.userId')}
    ORDER BY ${orders[order]} LIMIT @limit OFFSET @offset`;
  return select(viewer, `t.id IN (${chosen}) ORDER BY ${orders[order]}`, {
    talkId,
    limit: textsPerPage,
    offset: (page(data).offset / page(data).limit) * textsPerPage,
  });
}

/** Returns what notices show about these comments, by comment id, including the text that was commented on. */
export function findTalkComments(viewer: Viewer, ids: number[]) {
  const rows = sql<{ id: number; content: string; textId: number; authorId: number; photo: string }>(
    viewer.service.db,
    `SELECT c.id, c.content, root.id AS textId, root.userId AS authorId, photo FROM talkTexts AS c
       JOIN talkTexts AS root ON root.id = c.rootId JOIN talks ON talks.id = c.talkId
     WHERE c.id IN (SELECT value FROM json_each(?))`,
  ).all(JSON.stringify(ids));
  const notice = ({ id, content, textId, authorId, photo }: (typeof rows)[number]) => ({
    comment: { id, content },
    talkText: {
      id: textId,
      isOwn: authorId === viewer.userId,
      picture: smallerCopy(viewer.address(`/samples/wide/${photo}`), 200),
    },
  });
  return new Map(rows.map((row) => [row.id, notice(row)]));
}

/**
 * Returns a page of comments on a text, oldest first, and whether it is the last page. The first page begins with the
 * comment `first`, if there is one with this id.
 */
export function listComments(
  viewer: Viewer,
  rootId: number,
  data: { page?: unknown; first?: unknown },
): { comment: PlainComment[]; isEnd: boolean } {
  const { limit, offset } = page(data);
  const seen = `t.rootId = @rootId AND t.rootId > 0 AND ${notBlocked('t.userId')}`;
  const found = select(viewer, `${seen} ORDER BY t.id LIMIT @most OFFSET @offset`, { rootId, offset, most: limit + 1 });
  const first = offset === 0 ? whole(data.first) : 0;
  const asked = first > 0 ? select(viewer, `${seen} AND t.id = @first`, { rootId, first }) : [];
  const others = found.slice(0, limit).filter(({ id }) => id !== asked[0]?.id);
  return { comment: [...asked, ...others], isEnd: found.length <= limit };
}
