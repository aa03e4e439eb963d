/** Opens the data folder for this process alone, before anything in it is read or changed. */
import { existsSync, lchownSync, lstatSync, mkdirSync, statSync } from 'node:fs';
import { join } from 'node:path';

import type { Database } from 'better-sqlite3';

import { openSqlite } from './database';
import { backupOf } from './updates';

export const databaseIn = (folder: string) => join(folder, 'quillet.db');

/** The service can't use its data folder. `message` tells the user what to do. */
export class UnusableFolder extends Error {}

/**
 * Gives a file that a start as root has created to the owner of the data folder, who couldn't open it otherwise. If the
 * path is a link, the file that it leads to keeps its owner.
 */
export function giveToOwner(folder: string, name: string): void {
  const file = join(folder, name);
  const [{ uid, gid }, own] = [statSync(folder), lstatSync(file)];
  if (own.uid === uid || own.nlink > 1) return;
  try {
    lchownSync(file, uid, gid);
  } catch {
    // In containers with reduced rights, not even root can change the owner of a file.
  }
}

/** The milliseconds that a previous process gets to end, for example when `tsx watch` restarts the service. */
const patience = 3000;

/**
 * Keeps other processes out. The lock is an SQLite transaction without an end: the operating system releases it when
 * the process ends, even if it was killed.
 */
function lock(folder: string): Database {
  const name = 'quillet.lock';
  const file = join(folder, name);
  let held: Database;
  try {
    held = openSqlite(file, patience);
  } catch (error: any) {
    if (error.code !== 'SQLITE_CANTOPEN') throw error;
    throw new UnusableFolder(
      `${file} can't be opened. Start Quillet as the user who owns ${folder}. If that is you, make sure that Quillet isn't running, then delete the file.`,
    );
  }
  try {
    giveToOwner(folder, name);
    // Otherwise a process that is killed would leave a journal file behind.
    held.pragma('journal_mode = MEMORY');
    held.exec('BEGIN EXCLUSIVE');
    return held;
  } catch (error: any) {
    held.close();
    if (error.code !== 'SQLITE_BUSY') throw error;
    throw new UnusableFolder(
      `Quillet is already running with the data in ${folder}. Stop it first, or choose another folder: npm start -- --data elsewhere`,
    );
  }
}

/** Refuses to replace a missing database by a new one while its backup is there, which the next update would delete. */
function checkBackup(database: string) {
  const backup = backupOf(database);
  if (!existsSync(backup) || statSync(database, { throwIfNoEntry: false })?.size) return;
  // SQLite would apply these remains of the missing database to the backup, and damage it.
  const remains = [`${database}-wal`, `${database}-shm`].filter(existsSync);
  throw new UnusableFolder(
    `${database} is missing, but there is a backup from before its last update. To continue with the backup, ${
      remains.length > 0 ? `delete ${remains.join(' and ')}, then ` : ''
    }rename ${backup} to quillet.db. To start from scratch, delete the backup.`,
  );
}

/** Creates the folder if necessary, and returns its lock, which must be closed after everything else in the folder. */
export function occupy(folder: string): Database {
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  const held = lock(folder);
  try {
    checkBackup(databaseIn(folder));
    return held;
  } catch (error) {
    held.close();
    throw error;
  }
}
