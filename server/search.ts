/**
 * Full-text search that also works for Chinese. `textIndex` creates a search index for columns of a table, which
 * triggers keep up to date; `matching` converts the user's input to a query for this index:
 *
 *     tables: [tables, textIndex('tags', 'name')]
 *
 *     SELECT tags.* FROM tagsText JOIN tags ON tags.id = tagsText.rowid WHERE tagsText MATCH @words
 *     { words: matching('春天 花') }
 *
 * Chinese has no spaces between words, so the index contains pairs of characters: "春眠不觉" is stored as "春眠 眠不 不觉 觉".
 * Punctuation between the lines of a verse is ignored, because users leave it out.
 */
import type { Database } from 'better-sqlite3';

/** Scripts that are written without spaces between words. */
const han = '\\p{Script=Han}\\p{Script=Hiragana}\\p{Script=Katakana}';
const runs = new RegExp(`(?<han>[${han}]+)|(?:(?![${han}])[\\p{L}\\p{N}])+`, 'gu');

const punctuation = new RegExp(`(?<=[${han}])[^\\p{L}\\p{N} ]+(?=[${han}])`, 'gu');

const pairsOf = (characters: string[]) => characters.slice(1).map((character, index) => characters[index] + character);

/** Converts a text to the words that the index stores. */
function wordsOf(text: string): string {
  const words = [...text.replace(punctuation, '').matchAll(runs)].flatMap(([run, han]) => {
    const characters = [...run];
    // The last character is also stored alone; otherwise a search for this single character wouldn't find it.
    return han ? [...pairsOf(characters), characters.at(-1)] : run;
  });
  return words.join(' ');
}

const longestSearch = 100;
const mostWords = 10;

/**
 * Returns the query for a run of Chinese characters. It also matches texts that contain the two halves separately,
 * because some texts have a space between the lines of a verse.
 */
function phraseOf(characters: string[]): string {
  const phrase = `"${pairsOf(characters).join(' ')}"`;
  const half = characters.length / 2;
  if (half < 4 || !Number.isInteger(half)) return phrase;
  return `(${phrase} OR (${phraseOf(characters.slice(0, half))} AND ${phraseOf(characters.slice(half))}))`;
}

/**
 * Converts the user's input to a query for texts that contain all of its words. Input without any words matches
 * nothing.
 */
export function matching(typed: string): string {
  const words = [...typed.slice(0, longestSearch).matchAll(runs)].slice(0, mostWords).map(([run, han]) => {
    const characters = [...run];
    return han && characters.length > 1 ? phraseOf(characters) : `"${run}" *`;
  });
  return words.join(' AND ') || '""';
}

/** Defines the SQL function `words(text)`, which the triggers below call. */
export const addWordFunction = (db: Database) =>
  db.function('words', { deterministic: true }, (text) => wordsOf(String(text ?? '')));

const emptyIndex = (table: string) =>
  `CREATE VIRTUAL TABLE ${table}Text USING fts5 (words, content = '', contentless_delete = 1);`;

const wordsIn = (row: string, columns: string[]) =>
  `words(${columns.map((column) => `${row}.${column}`).join(" || ' ' || ")})`;

const fillIndex = (table: string, columns: string[]) =>
  `INSERT INTO ${table}Text (rowid, words) SELECT id, ${wordsIn(table, columns)} FROM ${table};`;

/** Returns SQL that rebuilds the index of databases whose index was created by an earlier version of `wordsOf`. */
export const renewIndex = (table: string, ...columns: string[]) =>
  `INSERT INTO ${table}Text (${table}Text) VALUES ('delete-all'); ${fillIndex(table, columns)}`;

/**
 * Returns SQL that creates the index table `${table}Text`, which contains the words of these columns under the row's
 * id, and its triggers.
 */
export function textIndex(table: string, ...columns: string[]): string {
  return `
    ${emptyIndex(table)}
    ${fillIndex(table, columns)}
    CREATE TRIGGER ${table}TextAdded AFTER INSERT ON ${table} BEGIN
      INSERT INTO ${table}Text (rowid, words) VALUES (new.id, ${wordsIn('new', columns)});
    END;
    CREATE TRIGGER ${table}TextChanged AFTER UPDATE OF ${columns} ON ${table} BEGIN
      DELETE FROM ${table}Text WHERE rowid = old.id;
      INSERT INTO ${table}Text (rowid, words) VALUES (new.id, ${wordsIn('new', columns)});
    END;
    CREATE TRIGGER ${table}TextRemoved AFTER DELETE ON ${table} BEGIN
      DELETE FROM ${table}Text WHERE rowid = old.id;
    END;`;
}
