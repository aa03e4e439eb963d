/** Files sent as a form. The file comes first in it and who sends it after, so it is read before it is judged. */
import multipart from '@fastify/multipart';

import { type Feature, Refusal } from '../contracts';
import { api } from '../endpoints';
import { largestVideo } from '../files';
import { text } from '../input';
import { answer, makeCall } from '../requests';

const tooLarge = (): never => {
  throw new Refusal('文件太大了，请换一个');
};

export const uploads: Feature = {
  name: 'uploads',
  routes(app, service) {
    app.register(async (forms) => {
      await forms.register(multipart, { limits: { fileSize: largestVideo, files: 1, fields: 10, fieldSize: 100_000 } });
      forms.post(api.users.uploadFile, (request) =>
        answer(service, async () => {
          let file: Buffer | undefined;
          const fields: Record<string, unknown> = {};
          for await (const part of request.parts()) {
            if (part.type === 'field') fields[part.fieldname] = part.value;
            else file = await part.toBuffer().catch(tooLarge);
          }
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
