/** Pictures and videos by address; a query asks for a smaller copy. */
import { existsSync, statSync } from 'node:fs';
import { extname, relative, resolve } from 'node:path';

import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';

import { copyOf, readCopy } from './copies';
import { openPicture } from './openPicture';

interface PictureFolder {
  prefix: string;
  folder: string;
  /** Where smaller copies are kept. */
  copies: string;
  /** A file never changes under its name. */
  fixed: boolean;
}

/** No larger than most phones' photos. */
const isModest = (file: string) =>
  openPicture(file)
    .metadata()
    .then(
      ({ width, height }) => width * height < 16_000_000,
      () => false,
    );

/** Serves the files below a folder. */
export function servePictures(app: FastifyInstance, { prefix, folder, copies, fixed }: PictureFolder) {
  async function send(request: FastifyRequest, reply: FastifyReply) {
    const name = (request.params as { '*': string })['*'];
    const file = resolve(folder, name);
    const inside = relative(folder, file);
    if (inside.startsWith('..')) return reply.callNotFound();
    if (!existsSync(file) || !statSync(file).isFile()) return reply.callNotFound();

    const copy = readCopy((request.query as Record<string, unknown>)['x-oss-process'], extname(file).slice(1));
    const smaller = copy && (await copyOf(copies, file, copy).catch(() => null));
    // Some can't be copied that browsers do show. Whole, a few large ones fill the memory of whoever looks at a list.
    if (copy && !smaller && !(await isModest(file))) return reply.callNotFound();

    reply.headers({
      'Access-Control-Allow-Origin': '*',
      'Cross-Origin-Resource-Policy': 'cross-origin',
      'X-Content-Type-Options': 'nosniff',
      'Cache-Control': fixed ? 'public, max-age=31536000, immutable' : 'public, max-age=86400',
    });
    const options = { cacheControl: false };
    return smaller
      ? reply.sendFile(relative(copies, smaller), copies, options)
      : reply.sendFile(inside, folder, options);
  }

  app.get(`${prefix}*`, send);
}
