/** The user's favourite sentences, and sentences that the user has written. */
import type { ListedSentence } from '@/api/sentences';

import { type Call, type Endpoint, on, Refusal, type RequestData } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { page, text, whole } from '../../input';
import { matchingParts } from '../../search';
import { columns, showSentence, withWords } from './library';

export const keptTables = `
  CREATE TABLE sentenceFavorites (
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    sentenceId INTEGER NOT NULL REFERENCES sentences (id) ON DELETE CASCADE,
    createdAt INTEGER NOT NULL,
    PRIMARY KEY (userId, sentenceId)
  ) WITHOUT ROWID;
  CREATE INDEX sentenceFavoritesByTime ON sentenceFavorites (userId, createdAt);
  CREATE INDEX sentenceFavoritesBySentence ON sentenceFavorites (sentenceId);
  CREATE TABLE ownSentences (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    content TEXT NOT NULL,
    -- The work or the author, as entered by the user.
    source TEXT NOT NULL,
    createdAt INTEGER NOT NULL,
    sendId TEXT
  );
  CREATE INDEX ownSentencesByUser ON ownSentences (userId, id);
  CREATE UNIQUE INDEX ownSentencesBySendId ON ownSentences (userId, sendId) WHERE sendId IS NOT NULL;`;

function listFavorites(data: RequestData, call: Call): ListedSentence[] {
  const keyword = text(data.keyword);
  const rows = sql(
    call.service.db,
    `SELECT ${columns} FROM sentenceFavorites JOIN sentences ON sentences.id = sentenceId
     WHERE userId = @userId ${keyword && `AND ${withWords}`} ORDER BY createdAt DESC, sentenceId LIMIT @limit OFFSET @offset`,
  ).all({ userId: call.requireUser(), ...page(data), ...(keyword && { words: matchingParts(keyword) }) });
  return rows.map((row) => showSentence(row as Parameters<typeof showSentence>[0]));
}

const listOwn = (data: RequestData, { service, requireUser }: Call) =>
  sql<ListedSentence>(
    service.db,
    `SELECT id, content, source, createdAt AS create_at FROM ownSentences
     WHERE userId = @userId AND instr(content || ' ' || source, @keyword) ORDER BY id DESC LIMIT @limit OFFSET @offset`,
  ).all({ userId: requireUser(), keyword: text(data.keyword), ...page(data) });

function readOwn(data: RequestData) {
  const content = text(data.content);
  if (!content) throw new Refusal('请输入句子内容');
  return { content, source: text(data.source) };
}

const missing = () => new Refusal('没有找到该句子');

export const keptEndpoints: Endpoint[] = [
  on(api.favoriteSentences, (data, call) => ({ sentences: listFavorites(data, call) })),

  on(api.addFavoriteSentence, (data, { service, requireUser }) => {
    const userId = requireUser();
    const id = whole(data.word_id);
    if (!sql(service.db, 'SELECT 1 FROM sentences WHERE id = ?').get(id)) throw missing();
    sql(service.db, 'INSERT OR IGNORE INTO sentenceFavorites VALUES (?, ?, ?)').run(userId, id, service.now());
    return {};
  }),

  on(api.removeFavoriteSentence, (data, { service, requireUser }) => {
    sql(service.db, 'DELETE FROM sentenceFavorites WHERE userId = ? AND sentenceId = ?').run(
      requireUser(),
      whole(data.word_id),
    );
    return {};
  }),

  on(api.users.words, (data, call) => ({ sentences: listOwn(data, call) })),

  on(api.users.createWords, (data, { service, requireUser }) => {
    // `OR IGNORE` skips a sentence that is already stored: the app repeats the request if the response was lost.
    const add = sql(
      service.db,
      'INSERT OR IGNORE INTO ownSentences (userId, content, source, createdAt, sendId) VALUES (?, ?, ?, ?, ?)',
    );
    const { content, source } = readOwn(data);
    add.run(requireUser(), content, source, service.now(), text(data.sendId) || null);
    return {};
  }),

  on(api.users.editWords, (data, { service, requireUser }) => {
    const { content, source } = readOwn(data);
    const change = sql(service.db, 'UPDATE ownSentences SET content = ?, source = ? WHERE id = ? AND userId = ?');
    if (change.run(content, source, whole(data.words_id), requireUser()).changes === 0) throw missing();
    return {};
  }),

  on(api.users.deleteWords, (data, { service, requireUser }) => {
    const remove = sql(service.db, 'DELETE FROM ownSentences WHERE id = ? AND userId = ?');
    if (remove.run(whole(data.words_id), requireUser()).changes === 0) throw missing();
    return {};
  }),
];
