/**
 * Pictures and videos by address. A picture's address takes the object storage's query for a smaller
 * copy, such as "?x-oss-process=image/resize,w_400/quality,q_75/format,webp"; copies are made once
 * and kept.
 */
import { createHash } from 'node:crypto';
import { existsSync, statSync } from 'node:fs';
import { mkdir, rename, writeFile } from 'node:fs/promises';
import { dirname, extname, join, relative, resolve } from 'node:path';
import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import sharp from 'sharp';

interface Copy {
  width?: number;
  height?: number;
  /** It covers that width and height; otherwise it fits into them. */
  covers?: boolean;
  quality?: number;
  format: 'jpg' | 'png' | 'gif' | 'webp';
}

const formats = new Map<string, Copy['format']>([
  ['jpg', 'jpg'],
  ['jpeg', 'jpg'],
  ['png', 'png'],
  ['gif', 'gif'],
  ['webp', 'webp'],
]);

/** Null when the query asks for nothing that we know, or the file is no picture. */
function readCopy(process: unknown, ending: string): Copy | null {
  const [kind, ...steps] = typeof process === 'string' ? process.split('/') : [];
  const format = formats.get(ending);
  if (kind !== 'image' || !format) return null;
  const copy: Copy = { format };
  for (const step of steps) {
    const [name, ...options] = step.split(',');
    for (const option of options) {
      const [, key, digits] = /^([whq])_(\d{1,5})$/.exec(option) ?? [];
      const value = Math.max(Number(digits), 1);
      if (name === 'resize' && option === 'm_mfit') copy.covers = true;
      if (name === 'resize' && key === 'w') copy.width = value;
      if (name === 'resize' && key === 'h') copy.height = value;
      if (name === 'quality' && key === 'q') copy.quality = Math.min(value, 100);
    }
    if (name === 'format') copy.format = formats.get(options[0]) ?? format;
  }
  return copy;
}

async function makeCopy(source: string, { width, height, covers, quality, format }: Copy, target: string) {
  const animated = format === 'gif' || format === 'webp';
  const picture = sharp(source, { animated }).autoOrient();
  if (width || height) picture.resize({ width, height, fit: covers ? 'outside' : 'inside', withoutEnlargement: true });
  if (format === 'jpg') picture.flatten({ background: '#fff' }).jpeg({ quality: quality ?? 85 });
  else if (format === 'webp') picture.webp({ quality: quality ?? 80, effort: 2 });
  else if (format === 'png') picture.png();
  else picture.gif();
  await writeFile(target, await picture.toBuffer());
}

interface PictureFolder {
  prefix: string;
  folder: string;
  /** Where smaller copies are kept. */
  copies: string;
  /** A file never changes under its name. */
  fixed: boolean;
  /** How to draw a picture that isn't there yet. */
  drawing?: (name: string) => (() => Promise<Buffer>) | undefined;
}

/** Serves the files below a folder. */
export function servePictures(app: FastifyInstance, { prefix, folder, copies, fixed, drawing }: PictureFolder) {
  /** Files being written: whoever asks for one meanwhile waits for it. */
  const running = new Map<string, Promise<void>>();

  function once(target: string, write: (unfinished: string) => Promise<unknown>): Promise<void> {
    let writing = running.get(target);
    if (!writing) {
      const unfinished = `${target}.new`;
      writing = mkdir(dirname(target), { recursive: true })
        .then(() => write(unfinished))
        .then(() => rename(unfinished, target))
        .finally(() => running.delete(target));
      running.set(target, writing);
    }
    return writing;
  }

  async function copyOf(file: string, copy: Copy): Promise<string> {
    const state = `${file} ${statSync(file).mtimeMs} ${JSON.stringify(copy)}`;
    const target = join(copies, `${createHash('sha1').update(state).digest('hex')}.${copy.format}`);
    if (!existsSync(target)) await once(target, (unfinished) => makeCopy(file, copy, unfinished));
    return target;
  }

  async function send(request: FastifyRequest, reply: FastifyReply) {
    const name = (request.params as { '*': string })['*'];
    const file = resolve(folder, name);
    const inside = relative(folder, file);
    if (inside.startsWith('..')) return reply.callNotFound();
    const draw = existsSync(file) ? undefined : drawing?.(name);
    if (draw) await once(file, async (unfinished) => writeFile(unfinished, await draw()));
    if (!existsSync(file) || !statSync(file).isFile()) return reply.callNotFound();

    reply.headers({
      'Access-Control-Allow-Origin': '*',
      'Cross-Origin-Resource-Policy': 'cross-origin',
      'X-Content-Type-Options': 'nosniff',
      'Cache-Control': fixed ? 'public, max-age=31536000, immutable' : 'public, max-age=86400',
    });
    const options = { cacheControl: false };
    const copy = readCopy((request.query as Record<string, unknown>)['x-oss-process'], extname(file).slice(1));
    // A picture whose end is missing can't be copied; browsers still show its beginning.
    const smaller = copy && (await copyOf(file, copy).catch(() => null));
    return smaller
      ? reply.sendFile(relative(copies, smaller), copies, options)
      : reply.sendFile(inside, folder, options);
  }

  app.get(`${prefix}*`, send);
}
