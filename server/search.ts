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
 * Punctuation between the lines of a verse is ignored, because users leave it out. Traditional and full-width characters
 * match their simplified and half-width forms, and vice versa.
 */
import type { Database } from 'better-sqlite3';
import traditionalForms from 'opencc-js/dict/TSCharacters';

/** Without the simplified forms outside of the Basic Multilingual Plane, because SQLite's tokenizer drops many of them. */
const simplifiedForms = new Map(
  traditionalForms
    .split('|')
    .map((forms) => forms.split(' ') as [string, string])
    .filter(([, form]) => form.length === 1),
);

const convertible = new RegExp(`[${[...simplifiedForms.keys()].join('')}！-～]`, 'gu');

/** Converts traditional characters to simplified ones, and full-width letters, digits and signs to half-width ones. */
export const simplified = (text: string): string =>
  text.replace(convertible, (sign) => simplifiedForms.get(sign) ?? String.fromCharCode(sign.charCodeAt(0) - 0xfee0));

/** The names of festivals that are also common without 节. */
const festivals =
  '中秋|清明|端午|重阳|元宵|七夕|中元|寒食|腊八|元旦|国庆|劳动|青年|儿童|妇女|母亲|父亲|教师|情人|圣诞|感恩|万圣';
const endings = new RegExp(`(?<=${festivals})节(?![气目])`, 'g');

/**
 * Runs a search for the user's input, then also for its simplified form, and for festivals without 节: after 中秋节 also
 * for 中秋.
 */
export function findVariants<Result>(typed: string, find: (typed: string) => Result[]): Result[] {
  const plain = simplified(typed);
  const variants = new Set([typed, plain, plain.replace(endings, '')]);
  return [...new Set([...variants].flatMap((variant) => find(variant)))];
}

/** Scripts that are written without spaces between words. */
const han = '\\p{Script=Han}\\p{Script=Hiragana}\\p{Script=Katakana}';
const runs = new RegExp(`(?<han>[${han}]+)|(?:(?![${han}])[\\p{L}\\p{N}])+`, 'gu');

const punctuation = new RegExp(`(?<=[${han}])[^\\p{L}\\p{N} ]+(?=[${han}])`, 'gu');

const pairsOf = (characters: string[]) => characters.slice(1).map((character, index) => characters[index] + character);

/** Converts a text to the words that the index stores. */
function wordsOf(text: string): string {
  const words = [...simplified(text).replace(punctuation, '').matchAll(runs)].flatMap(([run, han]) => {
    const characters = [...run];
    // The last character is also stored alone; otherwise a search for this single character wouldn't find it.
    return han ? [...pairsOf(characters), characters.at(-1)] : run;
  });
  return words.join(' ');
}

const longestSearch = 100;
const mostWords = 10;

/** Returns the query for adjacent characters. A single character only matches at the end of a run. */
const adjacent = (characters: string[]) => `"${(characters.length > 1 ? pairsOf(characters) : characters).join(' ')}"`;

/**
 * Returns the query for a run of Chinese characters. It also matches texts that contain the two halves separately,
 * because some texts have a space between the lines of a verse.
 */
function phraseOf(characters: string[]): string {
  const half = characters.length / 2;
  if (half < 4 || !Number.isInteger(half)) return adjacent(characters);
  return `(${adjacent(characters)} OR (${phraseOf(characters.slice(0, half))} AND ${phraseOf(characters.slice(half))}))`;
}

/** The maximum length of the shorter of two parts, which can be any author's name. */
const longestName = 4;

/** Like `phraseOf`, but also matches texts that contain two parts of the run separately, or a festival without 节. */
function partsOf(characters: string[]): string {
  const run = characters.join('');
  const queries = [run, run.replace(endings, '')].flatMap((variant) => {
    const all = [...variant];
    const cuts = all
      .map((_, index) => index)
      .filter((cut) => cut > 1 && Math.min(cut, all.length - cut) <= longestName);
    return [phraseOf(all), ...cuts.map((cut) => `(${adjacent(all.slice(0, cut))} AND ${adjacent(all.slice(cut))})`)];
  });
  return `(${[...new Set(queries)].join(' OR ')})`;
}

function queryOf(typed: string, ofRun: (characters: string[]) => string): string {
  const found = [...simplified(typed.slice(0, longestSearch)).matchAll(runs)].slice(0, mostWords);
  const words = found.map(([run, han]) => {
    const characters = [...run];
    return han && characters.length > 1 ? ofRun(characters) : `"${run}" *`;
  });
  return words.join(' AND ') || '""';
}

/**
 * Converts the user's input to a query for texts that contain all of its words. Input without any words matches
 * nothing.
 */
export const matching = (typed: string): string => queryOf(typed, phraseOf);

/**
 * Like `matching`, but also finds texts that contain two parts of a word separately. Users type an author and a title
 * without a space: 李白静夜思. This suits small texts; among long ones, both parts occur in too many.
 */
export const matchingParts = (typed: string): string => queryOf(typed, partsOf);

/** Defines the SQL functions `words(text)`, which the triggers below call, and `simplified(text)`. */
export function addWordFunctions(db: Database): void {
  db.function('words', { deterministic: true }, (text) => wordsOf(String(text ?? '')));
  db.function('simplified', { deterministic: true }, (text) => simplified(String(text)));
}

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
