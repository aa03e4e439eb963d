/**
 * Stores uploaded files under random names, so that nobody can guess their URLs. The file extension is derived from the
 * content. A file is deleted together with the last record that needs it. The service never deletes files that its
 * database doesn't know: somebody else may have stored them, or the database may be an older copy.
 */
import { randomBytes } from 'node:crypto';
import { copyFile, mkdir, open, readFile, rm, stat, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';

import type { Database } from 'better-sqlite3';

import { largestPicture } from '@/api/ownPictures';
import type { PictureSize } from '@/platform/contracts';
import { isVideo, kindOf, type PictureKind } from '@/platform/pictureBytes';

import { type FileKeeper, type Keep, Refusal } from './contracts';
import { copiesOf } from './copies';
import { atOnce, sql } from './database';
import { mostPoints, openPicture } from './openPicture';
import { clearVideoNotes, plainPicture } from './plainFiles';

const megabyte = 1024 * 1024;
export const largestVideo = 200 * megabyte;

const tables = `
  CREATE TABLE IF NOT EXISTS files (
    path TEXT PRIMARY KEY,
    userId INTEGER NOT NULL,
    scene TEXT NOT NULL,
    bytes INTEGER NOT NULL,
    createdAt INTEGER NOT NULL
  );`;

const uses = `
  CREATE TABLE fileUses (
    path TEXT NOT NULL,
    -- The table and the id of the record that needs the file.
    record TEXT NOT NULL,
    id INTEGER NOT NULL,
    -- 1 if the record belongs to the user who uploaded the file.
    isOwn INTEGER NOT NULL,
    PRIMARY KEY (path, record, id)
  ) WITHOUT ROWID;
  CREATE INDEX fileUsesByRecord ON fileUses (record, id);
  CREATE INDEX filesByTime ON files (createdAt);
  -- Files whose record was deleted. removeReleased deletes those that no other record needs.
  CREATE TABLE releasedFiles (path TEXT PRIMARY KEY) WITHOUT ROWID;
  CREATE TRIGGER fileReleased AFTER DELETE ON fileUses WHEN old.isOwn
    BEGIN INSERT OR IGNORE INTO releasedFiles VALUES (old.path); END;`;

/**
 * The width and height of pictures. They are NULL for videos, and for pictures uploaded before these columns existed.
 */
const sizes = 'ALTER TABLE files ADD COLUMN width INTEGER; ALTER TABLE files ADD COLUMN height INTEGER;';

const unfinished = `
  -- Files that may be on disk without a record: those being uploaded, and those being deleted.
  CREATE TABLE strayFiles (path TEXT PRIMARY KEY) WITHOUT ROWID;
  -- Files with a record that aren't on disk yet.
  CREATE TABLE unwrittenFiles (path TEXT PRIMARY KEY, content BLOB NOT NULL);`;

export const fileTables = [tables, uses, sizes, unfinished];

/**
 * Returns the SQL of a trigger for a table whose records need files. When a record is deleted, the trigger removes its
 * entries from `fileUses`.
 */
export const releasesFiles = (table: string) => `
  CREATE TRIGGER ${table}Files AFTER DELETE ON ${table}
    BEGIN DELETE FROM fileUses WHERE record = '${table}' AND id = old.id; END;`;

/** Registers the files that a record needs, and removes those that it no longer needs. */
export function keepFilesFor(db: Database, record: { table: string; id: number; userId: number }, paths: string[]) {
  const values = { ...record, paths: JSON.stringify(paths) };
  sql(
    db,
    `DELETE FROM fileUses WHERE record = @table AND id = @id AND path NOT IN (SELECT value FROM json_each(@paths))`,
  ).run(values);
  sql(
    db,
    `INSERT OR IGNORE INTO fileUses SELECT path, @table, @id, userId = @userId FROM files
     WHERE path IN (SELECT value FROM json_each(@paths))`,
  ).run(values);
}

/**
 * Removes the metadata that cameras write into pictures. Since this includes the EXIF orientation, the pixels are
 * rotated upright.
 */
async function cleanPicture(bytes: Buffer, kind: PictureKind): Promise<Buffer> {
  const { width, height, pages = 1, orientation = 1 } = await openPicture(bytes, { failOn: 'none' }).metadata();
  if (width * height * pages > mostPoints) throw new Refusal('图片太大了，请换一张');
  // Browsers ignore the EXIF orientation of WebP files.
  const isUpright = orientation === 1 || pages > 1 || kind === 'webp';
  if (isUpright) {
    try {
      return plainPicture(bytes, kind);
    } catch {
      // Viewers also show pictures with stray bytes between their parts. They are drawn anew below.
    }
  }
  return openPicture(bytes, { failOn: 'none', animated: pages > 1 })
    .autoOrient()
    .keepIccProfile()
    .toFormat(kind === 'jpg' ? 'jpeg' : kind, { quality: 92 })
    .toBuffer();
}

/** Whether writing a file or to the database failed because the disk or the user's quota is full. */
export const isDiskFull = (error: any): boolean => ['ENOSPC', 'EDQUOT', 'SQLITE_FULL'].includes(error?.code);

const noMedia = () => new Refusal('只支持图片和视频文件');

/** Reads the first 16 bytes of a file, which identify its format. */
async function readHead(path: string): Promise<Buffer> {
  const file = await open(path);
  try {
    return (await file.read(Buffer.alloc(16), 0, 16, 0)).buffer;
  } finally {
    await file.close();
  }
}

const pathForm = /^\/uploads\/[0-9a-f]{2}\/[0-9a-f]{30}\.[a-z0-9]{3,4}$/;

/**
 * Uploads for a work are kept for this many seconds without a record, because the app can retry an interrupted
 * publication with the same files.
 */
const patience = 7 * 86400;

export function createFileKeeper(db: Database, dataFolder: string, now: () => number): FileKeeper {
  /** The paths that requests have looked up with `ownPath`: one set for each call of `hold` that hasn't ended yet. */
  const held = new Set<Set<string>>();

  const locate = (path: string) => {
    if (!pathForm.test(path)) throw new Error(`Not the path of an uploaded file: ${path}`);
    return join(dataFolder, path);
  };

  /** Writes a file. `content` is either its bytes or the path of a file that is copied. */
  async function write(path: string, content: Buffer | string) {
    const file = locate(path);
    await mkdir(dirname(file), { recursive: true });
    await (typeof content === 'string' ? copyFile(content, file) : writeFile(file, content));
  }

  async function bring(ending: string, content: Buffer | string, picture?: PictureSize): Promise<Keep> {
    const name = randomBytes(16).toString('hex');
    const path = `/uploads/${name.slice(0, 2)}/${name.slice(2)}.${ending}`;
    // An update is a single transaction. If it were interrupted, the notes about its files would be lost, so it stores
    // the files in the database until it is committed.
    const isUpdate = db.inTransaction;
    if (!isUpdate) {
      sql(db, 'INSERT INTO strayFiles VALUES (?)').run(path);
      await write(path, content);
    }
    const size = typeof content === 'string' ? (await stat(content)).size : content.length;
    return ({ userId, scene }) => {
      sql(
        db,
        'INSERT INTO files (path, userId, scene, bytes, createdAt, width, height) VALUES (?, ?, ?, ?, ?, ?, ?)',
      ).run(path, userId, scene, size, now(), picture?.width, picture?.height);
      if (isUpdate) sql(db, 'INSERT INTO unwrittenFiles VALUES (?, ?)').run(path, content);
      else sql(db, 'DELETE FROM strayFiles WHERE path = ?').run(path);
      return path;
    };
  }

  async function save(bytes: Buffer) {
    const kind = kindOf(bytes);
    if (!kind) throw noMedia();
    if (bytes.length > largestPicture) throw new Refusal('图片太大了，请换一张');
    const refuse = (failure: unknown): never => {
      throw failure instanceof Refusal ? failure : noMedia();
    };
    const kept = await cleanPicture(bytes, kind).catch(refuse);
    const { autoOrient: size } = await openPicture(kept).metadata().catch(refuse);
    return bring(kind, kept, size);
  }

  /** Deletes a file without a record. If that fails, its note remains, and `sweep` tries again at the next start. */
  async function erase(path: string) {
    try {
      await rm(copiesOf(join(dataFolder, 'copies'), locate(path)), { recursive: true, force: true });
      await rm(locate(path), { force: true });
      sql(db, 'DELETE FROM strayFiles WHERE path = ?').run(path);
    } catch (error) {
      console.error(error);
    }
  }

  async function remove(path: string) {
    atOnce(db, () => {
      sql(db, 'DELETE FROM files WHERE path = ?').run(path);
      sql(db, 'DELETE FROM releasedFiles WHERE path = ?').run(path);
      sql(db, 'INSERT OR IGNORE INTO strayFiles VALUES (?)').run(path);
    });
    await erase(path);
  }

  return {
    save,
    async saveFile(source) {
      const head = await readHead(source);
      if (!isVideo(head)) {
        if (!kindOf(head)) throw noMedia();
        if ((await stat(source)).size > largestPicture) throw new Refusal('图片太大了，请换一张');
        return save(await readFile(source));
      }
      await clearVideoNotes(source).catch((failure) => {
        throw isDiskFull(failure) ? failure : noMedia();
      });
      return bring(head.toString('latin1', 8, 10) === 'qt' ? 'mov' : 'mp4', source);
    },
    ownPath(address, userId) {
      if (typeof address !== 'string') return undefined;
      const path = address.replace(/^https?:\/\/[^/]+/, '');
      if (!sql(db, 'SELECT 1 FROM files WHERE path = ? AND userId = ?').get(path, userId)) return undefined;
      for (const paths of held) paths.add(path);
      return path;
    },
    sizeOf: (path) =>
      sql<PictureSize>(db, 'SELECT width, height FROM files WHERE path = ? AND width IS NOT NULL').get(path),
    read: (path) => readFile(locate(path)),

    hold() {
      const paths = new Set<string>();
      held.add(paths);
      return () => void held.delete(paths);
    },

    async removeReleased() {
      const free = sql<{ path: string }>(
        db,
        'SELECT path FROM releasedFiles WHERE NOT EXISTS (SELECT 1 FROM fileUses WHERE fileUses.path = releasedFiles.path)',
      ).all();
      const unneeded = free.filter(({ path }) => ![...held].some((paths) => paths.has(path)));
      await Promise.all(unneeded.map(({ path }) => remove(path).catch(console.error)));
    },

    async writeSamples() {
      const unwritten = sql<{ path: string; content: Buffer }>(db, 'SELECT path, content FROM unwrittenFiles').all();
      for (const { path, content } of unwritten) {
        await write(path, content);
        sql(db, 'DELETE FROM unwrittenFiles WHERE path = ?').run(path);
      }
    },

    async sweep() {
      const strays = sql<{ path: string }>(db, 'SELECT path FROM strayFiles').all();
      await Promise.all(strays.map(({ path }) => erase(path)));

      const forgotten = sql<{ path: string }>(
        db,
        `SELECT path FROM files WHERE createdAt < ? AND scene LIKE 'works-%'
           AND NOT EXISTS (SELECT 1 FROM fileUses WHERE fileUses.path = files.path)`,
      ).all(now() - patience);
      await Promise.all(forgotten.map(({ path }) => remove(path)));
    },
  };
}
