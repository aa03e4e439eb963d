/**
 * Smaller copies of pictures, as the object storage makes them for an address with a query such as
 * "?x-oss-process=image/resize,w_400/quality,q_75/format,webp". They are made once and kept, up to a
 * limit; the oldest make room.
 */
import { createHash } from 'node:crypto';
import { statSync } from 'node:fs';
import { mkdir, readdir, rename, rm, stat, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';

import type { PictureKind } from '@/platform/pictureBytes';

import { inPictureQueue, openPicture } from './openPicture';

/** The address of a copy so many pixels wide. The app names others itself. */
export const smallerCopy = (address: string, width: number) =>
  `${address}?x-oss-process=image%2Fresize%2Cw_${width}%2Fquality%2Cq_80`;

interface Copy {
  width?: number;
  height?: number;
  /** It covers that width and height; otherwise it fits into them. */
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

/** What the app asks for. Any other length or quality becomes the next one, so that nobody can ask for thousands. */
const lengths = [64, 91, 100, 128, 180, 200, 256, 300, 363, 400, 512, 600, 725, 800, 1024, 1200, 1449, 2048];
const qualities = [70, 80, 95];

const nextOf = (steps: number[], value: number) => steps.find((step) => step >= value) ?? steps.at(-1)!;

/** Null when the query asks for nothing that we know, or the file is no picture. */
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
  // Of a picture whose end is missing people see the beginning.
  const picture = openPicture(source, { animated, failOn: 'none' }).autoOrient();
  if (width || height) picture.resize({ width, height, fit: covers ? 'outside' : 'inside', withoutEnlargement: true });
  if (format === 'jpg') picture.flatten({ background: '#fff' }).jpeg({ quality: quality ?? 80 });
  else if (format === 'webp') picture.webp({ quality: quality ?? 80, effort: 2 });
  else if (format === 'png') picture.png();
  else picture.gif();
  return picture.toBuffer();
}

/** Files being written: whoever asks for one meanwhile waits for it. */
const running = new Map<string, Promise<void>>();

/** Writes a file that isn't there yet; half a file never stands in its place. */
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

/** The folder with a picture's copies. */
export const copiesOf = (folder: string, file: string) => join(folder, hash(file));

const room = 400_000_000;
/** Bytes written to each folder since it was looked through. */
const written = new Map<string, number>();

/** Removes the oldest copies beyond the room for them. */
export async function trimCopies(folder: string, most = room): Promise<void> {
  written.set(folder, 0);
  const names = await readdir(folder, { recursive: true }).catch(() => []);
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

/** Seconds until a copy is tried again that couldn't be made: that may take as long as making many others. */
const patience = 600;

/** The file of a copy, made when there is none. An empty one stands for a copy that couldn't be made. */
export async function copyOf(folder: string, file: string, copy: Copy): Promise<string> {
  const name = hash(`${statSync(file).mtimeMs} ${JSON.stringify(copy)}`);
  const target = join(copiesOf(folder, file), `${name}.${copy.format}`);
  const kept = statSync(target, { throwIfNoEntry: false });
  if (!kept || (kept.size === 0 && kept.mtimeMs < Date.now() - 1000 * patience)) {
    await writeOnce(target, () => inPictureQueue(() => makeCopy(file, copy)).catch(() => Buffer.alloc(0)));
    written.set(folder, (written.get(folder) ?? room) + statSync(target).size);
    if (written.get(folder)! > room / 10) await trimCopies(folder);
  }
  if (statSync(target).size === 0) throw new Error(`No copy can be made of ${file}`);
  return target;
}
