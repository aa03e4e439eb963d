/** The font files that the service hands out, made from what the packages and the app's own folder hold. */
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliDecompress } from 'node:zlib';

import type { SuppliedFontId } from '@/services/suppliedFonts';

const root = join(__dirname, '../../..');
const packages = join(root, 'node_modules/@expo-google-fonts');
export const ownFonts = join(root, 'assets/service/fonts');

type Source = ({ package: string } | { own: string }) & { characters?: string };

const sources: Record<SuppliedFontId, Source> = {
  43: { package: 'kaisei-decol/700Bold/KaiseiDecol_700Bold.ttf', characters: 'clerical-2.cmap' },
  66: { package: 'zcool-xiaowei/400Regular/ZCOOLXiaoWei_400Regular.ttf' },
  131: { package: 'great-vibes/400Regular/GreatVibes_400Regular.ttf' },
  161: { own: 'KouzanGyosho.ttf', characters: 'running-2.cmap' },
  163: { own: 'seal-round.otf.br' },
  167: { package: 'yuji-mai/400Regular/YujiMai_400Regular.ttf', characters: 'stele.cmap' },
  201: { own: 'song.ttf.br' },
  202: { own: 'song-black.ttf.br' },
  203: { own: 'kai.ttf.br' },
  204: { own: 'smiley.ttf.br' },
  205: { package: 'zcool-kuaile/400Regular/ZCOOLKuaiLe_400Regular.ttf' },
  221: { package: 'playfair-display/700Bold/PlayfairDisplay_700Bold.ttf' },
  222: { package: 'pacifico/400Regular/Pacifico_400Regular.ttf' },
  223: { package: 'caveat/700Bold/Caveat_700Bold.ttf' },
  224: { package: 'cinzel/700Bold/Cinzel_700Bold.ttf' },
};

const unpack = promisify(brotliDecompress);

/** Tables of a font begin at whole words. */
const padded = (bytes: Buffer) => Buffer.concat([bytes, Buffer.alloc(-bytes.length & 3)]);

/** The font with another table of characters, which stands at its end. */
function withCharacters(font: Buffer, characters: Buffer): Buffer {
  const [start, table] = [padded(font), padded(characters)];
  let checksum = 0;
  for (let at = 0; at < table.length; at += 4) checksum = (checksum + table.readUInt32BE(at)) >>> 0;

  const entry = start.indexOf('cmap', 12);
  start.writeUInt32BE(checksum, entry + 4);
  start.writeUInt32BE(start.length, entry + 8);
  start.writeUInt32BE(characters.length, entry + 12);
  return Buffer.concat([start, table]);
}

/** Fonts as they were handed out once, by their digests: works made with them ask for the very same file. */
const earlier: Record<string, Source> = {
  '2c3083ac7e478c8ae3e2cbf2ede1dcc3': { own: 'KouzanGyosho.ttf' },
  d1d30aa5d956dc205fdabf72cd0b323e: { own: 'KouzanGyosho.ttf', characters: 'running.cmap' },
  '473f8210f2daecf2dbebc6eb78930d3d': {
    package: 'kaisei-decol/700Bold/KaiseiDecol_700Bold.ttf',
    characters: 'clerical.cmap',
  },
};
export const earlierFonts = Object.keys(earlier);

async function read(source: Source): Promise<Buffer> {
  const file = await readFile('own' in source ? join(ownFonts, source.own) : join(packages, source.package));
  const font = 'own' in source && source.own.endsWith('.br') ? await unpack(file) : file;
  return source.characters ? withCharacters(font, await readFile(join(ownFonts, source.characters))) : font;
}

export const readFont = (id: SuppliedFontId) => read(sources[id]);
export const readEarlierFont = (digest: string) => read(earlier[digest]);
