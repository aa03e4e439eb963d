/** Files sent as a form. The file comes first in it and who sends it after, so it is read before it is judged. */
import multipart from '@fastify/multipart';
import type { FastifyRequest } from 'fastify';

import { type Feature, Refusal } from '../contracts';
import { api } from '../endpoints';
import { largestVideo } from '../files';
import { text } from '../input';
import { answer, makeCall } from '../requests';

/** The file and the fields around it. */
async function readForm(request: FastifyRequest) {
  let file: Buffer | undefined;
  const fields: Record<string, unknown> = {};
  try {
    for await (const part of request.parts()) {
      if (part.type === 'field') fields[part.fieldname] = part.value;
      else file = await part.toBuffer();
    }
  } catch (failure: any) {
    // Otherwise the line broke, or it is no form.
    throw new Refusal(failure.code === 'FST_REQ_FILE_TOO_LARGE' ? '文件太大了，请换一个' : '没有收到文件');
  }
  return { file, fields };
}

export const uploads: Feature = {
  name: 'uploads',
  routes(app, service) {
    app.register(async (forms) => {
      await forms.register(multipart, { limits: { fileSize: largestVideo, files: 1, fields: 10, fieldSize: 100_000 } });
      forms.post(api.users.uploadFile, (request) =>
        answer(service, async () => {
          const { file, fields } = await readForm(request);
          const call = makeCall(request, fields, service);
          const userId = call.requireUser();
          if (!file?.length) throw new Refusal('没有收到文件');
          const scene = /^[\w-]{1,40}$/.exec(text(fields.scene))?.[0] ?? '';
          return { uri: call.address(await service.files.save(file, { userId, scene })) };
        }),
      );
    });
  },
};
