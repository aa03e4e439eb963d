/** Feedback from users, and the support team's replies. */
import type { FeedbackRecord } from '@/api/application';

import { type Call, type Feature, on, Refusal, type Service } from '../contracts';
import { sql } from '../database';
import { api } from '../endpoints';
import { page, text, whole } from '../input';
import { drawAvatar, type Look } from '../samples/avatars';
import { prepareAvatar } from './accounts/avatars';
import { createAccount } from './accounts/signIn';
import { peopleById } from './users/records';

const tables = `
  CREATE TABLE feedbacks (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    -- The user whose conversation with the support team contains this message.
    ownerId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    replyId INTEGER REFERENCES feedbacks (id) ON DELETE SET NULL,
    content TEXT NOT NULL,
    createdAt INTEGER NOT NULL
  );
  CREATE INDEX feedbacksByOwner ON feedbacks (ownerId, id);`;

const sendIds = `
  ALTER TABLE feedbacks ADD COLUMN sendId TEXT;
  CREATE UNIQUE INDEX feedbacksBySendId ON feedbacks (userId, sendId) WHERE sendId IS NOT NULL;`;

interface Row {
  id: number;
  userId: number;
  replyId: number | null;
  content: string;
  createdAt: number;
}

/** Returns the id of the support account; 0 if there is none. */
export const supportUser = ({ db }: Pick<Service, 'db'>) =>
  sql<{ id: number }>(db, 'SELECT id FROM users WHERE isOperationAccount = 1 ORDER BY id LIMIT 1').get()?.id ?? 0;

function show(call: Call, rows: Row[]): FeedbackRecord[] {
  const { db } = call.service;
  const authors = peopleById(
    call,
    rows.map(({ userId }) => userId),
  );
  const replied = sql<{ userId: number }>(db, 'SELECT userId FROM feedbacks WHERE id = ?');
  return rows.map(({ id, userId, replyId, content, createdAt }) => {
    const target = replyId && replied.get(replyId);
    const user = authors.get(userId)!;
    return {
      id,
      user_id: userId,
      user,
      content,
      create_at: createdAt,
      ...(target && { reply_id: replyId, reply: { user: call.service.person(target.userId)! } }),
    };
  });
}

/** Adds the support account, and a sample conversation with the test account. */
async function addSupport(service: Service) {
  const { db, now } = service;
  const id = createAccount(service, { mobile: null, username: 'Quillet小二', passwordHash: null, avatar: '' });
  const look: Look = {
    ground: ['#fed714', '#f0a818'],
    skin: '#f6d5ba',
    hair: '#2a2226',
    clothes: '#191a1d',
    style: 'short',
  };
  (await prepareAvatar(service, await drawAvatar(look)))(id);
  const introduction = '有问题，随时找我。';
  sql(db, 'UPDATE users SET isOperationAccount = 1, isV = 1, introduction = ? WHERE id = ?').run(introduction, id);
  const tester = 1;
  if (!service.person(tester)) return;
  const add = sql(db, 'INSERT INTO feedbacks (ownerId, userId, replyId, content, createdAt) VALUES (?, ?, ?, ?, ?)');
  const { lastInsertRowid } = add.run(
    tester,
    tester,
    null,
    '希望可以把竖排文字的字距调得更细一些。',
    now() - 3 * 86400,
  );
  add.run(
    tester,
    id,
    lastInsertRowid,
    '谢谢您的建议！现在点文字，在“样式”里可以逐格调整字距了，您试试看。',
    now() - 2 * 86400,
  );
}

export const feedback: Feature = {
  name: 'feedback',
  tables: [tables, sendIds],
  endpoints: [
    on(api.getFeedbacks, (data, call) => {
      const rows = sql<Row>(
        call.service.db,
        'SELECT * FROM feedbacks WHERE ownerId = @owner ORDER BY id LIMIT @limit OFFSET @offset',
      ).all({ owner: call.requireUser(), ...page(data) });
      return { feedbacks: show(call, rows) };
    }),

    on(api.feedback, (data, call) => {
      const userId = call.requireUser();
      const content = text(data.feedback);
      if (!content) throw new Refusal('请输入您的意见内容');
      // The app repeats the request with the same `sendId` if the response was lost.
      const sendId = text(data.sendId) || null;
      const known = sql<Row>(call.service.db, 'SELECT * FROM feedbacks WHERE userId = ? AND sendId = ?').get(
        userId,
        sendId,
      );
      const add = sql<Row>(
        call.service.db,
        'INSERT INTO feedbacks (ownerId, userId, content, createdAt, sendId) VALUES (?, ?, ?, ?, ?) RETURNING *',
      );
      const [feedback] = show(call, [known ?? add.get(userId, userId, content, call.service.now(), sendId)!]);
      return { feedback };
    }),

    on(api.deleteFeedbacks, (data, call) => {
      const remove = sql(call.service.db, 'DELETE FROM feedbacks WHERE id = ? AND userId = ?');
      if (remove.run(whole(data.feedback_id), call.requireUser()).changes === 0) throw new Refusal('没有找到该内容');
      return {};
    }),
  ],
  samples: [addSupport],
};
