/** Fills the mood wall with sample moods from several months. */
import type { Service } from '../../contracts';
import { sql } from '../../database';
import { everybody } from '../../samples/people';
import { SampleRandom } from '../../samples/random';
import { idsOfEverybody } from '../accounts/samples';
import { moodAnswers, moodLines, moodRemarks } from './sampleLines';

const day = 86400;

export function addSampleMoods(service: Service) {
  const { db } = service;
  const now = service.now();
  const random = new SampleRandom(27);
  const ids = idsOfEverybody(service);
  const lines = moodLines
    .flatMap((own, person) => own.map((line) => ({ line, person, userId: ids[person], key: random.next() })))
    .filter(({ userId }) => userId !== undefined)
    .sort((one, other) => one.key - other.key);

  const insert = sql<{ id: number }>(
    db,
    `INSERT INTO moods (userId, content, kind, bubble, isAnonymous, city, createdAt) VALUES (?, ?, ?, ?, ?, ?, ?) RETURNING id`,
  );
  for (const [index, { line, person, userId }] of lines.entries()) {
    const [, star, digit, content] = /^(\*?)(\d) (.*)$/.exec(line)!;
    const kind = Number(digit);
    // Moods are added oldest first, so that their ids increase with time. The newest mood is a few minutes old.
    const createdAt = Math.floor(now - 420 - ((lines.length - 1 - index) / lines.length) ** 1.6 * 110 * day);
    // Most people choose the speech bubble that matches the mood.
    const bubble = random.next() < 0.6 ? kind + 2 : 1 + random.below(10);
    const city = !star && random.next() < 0.4 ? everybody[person].city : '';
    const { id } = insert.get(userId, content, kind, bubble, star ? 1 : 0, city, createdAt)!;
    addEchoes(
      service,
      { id, userId: userId!, kind, createdAt },
      random,
      ids.filter((other) => other !== undefined),
    );
  }
}

/** Replaces sentences in the sample moods of databases created by earlier versions. */
export function correctSampleMoods({ db }: Service) {
  const write = sql(db, 'UPDATE moods SET content = ? WHERE content = ?');
  write.run('三百公里的搓板路，导航说“道路通畅”。', '三百公里的炮弹坑，导航说“道路通畅”。');
  write.run('机器印的，也敢叫香云纱。', '机器绣的，也敢叫香云纱。');
}

interface Sample {
  id: number;
  userId: number;
  kind: number;
  createdAt: number;
}

function addEchoes(
  { db, now }: Service,
  { id, userId, kind, createdAt }: Sample,
  random: SampleRandom,
  people: number[],
) {
  const after = () => Math.floor(createdAt + random.next() ** 3 * Math.min(now() - createdAt, 5 * day));
  const likers = random.some(
    people.filter((other) => other !== userId),
    0.05 + random.next() ** 2 * 0.5,
  );
  // Leaves some likes and comments unread for the test account.
  const isRead = () => (userId === 1 && random.next() < 0.12 ? 0 : 1);
  for (const liker of likers) {
    sql(db, 'INSERT INTO moodLikes (moodId, userId, authorId, isRead, createdAt) VALUES (?, ?, ?, ?, ?)').run(
      id,
      liker,
      userId,
      isRead(),
      after(),
    );
  }
  const comment = sql<{ id: number }>(
    db,
    `INSERT INTO moodComments (moodId, userId, authorId, content, replyId, rootId, isRead, createdAt)
     VALUES (?, ?, ?, ?, ?, ?, ?, ?) RETURNING id`,
  );
  const unsaid = new Set(moodRemarks[kind]);
  const times = random
    .some(likers, 0.25)
    .slice(0, unsaid.size)
    .map(after)
    .sort((one, other) => one - other);
  for (const [index, time] of times.entries()) {
    const remark = random.pick([...unsaid]);
    unsaid.delete(remark);
    const root = comment.get(id, likers[index], userId, remark, 0, 0, isRead(), time)!;
    if (random.next() < 0.4)
      comment.get(id, userId, userId, random.pick(moodAnswers), root.id, root.id, 1, Math.min(time + 900, now()));
  }
}
