/** Each week a new picture stands there, with what the first people wrote to it. */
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

/** The texts come over the days that have passed; people like the one more and the other less. */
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
  /** The text that comments stand below, with the last of each person there. */
  let root = { id: 0, last: { id: 0, userId: 0 } };
  for (const [place, line] of lines.entries()) {
    const [, mark, name, content] = /^(> )?([^：]+)：(.+)$/.exec(line)!;
    const userId = people.get(name);
    if (userId === undefined || (mark && root.id === 0)) {
      // Without its text nobody can say anything to it.
      if (!mark) root = { id: 0, last: { id: 0, userId: 0 } };
      continue;
    }
    const createdAt = Math.floor(startsAt + ((place + random.next()) / (lines.length + 1)) * (endsAt - startsAt));
    const replyId = mark && root.last.userId !== userId ? root.last.id : 0;
    const text = add.get(id, userId, mark ? root.id : 0, replyId, content, createdAt)!;
    if (mark) root.last = { id: text.id, userId };
    else root = { id: text.id, last: { id: 0, userId: 0 } };
    for (const reader of random.some(readers, random.next() ** 2 * (mark ? 0.3 : 0.8))) {
      if (reader !== userId) sql(db, 'INSERT INTO talkLikes VALUES (?, ?)').run(text.id, reader);
    }
  }
}

/** Begins the week's talk when the last one is over. Called before talks are shown. */
export function keepTalksRunning(service: Service): void {
  const { db, now } = service;
  const last = sql<{ endsAt: number | null }>(db, 'SELECT endsAt FROM talks ORDER BY id DESC LIMIT 1').get();
  if (last?.endsAt && last.endsAt > now()) return;
  const ids = idsOfEverybody(service);
  const people = new Map(everybody.map(({ username }, place) => [username, ids[place]]));
  for (const week of roundsSince(last?.endsAt, 7, earlierWeeks, now())) begin(service, week, people);
}
