/** The daily check-in. Users get a star for each day on which they check in. */
import { type Call, type Feature, on, Refusal, type Service } from '../contracts';
import { sql } from '../database';
import { api } from '../endpoints';
import { whole } from '../input';
import { people } from '../samples/people';

const tables = `
  CREATE TABLE IF NOT EXISTS checkIns (
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    -- Days since 1970, in local time.
    day INTEGER NOT NULL,
    PRIMARY KEY (userId, day)
  ) WITHOUT ROWID;`;

function today({ now }: Service): number {
  const date = new Date(now() * 1000);
  return Math.floor((date.getTime() - date.getTimezoneOffset() * 60_000) / 86_400_000);
}

/** Counts the consecutive days up to today. If the user hasn't checked in today, counts up to yesterday. */
function showRecord({ service }: Call, userId: number) {
  const days = sql<{ day: number }>(service.db, 'SELECT day FROM checkIns WHERE userId = ? ORDER BY day DESC').all(
    userId,
  );
  const isToday = days[0]?.day === today(service);
  const last = isToday ? today(service) : today(service) - 1;
  const gap = days.findIndex(({ day }, index) => day !== last - index);
  return { sign_day: gap < 0 ? days.length : gap, this_day_sign_in: isToday };
}

function addCheckIns(service: Service) {
  const add = sql(service.db, 'INSERT INTO checkIns VALUES (?, ?)');
  people.forEach((_person, index) => {
    const days = 3 + ((index * 29) % 120);
    for (let ago = 1; ago <= days; ago++) add.run(index + 1, today(service) - ago);
  });
}

export const checkIn: Feature = {
  name: 'check-in',
  tables: [tables],
  endpoints: [
    on(api.checkInRecord, (_data, call) => ({ data: showRecord(call, call.requireUser()) })),

    on(api.checkIn, (_data, call) => {
      const userId = call.requireUser();
      const { service } = call;
      const { changes } = sql(service.db, 'INSERT OR IGNORE INTO checkIns VALUES (?, ?)').run(userId, today(service));
      if (changes === 0) throw new Refusal('今天已经签到过了', { msg: '今天已经签到过了' });
      return { data: showRecord(call, userId) };
    }),

    on(api.userStars, (data, { service }) => ({
      data: sql<{ stars: number }>(service.db, 'SELECT COUNT(*) AS stars FROM checkIns WHERE userId = ?').get(
        whole(data.user_id),
      )!.stars,
    })),
  ],

  samples: [addCheckIns],
};
