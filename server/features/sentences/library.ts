/**
 * The library of sentences that comes with the service. Sentences are sorted by relevance and by how well known they
 * are.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import type { ListedSentence, SentenceCategory } from '@/api/sentences';

import { dayInChina } from '../../chinaTime';
import type { Call, Service } from '../../contracts';
import { sql } from '../../database';
import { matching, matchingParts, textIndex } from '../../search';
import { inLines } from './lines';

interface Entry {
  content: string;
  author: string;
  source: string;
  tags: string[];
  renown: number;
  isVerse: boolean;
  /** The sentence as earlier versions had it, before a mistake was corrected. */
  earlier?: string;
}

/** The columns of the full-text index. */
export const searched = ['content', 'author', 'source', 'tags'];

export const libraryTables = `
  CREATE TABLE sentences (
    id INTEGER PRIMARY KEY,
    content TEXT NOT NULL UNIQUE,
    author TEXT NOT NULL,
    source TEXT NOT NULL,
    -- Separated by commas.
    tags TEXT NOT NULL,
    -- How well known the sentence is. 2: everybody knows it; 1: taught at school; -1: removed from the library.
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

/**
 * Updates the table to the current `sentences.json`. Sentences keep their ids, because users' favourites refer to them.
 */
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
  // Sentences that are no longer in the library are kept if users have them among their favourites. With a `renown` of
  // -1, searches don't find them.
  const left = 'NOT IN (SELECT value FROM json_each(?))';
  const isKept = 'id IN (SELECT sentenceId FROM sentenceFavorites)';
  for (const change of [
    // Foreign keys are disabled during migrations, so the tags must be deleted explicitly.
    `DELETE FROM sentenceTags WHERE sentenceId ${left}`,
    `DELETE FROM sentences WHERE id ${left} AND NOT ${isKept}`,
    `UPDATE sentences SET renown = -1 WHERE id ${left}`,
  ])
    sql(db, change).run(JSON.stringify(current));
  // Searches take ten times as long in an index to which thousands of rows were added one by one.
  sql(db, "INSERT INTO sentencesText (sentencesText) VALUES ('optimize')").run();
}

// prettier-ignore
const categories: [name: string, tags: string][] = [
  ['春天', '春天'], ['夏天', '夏天'], ['秋天', '秋天'], ['冬天', '冬天,雪'], ['爱情', '爱情'], ['思念', '思念'], ['离别', '离别'], ['友情', '友情'],
  ['闲适', '闲适'], ['励志', '励志'], ['豪情', '豪情'], ['时光', '时光'], ['山水', '风景'], ['花草', '花草'], ['月色', '月亮'], ['听雨', '雨'],
  ['江海', '海边'], ['远行', '旅行'], ['黄昏', '黄昏'], ['早安', '早安'], ['晚安', '晚安'], ['茶酒', '茶,酒'], ['读书', '读书'], ['节日', '节日'], ['处世', '处世'],
];

export const listCategories = (): SentenceCategory[] =>
  categories.map(([display_name, name], index) => ({ id: index + 1, display_name, name }));

export interface Question {
  /** The tags that the sentences should have, with the weight of each. Sentences with a tag of weight 0 come last. */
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

/** The number of tags that the app shows with a sentence. The search uses all tags. */
const mostTags = 4;

export const showSentence = ({ tags, isFavorite, ...row }: Row): ListedSentence => ({
  ...row,
  tags: tags.split(',').slice(0, mostTags).join(','),
  country: '中国',
  isFavorite: isFavorite === 1,
});

export const columns = `sentences.id, content, author, source, sentences.tags,
  EXISTS (SELECT 1 FROM sentenceFavorites WHERE userId = @userId AND sentenceId = sentences.id) AS isFavorite`;

const matches = (words: string) =>
  `sentences.id IN (SELECT rowid FROM sentencesText WHERE sentencesText MATCH ${words})`;

export const withWords = matches('@words');

/**
 * Returns the best matches first, then the best known. Sentences that contain the search terms as typed come before
 * those that contain only parts of them. Sentences that rank equally are in pseudorandom order, which changes daily and
 * with the tags.
 */
export function findSentences(
  { service: { db, now }, userId }: Pick<Call, 'service' | 'userId'>,
  question: Question,
): ListedSentence[] {
  const { tags, keyword, versesOnly, limit, offset } = question;
  const wanted = tags.filter(({ weight }) => weight > 0);
  const unwanted = tags.filter(({ weight }) => weight === 0).map(({ tag }) => tag);
  const suited = `(
    SELECT sentenceId AS id, SUM(value ->> 'weight') AS fit FROM json_each(@tags) JOIN sentenceTags ON tag = value ->> 'tag' GROUP BY sentenceId
  ) JOIN sentences USING (id)`;
  const isAboutSomething = wanted.length > 0;
  const order = [
    unwanted.length > 0 &&
      'sentences.id IN (SELECT sentenceId FROM json_each(@unwanted) JOIN sentenceTags ON tag = value)',
    keyword && `${matches('@typed')} DESC`,
    isAboutSomething && 'fit DESC',
    'renown DESC, sentences.id * @turn % 9973',
  ];
  const rows = sql<Row>(
    db,
    `SELECT ${columns} FROM ${isAboutSomething ? suited : 'sentences'}
     WHERE renown >= 0 AND isVerse >= @isVerse ${keyword && `AND ${withWords}`}
     ORDER BY ${order.filter(Boolean)} LIMIT @limit OFFSET @offset`,
  ).all({
    userId,
    limit,
    offset,
    isVerse: Number(versesOnly),
    turn: 7 + ((dayInChina(now()) + tags.reduce((sum, { weight }) => sum + weight, 0)) % 4999),
    ...(isAboutSomething && { tags: JSON.stringify(wanted) }),
    ...(unwanted.length > 0 && { unwanted: JSON.stringify(unwanted) }),
    ...(keyword && { words: matchingParts(keyword), typed: matching(keyword) }),
  });
  return rows.map(showSentence);
}

/**
 * Returns one of the best-known verses with a tag. It changes at midnight in China, and returns only after all others.
 */
export function sentenceOfDay({ service: { db, now }, userId }: Call, tag: string): ListedSentence | undefined {
  const rows = sql<Row>(
    db,
    `SELECT ${columns} FROM sentenceTags JOIN sentences ON sentences.id = sentenceId
     WHERE tag = @tag AND isVerse AND renown = 2 ORDER BY sentences.id * 7919 % 9973, sentences.id`,
  ).all({ tag, userId });
  return rows.length > 0 ? showSentence(rows[dayInChina(now()) % rows.length]) : undefined;
}
