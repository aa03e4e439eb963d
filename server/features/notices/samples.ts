/** Sample notices: likes, comments and followers of the sample people, and announcements of the app. */
import { mentionMarkup } from '@/models/mentionMarkup';

import type { Service } from '../../contracts';
import { sql } from '../../database';
import { people } from '../../samples/people';

const DAY = 86_400;

/** Sample notices that are younger than this are unread. In seconds. */
const NEWS = 3 * DAY;

export function sampleNotices(service: Service): void {
  const { db, now } = service;
  const last = people.length;
  const values = { last, now: now(), news: now() - NEWS };
  // Notices are added oldest first, so that their ids increase with time. Those that were stored while the sample works
  // were created are deleted, because the query below creates them again.
  sql(db, 'DELETE FROM notices WHERE userId <= ?').run(last);
  sql(
    db,
    `INSERT INTO notices (userId, type, relateType, fromId, worksId, commentId, subject, content, url, createdAt, isRead)
     SELECT *, createdAt < @news FROM (
       SELECT works.userId, 'works-like', '', l.userId, works.id, NULL, NULL, NULL, NULL, l.createdAt
         FROM worksLikes AS l JOIN works ON works.id = l.worksId
         WHERE works.userId <= @last AND l.userId <> works.userId AND l.createdAt > @now - 90 * ${DAY}
       UNION ALL
       SELECT works.userId, 'works-comment', '', c.userId, works.id, c.id, NULL, NULL, NULL, c.createdAt
         FROM comments AS c JOIN works ON works.id = c.worksId WHERE works.userId <= @last AND c.userId <> works.userId
       UNION ALL
       SELECT followId, 'system', 'followed', userId, NULL, NULL, NULL, NULL, NULL, createdAt
         FROM follows WHERE followId <= @last
       UNION ALL
       SELECT users.id, 'system', event.value ->> 'kind', NULL, event.value ->> 'worksId', NULL,
           event.value ->> 'subject', event.value ->> 'content', event.value ->> 'url', @now - (event.value ->> 'ago')
         FROM users, json_each(@events) AS event WHERE users.id <= @last
       ) ORDER BY createdAt`,
  ).run({ ...values, events: JSON.stringify(events(featuredWorks(service))) });
  mentionTheAccount(service);
}

const featuredWorks = ({ db }: Service) =>
  sql<{ id: number }>(
    db,
    'SELECT id FROM works WHERE isPublic = 1 AND featured = 1 ORDER BY createdAt DESC LIMIT 1',
  ).get()?.id;

/** Announcements of the app, one for each way in which `MessageItem` renders them. */
const events = (worksId?: number) => [
  {
    kind: 'event-html',
    ago: 20 * DAY,
    subject: '欢迎来到 Quillet',
    content:
      '<div><p style="font-size: 16px; line-height: 28px;">很高兴遇见你。在这里，一张照片配上一句喜欢的话，就是一件作品。</p>' +
      '<p><img src="/samples/photos/lotus.jpg" style="border-radius: 8px; margin-top: 10px; margin-bottom: 10px"></p>' +
      '<p style="font-size: 16px; line-height: 28px;">不知道从哪里开始？看看<a href="app-page" page="worksFeatures">每周精选</a>' +
      (worksId ? `，或者<a href="works-detail" rel="${worksId}">这一件作品</a>` : '') +
      '；有想法就<a href="app-page" page="feedback">告诉我们</a>。</p></div>',
  },
  {
    kind: 'event-url',
    ago: 12 * DAY,
    subject: '新功能介绍',
    content: '竖排、印章和农历日期，一次看完。',
    url: '/pages/introduction.html',
  },
  ...(worksId
    ? [
        {
          kind: 'event-works',
          ago: 5 * DAY,
          subject: '本周精选出炉',
          content: '编辑部最喜欢的一件作品，点开看看。',
          worksId,
        },
      ]
    : []),
  {
    kind: 'event-text',
    ago: DAY,
    subject: '岁末征集：给明年写一句话',
    content: '把想对明年说的话写在照片上，带上话题 #写给明年# 发布。\n\n我们会挑选其中的作品，做成新年的第一期精选。',
  },
];

/** Adds two mentions of the test account: one in a work's description and one in a comment. */
function mentionTheAccount({ db, now, person }: Service): void {
  const name = mentionMarkup({ id: 1, username: person(1)!.username });
  const newest = sql<{ id: number }>(
    db,
    "SELECT id FROM works WHERE userId = ? AND isPublic = 1 AND description <> '' ORDER BY createdAt DESC LIMIT 1",
  );
  const keep = sql(
    db,
    `INSERT INTO notices (userId, type, relateType, fromId, worksId, commentId, createdAt) VALUES (1, 'mention', ?, ?, ?, ?, ?)`,
  );
  const told = newest.get(3);
  if (told) {
    sql(db, 'UPDATE works SET description = description || ? WHERE id = ?').run(` ${name} 这句送你`, told.id);
    keep.run('', 3, told.id, null, now() - 2 * DAY);
  }
  const remarked = newest.get(2);
  if (remarked) {
    const time = now() - 3 * 3600;
    const { lastInsertRowid } = sql(
      db,
      'INSERT INTO comments (worksId, userId, content, createdAt) VALUES (?, 7, ?, ?)',
    ).run(remarked.id, `${name} 快来看，这张你一定喜欢`, time);
    keep.run('works-comment', 7, remarked.id, lastInsertRowid, time);
  }
}
