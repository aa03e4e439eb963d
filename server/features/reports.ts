/** Reports about users and their works, for the operators of the service. */
import { type Feature, on, Refusal } from '../contracts';
import { sql } from '../database';
import { api } from '../endpoints';
import { text, whole } from '../input';
import { isMember } from './chat/conversations';
import { findWorks } from './works/records';

const tables = `
  CREATE TABLE reports (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    userId INTEGER REFERENCES users (id) ON DELETE SET NULL,
    -- No foreign key, so that the report is kept when the reported account is deleted.
    reportedId INTEGER NOT NULL,
    worksId INTEGER,
    conversationId INTEGER,
    reasons TEXT NOT NULL,
    createdAt INTEGER NOT NULL
  );
  CREATE INDEX reportsByUser ON reports (userId);`;

const sendIds = `
  ALTER TABLE reports ADD COLUMN sendId TEXT;
  CREATE UNIQUE INDEX reportsBySendId ON reports (userId, sendId) WHERE sendId IS NOT NULL;`;

const mostReasons = 10;

export const reports: Feature = {
  name: 'reports',
  tables: [tables, sendIds],
  endpoints: [
    on(api.report, (data, call) => {
      const userId = call.requireUser();
      const { db, now, person } = call.service;
      const reasons = Array.isArray(data.content) ? data.content.map(text).filter(Boolean).slice(0, mostReasons) : [];
      if (reasons.length === 0) throw new Refusal('请选择投诉原因');

      const works = data.works_id ? findWorks(call, data.works_id) : undefined;
      const reportedId = works?.userId ?? whole(data.user_id);
      if (!person(reportedId)) throw new Refusal('没有找到该用户');
      const conversationId = whole(data.conv_id) || null;
      if (conversationId && !isMember(db, String(conversationId), person(userId)!.chatId))
        throw new Refusal('没有找到该对话');
      // The app repeats the request with the same `sendId` if the response was lost; the repeated report is ignored.
      sql(
        db,
        `INSERT INTO reports (userId, reportedId, worksId, conversationId, reasons, createdAt, sendId)
         VALUES (?, ?, ?, ?, ?, ?, ?) ON CONFLICT DO NOTHING`,
      ).run(
        userId,
        reportedId,
        works?.id ?? null,
        conversationId,
        JSON.stringify(reasons),
        now(),
        text(data.sendId) || null,
      );
      return {};
    }),
  ],
};
