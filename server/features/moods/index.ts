/** The mood wall 心情墙: short messages about the user's mood, which others can like and comment on. */
import { moodNames } from '@/api/moods';
import { beginningOf } from '@/services/characters';

import { type Call, type Feature, on, Refusal, type RequestData } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { page, roughPlace, text, visibleName, whole } from '../../input';
import { endOfThreads } from '../comments';
import { findUser } from '../users/records';
import { deleteComment, likeComment, listComments, postComment, readAttachments } from './comments';
import {
  findMood,
  latestMoods,
  likersOf,
  listLikes,
  ownMoods,
  randomMoods,
  readStatistics,
  showMoods,
} from './records';
import { addSampleMoods, correctSampleMoods } from './samples';
import { likesByAuthor, moodCommentsByThread, moodKinds, moodTables, roughPlaces } from './tables';

const longestMood = 500;
const longestAddress = 100;
const bubbles = 10;

function readMood(data: RequestData) {
  const content = text(data.content);
  if (!content) throw new Refusal('请输入心情内容');
  if (content.length > longestMood) throw new Refusal(`请不要超过${longestMood}个字`);
  const kind = whole(data.current_mood);
  if (kind < 1 || kind > moodNames.length) throw new Refusal('请选择当前心情');
  const bubble = whole(data.bubble);
  const place = [data.country, data.province, data.city, data.area, data.address];
  const [country, province, city, area, address] = place.map((part) => beginningOf(visibleName(part), longestAddress));
  return {
    content,
    kind,
    bubble: bubble >= 1 && bubble <= bubbles ? bubble : 1,
    isAnonymous: data.is_anonymous === true || whole(data.is_anonymous) === 1 ? 1 : 0,
    ...roughPlace(data),
    country,
    province,
    city,
    area,
    address,
  };
}

function publish(data: RequestData, call: Call) {
  const userId = call.requireUser();
  const { db, now } = call.service;
  const mood = readMood(data);
  if (mood.isAnonymous && !findUser(call.service, userId)!.isV) throw new Refusal('需要成为大V后，才能设置匿名发布');
  const sendId = text(data.sendId) || null;
  // `OR IGNORE` skips a mood that is already stored: the app repeats the request if the response was lost.
  sql(
    db,
    `INSERT OR IGNORE INTO moods
       (userId, content, kind, bubble, isAnonymous, longitude, latitude, country, province, city, area, address, sendId, createdAt)
     VALUES
       (@userId, @content, @kind, @bubble, @isAnonymous, @longitude, @latitude, @country, @province, @city, @area, @address, @sendId, @createdAt)`,
  ).run({ ...mood, userId, sendId, createdAt: now() });
  return {};
}

function like(data: RequestData, call: Call) {
  const userId = call.requireUser();
  const { db, now, notify } = call.service;
  const mood = findMood(call, data.id);
  if (whole(data.type) === 2) {
    sql(db, 'DELETE FROM moodLikes WHERE moodId = ? AND userId = ?').run(mood.id, userId);
  } else {
    const isOwn = mood.userId === userId;
    const { changes } = sql(
      db,
      'INSERT OR IGNORE INTO moodLikes (moodId, userId, authorId, isRead, createdAt) VALUES (?, ?, ?, ?, ?)',
    ).run(mood.id, userId, mood.userId, isOwn ? 1 : 0, now());
    if (changes > 0 && !isOwn) {
      const message = { type: 'mood-wall-like', text: mood.content, mood: { id: mood.id } };
      notify(mood.userId, { eventType: 'mood-wall-like', message, from: userId });
    }
  }
  return { result: { likes: showMoods(call, [mood.id])[0].likes } };
}

export const moods: Feature = {
  name: 'moods',
  tables: [moodTables, endOfThreads('moodComments'), moodKinds, likesByAuthor, moodCommentsByThread, roughPlaces],
  samples: [addSampleMoods, correctSampleMoods, correctSampleMoods],
  endpoints: [
    on(api.moodWall.list, (data, call) => ({
      result: data.mode === 'random' ? randomMoods(call) : latestMoods(call, whole(data.page)),
    })),
    on(api.moodWall.statistics, (data, call) => ({ result: readStatistics(call, data.mode === 'full') })),
    on(api.moodWall.publish, publish),
    on(api.moodWall.likes, like),
    on(api.moodWall.info, (data, call) => {
      const { id } = findMood(call, data.id);
      return { result: { ...showMoods(call, [id])[0], like: likersOf(call, id) } };
    }),
    on(api.moodWall.myList, (data, call) => ({ result: ownMoods(call, page(data)) })),
    on(api.moodWall.delete, (data, call) => {
      const userId = call.requireUser();
      const mood = findMood(call, data.id);
      if (mood.userId !== userId) throw new Refusal('只能删除自己的心情');
      sql(call.service.db, 'DELETE FROM moods WHERE id = ?').run(mood.id);
      return {};
    }),
    on(api.moodWall.myLiked, (data, call) => {
      const result = listLikes(call, 'got', page(data));
      sql(call.service.db, 'UPDATE moodLikes SET isRead = 1 WHERE authorId = ? AND isRead = 0').run(call.userId);
      return { result };
    }),
    on(api.moodWall.myLikes, (data, call) => ({ result: listLikes(call, 'given', page(data)) })),

    on(api.moodWall.commentList, (data, call) => ({ result: { comment: listComments(call, data, page(data)) } })),
    on(api.moodWall.postComment, async (data, call) => {
      const pictures = await readAttachments(call, data);
      return () => ({ result: postComment(call, data, pictures) });
    }),
    on(api.moodWall.deleteComment, (data, call) => {
      deleteComment(call, data.comment_id);
      return {};
    }),
    on(api.moodWall.commentLikes, (data, call) => ({
      result: { likes: likeComment(call, data.comment_id, whole(data.type) !== 2) },
    })),
  ],
};
