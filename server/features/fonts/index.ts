/** Additional fonts that users can download, with their files and preview pictures. */
import { type SuppliedFontId, suppliedFonts } from '@/services/suppliedFonts';

import { type Feature, on } from '../../contracts';
import { api } from '../../endpoints';
import { earlierFonts, ownFonts, readEarlierFont, readFont } from './fontFiles';

const headers = { 'Access-Control-Allow-Origin': '*', 'Cross-Origin-Resource-Policy': 'cross-origin' };

export const fonts: Feature = {
  name: 'fonts',
  endpoints: [on(api.fonts, (_data, { address }) => ({ fonts: suppliedFonts(address) }))],
  routes(app) {
    const serve = (path: string, read: () => Promise<Buffer>) =>
      app.get(path, async (_request, reply) =>
        reply
          // The file name contains a hash of the content, so the file never changes.
          .headers({ ...headers, 'Cache-Control': 'public, max-age=31536000, immutable' })
          .type('font/ttf')
          .send(await read()),
      );
    for (const file of earlierFonts) serve(`/fonts/${file}`, () => readEarlierFont(file));
    for (const { id, url, preview } of suppliedFonts((path) => path)) {
      serve(url!, () => readFont(id as SuppliedFontId));
      app.get(preview!, (_request, reply) => reply.headers(headers).sendFile(`${id}.png`, ownFonts, { maxAge: '30d' }));
    }
  },
};
