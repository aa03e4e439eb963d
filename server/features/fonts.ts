/** The fonts that people can add, with their files. */
import { basename, dirname, join } from 'node:path';

import { type SuppliedFontId, suppliedFonts } from '@/services/suppliedFonts';
import type { Feature } from '../contracts';
import { api } from '../endpoints';

const root = join(__dirname, '../..');
const packages = join(root, 'node_modules/@expo-google-fonts');
const ownFolder = join(root, 'assets/service/fonts');

const sources: Record<SuppliedFontId, string> = {
  43: join(packages, 'kaisei-decol/700Bold/KaiseiDecol_700Bold.ttf'),
  66: join(packages, 'zcool-xiaowei/400Regular/ZCOOLXiaoWei_400Regular.ttf'),
  131: join(packages, 'great-vibes/400Regular/GreatVibes_400Regular.ttf'),
  161: join(ownFolder, 'KouzanGyosho.ttf'),
  163: join(packages, 'zcool-qingke-huangyou/400Regular/ZCOOLQingKeHuangYou_400Regular.ttf'),
  167: join(packages, 'yuji-mai/400Regular/YujiMai_400Regular.ttf'),
};

/** By the names under which the app asks for them. */
const files = new Map(
  suppliedFonts((path) => path).flatMap(({ id, url, preview }) => [
    [url, sources[id as SuppliedFontId]],
    [preview, join(ownFolder, `${id}.png`)],
  ]),
);

export const fonts: Feature = {
  name: 'fonts',
  endpoints: {
    [api.fonts]: (_data, { address }) => ({ fonts: suppliedFonts(address) }),
  },
  routes(app) {
    for (const [path, file] of files) {
      app.get(path!, (_request, reply) =>
        reply
          .headers({ 'Access-Control-Allow-Origin': '*', 'Cross-Origin-Resource-Policy': 'cross-origin' })
          .sendFile(basename(file), dirname(file), { maxAge: '30d' }),
      );
    }
  },
};
