/**
 * Applications for the verification badge, the "v" beside a user's name. They are approved automatically after a day.
 */
import { type Call, type Feature, on, Refusal } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';

const leastWorks = 50;
const leastFans = 100;
const timeToDecide = 86400;

/** Refuses an application if the applicant's birthday or introduction is missing. */
export function checkApplication({ birthday, introduction }: { birthday: string | null; introduction: string }) {
  if (!birthday) throw new Refusal('请填写您的生日');
  if (!introduction) throw new Refusal('请介绍一下自己吧');
}

function countOf(call: Call, userId: number) {
  return sql<{ works: number; fans: number }>(
    call.service.db,
    `SELECT (SELECT COUNT(*) FROM works WHERE userId = @userId AND isPublic = 1) AS works,
            (SELECT COUNT(*) FROM follows WHERE followId = @userId) AS fans`,
  ).get({ userId })!;
}

/** Returns the user's id. Throws a refusal with the current status if the user can't apply now. */
function mayApply(call: Call) {
  const userId = call.requireUser();
  const { db, now } = call.service;
  const application = sql<{ appliedAt: number }>(db, 'SELECT appliedAt FROM applications WHERE userId = ?').get(userId);
  if (application && now() - application.appliedAt >= timeToDecide)
    sql(db, 'UPDATE users SET isV = 1 WHERE id = ?').run(userId);
  const { isV } = sql<{ isV: number }>(db, 'SELECT isV FROM users WHERE id = ?').get(userId)!;
  if (isV) throw new Refusal('恭喜，您已经通过认证', { applyStatus: 'pass' });
  if (application) throw new Refusal('您的申请已经提交，我们会尽快审核', { applyStatus: 'new' });
  const { works, fans } = countOf(call, userId);
  if (works < leastWorks || fans < leastFans) {
    throw new Refusal(`发布至少${leastWorks}个作品、有至少${leastFans}位粉丝后可以申请`, { applyStatus: 'disable' });
  }
  return userId;
}

export function apply(call: Call) {
  const { db, now } = call.service;
  sql(db, 'INSERT INTO applications VALUES (?, ?)').run(mayApply(call), now());
}

export const applications: Feature = {
  name: 'applications',
  tables: [
    `CREATE TABLE applications (
       userId INTEGER PRIMARY KEY REFERENCES users (id) ON DELETE CASCADE,
       appliedAt INTEGER NOT NULL
     );`,
  ],
  endpoints: [
    on(api.users.applyVCheck, async (_data, call) => {
      mayApply(call);
      return () => ({});
    }),
  ],
};
