/**
 * Search by words, in Chinese too. `textIndex` gives a table an index of its texts that keeps itself up to
 * date; `matching` makes what people type into the question for it:
 *
 *     tables: [tables, textIndex('tags', 'name')]
 *
 *     SELECT tags.* FROM tagsText JOIN tags ON tags.id = tagsText.rowid WHERE tagsText MATCH @words
 *     { words: matching('春天 花') }
 *
 * Chinese has no blanks between words, so its texts are kept as pairs: "春眠不觉" as "春眠 眠不 不觉 觉". What stands
 * between the lines of a verse is passed over, as people leave it out.
 */
import type { Database } from 'better-sqlite3';

/** Written without blanks between words. */
const han = '\\p{Script=Han}\\p{Script=Hiragana}\\p{Script=Katakana}';
const runs = new RegExp(`(?<han>[${han}]+)|(?:(?![${han}])[\\p{L}\\p{N}])+`, 'gu');

const punctuation = new RegExp(`(?<=[${han}])[^\\p{L}\\p{N} ]+(?=[${han}])`, 'gu');

const pairsOf = (characters: string[]) => characters.slice(1).map((character, place) => characters[place] + character);

/** The words of a text as the index keeps them. */
function wordsOf(text: string): string {
  const words = [...text.replace(punctuation, '').matchAll(runs)].flatMap(([run, han]) => {
    const characters = [...run];
    // The last one alone, so that it is found by itself as the others are.
    return han ? [...pairsOf(characters), characters.at(-1)] : run;
  });
  return words.join(' ');
}

const longestSearch = 100;
const mostWords = 10;

/** As they stand, or in halves: some write a blank between the lines of a verse. */
function phraseOf(characters: string[]): string {
  const phrase = `"${pairsOf(characters).join(' ')}"`;
  const half = characters.length / 2;
  if (half < 4 || !Number.isInteger(half)) return phrase;
  return `(${phrase} OR (${phraseOf(characters.slice(0, half))} AND ${phraseOf(characters.slice(half))}))`;
}

/** Finds texts that hold all of these words. Without any it finds nothing. */
export function matching(typed: string): string {
  const words = [...typed.slice(0, longestSearch).matchAll(runs)].slice(0, mostWords).map(([run, han]) => {
    const characters = [...run];
    return han && characters.length > 1 ? phraseOf(characters) : `"${run}" *`;
  });
  return words.join(' AND ') || '""';
}

/** Makes `words(text)` known to the triggers below. */
export const addWordFunction = (db: Database) =>
  db.function('words', { deterministic: true }, (text) => wordsOf(String(text ?? '')));

const emptyIndex = (table: string) =>
  `CREATE VIRTUAL TABLE ${table}Text USING fts5 (words, content = '', contentless_delete = 1);`;

const wordsIn = (row: string, columns: string[]) =>
  `words(${columns.map((column) => `${row}.${column}`).join(" || ' ' || ")})`;

const fillIndex = (table: string, columns: string[]) =>
  `INSERT INTO ${table}Text (rowid, words) SELECT id, ${wordsIn(table, columns)} FROM ${table};`;

/** For folders whose index was written when `wordsOf` read texts in another way. */
export const renewIndex = (table: string, ...columns: string[]) =>
  `INSERT INTO ${table}Text (${table}Text) VALUES ('delete-all'); ${fillIndex(table, columns)}`;

/** SQL for the table `…Text`: the words in these columns, by the row's id. */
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
