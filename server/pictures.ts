/** Serves pictures and videos. A URL with an `x-oss-process` query returns a resized copy. */
import { existsSync, statSync } from 'node:fs';
import { extname, join, relative, sep } from 'node:path';

import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';

import { copyOf, readCopy } from './copies';
import { openPicture } from './openPicture';

interface PictureFolder {
  prefix: string;
  folder: string;
  /** The cache folder for resized copies. */
  copies: string;
  /** The files never change, so browsers can cache them forever. */
  fixed: boolean;
}

/** Whether a picture has fewer pixels than most phone photos. */
const isModest = (file: string) =>
  openPicture(file)
    .metadata()
    .then(
      ({ width, height }) => width * height < 16_000_000,
      () => false,
    );

/** Serves all files in a folder below the URL prefix. */
export function servePictures(app: FastifyInstance, { prefix, folder, copies, fixed }: PictureFolder) {
  async function send(request: FastifyRequest, reply: FastifyReply) {
    const name = (request.params as { '*': string })['*'];
    // Unlike `resolve`, `join` never leads to another drive on Windows.
    const file = join(folder, name);
    if (relative(folder, file).startsWith('..')) return reply.callNotFound();
    if (!existsSync(file) || !statSync(file).isFile()) return reply.callNotFound();

    const copy = readCopy((request.query as Record<string, unknown>)['x-oss-process'], extname(file).slice(1));
    const smaller = copy && (await copyOf(copies, file, copy).catch(() => null));
    // Browsers can display some pictures that can't be resized here. Then the original is sent, but not if it is large:
    // a list with a few large pictures would exhaust the memory of the viewer's device.
    if (copy && !smaller && !(await isModest(file))) return reply.callNotFound();

    reply.headers({
      'Access-Control-Allow-Origin': '*',
      'Cross-Origin-Resource-Policy': 'cross-origin',
      'X-Content-Type-Options': 'nosniff',
      'Cache-Control': fixed ? 'public, max-age=31536000, immutable' : 'public, max-age=86400',
    });
    const root = smaller ? copies : folder;
    // A copy is created when somebody first sees it. The times in these headers would tell the sender of a private
    // picture when that was.
    const times = smaller && fixed ? { etag: false, lastModified: false } : {};
    // `sendFile` needs "/" on Windows, too.
    return reply.sendFile(relative(root, smaller || file).replaceAll(sep, '/'), root, {
      cacheControl: false,
      ...times,
    });
  }

  app.get(`${prefix}*`, send);
}
