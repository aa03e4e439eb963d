/** Photos with a sentence on them, stored together with the original photo and the sentence. */
import { type Call, type Feature, on, Refusal, type RequestData } from '../contracts';
import { sql } from '../database';
import { api } from '../endpoints';
import { keepFilesFor, releasesFiles } from '../files';
import { pictureLimits, text } from '../input';
import { redraw } from '../openPicture';
import { listGrounds, listPhotos } from '../samples/pictures';

/**
 * `original` holds two kinds of value, told apart by the "photo-" prefix.
 */
const tables =
  `CREATE TABLE compositions (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    -- The path of an upload, or "photo-" and the name of a photo in the library.
    original TEXT NOT NULL,
    final TEXT NOT NULL,
    -- The sentence, as JSON.
    sentence TEXT NOT NULL,
    createdAt INTEGER NOT NULL
  );
  CREATE INDEX compositionsOfUser ON compositions (userId);` + releasesFiles('compositions');

/**
 * Compares with the listed file names exactly, so a name such as "../secret" matches nothing and
 * never becomes part of a path.
 */
const isInLibrary = (id: string) => [...listPhotos(), ...listGrounds()].some(({ file }) => file === id);

/**
 * Limits the longer side and keeps the proportions: with a side of 1400, 2800 × 1400 becomes 1400
 * × 700. Smaller pictures keep their size.
 */
const readPicture = (content: unknown, side: number) =>
  redraw(text(content), (picture) =>
    picture.resize(side, side, { fit: 'inside', withoutEnlargement: true }).jpeg({ quality: 92 }),
  );

function readSentence(sentence: unknown): string {
  try {
    // Stores only these three fields, as text, and drops others. An empty sentence gives three
    // empty strings; JSON that can't be parsed, or a bare null, ends in the refusal below.
    const { content = '', author = '', source = '' } = JSON.parse(text(sentence) || '{}');
    return JSON.stringify({ content: text(content), author: text(author), source: text(source) });
  } catch {
    throw new Refusal('句子无法读取');
  }
}

async function save(data: RequestData, call: Call) {
  const userId = call.requireUser();
  const { db, files, now } = call.service;
  const sentence = readSentence(data.sentence);
  // The library photo's name without its prefix, or undefined if `original` contains the picture
  // itself.
  const named = /^photo-(.+)$/.exec(text(data.original))?.[1];
  if (named && !isInLibrary(named)) throw new Refusal('没有找到这张图片');

  // For a library photo the second entry is false, as there is no upload to save.
  const [keepFinal, keepOriginal] = [
    await files.save(await readPicture(data.final, 1400)),
    !named && (await files.save(await readPicture(data.original, 1200))),
  ];
  // The slow work on the pictures is done by now. This function claims the saved files, which
  // gives their paths, and then inserts the row that needs those paths.
  return () => {
    const about = { userId, scene: 'compositions' };
    const final = keepFinal(about);
    const original = keepOriginal ? keepOriginal(about) : `photo-${named}`;
    const { lastInsertRowid } = sql(
      db,
      'INSERT INTO compositions (userId, original, final, sentence, createdAt) VALUES (?, ?, ?, ?, ?)',
    ).run(userId, original, final, sentence, now());
    keepFilesFor(db, { table: 'compositions', id: Number(lastInsertRowid), userId }, [final, original]);
    return { url: call.address(final) };
  };
}

export const compositions: Feature = {
  name: 'compositions',
  tables: [tables],
  endpoints: [on(api.saveWorks, save, pictureLimits)],
};
