/**
 * Brings a data folder up to date when the service starts. Every feature has its tables and its sample
 * content in numbered steps; the database remembers how many of each it has taken.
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
  entries.map((entry, place) => ({ list, number: place + 1, run: () => run(entry) }));

/** All tables come first: the samples of one feature may need those of another. */
const stepsOf = (service: Service, features: Feature[]): Step[] => [
  ...features.flatMap(({ name, tables }) =>
    numbered(`${name} tables`, tables, (step) => (typeof step === 'string' ? service.db.exec(step) : step(service.db))),
  ),
  ...features.flatMap(({ name, samples }) => numbered(`${name} samples`, samples, (step) => step(service))),
];

const hasTable = (db: Database, name: string) =>
  db.prepare("SELECT 1 FROM sqlite_master WHERE type = 'table' AND name = ?").get(name) !== undefined;

/** How many steps of each list the database has taken. The first databases only noted whose samples are in. */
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
  if (broken) throw new Error(`A record refers to one that isn't there: ${JSON.stringify(broken)}`);
}

/** All steps happen or none. Until they have, a copy of an older database lies beside it. */
export async function bringUpToDate(service: Service, features: Feature[]): Promise<void> {
  const { db } = service;
  const taken = readTaken(db);
  const steps = stepsOf(service, features).filter(({ list, number }) => number > (taken.get(list) ?? 0));
  const copy = `${db.name}.before-update`;
  // One may lie there from an update that was cut short.
  rmSync(copy, { force: true });
  if (steps.length === 0) return;

  // Not as a file: whoever closes that takes away the lock by which other programs know that the database is in use.
  if (taken.size > 0) await db.backup(copy);
  // A step may make a table anew under its old name: deleting the old one mustn't take along what refers to it.
  db.pragma('foreign_keys = OFF');
  db.exec('BEGIN IMMEDIATE');
  try {
    await take(db, steps, taken);
    db.exec('COMMIT');
  } catch (error) {
    db.exec('ROLLBACK');
    if (taken.size > 0)
      console.error(`The data could not be brought up to date. It is as before, with a copy in ${copy}`);
    throw error;
  }
  db.pragma('foreign_keys = ON');
  rmSync(copy, { force: true });
}
