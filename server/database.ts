/** The service's SQLite database: opening it, transactions and prepared statements. */
import Sqlite, { type Database, type Statement } from 'better-sqlite3';

import { addWordFunctions } from './search';

/** Opens an SQLite file. Waits for `timeout` milliseconds if another process has locked it. */
export function openSqlite(file: string, timeout = 5000): Database {
  // Older versions of Node.js crash in better-sqlite3, which needs version 10 of Node-API.
  if (Number(process.versions.napi) < 10)
    throw new Error(`Quillet needs Node.js 22.14 or newer, not ${process.version}`);
  return new Sqlite(file, { timeout });
}

export function openDatabase(file: string): Database {
  const db = openSqlite(file);
  db.pragma('journal_mode = WAL');
  db.pragma('synchronous = NORMAL');
  db.pragma('foreign_keys = ON');
  // The size of SQLite's page cache, in kibibytes. The default of 2 MB is too small for long lists, which would be read
  // from disk again and again.
  db.pragma('cache_size = -65536');
  addWordFunctions(db);
  db.function('isListed', (id) => (listed.has(id) ? 1 : 0));
  return db;
}

let listed: ReadonlySet<unknown> = new Set();

/**
 * Runs a query that tests ids with the SQL function `isListed(id)`. Searching thousands of ids in a JSON parameter
 * takes SQLite several times as long.
 */
export function withList<Result>(ids: ReadonlySet<number>, query: () => Result): Result {
  listed = ids;
  return query();
}

/** Functions that wait for the commit of the current transaction. */
const waiting = new WeakMap<Database, (() => void)[]>();

/**
 * Runs `write` in a transaction, which is rolled back if `write` throws. `write` is synchronous, so no other request
 * can run in between.
 */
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

/**
 * Runs `act` after the current transaction is committed, so that whoever is notified of a record can already read it.
 * If the transaction is rolled back, `act` never runs.
 */
export function afterWriting(db: Database, act: () => void): void {
  const later = waiting.get(db);
  if (later) later.push(act);
  else act();
}

type Query<Row> = Pick<Statement<any[], Row>, 'all' | 'get' | 'run'>;

const prepared = new WeakMap<Database, Map<string, Query<any>>>();

/**
 * Returns the prepared statement for an SQL string, which is cached per database. Always pass external values as
 * parameters; never insert them into the string.
 */
export function sql<Row = Record<string, any>>(db: Database, source: string): Query<Row> {
  let statements = prepared.get(db);
  if (!statements) prepared.set(db, (statements = new Map()));
  let statement = statements.get(source);
  if (!statement) statements.set(source, (statement = makeRecords(db.prepare(source))));
  return statement;
}

/** Converts rows to objects. better-sqlite3 can do so itself, but then a query takes twice as long. */
function makeRecords(statement: Statement<any[], any>): Query<any> {
  if (!statement.reader) return statement;
  const names = statement.columns().map(({ name }) => name);
  const recordOf = (row: unknown[]) => {
    const record: Record<string, unknown> = {};
    for (let index = 0; index < names.length; index++) record[names[index]] = row[index];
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
