/**
 * Runs the migrations of all features when the service starts. The tables and the sample content of a feature are
 * numbered lists of migrations, and the database stores how many of each list it has run.
 */
import { rmSync } from 'node:fs';

import type { Database } from 'better-sqlite3';

import type { Feature, Service } from './contracts';
import { sql } from './database';

interface Step {
  list: string;
  number: number;
  run(): unknown;
}

const numbered = <Entry>(list: string, entries: Entry[] = [], run: (entry: Entry) => unknown): Step[] =>
  entries.map((entry, index) => ({ list, number: index + 1, run: () => run(entry) }));

/**
 * All table migrations run before any sample content is added, because the samples of a feature may need the tables of
 * others.
 */
const stepsOf = (service: Service, features: Feature[]): Step[] => [
  ...features.flatMap(({ name, tables }) =>
    numbered(`${name} tables`, tables, (step) => (typeof step === 'string' ? service.db.exec(step) : step(service.db))),
  ),
  ...features.flatMap(({ name, samples }) => numbered(`${name} samples`, samples, (step) => step(service))),
];

const hasTable = (db: Database, name: string) =>
  db.prepare("SELECT 1 FROM sqlite_master WHERE type = 'table' AND name = ?").get(name) !== undefined;

/**
 * Returns how many migrations of each list the database has run. The first databases only stored which features had
 * added their samples.
 */
function readTaken(db: Database): Map<string, number> {
  const source = hasTable(db, 'steps')
    ? 'SELECT list, taken FROM steps'
    : hasTable(db, 'seeded') && "SELECT feature || ' samples', 1 FROM seeded";
  return new Map(source ? (db.prepare(source).raw().all() as [string, number][]) : []);
}

async function take(db: Database, steps: Step[], taken: Map<string, number>) {
  db.exec(`CREATE TABLE IF NOT EXISTS steps (list TEXT PRIMARY KEY, taken INTEGER NOT NULL);
           DROP TABLE IF EXISTS seeded`);
  for (const { list, number, run } of steps) {
    await run();
    taken.set(list, number);
  }
  for (const entry of taken) sql(db, 'INSERT OR REPLACE INTO steps VALUES (?, ?)').run(...entry);
  const [broken] = db.pragma('foreign_key_check') as object[];
  if (broken) throw new Error(`Foreign key violation after migrating the database: ${JSON.stringify(broken)}`);
}

/** Returns the path of the backup that is beside the database during an update. */
export const backupOf = (database: string) => `${database}.before-update`;

/** Runs all outstanding migrations in one transaction. Until it is committed, there is a backup beside the database. */
export async function bringUpToDate(service: Service, features: Feature[]): Promise<void> {
  const { db } = service;
  const taken = readTaken(db);
  const steps = stepsOf(service, features).filter(({ list, number }) => number > (taken.get(list) ?? 0));
  const copy = backupOf(db.name);
  // An interrupted update may have left a backup behind.
  rmSync(copy, { force: true });
  if (steps.length === 0) return;
  const isNew = taken.size === 0;

  // The backup isn't a copy of the file: when this process closes a second handle of the database file, the operating
  // system releases SQLite's lock, and other programs could write to the database at the same time.
  if (!isNew) await db.backup(copy);
  // Migrations can replace a table by a new one with the same name. With foreign keys enabled, dropping the old table
  // would also delete the records that refer to it.
  db.pragma('foreign_keys = OFF');
  db.exec('BEGIN IMMEDIATE');
  try {
    await take(db, steps, taken);
    db.exec('COMMIT');
  } catch (error) {
    // If the disk is full, SQLite has already rolled back.
    if (db.inTransaction) db.exec('ROLLBACK');
    if (!isNew) console.error(`Migrating the database failed. It is unchanged, and there is a backup in ${copy}`);
    throw error;
  }
  db.pragma('foreign_keys = ON');
  rmSync(copy, { force: true });
}
