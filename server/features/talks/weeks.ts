/** Starts a new picture of 一图一句 each week, with sample texts about it. */
import type { Service } from '../../contracts';
import { sql } from '../../database';
import { type Round, roundsSince } from '../../rounds';
import { everybody } from '../../samples/people';
import { SampleRandom } from '../../samples/random';
import { idsOfEverybody } from '../accounts/samples';
import { type SampleTalk, sampleTalks } from './sampleTalks';

const earlierWeeks = 6;

type People = Map<string, number | undefined>;

function begin({ db, now }: Service, { startsAt, endsAt }: Round, people: People) {
  const { count } = sql<{ count: number }>(db, 'SELECT COUNT(*) AS count FROM talks').get()!;
  const talk = sampleTalks[count % sampleTalks.length];
  const { title, explain, photo, by, story, placeholder } = talk;
  const { lastInsertRowid: id } = sql(
    db,
    `INSERT INTO talks (title, explain, photo, photographerId, story, placeholder, startsAt, endsAt)
     VALUES (?, ?, ?, ?, ?, ?, ?, ?)`,
  ).run(title, explain, photo, people.get(by) ?? null, story, placeholder, startsAt, endsAt);
  addTexts(db, talk, { id: Number(id), startsAt, endsAt: Math.min(endsAt, now()) }, people);
}

/** Adds the sample texts, distributed over the time since the start, with a random number of likes. */
function addTexts(
  db: Service['db'],
  talk: SampleTalk,
  { id, startsAt, endsAt }: Round & { id: number },
  people: People,
) {
  const random = new SampleRandom(id);
  const readers = [...people.values()].filter((reader) => reader !== undefined);
  const lines = talk.texts.trim().split('\n');
  const add = sql<{ id: number }>(
    db,
    'INSERT INTO talkTexts (talkId, userId, rootId, replyId, content, createdAt) VALUES (?, ?, ?, ?, ?, ?) RETURNING id',
  );
  /** The text that the following comments belong to, and the latest comment on it. */
  let root = { id: 0, last: { id: 0, userId: 0 } };
  for (const [index, line] of lines.entries()) {
    const [, mark, name, content] = /^(> )?([^：]+)：(.+)$/.exec(line)!;
    const userId = people.get(name);
    if (userId === undefined || (mark && root.id === 0)) {
      // The author of the text doesn't exist in this database, so the comments on it are skipped, too.
      if (!mark) root = { id: 0, last: { id: 0, userId: 0 } };
      continue;
    }
    const createdAt = Math.floor(startsAt + ((index + random.next()) / (lines.length + 1)) * (endsAt - startsAt));
    const replyId = mark && root.last.userId !== userId ? root.last.id : 0;
    const text = add.get(id, userId, mark ? root.id : 0, replyId, content, createdAt)!;
    if (mark) root.last = { id: text.id, userId };
    else root = { id: text.id, last: { id: 0, userId: 0 } };
    for (const reader of random.some(readers, random.next() ** 2 * (mark ? 0.3 : 0.8))) {
      if (reader !== userId) sql(db, 'INSERT INTO talkLikes VALUES (?, ?)').run(text.id, reader);
    }
  }
}

/** Starts a new week if the last one is over. Called before the pictures are listed. */
export function keepTalksRunning(service: Service): void {
  const { db, now } = service;
  const last = sql<{ endsAt: number | null }>(db, 'SELECT endsAt FROM talks ORDER BY id DESC LIMIT 1').get();
  if (last?.endsAt && last.endsAt > now()) return;
  const ids = idsOfEverybody(service);
  const people = new Map(everybody.map(({ username }, index) => [username, ids[index]]));
  for (const week of roundsSince(last?.endsAt, 7, earlierWeeks, now())) begin(service, week, people);
}
