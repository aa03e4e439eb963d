/** The sentences that come with the service, by what they say and how well they are known. */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import type { ListedSentence, SentenceCategory } from '@/api/sentences';

import type { Call, Service } from '../../contracts';
import { sql } from '../../database';
import { matching, textIndex } from '../../search';
import { inLines } from './lines';

interface Entry {
  content: string;
  author: string;
  source: string;
  tags: string[];
  renown: number;
  isVerse: boolean;
  /** How it read before it was corrected. */
  earlier?: string;
}

/** Where keywords are looked for. */
export const searched = ['content', 'author', 'source', 'tags'];

export const libraryTables = `
  CREATE TABLE sentences (
    id INTEGER PRIMARY KEY,
    content TEXT NOT NULL UNIQUE,
    author TEXT NOT NULL,
    source TEXT NOT NULL,
    -- Separated by commas.
    tags TEXT NOT NULL,
    -- 2: everybody knows it; 1: it is learnt at school.
    renown INTEGER NOT NULL,
    isVerse INTEGER NOT NULL
  );
  CREATE TABLE sentenceTags (
    tag TEXT NOT NULL,
    sentenceId INTEGER NOT NULL REFERENCES sentences (id) ON DELETE CASCADE,
    PRIMARY KEY (tag, sentenceId)
  ) WITHOUT ROWID;
  CREATE INDEX sentenceTagsBySentence ON sentenceTags (sentenceId);
  ${textIndex('sentences', ...searched)}`;

/** Brings the table to what the file has now. Sentences that stay keep their ids, by which people keep them. */
export function fillLibrary({ db }: Service): void {
  const file = join(__dirname, '../../../assets/service/sentences.json');
  const entries: Entry[] = JSON.parse(readFileSync(file, 'utf8'));
  const write = sql<{ id: number }>(
    db,
    `INSERT INTO sentences (content, author, source, tags, renown, isVerse) VALUES (@content, @author, @source, @tags, @renown, @isVerse)
     ON CONFLICT (content) DO UPDATE SET
       author = excluded.author, source = excluded.source, tags = excluded.tags, renown = excluded.renown, isVerse = excluded.isVerse
     RETURNING id`,
  );
  const correct = sql(db, 'UPDATE sentences SET content = ? WHERE content = ?');
  for (const { content, earlier } of entries) if (earlier) correct.run(inLines(content), inLines(earlier));

  const forgetTags = sql(db, 'DELETE FROM sentenceTags WHERE sentenceId = ?');
  const addTag = sql(db, 'INSERT INTO sentenceTags VALUES (?, ?)');

  const old = new Map(
    sql(db, 'SELECT * FROM sentences')
      .all()
      .map(({ id, ...row }) => [JSON.stringify(row), id as number]),
  );
  const current = entries.map(({ content, author, source, tags, renown, isVerse }) => {
    const row = { content: inLines(content), author, source, tags: tags.join(','), renown, isVerse: Number(isVerse) };
    const known = old.get(JSON.stringify(row));
    if (known) return known;
    const { id } = write.get(row)!;
    forgetTags.run(id);
    for (const tag of tags) addTag.run(tag, id);
    return id;
  });
  // What has left the library stays with those who keep it; as its renown is -1, nobody else finds it any more.
  const left = 'NOT IN (SELECT value FROM json_each(?))';
  const isKept = 'id IN (SELECT sentenceId FROM sentenceFavorites)';
  for (const change of [
    // While a data folder is brought up to date, nothing goes along by itself.
    `DELETE FROM sentenceTags WHERE sentenceId ${left}`,
    `DELETE FROM sentences WHERE id ${left} AND NOT ${isKept}`,
    `UPDATE sentences SET renown = -1 WHERE id ${left}`,
  ])
    sql(db, change).run(JSON.stringify(current));
}

// prettier-ignore
const categories: [name: string, tags: string][] = [
  ['春天', '春天'], ['夏天', '夏天'], ['秋天', '秋天'], ['冬天', '冬天,雪'], ['爱情', '爱情'], ['思念', '思念'], ['离别', '离别'], ['友情', '友情'],
  ['闲适', '闲适'], ['励志', '励志'], ['豪情', '豪情'], ['时光', '时光'], ['山水', '风景'], ['花草', '花草'], ['月色', '月亮'], ['听雨', '雨'],
  ['江海', '海边'], ['远行', '旅行'], ['黄昏', '黄昏'], ['早安', '早安'], ['晚安', '晚安'], ['茶酒', '茶,酒'], ['读书', '读书'], ['节日', '节日'], ['处世', '处世'],
];

export const listCategories = (): SentenceCategory[] =>
  categories.map(([display_name, name], place) => ({ id: place + 1, display_name, name }));

export interface Question {
  /** What they should be about, with how much each tag counts. */
  tags: { tag: string; weight: number }[];
  keyword: string;
  versesOnly: boolean;
  limit: number;
  offset: number;
}

interface Row {
  id: number;
  content: string;
  author: string;
  source: string;
  tags: string;
  isFavorite: 0 | 1;
}

/** On its card. It is found by all that it has. */
const mostTags = 4;

export const showSentence = ({ tags, isFavorite, ...row }: Row): ListedSentence => ({
  ...row,
  tags: tags.split(',').slice(0, mostTags).join(','),
  country: '中国',
  isFavorite: isFavorite === 1,
});

export const columns = `sentences.id, content, author, source, sentences.tags,
  EXISTS (SELECT 1 FROM sentenceFavorites WHERE userId = @userId AND sentenceId = sentences.id) AS isFavorite`;

export const withWords = 'sentences.id IN (SELECT rowid FROM sentencesText WHERE sentencesText MATCH @words)';

/** What suits best comes first, then what is known best. Equals have another order each day, and for each picture. */
export function findSentences(
  { service: { db, now }, userId }: Pick<Call, 'service' | 'userId'>,
  question: Question,
): ListedSentence[] {
  const { tags, keyword, versesOnly, limit, offset } = question;
  const suited = `(
    SELECT sentenceId AS id, SUM(value ->> 'weight') AS fit FROM json_each(@tags) JOIN sentenceTags ON tag = value ->> 'tag' GROUP BY sentenceId
  ) JOIN sentences USING (id)`;
  const isAboutSomething = tags.length > 0;
  const rows = sql<Row>(
    db,
    `SELECT ${columns} FROM ${isAboutSomething ? suited : 'sentences'}
     WHERE renown >= 0 AND isVerse >= @isVerse ${keyword && `AND ${withWords}`}
     ORDER BY ${isAboutSomething ? 'fit DESC,' : ''} renown DESC, sentences.id * @turn % 9973 LIMIT @limit OFFSET @offset`,
  ).all({
    userId,
    limit,
    offset,
    isVerse: Number(versesOnly),
    turn: 7 + ((Math.floor(now() / 86400) + tags.reduce((sum, { weight }) => sum + weight, 0)) % 4999),
    ...(isAboutSomething && { tags: JSON.stringify(tags) }),
    ...(keyword && { words: matching(keyword) }),
  });
  return rows.map(showSentence);
}
