import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { extname, join } from 'node:path';

import type { FontRecord } from '@/api/fonts';
import { type SuppliedFontId, suppliedFonts } from '@/services/suppliedFonts';
import { bringPhrases, toTraditional } from '@/services/traditionalChinese';

import { chineseCharacters, formsInWords, textsInFont, writtenTexts } from '../../../scripts/fonts/written';
import { api } from '../../endpoints';
import type { RunningService } from '../../service';
import { askAs, startFresh } from '../../testCaller';
import { earlierFonts, readEarlierFont, readFont } from './fontFiles';

jest.mock('..', () => ({ features: [jest.requireActual('../fonts').fonts] }));

let running: RunningService;
beforeAll(async () => void (running = await startFresh()));
afterAll(() => running.close());

it('serves every font with the hash that the app expects, and a preview picture', async () => {
  const { fonts }: { fonts: FontRecord[] } = await askAs(running)(api.fonts);
  expect(fonts.length).toBeGreaterThan(0);
  for (const { url, md5, preview } of fonts) {
    const file = await (await fetch(url!)).arrayBuffer();
    expect(createHash('md5').update(Buffer.from(file)).digest('hex')).toBe(md5);
    expect((await fetch(preview!)).headers.get('content-type')).toBe('image/png');
  }
});

it.each(['templates/templates', 'templates/markup', 'works/works'])(
  "names the fonts' files of today in samples/%s",
  (samples) => {
    const files = readFileSync(join('assets/samples', `${samples}.json`), 'utf8').match(/[0-9a-f]{32}\.[ot]tf/g);
    const today = suppliedFonts((path) => path).map(({ file }) => file);
    expect([...new Set(files)].filter((file) => !today.includes(file))).toEqual([]);
  },
);

it('still serves the font files that earlier works request', async () => {
  for (const name of earlierFonts) {
    const file = await (await fetch(`${running.address}/fonts/${name}`)).arrayBuffer();
    expect(`${createHash('md5').update(Buffer.from(file)).digest('hex')}${extname(name)}`).toBe(name);
  }
});

/** Returns the tables of a font file by name. */
function tablesOf(font: Buffer) {
  const entries = Array.from({ length: font.readUInt16BE(4) }, (_, index) => 12 + 16 * index);
  return Object.fromEntries(
    entries.map((at) => {
      const [start, length] = [font.readUInt32BE(at + 8), font.readUInt32BE(at + 12)];
      return [font.toString('latin1', at, at + 4), font.subarray(start, start + length)];
    }),
  );
}

function postScriptName(font: Buffer): string {
  const { name } = tablesOf(font);
  for (let at = 6; at < 6 + 12 * name.readUInt16BE(2); at += 12) {
    const [platform, , , kind, length, start] = [0, 2, 4, 6, 8, 10].map((part) => name.readUInt16BE(at + part));
    const text = name.subarray(name.readUInt16BE(4) + start).subarray(0, length);
    if (platform === 3 && kind === 6) return Buffer.from(text).swap16().toString('utf16le');
  }
  return '';
}

// If two files have the same PostScript name, iOS only loads the first one.
it('every font file has a unique PostScript name, which iOS requires', async () => {
  const fonts = suppliedFonts((path) => path);
  const names = await Promise.all(fonts.map(async ({ id }) => postScriptName(await readFont(id as SuppliedFontId))));
  const before = await Promise.all(earlierFonts.map(async (file) => postScriptName(await readEarlierFont(file))));
  expect(
    names.filter((name, at) => !/^[\w-]+$/.test(name) || [...before, ...names.slice(0, at)].includes(name)),
  ).toEqual([]);
});

/** Returns the characters that a font can draw. Characters whose glyph is empty are excluded. */
function drawnCharacters(font: Buffer): Set<string> {
  const { cmap, head, loca } = tablesOf(font);
  const isLong = head.readInt16BE(50) === 1;
  const offsetOf = (glyph: number) => (isLong ? loca.readUInt32BE(4 * glyph) : loca.readUInt16BE(2 * glyph));
  const drawn = new Set<string>();
  const add = (code: number, glyph: number) => {
    if (glyph > 0 && (!loca || offsetOf(glyph) < offsetOf(glyph + 1))) drawn.add(String.fromCodePoint(code));
  };
  for (let entry = 0; entry < cmap.readUInt16BE(2); entry++) {
    const table = cmap.subarray(cmap.readUInt32BE(8 + 8 * entry));
    if (table.readUInt16BE(0) === 12) {
      for (let at = 16; at < 16 + 12 * table.readUInt32BE(12); at += 12) {
        const [first, last, glyph] = [0, 4, 8].map((next) => table.readUInt32BE(at + next));
        for (let code = first; code <= last; code++) add(code, glyph + code - first);
      }
    } else if (table.readUInt16BE(0) === 4) {
      const size = table.readUInt16BE(6);
      for (let at = 14; at < 14 + size; at += 2) {
        const [last, first, shift, far] = [0, 1, 2, 3].map((part) =>
          table.readUInt16BE(at + part * size + (part && 2)),
        );
        for (let code = first; code <= last && code < 0xffff; code++) {
          const offset = at + 3 * size + 2 + far + 2 * (code - first);
          const glyph = far ? table.readUInt16BE(offset) : code;
          add(code, glyph && (glyph + shift) % 0x10000);
        }
      }
    }
  }
  return drawn;
}

it('has the traditional forms of all simplified characters in the seal script font', () => {
  const drawn = drawnCharacters(readFileSync('assets/fonts/seal.otf'));
  expect([...drawn].filter((character) => !drawn.has(toTraditional(character)))).toEqual([]);
});

/** Fonts that are provided unmodified, so they lack some characters. */
const asTheyCome = ['得意黑', '小薇', '快乐体'];

it("has all characters of the app's texts in every font", async () => {
  await bringPhrases();
  const { library, templates, phrases, standard } = writtenTexts();
  const lacking: Record<string, string> = {};
  const seal = { id: 'seal', name: '篆书', locale: 'traditional' };
  for (const { id, name, locale } of [seal, ...suppliedFonts((path) => path)]) {
    if (locale === 'english') continue;
    const file = id === 'seal' ? readFileSync('assets/fonts/seal.otf') : await readFont(id as SuppliedFontId);
    const drawn = drawnCharacters(file);
    const others = asTheyCome.includes(name) ? textsInFont(id) : [...library, ...templates];
    const texts = [...phrases, ...standard, ...others];
    const written = chineseCharacters(
      locale === 'traditional' ? [...texts.map(toTraditional), ...formsInWords()] : texts,
    );
    const missing = written.filter((character) => !drawn.has(character));
    if (missing.length > 0) lacking[name] = missing.sort().join('');
  }
  // Rare characters that couldn't be composed of parts of others.
  expect(lacking).toEqual({ 行书: '囪敻盩', 魏碑: '丫囪夔奭敻盩眘翃舝蕤薌虯豳頲', 隶意: '丫囪夔奭癟盩籲舝蘄虯豳' });
});
