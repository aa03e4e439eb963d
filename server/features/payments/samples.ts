/** Sample donations, tips for the sample works, and withdrawals of the test account. */
import type { Service } from '../../contracts';
import { sql } from '../../database';
import { SampleRandom } from '../../samples/random';
import { idsOfEverybody } from '../accounts/samples';

const day = 86_400;
/** The amounts of the sample donations, in yuan. */
const gifts = [8, 8, 18, 18, 38, 58, 88, 188];
const tips = [1, 1, 8, 8, 18, 38];

export function addSamplePayments(service: Service) {
  const { db, now } = service;
  const random = new SampleRandom(24);
  const people = idsOfEverybody(service).filter((id) => id !== undefined);

  const donate = sql(
    db,
    `INSERT INTO orders (userId, kind, cents, tradeNo, sign, state, createdAt, paidAt)
     VALUES (@userId, 'donation', @cents, 'sample' || @index, 'sample' || @index, 'paid', @time, @time)`,
  );
  const isDonor = sql<{ isDonor: number }>(db, 'SELECT isDonor FROM users WHERE id = ?');
  const donors = people.filter((id) => isDonor.get(id)!.isDonor === 1 || random.next() < 0.7);
  for (const [index, userId] of [...donors, ...random.some(donors, 0.4)].entries()) {
    donate.run({
      userId,
      cents: 100 * random.pick(gifts),
      index,
      time: now() - Math.floor(random.next() * 200 * day),
    });
    sql(db, 'UPDATE users SET isDonor = 1 WHERE id = ?').run(userId);
  }

  tipTheAccount(
    service,
    people.filter((id) => id > 1),
    random,
  );
  for (const { id } of sql<{ id: number }>(db, 'SELECT id FROM tips WHERE cents = 200').all()) {
    sql(db, 'UPDATE tips SET cents = ? WHERE id = ?').run(100 * random.pick(tips), id);
  }
  // Creates the wallet entries for these tips and withdrawals. Oldest first, so that ids increase with time.
  sql(
    db,
    `INSERT INTO walletEntries (userId, cents, kind, account, status, reason, createdAt) SELECT * FROM (
       SELECT works.userId, cents, 'tip', NULL, 'done', NULL, tips.createdAt FROM tips JOIN works ON works.id = worksId
       UNION ALL
       SELECT users.id, value ->> 0, value ->> 1, value ->> 2, value ->> 3, value ->> 4, @now - (value ->> 5) * ${day}
         FROM users, json_each(@withdrawals) WHERE users.id = 1
     ) ORDER BY createdAt`,
  ).run({ now: now(), withdrawals: JSON.stringify(withdrawals) });
}

/** Amount in cents, kind, account, status, reason, and how many days ago. */
const withdrawals = [
  [-5000, 'withdrawal', 'zhixia@quillet.example', 'done', null, 26],
  [-3000, 'withdrawal', 'zhixia@quillet.example', 'deny', '支付宝账号不存在，请核对后重新申请', 12],
  [3000, 'return', null, 'done', null, 11],
];

/**
 * Adds tips to the works of the test account. Their sum exceeds the sample withdrawals, so some money is left in the
 * wallet.
 */
function tipTheAccount({ db, now }: Service, givers: number[], random: SampleRandom) {
  const works = sql<{ id: number }>(db, 'SELECT id FROM works WHERE userId = 1 AND isPublic = 1 ORDER BY id').all();
  if (works.length === 0 || givers.length === 0) return;
  for (const [yuan, days] of [
    [88, 58],
    [18, 40],
    [8, 33],
    [38, 21],
    [1, 15],
    [18, 7],
    [8, 2],
  ]) {
    sql(db, 'INSERT INTO tips (worksId, userId, cents, createdAt) VALUES (?, ?, ?, ?)').run(
      random.pick(works).id,
      random.pick(givers),
      100 * yuan,
      now() - days * day - random.below(day),
    );
  }
}
