/** The SQLite file of the service. */
import Sqlite, { type Database, type Statement } from 'better-sqlite3';

import { addWordFunction } from './search';

export function openDatabase(file: string): Database {
  const db = new Sqlite(file);
  db.pragma('journal_mode = WAL');
  db.pragma('synchronous = NORMAL');
  db.pragma('foreign_keys = ON');
  addWordFunction(db);
  return db;
}

const prepared = new WeakMap<Database, Map<string, Statement<any[], any>>>();

/**
 * The prepared statement of an SQL text, made once for each database. Values from outside go in as
 * parameters, never into the text.
 */
export function sql<Row = Record<string, any>>(db: Database, source: string): Statement<any[], Row> {
  let statements = prepared.get(db);
  if (!statements) prepared.set(db, (statements = new Map()));
  let statement = statements.get(source);
  if (!statement) statements.set(source, (statement = db.prepare(source)));
  return statement;
}
