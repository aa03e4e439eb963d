/** Reads the font files that the service provides, from npm packages and from `assets/service/fonts`. */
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
  43: { own: 'clerical-2.ttf.br' },
  66: { own: 'xiaowei.ttf.br' },
  131: { package: 'great-vibes/400Regular/GreatVibes_400Regular.ttf' },
  161: { own: 'running-2.ttf.br' },
  163: { own: 'seal-round-3.otf.br' },
  167: { own: 'stele-2.ttf.br' },
  201: { own: 'song-2.ttf.br' },
  202: { own: 'song-black-2.ttf.br' },
  203: { own: 'kai-2.ttf.br' },
  204: { own: 'smiley.ttf.br' },
  205: { package: 'zcool-kuaile/400Regular/ZCOOLKuaiLe_400Regular.ttf' },
  221: { package: 'playfair-display/700Bold/PlayfairDisplay_700Bold.ttf' },
  222: { package: 'pacifico/400Regular/Pacifico_400Regular.ttf' },
  223: { package: 'caveat/700Bold/Caveat_700Bold.ttf' },
  224: { package: 'cinzel/700Bold/Cinzel_700Bold.ttf' },
};

const unpack = promisify(brotliDecompress);

/** Tables in a font file must start at multiples of four bytes. */
const padded = (bytes: Buffer) => Buffer.concat([bytes, Buffer.alloc(-bytes.length & 3)]);

/** Replaces the character map (`cmap` table) of a font. The new table is appended to the file. */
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

/** Earlier versions of the fonts, by file name. Works that were made with them still request exactly these files. */
const earlier: Record<string, Source> = {
  '2c3083ac7e478c8ae3e2cbf2ede1dcc3.ttf': { own: 'KouzanGyosho.ttf' },
  'd1d30aa5d956dc205fdabf72cd0b323e.ttf': { own: 'KouzanGyosho.ttf', characters: 'running.cmap' },
  '473f8210f2daecf2dbebc6eb78930d3d.ttf': {
    package: 'kaisei-decol/700Bold/KaiseiDecol_700Bold.ttf',
    characters: 'clerical.cmap',
  },
  '9fa7c9be751964fb92fa9e1cb0a6863a.ttf': {
    package: 'kaisei-decol/700Bold/KaiseiDecol_700Bold.ttf',
    characters: 'clerical-2.cmap',
  },
  '2a05eea186b416f4b4e6a3fbb07c6f37.ttf': { own: 'KouzanGyosho.ttf', characters: 'running-2.cmap' },
  'b1b24293cfc947b8525bcda6ae6ffa28.ttf': {
    package: 'yuji-mai/400Regular/YujiMai_400Regular.ttf',
    characters: 'stele.cmap',
  },
  'e8d1f949ce02cce4b9a55149617eed4a.ttf': { own: 'song.ttf.br' },
  'f014f189ee48d93d64929fc6163ffa67.ttf': { own: 'song-black.ttf.br' },
  'c6462defd90aa406d393a39a1a81e09f.ttf': { own: 'kai.ttf.br' },
  'e801fc804878059e4dfb95524e952f53.otf': { own: 'seal-round.otf.br' },
  '91af90685b38132cc598cac431ba0bbd.ttf': { own: 'running.ttf.br' },
  '6b6b5d3f85fd68ddb14d3a4a810b5a74.ttf': { own: 'stele.ttf.br' },
  '6460d2595cf5f831afff24641afa04b0.ttf': { own: 'clerical.ttf.br' },
  '861dbd2d33363b2a048e18c3851cc43c.otf': { own: 'seal-round-2.otf.br' },
  '37f123509a126d751af445f2c022b1b0.ttf': { package: 'zcool-xiaowei/400Regular/ZCOOLXiaoWei_400Regular.ttf' },
};
export const earlierFonts = Object.keys(earlier);

async function read(source: Source): Promise<Buffer> {
  const file = await readFile('own' in source ? join(ownFonts, source.own) : join(packages, source.package));
  const font = 'own' in source && source.own.endsWith('.br') ? await unpack(file) : file;
  return source.characters ? withCharacters(font, await readFile(join(ownFonts, source.characters))) : font;
}

export const readFont = (id: SuppliedFontId) => read(sources[id]);
export const readEarlierFont = (file: string) => read(earlier[file]);
