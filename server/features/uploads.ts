/** File uploads as multipart forms. Files are streamed to disk, and the sender is authenticated first. */
import { randomBytes } from 'node:crypto';
import { createWriteStream } from 'node:fs';
import { mkdir, readdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { pipeline } from 'node:stream/promises';

import multipart from '@fastify/multipart';
import type { FastifyRequest } from 'fastify';

import { largestPicture } from '@/api/ownPictures';

import { type Feature, on, Refusal, type Service } from '../contracts';
import { api } from '../endpoints';
import { isDiskFull, largestVideo } from '../files';
import { text } from '../input';
import { answer, makeCall } from '../requests';
import { Tickets } from '../tickets';
import { perService } from '../visitors';

const tickets = perService((service) => new Tickets(service));

/**
 * Reads the sender from the `Authorization` header: "Bearer 7 token", or a ticket in place of the token. The form also
 * contains the sender, but only after the file.
 */
function readSender(request: FastifyRequest, service: Service) {
  const [, _userid, proof] = /^Bearer (\d+) (\S+)$/.exec(request.headers.authorization ?? '') ?? [];
  return { _userid, _token: tickets(service).take(proof)?.token ?? proof };
}

/** The names of files that are being uploaded. */
const incomingForm = /^[0-9a-f]{32}$/;

/** Writes the uploaded file to `target`. Returns the other fields of the form, and whether it contained a file. */
async function readForm(request: FastifyRequest, target: string, fileSize: number) {
  let hasFile = false;
  const fields: Record<string, unknown> = {};
  try {
    for await (const part of request.parts({ limits: { fileSize } })) {
      if (part.type === 'field') {
        fields[part.fieldname] = part.value;
        continue;
      }
      await pipeline(part.file, createWriteStream(target));
      if (part.file.truncated) throw new Refusal('文件太大了，请换一个');
      hasFile = part.file.bytesRead > 0;
    }
  } catch (failure: any) {
    // Reads the rest of the file, because browsers only read the response after they have sent everything.
    request.raw.unpipe().resume();
    if (failure instanceof Refusal || isDiskFull(failure)) throw failure;
    // Any other error means that the connection was lost, or that the request isn't a multipart form.
    throw new Refusal(failure.code === 'FST_REQ_FILE_TOO_LARGE' ? '文件太大了，请换一个' : '没有收到文件');
  }
  return { hasFile, fields };
}

export const uploads: Feature = {
  name: 'uploads',
  endpoints: [on(api.users.uploadTicket, (_, call) => ({ ticket: tickets(call.service).make(call) }))],
  routes(app, service) {
    const incoming = join(service.dataFolder, 'incoming');
    app.addHook('onReady', async () => {
      await mkdir(incoming, { recursive: true });
      // Deletes what interrupted uploads have left behind, but nothing that somebody else has stored here.
      const left = (await readdir(incoming)).filter((name) => incomingForm.test(name));
      await Promise.all(left.map((name) => rm(join(incoming, name), { force: true }).catch(console.error)));
    });
    app.register(async (forms) => {
      await forms.register(multipart, { limits: { files: 1, fields: 10, fieldSize: 100_000 } });
      forms.post(api.users.uploadFile, (request) =>
        answer(service, async () => {
          const sender = readSender(request, service);
          if (sender._token) makeCall(request, sender, service).requireUser();
          const target = join(incoming, randomBytes(16).toString('hex'));
          try {
            // Older apps don't send the header. Their sender is only known after the upload, so they are limited to the
            // size of pictures.
            const { hasFile, fields } = await readForm(request, target, sender._token ? largestVideo : largestPicture);
            const call = makeCall(request, sender._token ? sender : fields, service);
            const userId = call.requireUser();
            if (!hasFile) throw new Refusal('没有收到文件');
            const scene = /^[\w-]{1,40}$/.exec(text(fields.scene))?.[0] ?? '';
            const keep = await service.files.saveFile(target);
            return () => ({ uri: call.address(keep({ userId, scene })) });
          } finally {
            await rm(target, { force: true });
          }
        }),
      );
    });
  },
};
