/**
 * Creates resized and recompressed copies of pictures. Their URLs have a query such as
 * "?x-oss-process=image/resize,w_400/quality,q_75/format,webp", as in the company's object storage. The copies are
 * cached on disk; when the cache is full, the oldest ones are deleted.
 */
import { createHash } from 'node:crypto';
import { statSync } from 'node:fs';
import { mkdir, readdir, rename, rm, stat, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';

import type { PictureKind } from '@/platform/pictureBytes';

import { inPictureQueue, openPicture } from './openPicture';

/** Returns the URL of a copy with this width in pixels. For other sizes the app builds such URLs itself. */
export const smallerCopy = (address: string, width: number) =>
  `${address}?x-oss-process=image%2Fresize%2Cw_${width}%2Fquality%2Cq_80`;

interface Copy {
  width?: number;
  height?: number;
  /** The picture fills `width` and `height` completely and may exceed one of them. Otherwise it fits inside them. */
  covers?: boolean;
  quality?: number;
  format: PictureKind;
}

const formats = new Map<string, PictureKind>([
  ['jpg', 'jpg'],
  ['jpeg', 'jpg'],
  ['png', 'png'],
  ['gif', 'gif'],
  ['webp', 'webp'],
]);

/**
 * The sizes and qualities that the app requests. Any other value is rounded up to the next of these, so that nobody can
 * make the service create thousands of copies.
 */
const lengths = [64, 91, 100, 128, 180, 200, 256, 300, 363, 400, 512, 600, 725, 800, 1024, 1200, 1449, 2048];
const qualities = [70, 80, 85, 95];

const nextOf = (steps: number[], value: number) => steps.find((step) => step >= value) ?? steps.at(-1)!;

/** Parses the query of a picture's URL. Returns null if the query requests no copy, or if the file isn't a picture. */
export function readCopy(process: unknown, ending: string): Copy | null {
  const [kind, ...steps] = typeof process === 'string' ? process.split('/') : [];
  const format = formats.get(ending);
  if (kind !== 'image' || !format) return null;
  const copy: Copy = { format };
  for (const step of steps) {
    const [name, ...options] = step.split(',');
    for (const option of options) {
      const [, key, digits] = /^([whq])_(\d{1,5})$/.exec(option) ?? [];
      const value = Number(digits);
      if (name === 'resize' && option === 'm_mfit') copy.covers = true;
      if (name === 'resize' && key === 'w') copy.width = nextOf(lengths, value);
      if (name === 'resize' && key === 'h') copy.height = nextOf(lengths, value);
      if (name === 'quality' && key === 'q') copy.quality = nextOf(qualities, value);
    }
    if (name === 'format') copy.format = formats.get(options[0]) ?? format;
  }
  return copy;
}

async function makeCopy(source: string, { width, height, covers, quality, format }: Copy): Promise<Buffer> {
  const animated = format === 'gif' || format === 'webp';
  // If the end of a file is missing, the copy shows the part that can be decoded.
  const picture = openPicture(source, { animated, failOn: 'none' }).autoOrient();
  if (width || height) picture.resize({ width, height, fit: covers ? 'outside' : 'inside', withoutEnlargement: true });
  if (format === 'jpg') picture.flatten({ background: '#fff' }).jpeg({ quality: quality ?? 80 });
  else if (format === 'webp') picture.webp({ quality: quality ?? 80, effort: 2 });
  else if (format === 'png') picture.png();
  else picture.gif();
  return picture.toBuffer();
}

/**
 * The files that are being written now, by path. A second request for the same file waits for the first one's promise.
 */
const running = new Map<string, Promise<void>>();

/**
 * Writes a file unless it is being written already. The file is written under another name first and then renamed, so
 * that nobody reads an incomplete file.
 */
function writeOnce(target: string, make: () => Promise<Buffer>): Promise<void> {
  let writing = running.get(target);
  if (!writing) {
    const unfinished = `${target}.new`;
    writing = mkdir(dirname(target), { recursive: true })
      .then(make)
      .then((bytes) => writeFile(unfinished, bytes))
      .then(() => rename(unfinished, target))
      .finally(() => running.delete(target));
    running.set(target, writing);
  }
  return writing;
}

const hash = (text: string) => createHash('sha1').update(text).digest('hex');

/** Returns the folder with the cached copies of a picture. */
export const copiesOf = (folder: string, file: string) => join(folder, hash(file));

/** The paths of copies below the cache folder, also of unfinished ones. The folder may contain files of somebody else. */
const copyForm = /^[0-9a-f]{40}[\\/][0-9a-f]{40}\.(jpg|png|gif|webp)(\.new)?$/;

const room = 400_000_000;
/** The number of bytes written to each cache folder since `trimCopies` last checked it. */
const written = new Map<string, number>();

/** Deletes the oldest copies once the cache exceeds `most` bytes. */
export async function trimCopies(folder: string, most = room): Promise<void> {
  written.set(folder, 0);
  const names = (await readdir(folder, { recursive: true }).catch(() => [])).filter((name) => copyForm.test(name));
  const entries = await Promise.all(
    names.map(async (name) => ({ name, state: await stat(join(folder, name)).catch(() => undefined) })),
  );
  const copies = entries.flatMap(({ name, state }) =>
    state?.isFile() ? { name, bytes: state.size, time: state.mtimeMs } : [],
  );
  let kept = 0;
  for (const { name, bytes } of copies.sort((one, other) => other.time - one.time)) {
    kept += bytes;
    if (kept > most) await rm(join(folder, name), { force: true });
  }
}

/**
 * The seconds after which a copy that couldn't be created is tried again. A failed attempt can take as long as creating
 * many other copies.
 */
const patience = 600;

/**
 * Returns the path of a copy, and creates the copy if it isn't cached. An empty file marks a copy that couldn't be
 * created.
 */
export async function copyOf(folder: string, file: string, copy: Copy): Promise<string> {
  const name = hash(`${statSync(file).mtimeMs} ${JSON.stringify(copy)}`);
  const target = join(copiesOf(folder, file), `${name}.${copy.format}`);
  const kept = statSync(target, { throwIfNoEntry: false });
  if (!kept || (kept.size === 0 && kept.mtimeMs < Date.now() - 1000 * patience)) {
    await writeOnce(target, () => inPictureQueue(() => makeCopy(file, copy)).catch(() => Buffer.alloc(0)));
    written.set(folder, (written.get(folder) ?? room) + statSync(target).size);
    if (written.get(folder)! > room / 10) await trimCopies(folder);
  }
  if (statSync(target).size === 0) throw new Error(`Could not create a resized copy of ${file}`);
  return target;
}
