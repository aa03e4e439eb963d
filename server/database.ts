/** The SQLite file of the service. */
import Sqlite, { type Database, type Statement } from 'better-sqlite3';

import { addWordFunction } from './search';

export function openDatabase(file: string): Database {
  const db = new Sqlite(file);
  db.pragma('journal_mode = WAL');
  db.pragma('synchronous = NORMAL');
  db.pragma('foreign_keys = ON');
  // Kibibytes. What is read again and again stays in memory; the usual 2 MB hold no long list.
  db.pragma('cache_size = -65536');
  addWordFunction(db);
  db.function('isListed', (id) => (listed.has(id) ? 1 : 0));
  return db;
}

let listed: ReadonlySet<unknown> = new Set();

/** Runs a query that asks `isListed(id)`. To find it among thousands in JSON takes SQLite several times as long. */
export function withList<Result>(ids: ReadonlySet<number>, query: () => Result): Result {
  listed = ids;
  return query();
}

/** What waits for the writes that are under way. */
const waiting = new WeakMap<Database, (() => void)[]>();

/** Keeps all that `write` writes, or, when it throws, nothing. No other request comes in between. */
export function atOnce<Result>(db: Database, write: () => Result): Result {
  const later: (() => void)[] = [];
  sql(db, 'BEGIN').run();
  waiting.set(db, later);
  try {
    const result = write();
    sql(db, 'COMMIT').run();
    return result;
  } catch (error) {
    later.length = 0;
    if (db.inTransaction) sql(db, 'ROLLBACK').run();
    throw error;
  } finally {
    waiting.delete(db);
    for (const act of later) {
      try {
        act();
      } catch (error) {
        console.error(error);
      }
    }
  }
}

/** Does something once the writes under way are kept: whoever hears of a record must find it. Never when they fail. */
export function afterWriting(db: Database, act: () => void): void {
  const later = waiting.get(db);
  if (later) later.push(act);
  else act();
}

type Query<Row> = Pick<Statement<any[], Row>, 'all' | 'get' | 'run'>;

const prepared = new WeakMap<Database, Map<string, Query<any>>>();

/**
 * The prepared statement of an SQL text, made once for each database. Values from outside go in as
 * parameters, never into the text.
 */
export function sql<Row = Record<string, any>>(db: Database, source: string): Query<Row> {
  let statements = prepared.get(db);
  if (!statements) prepared.set(db, (statements = new Map()));
  let statement = statements.get(source);
  if (!statement) statements.set(source, (statement = makeRecords(db.prepare(source))));
  return statement;
}

/** The library makes a record of each row, too, but takes as long for it as for reading the row. */
function makeRecords(statement: Statement<any[], any>): Query<any> {
  if (!statement.reader) return statement;
  const names = statement.columns().map(({ name }) => name);
  const recordOf = (row: unknown[]) => {
    const record: Record<string, unknown> = {};
    for (let place = 0; place < names.length; place++) record[names[place]] = row[place];
    return record;
  };
  const rows: Statement<any[], any> = statement.raw();
  return {
    run: (...values) => rows.run(...values),
    all: (...values) => rows.all(...values).map(recordOf),
    get(...values) {
      const row = rows.get(...values);
      return row && recordOf(row);
    },
  };
}
