/**
 * Files that people send: kept under names of our own, with the ending that their content has. Their
 * addresses can't be guessed.
 */
import { randomBytes } from 'node:crypto';
import { mkdir, readFile, rm, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import type { Database } from 'better-sqlite3';
import sharp, { type Metadata } from 'sharp';

import { type FileKeeper, Refusal } from './contracts';
import { sql } from './database';

const megabyte = 1024 * 1024;
export const largestPicture = 30 * megabyte;
export const largestVideo = 200 * megabyte;

export const fileTables = `
  CREATE TABLE IF NOT EXISTS files (
    path TEXT PRIMARY KEY,
    userId INTEGER NOT NULL,
    scene TEXT NOT NULL,
    bytes INTEGER NOT NULL,
    createdAt INTEGER NOT NULL
  );`;

const pictureEndings: Record<string, string> = { jpeg: 'jpg', png: 'png', gif: 'gif', webp: 'webp' };

/** Phones write some pictures in the same box as videos; those are not for browsers. */
const pictureBrands = /^(hei|hev|mif|msf|avi)/;

/** A photo tells nobody where it was taken and with what: the camera writes that into the file. */
async function withoutCameraNotes(photo: Buffer, { exif, xmp, format, pages = 1 }: Metadata): Promise<Buffer> {
  if ((!exif && !xmp) || pages > 1) return photo;
  const copy = sharp(photo, { failOn: 'none' }).autoOrient().keepIccProfile();
  return copy.toFormat(format, { quality: 92 }).toBuffer();
}

/** The file as it is kept, and the ending that fits it. */
async function examine(bytes: Buffer): Promise<{ kept: Buffer; ending: string }> {
  const [box, brand] = [bytes.toString('latin1', 4, 8), bytes.toString('latin1', 8, 12)];
  if (box === 'ftyp' && !pictureBrands.test(brand)) return { kept: bytes, ending: brand.startsWith('qt') ? 'mov' : 'mp4' };
  const picture = await sharp(bytes).metadata().catch(() => undefined);
  const ending = picture && pictureEndings[picture.format];
  if (!ending) throw new Refusal('只支持图片和视频文件');
  if (bytes.length > largestPicture) throw new Refusal('图片太大了，请换一张');
  return { kept: await withoutCameraNotes(bytes, picture), ending };
}

const pathForm = /^\/uploads\/[0-9a-f]{2}\/[0-9a-f]{30}\.[a-z0-9]{3,4}$/;

export function createFileKeeper(db: Database, dataFolder: string, now: () => number): FileKeeper {
  const locate = (path: string) => {
    if (!pathForm.test(path)) throw new Error(`No path of an uploaded file: ${path}`);
    return join(dataFolder, path);
  };
  return {
    async save(bytes, { userId, scene }) {
      const { kept, ending } = await examine(bytes);
      const name = randomBytes(16).toString('hex');
      const path = `/uploads/${name.slice(0, 2)}/${name.slice(2)}.${ending}`;
      const file = locate(path);
      await mkdir(dirname(file), { recursive: true });
      await writeFile(file, kept);
      sql(db, 'INSERT INTO files VALUES (?, ?, ?, ?, ?)').run(path, userId, scene, kept.length, now());
      return path;
    },
    ownPath(address, userId) {
      if (typeof address !== 'string') return undefined;
      const path = address.replace(/^https?:\/\/[^/]+/, '');
      return sql<{ path: string }>(db, 'SELECT path FROM files WHERE path = ? AND userId = ?').get(path, userId)?.path;
    },
    read: (path) => readFile(locate(path)),
    async remove(path) {
      await rm(locate(path), { force: true });
      sql(db, 'DELETE FROM files WHERE path = ?').run(path);
    },
  };
}
